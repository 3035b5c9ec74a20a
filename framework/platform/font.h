#pragma once

#include "framework/platform/color.h"
#include "framework/platform/paint_style.h"
#include <memory>

struct LOGFONTW;

namespace Zalmo {

class CStr;

// A font with the colours that text is drawn in. It is passed by value: copies share the system's fonts. Main
// thread only.
class CFont
{
public:
    enum Style : uint32_t { kPlain = 0, kBold = 1, kItalic = 2, kUnderline = 4, kStrikeout = 8 };

    // The system's own font.
    explicit CFont(BackMode backMode = BackMode::Transparent)
        : m_face(systemFace())
        , m_backMode(backMode)
    {
    }
    // The name is localized. Sizes are in pixels.
    CFont(const CStr& name, int32_t size, uint32_t style = kPlain, BackMode backMode = BackMode::Transparent,
        CColor textColor = kBlack, CColor backColor = kWhite);
    // The same as one of the system's, which stays the caller's.
    explicit CFont(HFONT font, BackMode backMode = BackMode::Transparent);
    explicit CFont(const LOGFONTW& description, BackMode backMode = BackMode::Transparent);
    CFont(const CFont& font, int32_t size, uint32_t style, BackMode backMode = BackMode::Transparent);

    // Less than 0 when the font was chosen by the height of its lines.
    int32_t getSize() const;
    uint32_t getStyle() const;
    CStr getFaceName() const;
    // Such as "Tahoma (12, BI......)".
    CStr getDescription() const;
    CColor textColor() const { return m_textColor; }
    CColor backColor() const { return m_backColor; }
    BackMode backMode() const { return m_backMode; }

    void setTextColor(CColor color) { m_textColor = color; }
    void setBackColor(CColor color) { m_backColor = color; }
    void setColors(CColor textColor, CColor backColor);
    void setBackMode(BackMode backMode) { m_backMode = backMode; }
    // A font that the system cannot make leaves this one as it is.
    void setFont(const CStr& name, int32_t size, uint32_t style);
    void setFaceName(const CStr& name);
    void setSize(int32_t size);
    void setStyle(uint32_t style);
    void setSizeStyleMode(int32_t size, uint32_t style, BackMode backMode);

    HFONT getGdiFont() const;
    // The same font twice as large, for the system's own controls on a fine display: made by the first
    // `prepareDoubleSize`, null before.
    HFONT getDoubleSizeGdiFont() const;
    void prepareDoubleSize();

    void selectInto(HDC context) const;

    // The same font of the system, not one that looks the same.
    friend bool operator==(const CFont&, const CFont&) = default;

private:
    struct Face;

    static std::shared_ptr<Face> systemFace();
    void setDescription(const LOGFONTW& description);

    std::shared_ptr<Face> m_face;
    CColor m_textColor = kBlack;
    CColor m_backColor = kWhite;
    BackMode m_backMode = BackMode::Transparent;
};

// Null for null; the caller deletes the copy.
HFONT copyFont(HFONT font);

}
