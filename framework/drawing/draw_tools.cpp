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
constexpr uint32_t kFromTable = 0x02000000;
constexpr uint32_t system(INT which)
{
    return kFromSystem | static_cast<uint32_t>(which);
}
constexpr uint32_t sameAs(uint32_t number)
{
    return kFromTable | number;
}

// By theme, from the lightest to the darkest; any other theme has the system's classic look.
struct ColorRow
{
    constexpr ColorRow(uint32_t color)
        : ColorRow(color, color, color, color, color)
    {
    }
    constexpr ColorRow(uint32_t lightest, uint32_t light, uint32_t dark, uint32_t darkest, uint32_t classic)
        : colors { lightest, light, dark, darkest, classic }
    {
    }

    uint32_t colors[5];
};

constexpr ColorRow kColors[CDrawTools::kColorCount] = {
    { 0xF0F0F0, 0xB8B8B8, 0x535353, 0x323232, system(COLOR_BTNFACE) }, // 1
    { 0xE8E8E8, 0xB0B0B0, 0x4D4D4D, 0x2B2B2B, system(COLOR_WINDOW) }, // 2
    { system(COLOR_APPWORKSPACE) }, // 3
    { 0x000000 }, // 4
    { system(COLOR_3DDKSHADOW) }, // 5
    { system(COLOR_BTNSHADOW) }, // 6
    { 0xBFBFBF, 0x8F8F8F, 0x333333, 0x474747, system(COLOR_3DLIGHT) }, // 7
    { system(COLOR_BTNHIGHLIGHT) }, // 8
    { 0x545454, 0x383838, 0xD6D6D6, 0xADADAD, system(COLOR_BTNTEXT) }, // 9
    { system(COLOR_HIGHLIGHTTEXT) }, // 10
    { 0xA8A8A8, 0x808080, 0x878787, 0x737373, system(COLOR_GRAYTEXT) }, // 11
    { 0x1E76E3, 0x1473E6, 0x1473E7, 0x0F64D2, system(COLOR_HIGHLIGHT) }, // 12
    { 0xB1CCEE, 0xB7D3EA, 0x3A7AB8, 0x2871AF, 0xFF0000 }, // 13
    { sameAs(57) }, // 14
    { sameAs(6) }, // 15
    { 0x4B4B4B, 0x424242, 0xF0F0F0, 0xE1E1E1, 0xFF0000 }, // 16
    { 0x4B4B4B, 0x424242, 0xA0A0A0, 0xE1E1E1, 0xFF0000 }, // 17
    { sameAs(16) }, // 18
    { sameAs(17) }, // 19
    { 0xCCCCCC, 0x949494, 0x383838, 0x212121, 0xFF0000 }, // 20
    { 0xE3E3E3, 0xABABAB, 0x424242, 0x262626, 0xFF0000 }, // 21
    { 0xF0F0F0, 0xB8B8B8, 0x535353, 0x323232, 0xFF0000 }, // 22
    { 0xADADAD, 0x878787, 0x7D7D7D, 0x7D7D7D, 0xFF0000 }, // 23
    { 0xADADAD, 0x878787, 0x7D7D7D, 0x7D7D7D, 0xFF0000 }, // 24
    { 0x4B4B4B, 0x4B4B4B, 0xE1E1E1, 0xE1E1E1, 0xFF0000 }, // 25
    { 0x4B4B4B, 0x4B4B4B, 0xE1E1E1, 0xE1E1E1, 0xFF0000 }, // 26
    { 0xE6E6E6, 0xADADAD, 0x9E9E9E, 0x3D3D3D, 0xFF0000 }, // 27
    { 0x1E76E3, 0x1473E6, 0x1473E7, 0x0F64D2, 0xFF0000 }, // 28
    { 0xE0E0E0, 0xADADAD, 0x5E5E5E, 0x474747, 0xFF0000 }, // 29
    { 0x292929, 0x0F0F0F, 0xF0F0F0, 0xE1E1E1, 0xFF0000 }, // 30
    { 0xFAFAFA, 0xDCDCDC, 0x323232, 0x323232, 0xFF0000 }, // 31
    { 0xFCFCFC, 0xD1D1D1, 0x454545, 0x323232, 0xFF0000 }, // 32
    { 0xB1B1B1, 0x9D9D9D, 0x808080, 0x707070, 0xFF0000 }, // 33
    { 0x303030, 0x404040, 0x383838, 0x242424, 0xFF0000 }, // 34
    { 0x303030, 0x404040, 0x727272, 0x666666, 0xFF0000 }, // 35
    { 0xF0F0F0, 0xB8B8B8, 0x4D4D4D, 0x323232, 0xFF0000 }, // 36
    { 0xB5B5B5, 0x858585, 0x6F6F6F, 0x707070, 0xFF0000 }, // 37
    { 0x6C6C6C, 0x535353, 0xB3B3B3, 0xCCCCCC, 0xFF0000 }, // 38
    { 0x303030, 0x404040, 0x878787, 0x707070, 0xFF0000 }, // 39
    { 0xB5B5B5, 0x858585, 0x707070, 0x707070, 0xFF0000 }, // 40
    { 0xFFFFFF, 0xFFFFFF, 0x3F3F3F, 0x323232, 0xFF0000 }, // 41
    { 0x1E76E3, 0x1473E6, 0x1473E7, 0x0F64D2, 0xFF0000 }, // 42
    { 0xFCFCFC, 0xD1D1D1, 0x454545, 0x292929, 0xFF0000 }, // 43
    { 0xCCCCCC, 0x949494, 0x666666, 0x474747, 0xFF0000 }, // 44
    { 0xBFBFBF, 0x808080, 0x363636, 0x1F1F1F, 0xFF0000 }, // 45
    { 0xB3B3B3, 0x7A7A7A, 0x636363, 0x3E3E3E, 0xFF0000 }, // 46
    { 0xFAFAFA, 0xBDBDBD, 0x4D4D4D, 0x292929, 0xFF0000 }, // 47
    { 0xE0E0E0, 0x9E9E9E, 0x5E5E5E, 0x474747, 0xFF0000 }, // 48
    { 0x787878, 0x616161, 0xCCCCCC, 0xCCCCCC, 0xFF0000 }, // 49
    { 0x1E76E3, 0x1473E6, 0x1473E7, 0x0F64D2, 0xFF0000 }, // 50
    { 0xEEEEEE, 0xEEEEEE, 0xEEEEEE, 0xEEEEEE, 0xFF0000 }, // 51
    { 0xCCCCCC, 0x8F8F8F, 0x757575, 0x575757, 0xFF0000 }, // 52
    { 0xF0F0F0, 0xF0F0F0, 0xF0F0F0, 0xF0F0F0, 0xFF0000 }, // 53
    { 0xF0F0F0, 0xF0F0F0, 0xF0F0F0, 0xF0F0F0, 0xFF0000 }, // 54
    { 0xF0F0F0, 0xF0F0F0, 0xF0F0F0, 0xF0F0F0, 0xFF0000 }, // 55
    { 0xA4A4A4, 0xA4A4A4, 0x212121, 0x212121, 0xFF0000 }, // 56
    { 0xD9D9D9, 0x999999, 0x3E3E3E, 0x262626, 0xFF0000 }, // 57
    { 0xADADAD, 0x808080, 0x7A7A7A, 0x666666, 0xFF0000 }, // 58
    { 0xDEDEDE, 0xADADAD, 0x666666, 0x3E3E3E, 0xFF0000 }, // 59
    { 0x787878, 0x787878, 0xCCCCCC, 0xADADAD, 0xFF0000 }, // 60
    { 0xF2F2F2, 0xBABABA, 0x4A4A4A, 0x262626, 0xFF0000 }, // 61
    { 0xF2F2F2, 0xBABABA, 0x505050, 0x2C2C2C, 0xFF0000 }, // 62
    { 0xCCCCCC, 0x949494, 0x696969, 0x3E3E3E, 0xFF0000 }, // 63
    { 0x787878, 0x787878, 0xCCCCCC, 0xA1A1A1, 0xFF0000 }, // 64
    { 0xBFBFBF, 0xA1A1A1, 0x3B3B3B, 0x1A1A1A, 0xFF0000 }, // 65
};
// Colour 7 when the process wants more contrast.
constexpr int kAccentedColor = 7;
constexpr ColorRow kAccent { 0xB3CBE7, 0x8AA3C1, 0x50667C, 0x314960, system(COLOR_3DLIGHT) };

