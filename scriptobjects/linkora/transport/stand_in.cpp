#include "scriptobjects/linkora/context.h"
#include "scriptobjects/linkora/platform.h"
#include "scriptobjects/linkora/private_data.h"
#include "scriptobjects/linkora/specifier.h"
#include "scriptobjects/linkora/targets/target_registry.h"
#include "scriptobjects/linkora/transport/linkora_thread.h"
#include "scriptobjects/linkora/transport/ping.h"
#include <algorithm>
#include <cmath>

// A name is for the program that has claimed it. While there is none, another one stands in for it, and hands
// over when it comes: first what has arrived and has not begun, then the mailslot of the name, and last that
// for questions. The program that claims the name waits for that one.

namespace VxObjects {

namespace {

using Message = Linkora::Message;

constexpr const char* kAnswers = "answers";

// The copy of a request that the next program gets. It is signed anew, so its own signature has been checked.
bool sendOn(Message request, std::string_view successor)
{
    if (!isAuthentic(request))
        return false;
    // It has been sent already.
    const std::string_view received = "Received";
    if (const std::size_t place = request.responseRequest.find(received); place != VoString::npos)
        request.responseRequest.erase(place, received.size());
    request.timeout = std::max<int64_t>(1, std::llround((request.expiry - nowMilliseconds()) / 1000));
    const auto text = request.toText();
    return text && InterAppStream::send(successor, *text);
}

}

void Linkora::standInFor(std::string_view name)
{
    {
        ObjectLock order(m_data->receiving);
        m_data->plainName = Specifier(name).getText();
    }
    standIn();
}

std::shared_ptr<InterAppStream> Linkora::standIn()
{
    ObjectLock order(m_data->receiving);
    const LinkoraContext* context = getContext();
    const VoString& name = m_data->plainName;
    if (name.empty() || !context)
        return nullptr;
    const VoString successor = pingStreamName(name);
    const bool isClaimed = InterAppStream::isServed(successor);
    const auto questions = m_data->questions;
    if (questions && isClaimed)
        handOver(successor);
    else if (questions && !context->worksForOthers())
        closePlainName();
    else
        deliverToOthers();
    if (questions || isClaimed || !context->worksForOthers())
        return questions;

    const auto next = std::make_shared<InterAppStream>(LinkoraThread::threadStreamName(name));
    const auto stream = next->isValid() ? std::make_shared<InterAppStream>(name) : nullptr;
    if (stream && stream->isValid()) {
        m_data->questions = next;
        m_data->setStream(stream);
        openForOthers();
    }
    return m_data->questions;
}

void Linkora::openForOthers()
{
    for (const Linkora* other : getContext()->getEndpoints()) {
        Specifier name(m_data->plainName);
        name.setEndpoint(Specifier(other->getName()).getEndpoint());
        if (!name.getEndpoint().empty())
            m_data->forOthers.push_back(std::make_shared<InterAppStream>(name.getText()));
    }
}

void Linkora::deliverToOthers()
{
    for (const auto& stream : m_data->forOthers)
        while (const auto text = stream->readOne())
            for (Linkora* other : getContext()->getEndpoints())
                if (Specifier(other->getName()).getEndpoint() == Specifier(stream->getName()).getEndpoint())
                    other->accept(*text);
}

void Linkora::closeForOthers()
{
    for (const auto& stream : m_data->forOthers)
        stream->stopReceiving();
    deliverToOthers();
    m_data->forOthers.clear();
}

void Linkora::handOver(std::string_view successor)
{
    const auto stream = m_data->getStream();
    MessageQueue::Messages kept;
    for (Message& message : m_data->incoming.takeAll())
        if (!message.isForScripts() || !sendOn(message, successor))
            kept.push_back(std::move(message));
    stream->stopReceiving();
    while (const auto text = stream->readOne())
        if (!InterAppStream::send(successor, *text))
            accept(*text);
    for (Message& message : kept)
        m_data->incoming.add(std::move(message));
    m_data->setStream(nullptr);
    closeForOthers();
    m_data->questions->stopReceiving();
    m_data->questions.reset();
}

// What has come is still for this program.
void Linkora::closePlainName()
{
    const auto stream = m_data->getStream();
    if (!stream)
        return;
    // Before the name is free, so that no sender finds neither.
    Specifier answers(m_data->plainName);
    answers.setEndpoint(kAnswers);
    m_data->answers = InterAppStream::openStream(answers.getText());
    stream->stopReceiving();
    while (const auto text = stream->readOne())
        accept(*text);
    m_data->setStream(nullptr);
    closeForOthers();
    m_data->questions.reset();
}

bool Linkora::stopStandingIn()
{
    ObjectLock order(m_data->receiving);
    closePlainName();
    if (m_data->incoming.hasMessage())
        return false;
    m_data->answers.reset();
    // The handler of an answer may ask for messages after its script.
    if (const LinkoraContext* context = getContext(); !context || context->worksForOthers())
        m_data->plainName.clear();
    return true;
}

bool Linkora::mayAnswer(std::string_view specifier)
{
    Specifier answers = Specifier::completed(specifier);
    bool isServed = answers.isRunning();
    answers.setEndpoint(kAnswers);
    // Several programs may have given the name up one after the other.
    const int copies = answers.getInstance().empty() ? InterAppStream::kMostCopies : 0;
    for (int copy = 0; !isServed && copy <= copies; answers.setInstance(std::to_string(++copy)))
        isServed = InterAppStream::isServed(answers.getText());
    return isServed;
}

}
