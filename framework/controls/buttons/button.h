#pragma once

#include "framework/controls/buttons/custom_button.h"
#include "framework/drawing/button_graphic.h"

namespace Zalmo {

// A button with one of the looks of the framework (see CButtonGraphic), and nothing on it. The space bar
// presses it while it has the keyboard.
class CButton : public CCustomButton, public ButtonGraphicOwner
{
public:
    CButton(CView& parent, const ViewParameters& parameters, int32_t style, uint32_t kind = kPushButton,
        EButtonValue value = kOff);
    CButton(CView& parent, const CBuildContext& context);
    CButton(CView& parent, const CBuildContext& context, const ViewParameters& parameters, int32_t style,
        uint32_t kind, EButtonValue value = kOff);
    // As large as the look is.
    static void fillDefaults(CBuildContext& context);

    CPoint getMinimumSize() const override;
    void draw(const CPaintRecord& record) override;
    void drawButton(const CPaintRecord& record, const CRect& rect) override { }
    void onDeactivate() override;
    bool handleKey(const CKeyboardMessage& message) override;

protected:
    // Null is none.
    void setLook(std::unique_ptr<CButtonGraphic> look);
    // What lies on the look; without anything there, the look says how large it is.
    virtual CPoint getFaceSize() const;
    virtual bool looksPressed() const { return isOn() || (getDrawState() & kPressed) != 0; }
    // The state for a picture on the button.
    InterfaceState getPictureState() const;

private:
    CBrush getLookBackground() override { return getBackgroundBrush().brush; }
    CRect getLookArea() override { return getDrawRegion().getBounds(); }

    // None when the one that was registered for it could not be made.
    std::unique_ptr<CButtonGraphic> m_look;
    // The space bar was perhaps pressed in this window, and is released when it comes back from another one.
    bool m_skipsNextSpace = false;
};

}
