#pragma once

#include "toolkit/properties/element_properties.h"

namespace Vantix {

// The text that an element shows, and how it stands.
class TextProperties : public UIElementProperties
{
public:
    TextProperties();
};

// What the user has selected in a text. Writing it replaces that part, as typing does.
class TextSelectProperties : public UIElementProperties
{
public:
    TextSelectProperties();

    // The selection always comes from the widget.
    void initialize(ElementBase& element) override;
};

// For rows with a text, which may have a translation. The character after a "&" becomes the shortcut key of
// an element that has one.
Variant asLabel(ElementBase& element, const Variant& value);
// The widget's text with the line ends of scripts.
template <auto Getter> Variant askingLines(ElementBase&, UIWidget& widget)
{
    return (widget.*Getter)().convertLF(3);
}

}
