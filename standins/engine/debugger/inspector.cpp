/*
 * Hosts the inspector script in a global of its own and carries values between it and native code.
 * The constructor evaluates the script to a function, calls it with the engine's global and five
 * native callbacks, and keeps the object of functions that it returns. Requests and calls enter
 * through that object; the script calls back to stand still, to read the time and to look up
 * sources, files and class names. While a script stands still, the debugger can send requests from
 * inside that callback, so these paths nest.
 */
#include "standins/engine/debugger/inspector.h"

#include "standins/engine/debugger/inspector_script.h"
#include "standins/engine/file_spec.h"
#include "standins/engine/live/live_wrapper.h"
#include "standins/engine/scripts/execution_clock.h"
#include "standins/engine/scripts/script_errors.h"
#include "standins/engine/scripts/script_values.h"
#include "standins/engine/values/time.h"
#include <js/Array.h>
#include <js/CompilationAndEvaluation.h>
#include <js/Debug.h>
#include <js/SourceText.h>
#include <js/Wrapper.h>
#include <jsfriendapi.h>

namespace VxScript {

using VxCore::Error;
using VxCore::String;
using VxCore::Variant;
using VxCore::XML;

namespace {

// The reserved slot where makeFunction stores the engine and engineOf reads it.
constexpr std::size_t kEngine = 0;

// What the innermost script does.
enum class Activity : bool { Runs, StandsStill };
// One value for all engines, changed through ActivityChange so that nested changes undo themselves
// in order.
Activity activity = Activity::Runs;

class ActivityChange
{
public:
    explicit ActivityChange(Activity now)
        : m_former(std::exchange(activity, now))
    {
    }
    // A copy would restore the former value a second time, possibly after a later change.
    ActivityChange(const ActivityChange&) = delete;
    ActivityChange& operator=(const ActivityChange&) = delete;
    ~ActivityChange() { activity = m_former; }

private:
    Activity m_former;
};

// A native function that knows its engine.
bool makeFunction(
    JSContext* context, JSNative native, Engine::Implementation& engine, JS::MutableHandleValue result)
{
    JSFunction* function = js::NewFunctionWithReserved(context, native, 0, 0, "");
    if (!function)
        return false;
    result.setObject(*JS_GetFunctionObject(function));
    // The slot holds a bare pointer that the garbage collector does not follow, so the engine must
    // live as long as the function can be called.
    js::SetFunctionNativeReserved(&result.toObject(), kEngine, JS::PrivateValue(&engine));
    return true;
}

Engine::Implementation& engineOf(const JS::CallArgs& arguments)
{
    const JS::Value& engine = js::GetFunctionNativeReserved(&arguments.callee(), kEngine);
    return *static_cast<Engine::Implementation*>(engine.toPrivate());
}

bool evaluateScript(JSContext* context, JS::MutableHandleValue result)
{
    JS::CompileOptions options(context);
    options.setFileAndLine("(inspector)", 1);
    const std::u16string_view text = kInspectorScript;
    JS::SourceText<char16_t> source;
    // Borrowed is enough because the text is a literal and outlives the compilation. The result is
    // the script's outer function, not yet called.
    return source.init(context, text.data(), text.size(), JS::SourceOwnership::Borrowed)
        && JS::Evaluate(context, options, source, result);
}

}

Inspector::Inspector(Engine::Implementation& engine)
    : m_engine(engine)
    , m_global(engine.runtime.context(), Engine::Implementation::makeGlobal(engine.runtime.context()))
    , m_functions(engine.runtime.context())
{
    JSContext* context = engine.runtime.context();
    // Without a global, call and execute return early, so the object stays usable but watches
    // nothing.
    if (!m_global) {
        JS_ClearPendingException(context);
        return;
    }
    JSAutoRealm realm(context, m_global);
    JS::RootedValue function(context);
    JS::RootedValue functions(context);
    JS::RootedValueArray<6> arguments(context);
    arguments[0].setObject(*engine.global);
    // The debugger object has to be defined before the script runs, which creates two of them at
    // once. The engine's global comes from another realm and must be wrapped for this one. The
    // order of the arguments is that of the script's parameters, and any failure leaves
    // m_functions empty.
    if (JS_DefineDebuggerObject(context, m_global) && JS_WrapValue(context, arguments[0])
        && makeFunction(context, guarded<standStill>, engine, arguments[1])
        && makeFunction(context, guarded<sourceOf>, engine, arguments[2])
        && makeFunction(context, guarded<fileOf>, engine, arguments[3])
        && makeFunction(context, guarded<now>, engine, arguments[4])
        && makeFunction(context, guarded<nativeClassOf>, engine, arguments[5])
        && evaluateScript(context, &function)
        && JS::Call(context, JS::UndefinedHandleValue, function, arguments, &functions))
        m_functions = &functions.toObject();
    JS_ClearPendingException(context);
}

Inspector::~Inspector()
{
    // Detaches both debuggers of the script from the engine's global while the engine is still
    // there.
    call("leave");
}

// A script of the engine waits in the call of this function.
bool Inspector::standStill(JSContext* context, unsigned count, JS::Value* values)
{
    JS::CallArgs arguments = JS::CallArgsFromVp(count, values);
    Engine::Implementation& engine = engineOf(arguments);
    arguments.rval().setUndefined();
    // With nobody to ask, the script goes on, as stop has already set the command to "continue".
    if (!engine.debugger)
        return true;
    // The call comes from the inspector's realm, but the debugger is to work in the engine's.
    JSAutoRealm realm(context, engine.global);
    Inspector& inspector = engine.inspector();
    // From here until it is zero again, this value freezes the clock that now gives to the
    // profiler.
    inspector.m_breakBegin = VxCore::Time::getHiResTimer();
    const ActivityChange stop(Activity::StandsStill);
    try {
        // Returns when the debugger is done. The command it sent meanwhile is kept in the script,
        // which reads it after this callback.
        engine.debugger->onBreak(engine.engine);
    } catch (...) {
        // A debugger that fails lets the script go on.
    }
    inspector.m_timeInBreaks += VxCore::Time::getHiResTimer() - std::exchange(inspector.m_breakBegin, 0);
    return true;
}

bool DebugAPI::isStandingStill()
{
    // False also during a request made in a break, since execute sets the state to Runs for that
    // time.
    return activity == Activity::StandsStill;
}

// The time of scripts, which stands still when they do.
bool Inspector::now(JSContext*, unsigned count, JS::Value* values)
{
    JS::CallArgs arguments = JS::CallArgsFromVp(count, values);
    const Inspector& inspector = engineOf(arguments).inspector();
    // With 200 microseconds of earlier breaks and a break begun at 1000, the answer stays 800. If
    // that break ends at 1500, the sum of breaks is 700, and 1500 - 700 gives 800 again, so the
    // clock does not jump.
    const uint64_t time = inspector.m_breakBegin ? inspector.m_breakBegin : VxCore::Time::getHiResTimer();
    arguments.rval().setNumber(static_cast<double>(time - inspector.m_timeInBreaks));
    return true;
}

bool Inspector::sourceOf(JSContext* context, unsigned count, JS::Value* values)
{
    JS::CallArgs arguments = JS::CallArgsFromVp(count, values);
    String name;
    if (!toText(context, arguments.get(0), name))
        return false;
    const String* source = engineOf(arguments).sources.find(name.toUtf8());
    // An unknown name gives an empty text, for which the script takes the source that the library
    // keeps.
    return toScript(context, source ? *source : String(), arguments.rval());
}

// The same for all names that a file can be called by.
bool Inspector::fileOf(JSContext* context, unsigned count, JS::Value* values)
{
    // The script passes both a breakpoint's file and a script's URL through here before it
    // compares them.
    JS::CallArgs arguments = JS::CallArgsFromVp(count, values);
    String name;
    return toText(context, arguments.get(0), name)
        && toScript(context, VxCore::FileSpec(name).getAbsoluteURI(true), arguments.rval());
}

// Of native objects, which all look alike to the script; nothing for other objects.
bool Inspector::nativeClassOf(JSContext* context, unsigned count, JS::Value* values)
{
    JS::CallArgs arguments = JS::CallArgsFromVp(count, values);
    // The argument must be an object; typeOf in the script sorts out null and plain values first.
    // It may arrive in a wrapper, which has to come off before the native object can be found.
    const LiveWrapper* wrapper = LiveWrapper::of(js::UncheckedUnwrap(&arguments[0].toObject()));
    arguments.rval().setUndefined();
    if (!wrapper || !wrapper->object())
        return true;
    const VxCore::LiveObject& object = *wrapper->object();
    return toScript(
        context, (object.isValid() ? u"" : u"invalid ") + object.getClassName(), arguments.rval());
}

bool Inspector::callScript(const char* function, const Variant& argument, JS::MutableHandleValue result)
{
    JSContext* context = m_engine.runtime.context();
    JS::RootedValue value(context);
    // The caller must have entered the realm of m_global. On failure an exception may be left
    // pending.
    return m_functions && toScript(context, argument, &value)
        && JS_CallFunctionName(context, m_functions, function, JS::HandleValueArray(value), result);
}

Variant Inspector::call(const char* function, const Variant& argument)
{
    if (!m_global)
        return {};
    JSContext* context = m_engine.runtime.context();
    // Puts aside an exception that is already on its way, so that the inspector's script does not
    // start with it.
    JS::AutoSaveExceptionState keep(context);
    JSAutoRealm realm(context, m_global);
    JS::RootedValue result(context);
    if (!callScript(function, argument, &result))
        return {};
    bool isArray = false;
    if (!result.isObject() || !JS::IsArrayObject(context, result, &isArray) || !isArray) {
        Variant native;
        toNative(context, result, native);
        return native;
    }
    JS::RootedObject list(context, &result.toObject());
    JS::RootedValue item(context);
    VxCore::Array native;
    uint32_t length = 0;
    JS::GetArrayLength(context, list, &length);
    // Only the outer array is taken apart here; the script flattens the profiler's records itself
    // before it returns them.
    for (uint32_t i = 0; i < length; ++i) {
        Variant value;
        if (JS_GetElement(context, list, i, &item) && toNative(context, item, value))
            native.append(std::move(value));
    }
    return native;
}

void Inspector::begin(int level)
{
    // From level 2 on, the script stops at the first statement of the next frame that is entered,
    // unless one stands still already.
    call("begin", level);
}

void Inspector::end()
{
    // Lifts a halt, which until then ends newly entered frames.
    call("end");
}

namespace {

// Builds the nested form that the script takes requests in. An attribute line of 7 becomes the
// pair ["line", "7"], and children are converted by the same function.
VxCore::Array listOf(const XML& element)
{
    VxCore::Array attributes;
    for (const XML::Attribute& attribute : element.getAttributes())
        attributes.append(VxCore::Array { attribute.name, attribute.value });
    VxCore::Array children;
    for (const XML& child : element.getChildren())
        children.append(listOf(child));
    return { element.getName(), attributes, element.get(u""), children };
}

}

std::optional<XML> Inspector::execute(const XML& request, Error* error)
{
    JSContext* context = m_engine.runtime.context();
    // A request may run scripts too, and those can be stopped, too.
    const ExecutionClock::Run isRunning(context);
    // A request made in a break counts as running code; the former state returns when it is done.
    const ActivityChange evaluation(Activity::Runs);
    const Engine::Implementation::Use use(m_engine);
    JS::AutoSaveExceptionState keep(context);
    String answer;
    if (m_global) {
        JSAutoRealm realm(context, m_global);
        JS::RootedValue result(context);
        if (callScript("execute", listOf(request), &result) && toText(context, result, answer))
            return XML::parse(answer, error);
        // The script reports failures by throwing texts, such as "No script stands still", and
        // these become the error's message. Without an exception the message stays empty.
        if (JS_GetPendingException(context, &result)) {
            // The exception must go before toText, which uses the same context.
            JS_ClearPendingException(context);
            toText(context, result, answer);
        }
        JS_ClearPendingException(context);
    }
    if (error)
        error->push(VxCore::kFailed, answer);
    return {};
}

}
