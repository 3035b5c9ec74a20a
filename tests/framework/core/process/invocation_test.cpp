/*
 * Compares invocations of a menu item: the time does not count, while the flags and the item do.
 */
#include "framework/core/process/invocation.h"
#include <gtest/gtest.h>

namespace Zalmo {
namespace {

struct Item final : MenuMessageItem
{
    // Only an address to recognise the item by; the test does not look behind it.
    CMenu* getMenu() override { return reinterpret_cast<CMenu*>(this); }
};

TEST(Invocation, IsTheSameAtAnotherTime)
{
    Item item;
    const CInvocation first(&item, {}, CTime { 1 }, CInvocation::kFromKeyCommand);
    EXPECT_EQ(first.menu(), reinterpret_cast<CMenu*>(&item));
    EXPECT_EQ(first, CInvocation(&item, {}, CTime { 2 }, CInvocation::kFromKeyCommand));
    EXPECT_NE(first, CInvocation(&item, {}, CTime { 1 }, CInvocation::kIsRepeat));
    EXPECT_NE(first, CInvocation(nullptr, {}, CTime { 1 }, CInvocation::kFromKeyCommand));
}

}
}
