#include "exposure/events/event_object.h"

#include "exposure/events/event_target.h"
#include "standins/engine/engine.h"
#include "standins/engine/values/time.h"

namespace VxObjects {

using VxCore::BasicArray;
using VxCore::kMethodMember;
using VxCore::kReadOnlyMember;
using VxCore::Variant;

namespace {

Variant objectOrNull(const VxCore::Ref<VxCore::LiveObject>& object)
{
    return object ? Variant(object) : Variant(nullptr);
}

}

struct EventObject::Members
{
    static void readTime(EventObject& event, Variant& value)
    {
        if (VxScript::Engine* engine = VxScript::Engine::getCurrent())
            engine->evaluate("new Date(" + VxCore::String::fromNumber(event.m_timeStamp) + ")", value);
    }

    static constexpr Row kRows[] = {
        { "captures", 1, kReadOnlyMember, "boolean",
            [](EventObject& e, Variant& value) { value = e.m_flags.captures; } },
        { "bubbles", 2, kReadOnlyMember, "boolean",
            [](EventObject& e, Variant& value) { value = e.m_flags.bubbles; } },
        { "cancelable", 3, kReadOnlyMember, "boolean",
            [](EventObject& e, Variant& value) { value = e.m_flags.cancelable; } },
        { "currentTarget", 4, kReadOnlyMember, nullptr,
            [](EventObject& e, Variant& value) { value = objectOrNull(e.m_currentTarget); } },
        { "eventPhase", 5, kReadOnlyMember, nullptr,
            [](EventObject& e, Variant& value) { value = e.getPhaseValue(); } },
        { "target", 6, kReadOnlyMember, nullptr,
            [](EventObject& e, Variant& value) { value = objectOrNull(e.m_target); } },
        { "timeStamp", 7, kReadOnlyMember, nullptr, readTime },
        { "type", 8, kReadOnlyMember, "string", [](EventObject& e, Variant& value) { value = e.m_type; } },
        { "preventDefault", 9, kMethodMember, nullptr,
            [](EventObject& e, const BasicArray&, Variant&) { e.preventDefault(); } },
        { "stopPropagation", 10, kMethodMember, nullptr,
            [](EventObject& e, const BasicArray&, Variant&) { e.m_isStopped = true; } },
    };
    static const Table kTable;
};
constinit const EventObject::Table EventObject::Members::kTable(kRows);

EventObject::EventObject(const char* className)
    : EventObject(className, Members::kTable, "event", {})
{
}

EventObject::EventObject(const char* className, const Table& table, const VxCore::String& type, Flags flags)
    : TableObject(className, table)
    , m_type(type)
    , m_flags(flags)
    , m_timeStamp(VxCore::Time::getUTCTime())
{
}

std::span<const EventObject::Row> EventObject::getMemberRows()
{
    return Members::kRows;
}

void* EventObject::getAs(uint32_t number) const
{
    return number == kInterfaceID ? const_cast<EventObject*>(this) : LiveObject::getAs(number);
}

int EventObject::clone(LiveObject*& copy)
{
    copy = new EventObject(getClassName().toUtf8().c_str());
    return VxCore::kDone;
}

int EventObject::initialize(const BasicArray& arguments, VxCore::Error* error)
{
    return Plexa::answerMember(*this, *this, 0, error, [&] { initEvent(arguments); });
}

void EventObject::initEvent(const BasicArray& arguments)
{
    if (isDispatched())
        return;
    if (arguments.isEmpty())
        throw VxCore::Error(VxCore::kMissingArgument);
    m_type = arguments[0].toString();
    if (!arguments[1].isUndefined())
        m_flags.bubbles = arguments[1].toBoolean();
    if (!arguments[2].isUndefined())
        m_flags.cancelable = arguments[2].toBoolean();
    m_timeStamp = VxCore::Time::getUTCTime();
}

int EventObject::dispatchTo(LiveObject& object, VxCore::Error* error)
{
    const VxCore::Ref<EventTarget> listeners = EventTarget::getEventTargetOf(object);
    // One that is on its way already would lose its place.
    if (!listeners || isDispatched())
        return VxCore::kNotPossibleHere;
    const VxCore::Ref<EventObject> keep(this);
    m_isStopped = false;
    m_isPrevented = false;
    m_target = &object;
    int code;
    try {
        code = listeners->dispatch(*this, error);
    } catch (const std::bad_alloc&) {
        code = VxCore::kOutOfMemory;
    } catch (...) {
        code = VxCore::kThrew;
    }
    m_target.reset();
    return code;
}

Variant EventObject::getPhaseValue() const
{
    constexpr const char* kNames[] = { "none", "capture", "target", "bubble" };
    return kNames[static_cast<std::size_t>(m_phase)];
}

}
