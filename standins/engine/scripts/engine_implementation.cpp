#include "standins/engine/scripts/engine_implementation.h"

#include "standins/engine/debugger/inspector.h"
#include "standins/engine/debugger/print_function.h"
#include "standins/engine/dialogs.h"
#include "standins/engine/ob_interface.h"
#include "standins/engine/scripts/execution_clock.h"
#include "standins/engine/scripts/memory_reserve.h"
#include "standins/engine/scripts/script_errors.h"
#include "standins/engine/scripts/script_includes.h"
#include "standins/engine/scripts/script_values.h"
#include "standins/engine/values/unit_value_object.h"
#include <js/CompilationAndEvaluation.h>
#include <js/SourceText.h>
#include <jsfriendapi.h>

namespace VxScript {

using VxCore::Error;
using VxCore::String;
using VxCore::Variant;

namespace {

// The classes of the language are made at their first use. To ask for them takes longer than all the rest of
// a look-up, so names known to be native code's are passed by.
bool resolveClass(JSContext* context, JS::HandleObject global, JS::HandleId name, bool* isResolved)
{
    *isResolved = false;
    Engine::Implementation* engine = Engine::Implementation::of(global);
    bool isShared = engine && engine->globalObject->knownNames().find(name);
    return isShared || JS_ResolveStandardClass(context, global, name, isResolved);
}

}

JSObject* Engine::Implementation::makeGlobal(JSContext* context)
{
    static const JSClassOps kOperations { nullptr, nullptr, nullptr, JS_NewEnumerateStandardClasses,
        resolveClass, JS_MayResolveStandardClass, nullptr, nullptr, nullptr, JS_GlobalObjectTraceHook };
    static const JSClass kGlobalClass { "global", JSCLASS_GLOBAL_FLAGS, &kOperations, nullptr, nullptr,
        nullptr };
    JS::RealmOptions options;
    options.creationOptions().setNewCompartmentInSystemZone();
    return JS_NewGlobalObject(context, &kGlobalClass, nullptr, JS::FireOnNewGlobalHook, options);
}

Engine::Implementation::Implementation(Engine& engine, ScriptRuntime& runtime)
    : engine(engine)
    , runtime(runtime)
    , global(runtime.context(), makeGlobal(runtime.context()))
    , globalObject(VxCore::Ref<GlobalObject>::adopt(new GlobalObject))
    , wrappers(*this)
    , liveObjects(engine)
    , debugging(engine)
    , m_rejected(runtime.context())
{
    JSContext* context = runtime.context();
    if (!global) {
        JS_ClearPendingException(context);
        return;
    }
    JSAutoRealm realm(context, global);
    globalObject->addClass(VxCore::Ref<VxCore::LiveObject>::adopt(new UnitValueObject({})).get());
    // What native code gives to scripts stands behind the variables of the scripts themselves.
    JS::RootedObject shared(context, wrappers.wrap(context, *globalObject));
    if (!shared || !JS_SetPrototype(context, global, shared) || !Includes::define(context, global)
        || !definePrint(context, global)) {
        JS_ClearPendingException(context);
        global = nullptr;
        return;
    }
    JS::SetRealmPrivate(JS::GetObjectRealmOrNull(global), this);
}

Engine::Implementation::~Implementation() = default;

Inspector& Engine::Implementation::inspector()
{
    if (!m_inspector)
        m_inspector = std::make_unique<Inspector>(*this);
    return *m_inspector;
}

bool Engine::Implementation::evaluate(const Work& work, Variant& result)
{
    if (m_uses == 0 && !m_isEnding && debugger && (debugLevel > 0 || m_inspector))
        inspector().begin(debugLevel);
    return run(work, result, nullptr) == VxCore::kDone;
}

Engine::Implementation* Engine::Implementation::current(JSContext* context)
{
    JS::Realm* realm = JS::GetCurrentRealmOrNull(context);
    return realm ? static_cast<Implementation*>(JS::GetRealmPrivate(realm)) : nullptr;
}

Engine::Implementation* Engine::Implementation::of(JSObject* object)
{
    return static_cast<Implementation*>(JS::GetRealmPrivate(JS::GetObjectRealmOrNull(object)));
}

namespace {

// Scripts cannot make a text of one by accident, but one may well be the last value of a script.
bool describeSymbol(JSContext* context, JS::MutableHandleValue value)
{
    if (!value.isSymbol())
        return true;
    JSString* const text = JS_ValueToSource(context, value);
    if (text)
        value.setString(text);
    return text != nullptr;
}

// An engine ends whatever fails meanwhile. What is left of its objects then only takes memory. Nor does a
// script fail because its debugger does.
template <class Work> void attempt(Work work)
{
    try {
        work();
    } catch (...) {
    }
}

}

int Engine::Implementation::run(const Work& work, Variant& result, Error* failure)
{
    if (m_isEnding) {
        if (failure)
            failure->push(VxCore::kInvalidObject);
        return VxCore::kInvalidObject;
    }
    if (m_uses > 0)
        return runInUse(work, result, failure);

    const Hold hold(engine);
    // What an earlier script has left says nothing about this one.
    error.clear();
    MemoryReserve::fill();
    const int code = runInUse(work, result, failure);
    if (m_inspector)
        m_inspector->end();
    if (debugger)
        attempt([this] { debugger->onExit(engine); });
    return code;
}

int Engine::Implementation::runInUse(const Work& work, Variant& result, Error* failure)
{
    Use use(*this);
    try {
        return runInRealm(work, result, failure);
    } catch (const std::bad_alloc&) {
        // This takes less than what there was to tell.
        error = Error(VxCore::kOutOfMemory);
        if (failure)
            failure->push(VxCore::kOutOfMemory);
        return VxCore::kOutOfMemory;
    }
}

int Engine::Implementation::runInRealm(const Work& work, Variant& result, Error* failure)
{
    const std::size_t formerlyRejected = m_uses > 1 ? m_rejected.length() : 0;
    runtime.noteRun();
    JSContext* context = runtime.context();
    ExecutionClock::Run isRunning(context);
    JSAutoRealm realm(context, global);

    Error raised;
    Variant native;
    JS::RootedValue value(context);
    const auto workAndConvert = [&] {
        return work(context, &value) && describeSymbol(context, &value) && toNative(context, value, native);
    };
    if (!guard(context, workAndConvert))
        raised.push(takeException(context, sources));
    if (!runJobs(context, formerlyRejected)) {
        Error::Entry rejection = takeException(context, sources);
        if (raised.isEmpty())
            raised.push(rejection);
    }
    runtime.releaseNow();

    error = raised;
    if (raised.isEmpty())
        result = std::move(native);
    else if (failure)
        failure->push(raised);
    return raised.getCode();
}

void Engine::Implementation::trackRejection(
    JSContext*, bool, JS::HandleObject promise, JS::PromiseRejectionHandlingState state, void*)
{
    Implementation* engine = of(promise);
    if (!engine)
        return;
    if (state == JS::PromiseRejectionHandlingState::Handled)
        engine->m_rejected.eraseIfEqual(promise.get());
    else if (!engine->m_rejected.append(promise.get()))
        engine->m_rejected.clear();
}

bool Engine::Implementation::runJobs(JSContext* context, std::size_t formerlyRejected)
{
    js::RunJobs(context);
    // Inside another run of the engine the script may still handle them. Not so for a handler of an open
    // dialog: its user wants to know at once why nothing has happened.
    if (m_rejected.length() <= formerlyRejected || (m_uses > 1 && !VxCore::Dialogs::isModal()))
        return true;
    JS::RootedObject promise(context, m_rejected[formerlyRejected]);
    JS::RootedValue reason(context, JS::GetPromiseResult(promise));
    m_rejected.shrinkBy(m_rejected.length() - formerlyRejected);
    JS_SetPendingException(context, reason);
    return false;
}

namespace {

bool evaluateText(JSContext* context, const String& text, const std::string& name, int firstLine,
    JS::MutableHandleValue result)
{
    JS::CompileOptions options(context);
    options.setFileAndLine(name.c_str(), static_cast<unsigned>(std::max(firstLine, 0) + 1));
    JS::SourceText<char16_t> source;
    return source.init(context, text.data(), text.length(), JS::SourceOwnership::Borrowed)
        && JS::Evaluate(context, options, source, result);
}

}

bool Engine::Implementation::execute(
    const String& text, const String& fileName, int firstLine, JS::MutableHandleValue result)
{
    const std::string name = sources.makeName(fileName);
    const ScriptSources::Run isRunning(sources, name, text);
    return evaluateText(runtime.context(), Includes::replace(text), name, firstLine, result);
}

bool Engine::Implementation::executeFor(
    VxCore::LiveObject& self, const String& text, const String& fileName, JS::MutableHandleValue result)
{
    // Only a function has a "this" of its own, and only "eval" in it gives the value of a text.
    static const String kFunction = u"(function () { return eval(arguments[0]); })";
    JSContext* context = runtime.context();
    const std::string name = sources.makeName(fileName);
    const ScriptSources::Run isRunning(sources, ScriptSources::evaluatedIn(name), text);

    JS::RootedValue function(context);
    JS::RootedValue thisValue(context);
    JS::RootedValue argument(context);
    return evaluateText(context, kFunction, name, 0, &function)
        && toScript(context, Variant(&self), &thisValue)
        && toScript(context, Includes::replace(text), &argument)
        && JS::Call(context, thisValue, function, JS::HandleValueArray(argument), result);
}

int Engine::Implementation::compile(const String& text, const String& fileName, Error& failure)
{
    Variant ignored;
    auto work = [&](JSContext* context, JS::MutableHandleValue) {
        std::string name = sources.makeName(fileName);
        sources.keep(name, text);
        JS::CompileOptions options(context);
        options.setFileAndLine(name.c_str(), 1);
        JS::SourceText<char16_t> source;
        const String whole = Includes::replace(text);
        return source.init(context, whole.data(), whole.length(), JS::SourceOwnership::Borrowed)
            && JS::Compile(context, options, source) != nullptr;
    };
    return run(std::ref(work), ignored, &failure);
}

bool Engine::Implementation::mayEnd()
{
    m_isDoomed = true;
    return m_uses == 0 && m_holds == 0 && !std::exchange(m_isEnding, true);
}

void Engine::Implementation::end()
{
    if (debugger)
        attempt([this] { debugger->onExit(engine); });
    for (uint32_t code : { kEngineEnding, VxCore::kObjectDeleted }) {
        VxCore::Message message(code, &engine);
        broadcaster.send(message);
    }
    if (player)
        player->invalidate();

    // What scripts hold goes first, then what native code holds of them. Each may bring more of the other.
    JSContext* context = runtime.context();
    m_inspector.reset();
    attempt([this] { wrappers.dropAddedProperties(); });
    attempt([this] { globalObject->clear(); });
    wrappers.releaseAll();
    while (ScriptReference* reference = references.popFirst())
        reference->letGo();
    runtime.releaseNow();

    // Scripts of other engines that still hold something of this one get an error when they use it.
    JS::Realm* realm = JS::GetObjectRealmOrNull(global);
    JS::SetRealmPrivate(realm, nullptr);
    js::NukeCrossCompartmentWrappers(
        context, js::AllCompartments(), realm, js::NukeWindowReferences, js::NukeAllReferences);
}

}
