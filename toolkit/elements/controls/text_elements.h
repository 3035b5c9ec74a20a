#pragma once

#include "toolkit/elements/element_base.h"

// The elements that show texts.
namespace Vantix {

class StaticTextElement : public TElement<StaticTextElement>
{
public:
    static const ElementClass kClass;
    using TElement::TElement;

    // "multiline" and "scrolling" become attributes.
    void applyCreationProperties() override;
};

class EditTextElement : public TElement<EditTextElement>
{
public:
    static const ElementClass kClass;
    using TElement::TElement;

    // Bits of the style word, from the creation properties of these names.
    enum EditStyle : uint32_t {
        kEnterKeySignalsOnChange = 0x10,
        kBorderless = 0x20,
        kMultiline = 0x40,
        kNoEcho = 0x80,
        kReadOnly = 0x100,
        kScrolling = 0x200,
        kWantReturn = 0x400,
    };
    void applyCreationProperties() override;
};

}
