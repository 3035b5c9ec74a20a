#include "scriptobjects/linkora/context.h"
#include "scriptobjects/linkora/diagnostics.h"
#include "scriptobjects/linkora/platform.h"
#include "scriptobjects/linkora/private_data.h"
#include "scriptobjects/linkora/specifier.h"
#include "scriptobjects/linkora/targets/launched_programs.h"
#include "scriptobjects/linkora/targets/target_registry.h"
#include "scriptobjects/linkora/transport/linkora_thread.h"
#include "standins/engine/error.h"
#include "standins/windows/mailslots.h"
#include "standins/windows/threads.h"
#include <algorithm>
#include <charconv>
#include <cstdlib>
#include <set>

// How messages travel, how they are answered, and how their senders learn what went wrong.

namespace VxObjects {

namespace {

using Message = Linkora::Message;

// Who looks after the time-out: "SENDER", "TARGET", or both.
constexpr const char* kTimeoutDetector = "TIMEOUT_DETECTOR";
// When a message that waits for its target was first tried.
constexpr const char* kQueueStamp = "QUEUESTAMP";
// The serial of the request that a program handles while it asks its sender something.
constexpr const char* kAsksBack = "ASKS_BACK";

constexpr int64_t kLongestWaitForTarget = 600;

constexpr const char* kCannotStream = "ERROR: CAN'T STREAM MESSAGE TO STRING";

// A request, and the program at its other end.
struct Request
{
    VoString program;
    uint32_t serial;
};

// Those whose answers the main thread waits for, and those that it handles, the last one in the end.
struct OpenRequests
{
    std::vector<Request> asked;
    std::vector<Request> handled;

