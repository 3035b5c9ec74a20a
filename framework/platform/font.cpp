/*
 * Describes fonts as LOGFONTW records and has GDI make them. A CFont points to a Face, shared
 * among copies, which holds the description and the GDI font made from it. Setters copy the
 * description, change the copy and pass it to setDescription, which gives this CFont a new Face
 * and leaves the other copies alone. Only prepareDoubleSize changes a Face in place, so its result
 * is seen by all that share it.
 */
#include "framework/platform/font.h"

#include "framework/core/errors/exception.h"
#include "framework/core/text/localize.h"
#include "framework/platform/gdi_handle.h"
#include "standins/windows/device_context.h"

namespace Zalmo {

namespace {

LOGFONTW descriptionOf(HFONT font)
{
    LOGFONTW description {};
    OSThrowLastZero(GetObjectW(font, sizeof(description), &description));
    return description;
}

void describeFace(LOGFONTW& description, const CStr& name)
{
    const std::u16string text = CStr(name).localize().wstring();
    // At most LF_FACESIZE - 1 units are copied, which leaves room for the zero that copy() does
    // not write.
    const std::size_t length = text.copy(description.lfFaceName, LF_FACESIZE - 1);
    description.lfFaceName[length] = 0;
}

void describeStyle(LOGFONTW& description, uint32_t style)
{
    description.lfWeight = style & CFont::kBold ? FW_BOLD : FW_NORMAL;
    description.lfItalic = (style & CFont::kItalic) != 0;
    description.lfUnderline = (style & CFont::kUnderline) != 0;
    description.lfStrikeOut = (style & CFont::kStrikeout) != 0;
}

LOGFONTW describe(const CStr& name, int32_t size, uint32_t style)
{
    LOGFONTW description {};
    // A negative height asks GDI for the height of the characters, a positive one for that of the
    // whole line. Size 12 is stored as -12, and getSize turns the sign back.
    description.lfHeight = -size;
    description.lfCharSet = getSystemFontCharset();
    description.lfOutPrecision = OUT_TT_PRECIS;
    description.lfClipPrecision = CLIP_DEFAULT_PRECIS;
    description.lfQuality = DRAFT_QUALITY;
    describeStyle(description, style);
    describeFace(description, name);
    return description;
}

}

// Owns its GDI fonts: they are deleted when the last CFont that shares the Face lets go. A handle
// from getGdiFont must not be used after that.
struct CFont::Face
{
    LOGFONTW description;
    GdiHandle font;
    GdiHandle doubleSize = nullptr;
};

std::shared_ptr<CFont::Face> CFont::systemFace()
{
    // Made at the first call and then kept, so default fonts share one Face and can compare equal.
    static const std::shared_ptr<Face> face = [] {
        const HFONT font = GetStockObject(SYSTEM_FONT);
        return std::shared_ptr<Face>(new Face { descriptionOf(font), GdiHandle(font) });
    }();
    return face;
}

CFont::CFont(
    const CStr& name, int32_t size, uint32_t style, BackMode backMode, CColor textColor, CColor backColor)
    : m_face(systemFace())
    , m_textColor(textColor)
    , m_backColor(backColor)
    , m_backMode(backMode)
{
    // The system's Face is already in place, so a font that cannot be made leaves a usable one
    // behind.
    setFont(name, size, style);
}

CFont::CFont(HFONT font, BackMode backMode)
    : CFont(backMode)
{
    // A new font is made from the description, so the Face never owns the caller's handle. Null
    // keeps the system font.
    if (font)
        *this = CFont(descriptionOf(font), backMode);
}

CFont::CFont(const LOGFONTW& description, BackMode backMode)
    : m_backMode(backMode)
{
    // The Face starts out null here, so a failure to make the font shows and is thrown, with no
    // fallback to the system font.
    setDescription(description);
    OSThrowNull(m_face.get());
}

CFont::CFont(const CFont& font, int32_t size, uint32_t style, BackMode backMode)
    : CFont(font)
{
    setSizeStyleMode(size, style, backMode);
}

int32_t CFont::getSize() const
{
    return -m_face->description.lfHeight;
}

uint32_t CFont::getStyle() const
{
    const LOGFONTW& description = m_face->description;
    // Weights from FW_BOLD up count as bold and all lighter ones as plain, so the exact weight is
    // lost.
    return (description.lfWeight >= FW_BOLD ? kBold : kPlain) | (description.lfItalic ? kItalic : kPlain)
        | (description.lfUnderline ? kUnderline : kPlain) | (description.lfStrikeOut ? kStrikeout : kPlain);
}

CStr CFont::getFaceName() const
{
    return m_face->description.lfFaceName;
}

CStr CFont::getDescription() const
{
    std::string code = "BIUK....";
    // A letter's place in the text is the number of its style bit, and letters of unset bits
    // become dots. Style 5, bold and underline, gives "B.U.....".
    for (int bit = 0; bit < 4; ++bit)
        if (!(getStyle() >> bit & 1))
            code[bit] = '.';
    CStr text = CStr("$$$/Zalmo/Font/Description=^0 (^1, ^2)").localize();
    // The face name goes in last, so that a "^1" inside it is not taken for a placeholder.
    text.replaceArgument(2, code.c_str());
    text.replaceArgument(1, CStr::fromInteger(getSize()));
    text.replaceArgument(0, getFaceName());
    return text;
}

void CFont::setColors(CColor textColor, CColor backColor)
{
    m_textColor = textColor;
    m_backColor = backColor;
}

void CFont::setDescription(const LOGFONTW& description)
{
    // The handle is tested before the Face is replaced: if GDI fails, the old Face stays.
    if (GdiHandle font { CreateFontIndirectW(&description) })
        m_face.reset(new Face { description, std::move(font) });
}

void CFont::setFont(const CStr& name, int32_t size, uint32_t style)
{
    setDescription(describe(name, size, style));
}

void CFont::setFaceName(const CStr& name)
{
    LOGFONTW description = m_face->description;
    describeFace(description, name);
    setDescription(description);
}

void CFont::setSize(int32_t size)
{
    LOGFONTW description = m_face->description;
    description.lfHeight = -size;
    setDescription(description);
}

void CFont::setStyle(uint32_t style)
{
    LOGFONTW description = m_face->description;
    describeStyle(description, style);
    setDescription(description);
}

void CFont::setSizeStyleMode(int32_t size, uint32_t style, BackMode backMode)
{
    LOGFONTW description = m_face->description;
    description.lfHeight = -size;
    describeStyle(description, style);
    setDescription(description);
    // Set even when the new font could not be made.
    m_backMode = backMode;
}

HFONT CFont::getGdiFont() const
{
    return m_face->font.get();
}

HFONT CFont::getDoubleSizeGdiFont() const
{
    return m_face->doubleSize.get();
}

// Does nothing once the large font exists; after a failure the next call tries again. A setter
// that replaces the Face drops the large font with it, so this has to be called again then.
void CFont::prepareDoubleSize()
{
    if (m_face->doubleSize)
        return;
    const LOGFONTW description = describe(getFaceName(), 2 * getSize(), getStyle());
    m_face->doubleSize.reset(CreateFontIndirectW(&description));
}

// The font selected before is not handed back, so a caller who must restore it has to save it
// first. This CFont, or a copy that shares its Face, must live as long as its font is selected.
void CFont::selectInto(HDC context) const
{
    SelectObject(context, getGdiFont());
    SetTextColor(context, colorToCOLORREF(m_textColor));
    if (m_backMode == BackMode::Opaque)
        SetBkColor(context, colorToCOLORREF(m_backColor));
    SetBkMode(context, backModeToGdi(m_backMode));
}

HFONT copyFont(HFONT font)
{
    if (!font)
        return nullptr;
    const LOGFONTW description = descriptionOf(font);
    const HFONT copy = CreateFontIndirectW(&description);
    OSThrowNull(copy);
    return copy;
}

}
