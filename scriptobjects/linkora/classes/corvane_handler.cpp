#include "scriptobjects/linkora/classes/corvane_handler.h"

#include "exposure/script_error_text.h"
#include "scriptobjects/linkora/classes/generic_msg_handler.h"
#include "scriptobjects/linkora/classes/script_text.h"
#include "standins/engine/context.h"

namespace VxObjects {

namespace {

// The function for an answer; null for a message that is to be run.
const char* functionFor(ReplyKind kind)
{
    switch (kind) {
    case ReplyKind::Received:
        return "onReceived";
    case ReplyKind::Result:
        return "onResult";
    case ReplyKind::Error:
        return "onError";
    case ReplyKind::Timeout:
        return "onTimeout";
    case ReplyKind::Log:
        return "onLog";
    default:
        return nullptr;
    }
}

}

VxCore::Ref<VxCore::LiveObject> LinkoraLiveObject::CorvaneHandler::getClassObject(VxScript::Engine& engine)
{
    VxCore::Variant object;
    engine.getService<VxScript::LiveObjectAPI>()->getGlobalObject()->get("Linkora", object);
    return object.getLiveObject();
}

int32_t LinkoraLiveObject::CorvaneHandler::handle(
    ReplyKind kind, Linkora::Message& message, VoString& replyText)
{
    const VxCore::Lock lock;
    const auto classObject = getClassObject(m_engine);
    if (!classObject)
        return VxCore::kNoObject;

    if (const char* function = functionFor(kind)) {
        const bool isWanted = classObject->canInvoke(function);
        return isWanted ? GenericMsgHandler::hearAnswer(message, *classObject, function) : VxCore::kDone;
    }

    if (message.type == Linkora::Message::kScriptType)
        message.body = withSingleBackslashes(message.body);
    VxCore::Variant result;
    VxCore::Error error;
    try {
        const int code = showMessage(message, *classObject, "onReceive", result, &error);
        if (code == VxCore::kDone) {
            replyText = Plexa::describeScriptResult(result).toUtf8();
            return code;
        }
        if (error.isEmpty())
            error.push(code);
    } catch (const VxCore::Error& thrown) {
        error = thrown;
    }
    replyText = Plexa::describeScriptError(error).toUtf8();
    // The engine keeps it with the whole text of the message.
    m_engine.clearError();
    return error.getCode();
}

}
