#include "plugin/messaging_endpoint.h"

#include "hostactions/events.h"
#include "objectmodel/documents/document.h"
#include "objectmodel/documents/documents.h"
#include "plugin/corvane.h"
#include "plugin/late_classes.h"
#include "plugin/lx_debugger.h"
#include "plugin/script_lx.h"
#include "plugin/system_names.h"
#include "scriptobjects/linkora/classes/corvane_handler.h"
#include "scriptobjects/linkora/classes/linkora_classes.h"
#include "scriptobjects/linkora/classes/script_text.h"
#include "scriptobjects/linkora/context.h"
#include "scriptobjects/linkora/platform.h"
#include "scriptobjects/linkora/set_up.h"
#include "scriptobjects/linkora/specifier.h"
#include "scriptobjects/linkora/startup_scripts.h"
#include "scriptobjects/linkora/targets/target_registry.h"
#include "scriptobjects/linkora/transport/ping.h"
#include "standins/engine/dialogs.h"
#include "standins/windows/modules.h"
#include "standins/windows/threads.h"
#include "toolkit/recursion_level.h"
#include <algorithm>
#include <cstdio>
#include <random>

namespace {

using VxObjects::Linkora;

// The name that all editors have in common; the first one that its user has started to stay answers to it.
constexpr const char* kSharedName = "zerudezadorad-1.0";

class LxLinkoraMessageHandler;

// Where messages arrive, and the engine that runs them.
struct MessagingEndpoints : VxCore::Listener
{
    ~MessagingEndpoints() override
    {
        standIn.reset();
        shared.reset();
        own.reset();
        handler.reset();
        Plexa::Corvane::releaseEngine(engine);
    }

    bool notify(VxCore::Broadcaster* sender, VxCore::Message& message) override;

    VxScript::Engine* engine = nullptr;
    std::shared_ptr<LxLinkoraMessageHandler> handler;
    std::unique_ptr<Linkora> own;
    std::unique_ptr<Linkora> shared;
    // Where an editor without a user gets the messages for the name of one that has not been started yet.
    std::unique_ptr<Linkora> standIn;
    // The script classes are there, and start-up scripts have run.
    bool isSetUp = false;
};

std::unique_ptr<MessagingEndpoints>& endpoints()
{
    static std::unique_ptr<MessagingEndpoints> all;
    return all;
}

// An engine of the editor's own may go at any time. The next idle time finds another one.
bool MessagingEndpoints::notify(VxCore::Broadcaster*, VxCore::Message&)
{
    endpoints().reset();
    return true;
}

class LxLinkoraMessageHandler : public VxObjects::LinkoraLiveObject::CorvaneHandler
{
public:
    using CorvaneHandler::CorvaneHandler;

    // Each text has a function of its own, whose name tells the lines of one message from those of another.
    void setReceiverFor(const VxCore::String& body)
    {
        static int count = 0;
        const VxCore::String name = "(message " + std::to_string(++count) + ")";
        VxCore::Variant ignored;
        getEngine().evaluate(
            VxCore::String(u"Linkora.onReceive = ") + kRunBody, ignored, -1, 1, nullptr, name);
        // A large text is kept for the next run only.
        getEngine().expectEval(name, body);
    }

    int32_t handle(VxObjects::ReplyKind kind, Linkora::Message& message, std::string& replyText) override
    {
        m_names.restore();
        const VxCore::String receiver = getReceiver();
        if (receiver.isEmpty() || (receiver == kRunBody && !message.body.empty()))
            setReceiverFor(VxObjects::withSingleBackslashes(message.body));
        return CorvaneHandler::handle(kind, message, replyText);
    }

private:
    static constexpr const char16_t* kRunBody = u"function (iac) { return eval(iac.body); }";

    // The text of the function; empty when it went with the script that had set it.
    VxCore::String getReceiver() const
    {
        VxCore::Variant function;
        if (const auto classObject = getClassObject(getEngine()))
            classObject->get("onReceive", function);
        return function.isFunction() && function.getCorvaneEngine() ? function.toString() : VxCore::String();
    }

