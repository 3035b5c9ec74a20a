/*
 * Keeps the drawing state of a widget and passes changes on to its framework view. Each setter
 * first lets the base class record the value and then updates the view if there is one, so a state
 * can be filled before the view exists. Colors cross over through frameworkTool, where an empty
 * result stands for "no color of its own".
 */
#include "toolkit_backend/framework_gstate.h"

#include "framework/drawing/screen_port.h"
#include "toolkit_backend/conversions.h"
#include "toolkit_backend/framework_widget.h"

namespace Vantix {

namespace {

constexpr int kUndefinedThemeID = -1;

Zalmo::ForState frameworkState(UIWidgetGState::State state)
{
    return Zalmo::ForState { state == UIWidgetGState::State::Enabled };
}

template <class Tool, class Source> std::optional<Tool> frameworkTool(const Source* source)
{
    Color color;
    // A missing source and one without a single color, such as one that getColor refuses, both end
    // as an empty optional.
    if (!source || !source->getColor(color))
        return {};
    return Tool(toFrameworkColor(color));
}

}

FrameworkGState::FrameworkGState(FrameworkWidget& widget, const Theme& theme)
    : UIWidgetGState(&widget, Inherit::Colors)
    , m_widget(widget)
    , m_theme(theme)
{
    m_undefinedThemeID = kUndefinedThemeID;
    // No use of the theme has an id until one is set, for either of the two values.
    for (int use = 0; use < kThemeUses; ++use)
        setThemeID(ThemeUse(use), kUndefinedThemeID, kUndefinedThemeID);
}

void FrameworkGState::setFont(UIFont& font)
{
    UIWidgetGState::setFont(font);
    // The widget is asked for its font only after the base class has taken the new one.
    if (m_widget.getFrameworkView())
        m_widget.fontChanged(m_widget.getFrameworkFont());
}

VxCore::Point FrameworkGState::measureString(const String& text, bool) const
{
    // Measures on a port of the desktop, so it works before the widget has a view. The height is
    // the font's line height, whatever the text.
    Zalmo::CDesktopPort port;
    const Zalmo::CFont font = m_widget.getFrameworkFont();
    return { double(port.getTextWidth(toFrameworkString(text), font)),
        double(port.getFontMetrics(font).lineHeight()) };
}

void FrameworkGState::setBackgroundColor(UIBrush* brush, State state)
{
    UIWidgetGState::setBackgroundColor(brush, state);
    // A null brush is passed on as an empty optional, so the view hears of a removed color too.
    if (Zalmo::CView* view = m_widget.getFrameworkView())
        view->setBackgroundBrush(frameworkTool<Zalmo::CBrush>(brush), frameworkState(state));
}

void FrameworkGState::setForegroundColor(UIPen* pen, State state)
{
    UIWidgetGState::setForegroundColor(pen, state);
    if (Zalmo::CView* view = m_widget.getFrameworkView())
        view->setFramePen(frameworkTool<Zalmo::CPen>(pen), frameworkState(state));
}

}
