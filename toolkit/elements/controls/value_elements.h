#pragma once

#include "toolkit/elements/element_base.h"

// The elements that show a number between limits.
namespace Vantix {

class ProgressbarElement : public TElement<ProgressbarElement>
{
public:
    static const ElementClass kClass;
    using TElement::TElement;

    void applyArguments(const BasicArray& arguments) override;
};

class SliderElement : public TElement<SliderElement>
{
public:
    static const ElementClass kClass;
    using TElement::TElement;

    void applyArguments(const BasicArray& arguments) override;
};

class ScrollbarElement : public TElement<ScrollbarElement>
{
public:
    static const ElementClass kClass;
    using TElement::TElement;

    void applyArguments(const BasicArray& arguments) override;
};

}
