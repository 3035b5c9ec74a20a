#pragma once

#include "framework/core/messages/message.h"
#include "tests/framework/views/window_fixture.h"
#include <sstream>

namespace Zalmo {

// Hears what the fields in it say that have ids beginning with "test/": "4" is a value message, "2: 3 1 1"
// one with the new value, the previous one and the one at the start, and "command" a command.
class MessageListener : public CPane
{
public:
    explicit MessageListener(CView& parent)
        : CPane(parent, { .frame = parent.getContentRect(), .options = kView_Target })
    {
    }
    std::string takeHeard() { return std::exchange(m_heard, {}); }

    bool handleValue(const CValueMessage& message) override
    {
        if (!isOfTest(message))
            return false;
        std::ostringstream text;
        text << message.value();
        if (const auto* change = dynamic_cast<const CValMsg<uint32_t>*>(&message))
            text << ": " << change->values().now << ' ' << change->values().previous << ' '
                 << change->values().start;
        hear(text.str());
        return true;
    }
    bool handleCommand(const CCommandMessage& message) override
    {
        if (!isOfTest(message))
            return false;
        hear("command");
        return takesCommands;
    }

    bool takesCommands = false;
    Hook onMessage;

private:
    static bool isOfTest(const CMessage& message) { return message.id().getName().startsWith("test/"); }
    void hear(const std::string& text)
    {
        m_heard += (m_heard.empty() ? "" : ", ") + text;
        run(onMessage);
    }

    std::string m_heard;
};

}
