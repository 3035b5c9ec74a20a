#include "scriptobjects/linkora/generic_msg_handler.h"

#include "exposure/script_error_text.h"
#include "standins/engine/dialogs.h"
#include <algorithm>

namespace VxObjects {

namespace {

// Of each handler that lives.
std::vector<const VxScript::Engine*>& waitingEngines()
{
    static auto& engines = *new std::vector<const VxScript::Engine*>;
    return engines;
}

}

LinkoraLiveObject::GenericMsgHandler::GenericMsgHandler(Linkora& endpoint, VxScript::Engine& engine,
    LinkoraLiveObject& object, VxCore::String function, VoString kind, uint32_t serial)
    : m_endpoint(endpoint)
    , m_engine(engine)
    , m_object(&object)
    , m_function(std::move(function))
    , m_kind(std::move(kind))
    , m_serial(serial)
{
    waitingEngines().push_back(&engine);
    engine.getBroadcaster().addListener(*this, VxScript::kEngineEnding);
}

LinkoraLiveObject::GenericMsgHandler::~GenericMsgHandler()
{
    auto& engines = waitingEngines();
    engines.erase(std::ranges::find(engines, &m_engine));
}

std::size_t LinkoraLiveObject::GenericMsgHandler::countOf(const VxScript::Engine& engine)
{
    return std::ranges::count(waitingEngines(), &engine);
}

int32_t LinkoraLiveObject::GenericMsgHandler::hearAnswer(
    const Linkora::Message& answer, VxCore::LiveObject& receiver, const VxCore::String& function)
{
    VxCore::Variant ignored;
    VxCore::Error error;
    const int code = showMessage(answer, receiver, function, ignored, &error);
    if (!error.isEmpty())
        VxCore::Dialogs::alert("Script Error", Plexa::describeScriptError(error), true);
    return code;
}

int32_t LinkoraLiveObject::GenericMsgHandler::handle(ReplyKind, Linkora::Message& message, VoString&)
{
    return hearAnswer(message, *m_object, m_function);
}

bool LinkoraLiveObject::GenericMsgHandler::notify(VxCore::Broadcaster*, VxCore::Message&)
{
    // The endpoint has held the last reference, as a rule.
    if (m_endpoint)
        m_endpoint->removeHandler(m_kind, m_serial);
    return true;
}

}
