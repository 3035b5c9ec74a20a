#include "exposure/events/event_target.h"

#include "standins/engine/engine.h"
#include "standins/engine/script_object.h"

namespace VxObjects {

using VxCore::BasicArray;
using VxCore::kMethodMember;
using VxCore::LiveObject;
using VxCore::Ref;
using VxCore::String;
using VxCore::Variant;

namespace {

enum MemberID : uint32_t { kDispatchEvent = 1, kAddEventListener, kRemoveEventListener };
constexpr VxCore::LivePropertyInfo kMembers[] = { { "addEventListener", kAddEventListener, kMethodMember,
                                                      nullptr },
    { "removeEventListener", kRemoveEventListener, kMethodMember, nullptr },
    { "dispatchEvent", kDispatchEvent, kMethodMember, nullptr }, {} };

VxCore::LivePropertyManager& members()
{
    static VxCore::LivePropertyManager manager(kMembers);
    return manager;
}

// A function runs in the engine that made it. Several engines may be without a name.
VxScript::Engine* engineOf(const Variant& handler, const String& name)
{
    if (VxScript::Engine* engine = handler.isFunction() ? handler.getCorvaneEngine() : nullptr)
        return engine;
    VxScript::Engine* running = VxScript::Engine::getCurrent();
    return running && running->getName() == name ? running : VxScript::Engine::findEngine(name);
}

}

struct EventTarget::EventHandlerData
{
    enum class State { Pending, Active, Removed };

    Variant handler;
    String text;
    // It takes its listeners with it when it ends.
    VxScript::Engine* engine;
    bool capture;
    State state = State::Pending;
    // What the listener keeps alive.
    Ref<LiveObject> owner = nullptr;
};

// The listeners of one type. Changes made while one of its events is on the way wait for the next commit, so
// that positions stay.
struct EventTarget::Listeners
{
    using State = EventHandlerData::State;

    EventHandlerData* find(
        const Variant& handler, bool capture, const VxScript::Engine* engine, Match match = Match::Handler)
    {
        const bool isByText = match == Match::Text || !handler.isFunction();
        const String text = isByText ? handler.toString() : String();
        for (EventHandlerData& each : items)
            if (each.state != State::Removed && each.capture == capture && each.engine == engine
                && (isByText ? each.text == text : each.handler == handler))
                return &each;
        return nullptr;
    }
    void commit()
    {
        if (depth > 0)
            return;
        // What goes may run code that comes back here.
        std::vector<EventHandlerData> gone;
        for (auto each = items.begin(); each != items.end();) {
            if (each->state == State::Removed) {
                gone.push_back(std::move(*each));
                each = items.erase(each);
            } else {
                each->state = State::Active;
                ++each;
            }
        }
    }
    int callAll(EventObject& event, LiveObject& current, bool capture, VxCore::Error* error);

