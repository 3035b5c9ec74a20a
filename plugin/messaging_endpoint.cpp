#include "plugin/messaging_endpoint.h"

#include "plugin/corvane.h"
#include "plugin/late_classes.h"
#include "plugin/lx_debugger.h"
#include "plugin/system_names.h"
#include "scriptobjects/linkora/classes/corvane_handler.h"
#include "scriptobjects/linkora/classes/linkora_classes.h"
#include "scriptobjects/linkora/context.h"
#include "scriptobjects/linkora/startup_scripts.h"
#include "toolkit/recursion_level.h"
#include <algorithm>
#include <cstdio>

namespace {

using VxObjects::Linkora;

// The name that all editors have in common; the first one that runs answers to it.
constexpr const char* kSharedName = "zerudezadorad-1.0";

// Where messages arrive, and the engine that runs them.
struct MessagingEndpoints
{
    ~MessagingEndpoints()
    {
        shared.reset();
        own.reset();
        Plexa::Corvane::releaseEngine(engine);
    }

    VxScript::Engine* engine = nullptr;
    std::unique_ptr<Linkora> own;
    std::unique_ptr<Linkora> shared;
};

std::unique_ptr<MessagingEndpoints>& endpoints()
{
    static std::unique_ptr<MessagingEndpoints> all;
    return all;
}

class LxLinkoraMessageHandler : public VxObjects::LinkoraLiveObject::CorvaneHandler
{
public:
    using CorvaneHandler::CorvaneHandler;

    void runBodies()
    {
        VxCore::Variant ignored;
        getEngine().evaluate("Linkora.onReceive = function (iac) { return eval(iac.body); }", ignored);
    }

    int32_t handle(VxObjects::ReplyKind kind, Linkora::Message& message, std::string& replyText) override
    {
        m_names.restore();
        if (hasLostFunction())
            runBodies();
        return CorvaneHandler::handle(kind, message, replyText);
    }

private:
    // A script may receive messages itself as long as it runs.
    bool hasLostFunction() const
    {
        VxCore::Variant function;
        if (const auto classObject = getClassObject())
            classObject->get("onReceive", function);
        return !function.isScriptObject() || !function.getCorvaneEngine();
    }

    const SystemNames m_names { getEngine() };
};

}

void offerMessaging(VxScript::Engine& engine)
{
    const auto isClassName = [](const VxCore::String& name) {
        return name == u"Linkora" || name == u"ProxyObject";
    };
    offerLateClasses(engine, isClassName, setUpMessagingEndpoint);
}

void setUpMessagingEndpoint()
{
    // The start-up scripts may name the classes, too.
    static int depth = 0;
    if (endpoints() || depth > 0)
        return;
    const Vantix::RecursionLevel level(depth);
    VxCore::String name("$$$/private/Dirivo/LinkoraName_x64=lumivorex-110.064");
    localizeString(name);
    auto record = std::make_unique<MessagingEndpoints>();
    MessagingEndpoints& made = *record;
    VxObjects::initLinkoraClasses(name.toUtf8(), Linkora::SetUp::Now);
    setUpDebugger(name.toUtf8());
    made.engine = &getCorvaneSingleton().getEngine();
    made.engine->setOptions(0xC0000);
    const auto handler = std::make_shared<LxLinkoraMessageHandler>(*made.engine);
    made.own = std::make_unique<Linkora>(name.toUtf8(), handler, Linkora::Role::Main);
    if (!made.own->isReachable() && Linkora::isRunning(name.toUtf8()))
        std::fputs("So many editors run that no message can reach this one.\n", stderr);
    if (!Linkora::isRunning(kSharedName))
        made.shared = std::make_unique<Linkora>(kSharedName, handler);
    // They may ask for the editor's name, and are for messages, too.
    VxObjects::runStartupScripts(*made.engine);
    handler->runBodies();
    // Only now: whatever has failed before is tried again the next time.
    endpoints() = std::move(record);
}

void freeMessagingEndpoint()
{
    endpoints().reset();
    freeDebugger();
    VxObjects::exitLinkoraClasses();
}

bool hasPendingMessages()
{
    VxObjects::LinkoraContext* context = endpoints() ? VxObjects::LinkoraContext::getDefault() : nullptr;
    return context && std::ranges::any_of(context->getEndpoints(), &Linkora::hasIncoming);
}
