#pragma once

#include "scriptobjects/linkora/message.h"
#include "scriptobjects/linkora/specifier.h"
#include "standins/engine/engine.h"
#include "standins/engine/xml.h"

namespace VxObjects {

// The way to the IDE: the endpoint at which it asks, and the notices that it gets.
class IDELink
{
public:
    // The endpoint is the application's with "#cvst".
    IDELink(const VoString& applicationName, std::shared_ptr<Linkora::MsgHandler> handler);

    Linkora& getEndpoint() { return m_endpoint; }

    // The first one who asks is the IDE, until it is gone.
    void meet(const Linkora::Message& request);

    bool isRunning() const;
    // Starts it when it does not run, and waits for it.
    bool ensureRunning();

    // Notices are a command with headers, or an XML element for an IDE that wants that.
    bool usesXML = false;
    using Headers = std::vector<Linkora::Message::Header>;
    void notify(const VxScript::Engine* engine, const char* command, const Headers& headers = {},
        const VoString& body = {}, const char* responseRequest = "",
        Linkora::Launch launch = Linkora::Launch::Yes);
    void notify(const VxScript::Engine* engine, VxCore::XML element, const char* responseRequest = "",
        Linkora::Launch launch = Linkora::Launch::Yes);

private:
    void send(Linkora::Message& message, const char* responseRequest, Linkora::Launch launch);
    Linkora::Specifier getAddress() const;

    Linkora m_endpoint;
    // Empty until it is first asked for, when it is looked up among the installed programs.
    VoString m_address;
    VoString m_protocolVersion;
};

// What this side speaks.
constexpr const char* kProtocolVersion = "4.5.6";

}