// What a brush or a pen is made of.
struct ToolRow
{
    enum Source { Color, Fixed, Inverting, InvertingDots, Nothing, SameAs };
    Source source;
    uint32_t value = 0;
};

constexpr ToolRow kBrushes[CDrawTools::kBrushCount] = {
    { ToolRow::Fixed, 0x000000 }, // 1
    { ToolRow::Fixed, 0xFFFFFF }, // 2
    { ToolRow::Inverting }, // 3
    { ToolRow::InvertingDots }, // 4
    { ToolRow::Color, 1 }, // 5: the background of views
    { ToolRow::Color, 2 }, // 6
    { ToolRow::Color, 3 }, // 7
    { ToolRow::Color, 4 }, // 8
    { ToolRow::Color, 5 }, // 9
    { ToolRow::Color, 6 }, // 10
    { ToolRow::Color, 7 }, // 11
    { ToolRow::Color, 8 }, // 12
    { ToolRow::Color, 9 }, // 13
    { ToolRow::Color, 10 }, // 14
    { ToolRow::Color, 11 }, // 15
    { ToolRow::Color, 12 }, // 16: selections
    { ToolRow::Nothing }, // 17
    { ToolRow::Nothing }, // 18
    { ToolRow::SameAs, 5 }, // 19: the background of windows
    { ToolRow::SameAs, 6 }, // 20
    { ToolRow::SameAs, 7 }, // 21
    { ToolRow::Color, 14 }, // 22
    { ToolRow::Color, 15 }, // 23
    { ToolRow::Color, 22 }, // 24
    { ToolRow::Color, 21 }, // 25
    { ToolRow::Color, 22 }, // 26
    { ToolRow::Color, 21 }, // 27
    { ToolRow::Color, 20 }, // 28
    { ToolRow::Color, 21 }, // 29
    { ToolRow::Color, 16 }, // 30
    { ToolRow::Color, 17 }, // 31
    { ToolRow::Color, 18 }, // 32
    { ToolRow::Color, 19 }, // 33
    { ToolRow::Color, 57 }, // 34
};

