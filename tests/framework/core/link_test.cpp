#include "framework/core/link.h"
#include <gtest/gtest.h>

namespace Zalmo {
namespace {

struct Item : CLink<Item>
{
    using CLink::linkBefore;
    using CLink::unlink;
};

TEST(Link, LeavesItsListOnce)
{
    Item first, second, third;
    third.linkBefore(nullptr);
    first.linkBefore(&third);
    second.linkBefore(&third);
    second.unlink();
    second.unlink();
    EXPECT_EQ(Item::first(), &first);
    EXPECT_EQ(first.next(), &third);
    first.unlink();
    first.unlink();
    EXPECT_EQ(Item::first(), &third);
    third.unlink();
    EXPECT_EQ(Item::first(), nullptr);
}

}
}
