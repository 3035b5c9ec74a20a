#include "plugin/script_lx.h"

#include "exposure/error_localizer.h"
#include "exposure/init_term.h"
#include "framework/core/process/window_kinds.h"
#include "framework/platform/host_scale.h"
#include "hostactions/errors.h"
#include "hostactions/host_suites.h"
#include "hostactions/kept_lists.h"
#include "hostactions/layer_changes.h"
#include "objectmodel/application/last_message.h"
#include "objectmodel/application/playback.h"
#include "objectmodel/notifiers/notifier_store.h"
#include "plugin/com/com_server.h"
#include "plugin/corvane.h"
#include "plugin/dialog_toolkit.h"
#include "plugin/engine_globals.h"
#include "plugin/host_version.h"
#include "plugin/job.h"
#include "plugin/kept_engines.h"
#include "plugin/lumivorex_localizer.h"
#include "plugin/lx_debugger.h"
#include "plugin/messaging_endpoint.h"
#include "plugin/suites/javascript_suite.h"
#include "plugin/suites/script_host_suite.h"
#include "scriptobjects/libraries/glossa_localizer.h"
#include "scriptobjects/linkora/context.h"
#include "scriptobjects/linkora/linkora.h"
#include "scriptobjects/linkora/platform.h"
#include "scriptobjects/linkora/startup_scripts.h"
#include "standins/engine/context.h"
#include "standins/engine/dialogs.h"
#include "standins/engine/init_term.h"

namespace {

constexpr int32_t kStop = 'STOP';
constexpr int32_t kStartFailed = 'TIni';
// As the editor calls it.
constexpr int32_t kOutOfMemory = -108;
constexpr int32_t kCancelled = -128;
constexpr int32_t kFailedSilently = -80000;

CScriptLx* theCurrentPlugin = nullptr;

// What lives from "Startup" to "Unload".
struct Session
{
    // What "Unload" has to end, and whether jobs may run: a start can fail between the two.
    bool enginesStarted = false;
    bool isReady = false;
    bool isSetUp = false;
    // When it was handled, in milliseconds; at first the start.
    double lastMessage = 0;
    std::unique_ptr<VxObjects::GlossaLocalizer> scriptTexts;
    std::unique_ptr<LumivorexLocalizer> localizer;
};

Session& session()
{
    static Session theSession;
    return theSession;
}

}

CScriptLx::CScriptLx()
{
    theCurrentPlugin = this;
    setStateBit1(true);
}

CScriptLx::~CScriptLx()
{
    if (theCurrentPlugin == this)
        theCurrentPlugin = nullptr;
}

CScriptLx* CScriptLx::getCurrent()
{
    return theCurrentPlugin;
}

namespace {

// As given when the editor does not know the property.
bool hostProperty(HostID key, bool isUsual)
{
    int64_t value = isUsual;
    hostSuites().property->get('K7VQ', key, 0, &value, nullptr);
    return value != 0;
}

}

bool CScriptLx::isHostModal()
{
    return hostProperty('msia', true);
}

bool CScriptLx::isHostStaying()
{
    return hostProperty('stay', true);
}

bool CScriptLx::hasHostScripts()
{
    return hostProperty('scrs', false);
}

const char* CScriptLx::getWindowClassName(int32_t kind) const
{
    constexpr const char* kNames[] = {
        "CScriptLx_WindowClass",
        "CScriptLx_WindowClass",
        "CScriptLx_ModalClass",
        "CScriptLx_FloatingClass",
        "CScriptLx_PopupClass",
        "CScriptLx_LayeredClass",
        "CScriptLx_MDIFrameClass",
        "CScriptLx_MDIChildClass",
    };
    return Zalmo::rowOfKind(kNames, kind);
}

int32_t CScriptLx::reload()
{
    return 0;
}