constexpr ToolRow kPens[CDrawTools::kPenCount] = {
    { ToolRow::Fixed, 0x000000 }, // 1
    { ToolRow::Fixed, 0xFFFFFF }, // 2
    { ToolRow::Inverting }, // 3
    { ToolRow::InvertingDots }, // 4
    { ToolRow::Color, 1 }, // 5
    { ToolRow::Color, 2 }, // 6
    { ToolRow::Color, 3 }, // 7
    { ToolRow::Color, 4 }, // 8
    { ToolRow::Color, 5 }, // 9
    { ToolRow::Color, 6 }, // 10
    { ToolRow::Color, 7 }, // 11
    { ToolRow::Color, 8 }, // 12
    { ToolRow::Color, 9 }, // 13
    { ToolRow::Color, 10 }, // 14
    { ToolRow::Color, 11 }, // 15
    { ToolRow::Color, 12 }, // 16
    { ToolRow::Nothing }, // 17
    { ToolRow::Nothing }, // 18
    { ToolRow::SameAs, 5 }, // 19
    { ToolRow::SameAs, 6 }, // 20
    { ToolRow::SameAs, 7 }, // 21
    { ToolRow::Color, 14 }, // 22
    { ToolRow::Color, 15 }, // 23
    { ToolRow::Color, 20 }, // 24
    { ToolRow::SameAs, 24 }, // 25
    { ToolRow::SameAs, 12 }, // 26
    { ToolRow::SameAs, 10 }, // 27
    { ToolRow::SameAs, 12 }, // 28
    { ToolRow::SameAs, 10 }, // 29
};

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
constexpr uint32_t kStyles[] = { CFont::kPlain, CFont::kBold, CFont::kItalic, CFont::kBold | CFont::kItalic };

