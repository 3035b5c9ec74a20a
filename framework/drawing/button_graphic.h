#pragma once

#include "framework/core/layout_constants.h"
#include "framework/core/values/rect.h"
#include "framework/drawing/graphics_port.h"
#include "framework/drawing/picture.h"
#include "framework/drawing/theme_names.h"
#include "framework/platform/brush.h"
#include <cstdint>
#include <memory>

namespace Zalmo {

class CStr;
struct WidgetState;

// What a look needs of the button that it belongs to, which is a CView.
class ButtonGraphicOwner
{
public:
    virtual CBrush getLookBackground() = 0;
    // Around all of it that can be seen.
    virtual CRect getLookArea() = 0;

protected:
    ~ButtonGraphicOwner() = default;
};

// The look of a button: it knows the button's rectangle, state and value, which are set before each painting,
// and draws the face for them. The plain look shows one only while the button is on, pressed, or the default
// of its window. A look of one's own overrides what it measures and draws otherwise.
class CButtonGraphic : public CGraphic
{
public:
    CButtonGraphic() = default;
    CButtonGraphic(const CButtonGraphic&) = default;
    // The owner stays.
    CButtonGraphic& operator=(const CButtonGraphic& other);

    // A look of one's own can be registered; the first one of a name stays.
    using Factory = std::unique_ptr<CButtonGraphic> (*)();
    static void registerStyle(const CStr& className, Factory factory);
    static void unregisterStyle(const CStr& className);
    // An unknown class or style is a plain look.
    static std::unique_ptr<CButtonGraphic> createByClassName(const CStr& className);
    static std::unique_ptr<CButtonGraphic> createForStyle(int32_t buttonStyle);

    void setOwner(ButtonGraphicOwner* owner) { m_owner = owner; }
    void setRect(const CRect& rect) { m_rect = rect; }
    void setValue(EButtonValue value) { m_value = value; }
    // Only a button that can be used stands out as the default.
    void setState(InterfaceState state, bool isDefault = false);

    // Null for a look without a button.
    ButtonGraphicOwner* getOwner() const { return m_owner; }
    const CRect& getRect() const { return m_rect; }
    EButtonValue getValue() const { return m_value; }
    PictureState getState() const { return m_state; }
    bool isDefault() const { return m_isDefault; }

    // Where the title or the icon goes.
    virtual CRect getContentRect() const;
    virtual CRect getInsets() const { return { 2, 2, 2, 3 }; }
    // What the button keeps free around the look. Where there are two names for one thing, here and below,
    // the first one is asked, which asks the second: a look may override either.
    virtual CRect getFrameInsets() const { return getMargins(); }
    virtual CRect getMargins() const { return {}; }
    // Of the content, when the button has nothing to put there.
    virtual int32_t getContentWidth() const { return getBaseWidth(); }
    virtual int32_t getBaseWidth() const { return 22; }
    virtual int32_t getContentHeight() const { return getBaseHeight(); }
    virtual int32_t getBaseHeight() const { return 18; }
    CPoint getContentSize() const { return { getContentWidth(), getContentHeight() }; }
    // With the insets.
    virtual int32_t getPreferredWidth() const { return getMinimumWidth(); }
    virtual int32_t getMinimumWidth() const;
    virtual int32_t getPreferredHeight() const { return getMinimumHeight(); }
    virtual int32_t getMinimumHeight() const;
    CPoint getPreferredSize() const { return { getPreferredWidth(), getPreferredHeight() }; }
    // The button has to draw what lies behind the look.
    virtual bool needsBackdrop() const { return isTransparent(); }
    virtual bool isTransparent() const { return false; }

    // Chooses one of the drawings below.
    void draw(CSystemPort& port) override;
    virtual void drawDefault(CSystemPort& port) { drawFace(port, Face::Raised); }
    virtual void drawNormalOff(CSystemPort& port) { drawFace(port, Face::Background); }
    virtual void drawNormalOn(CSystemPort& port) { drawFace(port, Face::Pressed); }
    virtual void drawNormalMixed(CSystemPort& port) { drawNormalNeutral(port); }
    virtual void drawNormalNeutral(CSystemPort& port) { drawNormalOn(port); }
    virtual void drawPressedOff(CSystemPort& port) { drawFace(port, Face::Pressed); }
    virtual void drawPressedOn(CSystemPort& port) { drawPressedOff(port); }
    virtual void drawPressedMixed(CSystemPort& port) { drawPressedNeutral(port); }
    virtual void drawPressedNeutral(CSystemPort& port) { drawPressedOn(port); }
    virtual void drawRolloverOff(CSystemPort& port) { drawNormalOff(port); }
    virtual void drawRolloverOn(CSystemPort& port) { drawNormalOn(port); }
    virtual void drawRolloverMixed(CSystemPort& port) { drawRolloverNeutral(port); }
    virtual void drawRolloverNeutral(CSystemPort& port) { drawRolloverOn(port); }
    virtual void drawInactiveOff(CSystemPort& port) { drawFace(port, Face::Background); }
    virtual void drawInactiveOn(CSystemPort& port) { drawFace(port, Face::Disabled); }
    virtual void drawInactiveMixed(CSystemPort& port) { drawInactiveNeutral(port); }
    virtual void drawInactiveNeutral(CSystemPort& port) { drawInactiveOn(port); }
    virtual void drawDisabledOff(CSystemPort& port) { drawInactiveOff(port); }
    virtual void drawDisabledOn(CSystemPort& port) { drawInactiveOn(port); }
    virtual void drawDisabledMixed(CSystemPort& port) { drawDisabledNeutral(port); }
    virtual void drawDisabledNeutral(CSystemPort& port) { drawInactiveMixed(port); }
    virtual void drawDisabledInactiveOff(CSystemPort& port) { drawDisabledOff(port); }
    virtual void drawDisabledInactiveOn(CSystemPort& port) { drawDisabledOn(port); }
    virtual void drawDisabledInactiveMixed(CSystemPort& port) { drawDisabledInactiveNeutral(port); }
    virtual void drawDisabledInactiveNeutral(CSystemPort& port) { drawDisabledMixed(port); }

protected:
    // What the drawings are made of.
    enum class Face : uint8_t {
        Background, // of what the button lies on
        Flat,
        Raised,
        Pressed,
        Disabled,
        // These are for windows only.
        RaisedOnFlat,
        PressedOnFlat,
        DisabledOnFlat,
        ChevronDown,
        ChevronUp,
    };
    void drawFace(CSystemPort& port, Face face);

private:
    void drawBody(CSystemPort& port, WidgetState state);
    void drawChevron(CSystemPort& port, PictureKind kind);

