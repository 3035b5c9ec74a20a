#pragma once

#include "scriptobjects/linkora/msg_handler.h"

namespace VxObjects {

// Sends notes about this program's messages on to a monitor.
class ThreadForwardMsgHandler : public Linkora::MsgHandler
{
public:
    ThreadForwardMsgHandler(LinkoraContext& context, std::string_view type, std::string_view monitor)
        : m_context(context)
        , m_type(type)
        , m_monitor(monitor)
    {
    }

    int32_t handle(ReplyKind, Linkora::Message& note, VoString&) override;
    VoString getType() const override { return m_type; }

private:
    LinkoraContext& m_context;
    VoString m_type;
    VoString m_monitor;
};

}
