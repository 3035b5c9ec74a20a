#include "standins/engine/notifications.h"
#include <functional>
#include <gmock/gmock.h>
#include <memory>

using namespace VxCore;

namespace {
struct Hearer : Listener
{
    explicit Hearer(std::function<bool()> action = [] { return false; })
        : action(std::move(action))
    {
    }
    bool notify(Broadcaster*, Message&) override
    {
        ++heard;
        return action();
    }
    std::function<bool()> action;
    int heard = 0;
};
}

TEST(Broadcaster, TellsThoseWhoAskedForTheCode)
{
    Broadcaster broadcaster;
    Hearer all, some, handler([] { return true; });
    broadcaster.addListener(all);
    broadcaster.addListener(some, 'some');
    broadcaster.addListener(handler, 'hand');

    Message some1('some'), hand('hand');
    EXPECT_FALSE(broadcaster.send(some1));
    EXPECT_TRUE(broadcaster.send(hand));
    EXPECT_EQ(all.heard, 2);
    EXPECT_EQ(some.heard, 1);

    broadcaster.removeListener(some, 'some');
    broadcaster.removeListener(all);
    broadcaster.send(some1);
    EXPECT_EQ(all.heard + some.heard, 3);
}

TEST(Broadcaster, OutlivesWhatListenersDo)
{
    auto broadcaster = std::make_unique<Broadcaster>();
    auto victim = std::make_unique<Hearer>();
    Hearer later;
    Hearer first([&] {
        victim.reset();
        broadcaster->addListener(later);
        return false;
    });
    Hearer second([&] {
        Message inner('innr');
        return broadcaster->send(inner);
    });
    Hearer last([&] {
        broadcaster.reset();
        return true;
    });
    broadcaster->addListener(first, 'test');
    broadcaster->addListener(*victim);
    broadcaster->addListener(second, 'test');
    broadcaster->addListener(last, 'innr');

    Message message('test');
    EXPECT_TRUE(broadcaster->send(message));
    EXPECT_FALSE(broadcaster);
    // It came while the first message was sent and hears the next one; of that, the broadcaster's end came
    // first.
    EXPECT_EQ(later.heard, 0);
}
