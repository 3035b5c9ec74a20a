#include "scriptobjects/linkora/linkora.h"

#include "scriptobjects/linkora/context.h"
#include "scriptobjects/linkora/diagnostics.h"
#include "scriptobjects/linkora/platform.h"
#include "scriptobjects/linkora/private_data.h"
#include "scriptobjects/linkora/set_up.h"
#include "scriptobjects/linkora/specifier.h"
#include "scriptobjects/linkora/targets/irx_connector.h"
#include "scriptobjects/linkora/targets/target_registry.h"
#include "scriptobjects/linkora/transport/linkora_thread.h"
#include "scriptobjects/linkora/transport/ping.h"
#include "standins/engine/error.h"
#include <cmath>
#include <cstdio>
#include <new>

namespace VxObjects {

namespace {

LinkoraContext* contextOrDefault(LinkoraContext* context)
{
    return context ? context : LinkoraContext::getDefault();
}

}

Linkora::Linkora(
    std::string_view specifier, std::shared_ptr<MsgHandler> handler, Role role, LinkoraContext* context)
{
    LinkoraContext* home = contextOrDefault(context);
    if (!home && role == Role::Main) {
        initialize(specifier, SetUp::Now);
        home = LinkoraContext::getDefault();
        if (home)
            home->m_endsWithEndpoints = true;
    }
    m_data = std::make_unique<PrivateData>(Specifier(specifier).getText());
    if (home && role == Role::Main) {
        // What a program has got that stood in for this one is older than all that comes.
        const ObjectLock pass(home->getThread().getPass());
        setContext(home);
        takePings(*this);
        home->setMainEndpoint(this);
    }
    setContext(home);
    if (handler) {
        addHandler(handler);
        handler->attached(*this);
    }
}

Linkora::~Linkora()
{
    if (LinkoraContext* context = getContext()) {
        ObjectLock pass(context->getThread().getPass());
        int unheard = 0;
        const auto tellSenders = [&] {
            for (const Message& message : m_data->incoming.takeAll()) {
                notifyTimeout(message);
                if (!message.wants("Timeout"))
                    sendError(message, "ERROR: TARGET HAS ENDED", VxCore::kTransferFailed);
                unheard += message.isForScripts() && !message.wants("Timeout") && !message.wants("Error");
            }
        };
        try {
            tellSenders();
            if (const auto stream = m_data->getStream()) {
                stream->stopReceiving();
                while (const auto text = stream->readOne()) {
                    accept(*text);
                    tellSenders();
                }
            }
            for (const Message& message : m_data->outgoing.takeAll())
                notifyTimeout(message);
        } catch (const std::bad_alloc&) {
            // Then their senders learn of the end when their own time is over.
        }
        if (unheard > 0)
            std::fprintf(
                stderr, "Messages that were not run, and whose senders do not hear of it: %d\n", unheard);
        context->removeEndpoint(*this);
    }
    setContext(nullptr);
}

VoString Linkora::getName() const
{
    return m_data->getName();
}

bool Linkora::isReachable() const
{
    return m_data->getStream() != nullptr;
}

void Linkora::listenAs(std::string_view name)
{
    const VoString wanted = Specifier(name).getText();
    if (wanted == getName())
        return;
    ObjectLock order(m_data->receiving);
    const auto former = m_data->getStream();
    m_data->reopenStream(wanted);
    if (!former || former == m_data->getStream())
        return;
    // What has come under the old name is not lost.
    former->stopReceiving();
    while (const auto text = former->readOne())
        accept(*text);
    if (const LinkoraContext* context = getContext(); context && context->getMainEndpoint() == this) {
        // Who gets the former name needs all of it.
        context->getThread().listenAs(getName());
        openPingStream(Specifier(getName()).getProgram());
    }
}

LinkoraContext* Linkora::getContext() const
{
    return m_data->getContext();
}

void Linkora::setContext(LinkoraContext* context)
{
    LinkoraContext* former = getContext();
    if (former == context)
        return;
    if (former)
        former->removeEndpoint(*this);
    m_data->setContext(context);
    if (context)
        context->addEndpoint(*this);
    if (former && former->m_endsWithEndpoints && former->getEndpoints().empty())
        LinkoraContext::setDefault(nullptr);
}

void Linkora::addHandler(std::shared_ptr<MsgHandler> handler)
{
    m_data->addHandler(std::move(handler));
}

std::shared_ptr<Linkora::MsgHandler> Linkora::findHandler(std::string_view type, uint32_t serial) const
{
    return m_data->findHandler(type, serial);
}

std::shared_ptr<Linkora::MsgHandler> Linkora::removeHandler(std::string_view type, uint32_t serial)
{
    return m_data->takeHandler(type, serial);
}

bool Linkora::forgetSerial(uint32_t serial)
{
    if (serial == kAllMessages)
        return false;
    m_data->incoming.removePlaceholder(serial);
    return !m_data->takeHandlersOf(serial).empty();
}

bool Linkora::hasIncoming() const
{
    const auto stream = m_data->getStream();
    return m_data->incoming.hasMessage([this](const Message& message) { return mayRun(message); })
        || (stream && stream->hasPending());
}

bool Linkora::hasOutgoing() const
{
    // One that is being tried is not in the queue.
    ObjectLock order(m_data->sending);
    return !m_data->outgoing.isEmpty();
}

void Linkora::describe(VoString& out, std::string_view prefix) const
{
    const bool listsLogs = prefix.starts_with("/log");
    const VoString name = getName();
    const VoString path = VoString(prefix) + "/" + name;
    const LinkoraContext* context = getContext();
    const bool isMain = context && context->getMainEndpoint() == this;
    addSection(out, path, name,
        !isMain                            ? ""
            : context->m_endsWithEndpoints ? "(main, init() hasn't been called)"
                                           : "(main)");

    for (const auto& [queue, part, label] :
        { std::tuple { &m_data->incoming, "/in", "Incoming" }, { &m_data->outgoing, "/out", "Outgoing" } }) {
        auto messages = queue->getAll();
        std::erase_if(messages, [&](const Message& message) { return (message.type == "Log") != listsLogs; });
        addSection(out, path + part, label, std::to_string(messages.size()));
        for (const Message& message : messages)
            describeMessage(out, path + part, message);
    }

    const auto handlers = m_data->listHandlers();
    addSection(out, path + "/handler", "Handler", std::to_string(handlers.size()));
    for (const auto& [type, serial] : handlers)
        addLeaf(out, path + "/handler/" + type, type,
            serial == kAllMessages ? "for all messages" : "for only msg #" + std::to_string(serial));
}

bool Linkora::initialize(std::string_view specifier, SetUp setUp)
{
    if (LinkoraContext::getDefault())
        return false;
    if (!getTargetRegistry())
        setTargetRegistry(std::make_shared<IRXConnector>());
    return setUp == SetUp::Now ? setupNow(specifier) : startSetup(specifier);
}

bool Linkora::shutdown()
{
    if (!LinkoraContext::getDefault())
        return false;
    LinkoraContext::setDefault(nullptr);
    setTargetRegistry(nullptr);
    return true;
}

bool Linkora::pump(uint32_t mode, LinkoraContext* context)
{
    constexpr double kRefreshInterval = 60'000;
    constexpr double kLongestWork = 500;
    static double lastRefresh = nowMilliseconds();

    if (!context && isSetupPending())
        return false;
    const Zalmo::AliveGuard home(contextOrDefault(context));
    if (!home)
        return false;
    const double now = nowMilliseconds();
    if (const auto registry = getTargetRegistry(); registry && now - lastRefresh >= kRefreshInterval) {
        lastRefresh = now;
        registry->refresh();
    }

    home->getThread().setValue("STATUS", "PUMPING");
    // Handlers may destroy any endpoint, and the last one takes the context with it.
    std::vector<Zalmo::AliveGuard<Linkora>> endpoints;
    for (Linkora* endpoint : home->getEndpoints())
        endpoints.emplace_back(endpoint);
    const Dispatch wanted = mode & kPumpHeld ? Dispatch::Held : Dispatch::Yes;
    bool hasWorked = false;
    for (const auto& endpoint : endpoints) {
        // However fast messages come, the program has to get on with the rest.
        const double end = nowMilliseconds() + kLongestWork;
        while (endpoint && mode & kPumpIncoming && endpoint->processIncoming(wanted)) {
            hasWorked = true;
            if (nowMilliseconds() >= end)
                break;
        }
        if (endpoint && mode & kPumpOutgoing)
            endpoint->sendOutgoing();
    }
    if (home)
        home->getThread().setValue("STATUS", "IDLE");
    return hasWorked;
}

Linkora* Linkora::mainEndpoint(LinkoraContext* context)
{
    context = contextOrDefault(context);
    return context ? context->getMainEndpoint() : nullptr;
}

Linkora* Linkora::findEndpoint(std::string_view name, LinkoraContext* context)
{
    context = contextOrDefault(context);
    return context ? context->findEndpoint(name) : nullptr;
}

VoString Linkora::mainEndpointName()
{
    if (isSetupPending())
        return "Unknown" + std::to_string(std::llround(nowMilliseconds()));
    return LinkoraContext::getDefaultName();
}

uint32_t Linkora::nextSerial(LinkoraContext* context)
{
    context = contextOrDefault(context);
    return context ? context->nextSerialNumber() : 0;
}

bool Linkora::isRunning(std::string_view specifier)
{
    return Specifier::completed(specifier).isRunning();
}

VoString Linkora::launchParameters()
{
    LinkoraContext* context = LinkoraContext::getDefault();
    return context ? context->getThread().getValue("LAUNCHPARAMS") : VoString();
}

bool Linkora::startedWithoutStartupScreen()
{
    return launchParameters().find("-nostartupscreen") != VoString::npos;
}

VoString Linkora::queryStatus(
    std::string_view specifier, std::string_view key, int32_t seconds, std::string_view body)
{
    return queryTargets(specifier, key, seconds, body);
}

VoString Linkora::diagnostics(Form form)
{
    LinkoraContext* context = LinkoraContext::getDefault();
    if (!context)
        return {};
    const VoString entries = withWordsOfOthers(describeMessaging(*context));
    return form == Form::Human ? layOut(entries) : entries;
}

}
