/*
 * Gives scripts a print function that joins its arguments into one text and hands it to the
 * engine's debugger, or to the console when there is no engine or debugger.
 */
#include "standins/engine/debugger/print_function.h"

#include "standins/engine/scripts/engine_implementation.h"
#include "standins/engine/scripts/script_errors.h"
#include "standins/engine/scripts/script_values.h"

namespace VxScript {

namespace {

bool print(JSContext* context, unsigned count, JS::Value* values)
{
    const JS::CallArgs arguments = JS::CallArgsFromVp(count, values);
    VxCore::String text;
    for (unsigned i = 0; i < arguments.length(); ++i) {
        VxCore::String part;
        // An argument that cannot be converted fails the call before anything is printed.
        if (!toText(context, arguments[i], part))
            return false;
        // print("a", 1) gives "a 1"; without arguments the text is empty.
        text += i ? u" " + part : part;
    }
    arguments.rval().setUndefined();
    Engine::Implementation* engine = Engine::Implementation::current(context);
    if (!engine || !engine->debugger) {
        Debugger::printToConsole(text);
        return true;
    }
    const Engine::Implementation::Use use(*engine);
    try {
        engine->debugger->print(engine->engine, text);
    } catch (...) {
        // A script does not fail because its output cannot be written.
    }
    return true;
}

}

bool definePrint(JSContext* context, JS::HandleObject global)
{
    // The 1 is just the length that scripts see; print takes any number of arguments.
    return JS_DefineFunction(context, global, "print", guarded<print>, 1, 0) != nullptr;
}

}
