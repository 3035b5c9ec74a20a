#include "framework/core/alive_guard.h"
#include <gmock/gmock.h>
#include <memory>
#include <vector>

namespace Zalmo {
namespace {

struct Button : virtual Guarded
{
    virtual ~Button() = default;
};
struct Ticking : virtual Guarded
{
};
struct TickingButton : Button, Ticking
{
};

TEST(AliveGuard, TellsWhenItsObjectIsGone)
{
    auto button = std::make_unique<TickingButton>();
    TickingButton other;
    AliveGuard guard(*button);
    const AliveGuard<Button> asBase(button.get());
    const std::vector<AliveGuard<TickingButton>> copies(3, guard);
    AliveGuard moved(guard);
    moved = &other;

    EXPECT_EQ(guard.get(), button.get());
    button.reset();
    EXPECT_FALSE(guard);
    EXPECT_EQ(asBase.get(), nullptr);
    for (const auto& copy : copies)
        EXPECT_FALSE(copy);
    EXPECT_EQ(moved.get(), &other);

    guard = moved;
    EXPECT_TRUE(guard);
    EXPECT_FALSE(AliveGuard<Button>());
}

TEST(AliveGuard, BelongsToOneObject)
{
    auto button = std::make_unique<Button>();
    Button copy(*button);
    const AliveGuard guard(copy);
    copy = *button;
    button.reset();
    EXPECT_TRUE(guard);
}

}
}
