#pragma once

#include "standins/windows/controls/control.h"

// "BUTTON": pressed with the mouse or the space bar, it tells its parent. Most are drawn by their owner.
class ButtonControl : public Control
{
public:
    using Control::Control;

    LRESULT handle(UINT message, WPARAM wParam, LPARAM lParam) override;

private:
    DWORD kind() const { return m_window.style & BS_TYPEMASK; }
    void setPushed(bool isPushed);
    void press();
    void release();
    void click();
    void focus(bool hasFocus);
    void paint() override;
    void paintByParent(HDC context);

    bool m_isPushed = false;
    // The mouse or the space bar is held.
    bool m_isHeld = false;
    WPARAM m_check = BST_UNCHECKED;
};
