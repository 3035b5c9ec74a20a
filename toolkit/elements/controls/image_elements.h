#pragma once

#include "toolkit/elements/element_base.h"

// The elements with a picture and a title beside it.
namespace Vantix {

class IconButtonElement : public TElement<IconButtonElement>
{
public:
    static const ElementClass kClass;
    using TElement::TElement;

    void applyArguments(const BasicArray& arguments) override;
    // With "toggle" it has a value.
    void applyCreationProperties() override;
};

class ImageElement : public TElement<ImageElement>
{
public:
    static const ElementClass kClass;
    using TElement::TElement;

    void applyArguments(const BasicArray& arguments) override;
};

}
