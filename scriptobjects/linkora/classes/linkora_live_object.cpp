#include "scriptobjects/linkora/classes/linkora_live_object.h"

#include "scriptobjects/linkora/classes/corvane_handler.h"
#include "scriptobjects/linkora/classes/generic_msg_handler.h"
#include "scriptobjects/linkora/classes/header_object.h"
#include "scriptobjects/linkora/classes/script_text.h"
#include "scriptobjects/linkora/context.h"
#include "scriptobjects/network/url_object.h"

namespace VxObjects {

using VxCore::BasicArray;
using VxCore::kSharedMethod;
using VxCore::kSharedReadOnly;
using VxCore::kSharedReadWrite;
using VxCore::String;
using VxCore::Variant;
using Message = Linkora::Message;

namespace {

// What a sender can hear, in the order in which it asks for it.
constexpr const char* kAnswers[] = { "Received", "Result", "Error", "Timeout", "Launched" };

Linkora* endpointFor(const Message& message)
{
    return message.sender.empty() ? Linkora::mainEndpoint() : Linkora::findEndpoint(message.sender);
}

// The sender asks only for the answers that its script has a function for.
void expectAnswers(LinkoraLiveObject& object, Message& message, Linkora& endpoint, int32_t waitSeconds)
{
    VxScript::Engine* engine = VxScript::Engine::getCurrent();
    if (!engine)
        return;
    for (const char* kind : kAnswers) {
        const String function = "on" + VoString(kind) + (message.isCustomType() ? message.type : VoString());
        if (!object.canInvoke(function))
            continue;
        message.responseRequest.append(message.responseRequest.empty() ? "" : " ").append(kind);
        endpoint.addHandler(std::make_shared<LinkoraLiveObject::GenericMsgHandler>(
            endpoint, *engine, object, function, kind, message, waitSeconds));
    }
}

}

struct LinkoraLiveObject::Members
{
    template <auto Field> static void readText(LinkoraLiveObject& object, Variant& value)
    {
        value = String((*object.m_message).*Field);
    }
    template <auto Field> static void writeText(LinkoraLiveObject& object, const Variant& value)
    {
        (*object.m_message).*Field = value.toString().toUtf8();
    }

    static void readTimeout(LinkoraLiveObject& object, Variant& value) { value = object.m_message->timeout; }
    static void writeTimeout(LinkoraLiveObject& object, const Variant& value)
    {
        object.m_message->timeout = static_cast<uint64_t>(std::max(value.toInteger(), 0));
    }

    static void readHeaders(LinkoraLiveObject& object, Variant& value)
    {
        if (!object.m_headers)
            object.m_headers = VxCore::Ref<HeaderObject>::adopt(new HeaderObject(object.m_message));
        value = object.m_headers;
    }

    static void send(LinkoraLiveObject& object, const BasicArray& arguments, Variant& result)
    {
        const int32_t wait = arguments[0].toInteger();
        const VoString launchArguments =
            arguments[1].isMissing() ? VoString() : arguments[1].toString().toUtf8();

        // A copy: while this one waits for its answer, a handler may fill in and send the next.
        Message message = *object.m_message;
        Linkora* endpoint = endpointFor(message);
        result = false;
        if (!endpoint)
            return;
        message.serial = Linkora::nextSerial();
        message.responseRequest.clear();
        if (message.type.empty())
            message.type = Message::kScriptType;
        if (message.type == Message::kScriptType)
            message.body = withDoubledBackslashes(message.body);
        expectAnswers(object, message, *endpoint, wait);
        result = endpoint->send(message, Linkora::Launch::Yes, wait, launchArguments);
    }

    static void sendResult(LinkoraLiveObject& object, const BasicArray& arguments, Variant& result)
    {
        Message message = *object.m_message;
        VoString text = arguments[0].toString().toUtf8();
        if (message.type == Message::kScriptType && text.find('\\') != text.npos) {
            text = withDoubledBackslashes(text);
            message.addHeader(kHasDoubledBackslashes, "true");
        }
        Linkora* endpoint = Linkora::mainEndpoint();
        result = endpoint && endpoint->sendResult(message, text);
    }

    static void pump(LinkoraLiveObject&, const BasicArray&, Variant& result) { result = pumpForScript(); }