    static OpenRequests& instance()
    {
        static auto& requests = *new OpenRequests;
        return requests;
    }
};

class Listed
{
public:
    Listed(std::vector<Request>& list, Request request)
        : m_list(list)
    {
        m_list.push_back(std::move(request));
    }
    Listed(const Listed&) = delete;
    Listed& operator=(const Listed&) = delete;
    ~Listed() { m_list.pop_back(); }

private:
    std::vector<Request>& m_list;
};

// A server that starts anew, or who stands in for it, may be about to take the name.
bool keepsPlainName(const LinkoraContext& context)
{
    constexpr double kPatience = 200;
    static const double end = nowMilliseconds() + kPatience;
    while (context.hasPlainName() && nowMilliseconds() < end)
        Sleep(10);
    return context.hasPlainName();
}

// A name that a program serves is whole as it is; any other is looked up among the installed programs.
VoString wholeName(const LinkoraContext& context, const Message& message)
{
    const Linkora::Specifier given(message.target);
    const bool isServed = context.findEndpoint(given.getText()) || InterAppStream::isServed(given.getText());
    const Linkora::Specifier whole = isServed ? given : Linkora::Specifier::completed(message.target);
    // An answer is for the program that has asked, even if that has ended.
    if (message.isReply() || whole.getProgram() != context.plainName || !keepsPlainName(context))
        return whole.getText();
    // What arrives where it stands in waits like that of others.
    Linkora::Specifier own(context.getMainEndpoint()->getName());
    own.setEndpoint(whole.getEndpoint());
    return own.getText();
}

// There is no use in waiting for a program that could not start.
bool hasEnded(const Linkora::Specifier& program)
{
    const auto registry = getTargetRegistry();
    const auto record = registry ? registry->find(program) : std::nullopt;
    return record && record->processId != 0 && !isProcessAlive(record->processId);
}

// It lives as long again; after ten minutes it expires at the next look.
void renew(Message& message)
{
    const int64_t now = nowSeconds();
    if (!message.hasHeader(kQueueStamp))
        message.addHeader(kQueueStamp, std::to_string(message.timestamp));
    const VoString stamp = message.getHeader(kQueueStamp);
    int64_t firstTry = now;
    std::from_chars(stamp.data(), stamp.data() + stamp.size(), firstTry);
    if (now < firstTry + kLongestWaitForTarget) {
        message.timestamp = now;
        return;
    }
    message.timestamp = firstTry;
    message.timeout = std::clamp<uint64_t>(message.timeout, 1, kLongestWaitForTarget - 1);
}

}

bool Linkora::send(Message& message, Launch launch, int32_t waitSeconds, std::string_view launchArguments)
{
    constexpr int kLongestLaunch = 300'000;
    constexpr DWORD kStep = 100;
    constexpr uint64_t kUsualPlaceholderTimeout = 60;

    LinkoraContext* context = getContext();
    const auto giveUp = [&] {
        // There is no answer to what was not sent.
        if (!message.isReply())
            forgetSerial(message.serial);
        return false;
    };
    if (!context || message.isEmptyScript())
        return giveUp();
    if (message.type == "Timeout" && message.target != message.sender
        && message.getHeader(kTimeoutDetector) == "SENDER")
        return false;

    // The handler of a failure is found by them.
    if (message.serial == 0)
        message.serial = context->nextSerialNumber();
    if (message.sender.empty())
        message.sender = getName();
    message.timestamp = nowSeconds();
    const uint32_t serial = message.serial;
    const auto fail = [&] {
        if (!message.wants("Error"))
            return giveUp();
        // A caller that waits gets the error before the call returns.
        const auto listener = waitSeconds > 0 ? findHandler("Error", serial) : nullptr;
        if (listener && listener->getSerial() == serial)
            waitForReply(serial, waitSeconds);
        return false;
    };
    const VoString target = wholeName(*context, message);
    if (target.empty()) {
        sendError(message, "ERROR: INVALID SPECIFIER", VxCore::kTransferFailed);
        return fail();
    }
    message.target = target;
    // Its sender may know this program by another name.
    if (!message.isReply() && !Thread::isOnThread())
        for (const Request& request : OpenRequests::instance().handled)
            if (request.program == Specifier(target).getProgram())
                message.addHeader(kAsksBack, std::to_string(request.serial));

    // The messaging thread sends only replies. It must not hold a script's handler when that one goes.
    const bool mayWantProcessed = !message.isReply() && message.type != Message::kPlaceholderType
        && message.type != "Debug" && !message.wants("Processed");
    if (mayWantProcessed && (!message.responseRequest.empty() || findHandler({}, message.serial)))
        message.responseRequest += " Processed";

    const Delivery delivery = deliver(message, launch, launchArguments);
    if (delivery == Delivery::Failed)
        return fail();

    if (message.wants("Timeout") && message.getHeader(kTimeoutDetector) != "TARGET") {
        Message placeholder;
        placeholder.target = placeholder.sender = message.sender;
        placeholder.type = Message::kPlaceholderType;
        placeholder.responseRequest = "Timeout";
        placeholder.timeout = message.timeout ? message.timeout + 1 : kUsualPlaceholderTimeout;
        placeholder.serial = message.serial;
        m_data->incoming.add(std::move(placeholder));
    }
    if (waitSeconds <= 0)
        return delivery == Delivery::Done;
    // The program: an endpoint that it does not have never comes.
    const Specifier receiver(Specifier(message.target).getProgram());
    for (DWORD waited = 0; delivery == Delivery::Waits && waited < kLongestLaunch && !receiver.isRunning()
         && !hasEnded(receiver);
         waited += kStep)
        Sleep(kStep);
    const Listed asking(OpenRequests::instance().asked, { receiver.getText(), serial });
    if (!waitForReply(serial, waitSeconds))
        return false;
    ObjectLock order(m_data->sending);
    return m_data->unsent.erase(serial) == 0;
}

Linkora::Delivery Linkora::deliver(const Message& message, Launch launch, std::string_view launchArguments)
{
    const auto refuse = [&](std::string_view text) {
        sendError(message, text, VxCore::kTransferFailed);
        return Delivery::Failed;
    };

    const auto text = message.toText();
    if (!text)
        return refuse(kCannotStream);

    LinkoraContext& context = *getContext();
    if (Linkora* local = context.findEndpoint(message.target)) {
        local->receive(message);
        if (message.wants("Received")) {
            Message acknowledgement;
            acknowledgement.target = message.sender;
            acknowledgement.sender = message.target;
            acknowledgement.type = "Received";
            acknowledgement.serial = acknowledgement.received = message.serial;
            receive(acknowledgement);
        }
        return Delivery::Done;
    }

    // Where all names of this program are taken, an answer would never come.
    if (!isReachable() && !message.responseRequest.empty())
        return refuse(Specifier(message.target).isRunning() ? "ERROR: SENDER CANNOT BE REACHED"
                                                            : "ERROR: TARGET COULD NOT BE LAUNCHED");
    {
        ObjectLock order(m_data->sending);
        // Behind an earlier one that still waits for the same target.
        if (!m_data->outgoing.hasMessageFor(message.target) && InterAppStream::send(message.target, *text))
            return Delivery::Done;
    }
    // A program that runs but never reads could ask for answers without end.
    if (message.isReply() && m_data->outgoing.isFull())
        return Delivery::Failed;
    Message waiting = message;
    waiting.startsTarget = launch == Launch::Yes;
    if (!Specifier(message.target).isRunning()) {
        waiting.startsTarget = findLaunched(Specifier(message.target).getProgram()).has_value();
        if (launch == Launch::No)
            return refuse("ERROR: LAUNCHING IS SUPPRESSED");
        if (!Linkora::launch(message.target, launchArguments, Activate::Yes, &context))
            return refuse("ERROR: TARGET COULD NOT BE LAUNCHED");
    }
    {
        ObjectLock order(m_data->sending);
        m_data->outgoing.add(std::move(waiting));
    }
    forwardNote(message, m_data->outgoing, "added");
    return Delivery::Waits;
}

void Linkora::receive(const Message& message)
{
    if (m_data->incoming.add(message))
        forwardNote(message, m_data->incoming, "added");
}

bool Linkora::sendReply(const Message& request, std::string_view kind)
{
    return sendReply(request, kind, {});
}

bool Linkora::sendReply(const Message& request, std::string_view kind, Message reply)
{
    LinkoraContext* context = getContext();
    if (!context || !request.wants(kind))
        return false;
    reply.target = request.sender;
    reply.sender = request.target.empty() ? getName() : request.target;
    reply.responseRequest.clear();
    reply.timeout = 0;
    // What the copy of a request has of its own way here.
    reply.digestStatus.clear();
    reply.removeHeader(kQueueStamp);
    reply.removeHeader(kAsksBack);
    reply.type = request.version.empty() ? request.type : VoString(kind);
    reply.serial = request.version.empty() ? context->nextSerialNumber() : request.serial;
    return send(reply, Launch::No);
}

bool Linkora::sendResult(const Message& request, std::string_view text)
{
    if (text.size() > Message::kLargestBody) {
        sendError(request, kCannotStream, VxCore::kTransferFailed);
        return false;
    }
    Message reply = request;
    reply.result = request.serial;
    reply.body = text;
    return sendReply(request, "Result", std::move(reply));
}

void Linkora::sendError(const Message& request, std::string_view text, int32_t code)
{
    Message reply;
    reply.error = request.serial;
    reply.body = text.size() > Message::kLargestBody ? kCannotStream : text;
    reply.addHeader("Error-Code", std::to_string(code));
    sendReply(request, "Error", std::move(reply));
}

void Linkora::notifyTimeout(const Message& message)
{
    LinkoraContext* context = getContext();
    if (!context || !message.wants("Timeout") || message.getHeader(kTimeoutDetector) == "SENDER")
        return;
    const bool isOld = message.version.empty() || message.version == "1.0";
    Message notice;
    notice.target = message.sender;
    notice.sender = message.target;
    notice.type = isOld ? message.type : "Timeout";
    notice.serial = isOld ? context->nextSerialNumber() : message.serial;
    Linkora* main = context->getMainEndpoint();
    (main ? main : this)->send(notice, Launch::No);
}

void Linkora::answerExpired(MessageQueue& queue)
{
    for (const Message& message : queue.takeExpired()) {
        forwardNote(message, queue, "timed out");
        notifyTimeout(message);
        if (&queue != &m_data->outgoing || message.wants("Timeout") || message.isReply())
            continue;
        if (message.isForScripts()) {
            ObjectLock order(m_data->sending);
            m_data->unsent.emplace(message.serial, message.target);
        }
        // Who waits for other answers belongs to the main thread, and is forgotten there.
        Message end;
        end.target = end.sender = getName();
        end.type = "Processed";
        end.serial = message.serial;
        m_data->incoming.add(std::move(end));
    }
}

bool Linkora::takeIn()
{
    constexpr int kMostAtOnce = 100;

    const auto stream = m_data->getStream();
    if (!stream)
        return false;
    ObjectLock order(m_data->receiving);
    for (int count = 0; count < kMostAtOnce; ++count) {
        // The rest waits in the mailslot until the main thread has time.
        if (m_data->incoming.isFull())
            return false;
        const auto text = stream->readOne();
        if (!text)
            return false;
        accept(*text);
    }
    return true;
}

void Linkora::accept(std::string_view text)
{
    while (!text.empty()) {
        Message message;
        text.remove_prefix(message.fromText(text));
        if (message.type == Message::kPlaceholderType)
            continue;
        Message acknowledgement;
        acknowledgement.received = message.serial;
        sendReply(message, "Received", std::move(acknowledgement));
        receive(message);
    }
}

bool Linkora::mayRun(const Message& message) const
{
    const LinkoraContext* context = getContext();
    if (!context || !context->holdsRequests || !context->holdsRequests() || message.isReply()
        || message.type == "Debug")
        return true;
    // A program that is asked may have to ask back before it can answer.
    const VoString sender = Specifier(message.sender).getProgram();
    const VoString asksBack = message.getHeader(kAsksBack);
    return std::ranges::any_of(OpenRequests::instance().asked, [&](const Request& asked) {
        return asked.program == sender || std::to_string(asked.serial) == asksBack;
    });
}

bool Linkora::isAnswering()
{
    return !OpenRequests::instance().handled.empty();
}

bool Linkora::processIncoming(Dispatch wanted)
{
    answerExpired(m_data->incoming);
    takeIn();
    if (wanted == Dispatch::No)
        return false;
    const auto message =
        m_data->incoming.pick([&](const Message& next) { return wanted == Dispatch::Held || mayRun(next); });
    if (!message)
        return false;
    forwardNote(*message, m_data->incoming, "picked");
    // Nor may such a message end the wait for an answer.
    if (!isAuthentic(*message)) {
        sendError(*message, "ERROR: MESSAGE REJECTED", VxCore::kAccessDenied);
        sendReply(*message, "Processed");
        return true;
    }
    const Zalmo::AliveGuard self(*this);
    dispatch(*message);
    if (self)
        finish(*message);
    return true;
}

void Linkora::dispatch(const Message& message)
{
    if (message.isEmptyScript())
        return;
    auto handler = findHandler(message.type, message.serial);
    if (!handler)
        handler = findHandler(Message::kScriptType);
    if (!handler)
        return;

    // Replies reach the handlers in the form of old programs.
    constexpr std::tuple<const char*, uint32_t Message::*, uint32_t> kReplies[] = {
        { "Received", &Message::received, 2 }, { "Result", &Message::result, 3 },
        { "Error", &Message::error, 4 }
    };
    std::optional<Listed> handling;
    if (!message.isReply())
        handling.emplace(OpenRequests::instance().handled,
            Request { Specifier(message.sender).getProgram(), message.serial });
    Message copy = message;
    for (const auto& [type, field, value] : kReplies) {
        if (message.type != type)
            continue;
        copy.*field = value;
        copy.type = Message::kScriptType;
    }

    const Zalmo::AliveGuard self(*this);
    VoString replyText;
    int32_t code = 0;
    try {
        code = handler->handle(message.getReplyKind(), copy, replyText);
    } catch (...) {
        code = VxCore::kThrew;
        replyText = "Exception";
    }
    if (!self)
        return;
    // It has had its one answer. The number that stands for all messages may stand in one, too.
    if (message.serial != kAllMessages && handler->getSerial() == message.serial)
        m_data->removeHandler(handler);
    if (code != 0)
        sendError(message, replyText, code);
    else
        sendResult(message, replyText);
}

void Linkora::finish(const Message& message)
{
    constexpr std::pair<std::string_view, const char*> kLastAnswers[] = { { "Processed",
                                                                              "handled: Processed" },
        { "Error", "handled: error" }, { "Timeout", "handled: time out" } };

    const auto* last =
        std::ranges::find(kLastAnswers, message.type, &std::pair<std::string_view, const char*>::first);
    if (last != std::end(kLastAnswers)) {
        forgetSerial(message.serial);
        forwardNote(message, m_data->incoming, last->second);
        return;
    }
    sendReply(message, "Processed");
    forwardNote(message, m_data->incoming, "processed");
}

void Linkora::sendOutgoing()
{
    if (!hasOutgoing())
        return;
    answerExpired(m_data->outgoing);

    std::vector<Message> sent;
    // For the first time: they are tried again with each pass.
    std::vector<Message> requeued;
    std::set<VoString> ended;
    {
        std::vector<Message> failed;
        ObjectLock order(m_data->sending);
        while (auto message = m_data->outgoing.pick()) {
            const bool isBehindFailed =
                std::ranges::find(failed, message->target, &Message::target) != failed.end();
            const auto text = isBehindFailed ? std::nullopt : message->toText();
            const bool isSent = text && InterAppStream::send(message->target, *text);
            if (!isSent && !message->hasHeader(kQueueStamp))
                requeued.push_back(*message);
            if (!isSent)
                renew(*message);
            if (!isSent && !isBehindFailed && message->startsTarget
                && !Specifier(message->target).isRunning())
                ended.insert(message->target);
            message->startsTarget &= !ended.contains(message->target);
            (isSent ? sent : failed).push_back(std::move(*message));
        }
        for (Message& message : failed)
            m_data->outgoing.add(std::move(message));
    }
    for (const VoString& target : ended)
        launch(target, {}, Activate::Yes, getContext());
    for (const Message& message : sent)
        forwardNote(message, m_data->outgoing, "picked");
    for (const Message& message : requeued)
        forwardNote(message, m_data->outgoing, "requeued");
}

bool Linkora::waitForReply(uint32_t serial, int32_t seconds)
{
    // The messaging thread may have taken the mail.
    constexpr DWORD kLongestPause = 10;
    constexpr double kPumpInterval = 100;

    const auto isRequest = [serial](const Message& message) {
        return message.serial == serial && !message.isReply();
    };
    const Zalmo::AliveGuard self(*this);
    const double deadline = nowMilliseconds() + seconds * 1000.0;
    double lastPump = 0;
    while (nowMilliseconds() < deadline) {
        if (hasIncoming() || nowMilliseconds() - lastPump >= kPumpInterval) {
            lastPump = nowMilliseconds();
            pump(kPumpIncoming | kPumpOutgoing, getContext());
        }
        if (!self)
            return false;
        if (!findHandler({}, serial) && !isWaiting(isRequest))
            return true;
        waitForMail(kLongestPause);
    }
    ObjectLock order(m_data->sending);
    if (m_data->outgoing.hasMessage(isRequest))
        m_data->givenUp.insert(serial);
    return false;
}

bool Linkora::isWaiting(const std::function<bool(const Message&)>& isMeant) const
{
    // One that is being tried is not in the queue.
    ObjectLock order(m_data->sending);
    return m_data->outgoing.hasMessage(isMeant);
}

bool Linkora::isSending()
{
    // The process that was launched may have handed over to another one, which still starts.
    constexpr int64_t kLongestStart = 5;

    const auto mayBeSent = [](const Message& message) {
        const VoString firstTry = message.getHeader(kQueueStamp);
        return firstTry.empty() || nowSeconds() - std::atoll(firstTry.c_str()) <= kLongestStart
            || Specifier(Specifier(message.target).getProgram()).isRunning();
    };
    const LinkoraContext* context = LinkoraContext::getDefault();
    return context && std::ranges::any_of(context->getEndpoints(), [&](const Linkora* endpoint) {
        return endpoint->isWaiting([&](const Message& message) {
            return mayBeSent(message) && !endpoint->m_data->givenUp.contains(message.serial);
        });
    });
}

std::vector<VoString> Linkora::takeUnsent(GiveUp waiting)
{
    std::vector<VoString> targets;
    const LinkoraContext* context = LinkoraContext::getDefault();
    for (Linkora* endpoint : context ? context->getEndpoints() : std::vector<Linkora*>()) {
        ObjectLock order(endpoint->m_data->sending);
        for (const auto& [serial, target] : std::exchange(endpoint->m_data->unsent, {}))
            targets.push_back(target);
        if (waiting == GiveUp::No)
            continue;
        for (const Message& message : endpoint->m_data->outgoing.takeAll()) {
            endpoint->notifyTimeout(message);
            if (message.isForScripts())
                targets.push_back(message.target);
        }
    }
    return targets;
}

void Linkora::forwardNote(const Message& message, const MessageQueue& queue, std::string_view text)
{
    constexpr const char* kForwardType = "FWDMESSAGES";

    if (message.type == "Debug" || message.type == "Log"
        || (message.type == Message::kScriptType && message.body.empty()))
        return;
    const LinkoraContext* context = getContext();
    Linkora* main = context ? context->getMainEndpoint() : nullptr;
    const auto monitor = main ? main->findHandler(kForwardType) : nullptr;
    if (!monitor)
        return;
    const VoString path = pathOf(queue);
    Message note;
    note.addHeader("MsgRoot", path);
    describeMessage(note.body, path, message);
    addSection(note.body, path + "/msg" + std::to_string(message.serial),
        "msg[" + timeText(message.timestamp) + "]", text);
    VoString ignored;
    monitor->handle(ReplyKind::Other, note, ignored);
}

VoString Linkora::pathOf(const MessageQueue& queue) const
{
    const VoString name = getName();
    Specifier program(name);
    program.setEndpoint({});
    return "/messages/" + program.getText() + "/" + name + (&queue == &m_data->incoming ? "/in" : "/out");
}

bool Linkora::launch(
    std::string_view specifier, std::string_view arguments, Activate activate, LinkoraContext* context)
{
    constexpr std::size_t kLongestArguments = 65536;
    constexpr int64_t kParametersLife = 300;

    context = context ? context : LinkoraContext::getDefault();
    if (specifier.size() > Specifier::kTooLong || arguments.size() > kLongestArguments || !context
        || !context->getMainEndpoint())
        return false;
    Specifier target = Specifier::completed(specifier);
    if (target.isEmpty() || context->findEndpoint(target.getText()))
        return false;
    target.setEndpoint({});
    if (target.isRunning())
        return true;
    if (!InterAppStream::canBeServed())
        return false;

    VoString commandLine = "-specifier " + target.getText() + " -nostartupscreen";
    if (!target.getInstance().empty())
        commandLine += " -instance " + target.getInstance();
    if (!arguments.empty())
        commandLine.append(" ").append(arguments);

    // The launched program may ask for them.
    Specifier program = target;
    program.setInstance({});
    const VoString key = "LAUNCHPARAMS:" + program.getText();
    LinkoraThread& thread = context->getThread();
    thread.setValue(key, commandLine);
    thread.setTimeout(key, kParametersLife);

    if (arguments.find("-noparam") != arguments.npos)
        commandLine.clear();
    const auto registry = getTargetRegistry();
    const bool isLaunched = registry && registry->launch(target, commandLine, activate);
    if (!isLaunched)
        thread.setValue(key, {});
    return isLaunched;
}

}
