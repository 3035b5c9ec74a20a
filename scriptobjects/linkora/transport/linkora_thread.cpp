#include "scriptobjects/linkora/transport/linkora_thread.h"

#include "scriptobjects/linkora/context.h"
#include "scriptobjects/linkora/diagnostics.h"
#include "scriptobjects/linkora/msg_handler.h"
#include "scriptobjects/linkora/platform.h"
#include "scriptobjects/linkora/set_up.h"
#include "scriptobjects/linkora/specifier.h"
#include "scriptobjects/linkora/targets/target_registry.h"
#include "scriptobjects/linkora/transport/forward_handler.h"
#include "scriptobjects/linkora/transport/ping.h"
#include "standins/windows/threads.h"
#include <algorithm>
#include <cmath>
#include <new>

namespace VxObjects {

namespace {

// A main thread that has not pumped for so many of its usual intervals is busy.
constexpr int kLongPause = 10;

constexpr const char* kEndpoint = "thread";

// Gets each question first.
constexpr const char* kMain = "MAIN";

constexpr std::string_view kForwardTypes[] = { "FWDMESSAGES", "FWDLOGS", "FWDERRORS" };

// Who stands in for a program that claims its name gives this up as the last thing, and gets no other part of
// the name without it.
std::shared_ptr<InterAppStream> openThreadStream(std::string_view specifier)
{
    constexpr double kPatience = 15'000;
    constexpr DWORD kStep = 5;

    const VoString name = LinkoraThread::threadStreamName(specifier);
    const double end = nowMilliseconds() + kPatience;
    for (; hasClaimed(specifier) && nowMilliseconds() < end; Sleep(kStep))
        if (auto stream = std::make_shared<InterAppStream>(name); stream->isValid())
            return stream;
    return InterAppStream::openStream(name);
}

// Empty without an answer.
VoString ask(Linkora::MsgHandler& handler, ReplyKind kind, Linkora::Message& question)
{
    try {
        VoString reply;
        return handler.handle(kind, question, reply) == 0 ? reply : VoString();
    } catch (...) {
        // The thread has to go on.
        return {};
    }
}

}

class LinkoraThread::OwnHandler : public Linkora::MsgHandler
{
public:
    OwnHandler(LinkoraThread& thread, Answer answer)
        : m_thread(thread)
        , m_answer(answer)
    {
    }

