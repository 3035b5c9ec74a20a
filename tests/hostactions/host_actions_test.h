#pragma once

#include "hostactions/host_suites.h"
#include "standins/engine/error.h"
#include "standins/host/editor.h"
#include "standins/host/model/type_ids.h"
#include "standins/host/suites/handles.h"
#include "standins/host/suites/suite_table.h"
#include <gmock/gmock.h>

// An editor whose suites the plug-in has, and what was played on it, as its log tells it.
class HostActionsTest : public testing::Test
{
protected:
    HostActionsTest()
    {
        acquireHostSuites(&host::basicSuite());
        editor.log.tell([this](const std::string& line) { played.push_back(line); });
    }
    void TearDown() override { EXPECT_THAT(host::liveHandles(), testing::IsEmpty()); }

    host::Editor editor;
    std::vector<std::string> played;
};

// The codes of the error that the action raises, in the order in which they were pushed.
template <class Action> std::vector<int> codesOf(Action action)
{
    std::vector<int> codes;
    try {
        action();
    } catch (const VxCore::Error& error) {
        for (std::size_t i = 0; i < error.getCount(); ++i)
            codes.push_back(error.getEntry(i).code);
    }
    return codes;
}
