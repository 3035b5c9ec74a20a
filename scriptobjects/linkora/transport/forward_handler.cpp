#include "scriptobjects/linkora/transport/forward_handler.h"

#include "scriptobjects/linkora/context.h"
#include "scriptobjects/linkora/specifier.h"

namespace VxObjects {

int32_t ThreadForwardMsgHandler::handle(ReplyKind, Linkora::Message& note, VoString&)
{
    Linkora* endpoint = m_context.getMainEndpoint();
    if (!endpoint || !Linkora::Specifier(m_monitor).isRunning())
        return 0;
    note.target = m_monitor;
    note.sender = endpoint->getName();
    note.type = "Debug";
    note.timeout = 0;
    note.addHeader("Command", m_type);
    endpoint->send(note, Linkora::Launch::No);
    return 0;
}

}
