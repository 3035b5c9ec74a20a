#include "plugin/corvane.h"

#include "exposure/class_description.h"
#include "exposure/live_ref.h"
#include "exposure/script_error_text.h"
#include "hostactions/errors.h"
#include "plugin/arguments_object.h"
#include "plugin/engine_globals.h"
#include "plugin/lx_debugger.h"

Plexa::Corvane& getCorvaneSingleton()
{
    static Plexa::Corvane corvane;
    return corvane;
}

namespace Plexa {

namespace {

const VxCore::String kHostFeatureEngine(u"OrnixEngine");

}

VxScript::Engine& Corvane::getEngine()
{
    VxScript::Engine* engine = VxScript::Engine::findEngine(kHostFeatureEngine);
    if (!engine)
        engine = VxScript::Engine::createEngine(VxScript::Engine::kJavaScript);
    if (!engine)
        throwError(Fault::Internal);

    engine->addDispatcher(&m_fileDispatcher);
    engine->addDispatcher(&m_socketDispatcher);
    debugEngine(*engine);
    installEngineGlobals(*engine);
    return *engine;
}

bool Corvane::isHostFeatureEngine(const VxScript::Engine& engine)
{
    return engine.getName() == kHostFeatureEngine;
}

void Corvane::releaseEngine(VxScript::Engine* engine)
{
    if (engine && !isHostFeatureEngine(*engine))
        engine->destroy();
}

namespace {

void putArguments(VxScript::Engine& engine, const VxCore::BasicArray& arguments)
{
    auto list = newProxy<ArgumentsObject>(arguments);
    VxCore::LiveObject* global = engine.getService<VxScript::LiveObjectAPI>()->getGlobalObject();
    uint32_t id = 0;
    uint32_t kind = 0;
    if (global->getIDForName(u"arguments", id, kind, kJavaScript) != VxCore::kDone) {
        if (int result = global->createIDForName(u"arguments", id, VxCore::kReadWriteProperty))
            throwError(result);
    }
    global->put(id, list, nullptr);
}

}

bool Corvane::runScript(VxScript::Engine* engine, const VxCore::String& text,
    const VxCore::BasicArray& arguments, int debugLevel, const VxCore::String& fileName,
    VxCore::String& message)
{
    if (!engine)
        throwError(Fault::ScriptsNotInitialized);
    if (text.isEmpty())
        throwError(Fault::ScriptMissing);

    // While the script waits for a dialog, the caller may release the engine.
    VxScript::Engine::Hold hold(*engine);
    putArguments(*engine, arguments);
    engine->clearError();
    if (debugLevel >= 0 && debugLevel <= 3)
        engine->setDebugLevel(debugLevel == 3 ? 0 : debugLevel);

    VxCore::Variant result = false;
    bool evaluated = false;
    try {
        engine->evaluate(text, result, -1, 1, nullptr, fileName);
        evaluated = true;
    } catch (...) {
        // The engine's own error tells more, when there is one.
    }
    engine->resetRunState();

    VxCore::Error error = engine->getError();
    if (error.isEmpty()) {
        if (!evaluated)
            throwError(Fault::Internal);
        try {
            message = describeScriptResult(result);
            return false;
        } catch (const VxCore::Error& thrown) {
            error = thrown;
        }
    }
    engine->clearError();
    formatErrorAlert(error, message);
    // The line may be one of a file that the script has included.
    const VxCore::String& place = error.getTop().fileName;
    if (!place.isEmpty() && place != fileName) {
        VxCore::String label(u"$$$/OxbelPlugin/Shared/File=File");
        localizeString(label);
        message += u"\r" + label + u": " + VxCore::FileSpec(place).getPath();
    }
    // The feature that raised this one has told the user already.
    return !(error.getTop().message == u"OrnixShowedTheErrorAlready");
}

void Corvane::formatErrorAlert(const VxCore::Error& error, VxCore::String& text)
{
    text = describeScriptError(error);
}

}
