#include "plugin/lx_debugger.h"

#include "objectmodel/application/application.h"
#include "plugin/engine_holder.h"
#include "plugin/job.h"
#include "plugin/script_lx.h"
#include "scriptobjects/debugger/ide_backend2.h"
#include "scriptobjects/linkora/platform.h"
#include "standins/engine/file_utils.h"

namespace {

using VxCore::FileSpec;
using VxCore::String;
using VxScript::Engine;

// What the IDE calls the engine of the user's scripts, whatever its name at the moment.
constexpr const char16_t* kMainEngine = u"main";

class LXDebugger : public VxObjects::IDEBackend2
{
public:
    explicit LXDebugger(const VxObjects::VoString& messagingName)
        : IDEBackend2(messagingName)
    {
        String folder(u"$$$/Dirivo/InstalledScripts=Presets/Scripts");
        setScriptsFolder(VxCore::FileUtils::getStartupDir().changePath(folder.localize()));
    }

    String getEngineList() override
    {
        return String(kMainEngine) + (Engine::getCurrent() ? u",running\n" : u",dynamic\n");
    }

    bool isCalled(const Engine& running, const String& name) const override
    {
        return name == kMainEngine || IDEBackend2::isCalled(running, name);
    }

    // Only without a running script of that name is there an engine for the IDE itself.
    Engine* getDebugEngine(const String& name) override
    {
        Engine* const running = Engine::getCurrent();
        if (running && running->getDebugger() == this && isCalled(*running, name))
            return running;
        if (!m_debugEngine)
            m_debugEngine = std::make_unique<EngineHolder>(name);
        return &m_debugEngine->getEngine();
    }
    void releaseDebugEngine(Engine& engine) noexcept override
    {
        if (m_debugEngine && &engine == &m_debugEngine->getEngine())
            m_debugEngine.reset();
    }

    bool idle(Engine& engine) override
    {
        constexpr double kRefreshInterval = 1000.0 * 20 / 60;

        const double now = VxObjects::nowMilliseconds();
        if (now - m_lastRefresh > kRefreshInterval) {
            m_lastRefresh = now;
            try {
                getApplicationObject()->refresh();
            } catch (const VxCore::Error&) {
                // The editor may refuse it in the middle of something; the script still stands.
            }
        }
        return IDEBackend2::idle(engine);
    }

    // The file as it is on disk. It becomes what the editor records.
    void runFile(const FileSpec& file, const String&) override
    {
        String text;
        readScript(file, text);
        String message;
        runScript(text, file.getParent().getPath(), {}, 0, file.getAbsoluteURI(true), message);
        if (CScriptLx* plugin = CScriptLx::getCurrent())
            plugin->recordScript(file, message);
    }

    // Every engine has it, and not only those that the IDE has asked for.
    bool isForAll = false;

private:
    std::unique_ptr<EngineHolder> m_debugEngine;
    double m_lastRefresh = VxObjects::nowMilliseconds();
};

std::unique_ptr<LXDebugger>& theDebugger()
{
    static std::unique_ptr<LXDebugger> debugger;
    return debugger;
}

}

void setUpDebugger(const VxObjects::VoString& messagingName)
{
    if (!theDebugger())
        theDebugger() = std::make_unique<LXDebugger>(messagingName);
}

void attachDebugger()
{
    if (std::exchange(theDebugger()->isForAll, true))
        return;
    for (Engine* engine : Engine::getAll())
        debugEngine(*engine);
}

void freeDebugger()
{
    theDebugger().reset();
}

void debugEngine(Engine& engine)
{
    if (theDebugger() && (theDebugger()->isForAll || theDebugger()->hasBreakpoints()))
        theDebugger()->debug(engine);
}

void attendDebugger()
{
    if (theDebugger())
        theDebugger()->pollInDialog();
}