    CRect m_rect;
    PictureState m_state = PictureState::Normal;
    EButtonValue m_value = kOff;
    bool m_isDefault = false;
    ButtonGraphicOwner* m_owner = nullptr;
};

// Always has a body; on windows only.
class CBevelButtonGraphic : public CButtonGraphic
{
public:
    CRect getInsets() const override { return { 2, 2, 2, 2 }; }
    int32_t getBaseWidth() const override { return 23; }
    int32_t getBaseHeight() const override { return 19; }

    void drawNormalOff(CSystemPort& port) override { drawFace(port, Face::RaisedOnFlat); }
    void drawNormalOn(CSystemPort& port) override { drawFace(port, Face::PressedOnFlat); }
    void drawNormalNeutral(CSystemPort& port) override { drawNormalOff(port); }
    void drawPressedOff(CSystemPort& port) override { drawNormalOn(port); }
    void drawPressedOn(CSystemPort& port) override { drawNormalOff(port); }
    void drawRolloverOn(CSystemPort& port) override { drawNormalOff(port); }
    void drawRolloverNeutral(CSystemPort& port) override { drawRolloverOff(port); }
    void drawInactiveOff(CSystemPort& port) override { drawNormalOff(port); }
    void drawInactiveOn(CSystemPort& port) override { drawFace(port, Face::DisabledOnFlat); }
};

// An arrow that tells whether something is open.
class CDisclosureButtonGraphic : public CButtonGraphic
{
public:
    CRect getInsets() const override { return { 1, 1, 1, 1 }; }
    int32_t getBaseWidth() const override { return 15; }
    int32_t getBaseHeight() const override { return 14; }
    bool isTransparent() const override { return true; }

    void drawNormalOff(CSystemPort& port) override { drawFace(port, Face::ChevronDown); }
    void drawNormalOn(CSystemPort& port) override { drawFace(port, Face::ChevronUp); }
    void drawPressedOff(CSystemPort& port) override { drawFace(port, Face::ChevronDown); }
    void drawPressedOn(CSystemPort& port) override { drawFace(port, Face::ChevronUp); }
    void drawRolloverOff(CSystemPort& port) override { drawFace(port, Face::ChevronDown); }
    void drawRolloverOn(CSystemPort& port) override { drawFace(port, Face::ChevronUp); }
    void drawInactiveOff(CSystemPort& port) override { drawFace(port, Face::ChevronDown); }
    void drawInactiveOn(CSystemPort& port) override { drawFace(port, Face::ChevronUp); }
};

// Flat until it is on, pressed or under the mouse.
class CToolButtonGraphic : public CButtonGraphic
{
public:
    // Pressed, it moves the content a little.
    CRect getContentRect() const override;
    CRect getInsets() const override { return { 2, 2, 2, 2 }; }
    int32_t getBaseWidth() const override { return 23; }
    int32_t getBaseHeight() const override { return 19; }

    void drawDefault(CSystemPort& port) override { drawNormalOff(port); }
    void drawNormalOff(CSystemPort& port) override { drawFace(port, Face::Flat); }
    void drawPressedOff(CSystemPort& port) override { drawNormalOn(port); }
    void drawRolloverOff(CSystemPort& port) override { drawFace(port, Face::Raised); }
    void drawRolloverOn(CSystemPort& port) override { drawFace(port, Face::Pressed); }
    void drawInactiveOff(CSystemPort& port) override { drawFace(port, Face::Flat); }
};

// Draws nothing.
class CEmptyButtonGraphic : public CButtonGraphic
{
public:
    CRect getInsets() const override { return { 2, 2, 2, 2 }; }
    bool isTransparent() const override { return true; }
    void draw(CSystemPort&) override { }
};

}