    int32_t handle(ReplyKind, Linkora::Message& question, VoString& replyText) override
    {
        replyText = (m_thread.*m_answer)(question);
        return 0;
    }

private:
    LinkoraThread& m_thread;
    const Answer m_answer;
};

VoString LinkoraThread::threadStreamName(std::string_view specifier)
{
    Linkora::Specifier name(specifier);
    if (name.isEmpty())
        return {};
    name.setEndpoint(kEndpoint);
    return name.getText();
}

LinkoraThread::LinkoraThread(LinkoraContext& context, std::string_view specifier)
    : Thread(u"Linkora")
    , m_context(context)
    , m_stream(openThreadStream(specifier))
    , m_values({ { "ECHO_REQUEST", "ECHO_RESPONSE" }, { "STATUS", "IDLE" } })
{
    for (const auto& [name, answer] :
        { std::pair { kMain, &LinkoraThread::answer }, { "LAUNCHED", &LinkoraThread::answerLaunched },
            { "DIAGNOSTICS", &LinkoraThread::answerDiagnostics }, { "INFO", &LinkoraThread::answerInfo } })
        setHandler(name, std::make_shared<OwnHandler>(*this, answer));
}

bool LinkoraThread::stop()
{
    m_stopRequested = true;
    wake();
    return join();
}

void LinkoraThread::run()
{
    constexpr uint32_t kSetUpStep = 10;
    constexpr uint32_t kPassInterval = 100;

    while (isSetupPending() && !m_stopRequested)
        sleep(kSetUpStep);
    while (!m_stopRequested) {
        try {
            pumpPass();
        } catch (const std::bad_alloc&) {
            // A large message waits until there is memory for it.
        }
        if (!m_stopRequested)
            sleep(kPassInterval);
    }
}

void LinkoraThread::pumpPass()
{
    std::vector<std::shared_ptr<InterAppStream>> questions { getStream() };
    {
        ObjectLock pass(m_pass);
        if (Linkora* main = m_context.getMainEndpoint())
            takePings(*main);
        for (Linkora* endpoint : m_context.getEndpoints()) {
            questions.push_back(endpoint->standIn());
            endpoint->processIncoming(Linkora::Dispatch::No);
            endpoint->sendOutgoing();
        }
    }
    for (const auto& stream : questions)
        answerQuestions(stream.get());
    dropExpiredValues();
    callWhenIdle();
}

void LinkoraThread::callWhenIdle()
{
    const auto handler = getValue("STATUS") == "IDLE" ? handlerOf("Idle") : nullptr;
    if (!handler)
        return;
    Linkora::Message message;
    message.type = "Idle";
    ask(*handler, ReplyKind::Idle, message);
}

void LinkoraThread::answerQuestions(InterAppStream* stream)
{
    while (!m_stopRequested) {
        const auto text = stream ? stream->readOne() : std::nullopt;
        if (!text)
            return;
        Linkora::Message question;
        question.fromText(*text);
        // Another such thread would take the answer for a question, and so on for ever.
        const bool isFromThread = Linkora::Specifier(question.sender).getEndpoint() == kEndpoint;
        if (question.type != kPingType || isFromThread || !isAuthentic(question))
            continue;
        const auto handler = handlerOf(kMain);
        const VoString found = handler ? ask(*handler, ReplyKind::Request, question) : VoString();
        if (found.empty())
            continue;
        Linkora::Message reply;
        reply.target = question.sender;
        reply.sender = question.target;
        reply.type = kPingType;
        reply.body = question.body;
        reply.addHeader("ECHO_REQUEST", found);
        reply.serial = m_context.nextSerialNumber();
        if (const auto replyText = reply.toText())
            InterAppStream::send(reply.target, *replyText);
    }
}

VoString LinkoraThread::answer(Linkora::Message& question)
{
    const VoString request = question.getHeader("ECHO_REQUEST");
    const VoString key = request.empty() ? question.getHeader("ECHO_RESPONSE") : request;
    if (const std::size_t equals = request.find('='); equals != request.npos)
        return forwardTo(request.substr(0, equals), request.substr(equals + 1));

    // A response is told, not asked.
    const ReplyKind kind = request.empty() ? ReplyKind::Result : ReplyKind::Request;
    const auto handler = key == kMain ? nullptr : handlerOf(key);
    VoString found = handler ? ask(*handler, kind, question) : getValue(key);
    if (request.empty())
        return {};
    return found.empty() && !handler ? "UNDEFINED" : found;
}

VoString LinkoraThread::answerLaunched(Linkora::Message& question)
{
    Linkora::Specifier launched(question.sender);
    launched.setEndpoint({});
    launched.setInstance({});
    setValue("LAUNCHPARAMS:" + launched.getText(), {});
    return "LAUNCHED";
}

VoString LinkoraThread::answerDiagnostics(Linkora::Message& question)
{
    question.body = layOut(describeMessaging(m_context));
    return kSeeBody;
}

VoString LinkoraThread::answerInfo(Linkora::Message& question)
{
    const VoString wanted = question.body.empty() || question.body == "all"
        ? VoString("context,thread,messages,connector")
        : question.body;
    const auto wants = [&](std::string_view part) { return wanted.find(part) != wanted.npos; };
    const VoString name = m_context.getOwnSpecifier();
    const VoString prefix = "/" + name;

    VoString& out = question.body;
    out.clear();
    if (wants("context")) {
        addSection(out, prefix, name, getValue("STATUS"));
        m_context.writeInfo(out, prefix);
    }
    if (wants("thread")) {
        addSection(out, prefix, name, getValue("STATUS"));
        writeInfo(out, prefix);
    }
    for (const auto& [part, root, label] :
        { std::tuple { "messages", "/messages", "Messages" }, { "log", "/log", "Log" } }) {
        if (!wants(part))
            continue;
        ObjectLock pass(m_pass);
        const auto endpoints = m_context.getEndpoints();
        addSection(out, root, label, "");
        addSection(out, root + prefix, name, std::to_string(endpoints.size()));
        for (const Linkora* endpoint : endpoints)
            endpoint->describe(out, root + prefix);
    }
    if (wants("connector"))
        if (const auto registry = getTargetRegistry())
            registry->writeDiagnostics(out, {});
    return kSeeBody;
}

VoString LinkoraThread::forwardTo(std::string_view type, std::string_view monitor)
{
    if (std::ranges::find(kForwardTypes, type) == std::end(kForwardTypes))
        return {};
    {
        ObjectLock pass(m_pass);
        Linkora* endpoint = m_context.getMainEndpoint();
        if (endpoint && monitor.empty())
            endpoint->removeHandler(type);
        else if (endpoint)
            endpoint->addHandler(std::make_shared<ThreadForwardMsgHandler>(m_context, type, monitor));
    }
    setValue(type, monitor);
    return VoString(monitor);
}

std::shared_ptr<InterAppStream> LinkoraThread::getStream() const
{
    ObjectLock lock(*this);
    return m_stream;
}

VoString LinkoraThread::getStreamName() const
{
    const auto stream = getStream();
    return stream ? stream->getName() : VoString();
}

void LinkoraThread::listenAs(std::string_view specifier)
{
    auto stream = InterAppStream::openStream(threadStreamName(specifier));
    {
        ObjectLock lock(*this);
        m_stream.swap(stream);
    }
    // The thread may be reading there.
    if (stream)
        stream->stopReceiving();
}

LinkoraThread::PingData* LinkoraThread::find(std::string_view name)
{
    const auto found = std::ranges::find(m_values, name, &PingData::name);
    return found == m_values.end() ? nullptr : &*found;
}

void LinkoraThread::setValue(std::string_view name, std::string_view value)
{
    if (name.empty())
        return;
    ObjectLock lock(*this);
    if (name == "STATUS")
        notePumping(value);
    PingData* entry = find(name);
    if (value.empty())
        std::erase_if(m_values, [&](const PingData& data) { return data.name == name; });
    else if (entry)
        entry->value = value;
    else
        m_values.push_back({ VoString(name), VoString(value) });
}

void LinkoraThread::notePumping(std::string_view status)
{
    constexpr double kShortest = 10;

    const double now = nowMilliseconds();
    const double interval = now - m_lastPump;
    if (status == "PUMPING" && m_lastPump > 0 && interval > kShortest) {
        if (m_averagePump == 0)
            m_averagePump = interval;
        else if (interval < kLongPause * m_averagePump)
            m_averagePump = (m_averagePump + interval) / 2;
    }
    if (status == "PUMPING" || status == "IDLE")
        m_lastPump = now;
}

bool LinkoraThread::isBusy() const
{
    return m_lastPump > 0 && m_averagePump > 0 && nowMilliseconds() - m_lastPump > kLongPause * m_averagePump;
}

VoString LinkoraThread::getValue(std::string_view name) const
{
    ObjectLock lock(*this);
    const auto found = std::ranges::find(m_values, name, &PingData::name);
    if (found == m_values.end())
        return {};
    return name == "STATUS" && found->value == "IDLE" && isBusy() ? "BUSY" : found->value;
}

void LinkoraThread::setTimeout(std::string_view name, int64_t seconds)
{
    ObjectLock lock(*this);
    if (PingData* entry = find(name))
        entry->expiry = seconds == 0 ? 0 : nowSeconds() + seconds;
}

bool LinkoraThread::setHandler(std::string_view name, std::shared_ptr<Linkora::MsgHandler> handler)
{
    ObjectLock lock(*this);
    if (!find(name))
        setValue(name, name);
    PingData* entry = find(name);
    if (entry)
        entry->handler.swap(handler);
    return entry != nullptr;
}

std::shared_ptr<Linkora::MsgHandler> LinkoraThread::handlerOf(std::string_view name) const
{
    ObjectLock lock(*this);
    const auto found = std::ranges::find(m_values, name, &PingData::name);
    return found == m_values.end() ? nullptr : found->handler;
}

void LinkoraThread::dropExpiredValues()
{
    const int64_t now = nowSeconds();
    ObjectLock lock(*this);
    std::erase_if(m_values, [&](const PingData& data) { return data.expiry != 0 && data.expiry <= now; });
}

void LinkoraThread::writeInfo(VoString& out, std::string_view prefix) const
{
    const auto milliseconds = [](double span) { return std::to_string(std::llround(span)) + "ms"; };

    ObjectLock lock(*this);
    const VoString path = VoString(prefix) + "/thread";
    addSection(out, path, "Thread", getStreamName());
    addLeaf(out, path + "/avgpump", "Avg. pump interval", milliseconds(m_averagePump));
    addLeaf(out, path + "/lastpump", "Last pump",
        milliseconds(m_lastPump > 0 ? std::max(0.0, nowMilliseconds() - m_lastPump) : 0) + " ago");
    if (m_values.empty())
        return;
    addSection(out, path + "/ping", "Ping", std::to_string(m_values.size()));
    for (const PingData& data : m_values) {
        const VoString entry = path + "/ping/" + data.name;
        addSection(out, entry, data.name, data.value);
        addLeaf(out, entry + "/timeout", "Timeout",
            data.expiry <= 0 ? "undefined"
                             : "in " + std::to_string(std::max<int64_t>(0, data.expiry - nowSeconds()))
                    + "secs at " + timeText(data.expiry) + ";");
        addLeaf(out, entry + "/msghandler", "Handler", data.handler ? "installed" : "undefined");
    }
}

}
