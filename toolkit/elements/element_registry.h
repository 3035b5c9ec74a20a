#pragma once

#include "toolkit/engine_types.h"
#include "toolkit/runtime_error.h"
#include <memory>

namespace Vantix {

class ElementBase;
struct ElementClass;
class UIWidget;

// Makes the widget of a new element. The number is always 0.
using WidgetCreator = std::unique_ptr<UIWidget> (*)(ElementBase& element, int reserved);

// Which classes of elements there are, which types each container takes, who makes the widgets of a class,
// and who hears of new and destroyed elements. Emptied at the toolkit's exit.
class ElementRegistry
{
public:
    static ElementRegistry& get();

    // The engine makes objects of the class with the prototype from now on.
    void addClass(const String& className, ElementBase& prototype);
    // Error -33 when another class has the same interfaceID, or all have it: casts would take one for the
    // other.
    void requireOwnInterface(const ElementClass& elementClass) const;
    // Error 516 for a type that is there already.
    void requireNewType(const String& type, const String& container) const;
    // Error 2 for a class without a prototype, and 516 as above.
    void addType(const String& type, const String& className, const String& container,
        VxCore::Listener* listener = nullptr);
    // Error 2 for a type that is not there.
    void removeType(const String& type, const String& container);

    // A class name, or a type with its container: "Button", "ListBox:item", "*:button". Null when there is
    // none.
    ElementBase* find(const String& key) const;
    ElementBase* findType(const String& type, const String& container) const;
    VxCore::Listener* findListener(
        const String& type, const String& container, const String& className) const;

    // By class and theme; the theme is empty for the usual widgets. Both give the one before.
    WidgetCreator setWidgetCreator(const String& className, const String& theme, WidgetCreator creator);
    WidgetCreator findWidgetCreator(const String& className, const String& theme) const;

    // Removes the classes from the engine and invalidates the prototypes.
    void clear();

private:
    HashTable<Ref<ElementBase>> m_prototypes;
    HashTable<VxCore::Listener*> m_listeners;
    HashTable<WidgetCreator> m_widgetCreators;
};

}
