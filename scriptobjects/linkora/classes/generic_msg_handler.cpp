#include "scriptobjects/linkora/classes/generic_msg_handler.h"

#include "exposure/script_error_text.h"
#include "scriptobjects/linkora/classes/script_text.h"
#include "scriptobjects/linkora/platform.h"
#include "scriptobjects/linkora/specifier.h"
#include "standins/engine/dialogs.h"
#include <algorithm>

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

namespace {

// In seconds.
uint64_t timeFor(const Linkora::Message& request, std::string_view kind)
{
    // A busy program learns a little later that the time is over.
    constexpr uint64_t kLongestNotice = 10;

    if (request.timeout == 0)
        return Linkora::Message::kUsualTimeout;
    return request.timeout + (kind == "Timeout" ? kLongestNotice : 1);
}

}

LinkoraLiveObject::GenericMsgHandler::GenericMsgHandler(Linkora& endpoint, VxScript::Engine& engine,
    LinkoraLiveObject& object, VxCore::String function, VoString kind, const Linkora::Message& request,
    int32_t waitSeconds)
    : m_endpoint(endpoint)
    , m_engine(engine)
    , m_object(&object)
    , m_function(std::move(function))
    , m_kind(std::move(kind))
    , m_serial(request.serial)
    , m_receiver(Linkora::Specifier(request.target).getProgram())
    , m_sentAt(nowMilliseconds())
    , m_deadline(m_sentAt + 1000.0 * timeFor(request, m_kind))
    , m_awaitedUntil(request.timeout == 0 && waitSeconds > 0 ? m_sentAt + 1000.0 * waitSeconds : m_deadline)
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

const std::unordered_set<const LinkoraLiveObject::GenericMsgHandler*>&
LinkoraLiveObject::GenericMsgHandler::handlersOf(const VxScript::Engine& engine)
{
    static const auto& none = *new std::unordered_set<const GenericMsgHandler*>;
    const auto entry = waitingEngines().find(&engine);
    return entry == waitingEngines().end() ? none : entry->second.handlers;
}

std::size_t LinkoraLiveObject::GenericMsgHandler::countOf(const VxScript::Engine& engine)
{
    const double now = nowMilliseconds();
    return std::ranges::count_if(
        handlersOf(engine), [now](const GenericMsgHandler* each) { return now <= each->m_deadline; });
}

bool LinkoraLiveObject::GenericMsgHandler::areAwaitedIn(const VxScript::Engine& engine)
{
    return std::ranges::any_of(handlersOf(engine), &GenericMsgHandler::isAwaited);
}

bool LinkoraLiveObject::GenericMsgHandler::areHeardIn(const VxScript::Engine& engine)
{
    constexpr double kLatest = 1000.0 * Linkora::Message::kUsualTimeout;

    const double now = nowMilliseconds();
    return std::ranges::any_of(handlersOf(engine),
        [now](const GenericMsgHandler* each) { return now <= each->m_deadline + kLatest; });
}

bool LinkoraLiveObject::GenericMsgHandler::isAwaited() const
{
    constexpr double kLongestStart = 5000;

    const double now = nowMilliseconds();
    if (!m_endpoint || now > m_awaitedUntil)
        return false;
    if (Linkora::mayAnswer(m_receiver))
        return true;
    // The process that was launched may have handed over to another one, which still starts.
    if (m_endpoint->hasOutgoing() && now - m_sentAt < kLongestStart)
        return true;
    // It may have answered before it ended.
    m_endpoint->processIncoming(Linkora::Dispatch::No);
    return m_endpoint->hasIncoming();
}

int32_t LinkoraLiveObject::GenericMsgHandler::hearAnswer(
    const Linkora::Message& answer, VxCore::LiveObject& receiver, const VxCore::String& function)
{
    Linkora::Message shown = answer;
    if (shown.hasHeader(kHasDoubledBackslashes))
        shown.body = withSingleBackslashes(shown.body);
    VxCore::Variant ignored;
    VxCore::Error error;
    const int code = showMessage(shown, receiver, function, ignored, &error);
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
