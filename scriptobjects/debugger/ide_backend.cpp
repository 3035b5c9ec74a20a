/*
 * Holds scripts at breaks for the IDE and carries out its requests while they run. A back end
 * installs mayContinue as the execution check, which polls the endpoint; each request that arrives
 * goes through handle to a DebugRequest. On a break, onBreak finds or makes the engine's record,
 * sends the state and stays in waitForCommand, which goes on polling until the record no longer
 * waits. Records, stored breakpoints and the suspension count lie in IDEBackendData, which the
 * requests work on as well. The virtual methods defined here are defaults that an application can
 * replace.
 */
#include "scriptobjects/debugger/ide_backend.h"

#include "scriptobjects/debugger/debug_fields.h"
#include "scriptobjects/debugger/debug_request.h"
#include "scriptobjects/debugger/ide_backend_data.h"
#include "scriptobjects/debugger/script_list.h"
#include "scriptobjects/linkora/classes/script_text.h"
#include "scriptobjects/linkora/msg_handler.h"
#include "standins/engine/dialogs.h"
#include "standins/engine/file_utils.h"
#include <algorithm>

namespace VxObjects {

using VxCore::String;
using VxCore::XML;
using VxScript::Engine;

namespace {

// Passes what the endpoint receives on to the back end. It holds a reference only and does not
// keep the back end alive.
class IDELKHandler : public Linkora::MsgHandler
{
public:
    explicit IDELKHandler(IDEBackend& backend)
        : m_backend(backend)
    {
    }

