/*
 * Collects the code of each value message it is sent and only then runs the hook, so the hook
 * finds the new code already in the list.
 */
#pragma once

#include "framework/core/messages/message.h"
#include "tests/framework/views/window_fixture.h"

namespace Zalmo {

// Hears what the controls in it say.
class ListeningPane : public CPane
{
public:
    explicit ListeningPane(CView& parent)
        : CPane(parent, { .frame = { 0, 0, 100, 80 }, .options = kView_Target })
    {
    }
    bool handleValue(const CValueMessage& message) override
    {
        codes.push_back(message.value());
        run(onMessage);
        return true;
    }

    std::vector<uint32_t> codes;
    Hook onMessage;
};

}
