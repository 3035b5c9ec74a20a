#pragma once

#include "toolkit/elements/element_base.h"

namespace Vantix {

// Classes of the application live as long as their elements, which therefore hold them before all else.
struct ElementClassHolder
{
    std::shared_ptr<const ElementClass> elementClass;
};

// An element that a script draws, or one whose class the application defines. Its attributes say what it can
// do; for the class "Custom" they follow from the type.
class CustomElement : private ElementClassHolder, public ElementBase
{
public:
    static const ElementClass kClass;

    explicit CustomElement(WidgetCreator creator);
    CustomElement(const ElementClassHolder& holder, const String& type, ElementBase* parent);

    // Makes a class for the application, whose type all containers take. Error 516 for a known type.
    static void defineClass(
        const String& className, const String& type, uint32_t attributes, VxCore::Listener* listener);
    // Makes the widgets of the classes that are defined from now on.
    static void setWidgetCreator(WidgetCreator creator);

    Ref<ElementBase> newInstance(
        ElementBase& parent, const String& type, const BasicArray& arguments) override;
    void typeChanged(const String& type) override;

private:
    std::vector<UIElementProperties*> m_abilities;
};

}