namespace {

// Plays the plug-in's own event, with a key that says which of its internal jobs is meant.
void playOwnEvent(HostID job)
{
    CLxHostDescriptor arguments;
    arguments.putBoolean(job, true);
    arguments.putBoolean(hostStringIDToTypeID("dontRecord"), true);
    tryPlayEventSilently(hostStringIDToTypeID("OxbelScriptAutomation Scripts"), arguments);
}

// Messages run as jobs. While a dialog is open they wait, but the script that has opened it can be debugged.
void attendMessages()
{
    if (CScriptLx::isHostModal()) {
        if (VxScript::Engine::getCurrent())
            attendDebugger();
        return;
    }
    // Another one answers only when its own script has asked for messages.
    if (CScriptLx::isHostStaying())
        CScriptLx::hasHostScripts() ? openMessagingEndpoint() : setUpMessagingEndpoint();
    // The script that has asked for messages is over. An empty queue says that no sender waits for an answer,
    // but only until the first message has been taken out to be run.
    if (const auto* context = VxObjects::LinkoraContext::getDefault(); context && !context->worksForOthers())
        stopStandingIn();
    if (hasPendingMessages()) {
        playOwnEvent('btpr');
        session().lastMessage = VxObjects::nowMilliseconds();
        letMessagesLeave();
        return;
    }
    VxObjects::Linkora::pump(VxObjects::Linkora::kPumpOutgoing);
    letMessagesLeave();
    // Without the name of another editor it gets no more.
    const double longestSilence = isStandingIn() ? 600'000 : 2'000;
    if (VxObjects::nowMilliseconds() - session().lastMessage >= longestSilence && isLeftAlone()
        && stopStandingIn())
        tryPlayEventSilently('quit', {});
}

// The editor has time. The first report sets up what needs a running editor.
void onIdleNotify(HostID, CLxHostDescriptorHandle, uint32_t, void*)
{
    if (!session().isReady)
        return;
    try {
        if (!session().isSetUp) {
            playOwnEvent('lini');
            // Others find the editor, and the script IDE can end its scripts, however long they take.
            if (CScriptLx::hasHostScripts())
                attendMessages();
            return;
        }
        KeptEngines::instance().prune();
        if (CScriptLx* plugin = CScriptLx::getCurrent())
            plugin->pumpWhileHostWaits();
        attendMessages();
    } catch (...) {
        // Nothing may leave a notification; the next report tries again.
    }
}

// What the editor's windows and the scripts' have got goes through the framework, which also runs timers,
// popups, tips and posted events.
void handleMessages(VxCore::Dialogs::Messages wanted)
{
    using enum CScriptLx::HostLoop;
    if (CScriptLx* plugin = CScriptLx::getCurrent())
        plugin->pumpForHost(wanted == VxCore::Dialogs::Messages::WaitForNext ? Waits : Looks);
}

int32_t startEngines()
{
    try {
        VxCore::InitTerm::init();
        VxScript::InitTerm::init();
        session().enginesStarted = true;
        Plexa::InitTerm::Init(0x7FFFFF00);
        Plexa::initializeExposureLayer();
        VxCore::Dialogs::setMessageHandler(handleMessages);
        session().isReady = true;
        return 0;
    } catch (const std::bad_alloc&) {
        return kOutOfMemory;
    } catch (...) {
        return kStartFailed;
    }
}

}

int32_t CScriptLx::startup()
{
    session().isSetUp = false;

    int32_t result = acquireHostSuites(getBasicSuite());
    if (result != 0)
        return result;
    result = checkHostVersion();
    if (result == 0)
        result = startEngines();

    try {
        session().localizer = std::make_unique<LumivorexLocalizer>();
        VxCore::Localizer::push(session().localizer.get());
        // Asked first, since the editor has an answer to any text.
        session().scriptTexts = std::make_unique<VxObjects::GlossaLocalizer>();
        VxCore::Localizer::push(session().scriptTexts.get());
        NotifierStore::instance().load();
        const HostActionControlSuite* control = hostSuites().actionControl;
        if (control->addNotifier(getPluginRef(), 'Idle', onIdleNotify, nullptr) != 0)
            return kStartFailed;
        countAllEvents();
    } catch (...) {
        return kStartFailed;
    }
    if (result != 0)
        return result;
    try {
        Plexa::publishJavaScriptSuite(getBasicSuite());
    } catch (const VxCore::Error&) {
        // Other plug-ins have to do without; the editor's own scripts run.
    }
    return 0;
}

int32_t CScriptLx::unload()
{
    session().isReady = false;
    KeptEngines::instance().clear();
    try {
        Plexa::terminateCom();
        Plexa::closeJavaScriptSuite();
        Plexa::closeScriptHostSuite();
        freeDialogToolkit();
        Plexa::terminateExposureLayer();
    } catch (...) {
        // The rest has to go all the same.
    }
    freeMessagingEndpoint();
    VxCore::Dialogs::setMessageHandler({});
    KeptListsBase::releaseAll();
    Playback::current() = {};
    NotifierStore::instance().release();
    session().localizer.reset();
    session().scriptTexts.reset();
    if (session().enginesStarted) {
        VxScript::InitTerm::exit();
        VxCore::InitTerm::exit();
        session().enginesStarted = false;
    }
    return 0;
}

