/*
 * Creates script engines, lists them for the whole process, runs texts and functions in them and
 * ends them. Their state sits in Implementation, to which the methods here pass reads, writes and
 * pieces of work. An engine enters the list once its global exists and leaves it in destroy(),
 * which waits until no run and no Hold is left.
 */
#include "standins/engine/engine.h"

#include "standins/engine/ob_interface.h"
#include "standins/engine/scripts/engine_implementation.h"
#include "standins/engine/scripts/script_values.h"
#include <algorithm>
#include <js/Conversions.h>

namespace VxScript {

using VxCore::Error;
using VxCore::String;
using VxCore::Variant;

Dispatcher::~Dispatcher() = default;

VxCore::LiveObject* LiveObjectAPI::getGlobalObject() const
{
    return m_engine.implementation().globalObject.get();
}

void LiveObjectAPI::addClass(VxCore::LiveObject* prototype) const
{
    m_engine.implementation().globalObject->addClass(prototype);
}

namespace {

// The engines of the process. Other globals may ask for them until its very end.
std::vector<Engine*>& engines()
{
    static auto& all = *new std::vector<Engine*>;
    return all;
}

}

Engine::Engine(ScriptRuntime& runtime)
    : m_implementation(std::make_unique<Implementation>(*this, runtime))
{
}

Engine::~Engine() = default;

Engine* Engine::createEngine(uint32_t type)
{
    ScriptRuntime* runtime = ScriptRuntime::get();
    if (!runtime || type != kJavaScript)
        return nullptr;
    Engine* engine = nullptr;
    try {
        // Room for the pointer comes first, so that push_back() below cannot throw and leave an
        // engine that nobody owns.
        engines().reserve(engines().size() + 1);
        engine = new Engine(*runtime);
    } catch (const std::bad_alloc&) {
        return nullptr;
    }
    // The constructor reports failure by a null global, not by an exception, so an engine without
    // one never gets into the list.
    if (engine->m_implementation->global) {
        engines().push_back(engine);
        return engine;
    }
    // The memory for scripts is exhausted.
    delete engine;
    return nullptr;
}

const std::vector<Engine*>& Engine::getAll()
{
    return engines();
}

Engine* Engine::getCurrent()
{
    ScriptRuntime* runtime = ScriptRuntime::get();
    Implementation* current = runtime ? Implementation::current(runtime->context()) : nullptr;
    return current ? &current->engine : nullptr;
}

Engine* Engine::findEngine(const String& name)
{
    auto found = std::find_if(
        engines().begin(), engines().end(), [&](Engine* engine) { return engine->getName() == name; });
    return found == engines().end() ? nullptr : *found;
}

// Goes through a copy, as destroy() takes engines out of the list itself. If A's objects end B, B
// is no longer found in the list and is passed by, while C still gets its turn.
void Engine::invalidateClassAll(const String& className)
{
    // An object may end an engine when it becomes invalid.
    for (Engine* engine : std::vector(engines()))
        if (std::find(engines().begin(), engines().end(), engine) != engines().end())
            engine->m_implementation->wrappers.invalidate(className);
}

// The end may be put off: mayEnd() marks the engine, and the last Use or Hold to go calls here
// again. Asked for inside a run, the first call finds a use and a hold, the end of the use still
// finds the hold, and the end of the hold deletes the engine. Callers must not touch it
// afterwards.
void Engine::destroy()
{
    if (!m_implementation->mayEnd())
        return;
    // The engine is still whole and listed here, because its listeners and debugger are told. If
    // one of them calls destroy() again, mayEnd() says no, so it is deleted once.
    m_implementation->end();
    std::erase(engines(), this);
    delete this;
}

Engine::Hold::Hold(Engine& engine)
    : m_engine(engine)
{
    engine.m_implementation->hold();
}

// May delete the engine, if it was asked to end meanwhile and nothing else keeps it.
Engine::Hold::~Hold()
{
    m_engine.m_implementation->letGo();
}

const String& Engine::getName() const
{
    return m_implementation->name;
}

bool Engine::setName(const String& name)
{
    // With engines "a" and "b", naming the second "a" fails and leaves it "b". An engine may take
    // its own name again, and several may have the empty one.
    Engine* other = name.isEmpty() ? nullptr : findEngine(name);
    if (other && other != this)
        return false;
    m_implementation->name = name;
    return true;
}

int Engine::getDebugLevel() const
{
    return m_implementation->debugLevel;
}

void Engine::setDebugLevel(int level)
{
    m_implementation->debugLevel = level;
}

uint32_t Engine::getOptions() const
{
    return m_implementation->options;
}

void Engine::setOptions(uint32_t options)
{
    m_implementation->options = options;
}

uint32_t Engine::getRestrictions() const
{
    return m_implementation->restrictions;
}

void Engine::setRestrictions(uint32_t restrictions)
{
    m_implementation->restrictions = restrictions;
}

bool Engine::isAwaitingAnswers() const
{
    return m_implementation->isAwaitingAnswers;
}

void Engine::setAwaitingAnswers(bool isAwaiting)
{
    m_implementation->isAwaitingAnswers = isAwaiting;
}

// When the run fails, the result keeps its former value. The line number counts only for a text
// without an object.
bool Engine::evaluate(const String& text, Variant& result, int firstLine, int, VxCore::LiveObject* thisObject,
    const String& fileName, void*)
{
    auto work = [&](JSContext*, JS::MutableHandleValue value) {
        return thisObject ? m_implementation->executeFor(*thisObject, text, fileName, value)
                          : m_implementation->execute(text, fileName, firstLine, value);
    };
    return m_implementation->evaluate(std::ref(work), result);
}

void Engine::expectEval(const String& fileName, const String& text)
{
    m_implementation->sources.keep(ScriptSources::evaluatedIn(fileName.toUtf8()), text);
}

int Engine::callFunction(const Variant& object, const String& name, const VxCore::BasicArray& arguments,
    Variant& result, Error* error)
{
    auto work = [&](JSContext* context, JS::MutableHandleValue value) {
        JS::RootedValue owner(context, JS::ObjectValue(*m_implementation->global));
        if (!object.isMissing() && !toScript(context, object, &owner))
            return false;
        // A plain value such as a text becomes an object for the look-up alone; callScript() gets
        // the value as it was given.
        JS::RootedObject target(context, JS::ToObject(context, owner));
        JS::RootedValue function(context);
        return target && JS_GetUCProperty(context, target, name.data(), name.length(), &function)
            && callScript(context, object, function, arguments, value);
    };
    return m_implementation->run(std::ref(work), result, error);
}

bool Engine::hasError() const
{
    return !m_implementation->error.isEmpty();
}

const Error& Engine::getError() const
{
    return m_implementation->error;
}

void Engine::setError(const Error& error)
{
    m_implementation->error = error;
}

void Engine::clearError()
{
    m_implementation->error.clear();
}

// Nothing of a run outlives it here.
void Engine::resetRunState() { }

void* Engine::getService(uint32_t id) const
{
    switch (id) {
    case ParserAPI::kServiceID:
        return &m_implementation->parser;
    case LiveObjectAPI::kServiceID:
        return &m_implementation->liveObjects;
    case DebugAPI::kServiceID:
        return &m_implementation->debugging;
    default:
        return nullptr;
    }
}

void Engine::addDispatcher(Dispatcher* dispatcher, uint32_t)
{
    std::vector<Dispatcher*>& known = m_implementation->dispatchers;
    if (!dispatcher || std::find(known.begin(), known.end(), dispatcher) != known.end())
        return;
    // Listed before attach(), so that a dispatcher which adds itself again from there is not
    // attached twice.
    known.push_back(dispatcher);
    dispatcher->attach(*this);
}

// Gives back the former debugger, so that the caller can restore it. The engine keeps a bare
// pointer and calls it when runs end and when it ends itself, so replace a debugger before
// deleting it.
Debugger* Engine::setDebugger(Debugger* debugger)
{
    return std::exchange(m_implementation->debugger, debugger);
}

Debugger* Engine::getDebugger() const
{
    return m_implementation->debugger;
}

void Engine::setPlayerInterface(VxCore::OBInterface* player)
{
    m_implementation->player = player;
}

VxCore::Broadcaster& Engine::getBroadcaster()
{
    return m_implementation->broadcaster;
}

}
