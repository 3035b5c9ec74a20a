/*
 * Turns kinds of colour, brush, pen and font into objects to draw with. Constant tables say what
 * each colour, brush and pen is made of; a brush or pen row often names a colour kind, which
 * getColor resolves for the current theme to a fixed value, a system colour or another row.
 * Brushes and pens are cached with the theme they were made for and made again when it differs.
 * Fonts take another path: makeFont builds one from a description and a fallback, adjustUIFont may
 * change it, and the result is kept whatever the theme.
 */
#include "framework/drawing/draw_tools.h"

#include "framework/core/process/process.h"
#include "framework/core/process/service.h"
#include "framework/core/text/localize.h"
#include "standins/windows/gdi_objects.h"
#include "standins/windows/monitor.h"

namespace Zalmo {

namespace {

// A colour, or where it comes from: one of the system's, or another one of the table.
constexpr uint32_t kFromSystem = 0x01000000;
// Both marks lie above the 24 bits of a plain colour, so no RGB value can be taken for a
// reference.
constexpr uint32_t kFromTable = 0x02000000;
// The index goes into the low byte, where getColor reads it back: COLOR_BTNFACE is 15, which gives
// 0x0100000F.
constexpr uint32_t system(INT which)
{
    return kFromSystem | static_cast<uint32_t>(which);
}
// getColor keeps only the low byte of the reference, so a kind above 255 could not be named this
// way.
constexpr uint32_t sameAs(ColorKind kind)
{
    return kFromTable | kind;
}

// By theme, from the lightest to the darkest; any other theme has the system's classic look.
struct ColorRow
{
    // One value for all five looks, as for kColor_Black or a colour that is taken from the system
    // in every theme.
    constexpr ColorRow(ColorKind kind, uint32_t color)
        : ColorRow(kind, color, color, color, color, color)
    {
    }
    // The order of the parameters is the order of the array: themes 0 to 3 take the first four,
    // and index 4 is the classic look.
    constexpr ColorRow(
        ColorKind kind, uint32_t lightest, uint32_t light, uint32_t dark, uint32_t darkest, uint32_t classic)
        : kind(kind)
        , colors { lightest, light, dark, darkest, classic }
    {
    }

