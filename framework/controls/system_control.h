#pragma once

#include "framework/platform/font.h"
#include "framework/views/native_control.h"
#include "framework/views/native_pane.h"

namespace Zalmo {

// A pane that holds a control of the system, which does its own drawing. The pane says where the control is,
// what can be seen of it, and whether it takes the keyboard and the mouse; it hears all messages of the
// control first.
//
// The subclass makes the control in its constructor, in a window that is open (`createNativeWindow`); outside
// a window there is none, and nothing that needs it does anything. As the pane has port coordinates, its own
// ones are those of the window.
class CSystemControl : public CNativePane, public NativeControl
{
public:
    // The insets are how much larger the pane is than the control, on each side.
    CSystemControl(
        CView& parent, const ViewParameters& parameters, const CFont& font, const CRect& insets = {});
    CSystemControl(CView& parent, const CBuildContext& context, const CRect& insets = {});
    CSystemControl(CView& parent, const CBuildContext& context, const ViewParameters& parameters,
        const CFont& font, const CRect& insets = {});
    // The text is localized.
    virtual void setText(const CStr& text);
    CStr getText() const;
    virtual void setFont(const CFont& font);
    const CFont& getFont() const { return m_font; }
    // What the control leaves free of its place beside the insets.
    virtual CRect getNativeInsets() const { return {}; }
    virtual void updateNativeRegion();

    CRect getFrame() const override;
    void frameChanged(const CRect& delta) override;
    void updateNativeWindows() override { updateNativeRegion(); }
    bool needsRedrawAfterScroll(int32_t dx, int32_t dy) override;
    void draw(const CPaintRecord& record) override;
    void onShow() override;

protected:
    void createNativeWindow(const NativeWindow& description);
    LRESULT handleNativeMessage(const CNativeMessage& message) override;
    virtual LRESULT onPaint(const CNativeMessage& message) { return callNativeProc(message); }
    virtual LRESULT onOtherMessage(const CNativeMessage& message) { return callNativeProc(message); }
    virtual LRESULT onCancelMode(const CNativeMessage& message) { return callNativeProc(message); }
    virtual LRESULT onSetCursor(const CNativeMessage& message);
    virtual LRESULT onKillFocus(const CNativeMessage& message) { return callNativeProc(message); }
    // A press comes to the pane first, and to nobody while a field may not lose the keyboard.
    virtual LRESULT onLeftButtonDown(const CNativeMessage& message);
    virtual LRESULT onLeftButtonUp(const CNativeMessage& message);
    virtual LRESULT onLeftButtonDoubleClick(const CNativeMessage& message);
    virtual LRESULT onRightButtonDown(const CNativeMessage& message);
    virtual LRESULT onRightButtonUp(const CNativeMessage& message);
    virtual LRESULT onRightButtonDoubleClick(const CNativeMessage& message);

private:
    using MouseHook = void (CView::*)(const CMouseEvent&);

    static LRESULT nativeProcedure(HWND window, UINT message, WPARAM wParam, LPARAM lParam);
    LRESULT handleMouse(const CNativeMessage& message, MouseHook hook);
    // Where the control would be if all of it could be seen.
    CRect getNativeRect() const;
    void sendFont();

    CRect m_insets;
    CFont m_font;
};

}
