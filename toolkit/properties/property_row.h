#pragma once

#include "exposure/component_table.h"
#include "toolkit/engine_types.h"

namespace Vantix {

class ElementBase;
class UIWidget;

using Plexa::ComponentTable;

// A simple value that stands in a constant table.
class InitialValue
{
public:
    constexpr InitialValue() = default;
    constexpr InitialValue(std::nullptr_t)
        : m_kind(VxCore::ValueKind::Null)
    {
    }
    constexpr InitialValue(std::same_as<bool> auto value)
        : m_kind(VxCore::ValueKind::Boolean)
        , m_number(value)
    {
    }
    constexpr InitialValue(int value)
        : m_kind(VxCore::ValueKind::Number)
        , m_number(value)
    {
    }
    constexpr InitialValue(const char* value)
        : m_kind(VxCore::ValueKind::String)
        , m_text(value)
    {
    }

    Variant get() const
    {
        switch (m_kind) {
        case VxCore::ValueKind::Null:
            return nullptr;
        case VxCore::ValueKind::Boolean:
            return m_number != 0;
        case VxCore::ValueKind::Number:
            return m_number;
        case VxCore::ValueKind::String:
            return m_text;
        default:
            return {};
        }
    }

private:
    VxCore::ValueKind m_kind = VxCore::ValueKind::Undefined;
    int m_number = 0;
    const char* m_text = nullptr;
};

// A member of elements. Most are a line of a table:
//
//     { .member = { "enabled", 'enbl', kSharedReadWrite, "boolean;;;true" }, .initial = true,
//         .accept = asBoolean, .ask = asking<&UIWidget::getEnabled>, .tell = telling<&UIWidget::setEnabled>
//         },
//
// All functions may throw a RuntimeError, which the script gets. What a row leaves out does not happen.
struct PropertyRow
{
    // Name, id, flags and signature for the engine. The lowest digit of the flags: 1 scripts read it, 2 they
    // write it too, 5 they call it.
    VxCore::LivePropertyInfo member;

    // What reads while the element holds no value.
    InitialValue initial = {};

    // Turns what a script writes into the value that the element stores, or refuses it.
    Variant (*accept)(ElementBase& element, const Variant& value) = nullptr;
    // In place of "accept", for a member that is more than one stored value: does the whole write, with
    // element.storeProperty for each value.
    void (*write)(ElementBase& element, const Variant& value) = nullptr;

    // Has the last word on what reads. The value is what the element holds, or the initial one.
    void (*read)(ElementBase& element, Variant& value) = nullptr;
    // The value that reads belongs to the element: a script's change of the value itself is written back.
    bool isBound = false;

    // The widget's side: its present value, and a new one for it. "tell" answers whether the widget took it;
    // if not, it is told again once it is complete. Without "tell" the widget has no interest in it.
    Variant (*ask)(ElementBase& element, UIWidget& widget) = nullptr;
    bool (*tell)(ElementBase& element, UIWidget& widget, const Variant& value) = nullptr;

    // For a method.
    Variant (*call)(ElementBase& element, const BasicArray& arguments) = nullptr;
};

using PropertyTable = ComponentTable<PropertyRow>;

// Values to accept, converted.
inline Variant asBoolean(ElementBase&, const Variant& value)
{
    return value.toBoolean();
}
inline Variant asText(ElementBase&, const Variant& value)
{
    return value.toString();
}
// Error 41 for anything but a whole number from 0.
Variant asUnsigned(ElementBase&, const Variant& value);

// The widget's operations that take and give a truth, a number or a text.
template <auto Getter> Variant asking(ElementBase&, UIWidget& widget)
{
    return (widget.*Getter)();
}
template <class Value> Value widgetValue(const Variant& value)
{
    if constexpr (std::is_same_v<Value, bool>)
        return value.toBoolean();
    else if constexpr (std::is_same_v<Value, String>)
        return value.toString();
    else
        return static_cast<Value>(value.toNumber());
}
template <auto Setter> bool telling(ElementBase&, UIWidget& widget, const Variant& value)
{
    (widget.*Setter)(widgetValue<decltype(Plexa::parameterOf(Setter))>(value));
    return true;
}

}
