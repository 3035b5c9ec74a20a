/*
 * Implements the W3C style events that scripts see, and turns key and mouse input into such
 * events. Each event class joins member rows into one table, those of its base classes first, and
 * its init function builds on theirs in the same order. Scripts get empty events from
 * createEvent() and fill them through an init call, which is ignored once the event is dispatched.
 * The two notifiers instead build a filled event from native state, dispatch it to its element,
 * note whether the default was prevented and then invalidate the event.
 */
#include "toolkit/events/event_objects.h"

#include "standins/engine/engine.h"
#include "toolkit/elements/handler_failures.h"
#include "toolkit/elements/vantix_base.h"
#include "toolkit/script_values.h"
#include <cstdio>

namespace Vantix {

using Row = VxObjects::EventObject::Row;
using VxObjects::EventObject;

namespace {

// The value is part of the type, so each constant gets a getter of its own that ignores the event.
template <int Value> void readNumber(EventObject&, Variant& value)
{
    value = Value;
}

// "control", "shift" and the like, in any case of letters; undefined for anything else.
Variant testModifier(const BasicArray& arguments, KeyModifierState modifiers, KeyModeState modes)
{
    // Any other number of arguments gives undefined, not false, just like an unknown name.
    if (arguments.length() != 1)
        return {};
    const String name = arguments[0].toString().toLower();
    // "meta" and "win" are two names for bit 8. "Shift" is lowered to "shift" and tests bit 1.
    for (const auto& [each, bit] :
        { std::pair { "control", 2u }, { "shift", 1u }, { "alt", 4u }, { "meta", 8u }, { "win", 8u } })
        if (name == each)
            return modifiers.modifierKeyIsPressed(bit);
    // The lock keys are kept as modes, apart from the modifier bits, so they need the second
    // state.
    if (name == "capslock")
        return modes.modeKeyIsActive(KeyModeState::kCapsLock);
    if (name == "numlock")
        return modes.modeKeyIsActive(KeyModeState::kNumLock);
    return {};
}

// Copies the rows in the order given, so the result does not depend on the parts staying in
// memory.
std::vector<Row> joined(std::initializer_list<std::span<const Row>> parts)
{
    std::vector<Row> rows;
    for (const auto& part : parts)
        rows.insert(rows.end(), part.begin(), part.end());
    return rows;
}

// An undefined argument leaves the number as it was, which lets an init call skip values without
// resetting them.
void takeInteger(const Variant& argument, int& number)
{
    if (!argument.isUndefined())
        number = getIntegerArgument(argument);
}

}

struct EventMembers
{
    // The rows stand in tables of the class that has the function.
    template <class Event, auto Function>
    static void calling(EventObject& event, const BasicArray& arguments, Variant&)
    {
        // On a dispatched event the call does nothing and reports no error, so listeners cannot
        // change the event under way.
        if (!event.isDispatched())
            (static_cast<Event&>(event).*Function)(arguments);
    }
    template <uint32_t Modifier> static void readKeyModifier(EventObject& event, Variant& value)
    {
        // Goes through getModifier(), which can give undefined. The mouse version below gives
        // plain true or false.
        value = keyboard(event).getModifier(Modifier);
    }
    template <uint32_t Modifier> static void readMouseModifier(EventObject& event, Variant& value)
    {
        value = mouse(event).m_modifiers.modifierKeyIsPressed(Modifier);
    }
    // The member pointer is a template argument, so one function serves all four coordinates.
    template <int MouseState::*Field> static void readPlace(EventObject& event, Variant& value)
    {
        value = mouse(event).m_mouse.*Field;
    }
    // These casts are unchecked. They hold because a row that uses one stands only in tables
    // joined for that class or for classes derived from it.
    static VnUIEventObject& ui(EventObject& event) { return static_cast<VnUIEventObject&>(event); }
    static W3CKeyboardEventObject& keyboard(EventObject& event)
    {
        return static_cast<W3CKeyboardEventObject&>(event);
    }
    static W3CMouseEventObject& mouse(EventObject& event) { return static_cast<W3CMouseEventObject&>(event); }

