#pragma once

#include "framework/panes/popups/menu_popup.h"

namespace Zalmo {

// A well that can be clicked, such as a colour, with an arrow at its end that opens the menu. A click is a
// command with the pane's id.
class CWellPopup : public CMenuPopup
{
public:
    using CMenuPopup::CMenuPopup;

    CRect getWellRect() const;
    CRect getArrowRect() const;
    void showPressed(bool isPressed, Paint paint) { setState(isPressed, isRollover(), paint); }
    // What is in the well; white unless a subclass knows better.
    virtual void drawWell(const CPaintRecord& record, const CRect& rect);

    void sendClick(CKeyModifiers modifiers, CTime time);
    // As the user does it. False when it cannot be clicked now.
    bool click();

    void draw(const CPaintRecord& record) override;
    void primaryMouseDown(const CMouseEvent& event) override;
};

}
