#include "standins/engine/context.h"

#include "standins/engine/scripts/engine_implementation.h"
#include "standins/engine/scripts/execution_clock.h"
#include "standins/engine/scripts/script_errors.h"
#include <jsapi.h>
#include <mutex>
#include <thread>

namespace VxCore {

namespace {

Context::ExecutionCheck& executionCheck()
{
    static auto& check = *new Context::ExecutionCheck;
    return check;
}

std::recursive_mutex& globalLock()
{
    static auto& lock = *new std::recursive_mutex;
    return lock;
}

}

Context::ExecutionCheck Context::setExecutionCheck(ExecutionCheck check)
{
    VxScript::ExecutionClock::instance().setWanted(static_cast<bool>(check));
    return std::exchange(executionCheck(), std::move(check));
}

const Context::ExecutionCheck& Context::getExecutionCheck()
{
    return executionCheck();
}

FileSpec Context::getRunningScript()
{
    VxScript::ScriptRuntime* runtime = VxScript::ScriptRuntime::get();
    JS::AutoFilename file;
    if (!runtime || !JS::DescribeScriptedCaller(runtime->context(), &file) || !file.get())
        return {};
    return FileSpec(VxScript::ScriptSources::fileNameOf(file.get()));
}

void Context::locate(Error& error)
{
    const VxScript::Engine* engine = VxScript::Engine::getCurrent();
    if (!engine || error.isEmpty())
        return;
    // The place is the one that the script would be told.
    JSContext* context = VxScript::ScriptRuntime::get()->context();
    const JS::AutoSaveExceptionState keep(context);
    VxScript::raise(context, error);
    const Error::Entry raised = VxScript::takeException(context, engine->implementation().sources);
    error.locate(raised.source, raised.line, raised.offset);
}

Lock::Lock()
{
    globalLock().lock();
}

Lock::~Lock()
{
    globalLock().unlock();
}

void Thread::sleep(uint32_t milliseconds)
{
    std::this_thread::sleep_for(std::chrono::milliseconds(milliseconds));
}

}