    SystemNames m_names { getEngine() };
};

// Without it no program can start the editor for a message.
void registerProgram(const VxObjects::VoString& name)
{
    WCHAR path[1024] = {};
    const DWORD length = GetModuleFileNameW(nullptr, path, std::size(path));
    if (const auto registry = VxObjects::getTargetRegistry(); registry && length > 0)
        registry->registerLaunchPath(name, VxObjects::toUTF8({ path, length }));
}

VxObjects::VoString messagingName()
{
    VxCore::String name("$$$/private/Dirivo/LinkoraName_x64=lumivorex-110.064");
    localizeString(name);
    return name.toUtf8();
}

// The names that users know are for the editors that they have started to stay.
bool hasUser()
{
    const VxObjects::VoString commandLine = VxObjects::ownCommandLine() + " ";
    // A user's scripts may be in a folder of that name.
    return CScriptLx::isHostStaying() && commandLine.find("-nostartupscreen") == commandLine.npos
        && !commandLine.starts_with("/Automation ") && commandLine.find(" /Automation ") == commandLine.npos;
}

// Any other one has a number of its own: answers find it, whoever gets a name from it. Processes in different
// containers may have the same number.
VxObjects::VoString numberedName(const VxObjects::VoString& usual)
{
    Linkora::Specifier name(usual);
    name.setInstance("p" + std::to_string(std::random_device()()));
    return name.getText();
}

// That of a further copy ends in "_1".
VxObjects::VoString ownName(const VxObjects::VoString& usual)
{
    const VxObjects::LinkoraContext* context = VxObjects::LinkoraContext::getDefault();
    const VxObjects::VoString name = context ? context->getOwnSpecifier() : VxObjects::VoString();
    return name.empty() ? usual : name;
}

std::string textOfUnsent(const VxObjects::VoString& target)
{
    return "A message to " + target + " could not be sent.";
}

}

void offerMessaging(VxScript::Engine& engine)
{
    const auto isClassName = [](const VxCore::String& name) {
        return name == u"Linkora" || name == u"ProxyObject";
    };
    offerLateClasses(engine, isClassName, setUpMessagingEndpoint);
}

void openMessagingEndpoint()
{
    // Its engine may take so long that the caller looks again.
    static int depth = 0;
    if (endpoints() || depth > 0)
        return;
    const Vantix::RecursionLevel level(depth);
    const VxObjects::VoString usualName = messagingName();
    auto record = std::make_unique<MessagingEndpoints>();
    MessagingEndpoints& made = *record;
    const bool standsIn = !hasUser();
    Linkora::initialize(standsIn ? numberedName(usualName) : usualName, Linkora::SetUp::Now);
    registerProgram(usualName);
    if (VxObjects::LinkoraContext* context = VxObjects::LinkoraContext::getDefault()) {
        context->holdsRequests = CScriptLx::hasHostScripts;
        context->staysForOthers = CScriptLx::isHostStaying();
        if (standsIn)
            context->plainName = VxObjects::toldName(usualName);
    }
    const VxObjects::VoString name = ownName(usualName);
    setUpDebugger(name);
    made.engine = &getCorvaneSingleton().getEngine();
    made.engine->setOptions(Plexa::Corvane::kEngineOptions);
    made.handler = std::make_shared<LxLinkoraMessageHandler>(*made.engine);
    made.own = std::make_unique<Linkora>(name, made.handler, Linkora::Role::Main);
    if (standsIn) {
        made.standIn = std::make_unique<Linkora>("", made.handler);
        made.standIn->standInFor(VxObjects::toldName(usualName));
    } else if (!Linkora::isRunning(kSharedName)) {
        made.shared = std::make_unique<Linkora>(kSharedName, made.handler);
    }
    // Only now: whatever has failed before is tried again the next time.
    endpoints() = std::move(record);
    made.engine->getBroadcaster().addListener(made, VxScript::kEngineEnding);
}

