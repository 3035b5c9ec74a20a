#include "scriptobjects/linkora/classes/generic_msg_handler.h"

#include "exposure/script_error_text.h"
#include "standins/engine/dialogs.h"
#include <unordered_set>

namespace VxObjects {

// The handlers of one engine. They are many, and its end is told to this alone.
class LinkoraLiveObject::GenericMsgHandler::Waiting : public VxCore::Listener
{
public:
    bool notify(VxCore::Broadcaster*, VxCore::Message&) override
    {
        std::vector<std::pair<Zalmo::AliveGuard<Linkora>, uint32_t>> messages;
        for (const GenericMsgHandler* handler : handlers)
            messages.emplace_back(handler->m_endpoint, handler->m_serial);
        // The last handler that goes takes this with it.
        for (const auto& [endpoint, serial] : messages)
            if (endpoint)
                endpoint->forgetSerial(serial);
        return true;
    }

    std::unordered_set<const GenericMsgHandler*> handlers;
};

std::unordered_map<const VxScript::Engine*, LinkoraLiveObject::GenericMsgHandler::Waiting>&
LinkoraLiveObject::GenericMsgHandler::waitingEngines()
{
    static auto& engines = *new std::unordered_map<const VxScript::Engine*, Waiting>;
    return engines;
}

LinkoraLiveObject::GenericMsgHandler::GenericMsgHandler(Linkora& endpoint, VxScript::Engine& engine,
    LinkoraLiveObject& object, VxCore::String function, VoString kind, const Linkora::Message& request)
    : m_endpoint(endpoint)
    , m_engine(engine)
    , m_object(&object)
    , m_function(std::move(function))
    , m_kind(std::move(kind))
    , m_serial(request.serial)
    , m_isLast(request.type == "Debug" && m_kind == "Result")
{
    Waiting& waiting = waitingEngines()[&engine];
    waiting.handlers.insert(this);
    engine.getBroadcaster().addListener(waiting, VxScript::kEngineEnding);
}

LinkoraLiveObject::GenericMsgHandler::~GenericMsgHandler()
{
    const auto entry = waitingEngines().find(&m_engine);
    entry->second.handlers.erase(this);
    if (entry->second.handlers.empty())
        waitingEngines().erase(entry);
}

std::size_t LinkoraLiveObject::GenericMsgHandler::countOf(const VxScript::Engine& engine)
{
    const auto entry = waitingEngines().find(&engine);
    return entry == waitingEngines().end() ? 0 : entry->second.handlers.size();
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
    const int32_t code = hearAnswer(message, *m_object, m_function);
    if (m_isLast && m_endpoint)
        m_endpoint->forgetSerial(m_serial);
    return code;
}

}
