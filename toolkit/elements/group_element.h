#pragma once

#include "toolkit/elements/element_base.h"

namespace Vantix {

// The simplest container: all that it has are the members of its class.
class GroupElement : public TElement<GroupElement>
{
public:
    static const ElementClass kClass;
    using TElement::TElement;
};

}
