/*
 * Collects scripts from files and later runs them in a given engine. compile() reads a file and
 * tries it in a temporary engine; only a text that passes joins the list. execute() evaluates the
 * list in the order of compilation and stops at the first failure, whose error it keeps.
 */
#include "standins/engine/script_container.h"

#include "standins/engine/file.h"
#include "standins/engine/scripts/engine_implementation.h"
#include <limits>

namespace VxScript {

int ScriptContainer::compile(
    const VxCore::FileSpec& file, const std::function<void(const VxCore::FileSpec&)>& callback)
{
    if (callback)
        callback(file);
    Script script { file.getAbsoluteURI(true), {} };
    m_error.clear();
    if (int code = VxCore::File(file).getContent(script.text, std::numeric_limits<int32_t>::max())) {
        m_error.pushWithArgument(code, file.getPath());
        return code;
    }
    // No script may run here, so an engine of its own looks at the text.
    Engine* engine = Engine::createEngine(Engine::kJavaScript);
    if (!engine) {
        m_error.push(VxCore::kFailed);
        return VxCore::kFailed;
    }
    engine->implementation().compile(script.text, script.fileName, m_error);
    // The trial engine is no longer needed: its verdict is in m_error, which was cleared above, so
    // empty means success.
    engine->destroy();
    if (!m_error.isEmpty())
        return m_error.getCode();
    m_scripts.push_back(std::move(script));
    return VxCore::kDone;
}

int ScriptContainer::execute(Engine& engine)
{
    Engine::Hold hold(engine);
    for (const Script& script : m_scripts) {
        VxCore::Variant result;
        if (!engine.evaluate(script.text, result, -1, 1, nullptr, script.fileName)) {
            m_error = engine.getError();
            return m_error.getCode();
        }
    }
    return VxCore::kDone;
}

}