    ColorKind kind;
    uint32_t colors[5];
};

// getColor finds a row by its position, kind - 1, so a new kind needs its row at the matching
// place. A chain of sameAs rows has to end in a real colour, since getColor follows it by calling
// itself; kColor_Frame ends at kColor_Divider after one step.
constexpr ColorRow kColors[] = {
    { kColor_Face, 0xF0F0F0, 0xB8B8B8, 0x535353, 0x323232, system(COLOR_BTNFACE) },
    { kColor_Field, 0xE8E8E8, 0xB0B0B0, 0x4D4D4D, 0x2B2B2B, system(COLOR_WINDOW) },
    { kColor_Workspace, system(COLOR_APPWORKSPACE) },
    { kColor_Black, 0x000000 },
    { kColor_DarkShadow, system(COLOR_3DDKSHADOW) },
    { kColor_Shadow, system(COLOR_BTNSHADOW) },
    { kColor_Light, 0xBFBFBF, 0x8F8F8F, 0x333333, 0x474747, system(COLOR_3DLIGHT) },
    { kColor_Highlight, system(COLOR_BTNHIGHLIGHT) },
    { kColor_Text, 0x545454, 0x383838, 0xD6D6D6, 0xADADAD, system(COLOR_BTNTEXT) },
    { kColor_SelectedText, system(COLOR_HIGHLIGHTTEXT) },
    { kColor_DisabledText, 0xA8A8A8, 0x808080, 0x878787, 0x737373, system(COLOR_GRAYTEXT) },
    { kColor_Selection, 0x1E76E3, 0x1473E6, 0x1473E7, 0x0F64D2, system(COLOR_HIGHLIGHT) },
    { kColor_PaleSelection, 0xB1CCEE, 0xB7D3EA, 0x3A7AB8, 0x2871AF, 0xFF0000 },
    { kColor_Frame, sameAs(kColor_Divider) },
    { kColor_DimFrame, sameAs(kColor_Shadow) },
    { kColor_FrontTabText, 0x4B4B4B, 0x424242, 0xF0F0F0, 0xE1E1E1, 0xFF0000 },
    { kColor_BackTabText, 0x4B4B4B, 0x424242, 0xA0A0A0, 0xE1E1E1, 0xFF0000 },
    { kColor_FrontDockText, sameAs(kColor_FrontTabText) },
    { kColor_BackDockText, sameAs(kColor_BackTabText) },
    { kColor_TabEdge, 0xCCCCCC, 0x949494, 0x383838, 0x212121, 0xFF0000 },
    { kColor_BackTab, 0xE3E3E3, 0xABABAB, 0x424242, 0x262626, 0xFF0000 },
    { kColor_FrontTab, 0xF0F0F0, 0xB8B8B8, 0x535353, 0x323232, 0xFF0000 },
    { kColor_Push, 0xADADAD, 0x878787, 0x7D7D7D, 0x7D7D7D, 0xFF0000 },
    { kColor_PushPressed, 0xADADAD, 0x878787, 0x7D7D7D, 0x7D7D7D, 0xFF0000 },
    { kColor_PushDefault, 0x4B4B4B, 0x4B4B4B, 0xE1E1E1, 0xE1E1E1, 0xFF0000 },
    { kColor_PushDefaultPressed, 0x4B4B4B, 0x4B4B4B, 0xE1E1E1, 0xE1E1E1, 0xFF0000 },
    { kColor_PushRollover, 0xE6E6E6, 0xADADAD, 0x9E9E9E, 0x3D3D3D, 0xFF0000 },
    { kColor_PushFocused, 0x1E76E3, 0x1473E6, 0x1473E7, 0x0F64D2, 0xFF0000 },
    { kColor_PushDisabled, 0xE0E0E0, 0xADADAD, 0x5E5E5E, 0x474747, 0xFF0000 },
    { kColor_ContentText, 0x292929, 0x0F0F0F, 0xF0F0F0, 0xE1E1E1, 0xFF0000 },
    { kColor_PushPressedText, 0xFAFAFA, 0xDCDCDC, 0x323232, 0x323232, 0xFF0000 },
    { kColor_Box, 0xFCFCFC, 0xD1D1D1, 0x454545, 0x323232, 0xFF0000 },
    { kColor_BoxOutline, 0xB1B1B1, 0x9D9D9D, 0x808080, 0x707070, 0xFF0000 },
    { kColor_BoxPressed, 0x303030, 0x404040, 0x383838, 0x242424, 0xFF0000 },
    { kColor_BoxPressedOutline, 0x303030, 0x404040, 0x727272, 0x666666, 0xFF0000 },
    { kColor_BoxDisabled, 0xF0F0F0, 0xB8B8B8, 0x4D4D4D, 0x323232, 0xFF0000 },
    { kColor_BoxDisabledOutline, 0xB5B5B5, 0x858585, 0x6F6F6F, 0x707070, 0xFF0000 },
    { kColor_BoxOn, 0x6C6C6C, 0x535353, 0xB3B3B3, 0xCCCCCC, 0xFF0000 },
    { kColor_BoxOnPressed, 0x303030, 0x404040, 0x878787, 0x707070, 0xFF0000 },
    { kColor_BoxOnDisabled, 0xB5B5B5, 0x858585, 0x707070, 0x707070, 0xFF0000 },
    { kColor_BoxMark, 0xFFFFFF, 0xFFFFFF, 0x3F3F3F, 0x323232, 0xFF0000 },
    { kColor_BoxFocused, 0x1E76E3, 0x1473E6, 0x1473E7, 0x0F64D2, 0xFF0000 },
    { kColor_Button, 0xFCFCFC, 0xD1D1D1, 0x454545, 0x292929, 0xFF0000 },
    { kColor_ButtonOutline, 0xCCCCCC, 0x949494, 0x666666, 0x474747, 0xFF0000 },
    { kColor_ButtonPressed, 0xBFBFBF, 0x808080, 0x363636, 0x1F1F1F, 0xFF0000 },
    { kColor_ButtonPressedOutline, 0xB3B3B3, 0x7A7A7A, 0x636363, 0x3E3E3E, 0xFF0000 },
    { kColor_ButtonDisabled, 0xFAFAFA, 0xBDBDBD, 0x4D4D4D, 0x292929, 0xFF0000 },
    { kColor_ButtonDisabledOutline, 0xE0E0E0, 0x9E9E9E, 0x5E5E5E, 0x474747, 0xFF0000 },
    { kColor_ButtonArrow, 0x787878, 0x616161, 0xCCCCCC, 0xCCCCCC, 0xFF0000 },
    { kColor_ButtonFocused, 0x1E76E3, 0x1473E6, 0x1473E7, 0x0F64D2, 0xFF0000 },
    { kColor_HoveredItem, 0xEEEEEE, 0xEEEEEE, 0xEEEEEE, 0xEEEEEE, 0xFF0000 },
    { kColor_SliderGroove, 0xCCCCCC, 0x8F8F8F, 0x757575, 0x575757, 0xFF0000 },
    { kColor_SliderThumb, 0xF0F0F0, 0xF0F0F0, 0xF0F0F0, 0xF0F0F0, 0xFF0000 },
    { kColor_SliderThumbRollover, 0xF0F0F0, 0xF0F0F0, 0xF0F0F0, 0xF0F0F0, 0xFF0000 },
    { kColor_SliderThumbPressed, 0xF0F0F0, 0xF0F0F0, 0xF0F0F0, 0xF0F0F0, 0xFF0000 },
    { kColor_SliderThumbOutline, 0xA4A4A4, 0xA4A4A4, 0x212121, 0x212121, 0xFF0000 },
    { kColor_Divider, 0xD9D9D9, 0x999999, 0x3E3E3E, 0x262626, 0xFF0000 },
    { kColor_StrongDivider, 0xADADAD, 0x808080, 0x7A7A7A, 0x666666, 0xFF0000 },
    { kColor_PaleDivider, 0xDEDEDE, 0xADADAD, 0x666666, 0x3E3E3E, 0xFF0000 },
    { kColor_Dial, 0x787878, 0x787878, 0xCCCCCC, 0xADADAD, 0xFF0000 },
    { kColor_ScrollTrack, 0xF2F2F2, 0xBABABA, 0x4A4A4A, 0x262626, 0xFF0000 },
    { kColor_EmptyScrollTrack, 0xF2F2F2, 0xBABABA, 0x505050, 0x2C2C2C, 0xFF0000 },
    { kColor_ScrollThumb, 0xCCCCCC, 0x949494, 0x696969, 0x3E3E3E, 0xFF0000 },
    { kColor_ScrollArrow, 0x787878, 0x787878, 0xCCCCCC, 0xA1A1A1, 0xFF0000 },
    { kColor_ScrollThumbPressed, 0xBFBFBF, 0xA1A1A1, 0x3B3B3B, 0x1A1A1A, 0xFF0000 },
};
// When the process wants more contrast.
constexpr ColorRow kAccentedLight { kColor_Light, 0xB3CBE7, 0x8AA3C1, 0x50667C, 0x314960,
    system(COLOR_3DLIGHT) };

// What a brush or a pen is made of.
struct ToolRow
{
    // The source decides how value is read: a ColorKind for Color, an RGB number for Fixed, and a
    // kind from the same table for SameAs. The other three do not use it.
    enum Source { Color, Fixed, Inverting, InvertingDots, Nothing, SameAs };
    uint32_t kind;
    Source source;
    uint32_t value = 0;
};

// Row kind - 1 belongs to the kind. Several kinds may name one colour: kBrush_BackTab,
// kBrush_BackDock and kBrush_EmptyDock all use kColor_BackTab, so a change to that colour shows in
// all three.
constexpr ToolRow kBrushes[] = {
    { kBrush_Black, ToolRow::Fixed, 0x000000 },
    { kBrush_White, ToolRow::Fixed, 0xFFFFFF },
    { kBrush_Inverting, ToolRow::Inverting },
    { kBrush_InvertingDots, ToolRow::InvertingDots },
    { kBrush_Face, ToolRow::Color, kColor_Face },
    { kBrush_Field, ToolRow::Color, kColor_Field },
    { kBrush_Workspace, ToolRow::Color, kColor_Workspace },
    { kBrush_Dark, ToolRow::Color, kColor_Black },
    { kBrush_DarkShadow, ToolRow::Color, kColor_DarkShadow },
    { kBrush_Shadow, ToolRow::Color, kColor_Shadow },
    { kBrush_Light, ToolRow::Color, kColor_Light },
    { kBrush_Highlight, ToolRow::Color, kColor_Highlight },
    { kBrush_Text, ToolRow::Color, kColor_Text },
    { kBrush_SelectedText, ToolRow::Color, kColor_SelectedText },
    { kBrush_DisabledText, ToolRow::Color, kColor_DisabledText },
    { kBrush_Selection, ToolRow::Color, kColor_Selection },
    { kBrush_FirstBitmap, ToolRow::Nothing },
    { kBrush_SecondBitmap, ToolRow::Nothing },
    { kBrush_Window, ToolRow::SameAs, kBrush_Face },
    { kBrush_WindowField, ToolRow::SameAs, kBrush_Field },
    { kBrush_WindowWorkspace, ToolRow::SameAs, kBrush_Workspace },
    { kBrush_Frame, ToolRow::Color, kColor_Frame },
    { kBrush_DimFrame, ToolRow::Color, kColor_DimFrame },
    { kBrush_FrontTab, ToolRow::Color, kColor_FrontTab },
    { kBrush_BackTab, ToolRow::Color, kColor_BackTab },
    { kBrush_FrontDock, ToolRow::Color, kColor_FrontTab },
    { kBrush_BackDock, ToolRow::Color, kColor_BackTab },
    { kBrush_TabEdge, ToolRow::Color, kColor_TabEdge },
    { kBrush_EmptyDock, ToolRow::Color, kColor_BackTab },
    { kBrush_FrontTabText, ToolRow::Color, kColor_FrontTabText },
    { kBrush_BackTabText, ToolRow::Color, kColor_BackTabText },
    { kBrush_FrontDockText, ToolRow::Color, kColor_FrontDockText },
    { kBrush_BackDockText, ToolRow::Color, kColor_BackDockText },
    { kBrush_Divider, ToolRow::Color, kColor_Divider },
};

// Read like the brushes, except that the value of a SameAs row is a pen kind here. The order
// differs from the brushes towards the end, so a brush number cannot stand for a pen.
constexpr ToolRow kPens[] = {
    { kPen_Black, ToolRow::Fixed, 0x000000 },
    { kPen_White, ToolRow::Fixed, 0xFFFFFF },
    { kPen_Inverting, ToolRow::Inverting },
    { kPen_InvertingDots, ToolRow::InvertingDots },
    { kPen_Face, ToolRow::Color, kColor_Face },
    { kPen_Field, ToolRow::Color, kColor_Field },
    { kPen_Workspace, ToolRow::Color, kColor_Workspace },
    { kPen_Dark, ToolRow::Color, kColor_Black },
    { kPen_DarkShadow, ToolRow::Color, kColor_DarkShadow },
    { kPen_Shadow, ToolRow::Color, kColor_Shadow },
    { kPen_Light, ToolRow::Color, kColor_Light },
    { kPen_Highlight, ToolRow::Color, kColor_Highlight },
    { kPen_Text, ToolRow::Color, kColor_Text },
    { kPen_SelectedText, ToolRow::Color, kColor_SelectedText },
    { kPen_DisabledText, ToolRow::Color, kColor_DisabledText },
    { kPen_Selection, ToolRow::Color, kColor_Selection },
    { kPen_FirstBitmap, ToolRow::Nothing },
    { kPen_SecondBitmap, ToolRow::Nothing },
    { kPen_Window, ToolRow::SameAs, kPen_Face },
    { kPen_WindowField, ToolRow::SameAs, kPen_Field },
    { kPen_WindowWorkspace, ToolRow::SameAs, kPen_Workspace },
    { kPen_Frame, ToolRow::Color, kColor_Frame },
    { kPen_DimFrame, ToolRow::Color, kColor_DimFrame },
    { kPen_TabEdge, ToolRow::Color, kColor_TabEdge },
    { kPen_DockEdge, ToolRow::SameAs, kPen_TabEdge },
    { kPen_TabHighlight, ToolRow::SameAs, kPen_Highlight },
    { kPen_TabShadow, ToolRow::SameAs, kPen_Shadow },
    { kPen_DockHighlight, ToolRow::SameAs, kPen_Highlight },
    { kPen_DockShadow, ToolRow::SameAs, kPen_Shadow },
};

// The lookups never compare the kind stored in a row with the one asked for. This check at build
// time is what ties position and kind together.
static_assert(isInOrder(kColors) && isInOrder(kBrushes) && isInOrder(kPens));

// The two keys go to fontFromDescription. The size here matters only for a fallback that makeFont
// builds from a face name; the stock font keeps its own size.
struct FontGroup
{
    const char* sizeKey;
    const char* nameKey;
    int32_t size;
};

// Each group has a plain, a bold, an italic and a bold italic font.
constexpr FontGroup kFontGroups[] = {
    { "$$$/private/Zalmo/Font/Win/UI/Size=<default>", "$$$/private/Zalmo/Font/Win/UI/Name=<default>", 11 },
    { "$$$/private/Zalmo/Font/Win/UILarge/Size=<default>",
        "$$$/private/Zalmo/Font/Win/UILarge/Name=<default>", 12 },
    { "$$$/private/Zalmo/Font/Win/UIMedium/Size=<default>",
        "$$$/private/Zalmo/Font/Win/UIMedium/Name=<default>", 11 },
    { "$$$/private/Zalmo/Font/Win/UISmall/Size=<default>",
        "$$$/private/Zalmo/Font/Win/UISmall/Name=<default>", 10 },
    { "$$$/private/Zalmo/Font/Win/UIMicro/Size=<default>",
        "$$$/private/Zalmo/Font/Win/UIMicro/Name=<default>", 9 },
};
// The order has to match the order of the font kinds within a group, because makeFont uses the
// remainder of the kind's offset as the index.
constexpr uint32_t kStyles[] = { CFont::kPlain, CFont::kBold, CFont::kItalic, CFont::kBold | CFont::kItalic };

// Expects a row that is resolved already: getBrush and getPen deal with SameAs before they come
// here. For Nothing the style stays as it was constructed.
PaintStyle styleOf(const ToolRow& row, const CDrawTools& tools)
{
    PaintStyle style;
    if (row.source == ToolRow::Color)
        style.color = tools.getColor(static_cast<ColorKind>(row.value));
    else if (row.source == ToolRow::Fixed)
        style.color = CColor(row.value);
    else if (row.source == ToolRow::Inverting || row.source == ToolRow::InvertingDots)
        style.mode = TransferMode::Xor;
    // The dots are the inverting style with a pattern added, so such a row passes through both
    // this test and the Xor branch above.
    if (row.source == ToolRow::InvertingDots)
        style.pattern = kCheckerboard;
    return style;
}

// Stock objects belong to the system, which does not require them to be deleted.
CFont stockFont(INT which)
{
    return CFont(static_cast<HFONT>(GetStockObject(which)));
}

// The system and application fonts are single and plain, each with a stock font as its fallback.
// The remaining kinds are worked out from their distance to kFont_UI.
CFont makeFont(FontKind kind)
{
    if (kind == kFont_System) {
        return fontFromDescription("$$$/private/Zalmo/Font/Win/System/Name=<default>",
            "$$$/private/Zalmo/Font/Win/System/Size=<default>", CFont::kPlain, stockFont(SYSTEM_FONT));
    }
    if (kind == kFont_Application) {
        return fontFromDescription("$$$/private/Zalmo/Font/Win/Application/Name=<default>",
            "$$$/private/Zalmo/Font/Win/Application/Size=<default>", CFont::kPlain,
            stockFont(DEFAULT_GUI_FONT));
    }

    // Quotient and remainder by four pick group and style. A kind six places after kFont_UI gives
    // group 1, the large font, and style 2, italic. A new group therefore needs all four kinds in
    // a row.
    const FontGroup& group = kFontGroups[(kind - kFont_UI) / std::size(kStyles)];
    const uint32_t style = kStyles[(kind - kFont_UI) % std::size(kStyles)];
    CFont fallback = stockFont(DEFAULT_GUI_FONT);
    // Starting with the micro kinds, or when there is a source for the interface font, the
    // fallback is built from the dialog face. Its size comes from the group, passed through
    // minimumFontSizeForLanguage, and it receives the style at once.
    if (kind >= kFont_UIMicro || getUIFontSource()) {
        CStr face;
        defaultDialogFontName(face);
        fallback = CFont(face, minimumFontSizeForLanguage(group.size), style);
    } else if (style != CFont::kPlain) {
        // The stock font is used as it is for the plain style; only the other three styles have to
        // be put on it.
        fallback.setStyle(style);
    }
    return fontFromDescription(group.nameKey, group.sizeKey, style, fallback);
}

}

CDrawTools* CDrawTools::instance(bool create)
{
    return CServiceT<CDrawTools>::get(create);
}

void CDrawTools::recreate()
{
    CServiceT<CDrawTools>::holder().recreate();
}

// The number serves two purposes: getColor picks a column by it, and getThemed compares it with
// the theme stored in an entry to see whether the tool is out of date.
int32_t CDrawTools::currentTheme()
{
    return CProcess::getCurrent()->getUIBrightness();
}

// Kinds count from 1, and the table is indexed without a check, so the caller has to pass a kind
// that has a row.
CColor CDrawTools::getColor(ColorKind kind) const
{
    // Only a contrast setting of exactly 1 brings in the accented row. Its classic column equals
    // that of the normal row, so the accent shows in themes 0 to 3 alone.
    const bool isAccented = kind == kColor_Light && CProcess::getCurrent()->getHighContrast() == 1;
    const ColorRow& row = isAccented ? kAccentedLight : kColors[kind - 1];
    const int32_t theme = currentTheme();
    // For kColor_Face, theme 2 gives 0x535353, while -1 or 4 falls to the last column and thus to
    // the system's button face.
    const uint32_t color = row.colors[theme >= 0 && theme <= 3 ? theme : 4];
    // GetSysColor returns a COLORREF, which has red in its lowest byte, so it cannot go straight
    // into CColor like the numbers of the table.
    if (color & kFromSystem)
        return colorFromCOLORREF(GetSysColor(static_cast<INT>(color & 0xFF)));
    // The other row is read for the same theme: kColor_Frame in theme 0 leads to kColor_Divider
    // and ends as 0xD9D9D9.
    return color & kFromTable ? getColor(static_cast<ColorKind>(color & 0xFF)) : CColor(color);
}

// A SameAs kind keeps a copy of its own. The inner call first brings the other entry up to the
// current theme, so the copy cannot start out stale. It fills a different element of a fixed
// array, which leaves the outer entry where it is.
const CBrush& CDrawTools::getBrush(BrushKind kind)
{
    return getThemed(m_brushes, kind, [&] {
        const ToolRow& row = kBrushes[kind - 1];
        return row.source == ToolRow::SameAs ? getBrush(static_cast<BrushKind>(row.value))
                                             : CBrush(styleOf(row, *this));
    });
}

// Works like getBrush, with every pen made from a row being 1 wide. kPen_DockEdge, for example,
// copies kPen_TabEdge, which in theme 1 has the colour 0x949494.
const CPen& CDrawTools::getPen(PenKind kind)
{
    return getThemed(m_pens, kind, [&] {
        const ToolRow& row = kPens[kind - 1];
        return row.source == ToolRow::SameAs ? getPen(static_cast<PenKind>(row.value))
                                             : CPen(styleOf(row, *this), 1);
    });
}

// Fonts are indexed by the kind itself, not by kind - 1, which is why their array has one element
// more than the highest kind. A kind beyond it makes at() throw.
const CFont& CDrawTools::getFont(FontKind kind)
{
    std::optional<CFont>& font = m_fonts.at(kind);
    if (!font) {
        // The font is finished in a local first. If making or adjusting it throws, the entry stays
        // empty and the next call tries again.
        CFont fresh = makeFont(kind);
        adjustUIFont(kind, fresh);
        font = std::move(fresh);
    }
    return *font;
}

// Takes a plain number, so the range is tested before the cast: 0, a negative number or one above
// the last micro kind gives the system font instead of an exception from at().
const CFont& getFontByKind(int32_t number)
{
    const bool isKnown = number > 0 && number <= static_cast<int32_t>(kFont_UIMicroBoldItalic);
    return CDrawTools::instance(true)->getFont(isKnown ? static_cast<FontKind>(number) : kFont_System);
}

}
