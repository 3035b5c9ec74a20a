#include "scriptobjects/debugger/debug_request.h"

#include "scriptobjects/debugger/debug_fields.h"
#include "scriptobjects/debugger/ide_backend.h"
#include "standins/engine/file.h"
#include <algorithm>
#include <charconv>
#include <cmath>
#include <limits>

namespace VxObjects {

using VxCore::String;
using VxCore::XML;
using VxScript::DebugAPI;
using VxScript::Engine;

namespace {

// Codes below it steer a script, and are those of the engine; from the second on they need an engine.
constexpr uint32_t kFirstRequest = 0x1000;
constexpr uint32_t kFirstOfEngine = 0x2000;
constexpr uint32_t kUnknown = 0x1001;
constexpr uint32_t kRunFile = 0x1005;

[[noreturn]] void fail(int code, const String& argument)
{
    VxCore::Error error;
    error.pushWithArgument(code, argument);
    throw error;
}

[[noreturn]] void failBusy()
{
    throw VxCore::Error(VxCore::kFailed, u"ENGINE BUSY");
}

String describe(const EvaluationResult& result)
{
    constexpr std::size_t kLongest = 60000;

    return result.type + u"," + escapeField(result.text, kLongest);
}

}

const DebugRequest::Command DebugRequest::kCommands[] = {
    { "GetScript", 0x1002, &DebugRequest::getScript },
    { "PutScript", 0x1003, &DebugRequest::putScript },
    { "Connect", 0x1004, &DebugRequest::connect },
    { "RunFile", kRunFile, &DebugRequest::runFile },
    { "GetInfo", 0x1006, &DebugRequest::getInfo },
    { "User", 0x1007, &DebugRequest::runUserCommand },
    { "ToFront", 0x1008, &DebugRequest::bringToFront },
    { "ProfilerData", 0x1009, &DebugRequest::getProfilerData },
    { "UseXML", 0x1010, &DebugRequest::useXML },
    { "get-script", 0x1002, &DebugRequest::getScript },
    { "put-script", 0x1003, &DebugRequest::putScript },
    { "connect", 0x1004, &DebugRequest::connect },
    { "execute", kRunFile, &DebugRequest::runFile },
    { "GetTOC", 0x1103, &DebugRequest::getClassMap },
    { "get-package", 0x1102, &DebugRequest::getClasses },
    { "GetClassInfo", 0x1102, &DebugRequest::getClasses },
    { "GetScripts", 0x2001, &DebugRequest::getScripts },
    { "Eval", 0x2002, &DebugRequest::evaluate },
    { "Variables", 0x2003, &DebugRequest::getVariables },
    { "get-scripts", 0x2001, &DebugRequest::getScripts },
    { "get-breakpoints", 0x2101, &DebugRequest::passOn },
    { "breakpoints", 0x2102, &DebugRequest::setBreakpoints },
    { "get-properties", 0x2104, &DebugRequest::passOn },
    { "eval", 0x2105, &DebugRequest::evaluate },
    { "SwitchFrame", 0x102, &DebugRequest::switchFrame },
    { "Continue", DebugAPI::Continue, &DebugRequest::steer },
    { "Stop", DebugAPI::Break, &DebugRequest::steer },
    { "Halt", DebugAPI::Halt, &DebugRequest::steer },
    { "StepInto", DebugAPI::StepInto, &DebugRequest::steer },
    { "StepOver", DebugAPI::StepOver, &DebugRequest::steer },
    { "StepOut", DebugAPI::StepOut, &DebugRequest::steer },
    { "continue", DebugAPI::Continue, &DebugRequest::steer },
    { "break", DebugAPI::Break, &DebugRequest::steer },
    { "halt", DebugAPI::Halt, &DebugRequest::steer },
    { "stepinto", DebugAPI::StepInto, &DebugRequest::steer },
    { "stepover", DebugAPI::StepOver, &DebugRequest::steer },
    { "stepout", DebugAPI::StepOut, &DebugRequest::steer },
};

DebugRequest::DebugRequest(IDEBackend& backend, IDEBackendData& data, const Linkora::Message& message)
    : m_backend(backend)
    , m_data(data)
    , m_message(message)
{
}

DebugRequest::~DebugRequest()
{
    if (!m_isBorrowed)
        return;
    const PollingPause pause(m_data);
    m_data.remove(m_engine->engine);
    m_backend.releaseDebugEngine(m_engine->engine);
}

int32_t DebugRequest::carryOut(VoString& replyText)
{
    m_data.link.meet(m_message);
    try {
        readCommand();
        findEngine();
        if (m_engine)
            m_hold.emplace(m_engine->engine);
        replyText = (this->*m_command.answer)().toUtf8();
        return VxCore::kDone;
    } catch (const VxCore::Error& error) {
        replyText = error.getFullText().toUtf8();
        return error.getCode();
    }
}

void DebugRequest::readCommand()
{
    VoString name = m_message.getHeader("Command");
    m_engineName = getHeader("Engine");
    if (isXML()) {
        VxCore::Error error;
        auto element = XML::parse(m_message.body, &error);
        if (!element)
            throw error;
        m_element = std::move(*element);
        name = m_element.getName().toUtf8();
        m_engineName = m_element.get(u"@engine");
    }
    const auto* known =
        std::ranges::find_if(kCommands, [&](const Command& each) { return name == each.name; });
    if (known != std::end(kCommands))
        m_command = *known;
    else if (isXML())
        m_command = { "", kUnknown, &DebugRequest::passOn };
    else
        fail(VxCore::kNotPossibleHere, name);
}

void DebugRequest::findEngine()
{
    const bool steers = m_command.code < kFirstRequest;
    Engine* running = Engine::getCurrent();
    const bool isMeant = running && m_backend.isCalled(*running, m_engineName);
    // Its script may have begun before anybody could debug it.
    if (isMeant && !running->getDebugger())
        running->setDebugger(&m_backend);
    m_engine = m_data.find(m_engineName);
    if (!m_engine && steers && isMeant && running->getDebugger() == &m_backend)
        m_engine = m_data.attach(*running);
    if (m_engine)
        return;
    if (steers)
        fail(VxCore::kNotPossibleHere, m_command.name);
    const bool needsEngine =
        m_command.code >= kFirstOfEngine || (m_command.code == kRunFile && !m_engineName.isEmpty());
    if (!needsEngine)
        return;

    const PollingPause pause(m_data);
    Engine* engine = m_backend.getDebugEngine(m_engineName);
    if (!engine)
        fail(VxCore::kNoSuchEngine, m_engineName);
    m_engine = m_data.find(*engine);
    if (m_engine)
        return;
    m_engine = m_data.attach(*engine);
    m_isBorrowed = true;
    const auto breakpoints = m_data.breakpoints.find(m_engineName);
    if (breakpoints != m_data.breakpoints.end())
        m_engine->debugAPI.executeXML(breakpoints->second);
}

int64_t DebugRequest::getNumber(const char* header) const
{
    const VoString text = m_message.getHeader(header);
    int64_t number = 0;
    std::from_chars(text.data(), text.data() + text.size(), number);
    return number;
}

XML DebugRequest::execute(const XML& element) const
{
    VxCore::Error error;
    auto answer = m_engine ? m_engine->debugAPI.executeXML(element, &error)
                           : DebugAPI::executeStaticXML(element, &error);
    if (!answer)
        throw error;
    return std::move(*answer);
}

String DebugRequest::reply(XML element) const
{
    return element.setAttribute(u"engine", m_engineName).toXMLString();
}

String DebugRequest::passOnAs(const char16_t* name)
{
    m_element.setName(name);
    return passOn();
}

String DebugRequest::bringToFront()
{
    m_element.setAttribute(u"id", getHeader("ID"));
    return passOnAs(u"tofront");
}

String DebugRequest::getInfo()
{
    String names;
    for (const Command& command : kCommands)
        names += (names.isEmpty() ? u"" : u",") + String(command.name);
    return String(kProtocolVersion) + u"\n" + names + u"\n";
}

String DebugRequest::connect()
{
    const PollingPause pause(m_data);
    const String engines = m_backend.getEngineList();
    if (!isXML())
        return engines;
    m_data.link.usesXML = true;
    return reply(describeEngines(engines));
}

String DebugRequest::useXML()
{
    m_data.link.usesXML = true;
    return {};
}

String DebugRequest::findScript(const String& id) const
{
    const PollingPause pause(m_data);
    String source;
    if (const int32_t code = m_backend.getScript(m_engineName, id, source))
        fail(code, id);
    return source;
}

String DebugRequest::readScript(const String& id) const
{
    if (id.view().starts_with(u'('))
        fail(VxCore::kNotPossibleHere, id);
    if (!isFileID(id))
        return findScript(id);
    String text;
    const int code =
        VxCore::File(VxCore::FileSpec(id).resolve()).getContent(text, std::numeric_limits<int32_t>::max());
    if (code != VxCore::kDone)
        fail(code, id);
    return text;
}

String DebugRequest::sourceOf(const String& id) const
{
    return m_message.body.empty() && !id.isEmpty() ? readScript(id) : String(m_message.body);
}

String DebugRequest::getScript()
{
    if (!isXML())
        return findScript(getHeader("ScriptID"));
    const String id = m_element.get(u"@id");
    return reply(XML(u"script").setAttribute(u"id", id).setText(findScript(id)));
}

String DebugRequest::putScript()
{
    const PollingPause pause(m_data);
    const String id = isXML() ? m_element.get(u"@id") : getHeader("ScriptID");
    const String source = isXML() ? m_element.get(u"source") : String(m_message.body);
    if (const int32_t code = m_backend.putScript(m_engineName, id, source))
        fail(code, id);
    return {};
}

String DebugRequest::runUserCommand()
{
    const PollingPause pause(m_data);
    String text;
    if (const int32_t code = m_backend.userCommand(m_message, text))
        throw VxCore::Error(code, text);
    return text;
}

String DebugRequest::runFile()
{
    const String file = isXML() ? m_element.get(u"@file") : getHeader("File");
    const String source = isXML() ? m_element.get(u"source") : String(m_message.body);
    Engine* running = Engine::getCurrent();
    if (running && (!m_engine || running == &m_engine->engine))
        failBusy();
    if (!m_engine) {
        m_backend.runFile(VxCore::FileSpec(file), source);
        return {};
    }
    if (!isXML()) {
        Linkora::Message request;
        request.target = m_data.name;
        request.sender = m_message.sender;
        request.addHeader("Command", "Eval");
        request.addHeader("ScriptID", m_message.getHeader("File"));
        request.body = m_message.body;
        return letApplicationEvaluate(request);
    }
    m_element.setName(u"eval");
    return evaluateElement();
}

String DebugRequest::getProfilerData()
{
    std::vector<DebugAPI::ProfilerRecord> records;
    if (auto kept = m_data.profiles.extract(m_engineName))
        records = std::move(kept.mapped());
    else if (m_engine)
        records = m_engine->debugAPI.getProfilerData();
    String text;
    String file;
    for (const auto& record : records) {
        text += std::to_string(record.line) + "," + std::to_string(std::llround(record.time)) + ","
            + std::to_string(record.calls);
        if (!record.function.isEmpty())
            text += u"," + escapeField(record.function);
        if (record.file != file)
            text += (record.function.isEmpty() ? u",," : u",") + escapeField(record.file);
        text += u"\n";
        file = record.file;
    }
    return text;
}

String DebugRequest::setBreakpoints()
{
    const String answer = passOn();
    const bool hadSome = m_data.breakpoints.erase(m_engineName) > 0;
    const bool hasSome = !m_element.getChildren().empty();
    if (hasSome)
        m_data.breakpoints.emplace(m_engineName, m_element);
    // Messages and the user still call the scripts of other engines that go by the name.
    for (Engine* engine : Engine::getAll())
        if ((hadSome || hasSome) && engine != &m_engine->engine && engine->getDebugger() == &m_backend
            && m_backend.isCalled(*engine, m_engineName))
            engine->getService<DebugAPI>()->executeXML(m_element);
    return answer;
}

String DebugRequest::getScripts()
{
    const PollingPause pause(m_data);
    const String list = m_backend.getScriptList(m_engineName);
    const String& includePath = m_engine->engine.getService<VxScript::ParserAPI>()->getIncludePath();
    if (!isXML())
        return list + (list.view().ends_with(u'\n') ? u"\n" : u"\n\n") + escapeField(includePath) + u"\n";

    XML scripts(u"scripts");
    scripts.setAttribute(u"includepath", includePath);
    for (std::u16string_view rest = list; !rest.empty();) {
        const std::vector<String> fields = takeFields(rest);
        const String id = fields.size() > 1 ? fields[1] : String();
        XML& script = scripts.append(XML(u"xmlScript"));
        script.setAttribute(u"name", fields[0]).setAttribute(u"id", id).setAttribute(u"state", u"exec");
        if (isFileID(id) && VxCore::FileSpec(id).getAttributes() & VxCore::FileSpec::ReadOnly)
            script.setAttribute(u"readonly", u"true");
    }
    return reply(std::move(scripts));
}

String DebugRequest::evaluate()
{
    if (&m_engine->engine == Engine::getCurrent() && !m_engine->waiting)
        failBusy();
    return letApplicationEvaluate(m_message);
}

String DebugRequest::letApplicationEvaluate(const Linkora::Message& request)
{
    struct Turn
    {
        ~Turn() { current = former; }
        const Engine*& current;
        const Engine* const former;
    };
    const Turn turn { m_data.evaluating, std::exchange(m_data.evaluating, &m_engine->engine) };
    return m_backend.evaluate(m_engine->engine, request);
}

String DebugRequest::evaluateIn(Engine& engine)
{
    readCommand();
    m_engine = m_data.find(engine);
    // A script that the application has run before has taken the record with it when it ended.
    if (!m_engine && m_data.evaluating == &engine)
        m_engine = m_data.attach(engine);
    if (!m_engine)
        fail(VxCore::kNotPossibleHere, m_engineName);
    m_hold.emplace(engine);
    engine.clearError();
    if (isXML())
        return evaluateElement();

    if (!m_engine->waiting)
        m_data.profiles.erase(m_engine->engine.getName());
    const String id = getHeader("ScriptID");
    const EvaluationOptions options {
        .debugLevel = static_cast<int32_t>(getNumber("DebugLevel")),
        .profilingLevel = static_cast<int32_t>(getNumber("Profiling")),
        .flags = static_cast<uint32_t>(getNumber("DebugFlags")),
        .timeout = static_cast<int32_t>(getNumber("ScriptTimeout")),
    };
    return describe(evaluateScript(*m_engine, sourceOf(id), id, options));
}

String DebugRequest::evaluateElement()
{
    const String file = m_element.get(u"@file");
    if (!file.isEmpty() && !m_element.find(u"source"))
        m_element.append(XML(u"source")).setText(readScript(file));
    if (m_engine->waiting)
        return passOn();
    // The debugger sees its breaks and its end like those of any other script. An engine watches its scripts
    // from the first question about them on.
    m_engine->debugAPI.getStackDepth();
    const EvaluationOptions options {
        .debugLevel = m_engine->engine.getDebugLevel(),
        .profilingLevel = m_engine->debugAPI.getProfilingLevel(),
        .flags = m_engine->engine.getOptions(),
    };
    const XML* source = m_element.find(u"source");
    const EvaluationResult result =
        evaluateScript(*m_engine, source ? source->get({}) : m_element.get({}), file, options);
    return reply(XML(u"eval").setAttribute(u"type", result.type).setText(result.text));
}

String DebugRequest::getVariables()
{
    XML request(u"get-properties");
    request.setAttribute(u"engine", m_engineName)
        .setAttribute(u"object", m_message.body)
        .setAttribute(u"exclude", getHeader("Exclude"))
        .setAttribute(u"max", std::to_string(getNumber("MaxArrayElements")))
        .setAttribute(u"all", u"true");
    const XML properties = execute(request);
    String text;
    for (const XML& property : properties.getChildren())
        text += property.get(u"@type") + u"," + property.get(u"@name") + u"," + escapeField(property.get({}))
            + (property.isTrue(u"@readonly") ? u",true\n" : u"\n");
    return text;
}

String DebugRequest::switchFrame()
{
    DebugAPI& debugAPI = m_engine->debugAPI;
    const int32_t frame = VxCore::Variant(String(m_message.body)).toInteger();
    if (const int code = debugAPI.setContextLevel(frame))
        fail(code, m_message.body);
    if (m_data.link.usesXML)
        return {};
    const DebugAPI::Script script = debugAPI.getScript();
    m_data.link.notify(&m_engine->engine, "Frame",
        {
            { "ScriptID", script.id.toUtf8() },
            { "CurrentLine", std::to_string(script.line) },
            { "Frames", std::to_string(debugAPI.getStackDepth()) },
            { "Frame", std::to_string(frame) },
        });
    return {};
}

String DebugRequest::steer()
{
    IDEEngineData& record = *m_engine;
    // The engine's own "break" would have the script stand still at its next statement.
    const bool isLast = m_command.code == DebugAPI::Break || m_command.code == DebugAPI::Halt;
    const uint32_t command = isLast ? DebugAPI::Halt : m_command.code;
    record.isHalted |= isLast;
    record.stopRequested = isLast;
    String answer;
    if (isXML()) {
        record.shutdownRequested = m_element.isTrue(u"@shutdown");
        if (isLast)
            m_element.setName(u"halt");
        XML done = execute(m_element);
        done.setName(m_command.name);
        answer = reply(std::move(done));
    } else {
        record.shutdownRequested = getNumber("Shutdown") != 0;
        record.debugAPI.setProfilingLevel(static_cast<int32_t>(getNumber("Profiling")));
        setDebugFlags(record.engine, static_cast<uint32_t>(getNumber("DebugFlags")));
        record.debugAPI.command(command, getNumber("IgnoreErrors") != 0);
    }
    record.waiting = false;
    return answer;
}

}