    static constexpr Plexa::ComponentRow<LinkoraLiveObject> kRows[] = {
        { "sender", 1, kSharedReadWrite, "string", readText<&Message::sender>, writeText<&Message::sender> },
        { "target", 2, kSharedReadWrite, "string", readText<&Message::target>, writeText<&Message::target> },
        { "timeout", 3, kSharedReadWrite, "number", readTimeout, writeTimeout },
        { "type", 4, kSharedReadWrite, "string", readText<&Message::type>, writeText<&Message::type> },
        { "body", 5, kSharedReadWrite, "string", readText<&Message::body>, writeText<&Message::body> },
        { "headers", 6, kSharedReadOnly, "LinkoraHeaders", readHeaders },
        { "send", 101, kSharedMethod, "boolean,timeout:number,launchParams:string", send },
        { "sendResult", 102, kSharedMethod, "boolean,result:any", sendResult },
        { "pump", 103, kSharedMethod, "boolean", pump },
    };
    static const Table kTable;
};
constinit const LinkoraLiveObject::Table LinkoraLiveObject::Members::kTable(kRows);

LinkoraLiveObject::LinkoraLiveObject()
    : LinkoraLiveObject(Message())
{
}

LinkoraLiveObject::LinkoraLiveObject(const Message& message)
    : TableObject("Linkora", Members::kTable)
    , m_message(std::make_shared<Message>(message))
{
}

LinkoraLiveObject::~LinkoraLiveObject() = default;

int LinkoraLiveObject::initialize(const BasicArray& arguments, VxCore::Error* error)
{
    if (arguments[0].isUndefined())
        return VxCore::kDone;
    return Plexa::answerMember(*this, *this, 0, error, [&] { readAddress(arguments[0].toString()); });
}

// The first segments of the path are the program and an endpoint in it.
void LinkoraLiveObject::readAddress(const String& address)
{
    const auto url = VxCore::Ref<URLObject>::adopt(new URLObject(address));
    const auto part = [&](const char* name) {
        Variant value;
        url->get(name, value);
        return value.isUndefined() ? VoString() : value.toString().toUtf8();
    };
    const auto takeUpTo = [](char separator, std::string_view& text) {
        const std::string_view taken = text.substr(0, text.find(separator));
        text.remove_prefix(std::min(taken.size() + 1, text.size()));
        return taken;
    };

    Variant isValid;
    url->get("valid", isValid);
    if (!isValid.toBoolean())
        throw VxCore::Error(VxCore::kBadArgument);
    if (part("scheme") != "oxbel-linkora")
        return;
    const VoString path = part("path");
    std::string_view segments = path;
    takeUpTo('/', segments);
    m_message->target = takeUpTo('/', segments);
    if (const std::string_view endpoint = takeUpTo('/', segments); !endpoint.empty())
        m_message->target.append("#").append(endpoint);

    const VoString query = part("query");
    for (std::string_view pairs = query; !pairs.empty();) {
        std::string_view value = takeUpTo('&', pairs);
        const std::string_view name = takeUpTo('=', value);
        if (name == "body")
            m_message->body = value;
        else
            m_message->addHeader(name, value);
    }
}

bool LinkoraLiveObject::pumpForScript()
{
    VxScript::Engine* engine = VxScript::Engine::getCurrent();
    LinkoraContext* context = LinkoraContext::getDefault();
    const auto classObject = engine ? CorvaneHandler::getClassObject(*engine) : nullptr;
    const bool isListening = (classObject && classObject->canInvoke("onReceive"))
        || (engine && GenericMsgHandler::countOf(*engine) == 0);
    // What others send may wait for answers, and is no reason to stay for more.
    if (context && isListening && !Linkora::isAnswering())
        context->isListening = true;
    return Linkora::pump(Linkora::kPumpAll);
}

int LinkoraLiveObject::showMessage(const Message& message, LiveObject& receiver, const String& function,
    Variant& result, VxCore::Error* error)
{
    const auto shown = VxCore::Ref<LinkoraLiveObject>::adopt(new LinkoraLiveObject(message));
    const int code = receiver.invoke(function, { shown }, result, error);
    shown->clear();
    return code;
}

void LinkoraLiveObject::clear()
{
    *m_message = Message();
    if (m_headers)
        m_headers->deleteDynamicProperties();
}

}
