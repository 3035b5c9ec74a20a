#pragma once

#include "toolkit/engine_types.h"

namespace Vantix {

class UIWidget;

// A font by family, style and size. The back end makes the native one.
class UIFont : public LiveObject
{
public:
    enum Style { kRegular = 0, kBold = 1, kItalic = 2 };

    const String& getFontName() const { return m_family; }
    // "", "Bold", "Italic" or "BoldItalic".
    String getFontStyle() const
    {
        return String(m_style & kBold ? "Bold" : "") + (m_style & kItalic ? "Italic" : "");
    }
    double getFontSize() const { return m_size; }

    // Width and height of the text on the widget, broken into lines at the width unless that is 0.
    virtual VxCore::Point measureString(UIWidget* widget, const String& text, double width) = 0;

protected:
    UIFont(const String& family, int style, double size)
        : LiveObject("VantixFont")
        , m_family(family)
        , m_style(style)
        , m_size(size)
    {
    }

    String m_family;
    int m_style;
    double m_size;
};

}
