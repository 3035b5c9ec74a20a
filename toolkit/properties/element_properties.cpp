#include "toolkit/properties/element_properties.h"

#include "toolkit/elements/element_base.h"
#include "toolkit/peers/ui_widget.h"
#include "toolkit/runtime_error.h"
#include <algorithm>
#include <cmath>
#include <limits>

namespace Vantix {

Variant asUnsigned(ElementBase&, const Variant& value)
{
    const double number = value.toNumber();
    if (number >= 0 && number <= std::numeric_limits<int32_t>::max() && number == std::trunc(number))
        return number;
    throw RuntimeError(VxCore::kOutOfRange, value);
}

UIElementProperties::UIElementProperties(const PropertyTable& table)
    : m_table(table)
{
    setPropertyManager(&table.members());
}

void UIElementProperties::initialize(ElementBase&) { }

void UIElementProperties::setDefaultValue(uint32_t id, const Variant& value)
{
    auto known =
        std::find_if(m_defaults.begin(), m_defaults.end(), [id](auto& each) { return each.first == id; });
    if (known == m_defaults.end())
        m_defaults.emplace_back(id, value);
    else
        known->second = value;
}

// Access by the engine.

int UIElementProperties::get(LiveObject& object, uint32_t id, Variant& value, Error* error)
{
    const PropertyRow* row = m_table.find(id);
    if (!row)
        return setError(object, VxCore::kUnknownMember, id, error);
    return Plexa::answerMember(*this, object, id, error, [&] {
        ElementBase& element = requireElement(object);
        value = element.getPropertyValue(id);
        if (value.isUndefined()) {
            auto known = std::find_if(
                m_defaults.begin(), m_defaults.end(), [id](auto& each) { return each.first == id; });
            value = known == m_defaults.end() ? row->initial.get() : known->second;
        }
        if (row->read)
            row->read(element, value);
        LiveObject* part = row->isBound ? value.getLiveObject() : nullptr;
        // The element holds the value, so the value must not hold the element.
        if (part)
            part->setAutostore(&element, id, LiveObject::ParentHold::Weak);
    });
}

int UIElementProperties::put(LiveObject& object, uint32_t id, const Variant& value, Error* error)
{
    const PropertyRow* row = m_table.find(id);
    if (!row || (!row->write && !row->accept))
        return LiveComponent::put(object, id, value, error);
    return Plexa::answerMember(*this, object, id, error, [&] {
        ElementBase& element = requireElement(object);
        if (row->write)
            row->write(element, value);
        else
            store(element, id, row->accept(element, value));
    });
}

int UIElementProperties::call(
    LiveObject& object, uint32_t id, const BasicArray& arguments, Variant& result, Error* error)
{
    const PropertyRow* row = m_table.find(id);
    if (!row || !row->call)
        return setError(object, VxCore::kUnknownMethod, id, error);
    const int code = Plexa::answerMember(
        *this, object, id, error, [&] { result = row->call(requireElement(object), arguments); });
    // A script that has failed in here: with its code the engine would take the method for missing, and ask
    // the next component.
    const bool looksMissing = code == VxCore::kUnknownMember || code == VxCore::kUnknownMethod;
    return looksMissing ? int { VxCore::kFailed } : code;
}

void UIElementProperties::store(ElementBase& element, uint32_t id, const Variant& value)
{
    const PropertyStore::Entry previous = element.m_store.getEntry(id);
    if (!element.storePropertyValue(id, value, ElementBase::From::Script))
        return;
    try {
        element.sendToView(*this, id, value);
    } catch (...) {
        // The next widget would refuse it as well, and with it the whole window.
        element.m_store.restore(previous);
        throw;
    }
}

// The widget.

void UIElementProperties::getViewProperty(ElementBase& element, uint32_t id, Variant& value)
{
    const PropertyRow* row = m_table.find(id);
    UIWidget* widget = element.getValidWidget();
    if (row && row->ask && widget)
        value = row->ask(element, *widget);
}

bool UIElementProperties::setViewProperty(ElementBase& element, uint32_t id, const Variant& value)
{
    const PropertyRow* row = m_table.find(id);
    UIWidget* widget = element.getValidWidget();
    if (!widget)
        return false;
    return !row || !row->tell || row->tell(element, *widget, value);
}

}
