#pragma once

#include "framework/views/menus/menu.h"
#include "framework/views/pane.h"
#include "framework/views/popup_position.h"

namespace Zalmo {

// A well that can be clicked, such as a colour, with an arrow at its end that opens a menu. A click is a
// command with the pane's id.
class CWellPopup : public CPane
{
public:
    CWellPopup(CView& parent, const ViewParameters& parameters, CMenu* menu = nullptr)
        : CPane(parent, parameters)
        , m_menu(menu)
    {
    }
    CWellPopup(CView& parent, const CBuildContext& context);

    // The menu is not the pane's own.
    void setMenu(CMenu* menu);
    void setPopupPosition(const PopupPosition& position) { m_position = position; }

    CRect getWellRect() const;
    CRect getArrowRect() const;
    bool isPressed() const { return m_isPressed; }
    void showPressed(bool isPressed, Paint paint) { setState(isPressed, m_isRollover, paint); }
    // Only for what is in the well.
    bool isRollover() const { return m_isRollover; }
    // What is in the well; white unless a subclass knows better.
    virtual void drawWell(const CPaintRecord& record, const CRect& rect);

    void sendClick(CKeyModifiers modifiers, CTime time);
    // As the user does it. False when it cannot be clicked now.
    bool click();

    void draw(const CPaintRecord& record) override;
    void mouseEnter(const CPointerEvent&) override { setState(m_isPressed, true, Paint::Now); }
    void mouseMoved(const CPointerEvent&) override { setState(m_isPressed, true, Paint::Now); }
    void mouseHover(const CPointerEvent&) override { setState(m_isPressed, true, Paint::Now); }
    void mouseLeave() override { setState(m_isPressed, false, Paint::Now); }
    void primaryMouseDown(const CMouseEvent& event) override;
    void contextMouseDown(const CMouseEvent& event) override { primaryMouseDown(event); }

private:
    void setState(bool isPressed, bool isRollover, Paint paint);

    AliveGuard<CMenu> m_menu;
    PopupPosition m_position;
    bool m_isPressed = false;
    bool m_isRollover = false;
};

}
