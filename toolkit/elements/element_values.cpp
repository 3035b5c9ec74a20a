// The values that elements hold, and the way between them and the widgets.
#include "toolkit/elements/children_array.h"
#include "toolkit/elements/element_base.h"
#include "toolkit/elements/element_log.h"
#include "toolkit/layout/geometry_values.h"
#include "toolkit/peers/ui_widget.h"
#include "toolkit/properties/childname_properties.h"

namespace Vantix {

namespace {

// The members whose value is made when it is read.
struct ComputedValue
{
    uint32_t id;
    Variant (*read)(ElementBase& element);
    bool isAlwaysThere = true;
};

Variant readBounds(ElementBase& element)
{
    const Variant location = element.getPropertyValue(kVnProperty_Location);
    const Variant size = element.getPropertyValue(kVnProperty_Size);
    const Point* place = valueAs<Point>(location);
    const Dimension* extent = valueAs<Dimension>(size);
    if (!place || !extent)
        return {};
    const auto [x, y] = place->getXY();
    return newObject<Bounds>(
        x, y, clamped(int64_t { x } + extent->width()), clamped(int64_t { y } + extent->height()));
}

constexpr ComputedValue kComputed[] = {
    { kVnProperty_Parent, [](ElementBase& element) { return Variant(element.getParent()); } },
    { kVnProperty_Window, [](ElementBase& element) { return Variant(element.getWindow()); } },
    { kVnProperty_Children, [](ElementBase& element) { return Variant(newObject<ChildrenArray>(element)); } },
    { kVnProperty_Name, [](ElementBase& element) { return Variant(element.getName()); } },
    { kVnProperty_Type, [](ElementBase& element) { return Variant(element.getElementType()); }, false },
    { kVnProperty_Bounds, readBounds, false },
    { kVnProperty_WindowBounds,
        [](ElementBase& element) { return Variant(newObject<Bounds>(element.getWindowBounds())); } },
};

const ComputedValue* findComputed(uint32_t id)
{
    const auto* found =
        std::find_if(std::begin(kComputed), std::end(kComputed), [id](auto& each) { return each.id == id; });
    return found == std::end(kComputed) ? nullptr : found;
}

}

Variant ElementBase::getPropertyValue(uint32_t id)
{
    if (const ComputedValue* computed = findComputed(id))
        return computed->read(*this);
    if (!isValueStored(id))
        return getViewProperty(id);
    const Variant* value = m_store.find(id);
    return value ? *value : Variant();
}

bool ElementBase::hasPropertyValue(uint32_t id) const
{
    const ComputedValue* computed = findComputed(id);
    if (id == kVnProperty_Graphics || (computed && computed->isAlwaysThere))
        return true;
    if (id == kVnProperty_Type)
        return m_store.find(id) || hasValidWidget();
    if (id == kVnProperty_Bounds)
        return m_store.find(kVnProperty_Location) && m_store.find(kVnProperty_Size);
    return m_store.find(id);
}

bool ElementBase::storePropertyValue(uint32_t id, const Variant& value, From from, bool* hasChanged)
{
    const bool compares = !m_store.has(id, PropertyStore::LivesInWidget);
    const Variant previous = compares && isValueStored(id) ? getPropertyValue(id) : Variant();
    const bool isNew = !(value == previous);
    if (hasChanged)
        *hasChanged = isNew;
    if (!isNew)
        return false;

    if (id == kVnProperty_Name) {
        m_name = value.toString();
        if (m_parent)
            m_parent->addNamedChild(m_name, *this);
    } else {
        m_store.put(id, value);
    }
    if (id == kVnProperty_Type) {
        m_type = value.toString();
        typeChanged(m_type);
        from = From::Widget;
    }
    logPropertyChange(*this, id, value);
    if (compares)
        setValueStored(id, true);
    if (from == From::Script) {
        m_store.set(id, PropertyStore::Restored, false);
        m_store.set(id, PropertyStore::WorkedOut, false);
        setViewInSync(id, false);
    }
    return from == From::Script;
}

void ElementBase::storeProperty(uint32_t id, const Variant& value)
{
    if (UIElementProperties* owner = ownerOf(id))
        owner->store(*this, id, value);
    else
        storePropertyValue(id, value, From::Widget);
}

Variant ElementBase::getInheritedValue(uint32_t id, const Variant& defaultValue)
{
    for (ElementBase* parent = getParent(); parent; parent = parent->getParent()) {
        const Variant value = parent->readProperty(id);
        if (!value.isUndefined() && !(value == defaultValue))
            return value;
    }
    return {};
}

// From the widget.

Variant ElementBase::getViewProperty(uint32_t id)
{
    Variant value;
    if (UIElementProperties* owner = ownerOf(id))
        owner->getViewProperty(*this, id, value);
    return value;
}

void ElementBase::refreshPropertyFromWidget(uint32_t id)
{
    updatePropertyFromWidget(id);
}

bool ElementBase::updatePropertyFromWidget(uint32_t id)
{
    // What the script has written and the widget has not seen is newer.
    if (!isViewInSync(id))
        return false;
    const Variant value = getViewProperty(id);
    if (value.isUndefined())
        return false;
    bool hasChanged = false;
    storePropertyValue(id, value, From::Widget, &hasChanged);
    return hasChanged;
}

void ElementBase::markUnsetPropertiesFromWidget()
{
    for (uint32_t id : listProperties())
        if (id != kVnProperty_Bounds && !hasPropertyValue(id))
            setValueStored(id, false);
}

void ElementBase::markPropertiesFromWidget(IDs ids)
{
    for (uint32_t id : ids) {
        m_store.set(id, PropertyStore::Stale);
        m_store.set(id, PropertyStore::LivesInWidget);
    }
}

// To the widget.

void ElementBase::sendToView(UIElementProperties& owner, uint32_t id, const Variant& value)
{
    // What the widget reports while it takes the value counts.
    setViewInSync(id, true);
    try {
        if (!owner.setViewProperty(*this, id, value))
            setViewInSync(id, false);
    } catch (...) {
        setViewInSync(id, false);
        throw;
    }
}

void ElementBase::resendPropertyToView(uint32_t id)
{
    UIElementProperties* owner = ownerOf(id);
    const Variant value = owner && isViewInSync(id) ? getPropertyValue(id) : Variant();
    if (!value.isUndefined())
        sendToView(*owner, id, value);
}

void ElementBase::pushPropertiesToWidget(Push push)
{
    for (uint32_t id : listProperties()) {
        const bool isWanted = !isViewInSync(id) || (push == Push::All && hasPropertyValue(id));
        UIElementProperties* owner = isWanted ? ownerOf(id) : nullptr;
        if (!owner)
            continue;
        try {
            sendToView(*owner, id, getPropertyValue(id));
        } catch (const Error&) {
            // Written when there was no widget. The next one would refuse it too, and with it the window.
            forgetProperty(id);
            throw;
        }
    }
}

// All that scripts can write; a window's frame belongs to it although it is a part of its bounds.
std::vector<uint32_t> ElementBase::listProperties()
{
    constexpr uint32_t kFrameBounds = 'fbnd';
    std::vector<uint32_t> ids;
    enumerate(ids, VxCore::kListReadWrite | VxCore::kNamingMask);
    if (has(kIsWindow) && std::find(ids.begin(), ids.end(), kFrameBounds) == ids.end())
        ids.push_back(kFrameBounds);
    return ids;
}

}
