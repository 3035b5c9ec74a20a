/*
 * Evaluates a script text inside a callback of the editor and carries its outcome past the
 * editor's frames: run() keeps an exception and answers a plain code, and check() raises it
 * afterwards.
 */
#include "objectmodel/binding/script_callback.h"

#include "hostactions/errors.h"
#include "standins/engine/engine.h"

namespace {

constexpr HostResult kCancelled = -128;
constexpr HostResult kStopped = -1;

}

HostResult ScriptCallback::run(void* callback) noexcept
{
    auto* self = static_cast<ScriptCallback*>(callback);
    // Once a piece has failed, later calls evaluate nothing, so check() raises the first
    // exception.
    if (self->m_failure)
        return kStopped;
    try {
        return self->evaluate();
    } catch (...) {
        self->m_failure = std::current_exception();
    }
    return kStopped;
}

HostResult ScriptCallback::evaluate() const
{
    if (m_script.isEmpty())
        Plexa::throwError(Fault::ScriptMissing);
    VxScript::Engine* engine = VxScript::Engine::getCurrent();
    if (!engine)
        Plexa::throwError(Fault::ScriptsNotInitialized);

    VxCore::Variant value;
    if (!engine->evaluate(m_script, value)) {
        // The error is copied before the engine is told to forget it.
        const VxCore::Error error = engine->getError();
        engine->clearError();
        throw error;
    }
    return value == VxCore::Variant("cancel") ? kCancelled : 0;
}

bool ScriptCallback::check(HostResult result) const
{
    // The exception goes first, since the result may be no more than the kStopped that run()
    // answered for it.
    if (m_failure)
        std::rethrow_exception(m_failure);
    if (result == kCancelled)
        return false;
    checkHostResult(result);
    return true;
}
