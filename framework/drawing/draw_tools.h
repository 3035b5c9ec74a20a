#pragma once

#include "framework/drawing/picture.h"
#include "framework/drawing/theme_names.h"
#include "framework/platform/brush.h"
#include "framework/platform/font.h"
#include "framework/platform/pen.h"
#include "framework/platform/ui_fonts.h"
#include <array>
#include <memory>
#include <optional>

namespace Zalmo {

class CImage;

// What the interface is drawn with: colours, brushes, pens, fonts and pictures, each under a name of its own.
// All but the fonts follow the theme. A reference is good until the next call for the same thing.
class CDrawTools
{
public:
    CDrawTools();
    ~CDrawTools();

    // Null while there are none and none are to be made.
    static CDrawTools* instance(bool create);
    // After a change of the system's look: everything is made anew when it is next asked for.
    static void recreate();

    CColor getColor(ColorKind kind) const;
    const CBrush& getBrush(BrushKind kind);
    const CPen& getPen(PenKind kind);
    const CFont& getFont(FontKind kind);
    const CFont& getUIFont() { return getFont(kFont_UI); }
    const CPictureImage& getImagePair(ImagePairKind kind);
    const CPicture& getPicture(PictureKind kind);

    // Images to put together there what is drawn in one go afterwards. All callers share them: what was drawn
    // is good until the next call for the same one. An image takes drawing in the rectangle's coordinates, is
    // clipped to it, and shows what was drawn there before.
    enum class Offscreen : uint8_t {
        Color,
        Gray, // from white to black
        Buffered, // for views and controls
        CopyBits,
    };
    CImage& getOffscreenImage(Offscreen which, const CRect& rect);

private:
    // Made for a theme, and made again for another one.
    template <class Tool> struct ThemedEntry
    {
        std::optional<Tool> tool;
        int32_t theme = 0;
    };
    template <class Tool, std::size_t count, class Make>
    const Tool& getThemed(std::array<ThemedEntry<Tool>, count>& entries, uint32_t kind, Make make)
    {
        ThemedEntry<Tool>& entry = entries.at(kind - 1);
        const int32_t theme = currentTheme();
        if (!entry.tool || entry.theme != theme) {
            entry.tool = make();
            entry.theme = theme;
        }
        return *entry.tool;
    }
    static int32_t currentTheme();

    std::array<ThemedEntry<CBrush>, kBrush_Divider> m_brushes;
    std::array<ThemedEntry<CPen>, kPen_DockShadow> m_pens;
    std::array<std::optional<CFont>, kFont_UIMicroBoldItalic + 1> m_fonts;
    std::array<ThemedEntry<CPictureImage>, kImagePair_IconTabFillBottom> m_imagePairs;
    std::array<ThemedEntry<CPicture>, kPicture_FenTabFlyoutL> m_pictures;
    std::array<std::unique_ptr<CImage>, 4> m_offscreens;
};

// Any other number is the system's font.
const CFont& getFontByKind(int32_t number);

}