    int32_t handle(ReplyKind kind, Linkora::Message& message, VoString& replyText) override
    {
        return m_backend.handle(kind, message, replyText);
    }

private:
    IDEBackend& m_backend;
};

}

IDEBackendData::Record IDEBackendData::find(const Engine& engine) const
{
    // Compared by address, as several engines can have the same name.
    const auto found =
        std::ranges::find_if(engines, [&](const Record& record) { return &record->engine == &engine; });
    return found == engines.end() ? nullptr : *found;
}

IDEBackendData::Record IDEBackendData::find(const String& name) const
{
    const auto found =
        std::ranges::find_if(engines, [&](const Record& record) { return record->engine.getName() == name; });
    if (found != engines.end())
        return *found;
    // No record has that name, but an application can override isCalled to let a name mean the
    // engine that runs now. Even then the answer is null when that engine has no record.
    const Engine* running = Engine::getCurrent();
    const bool isMeant = running && running->getDebugger() == &backEnd && backEnd.isCalled(*running, name);
    return isMeant ? find(*running) : nullptr;
}

// Does not look for a record that is there already, so the caller must have found none. The engine
// must offer a DebugAPI, which the record's constructor dereferences.
IDEBackendData::Record IDEBackendData::add(Engine& engine)
{
    return engines.emplace_back(std::make_shared<IDEEngineData>(engine));
}

IDEBackendData::Record IDEBackendData::attach(Engine& engine)
{
    VxScript::Debugger* const previous = backEnd.attachEngine(engine);
    const Record record = add(engine);
    record->previousDebugger = previous;
    return record;
}

void IDEBackendData::remove(const Engine& engine)
{
    // This copy keeps the record alive after it is erased from the list below.
    const Record record = find(engine);
    if (!record)
        return;
    if (record->debugAPI.getProfilingLevel() > 0) {
        // Saved under the engine's name, so the data outlives the engine; a later engine of the
        // same name replaces it.
        profiles[engine.getName()] = record->debugAPI.getProfilerData();
        record->debugAPI.resetProfilerData();
        record->debugAPI.setProfilingLevel(0);
    }
    std::erase(engines, record);
    // Asks whether attach has set the optional, not whether the pointer in it is null. An engine
    // that had no debugger before is therefore detached too, while one that came in through add is
    // not.
    if (record->previousDebugger)
        backEnd.detachEngine(record->engine, *record->previousDebugger);
}

IDEBackend::IDEBackend(const VoString& applicationName)
    : m_data(std::make_unique<IDEBackendData>(*this, applicationName, std::make_shared<IDELKHandler>(*this)))
{
    const VxCore::FileSpec programFolder = VxCore::FileUtils::getStartupDir();
    if (!programFolder.isEmpty())
        m_data->scriptsFolder = VxCore::FileSpec(programFolder).changePath(u"scripts");
    // The check that was set before is kept, for mayContinue to ask last and for the destructor to
    // put back.
    m_previousCheck =
        VxCore::Context::setExecutionCheck([this](Engine* engine) { return mayContinue(engine); });
}

IDEBackend::~IDEBackend()
{
    // The installed check captures this object, so it has to go before the data does. Back ends
    // that overlap must end in the reverse order of their creation, or an outdated check is put
    // back.
    VxCore::Context::setExecutionCheck(std::move(m_previousCheck));
    for (Engine* engine : Engine::getAll())
        if (engine->getDebugger() == this)
            engine->setDebugger(nullptr);
}

void IDEBackend::setScriptsFolder(const VxCore::FileSpec& folder)
{
    m_data->scriptsFolder = folder;
}

void IDEBackend::debug(Engine& engine)
{
    engine.setDebugger(this);
    if (!hasBreakpoints())
        return;
    // The stored breakpoints are kept by engine name, so a new engine gets those of each name that
    // it answers to.
    for (const auto& [name, breakpoints] : m_data->breakpoints)
        if (isCalled(engine, name))
            engine.getService<VxScript::DebugAPI>()->executeXML(breakpoints);
}

bool IDEBackend::hasBreakpoints() const
{
    return !m_data->breakpoints.empty() && m_data->link.isRunning();
}

Linkora* IDEBackend::getPollingEndpoint() const
{
    return m_data->suspended ? nullptr : &m_data->link.getEndpoint();
}

void IDEBackend::poll()
{
    Linkora* endpoint = getPollingEndpoint();
    if (!endpoint)
        return;
    // Takes in all that has arrived, not just one message. When a request runs a script,
    // mayContinue comes back in here before that request is done, unless a PollingPause holds it
    // off.
    while (endpoint->processIncoming(Linkora::Dispatch::Yes)) { }
    endpoint->sendOutgoing();
}

void IDEBackend::pollInDialog()
{
    poll();
    // Looked up after polling, since the request just carried out may be the one that halts the
    // script.
    const Engine* const waiting = Engine::getCurrent();
    const auto record = waiting ? m_data->find(*waiting) : nullptr;
    if (record && record->isHalted)
        VxCore::Dialogs::cancel();
}

int32_t IDEBackend::handle(ReplyKind kind, const Linkora::Message& message, VoString& replyText)
{
    // An error answers one of our notices. waitForCommand reads the flag and lets the script go
    // on, as no command will follow.
    if (kind == ReplyKind::Error)
        m_data->ideFailed = true;
    return kind == ReplyKind::Request ? DebugRequest(*this, *m_data, message).carryOut(replyText) : 0;
}

bool IDEBackend::mayContinue(Engine* engine)
{
    // Polling comes first, so that a stop that has just arrived counts at this look and not at the
    // next.
    poll();
    if (engine) {
        const auto record = m_data->find(*engine);
        // The exchange takes the request back as it is read, so one stop does not also end the
        // engine's next script.
        if (record && (std::exchange(record->stopRequested, false) || record->isOverdue()))
            return false;
        // The flag is already false at a second look, so a stop under way is known by the engine's
        // error.
        if (engine->getError().getCode() == VxCore::kScriptStopped)
            return false;
    }
    return !m_previousCheck || m_previousCheck(engine);
}

bool IDEBackend::forgetBreakpoints(const XML& state)
{
    const String line = state.get(u"frame/@line");
    bool isThere = false;
    // The exchange empties the table before the loop, so hasBreakpoints is false from here on.
    for (const auto& [name, breakpoints] : std::exchange(m_data->breakpoints, {})) {
        for (const XML& breakpoint : breakpoints.getChildren())
            isThere |= breakpoint.get(u"@line") == line;
        for (Engine* engine : Engine::getAll())
            if (engine->getDebugger() == this && isCalled(*engine, name))
                engine->getService<VxScript::DebugAPI>()->executeXML(XML(u"breakpoints"));
    }
    return isThere && !state.find(u"error");
}

bool IDEBackend::connect(const Engine& engine, const char* reason, const XML* state)
{
    // This may start the IDE and wait for it. The state may be null and travels in the XML form
    // only.
    IDELink& link = m_data->link;
    if (!link.ensureRunning())
        return false;
    const String engines = getEngineList();
    if (!link.usesXML) {
        link.notify(&engine, "ConnectRequest", { { "Parameters", "" } }, engines.toUtf8());
        return true;
    }
    XML request(u"connect-request");
    request.setAttribute(u"reason", reason);
    request.append(describeEngines(engines));
    if (state)
        request.append(*state);
    link.notify(&engine, std::move(request));
    return true;
}

namespace {

void notifyBreak(IDELink& link, const Engine& engine, const XML& state)
{
    constexpr const char* kAnswers = "Error";

    if (link.usesXML) {
        link.notify(&engine, state, kAnswers);
        return;
    }
    const XML* error = state.find(u"error");
    const XML* stack = state.find(u"stack");
    const std::vector<XML> frames = stack ? stack->getChildren() : std::vector<XML>();
    const XML* source = state.find(u"frame/source");
    const int line = VxCore::Variant(state.get(u"frame/@line")).toInteger() - 1;
    IDELink::Headers headers {
        { "ScriptID", state.get(u"frame/@file").toUtf8() },
        { "CurrentLine", std::to_string(line) },
        { "Frames", std::to_string(frames.size()) },
        { "Frame", "0" },
    };
    if (error) {
        VoString text;
        // A line break becomes a backslash and an n, which keeps the header's value on one line.
        for (char byte : error->get({}).toUtf8())
            text += byte == '\n' ? "\\n" : VoString(1, byte);
        headers.push_back({ "ErrorCode", error->get(u"@id").toUtf8() });
        headers.push_back({ "ErrorMessage", text });
    }
    // One line for each frame, then an empty line and the source: frames a and b with source x
    // give "a\nb\n\nx".
    String body;
    for (const XML& frame : frames)
        body += frame.get({}) + u"\n";
    if (source)
        body += u"\n" + source->get({});
    link.notify(&engine, error ? "Error" : "Break", headers, body.toUtf8(), kAnswers);
}

}

void IDEBackend::onBreak(Engine& engine)
{
    // The IDE could not let the script go on.
    if (m_data->suspended)
        return;
    auto& debugAPI = *engine.getService<VxScript::DebugAPI>();
    const auto state = debugAPI.executeXML(XML(u"get-break"));
    // Only when the IDE is gone are the breakpoints forgotten; the order of the conditions
    // matters, as forgetBreakpoints changes the table.
    if (!state || (!m_data->link.isRunning() && forgetBreakpoints(*state)))
        return;
    auto record = m_data->find(engine);
    // A known engine needs a new connection too when the IDE has gone since. If none comes about,
    // the engine's debug level is set to 0 and no record is made.
    if ((!record || !m_data->link.isRunning()) && !connect(engine, "break", &*state)) {
        engine.setDebugLevel(0);
        return;
    }
    if (!record)
        record = m_data->add(engine);
    notifyBreak(m_data->link, engine, *state);
    waitForCommand(*record);
}

void IDEBackend::waitForCommand(IDEEngineData& record)
{
    // What the IDE asks for meanwhile has a time of its own.
    const double begin = nowMilliseconds();
    // The time spent standing still is added back at the end: a deadline of 5000 with a wait from
    // 3000 to 4500 becomes 6500.
    const double deadline = std::exchange(record.deadline, 0);
    // Left over from an earlier break, either flag would end this wait at once.
    m_data->ideFailed = false;
    record.stopRequested = false;
    record.waiting = true;
    while (record.waiting) {
        poll();
        // Polling may have brought the command, and idle would only delay it.
        if (!record.waiting)
            break;
        if (m_data->ideFailed || record.stopRequested || !idle(record.engine)) {
            record.waiting = false;
        } else if (!m_data->link.isRunning()) {
            // Nobody is left to give a command, so the script is halted instead of waiting
            // forever.
            record.waiting = false;
            record.debugAPI.command(VxScript::DebugAPI::Halt, true);
        }
    }
    record.stopRequested = false;
    if (deadline > 0)
        record.deadline = deadline + nowMilliseconds() - begin;
}

void IDEBackend::onExit(Engine& engine)
{
    const auto record = m_data->find(engine);
    if (!record)
        return;
    // The record held above is still needed after this, for shutdownRequested.
    m_data->remove(engine);
    IDELink& link = m_data->link;
    if (record->shutdownRequested || !link.isRunning())
        return;
    // It may have gone meanwhile, and must not come back for this.
    if (link.usesXML)
        link.notify(&engine, XML(u"exit"), "", Linkora::Launch::No);
    else
        link.notify(&engine, "Exit", {}, {}, "", Linkora::Launch::No);
}

void IDEBackend::print(Engine& engine, const String& text)
{
    IDELink& link = m_data->link;
    // An engine without a record may start the IDE. For a known one the IDE is not started again,
    // and the text goes to the console.
    const bool isHeard = m_data->find(engine) ? link.isRunning() : connect(engine, "launch", nullptr);
    if (!isHeard)
        return printToConsole(text);
    if (link.usesXML)
        link.notify(&engine, XML(u"print").setText(text));
    else
        link.notify(&engine, "Print", {}, text.toUtf8());
}

String IDEBackend::getEngineList()
{
    const std::vector<Engine*>& engines = Engine::getAll();
    // Engines without a name are left out below, so a single one is given a name that the IDE can
    // use.
    if (engines.size() == 1 && engines[0]->getName().isEmpty())
        engines[0]->setName(u"main");
    String list;
    for (const Engine* engine : engines) {
        if (engine->getName().isEmpty())
            continue;
        const bool isRunning = engine == Engine::getCurrent() && engine->getDebugger() == this;
        // A running engine "main" and another one "tool" give "main,running\ntool\n".
        list += escapeField(engine->getName()) + (isRunning ? u",running\n" : u"\n");
    }
    return list;
}

bool IDEBackend::isCalled(const Engine& running, const String& name) const
{
    return running.getName() == name;
}

Engine* IDEBackend::getDebugEngine(const String& name)
{
    return name.isEmpty() ? nullptr : Engine::findEngine(name);
}

void IDEBackend::releaseDebugEngine(Engine&) noexcept { }

VxScript::Debugger* IDEBackend::attachEngine(Engine&)
{
    // attach stores this null as the previous debugger, and remove hands it to detachEngine.
    return nullptr;
}

void IDEBackend::detachEngine(Engine&, VxScript::Debugger*) noexcept { }

bool IDEBackend::idle(Engine&)
{
    constexpr int kLongest = 50;
    constexpr uint32_t kStep = 2;

    // Sleeps at most 25 times 2 milliseconds, and stops early when a message is there, so that
    // commands are answered quickly.
    for (uint32_t slept = 0; slept < kLongest && !m_data->link.getEndpoint().hasIncoming(); slept += kStep)
        VxCore::Thread::sleep(kStep);
    return true;
}

void IDEBackend::runFile(const VxCore::FileSpec&, const String& source)
{
    // The script is sent to the application's name as a message, not run within this call.
    Linkora::Message message;
    message.target = m_data->name;
    message.addHeader("ProtocolVersion", kProtocolVersion);
    message.body = withDoubledBackslashes(source.toUtf8());
    m_data->link.getEndpoint().send(message, Linkora::Launch::No);
}

String IDEBackend::getScriptList(const String&)
{
    return listScripts(m_data->scriptsFolder);
}

int32_t IDEBackend::getScript(const String& engineName, const String& id, String& source)
{
    const String prefix = String(m_data->name) + u":";
    // With the name "shop", both "shop:a" and "a" ask for "a". The view points into id and must
    // not outlive it.
    const std::u16string_view wanted =
        id.view().substr(id.view().starts_with(prefix.view()) ? prefix.length() : 0);
    const auto record = m_data->find(engineName);
    const auto running = record ? record->debugAPI.getScript() : VxScript::DebugAPI::Script();
    // Only the script that the engine has at present can be given; no record leads to an empty id
    // and so to the error.
    if (running.id.isEmpty() || running.id.view() != wanted)
        return VxCore::kNotPossibleHere;
    source = running.text;
    return VxCore::kDone;
}

int32_t IDEBackend::putScript(const String&, const String&, const String&)
{
    return VxCore::kDone;
}

String IDEBackend::evaluate(Engine& engine, const Linkora::Message& request)
{
    return DebugRequest(*this, *m_data, request).evaluateIn(engine);
}

int32_t IDEBackend::userCommand(const Linkora::Message&, String& text)
{
    text = {};
    return VxCore::kDone;
}

}
