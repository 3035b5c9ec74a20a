/*
 * Gives button tests a parent pane that writes down each message as text and then runs a hook the
 * test can set.
 */
#pragma once

#include "framework/core/layout_constants.h"
#include "framework/core/messages/message.h"
#include "framework/core/values/framework_ids.h"
#include "tests/framework/views/window_fixture.h"

namespace Zalmo {

// Hears what its buttons say: "command", or "value" with the new value, the one before and the first one.
class ButtonGroup : public CPane
{
public:
    explicit ButtonGroup(CView& parent)
        : CPane(parent, { .frame = { 0, 0, 100, 80 }, .options = kView_Target })
    {
    }
    bool handleCommand(const CCommandMessage& message) override
    {
        // The command for disposing of a pane is passed on, so it neither appears in heard nor
        // runs the hook.
        if (message.id() == frameworkIDs().disposePane)
            return false;
        // Written down before the hook runs, because the hook may delete the button or even the
        // window that holds this group.
        heard.push_back("command");
        run(onMessage);
        return true;
    }
    bool handleValue(const CValueMessage& message) override
    {
        const auto* change = dynamic_cast<const CValMsg<EButtonValue>*>(&message);
        if (!change)
            return false;
        // A check button clicked from neutral to on is heard as "value 1 2 2".
        const auto [now, previous, start] = change->values();
        heard.push_back(
            "value " + std::to_string(now) + ' ' + std::to_string(previous) + ' ' + std::to_string(start));
        run(onMessage);
        return true;
    }

    std::vector<std::string> heard;
    Hook onMessage;
};

}