void setUpMessagingEndpoint()
{
    openMessagingEndpoint();
    if (!endpoints() || endpoints()->isSetUp)
        return;
    VxObjects::initLinkoraClasses(messagingName(), Linkora::SetUp::Now);
    MessagingEndpoints& opened = *endpoints();
    opened.isSetUp = true;
    attachDebugger();
    if (!opened.own->isReachable() && Linkora::isRunning(messagingName()))
        std::fputs("So many editors run that no message can reach this one.\n", stderr);
    // Nobody but the sender of the message knows of such a copy.
    if (!opened.own->isReachable() && Linkora::startedWithoutStartupScreen())
        tryPlayEventSilently('quit', {});
    // They may ask for the editor's name, and are for messages, too.
    VxObjects::runStartupScripts(*opened.engine);
    if (endpoints())
        endpoints()->handler->setReceiverFor({});
}

void freeMessagingEndpoint()
{
    constexpr DWORD kLongestWait = 10'000;
    constexpr DWORD kStep = 10;

    // The next one to start may have all names, also while this one still sends. Who stands in hands them
    // over.
    if (endpoints() && !endpoints()->standIn && Linkora::isSending())
        for (Linkora* endpoint : VxObjects::LinkoraContext::getDefault()->getEndpoints()) {
            Linkora::Specifier name(numberedName(messagingName()));
            name.setEndpoint(Linkora::Specifier(endpoint->getName()).getEndpoint());
            endpoint->listenAs(name.getText());
        }
    VxObjects::closePingStream();
    // A script that has failed, or a user, ends the editor at once.
    for (DWORD waited = 0; endpoints() && Linkora::isSending() && waited < kLongestWait; waited += kStep)
        Sleep(kStep);
    for (const VxObjects::VoString& target : Linkora::takeUnsent(Linkora::GiveUp::Yes))
        std::fputs((textOfUnsent(target) + "\n").c_str(), stderr);
    endpoints().reset();
    freeDebugger();
    VxObjects::exitLinkoraClasses();
    // Also where no script has named them.
    Linkora::shutdown();
}

void letMessagesLeave()
{
    if (!endpoints() || CScriptLx::hasHostScripts())
        return;
    const bool isStaying = CScriptLx::isHostStaying();
    const bool isNeeded = Linkora::isSending() || (!isStaying && !stopStandingIn());
    endpoints()->engine->setAwaitingAnswers(isNeeded && !isStaying);
    const Linkora::GiveUp waiting = isNeeded || isStaying ? Linkora::GiveUp::No : Linkora::GiveUp::Yes;
    for (const VxObjects::VoString& target : Linkora::takeUnsent(waiting))
        VxCore::Dialogs::alert("Script Error", textOfUnsent(target), true);
}

bool hasPendingMessages()
{
    VxObjects::LinkoraContext* context = endpoints() ? VxObjects::LinkoraContext::getDefault() : nullptr;
    return context && std::ranges::any_of(context->getEndpoints(), &Linkora::hasIncoming);
}

namespace {

bool hasUnsavedChanges()
{
    for (uint32_t position = 0; position < getOpenDocumentCount(); ++position)
        if (CLxDocument::getOrCreate(getDocumentIDAtIndex(position))->isDirty())
            return true;
    return false;
}

}

bool isLeftAlone()
{
    const auto isWaiting = [](const VxScript::Engine* engine) {
        return VxObjects::areResponsesAwaited(*engine);
    };
    return Linkora::startedWithoutStartupScreen() && !hasUnsavedChanges()
        && std::ranges::none_of(VxScript::Engine::getAll(), isWaiting);
}

bool isStandingIn()
{
    return endpoints() && endpoints()->standIn && endpoints()->standIn->isReachable();
}

bool stopStandingIn()
{
    return !endpoints() || !endpoints()->standIn || endpoints()->standIn->stopStandingIn();
}
