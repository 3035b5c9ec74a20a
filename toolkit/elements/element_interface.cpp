// What the back end asks of elements.
#include "toolkit/elements/element_interface.h"

#include "toolkit/elements/controls/custom_element.h"
#include "toolkit/layout/geometry_values.h"
#include "toolkit/runtime_error.h"

namespace Vantix {

namespace {

// Windows are made at the top, without a container.
const char* usualScope(const ElementBase& element)
{
    return element.getClassName() == "Window" ? "" : "*";
}

struct AttributeMeaning
{
    ClassAttribute given;
    uint32_t attributes;
};
constexpr AttributeMeaning kMeanings[] = {
    { kVnAttribute_IsContainer, kIsContainer | kHasBackgroundColors },
    { kVnAttribute_CanNotify, kIsControl },
    { kVnAttribute_HasText, kHasText },
    { kVnAttribute_HasTextSelection, kHasTextSelection },
    { kVnAttribute_HasNumericValue, kHasNumericValue },
    { kVnAttribute_HasBoolValue, kHasBooleanValue },
    { kVnAttribute_CanAcceptFocus, kTakesFocus },
};

}

int ElementBase::defineClass(const String& className, const String& type, uint32_t attributes,
    VxCore::Listener* listener, Error* error)
{
    uint32_t word = kHasGraphics;
    for (const AttributeMeaning& meaning : kMeanings)
        if (attributes & meaning.given)
            word |= meaning.attributes;
    return answerCode(error, [&] { CustomElement::defineClass(className, type, word, listener); });
}

int ElementBase::registerTypeInScope(
    const String& type, const String& container, VxCore::Listener* listener, Error* error)
{
    return answerCode(
        error, [&] { ElementRegistry::get().addType(type, getClassName(), container, listener); });
}

int ElementBase::registerType(const String& type, VxCore::Listener* listener, Error* error)
{
    return registerTypeInScope(type, usualScope(*this), listener, error);
}

int ElementBase::unregisterType(const String& type, Error* error)
{
    return answerCode(error, [&] { ElementRegistry::get().removeType(type, usualScope(*this)); });
}

bool ElementBase::isTypeRegistered(const String& type, const String& container) const
{
    return ElementRegistry::get().findType(type, container);
}

ElementBase* ElementBase::findRegistered(const String& key) const
{
    return ElementRegistry::get().find(key);
}

WidgetCreator ElementBase::setClassValue(const String& theme, WidgetCreator creator)
{
    return ElementRegistry::get().setWidgetCreator(getClassName(), theme, creator);
}

WidgetCreator ElementBase::getClassValue(const String& theme) const
{
    return ElementRegistry::get().findWidgetCreator(getClassName(), theme);
}

namespace {

void addOrClear(std::vector<uint32_t>& marked, std::span<const uint32_t> ids)
{
    if (ids.empty())
        marked.clear();
    marked.insert(marked.end(), ids.begin(), ids.end());
}

}

void ElementBase::setReadOnlyProperties(IDs ids)
{
    addOrClear(m_readOnlyIDs, ids);
}

void ElementBase::setHiddenProperties(IDs ids)
{
    addOrClear(m_hiddenIDs, ids);
}

int ElementBase::putProperty(uint32_t id, const Variant& value)
{
    return put(id, value, nullptr);
}

int ElementBase::setLocation(int x, int y)
{
    return put(kVnProperty_Location, newObject<Point>(Place { x, y }), nullptr);
}

int ElementBase::setSize(int width, int height)
{
    return put(kVnProperty_Size, newObject<Dimension>(Size { width, height }), nullptr);
}

int ElementBase::setFocusCycle()
{
    if (!isContainer())
        return VxCore::kNotPossibleHere;
    setAttributes(getAttributes() | kCyclesFocus);
    return VxCore::kDone;
}

void ElementBase::activationChanged(bool)
{
    throw RuntimeError(kUnknownType, getElementType());
}

void ElementBase::modalDepthChanged(int) { }

int ElementBase::notifyWindowActivation(bool isActive)
{
    return answerCode(nullptr, [&] { activationChanged(isActive); });
}

int ElementBase::setCreationProperty(const String& name, const Variant& value)
{
    if (name != "style" && name != "theme")
        return VxCore::kUnknownMember;
    m_creationProperties[name] = value;
    addStyle(name == "style" ? kHasCreationStyle : kHasCreationTheme);
    return VxCore::kDone;
}

}