PaintStyle styleOf(const ToolRow& row, const CDrawTools& tools)
{
    PaintStyle style;
    if (row.source == ToolRow::Color)
        style.color = tools.getColor(static_cast<int>(row.value));
    else if (row.source == ToolRow::Fixed)
        style.color = CColor(row.value);
    else if (row.source == ToolRow::Inverting || row.source == ToolRow::InvertingDots)
        style.mode = TransferMode::Xor;
    if (row.source == ToolRow::InvertingDots)
        style.pattern = kCheckerboard;
    return style;
}

CFont stockFont(INT which)
{
    return CFont(static_cast<HFONT>(GetStockObject(which)));
}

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

    const FontGroup& group = kFontGroups[(kind - kFont_UI) / std::size(kStyles)];
    const uint32_t style = kStyles[(kind - kFont_UI) % std::size(kStyles)];
    CFont fallback = stockFont(DEFAULT_GUI_FONT);
    if (kind >= kFont_UIMicro || getUIFontSource()) {
        CStr face;
        defaultDialogFontName(face);
        fallback = CFont(face, minimumFontSizeForLanguage(group.size), style);
    } else if (style != CFont::kPlain) {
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

int32_t CDrawTools::currentTheme()
{
    return CProcess::getCurrent()->getUIBrightness();
}

CColor CDrawTools::getColor(int number) const
{
    CProcess* process = CProcess::getCurrent();
    const bool isAccented = number == kAccentedColor && process->getHighContrast() == 1;
    const ColorRow& row = isAccented ? kAccent : kColors[number - 1];
    const int32_t theme = currentTheme();
    const uint32_t color = row.colors[theme >= 0 && theme <= 3 ? theme : 4];
    if (color & kFromSystem)
        return colorFromCOLORREF(GetSysColor(static_cast<INT>(color & 0xFF)));
    return color & kFromTable ? getColor(static_cast<int>(color & 0xFF)) : CColor(color);
}

const CBrush& CDrawTools::getBrush(int number)
{
    return getThemed(m_brushes, number, [&] {
        const ToolRow& row = kBrushes[number - 1];
        return row.source == ToolRow::SameAs ? getBrush(static_cast<int>(row.value))
                                             : CBrush(styleOf(row, *this));
    });
}

const CPen& CDrawTools::getPen(int number)
{
    return getThemed(m_pens, number, [&] {
        const ToolRow& row = kPens[number - 1];
        return row.source == ToolRow::SameAs ? getPen(static_cast<int>(row.value))
                                             : CPen(styleOf(row, *this), 1);
    });
}

const CFont& CDrawTools::getFont(FontKind kind)
{
    std::optional<CFont>& font = m_fonts.at(kind);
    if (!font) {
        CFont fresh = makeFont(kind);
        adjustUIFont(kind, fresh);
        font = std::move(fresh);
    }
    return *font;
}

const CFont& getFontByKind(int32_t number)
{
    const bool isKnown = number > 0 && number <= static_cast<int32_t>(kFont_UIMicroBoldItalic);
    return CDrawTools::instance(true)->getFont(isKnown ? static_cast<FontKind>(number) : kFont_System);
}

}
