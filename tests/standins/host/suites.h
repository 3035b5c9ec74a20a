#pragma once

#include "standins/host/suites/handles.h"
#include "standins/host/suites/suite_table.h"
#include <gmock/gmock.h>

// A suite as a plug-in gets it.
template <class Suite> const Suite& acquire(int32_t version)
{
    const void* suite = nullptr;
    EXPECT_EQ(host::basicSuite().acquire(Suite::kName, version, &suite), 0) << Suite::kName;
    return *static_cast<const Suite*>(suite);
}

// Nothing that a test takes by a handle may stay behind.
class SuiteTest : public testing::Test
{
protected:
    void TearDown() override { EXPECT_THAT(host::liveHandles(), testing::IsEmpty()); }
};
