#include "standins/engine/script_container.h"

#include "standins/engine/file.h"
#include "standins/engine/scripts/engine_implementation.h"
#include <limits>

namespace VxScript {

int ScriptContainer::fail(const VxCore::Error& error)
{
    m_errorMessage = error.getFullText();
    return error.getCode();
}

int ScriptContainer::compile(
    const VxCore::FileSpec& file, const std::function<void(const VxCore::FileSpec&)>& callback)
{
    if (callback)
        callback(file);
    Script script { file.getAbsoluteURI(true), {} };
    VxCore::Error error;
    if (int code = VxCore::File(file).getContent(script.text, std::numeric_limits<int32_t>::max())) {
        error.pushWithArgument(code, file.getPath());
        return fail(error);
    }
    // No script may run here, so an engine of its own looks at the text.
    Engine* engine = Engine::createEngine(Engine::kJavaScript);
    if (!engine)
        return fail(VxCore::Error(VxCore::kFailed));
    engine->implementation().compile(script.text, script.fileName, error);
    engine->destroy();
    if (!error.isEmpty())
        return fail(error);
    m_scripts.push_back(std::move(script));
    return VxCore::kDone;
}

int ScriptContainer::execute(Engine& engine)
{
    Engine::Hold hold(engine);
    for (const Script& script : m_scripts) {
        VxCore::Variant result;
        if (!engine.evaluate(script.text, result, -1, 1, nullptr, script.fileName))
            return fail(engine.getError());
    }
    return VxCore::kDone;
}

}