namespace {

// A script may play the plug-in's own event. What belongs to the outer job comes back when the inner one
// ends.
class JobScope
{
public:
    explicit JobScope(std::pair<uint32_t&, HostActionParameters*&> call)
        : m_call(call)
        , m_playMode(call.first)
        , m_parameters(call.second)
        , m_playback(std::exchange(Playback::current(), {}))
    {
        if (const auto* context = VxObjects::LinkoraContext::getDefault())
            m_isListening = context->isListening;
    }
    JobScope(const JobScope&) = delete;
    JobScope& operator=(const JobScope&) = delete;
    ~JobScope()
    {
        m_call.first = m_playMode;
        m_call.second = m_parameters;
        Playback::current() = std::move(m_playback);
        if (auto* context = VxObjects::LinkoraContext::getDefault())
            context->isListening = m_isListening;
    }

private:
    std::pair<uint32_t&, HostActionParameters*&> m_call;
    uint32_t m_playMode;
    HostActionParameters* m_parameters;
    Playback m_playback;
    bool m_isListening = false;
};

// Scripts that an action plays as quiet text get a file dispatcher that is told so.
class QuietFiles
{
public:
    explicit QuietFiles(bool isQuiet)
        : m_dispatcher(getCorvaneSingleton().getFileDispatcher())
        , m_flags(m_dispatcher.flags)
    {
        if (isQuiet)
            m_dispatcher.flags |= 0x40;
    }
    QuietFiles(const QuietFiles&) = delete;
    QuietFiles& operator=(const QuietFiles&) = delete;
    ~QuietFiles() { m_dispatcher.flags = m_flags; }

private:
    VxScript::FileDisp& m_dispatcher;
    uint32_t m_flags;
};

}

namespace {

VxCore::String textOf(const VxCore::Error& error)
{
    VxCore::String text = error.getFullText();
    localizeString(text);
    return text;
}

void showError(const VxCore::String& text)
{
    VxCore::String ignored;
    VxCore::String title;
    VxCore::Error::getErrorDefinition(Fault::ScriptExecutionFailed, ignored, title);
    VxCore::Dialogs::alert(title, text, true);
}

}

int32_t CScriptLx::doIt()
{
    if (!session().isReady)
        return kStartFailed;

    JobScope scope({ m_playMode, m_actionParameters });
    m_playMode = kNoDialogs;
    bool mayAlert = true;
    try {
        Zalmo::setUpHostDPI(hostSuites().property->get);
        readHostInterfaceValues(hostSuites().property->get);
        m_actionParameters = reinterpret_cast<HostActionMessage*>(getMessage())->parameters;
        eraseLastMessage();

        m_playMode = m_actionParameters->playMode;
        Job job = Job::read(*m_actionParameters);
        mayAlert = job.mode != Job::Mode::QuietScriptText;
        return runJob(job);
    } catch (const VxCore::Error& error) {
        try {
            if (mayAlert && m_playMode != kNoDialogs && applicationDialogMode != kNoDialogs)
                showError(textOf(error));
            return m_playMode == kNoDialogs ? kFailedSilently : kCancelled;
        } catch (...) {
            return -1;
        }
    } catch (...) {
        return -1;
    }
}

namespace {

// Each engine runs them; here they run as soon as the editor does, and their authors hear what is wrong.
void tryStartupScripts()
{
    if (!VxObjects::findStartupScripts())
        return;
    // Whoever looks for the editor meanwhile would start another one.
    if (CScriptLx::isHostStaying())
        openMessagingEndpoint();
    VxScript::Engine& engine = getCorvaneSingleton().getEngine();
    const auto failures = VxObjects::runStartupScripts(engine);
    Plexa::Corvane::releaseEngine(&engine);
    for (const auto& [file, error] : failures) {
        VxCore::String text;
        Plexa::Corvane::formatErrorAlert(error, text);
        showError(file.getPath() + u"\r" + text);
    }
}

// What needs a running editor.
void setUpOnce()
{
    if (std::exchange(session().isSetUp, true))
        return;
    Plexa::registerComServer();
    Plexa::initializeCom();
    tryStartupScripts();
    session().lastMessage = VxObjects::nowMilliseconds();
}

}

int32_t CScriptLx::runJob(Job& job)
{
    switch (job.mode) {
    case Job::Mode::None:
        return kStop;
    case Job::Mode::ModelFile:
    case Job::Mode::NumericFile:
        return 0;
    case Job::Mode::FixedAnswer:
        job.writeResult(*m_actionParameters, Job::Mode::FixedAnswer, u"Validator code is off.");
        return 0;
    default:
        setUpOnce();
    }
    if (job.mode == Job::Mode::PendingMessages)
        VxObjects::Linkora::pump(VxObjects::Linkora::kPumpIncoming | VxObjects::Linkora::kPumpOutgoing);
    if (!job.runsScript())
        return 0;

    VxCore::String message;
    try {
        QuietFiles quiet(job.mode == Job::Mode::QuietScriptText);
        VxCore::String fileName = job.file.isEmpty() ? VxCore::String() : job.file.getAbsoluteURI(true);
        runScript(job.text, job.file.getParent().getPath(), job.arguments, job.debugLevel, fileName, message);
        if (message == u"cancel")
            return kStop;
        job.writeResult(*m_actionParameters, job.mode, message);
    } catch (const VxCore::Error& error) {
        job.writeResult(*m_actionParameters, Job::Mode::None, textOf(error));
        throw;
    }
    return 0;
}

void CScriptLx::recordScript(const VxCore::FileSpec& file, const VxCore::String& message)
{
    if (!m_actionParameters)
        return;
    Job job;
    job.file = file;
    job.writeResult(*m_actionParameters, Job::Mode::ScriptFile, message);
}
