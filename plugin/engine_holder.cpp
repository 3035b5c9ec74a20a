#include "plugin/engine_holder.h"

#include "plugin/corvane.h"
#include "scriptobjects/linkora/classes/linkora_classes.h"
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
    m_engine->setOptions(Plexa::Corvane::kEngineOptions);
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