    // The four phase constants must stay first and together: kPhases takes the first four rows by
    // count for the class objects.
    static constexpr Row kEvent[] = { { "NOT_DISPATCHING", 1000, kReadOnlyMember, "number", readNumber<0> },
        { "CAPTURING_PHASE", 1001, kReadOnlyMember, "number", readNumber<1> },
        { "AT_TARGET", 1002, kReadOnlyMember, "number", readNumber<2> },
        { "BUBBLING_PHASE", 1003, kReadOnlyMember, "number", readNumber<3> },
        { "initEvent", 100, kMethodMember, nullptr, calling<VnEventObject, &VnEventObject::initEvent> } };
    static constexpr Row kUIEvent[] = { { "view", 1100, kReadOnlyMember, nullptr,
                                            [](EventObject& e, Variant& value) { value = ui(e).m_view; } },
        { "detail", 1101, kReadOnlyMember, nullptr,
            [](EventObject& e, Variant& value) { value = ui(e).getDetail(); } },
        { "initUIEvent", 101, kMethodMember, nullptr,
            calling<VnUIEventObject, &VnUIEventObject::initUIEvent> } };
    // The modifier rows and "getModifierState" have the same ids here as in kMouse. That causes no
    // clash, since no table joins both sets.
    static constexpr Row kKeyboard[] = { { "DOM_KEY_LOCATION_STANDARD", 1300, kReadOnlyMember, "number",
                                             readNumber<0> },
        { "DOM_KEY_LOCATION_LEFT", 1301, kReadOnlyMember, "number", readNumber<1> },
        { "DOM_KEY_LOCATION_RIGHT", 1302, kReadOnlyMember, "number", readNumber<2> },
        { "DOM_KEY_LOCATION_NUMPAD", 1303, kReadOnlyMember, "number", readNumber<3> },
        { "keyName", 1304, kReadOnlyMember, nullptr,
            [](EventObject& e, Variant& value) {
                // A key without a name reads as undefined, not as an empty text.
                const String name = keyboard(e).m_key.getName();
                value = name.isEmpty() ? Variant() : Variant(name);
            } },
        { "keyIdentifier", 1305, kReadOnlyMember, nullptr,
            [](EventObject& e, Variant& value) { value = keyboard(e).getKeyIdentifier(); } },
        { "keyLocation", 1306, kReadOnlyMember, nullptr,
            [](EventObject& e, Variant& value) {
                value = static_cast<int>(keyboard(e).m_key.getKeyLocation());
            } },
        { "ctrlKey", 1204, kReadOnlyMember, nullptr, readKeyModifier<2> },
        { "altKey", 1205, kReadOnlyMember, nullptr, readKeyModifier<4> },
        { "shiftKey", 1206, kReadOnlyMember, nullptr, readKeyModifier<1> },
        { "metaKey", 1207, kReadOnlyMember, nullptr, readKeyModifier<8> },
        { "getModifierState", 103, kMethodMember, nullptr,
            [](EventObject& e, const BasicArray& arguments, Variant& result) {
                // Reads the key state directly, so it answers true or false even for the event of
                // a modifier key itself, where "ctrlKey" and the like are undefined.
                const KeyState& key = keyboard(e).m_key;
                result = testModifier(arguments, key.getModifiers(), key.getModes());
            } },
        { "initKeyboardEvent", 104, kMethodMember, nullptr,
            calling<W3CKeyboardEventObject, &W3CKeyboardEventObject::initKeyboardEvent> } };
    static constexpr Row kMouse[] = { { "screenX", 1200, kReadOnlyMember, nullptr,
                                          readPlace<&MouseState::screenX> },
        { "screenY", 1201, kReadOnlyMember, nullptr, readPlace<&MouseState::screenY> },
        { "clientX", 1202, kReadOnlyMember, nullptr, readPlace<&MouseState::clientX> },
        { "clientY", 1203, kReadOnlyMember, nullptr, readPlace<&MouseState::clientY> },
        { "ctrlKey", 1204, kReadOnlyMember, nullptr, readMouseModifier<2> },
        { "altKey", 1205, kReadOnlyMember, nullptr, readMouseModifier<4> },
        { "shiftKey", 1206, kReadOnlyMember, nullptr, readMouseModifier<1> },
        { "metaKey", 1207, kReadOnlyMember, nullptr, readMouseModifier<8> },
        { "button", 1208, kReadOnlyMember, nullptr,
            [](EventObject& e, Variant& value) {
                // The value for no button is internal; scripts see undefined in its place.
                const int button = mouse(e).m_mouse.button;
                value = button == MouseState::kNoButton ? Variant() : Variant(button);
            } },
        { "relatedTarget", 1209, kReadOnlyMember, nullptr,
            [](EventObject& e, Variant& value) {
                const auto& related = mouse(e).m_mouse.relatedTarget;
                value = related ? Variant(related) : Variant();
            } },
        { "getModifierState", 103, kMethodMember, nullptr,
            [](EventObject& e, const BasicArray& arguments, Variant& result) {
                result = testModifier(arguments, mouse(e).m_modifiers, mouse(e).m_modes);
            } },
        { "initMouseEvent", 102, kMethodMember, nullptr,
            calling<W3CMouseEventObject, &W3CMouseEventObject::initMouseEvent> } };

