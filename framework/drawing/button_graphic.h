#pragma once

#include "framework/core/layout_constants.h"
#include "framework/core/values/rect.h"
#include "framework/drawing/graphics_port.h"
#include "framework/drawing/picture.h"
#include "framework/platform/brush.h"
#include <cstdint>
#include <memory>

namespace Zalmo {

class CStr;
struct WidgetState;

// What a look needs of the button that it belongs to.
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
// of its window.
class CButtonGraphic : public CGraphic
{
public:
    CButtonGraphic();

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

    void draw(CSystemPort& port) override;
    // Where the title or the icon goes.
    CRect getContentRect() const;
    CRect getInsets() const;
    CPoint getContentSize() const;
    CPoint getPreferredSize() const;
    // The button has to draw what lies behind the look.
    bool needsBackdrop() const;

protected:
    struct Look;

    explicit CButtonGraphic(const Look& look)
        : m_look(look)
    {
    }

private:
    enum class Face : uint8_t;

    void drawFace(CSystemPort& port, Face face);
    void drawBody(CSystemPort& port, WidgetState state);
    void drawChevron(CSystemPort& port);

    const Look& m_look;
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
    CBevelButtonGraphic();
};

// An arrow that tells whether something is open.
class CDisclosureButtonGraphic : public CButtonGraphic
{
public:
    CDisclosureButtonGraphic();
};

// Flat until it is on, pressed or under the mouse.
class CToolButtonGraphic : public CButtonGraphic
{
public:
    CToolButtonGraphic();
};

// Draws nothing.
class CEmptyButtonGraphic : public CButtonGraphic
{
public:
    CEmptyButtonGraphic();
};

}
