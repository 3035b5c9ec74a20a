#pragma once

#include "toolkit/elements/element_base.h"

// A control with a text, a level and a method, such as an application might define.
class SampleControl : public Vantix::TElement<SampleControl>
{
public:
    static const Vantix::ElementClass kClass;
    using TElement::TElement;
};
