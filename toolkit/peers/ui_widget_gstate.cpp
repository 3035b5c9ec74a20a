/*
 * Keeps the font, colors and theme ids of a widget and works out from them what to paint with. A
 * state that has a delegate leaves the answer to it. Otherwise a color set here wins, then, if
 * inheritance is on, what the parent's state answers, and last the theme's color. The parent is
 * looked up anew at each call, so a change in a container shows in its children without any notice
 * to them.
 */
#include "toolkit/peers/ui_widget_gstate.h"

#include "toolkit/peers/ui_widget.h"
#include "toolkit/runtime_error.h"

namespace Vantix {

namespace {

std::size_t placeOf(UIWidgetGState::State state)
{
    // The value is an index into the arrays of brushes, pens and theme ids. Both takeOver and
    // setThemeID name Enabled and Disabled one by one, so a further state would need a place there
    // too.
    return static_cast<std::size_t>(state);
}

// A brush or pen with a color of its own gives it. One of the theme only names the color.
template <class Source> bool takeColor(const Source& source, int undefinedThemeID, int& themeID, Brush& brush)
{
    // For a theme color only themeID is set and the brush is left alone; the false answer tells
    // the caller to fill it from the theme. A color of its own gets the undefined id, so that it
    // is not taken for one of the theme's.
    if (source.getThemeID(themeID))
        return false;
    brush.hasColor = true;
    source.getColor(brush.color);
    brush.themeID = undefinedThemeID;
    return true;
}

}

UIWidgetGState::UIWidgetGState(UIWidget* widget, Inherit inherit)
    : m_widget(widget)
    , m_inheritsBackground(inherit == Inherit::Colors)
    , m_inheritsForeground(inherit == Inherit::Colors)
{
}

UIWidgetGState::~UIWidgetGState() = default;

void UIWidgetGState::takeOver(const UIWidgetGState& former)
{
    // Reads the former state's fields and not its getters, which would also give inherited colors
    // and so fix a container's color as this widget's own. What the former state lacks does not
    // clear anything here.
    if (former.m_font)
        setFont(*former.m_font);
    for (State state : { State::Enabled, State::Disabled }) {
        if (const Ref<UIBrush>& brush = former.m_backgrounds[placeOf(state)])
            setBackgroundColor(brush.get(), state);
        if (const Ref<UIPen>& pen = former.m_foregrounds[placeOf(state)])
            setForegroundColor(pen.get(), state);
    }
}

void UIWidgetGState::becomeDelegate(UIWidgetGState& boss)
{
    m_boss = &boss;
    boss.m_delegate = this;
}

const UIWidgetGState* UIWidgetGState::getParentState() const
{
    // A state without a widget has no parent, so inheritance ends there.
    const ElementBase* parent = m_widget ? m_widget->getElement().getParent() : nullptr;
    const UIWidget* widget = parent ? parent->getValidWidget() : nullptr;
    return widget ? &widget->getGState() : nullptr;
}

// The font.

void UIWidgetGState::setFont(UIFont& font)
{
    if (m_delegate)
        return m_delegate->setFont(font);
    m_font = &font;
}

String UIWidgetGState::getFontName() const
{
    if (m_delegate)
        return m_delegate->getFontName();
    return m_font ? m_font->getFontName() : String();
}

String UIWidgetGState::getFontStyle() const
{
    if (m_delegate)
        return m_delegate->getFontStyle();
    return m_font ? m_font->getFontStyle() : String();
}

double UIWidgetGState::getFontSize() const
{
    if (m_delegate)
        return m_delegate->getFontSize();
    return m_font ? m_font->getFontSize() : 0;
}

VxCore::Point UIWidgetGState::measureString(const String& text, bool option) const
{
    if (!m_delegate)
        throw RuntimeError(VxCore::kNotAvailable);
    return m_delegate->measureString(text, option);
}

// Colors that scripts have set.

void UIWidgetGState::setColorInheritance(bool background, bool foreground)
{
    if (m_delegate)
        return m_delegate->setColorInheritance(background, foreground);
    m_inheritsBackground = background;
    m_inheritsForeground = foreground;
}

const UIBrush* UIWidgetGState::getBackgroundColor(State state) const
{
    if (m_delegate)
        return m_delegate->getBackgroundColor(state);
    const Ref<UIBrush>& own = m_backgrounds[placeOf(state)];
    // The parent is asked for the same state: a missing Disabled color is not replaced by this
    // widget's Enabled one. The parent's own flag decides whether the search goes further up. Null
    // means that nobody on the way has a color.
    const UIWidgetGState* parent = !own && m_inheritsBackground ? getParentState() : nullptr;
    return parent ? parent->getBackgroundColor(state) : own.get();
}

void UIWidgetGState::setBackgroundColor(UIBrush* brush, State state)
{
    if (m_delegate)
        return m_delegate->setBackgroundColor(brush, state);
    // A null brush removes the color, after which an inherited one can show again.
    m_backgrounds[placeOf(state)] = brush;
}

const UIBrush* UIWidgetGState::getFocusRingColor() const
{
    if (m_delegate)
        return m_delegate->getFocusRingColor();
    // The ring has no flag of its own and follows the one for the background.
    const UIWidgetGState* parent = !m_focusRing && m_inheritsBackground ? getParentState() : nullptr;
    return parent ? parent->getFocusRingColor() : m_focusRing.get();
}

void UIWidgetGState::setFocusRingColor(UIBrush* brush)
{
    if (m_delegate)
        return m_delegate->setFocusRingColor(brush);
    m_focusRing = brush;
}

const UIPen* UIWidgetGState::getForegroundColor(State state) const
{
    if (m_delegate)
        return m_delegate->getForegroundColor(state);
    const Ref<UIPen>& own = m_foregrounds[placeOf(state)];
    const UIWidgetGState* parent = !own && m_inheritsForeground ? getParentState() : nullptr;
    return parent ? parent->getForegroundColor(state) : own.get();
}

void UIWidgetGState::setForegroundColor(UIPen* pen, State state)
{
    if (m_delegate)
        return m_delegate->setForegroundColor(pen, state);
    m_foregrounds[placeOf(state)] = pen;
}

// With what to paint.

bool UIWidgetGState::getParentBGColor(State state, Brush& brush) const
{
    if (m_delegate)
        return m_delegate->getParentBGColor(state, brush);
    const UIWidgetGState* parent = getParentState();
    if (!parent)
        return false;
    // Everything here is asked of the parent, including the default id, which stays in use unless
    // its brush names another. Without a parent the brush is not touched.
    int themeID = parent->getDefaultThemeBGColor(state);
    const UIBrush* color = parent->getBackgroundColor(state);
    if (!color || !takeColor(*color, parent->getUndefinedThemeID(), themeID, brush))
        parent->getThemeBGColorForBrush(themeID, brush);
    // True also when the parent has only inherited the color, unlike getBGColor, which counts its
    // own alone.
    return color;
}

bool UIWidgetGState::getBGColor(State state, Brush& brush) const
{
    if (m_delegate)
        return m_delegate->getBGColor(state, brush);
    int themeID = getDefaultThemeBGColor(state);
    const UIBrush* color = getBackgroundColor(state);
    if (!color || !takeColor(*color, getUndefinedThemeID(), themeID, brush))
        getThemeBGColorForBrush(themeID, brush);
    // Tells whether the color is this widget's own, not whether the brush was filled. If a
    // container is red and its child inherits, the child's brush becomes red and the answer is
    // false.
    return static_cast<bool>(m_backgrounds[placeOf(state)]);
}

bool UIWidgetGState::getTextColor(State state, Pen& pen) const
{
    if (m_delegate)
        return m_delegate->getTextColor(state, pen);
    int themeID = getDefaultThemeTextColor(state);
    const UIPen* color = getForegroundColor(state);
    if (!color || !takeColor(*color, getUndefinedThemeID(), themeID, pen))
        getThemeTextColorForPen(themeID, pen);
    return static_cast<bool>(m_foregrounds[placeOf(state)]);
}

// The theme's colors.

void UIWidgetGState::getThemeBGColorForBrush(int themeID, Brush& brush) const
{
    if (m_delegate)
        return m_delegate->getThemeBGColorForBrush(themeID, brush);
    brush.themeID = themeID;
    // Set for theme colors too, so only themeID tells the two kinds apart.
    brush.hasColor = true;
    getThemeBGColor(themeID, brush.color);
}

void UIWidgetGState::getThemeBGColorForPen(int themeID, Pen& pen) const
{
    // No look at the delegate is needed, since the call for brushes makes it.
    getThemeBGColorForBrush(themeID, pen);
}

void UIWidgetGState::getThemeTextColorForPen(int themeID, Pen& pen) const
{
    if (m_delegate)
        return m_delegate->getThemeTextColorForPen(themeID, pen);
    pen.themeID = themeID;
    pen.hasColor = true;
    getThemeTextColor(themeID, pen.color);
}

int UIWidgetGState::getUndefinedThemeID() const
{
    return m_delegate ? m_delegate->getUndefinedThemeID() : m_undefinedThemeID;
}

int UIWidgetGState::getThemeID(ThemeUse use, State state) const
{
    if (m_delegate)
        return m_delegate->getThemeID(use, state);
    const bool isBackground = use == kDefaultBackground || use == kSelectedBackground;
    const bool inherits = isBackground ? m_inheritsBackground : m_inheritsForeground;
    const int own = m_themeIDs[use][placeOf(state)];
    // An id counts as missing when it equals the undefined one. With that here and 5 in the
    // parent, the answer is 5; with 3 here it is 3, whatever the parent has. Uses other than the
    // two backgrounds follow the foreground's flag.
    const UIWidgetGState* parent = inherits && own == getUndefinedThemeID() ? getParentState() : nullptr;
    return parent ? parent->getThemeID(use, state) : own;
}

void UIWidgetGState::setThemeID(ThemeUse use, int enabled, int disabled)
{
    if (m_delegate)
        return m_delegate->setThemeID(use, enabled, disabled);
    // Both states are replaced together; the undefined id makes a place inherit again, if
    // inheritance is on.
    m_themeIDs[use][placeOf(State::Enabled)] = enabled;
    m_themeIDs[use][placeOf(State::Disabled)] = disabled;
}

}
