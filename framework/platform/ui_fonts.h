#pragma once

#include "framework/platform/font.h"

namespace Zalmo {

// The fonts of the interface, by the numbers that descriptions of layouts use.
enum FontKind : uint32_t {
    kFont_System,
    kFont_Application,
    kFont_UI,
    kFont_UIBold,
    kFont_UIItalic,
    kFont_UIBoldItalic,
    kFont_UILarge,
    kFont_UILargeBold,
    kFont_UILargeItalic,
    kFont_UILargeBoldItalic,
    kFont_UIMedium,
    kFont_UIMediumBold,
    kFont_UIMediumItalic,
    kFont_UIMediumBoldItalic,
    kFont_UISmall,
    kFont_UISmallBold,
    kFont_UISmallItalic,
    kFont_UISmallBoldItalic,
    kFont_UIMicro,
    kFont_UIMicroBold,
    kFont_UIMicroItalic,
    kFont_UIMicroBoldItalic,
};

// Whether the fonts start from the framework's own face for dialogs, as in a host, or from the system's
// fonts.
bool getUIFontSource();
// The process may change a fresh font.
void adjustUIFont(FontKind kind, CFont& font);

// A font whose face and size are texts to be localized. What comes out as "<default>" is the fallback's; the
// style counts only with a face.
CFont fontFromDescription(const CStr& faceText, const CStr& sizeText, uint32_t style, const CFont& fallback);

}
