#pragma once

#include "framework/platform/brush.h"
#include "framework/platform/font.h"
#include "framework/platform/pen.h"
#include "framework/platform/ui_fonts.h"
#include <array>
#include <optional>

namespace Zalmo {

// What the interface is drawn with: colours, brushes, pens and fonts, each under a number of its own (the
// tables in draw_tools.cpp say which is which). All but the fonts follow the theme. A reference is good until
// the next call for the same thing.
class CDrawTools
{
public:
    static constexpr int kColorCount = 65;
    static constexpr int kBrushCount = 34;
    static constexpr int kPenCount = 29;

    // Null while there are none and none are to be made.
    static CDrawTools* instance(bool create);
    // After a change of the system's look: everything is made anew when it is next asked for.
    static void recreate();

    CColor getColor(int number) const;
    const CBrush& getBrush(int number);
    const CPen& getPen(int number);
    const CFont& getFont(FontKind kind);
    const CFont& getUIFont() { return getFont(kFont_UI); }

private:
    // Made for a theme, and made again for another one.
    template <class Tool> struct ThemedEntry
    {
        std::optional<Tool> tool;
        int32_t theme = 0;
    };
    template <class Tool, std::size_t count, class Make>
    const Tool& getThemed(std::array<ThemedEntry<Tool>, count>& entries, int number, Make make);

    std::array<ThemedEntry<CBrush>, kBrushCount> m_brushes;
    std::array<ThemedEntry<CPen>, kPenCount> m_pens;
    std::array<std::optional<CFont>, kFont_UIMicroBoldItalic + 1> m_fonts;
};

// Any other number is the system's font.
const CFont& getFontByKind(int32_t number);

}
