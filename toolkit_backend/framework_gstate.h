#pragma once

#include "toolkit/peers/ui_widget_gstate.h"

namespace Vantix {

class FrameworkWidget;

// Brings the font and the colors that scripts choose to the framework's view, and measures texts in that
// font.
class FrameworkGState : public UIWidgetGState
{
public:
    // For those who ask for the theme's own colors.
    struct Theme
    {
        Color background;
        Color text;
    };

    FrameworkGState(FrameworkWidget& widget, const Theme& theme);

    void setFont(UIFont& font) override;
    VxCore::Point measureString(const String& text, bool option) const override;
    // With null the view has that of its parent again.
    void setBackgroundColor(UIBrush* brush, State state) override;
    void setForegroundColor(UIPen* pen, State state) override;
    void getThemeBGColor(int, Color& color) const override { color = m_theme.background; }
    void getThemeTextColor(int, Color& color) const override { color = m_theme.text; }

private:
    FrameworkWidget& m_widget;
    const Theme& m_theme;
};

}
