#pragma once

#include "toolkit/properties/element_properties.h"

// The values of controls: numbers between limits, truths, and how far a scroll bar goes.
namespace Vantix {

// "value", "minvalue" and "maxvalue". Writing one adjusts the other two, so that they always fit.
class ValueProperties : public UIElementProperties
{
public:
    ValueProperties();

protected:
    using UIElementProperties::UIElementProperties;
};

// Begins at 0, always.
class ProgressbarValueProperties : public ValueProperties
{
public:
    ProgressbarValueProperties();
};

class BoolValueProperties : public UIElementProperties
{
public:
    BoolValueProperties();

protected:
    using UIElementProperties::UIElementProperties;
};

// One of the buttons beside each other is on.
class RadioBtnBoolValueProperties : public BoolValueProperties
{
public:
    RadioBtnBoolValueProperties();
};

class ScrollingProperties : public UIElementProperties
{
public:
    ScrollingProperties();
};

}
