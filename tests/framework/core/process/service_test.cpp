/*
 * Checks the order in which services end by the letters their destructors append to a shared
 * string: destroyAll goes from the newest to the oldest.
 */
#include "framework/core/process/service.h"
#include <gmock/gmock.h>
#include <string>

namespace Zalmo {
namespace {

std::string ended;

template <char name> struct Named
{
    ~Named() { ended += name; }
};
using A = CServiceT<Named<'a'>>;
using B = CServiceT<Named<'b'>>;

TEST(Service, LivesFromItsFirstUseToTheEndOfAll)
{
    ended.clear();
    EXPECT_EQ(A::get(false), nullptr);
    const auto* first = A::get(true);
    B::get(true);
    EXPECT_EQ(A::get(true), first);

    CService::destroyAll();
    EXPECT_EQ(ended, "ba");
    EXPECT_EQ(A::get(false), nullptr);
    EXPECT_NE(A::get(true), nullptr);
}

TEST(Service, DestroyedAloneComesBackAsTheNewest)
{
    CService::destroyAll();
    ended.clear();
    A::get(true);
    B::get(true);
    A::holder().destroy();
    A::get(true);
    // The new instance keeps the place of the old one: B stays older than A, so destroyAll below
    // ends A first.
    B::holder().recreate();
    CService::destroyAll();
    EXPECT_EQ(ended, "abab");
    B::holder().recreate();
    EXPECT_EQ(B::get(false), nullptr);
}

}
}