    std::vector<EventHandlerData> items;
    int depth = 0;
};

// An object on the way with listeners for the event.
struct EventTarget::Stop
{
    Ref<LiveObject> object;
    std::shared_ptr<Listeners> listeners;
};

int EventTarget::Listeners::callAll(
    EventObject& event, LiveObject& current, bool capture, VxCore::Error* error)
{
    int code = VxCore::kDone;
    for (std::size_t i = 0; i < items.size(); ++i) {
        // A copy: the listener may add further ones.
        const EventHandlerData each = items[i];
        VxScript::Engine* engine = each.engine;
        const String& filter = event.getEngineFilter();
        if (each.state != State::Active || each.capture != capture || !engine
            || (!filter.isEmpty() && !(filter == engine->getName())))
            continue;
        const VxScript::Engine::Hold hold(*engine);
        if (each.handler.isUndefined()) {
            EventMessage message(kAskForHandler, { event.getType(), each.handler, engine });
            if (current.notify(nullptr, message)) {
                items[i].handler = message.data.handler;
                items[i].text = message.data.handler.toString();
            }
            continue;
        }
        if (each.handler.isNull())
            continue;
        Variant result;
        VxCore::Error failure;
        if (each.handler.isFunction()) {
            code = each.handler.getScriptObject()->apply(&current, { &event }, result, &failure);
        } else {
            const bool isDone = engine->evaluate(each.handler.toString(), result, -1, 1, &current);
            if (!isDone)
                failure = engine->getError();
            code = isDone ? VxCore::kDone : failure.getCode();
        }
        // The caller gets the last one's answer.
        if (error)
            std::swap(*error, failure);
        if (!failure.isEmpty())
            event.listenerFailed(current, failure);
    }
    return code;
}

EventTarget::EventTarget(uint32_t parentMember, Owner owner)
    : m_parentMember(parentMember)
    , m_ownerHold(owner)
{
    setPropertyManager(&members());
}

EventTarget::~EventTarget() = default;

EventTarget* EventTarget::getEventTargetOf(const LiveObject& object)
{
    return static_cast<EventTarget*>(object.lookupComponent(kComponentID));
}

// Not the owners: they live by their listeners.
void EventTarget::visitReferences(VxCore::ReferenceVisitor& visitor)
{
    for (const auto& [type, listeners] : m_listeners)
        for (EventHandlerData& each : listeners->items)
            visitor.visit(each.handler);
}

uint32_t EventTarget::getType(uint32_t id) const
{
    return id == kComponentID ? VxCore::kReadOnlyProperty : LiveComponent::getType(id);
}

int EventTarget::call(
    LiveObject& owner, uint32_t id, const BasicArray& arguments, Variant& result, VxCore::Error* error)
{
    const Ref<EventTarget> keep(this);
    const Ref<LiveObject> keepOwner(&owner);
    if (id == kDispatchEvent) {
        LiveObject* object = arguments[0].getLiveObject();
        auto* event = object ? static_cast<EventObject*>(object->getAs(EventObject::kInterfaceID)) : nullptr;
        const Ref<EventObject> keepEvent(event);
        const int code = event ? event->dispatchTo(owner, error) : VxCore::kUnknownMember;
        if (!code)
            result = !event->isDefaultPrevented();
        return setError(owner, code, id, error);
    }
    if (id != kAddEventListener && id != kRemoveEventListener)
        return LiveComponent::call(owner, id, arguments, result, error);
    return Plexa::answerMember(*this, owner, id, error, [&] { callMember(owner, id, arguments, result); });
}

void EventTarget::callMember(LiveObject& owner, uint32_t id, const BasicArray& arguments, Variant& result)
{
    const bool isAdding = id == kAddEventListener;
    if (arguments.length() < 2) {
        if (isAdding)
            return;
        throw VxCore::Error(VxCore::kMissingArgument);
    }
    const VxScript::Engine* engine = VxScript::Engine::getCurrent();
    const String engineName = engine ? engine->getName() : String();
    const String type = arguments[0].toString();
    const bool capture = arguments[2].toBoolean();
    const bool isDone = isAdding ? addListener(type, arguments[1], capture, engineName)
                                 : removeListener(type, arguments[1], capture, engineName);
    result = isDone;
    if (!isDone || !isAdding || m_ownerHold == Owner::Free)
        return;
    if (EventHandlerData* data = find(type, arguments[1], capture, engineName)) {
        data->owner = &owner;
        owner.getBroadcaster().addListener(*this, VxCore::kObjectInvalidated);
    }
}

bool EventTarget::notify(VxCore::Broadcaster*, VxCore::Message& message)
{
    // Its owner may live by the listeners alone.
    const Ref<EventTarget> keep(this);
    if (message.code == VxScript::kEngineEnding)
        removeListenersOf([&](const VxScript::Engine& engine) { return &engine == message.object; });
    if (message.code == VxCore::kObjectInvalidated)
        letGoOfOwner();
    return false;
}

void EventTarget::letGoOfOwner()
{
    std::vector<Ref<LiveObject>> owners;
    for (const auto& [type, listeners] : m_listeners)
        for (EventHandlerData& each : listeners->items)
            owners.push_back(std::move(each.owner));
}

int EventTarget::getEventParent(LiveObject&, Variant& parent)
{
    parent.clear();
    return VxCore::kUnknownMember;
}

bool EventTarget::addListener(
    const String& type, const Variant& handler, bool capture, const String& engineName)
{
    VxScript::Engine* engine = engineOf(handler, engineName);
    auto& place = m_listeners[type];
    if (!place)
        place = std::make_shared<Listeners>();
    const auto listeners = place;
    if (listeners->find(handler, capture, engine))
        return false;
    listeners->items.push_back({ handler, handler.toString(), engine, capture });
    listeners->commit();
    if (engine)
        engine->getBroadcaster().addListener(*this, VxScript::kEngineEnding);
    return true;
}

EventTarget::EventHandlerData* EventTarget::find(
    const String& type, const Variant& handler, bool capture, const String& engineName, Match match)
{
    const auto found = m_listeners.find(type);
    return found == m_listeners.end()
        ? nullptr
        : found->second->find(handler, capture, engineOf(handler, engineName), match);
}

bool EventTarget::removeListener(
    const String& type, const Variant& handler, bool capture, const String& engineName)
{
    EventHandlerData* data = find(type, handler, capture, engineName);
    // Scripts also write the function a second time.
    if (!data)
        data = find(type, handler, capture, engineName, Match::Text);
    if (!data)
        return false;
    data->state = EventHandlerData::State::Removed;
    const Ref<LiveObject> owner = std::move(data->owner);
    const auto listeners = m_listeners[type];
    listeners->commit();
    return true;
}

void EventTarget::removeEngineListeners(const String& engineName)
{
    removeListenersOf([&](const VxScript::Engine& engine) { return engine.getName() == engineName; });
}

template <class Test> void EventTarget::removeListenersOf(Test isMeant)
{
    // First all of them: the engine may be about to go, and memory may end below.
    for (const auto& [type, listeners] : m_listeners)
        for (EventHandlerData& each : listeners->items)
            if (each.engine && isMeant(*each.engine)) {
                each.state = EventHandlerData::State::Removed;
                each.engine = nullptr;
            }
    std::vector<Ref<LiveObject>> owners;
    for (const auto& [type, listeners] : m_listeners) {
        for (EventHandlerData& each : listeners->items)
            if (each.state == EventHandlerData::State::Removed)
                owners.push_back(std::move(each.owner));
        listeners->commit();
    }
}

std::vector<EventTarget::Stop> EventTarget::collectPath(const EventObject& event)
{
    std::vector<Stop> path;
    const bool climbs = event.getFlags().captures || event.getFlags().bubbles;
    for (Ref<LiveObject> object = event.m_target; object;) {
        const Ref<EventTarget> target = getEventTargetOf(*object);
        if (target)
            if (const auto found = target->m_listeners.find(event.getType());
                found != target->m_listeners.end())
                path.push_back({ object, found->second });
        Variant parent;
        const int code = m_parentMember ? object->get(m_parentMember, parent, nullptr)
            : target                    ? target->getEventParent(*object, parent)
                                        : VxCore::kUnknownMember;
        object = climbs && !code ? parent.getLiveObject() : nullptr;
    }
    return path;
}

int EventTarget::dispatch(EventObject& event, VxCore::Error* error)
{
    using Phase = EventObject::Phase;
    struct Journey
    {
        Journey(EventObject& event, std::vector<Stop> path)
            : event(event)
            , path(std::move(path))
        {
            changeDepth(1);
        }
        ~Journey()
        {
            event.m_phase = Phase::None;
            event.m_currentTarget.reset();
            // What listeners changed on the way up waits for the next event or change.
            changeDepth(-1);
        }
        void changeDepth(int steps)
        {
            for (const Stop& stop : path)
                stop.listeners->depth += steps;
        }
        void commit()
        {
            changeDepth(-1);
            for (const Stop& stop : path)
                stop.listeners->commit();
            changeDepth(1);
        }
        int visit(const Stop& stop, Phase phase, VxCore::Error* error)
        {
            event.m_phase = phase;
            event.m_currentTarget = stop.object;
            return stop.listeners->callAll(event, *stop.object, phase == Phase::Capture, error);
        }
        bool isTarget(const Stop& stop) const { return stop.object == event.m_target; }

        EventObject& event;
        const std::vector<Stop> path;
    } journey(event, collectPath(event));

    const auto& path = journey.path;
    if (event.getFlags().captures)
        for (auto stop = path.rbegin(); stop != path.rend() && !event.isPropagationStopped(); ++stop)
            if (!journey.isTarget(*stop))
                journey.visit(*stop, Phase::Capture, nullptr);
    // Listeners that were added on the way down take part from here on.
    journey.commit();
    if (path.empty() || event.isPropagationStopped())
        return VxCore::kDone;
    const int code = journey.isTarget(path[0]) ? journey.visit(path[0], Phase::Target, error) : VxCore::kDone;
    if (!code && event.getFlags().bubbles)
        for (const Stop& stop : path)
            if (!journey.isTarget(stop) && !event.isPropagationStopped())
                journey.visit(stop, Phase::Bubble, nullptr);
    return code;
}

}
