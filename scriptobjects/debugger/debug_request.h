#pragma once

#include "scriptobjects/debugger/ide_backend_data.h"
#include "scriptobjects/debugger/script_evaluation.h"

namespace VxObjects {

class IDEBackend;

// One thing that the IDE asks for or orders. It comes in two forms: a command and its parameters as headers
// of the message, or one XML element as its body, with an XML element as the answer.
class DebugRequest
{
public:
    DebugRequest(IDEBackend& backend, IDEBackendData& data, const Linkora::Message& message);
    DebugRequest(const DebugRequest&) = delete;
    DebugRequest& operator=(const DebugRequest&) = delete;
    ~DebugRequest();

    // Answers 0 or the code of the error, whose text is then the reply.
    int32_t carryOut(VoString& replyText);
    // Runs the script of the request, in an engine that the IDE debugs already.
    VxCore::String evaluateIn(VxScript::Engine& engine);

private:
    using Answer = VxCore::String (DebugRequest::*)();
    struct Command
    {
        const char* name;
        uint32_t code;
        Answer answer;
    };
    static const Command kCommands[];

    void readCommand();
    void findEngine();

    bool isXML() const { return !m_message.hasHeader("Command") && !m_message.body.empty(); }
    VxCore::String getHeader(const char* name) const { return m_message.getHeader(name); }
    int64_t getNumber(const char* header) const;
    // The text of a script that the IDE has not sent along.
    VxCore::String findScript(const VxCore::String& id) const;
    VxCore::String readScript(const VxCore::String& id) const;
    // The message's text, or that of the script when there is none.
    VxCore::String sourceOf(const VxCore::String& id) const;

    VxCore::XML execute(const VxCore::XML& element) const;
    VxCore::String reply(VxCore::XML element) const;
    VxCore::String evaluateElement();
    VxCore::String letApplicationEvaluate(const Linkora::Message& request);

    VxCore::String getInfo();
    VxCore::String connect();
    VxCore::String useXML();
    VxCore::String getScript();
    VxCore::String putScript();
    VxCore::String runUserCommand();
    VxCore::String runFile();
    VxCore::String getProfilerData();
    VxCore::String setBreakpoints();
    VxCore::String getScripts();
    VxCore::String evaluate();
    VxCore::String getVariables();
    VxCore::String switchFrame();
    VxCore::String steer();
    VxCore::String bringToFront();
    VxCore::String getClassMap() { return passOnAs(u"get-map"); }
    VxCore::String getClasses() { return passOnAs(u"get-package"); }
    VxCore::String passOnAs(const char16_t* name);
    VxCore::String passOn() { return reply(execute(m_element)); }

    IDEBackend& m_backend;
    IDEBackendData& m_data;
    const Linkora::Message& m_message;
    VxCore::XML m_element;
    Command m_command {};
    VxCore::String m_engineName;
    // Null for what concerns no engine.
    IDEBackendData::Record m_engine;
    // Whatever its scripts do, the engine is there until the request is done.
    std::optional<VxScript::Engine::Hold> m_hold;
    // It is debugged for this request only.
    bool m_isBorrowed = false;
};

}
