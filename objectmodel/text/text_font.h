#pragma once

#include "objectmodel/binding/element_proxy.h"

// A font of the editor, by its place in the font list. When the list has been read anew, the object stands
// for the font that is there then.
class CLxTextFont : public TElementProxy<CLxTextFont, uint32_t>
{
public:
    static constexpr ClassNumber kClassNumber = 25012;
    static constexpr FourCharID classID = 'cFnt';

    explicit CLxTextFont(uint32_t index);

    uint32_t getIndex() const { return m_key; }
    // As the font list calls it: "fontName". Error 1302 when there are fewer fonts by now.
    VxCore::String readEntry(const char* kind) const;
};
