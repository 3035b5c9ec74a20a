#pragma once

#include "toolkit/elements/element_base.h"

namespace Vantix {

// A list that shows the selected item, and all of them when it is clicked.
class DropDownListElement : public TElement<DropDownListElement>
{
public:
    static const ElementClass kClass;
    using TElement::TElement;

    // The bit of the style word for "items" among the creation properties.
    static constexpr uint32_t kHasCreationItems = 0x10;

    void applyArguments(const BasicArray& arguments) override;
    void applyCreationProperties() override;
    Size getPreferredSize() override;

    // One for each text; "-" makes a separator.
    void addItems(const BasicArray& texts);
};

}
