#include "scriptobjects/linkora/transport/ping.h"

#include "scriptobjects/linkora/context.h"
#include "scriptobjects/linkora/diagnostics.h"
#include "scriptobjects/linkora/platform.h"
#include "scriptobjects/linkora/targets/target_registry.h"
#include "scriptobjects/linkora/transport/linkora_thread.h"
#include "standins/windows/threads.h"
#include <mutex>
#include <random>

namespace VxObjects {

namespace {

using Message = Linkora::Message;

// One question at a time: the answers of all come to one mailslot.
struct PingStream
{
    std::mutex lock;
    std::shared_ptr<InterAppStream> stream;

    static PingStream& instance()
    {
        static auto& ping = *new PingStream;
        return ping;
    }

    InterAppStream* get()
    {
        if (!stream)
            stream = InterAppStream::openStream("interappstream-1.0");
        return stream.get();
    }

    // The next answer to a question. What was handed over is no answer.
    std::optional<Message> readAnswer(Linkora* main)
    {
        while (const auto text = stream ? stream->readOne() : std::nullopt) {
            Message message;
            message.fromText(*text);
            if (message.type == kPingType)
                return message;
            if (main && !message.isEmptyScript())
                main->accept(*text);
        }
        return {};
    }
};

uint32_t randomNumber()
{
    return std::random_device()() >> 1;
}

bool isAnswerTo(const Message& question, const Message& reply)
{
    return reply.type == kPingType && reply.sender == question.target && reply.hasHeader("ECHO_REQUEST")
        && isAuthentic(reply);
}

VoString exchange(const Message& question, int32_t seconds, PingStream& ping)
{
    constexpr DWORD kStep = 1;

    const auto text = question.toText();
    if (question.sender == question.target)
        return "UNDEFINED";
    if (!text)
        return "MSGTOSTRINGERROR";

    Linkora* const main = Linkora::mainEndpoint();
    // What is there now answers earlier questions.
    while (ping.readAnswer(main)) { }
    bool isSent = InterAppStream::send(question.target, *text);
    if (seconds < 1)
        return isSent ? "NOERROR" : "UNDEFINED";
    const double deadline = nowMilliseconds() + seconds * 1000.0;
    for (; nowMilliseconds() < deadline; Sleep(kStep)) {
        isSent = isSent || InterAppStream::send(question.target, *text);
        while (const auto reply = ping.readAnswer(main)) {
            if (!isAnswerTo(question, *reply))
                continue;
            const VoString answer = reply->getHeader("ECHO_REQUEST");
            return answer == kSeeBody ? reply->body : answer;
        }
    }
    return isSent ? "Timeout" : "UNDEFINED";
}

// A program that cannot be reached still knows itself.
bool isOwn(const VoString& threadName, const LinkoraContext& context)
{
    return threadName == context.getThread().getStreamName()
        || threadName == LinkoraThread::threadStreamName(context.getOwnSpecifier())
        || (context.hasPlainName() && threadName == LinkoraThread::threadStreamName(context.plainName));
}

VoString queryTarget(std::string_view target, std::string_view key, int32_t seconds, std::string_view body)
{
    Message question;
    question.target = LinkoraThread::threadStreamName(target);
    if (question.target.empty())
        return "INVALIDSPEC";
    question.type = kPingType;
    question.serial = randomNumber();
    question.timeout = std::max(seconds, 0);
    question.addHeader("ECHO_REQUEST", key.empty() ? "ECHO_REQUEST" : key);
    question.body = body;

    // Its own thread could not answer this program while it is the one that asks.
    if (LinkoraContext* context = LinkoraContext::getDefault(); context && isOwn(question.target, *context)) {
        const VoString answer = context->getThread().answer(question);
        return answer.empty() ? "Timeout" : answer == kSeeBody ? question.body : answer;
    }

    if (!InterAppStream::isServed(question.target)) {
        Linkora::Specifier program(question.target);
        program.setEndpoint({});
        const bool isInstalled = Linkora::Specifier::completed(program.getText()).hasLaunchInfo();
        return isInstalled ? "ISNOTRUNNING" : "ISNOTINSTALLED";
    }

    PingStream& ping = PingStream::instance();
    std::lock_guard guard(ping.lock);
    if (!ping.get())
        return "NOINTERAPPSTREAM";
    question.sender = ping.stream->getName();
    return exchange(question, seconds, ping);
}

}

VoString pingStreamName(std::string_view specifier)
{
    Linkora::Specifier name(specifier);
    name.setEndpoint(kPingType);
    return name.getText();
}

VoString openPingStream(std::string_view specifier)
{
    PingStream& ping = PingStream::instance();
    std::lock_guard guard(ping.lock);
    ping.stream.reset();
    ping.stream = InterAppStream::openStream(pingStreamName(specifier));
    return Linkora::Specifier(ping.stream ? ping.stream->getName() : specifier).getProgram();
}

void closePingStream()
{
    PingStream& ping = PingStream::instance();
    std::lock_guard guard(ping.lock);
    ping.stream.reset();
}

bool hasClaimed(std::string_view specifier)
{
    PingStream& ping = PingStream::instance();
    std::lock_guard guard(ping.lock);
    return ping.stream && ping.stream->getName() == pingStreamName(specifier);
}

void takePings(Linkora& main)
{
    PingStream& ping = PingStream::instance();
    // Not while an answer is awaited.
    const std::unique_lock guard(ping.lock, std::try_to_lock);
    while (guard && ping.readAnswer(&main)) { }
}

bool isTargetRunning(const Linkora::Specifier& specifier)
{
    if (specifier.getText() == Linkora::mainEndpointName())
        return true;
    if (specifier.getEndpoint().empty()) {
        if (!LinkoraContext::isThereDefault())
            return false;
        const auto registry = getTargetRegistry();
        const auto record = registry ? registry->find(specifier) : std::nullopt;
        Linkora::Specifier pinged = specifier;
        pinged.setEndpoint(kPingType);
        // A further copy is found as the program itself, whose process says nothing about it.
        const bool isOwnRecord = record && record->specifier == specifier.getText();
        if ((isOwnRecord && isProcessAlive(record->processId)) || InterAppStream::isServed(pinged.getText()))
            return true;
    }
    return InterAppStream::isServed(specifier.getText());
}

VoString queryTargets(std::string_view target, std::string_view key, int32_t seconds, std::string_view body)
{
    VoString answer;
    if (target != "allRunningApps")
        answer = queryTarget(target, key, seconds, body);
    else if (const auto registry = getTargetRegistry())
        for (const VoString& specifier : registry->getSpecifiers())
            answer = queryTarget(specifier, key, seconds, body);
    return key == "INFO" ? withWordsOfOthers(answer) : answer;
}

}
