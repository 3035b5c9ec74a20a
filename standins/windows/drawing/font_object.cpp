/*
 * Creates font objects and finds their typefaces when first needed. The stock fonts and
 * CreateFontIndirectW both start from a LOGFONTW, which the object keeps and describe copies out
 * again.
 */
#include "standins/windows/drawing/font_object.h"
#include <algorithm>
#include <cstring>
#include <string_view>

namespace {

std::shared_ptr<FontObject> stockFont(std::u16string_view face, INT height, INT weight)
{
    LOGFONTW font = {};
    font.lfHeight = height;
    font.lfWeight = weight;
    font.lfCharSet = ANSI_CHARSET;
    // Copies no terminator. The zeroed structure supplies it, so the face must be shorter than the
    // array.
    std::ranges::copy(face, font.lfFaceName);
    return std::make_shared<FontObject>(font);
}

}

std::shared_ptr<FontObject> FontObject::system()
{
    return stockFont(u"System", 13, FW_BOLD);
}

std::shared_ptr<FontObject> FontObject::interface(INT height)
{
    return stockFont(u"MS Shell Dlg", height, FW_NORMAL);
}

Typeface& FontObject::typeface() const
{
    // Looked up again when the choice of real fonts has changed since.
    if (!m_typeface || m_isTypefaceReal != areFontsReal()) {
        m_typeface = findTypeface(m_description);
        m_isTypefaceReal = areFontsReal();
    }
    return *m_typeface;
}

INT FontObject::describe(INT size, void* out) const
{
    constexpr INT kSize = sizeof(LOGFONTW);
    if (!out)
        return kSize;
    // A short buffer gets only the beginning, and a negative size copies nothing.
    const INT copied = std::clamp(size, 0, kSize);
    std::memcpy(out, &m_description, copied);
    return copied;
}

HFONT CreateFontIndirectW(const LOGFONTW* description)
{
    if (!description)
        return refuse();
    LOGFONTW font = *description;
    // Ends a name that fills the whole array.
    font.lfFaceName[LF_FACESIZE - 1] = 0;
    return addGdiObject(std::make_shared<FontObject>(font));
}
