#pragma once

#include "toolkit/engine_types.h"
#include "toolkit/graphics/ui_brush.h"
#include "toolkit/graphics/ui_font.h"
#include "toolkit/graphics/ui_pen.h"

namespace Vantix {

class UIWidget;

// What a widget draws with: its font, its colors for the enabled and the disabled state, and the theme's
// colors for those that are not set. What it lacks comes from the widget of the container, where that is
// wanted.
//
// A graphic state may stand in for another one, its boss, which then forwards to it. Neither owns the other.
class UIWidgetGState
{
public:
    enum class State { Enabled, Disabled };
    enum class Inherit { Nothing, Colors };

    UIWidgetGState(UIWidget* widget, Inherit inherit);
    UIWidgetGState(const UIWidgetGState&) = delete;
    UIWidgetGState& operator=(const UIWidgetGState&) = delete;
    virtual ~UIWidgetGState();

    // The font and the colors of the widget that the element had before.
    void takeOver(const UIWidgetGState& former);

    virtual void becomeDelegate(UIWidgetGState& boss);
    bool isDelegate() const { return m_boss; }
    UIWidgetGState* getDelegate() const { return m_delegate; }
    UIWidgetGState* getMyBossGState() const { return m_boss; }

    // Null without a font of its own. The other three are empty or 0 then.
    virtual const UIFont* getFont() const { return m_delegate ? m_delegate->getFont() : m_font.get(); }
    virtual void setFont(UIFont& font);
    virtual String getFontName() const;
    virtual String getFontStyle() const;
    virtual double getFontSize() const;
    // Width and height. What the option means is the back end's affair.
    virtual VxCore::Point measureString(const String& text, bool option) const;

    // Colors that scripts have set, here or further up; null without one.
    virtual void setColorInheritance(bool background, bool foreground);
    virtual const UIBrush* getBackgroundColor(State state) const;
    virtual void setBackgroundColor(UIBrush* brush, State state);
    virtual const UIBrush* getFocusRingColor() const;
    virtual void setFocusRingColor(UIBrush* brush);
    virtual const UIPen* getForegroundColor(State state) const;
    virtual void setForegroundColor(UIPen* pen, State state);

    // With what to paint after all: a script's color or the theme's. They answer whether the color is one
    // that a script has set for this very widget, or for the parent.
    virtual bool getParentBGColor(State state, Brush& brush) const;
    virtual bool getBGColor(State state, Brush& brush) const;
    // Leaves the line width alone.
    virtual bool getTextColor(State state, Pen& pen) const;

    // The theme's colors, which the back end knows by their ids.
    virtual void getThemeBGColor(int themeID, Color& color) const = 0;
    virtual void getThemeTextColor(int themeID, Color& color) const = 0;
    virtual void getThemeBGColorForBrush(int themeID, Brush& brush) const;
    virtual void getThemeBGColorForPen(int themeID, Pen& pen) const;
    virtual void getThemeTextColorForPen(int themeID, Pen& pen) const;

    // The ids for this widget. The undefined one stands for that of the parent.
    virtual int getUndefinedThemeID() const;
    enum ThemeUse { kDefaultBackground, kDefaultText, kSelectedBackground, kSelectedText, kThemeUses };
    virtual int getThemeID(ThemeUse use, State state) const;
    virtual void setThemeID(ThemeUse use, int enabled, int disabled);

    int getDefaultThemeBGColor(State state) const { return getThemeID(kDefaultBackground, state); }
    void setDefaultThemeBGColor(int enabled, int disabled)
    {
        setThemeID(kDefaultBackground, enabled, disabled);
    }
    int getDefaultThemeTextColor(State state) const { return getThemeID(kDefaultText, state); }
    void setDefaultThemeTextColor(int enabled, int disabled) { setThemeID(kDefaultText, enabled, disabled); }
    int getSelectedThemeBGColor(State state) const { return getThemeID(kSelectedBackground, state); }
    void setSelectedThemeBGColor(int enabled, int disabled)
    {
        setThemeID(kSelectedBackground, enabled, disabled);
    }
    int getSelectedThemeTextColor(State state) const { return getThemeID(kSelectedText, state); }
    void setSelectedThemeTextColor(int enabled, int disabled)
    {
        setThemeID(kSelectedText, enabled, disabled);
    }

protected:
    int m_undefinedThemeID = 0;

private:
    const UIWidgetGState* getParentState() const;

    UIWidget* m_widget;
    UIWidgetGState* m_boss = nullptr;
    UIWidgetGState* m_delegate = nullptr;
    Ref<UIFont> m_font;
    bool m_inheritsBackground;
    bool m_inheritsForeground;
    // For the enabled and the disabled state.
    Ref<UIBrush> m_backgrounds[2];
    Ref<UIPen> m_foregrounds[2];
    Ref<UIBrush> m_focusRing;
    int m_themeIDs[kThemeUses][2] = {};
};

// For widgets without a graphic state of their own.
class DummyWidgetGState : public UIWidgetGState
{
public:
    DummyWidgetGState()
        : UIWidgetGState(nullptr, Inherit::Nothing)
    {
    }
    void getThemeBGColor(int, Color&) const override { }
    void getThemeTextColor(int, Color&) const override { }
};

}
