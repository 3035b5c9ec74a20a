/*
 * Keeps the address of one IDE and sends it all notices, as headers with a body or as XML. Until
 * meet has learned an address from a request, a default one is used. Both forms of notify end in
 * send, which fills in what they share.
 */
#include "scriptobjects/debugger/ide_link.h"

#include "scriptobjects/linkora/transport/inter_app_stream.h"
#include "standins/engine/context.h"

namespace VxObjects {

using Message = Linkora::Message;

IDELink::IDELink(const VoString& applicationName, std::shared_ptr<Linkora::MsgHandler> handler)
    : m_endpoint((applicationName.empty() ? Linkora::mainEndpointName() : applicationName) + "#cvst",
        std::move(handler))
{
}

void IDELink::meet(const Message& request)
{
    // The IDE met first is kept while it runs; another one takes its place only when it is gone.
    if (!m_protocolVersion.empty() && (request.sender == m_address || isRunning()))
        return;
    // Another IDE has not asked for XML yet, so it begins with the header form.
    if (m_address != request.sender)
        usesXML = false;
    m_address = request.sender;
    m_protocolVersion = request.getHeader("ProtocolVersion");
}

Linkora::Specifier IDELink::getAddress() const
{
    if (!m_address.empty())
        return Linkora::Specifier(m_address);
    Linkora::Specifier ide = Linkora::Specifier::completed("cvstudio");
    ide.setInstance("dbg");
    return ide;
}

bool IDELink::isRunning() const
{
    return getAddress().isRunning();
}

bool IDELink::ensureRunning()
{
    constexpr uint32_t kLongestStart = 120'000;
    constexpr uint32_t kStep = 100;

    if (!isRunning()
        && !Linkora::launch(
            getAddress().getText(), "-RemoteLaunch", Linkora::Activate::Yes, m_endpoint.getContext()))
        return false;
    // A notice that still waits for it when this program ends would be lost.
    const auto isListening = [this] { return InterAppStream::isServed(getAddress().getText()); };
    // Being started is not enough: this waits up to two minutes, in steps of 100 milliseconds,
    // until the IDE's address is served.
    for (uint32_t waited = 0; waited < kLongestStart && !isListening(); waited += kStep)
        VxCore::Thread::sleep(kStep);
    return isListening();
}

void IDELink::notify(const VxScript::Engine* engine, const char* command, const Headers& headers,
    const VoString& body, const char* responseRequest, Linkora::Launch launch)
{
    Message message;
    message.addHeader("Command", command);
    if (engine)
        message.addHeader("Engine", engine->getName().toUtf8());
    for (const auto& [name, value] : headers)
        message.addHeader(name, value);
    message.body = body;
    send(message, responseRequest, launch);
}

void IDELink::notify(
    const VxScript::Engine* engine, VxCore::XML element, const char* responseRequest, Linkora::Launch launch)
{
    Message message;
    if (engine)
        element.setAttribute(u"engine", engine->getName());
    message.body = element.toXMLString().toUtf8();
    send(message, responseRequest, launch);
}

void IDELink::send(Message& message, const char* responseRequest, Linkora::Launch launch)
{
    message.type = "Debug";
    message.target = getAddress().getText();
    message.responseRequest = responseRequest;
    message.addHeader("ProtocolVersion", kProtocolVersion);
    m_endpoint.send(message, launch);
}

}
