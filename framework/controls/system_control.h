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

    CRect getFrame() const override;

protected:
    void createNativeWindow(const NativeWindow& description);
    CRect getNativeRect() const override;
    void placeNativeWindow() override;
    LRESULT onSetCursor(const CNativeMessage& message) override;

private:
    static LRESULT nativeProcedure(HWND window, UINT message, WPARAM wParam, LPARAM lParam);
    void sendFont();

    CRect m_insets;
    CFont m_font;
};

}
