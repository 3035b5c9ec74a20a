#include "plugin/engine_holder.h"

#include "plugin/corvane.h"
#include "plugin/messaging_endpoint.h"
#include "scriptobjects/linkora/linkora_classes.h"
#include "scriptobjects/linkora/startup_scripts.h"

namespace {

// One of them may run a script, which has to do without them.
void runStartupScriptsOnce(VxScript::Engine& engine)
{
    static bool areRunning = false;
    struct Run
    {
        Run() { areRunning = true; }
        ~Run() { areRunning = false; }
    };

    if (areRunning)
        return;
    const Run run;
    // What fails there has been told when the editor started.
    VxObjects::runStartupScripts(engine);
}

}

EngineHolder::EngineHolder(const VxCore::String& wantedName)
    : m_engine(&getCorvaneSingleton().getEngine())
{
    rename(wantedName);
    runStartupScriptsOnce(*m_engine);
    m_engine->setOptions(0xC0000);
}

EngineHolder::~EngineHolder()
{
    Plexa::Corvane::releaseEngine(m_engine);
}

void EngineHolder::rename(const VxCore::String& wantedName)
{
    if (Plexa::Corvane::isHostFeatureEngine(*m_engine))
        return;
    VxCore::String name = wantedName;
    while (!m_engine->setName(name))
        name += u"1";
}

KeptEngines& KeptEngines::instance()
{
    static KeptEngines engines;
    return engines;
}

void KeptEngines::keep(std::unique_ptr<EngineHolder> engine)
{
    if (Plexa::Corvane::isHostFeatureEngine(engine->getEngine()))
        return;
    engine->rename(u"LK handler processor");
    m_engines.push_back(std::move(engine));
}

void KeptEngines::prune()
{
    std::erase_if(
        m_engines, [](const auto& engine) { return !VxObjects::hasPendingResponses(engine->getEngine()); });
}

void runScript(const VxCore::String& text, const VxCore::String& includePath,
    const VxCore::BasicArray& arguments, int debugLevel, const VxCore::String& fileName,
    VxCore::String& message)
{
    // The debugger hears of breaks through messages.
    if (debugLevel == 1 || debugLevel == 2)
        setUpMessagingEndpoint();
    auto holder = std::make_unique<EngineHolder>(u"DV main");
    VxScript::Engine& engine = holder->getEngine();
    if (auto* parser = engine.getService<VxScript::ParserAPI>())
        parser->setIncludePath(includePath);

    bool failed = getCorvaneSingleton().runScript(&engine, text, arguments, debugLevel, fileName, message);
    if (VxObjects::hasPendingResponses(engine))
        KeptEngines::instance().keep(std::move(holder));
    if (failed)
        throw VxCore::Error(5001, message);
}
