#pragma once

#include "framework/controls/buttons/button_control.h"
#include "framework/controls/system_control.h"
#include "framework/drawing/widget_skin.h"

namespace Zalmo {

// A button of the system: that takes the mouse, the focus and the space bar, and says when it was clicked.
// How it looks, and which value it has, is up to the framework.
class CSystemButton : public CSystemControl, public CButtonControl
{
public:
    CPane& getPane() override { return *this; }
    // Takes the keyboard, too.
    bool press() override;
    virtual void sendClick(CKeyModifiers modifiers, CTime time) { tellCommand(modifiers, time); }

    // The "&" in the text marks the mnemonic, which presses the button.
    void setText(const CStr& text) override;
    bool canTakeFocus(const CKeyboardMessage&) override { return press(); }
    bool handleCommand(WORD notification) override;
    LRESULT handleDrawItem(const DRAWITEMSTRUCT& item) override;

    // While a view uses the space bar itself, it presses no button of the system.
    static void suppressSpaceKey();
    static void allowSpaceKey();

protected:
    CSystemButton(CView& parent, const ViewParameters& parameters, const CFont& font, uint32_t kind);
    CSystemButton(CView& parent, const CBuildContext& context, const CFont& font, uint32_t kind);
    // For constructors.
    void createButton(const CStr& title);

    // The corner of the rectangle is at 0, 0.
    virtual void drawFace(CSystemPort& port, const CRect& rect, WidgetState state) = 0;
    // Whether the system's button gets the key, not the window.
    virtual bool wantsKey(const CKeyboardMessage& message) const;

    // The width of a label and the height of a line.
    static CPoint measureLabel(CSystemPort& port, const CStr& label, const CFont& font);
    // Nothing without a window.
    CPoint measureOwnLabel() const;

    LRESULT onPaint(const CNativeMessage& message) override;
    LRESULT onOtherMessage(const CNativeMessage& message) override;
    LRESULT onLeftButtonDown(const CNativeMessage& message) override;
    LRESULT onLeftButtonDoubleClick(const CNativeMessage& message) override;
    LRESULT handleKeyMessage(const CNativeMessage& message) override;

private:
    void paintInto(HDC context);

    // Since it was pressed with the mouse.
    bool m_isClicked = false;
};

}
