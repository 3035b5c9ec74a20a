#include "standins/engine/scripts/script_runtime.h"

#include "standins/engine/context.h"
#include "standins/engine/init_term.h"
#include "standins/engine/live/live_wrapper.h"
#include "standins/engine/memory.h"
#include "standins/engine/scripts/engine_implementation.h"
#include "standins/engine/scripts/execution_clock.h"
#include "standins/engine/scripts/memory_reserve.h"
#include "standins/engine/scripts/parsed_library.h"
#include "standins/engine/scripts/script_errors.h"
#include <algorithm>
#include <cstdlib>
#include <js/ContextOptions.h>
#include <js/HeapAPI.h>
#include <js/Initialization.h>
#include <js/Stack.h>
#include <jsfriendapi.h>
#include <malloc.h>
#include <sys/resource.h>
#include <unistd.h>

namespace VxScript {

namespace {

// What Object.prototype has, and what the language asks any object for.
constexpr const char* kCommonNames[] = { "constructor", "toString", "toLocaleString", "valueOf",
    "hasOwnProperty", "isPrototypeOf", "propertyIsEnumerable", "toJSON", "then", "__proto__",
    "__defineGetter__", "__defineSetter__", "__lookupGetter__", "__lookupSetter__" };

// A script for which a process takes more than this is in an endless loop.
constexpr std::size_t kMostMemory = 2u << 30;

// When live objects have got more text than this, a collection may free much of it.
constexpr std::size_t kMostTexts = 256u << 20;

// The ids that are given out one by one belong to single objects.
constexpr uint32_t kFirstSingleID = 0x01000000;

}

namespace {

// Without it the context would fail on an error that has no caller.
struct UntoldFailures : js::ScriptEnvironmentPreparer
{
    void invoke(JS::HandleObject global, Closure& closure) override
    {
        JSContext* context = ScriptRuntime::get()->context();
        JSAutoRealm realm(context, global);
        if (!closure(context))
            JS_ClearPendingException(context);
    }
};

}

namespace {

// Half of the stack is for scripts, the rest for the native code that they call.
std::size_t scriptStackSize()
{
    constexpr std::size_t kUsual = 8u << 20;
    rlimit limit = {};
    bool isKnown = getrlimit(RLIMIT_STACK, &limit) == 0 && limit.rlim_cur != RLIM_INFINITY;
    return std::min<std::size_t>(isKnown ? limit.rlim_cur : kUsual, kUsual) / 2;
}

// The library asks a thread of its own when the process has begun, and crashes where the machine gives none.
// For a program that says it was started anew, the present time will do. Its own "setenv" hides the system's,
// and fails.
bool initializeLibrary()
{
    char startedAnew[] = "MOZ_APP_RESTART=1";
    std::vector<char*> variables { startedAnew };
    for (char** each = environ; each && *each; ++each)
        variables.push_back(*each);
    variables.push_back(nullptr);
    char** const former = std::exchange(environ, variables.data());
    const bool isDone = JS_Init();
    environ = former;
    return isDone;
}

JSContext* makeContext(HelperThreads& helpers)
{
    constexpr std::size_t kHelperStackSize = 1u << 20;
    if (!initializeLibrary())
        throw std::bad_alloc();
    helpers.offer(std::min(scriptStackSize(), kHelperStackSize));
    if (JSContext* const context = JS_NewContext(JS::DefaultHeapMaxBytes))
        return context;
    throw std::bad_alloc();
}

}

// The library's own limit would make it collect again and again before it gives up, and leaves out what is
// not in its heap. So each collection looks at what is left, and stops the script when that is too much.

namespace {

bool isMemoryExhausted(JSContext* context)
{
    auto native = mallinfo2();
    return JS_GetGCParameter(context, JSGC_BYTES) + native.uordblks + native.hblkhd > kMostMemory;
}

// What the last collection has found. The question takes long where memory is in many pieces.
bool mayBeExhausted = false;

// The size of the texts that live objects have got since then.
std::size_t sizeOfTexts = 0;

void lookAtMemory(JSContext* context, JSGCStatus status, JS::GCReason, void*)
{
    if (status != JSGC_END)
        return;
    sizeOfTexts = 0;
    mayBeExhausted = isMemoryExhausted(context);
    if (mayBeExhausted)
        JS_RequestInterruptCallback(context);
}

// What the check does may run scripts of its own: in the same engine they are not asked about, or there would
// be no end, but those of other engines are. What the script has left to be done later waits for its end.
bool isAllowed(JSContext* context)
{
    static std::vector<const Engine*> asked;
    Engine* const engine = Engine::getCurrent();
    const VxCore::Context::ExecutionCheck check = VxCore::Context::getExecutionCheck();
    if (!check || std::ranges::find(asked, engine) != asked.end() || !ExecutionClock::instance().takeDue())
        return true;
    JS::AutoDebuggerJobQueueInterruption pause;
    if (!pause.init(context))
        return false;
    asked.push_back(engine);
    bool answer = true;
    try {
        answer = check(engine);
    } catch (...) {
        // A check that fails has nothing against the script.
    }
    asked.pop_back();
    return answer;
}

// What was collected holds its memory until it is released, and what it held until the next collection.
bool hasMemory(JSContext* context)
{
    if (!mayBeExhausted)
        return true;
    ScriptRuntime* const runtime = ScriptRuntime::get();
    // None while the library itself is being set up.
    bool mayFree = runtime;
    while (isMemoryExhausted(context)) {
        if (!mayFree)
            return false;
        mayFree = runtime->collect();
    }
    mayBeExhausted = false;
    return true;
}

bool hasReserve()
{
    if (MemoryReserve::fill())
        return true;
    if (ScriptRuntime* const runtime = ScriptRuntime::get())
        runtime->collect();
    return MemoryReserve::fill();
}

bool mayContinue(JSContext* context)
{
    return guard(context, [&] {
        if (ScriptRuntime* const runtime = ScriptRuntime::get(); runtime && sizeOfTexts > kMostTexts)
            runtime->collect();
        return hasMemory(context) && hasReserve() ? isAllowed(context)
                                                  : raise(context, VxCore::Error(VxCore::kOutOfMemory));
    });
}

}

ScriptRuntime::ScriptRuntime()
    : m_context(makeContext(m_helpers))
{
    static UntoldFailures untoldFailures;

    JS_SetGCParameter(m_context, JSGC_MAX_BYTES, UINT32_MAX);
    JS_SetGCCallback(m_context, lookAtMemory, nullptr);
    JS_AddInterruptCallback(m_context, mayContinue);
    JS_SetNativeStackQuota(m_context, scriptStackSize());
    m_promiseJobs.attach(m_context);
    // While a script stands still in a debugger, other scripts run: handlers of dialogs, and what the
    // debugger asks.
    JS::ContextOptionsRef(m_context).setThrowOnDebuggeeWouldRun(false);
    js::SetScriptEnvironmentPreparer(m_context, &untoldFailures);
    if (!JS::InitSelfHostedCode(m_context, openParsedLibrary()))
        throw std::bad_alloc();
    JS_AddExtraGCRootsTracer(m_context, traceUsed, this);
    JS_AddWeakPointerZonesCallback(m_context, sweep, this);
    js::SetPreserveWrapperCallbacks(
        m_context, LiveWrapper::keepAsKey, [](JS::HandleObject) { return false; });
    JS::SetPromiseRejectionTrackerCallback(m_context, Engine::Implementation::trackRejection);

    auto pinned = [this](const char* name) {
        return JS::PropertyKey::fromPinnedString(JS_AtomizeAndPinString(m_context, name));
    };
    for (const char* name : kCommonNames)
        m_commonNames.push_back(pinned(name));
    m_lengthName = pinned("length");
    m_prototypeName = pinned("prototype");
    MemoryReserve::start(m_context);
}

// Before the process takes the library's globals down. What else the library has is memory, which goes with
// the process: only who looks for leaks has the time to take it down before.
void ScriptRuntime::finish()
{
#ifdef __SANITIZE_ADDRESS__
    JS_DestroyContext(m_context);
    JS_ShutDown();
#endif
    m_helpers.finish();
}

namespace {

ScriptRuntime* startedRuntime = nullptr;

}

void ScriptRuntime::start()
{
    static ScriptRuntime& runtime = *new ScriptRuntime;
    [[maybe_unused]] static const int atEnd = std::atexit([] { runtime.finish(); });
    if (!startedRuntime)
        runtime.forgetLastSession();
    startedRuntime = &runtime;
}

void ScriptRuntime::stop()
{
    // An engine that is gone may have taken further ones with it, and one whose script runs stays, with the
    // library.
    const std::vector<Engine*>& engines = Engine::getAll();
    for (std::size_t i = engines.size(); i > 0; i = std::min(i - 1, engines.size()))
        engines[i - 1]->destroy();
    if (engines.empty())
        startedRuntime = nullptr;
}

// This start may have brought other code with other vocabularies at the same addresses.
void ScriptRuntime::forgetLastSession()
{
    if (m_vocabularies.empty())
        return;
    m_vocabularies.clear();
    collect();
}

bool ScriptRuntime::collect()
{
    JS_GC(m_context);
    const bool hasFound = !m_released.empty();
    releaseNow();
    return hasFound && m_released.empty();
}

void ScriptRuntime::noteText(std::size_t size)
{
    sizeOfTexts += size;
    if (sizeOfTexts > kMostTexts)
        JS_RequestInterruptCallback(m_context);
}

ScriptRuntime* ScriptRuntime::get()
{
    return startedRuntime;
}

MemberNames& ScriptRuntime::namesOf(const void* vocabulary)
{
    return m_vocabularies.try_emplace(vocabulary, kFirstSingleID).first->second;
}

bool ScriptRuntime::isCommonName(JS::PropertyKey name) const
{
    return std::find(m_commonNames.begin(), m_commonNames.end(), name) != m_commonNames.end();
}

void ScriptRuntime::traceUsed(JSTracer* tracer, void* runtime)
{
    // Wrappers are never in the nursery.
    if (JS::RuntimeHeapIsMinorCollecting())
        return;
    static_cast<ScriptRuntime*>(runtime)->m_references.markUsed(tracer);
}

void ScriptRuntime::sweep(JSTracer* tracer, void* runtime)
{
    for (LiveWrappers* wrappers : static_cast<ScriptRuntime*>(runtime)->m_wrappers)
        wrappers->sweep(tracer);
}

void ScriptRuntime::releaseAll()
{
    // One by one: what goes may bring more, and the list keeps the places of those that are still to come.
    while (!m_released.empty()) {
        std::vector<VxCore::Variant> held;
        try {
            if (m_released.back().state == Leaves::Dead)
                ReferenceGraph::empty(*m_released.back().object, held);
        } catch (const std::bad_alloc&) {
            // It stays in the list until there is memory.
            return;
        }
        const Released gone = std::move(m_released.back());
        m_released.pop_back();
        --m_toRelease;
    }
}

void ScriptRuntime::collectWhenQuiet()
{
    if (std::exchange(m_hasRun, false)) {
        m_hasLeftovers = true;
        return;
    }
    if (!m_hasLeftovers)
        return;
    m_hasLeftovers = collect();
    // What is free belongs to the whole machine again.
    malloc_trim(0);
}

void collectWhenQuiet()
{
    if (ScriptRuntime* runtime = ScriptRuntime::get())
        runtime->collectWhenQuiet();
}

void InitTerm::init()
{
    ScriptRuntime::start();
}

void InitTerm::exit()
{
    ScriptRuntime::stop();
}

}
