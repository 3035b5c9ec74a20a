#pragma once

#include "toolkit/elements/element_registry.h"
#include <span>

namespace Vantix {

// What an application may give the classes of elements that it defines.
enum ClassAttribute : uint32_t {
    kVnAttribute_IsContainer = 0x1,
    kVnAttribute_CanNotify = 0x2,
    kVnAttribute_HasText = 0x4,
    kVnAttribute_HasTextSelection = 0x8,
    kVnAttribute_HasNumericValue = 0x10,
    kVnAttribute_HasBoolValue = 0x20,
    kVnAttribute_CanAcceptFocus = 0x40,
};

// Sent to the listener of a type; the data is the element.
constexpr uint32_t kVnMsgCreateElement = 'VnCE';
constexpr uint32_t kVnMsgDestroyElement = 'VnDE';
using ElementMessage = VxCore::DataMessage<ElementBase*>;

// The face that elements show to the back end.
class UIElementInterface
{
public:
    using IDs = std::span<const uint32_t>;

    virtual ElementBase& getElement() = 0;
    virtual const HashTable<Variant>& getCreationProperties() const = 0;

    virtual int defineClass(const String& className, const String& type, uint32_t attributes,
        VxCore::Listener* listener, Error* error) = 0;
    virtual int registerTypeInScope(
        const String& type, const String& container, VxCore::Listener* listener, Error* error) = 0;
    virtual int registerType(const String& type, VxCore::Listener* listener, Error* error) = 0;
    virtual int unregisterType(const String& type, Error* error) = 0;
    virtual bool isTypeRegistered(const String& type, const String& container) const = 0;
    virtual ElementBase* findRegistered(const String& key) const = 0;

    // The widgets of the element's class, for a theme or, with the empty name, for all other themes. Both
    // give the creator that was there before.
    virtual WidgetCreator setClassValue(const String& theme, WidgetCreator creator) = 0;
    virtual WidgetCreator getClassValue(const String& theme) const = 0;

    // An empty list takes the marks away again.
    virtual void setReadOnlyProperties(IDs ids) = 0;
    virtual void setHiddenProperties(IDs ids) = 0;
    // From now on these are read from the widget.
    virtual void markPropertiesFromWidget(IDs ids) = 0;

    virtual int putProperty(uint32_t id, const Variant& value) = 0;
    virtual int setLocation(int x, int y) = 0;
    virtual int setSize(int width, int height) = 0;
    // The keyboard focus stays in this container.
    virtual int setFocusCycle() = 0;
    virtual int notifyWindowActivation(bool isActive) = 0;
    // "style" and "theme" only.
    virtual int setCreationProperty(const String& name, const Variant& value) = 0;

protected:
    ~UIElementInterface() = default;
};

}
