#include "framework/core/process/invocation.h"
#include <gtest/gtest.h>

namespace Zalmo {

TEST(Invocation, IsTheSameAtAnotherTime)
{
    CMessenger item;
    const CInvocation first(&item, {}, CTime { 1 }, CInvocation::kFromItem);
    EXPECT_EQ(first.itemID(), item.getID());
    EXPECT_EQ(first, CInvocation(&item, {}, CTime { 2 }, CInvocation::kFromItem));
    EXPECT_NE(first, CInvocation(&item, {}, CTime { 1 }, CInvocation::kCallersFlag));
    EXPECT_NE(first, CInvocation(nullptr, {}, CTime { 1 }, CInvocation::kFromItem));
}

}
