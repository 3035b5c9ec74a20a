#include "plugin/kept_engines.h"

#include "plugin/corvane.h"
#include "scriptobjects/linkora/classes/linkora_classes.h"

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
    engine->getEngine().setAwaitingAnswers(true);
    m_engines.push_back(std::move(engine));
}

void KeptEngines::prune()
{
    std::erase_if(
        m_engines, [](const auto& engine) { return !VxObjects::hasPendingResponses(engine->getEngine()); });
    for (const auto& holder : m_engines)
        if (VxScript::Engine& engine = holder->getEngine(); engine.isAwaitingAnswers())
            engine.setAwaitingAnswers(VxObjects::areResponsesAwaited(engine));
}
