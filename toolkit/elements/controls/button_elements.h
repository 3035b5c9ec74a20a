#pragma once

#include "toolkit/elements/element_base.h"

// The elements that are clicked.
namespace Vantix {

class ButtonElement : public TElement<ButtonElement>
{
public:
    static const ElementClass kClass;
    using TElement::TElement;

    // The window's widget learns the new widget of its default or cancel button.
    void createWidget() override;
};

class CheckboxElement : public TElement<CheckboxElement>
{
public:
    static const ElementClass kClass;
    using TElement::TElement;
};

class RadioButtonElement : public TElement<RadioButtonElement>
{
public:
    static const ElementClass kClass;
    using TElement::TElement;
};

}