    template <const auto&... Parts> static const EventObject::Table& table()
    {
        // Both statics are made once for each combination of parts. The rows have to come first
        // and must not change later, because the table keeps only a span into them.
        static const std::vector<Row> rows = joined({ EventObject::getMemberRows(), Parts... });
        static const EventObject::Table table { std::span<const Row>(rows) };
        return table;
    }

    // A class has the phases only. The rest belongs to the events that it makes.
    static constexpr std::span<const Row> kPhases { kEvent, 4 };
    static const EventObject::Table kClassTable;
    template <class Event, class... Arguments> static void registerClass(const char* name, Arguments... more)
    {
        // The extra arguments go on to constructors that take more than the first four: "UIEvent"
        // needs a view and a detail as well. The type is empty, since this object stands for the
        // class and not for an event that happened.
        const auto prototype =
            Ref<Event>::adopt(new Event(name, kClassTable, {}, EventObject::Flags(), more...));
        LiveObject::addFactory(prototype.get(), VxCore::kJavaScriptNames);
    }
};
constinit const EventObject::Table EventMembers::kClassTable(kPhases);

// Event

VnEventObject::VnEventObject()
    : EventObject("Event", EventMembers::table<EventMembers::kEvent>(), "event", {})
{
}

// The new object has the default type and flags; nothing of this event is carried over.
int VnEventObject::clone(LiveObject*& copy)
{
    copy = new VnEventObject;
    return VxCore::kDone;
}

void VnEventObject::listenerFailed(LiveObject& element, const Error& error)
{
    // The failure is reported for the element whose listener failed, under this event's type. An
    // object that is no element has nowhere to report to, and the error is dropped.
    if (ElementBase* listening = elementOf(&element))
        tellFailure(*listening, EventObject::getType(), error);
}

String VnEventObject::getLogInfo() const
{
    return "W3Cevent:" + EventObject::getType();
}

// UIEvent

VnUIEventObject::VnUIEventObject()
    : VnUIEventObject({}, {}, {}, 1)
{
}

// Fills in the class name and table of a plain "UIEvent". Derived events use the next constructor,
// with a name and table of their own.
VnUIEventObject::VnUIEventObject(const String& type, Flags flags, const Variant& view, int detail)
    : VnUIEventObject("UIEvent", EventMembers::table<EventMembers::kEvent, EventMembers::kUIEvent>(), type,
        flags, view, detail)
{
}

VnUIEventObject::VnUIEventObject(const char* className, const Table& table, const String& type, Flags flags,
    const Variant& view, int detail)
    : TMemoryHolder(className, table, type, flags)
    , m_view(view)
    , m_detail(detail)
{
}

int VnUIEventObject::clone(LiveObject*& copy)
{
    copy = new VnUIEventObject;
    return VxCore::kDone;
}

int VnUIEventObject::initialize(const BasicArray& arguments, Error* error)
{
    // Runs the same code as the script's "initUIEvent", but answers a failure as a code and an
    // error object, not as an exception.
    return answerCode(error, [&] { initUIEvent(arguments); });
}

void VnUIEventObject::initUIEvent(const BasicArray& arguments)
{
    // The base takes arguments 0 to 2; the view is number 3 and the detail number 4. Either of
    // these keeps its old value when undefined.
    initEvent(arguments);
    if (!arguments[3].isUndefined())
        m_view = arguments[3];
    takeInteger(arguments[4], m_detail);
}

String VnUIEventObject::getLogInfo() const
{
    char text[80];
    // The longest text has 41 characters: 6 and 16 hex digits for the view, 8 and 11 for the
    // detail. It fits in the buffer with room to spare.
    std::snprintf(text, sizeof text, " view:%lX detail:%d",
        reinterpret_cast<unsigned long>(m_view.getLiveObject()), m_detail);
    return VnEventObject::getLogInfo() + text;
}

// KeyboardEvent

W3CKeyboardEventObject::W3CKeyboardEventObject()
    : VnUIEventObject("KeyboardEvent",
        EventMembers::table<EventMembers::kEvent, EventMembers::kUIEvent, EventMembers::kKeyboard>(),
        "keyboard", {}, {}, 1)
{
}

W3CKeyboardEventObject::W3CKeyboardEventObject(const KeyState& key, const Variant& view, Flags flags)
    : VnUIEventObject("KeyboardEvent",
        EventMembers::table<EventMembers::kEvent, EventMembers::kUIEvent, EventMembers::kKeyboard>(),
        key.getW3CEventName(), flags, view, 1)
    , m_key(key)
{
}

int W3CKeyboardEventObject::clone(LiveObject*& copy)
{
    copy = new W3CKeyboardEventObject;
    return VxCore::kDone;
}

String W3CKeyboardEventObject::getLogInfo() const
{
    return VnUIEventObject::getLogInfo() + " " + m_key.getLogInfo();
}

// Gives undefined for codes 16, 17, 18 and 91 and for no key, otherwise true or false. With shift
// held, code 65 answers true for bit 1, while the shift key's own event, code 16, answers
// undefined.
Variant W3CKeyboardEventObject::getModifier(uint32_t modifier) const
{
    // An event of a modifier key itself does not tell.
    for (int code : { 16, 17, 18, 91, KeyState::kNoKey })
        if (m_key.getCode() == code)
            return {};
    return m_key.modifierKeyIsPressed(modifier);
}

Variant W3CKeyboardEventObject::getKeyIdentifier() const
{
    // First and last code of each range, both included; a single code is a range with equal ends.
    // Code 37 falls in 33 to 40 and is given by name.
    constexpr std::pair<int, int> kNamed[] = { { 12, 13 }, { 16, 18 }, { 20, 20 }, { 33, 40 }, { 45, 45 },
        { 47, 47 }, { 91, 91 }, { 112, 135 }, { 144, 145 } };
    const int code = m_key.getCode();
    // The names are tried first, so a key in these ranges is given by name even if it also has a
    // character.
    for (const auto& [first, last] : kNamed)
        if (code >= first && code <= last)
            return code == 144 ? String("NumLock") : m_key.getName();
    if (!m_key.getUnicodeChar())
        return {};
    char text[16];
    // At least four hex digits, with zeros in front: the character "A", 0x41, becomes "U+0041".
    std::snprintf(text, sizeof text, "U+%04X", static_cast<unsigned>(m_key.getUnicodeChar()));
    return text;
}

void W3CKeyboardEventObject::initKeyboardEvent(const BasicArray& arguments)
{
    if (arguments.isEmpty())
        throw RuntimeError(VxCore::kMissingArgument);
    // Has to run before the rest, because the key's event id below is chosen from the type that
    // this call sets.
    initEvent({ arguments[0], arguments[1].toBoolean(), arguments[2].toBoolean() });
    // The count must be exactly seven, unlike the mouse and plain UI versions, where undefined
    // arguments keep the old values.
    if (arguments.length() != 7)
        throw RuntimeError(VxCore::kMissingArgument);
    int code = KeyState::mapKeyNameToCode(arguments[4].toString());
    // What is no key name is read as a character number, so 97 stands for the character "a". The
    // cast keeps the low 16 bits.
    if (code == KeyState::kNoKey)
        code = KeyState::mapUnicodeToKeyCode(static_cast<char16_t>(arguments[4].toInteger()));
    uint32_t modes = 0;
    uint32_t modifiers = 0;
    KeyState::parseModeAndMods(arguments[5].toString(), modes, modifiers);
    // Only "keydown" and "keyup" have an id of their own; any other type is accepted and gets
    // None.
    const String& type = EventObject::getType();
    const auto event = type == "keydown" ? KeyState::EventID::KeyDown
        : type == "keyup"                ? KeyState::EventID::KeyUp
                                         : KeyState::EventID::None;
    // The whole key state is replaced. Its character is worked out from the code, not taken from
    // the argument, so the two agree whichever way the key was named.
    m_key = KeyState(code, KeyState::mapKeyCodeToUnicode(code), modifiers, modes, event,
        static_cast<KeyState::KeyLocation>(getIntegerArgument(arguments[6])));
}

// MouseEvent

W3CMouseEventObject::W3CMouseEventObject()
    : W3CMouseEventObject(MouseState(), {}, {}, {}, {}, 1)
{
}

// The event's type is the name that the mouse state gives for its own type, so the two start out
// equal. initMouseEvent() matches them again after a change.
W3CMouseEventObject::W3CMouseEventObject(const MouseState& mouse, KeyModifierState modifiers,
    KeyModeState modes, Flags flags, const Variant& view, int detail)
    : VnUIEventObject("MouseEvent",
        EventMembers::table<EventMembers::kEvent, EventMembers::kUIEvent, EventMembers::kMouse>(),
        mouse.getEventTypeName(), flags, view, detail)
    , m_mouse(mouse)
    , m_modifiers(modifiers)
    , m_modes(modes)
{
}

String W3CMouseEventObject::getLogInfo() const
{
    return VnUIEventObject::getLogInfo() + " " + m_mouse.getLogInfo();
}

Variant W3CMouseEventObject::getDetail() const
{
    using Type = MouseState::EventType;
    // Depends on the order of EventType: only the types from MouseDown to Click give their detail,
    // and the others answer undefined.
    const bool counts = m_mouse.type >= Type::MouseDown && m_mouse.type <= Type::Click;
    return counts ? VnUIEventObject::getDetail() : Variant();
}

void W3CMouseEventObject::initMouseEvent(const BasicArray& arguments)
{
    initUIEvent(arguments);
    // Read back from the event, so initUIEvent() has to come first. Without this, "detail" would
    // be judged by the former type.
    m_mouse.type = MouseState::findEventType(EventObject::getType());
    takeInteger(arguments[5], m_mouse.screenX);
    takeInteger(arguments[6], m_mouse.screenY);
    takeInteger(arguments[7], m_mouse.clientX);
    takeInteger(arguments[8], m_mouse.clientY);
    // Scripts pass control, alt, shift and meta in this order as arguments 9 to 12. The values
    // true, false, true, false give 2 + 1 = 3.
    constexpr uint32_t kInOrder[] = { 2, 4, 1, 8 };
    uint32_t modifiers = 0;
    for (std::size_t i = 0; i < std::size(kInOrder); ++i)
        if (arguments[9 + i].toBoolean())
            modifiers |= kInOrder[i];
    // Set in any case, unlike the coordinates: an undefined argument counts as false and clears
    // its modifier.
    m_modifiers.setState(modifiers);
    if (!arguments[13].isUndefined())
        m_mouse.button = static_cast<int>(getUnsignedArgument(arguments[13]));
    // Anything but an object, null included, leaves the former related target in place.
    if (arguments[14].isLiveObject())
        m_mouse.relatedTarget = elementOf(arguments[14]);
}

// What the user does

namespace {

bool dispatch(VnUIEventObject& event, ElementBase& element)
{
    Variant result;
    Error error;
    if (element.dispatchEvent(event, result, &error))
        tellFailure(element, event.getType(), error);
    // Read before the event is invalidated. A failed dispatch does not skip this: the error is
    // told, and a default prevented before it still counts.
    const bool isPrevented = event.isDefaultPrevented();
    // A script may have kept the event; from here on it holds an invalidated object.
    event.invalidate();
    return isPrevented;
}

}

KeyboardEventNotifier::KeyboardEventNotifier(const KeyState& key, ElementBase* element)
{
    // Without a living element or a W3C name for the key, no event is made and nothing counts as
    // prevented by this call.
    if (!element || !element->isAlive() || key.getW3CEventName().isEmpty())
        return;
    // A listener may remove or close the element, so it is held until dispatch() has returned.
    const Ref<ElementBase> keep(element);
    // The new event is a temporary that lives until the end of this statement, long enough for
    // dispatch() to invalidate it. The element is both its target and its view.
    m_isPrevented = dispatch(
        *newObject<W3CKeyboardEventObject>(key, element, EventObject::Flags { true, true, true }), *element);
}

MouseEventNotifier::MouseEventNotifier(
    const MouseState& mouse, KeyModifierState modifiers, KeyModeState modes)
{
    // The mouse state brings its own target. This reference holds it while listeners run.
    const Ref<ElementBase> element = elementOf(mouse.target.get());
    if (!element || !element->isAlive() || mouse.getEventTypeName().isEmpty())
        return;
    // A mouse move differs from all other types in the third flag.
    const EventObject::Flags flags { true, true, mouse.type != MouseState::EventType::MouseMove };
    m_isPrevented = dispatch(
        *newObject<W3CMouseEventObject>(mouse, modifiers, modes, flags, element, mouse.detail), *element);
}

// Matches the handler's name exactly, letter case included. The table is needed because the event
// is not always the name without "on": "onActivate" gives "focus" and "onDeactivate" gives "blur".
// For an unknown handler the type is left untouched.
bool findEventTypeForHandler(const String& handler, String& type)
{
    constexpr std::pair<const char*, const char*> kTypes[] = { { "onChange", "change" },
        { "onChanging", "changing" }, { "onClose", "close" }, { "onEnterKey", "enterkey" },
        { "onMove", "move" }, { "onMoving", "moving" }, { "onResize", "resize" },
        { "onResizing", "resizing" }, { "onShow", "show" }, { "onActivate", "focus" },
        { "onDeactivate", "blur" } };
    for (const auto& [name, event] : kTypes)
        if (handler == name) {
            type = event;
            return true;
        }
    return false;
}

// The toolkit object's "events"

namespace {

class EventsProperties : public Plexa::TableObject<EventsProperties>
{
public:
    EventsProperties();
};

// The name must match exactly, and any other is an error. The event comes out with its defaults,
// so the script has to call the matching init function before it dispatches it.
void createEvent(EventsProperties&, const BasicArray& arguments, Variant& result)
{
    const String type = getRequiredArgument(arguments, 0).toString();
    if (type == "Event")
        result = newObject<VnEventObject>();
    else if (type == "UIEvent")
        result = newObject<VnUIEventObject>();
    else if (type == "KeyboardEvent")
        result = newObject<W3CKeyboardEventObject>();
    else if (type == "MouseEvent")
        result = newObject<W3CMouseEventObject>();
    else
        throw RuntimeError(VxCore::kBadArgument, type);
}

constexpr Plexa::ComponentRow<EventsProperties> kEventsRows[] = { { "createEvent", 0, kMethodMember, "object",
    createEvent } };
constinit const EventsProperties::Table kEventsTable(kEventsRows);

EventsProperties::EventsProperties()
    : TableObject(nullptr, kEventsTable)
{
}

// Each read of "events" makes a new object, so two reads do not give the same one.
constexpr Plexa::ComponentRow<VantixBase> kToolkitRows[] = { { "events",
    VantixBase::kPropertyIDStartRange_Event, kReadOnlyMember, "object",
    [](VantixBase&, Variant& value) { value = newObject<EventsProperties>(); } } };
constinit const Plexa::TableComponent<VantixBase>::Table kToolkitTable(kToolkitRows);

}

void registerEventsProperties(VantixBase& toolkit)
{
    toolkit.addComponent(newObject<Plexa::TableComponent<VantixBase>>(kToolkitTable).get());
}

// Only these two become classes by name; keyboard and mouse events are made by createEvent() and
// the notifiers. A name added here has to be added to removeEventClasses() too.
void registerEventClasses()
{
    EventMembers::registerClass<VnEventObject>("Event");
    EventMembers::registerClass<VnUIEventObject>("UIEvent", Variant(), 1);
}

void removeEventClasses()
{
    for (const char* name : { "Event", "UIEvent" }) {
        // The factory goes first, so that no new object can be made from it once the class is
        // invalidated.
        LiveObject::removeFactory(name);
        VxScript::Engine::invalidateClassAll(name);
    }
}

}
