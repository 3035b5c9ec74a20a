/*
 * Declares a pane with a borrowed menu and a variant that draws an arrow. The base class handles
 * the mouse and the opening but draws no picture of its own state; a derived class does so with
 * getPictureState. Both can be built from code or from a build context, and the latter starts
 * without a menu until setMenu is called.
 */
#pragma once

#include "framework/drawing/picture.h"
#include "framework/views/menus/menu.h"
#include "framework/views/pane.h"
#include "framework/views/popup_position.h"

namespace Zalmo {

// A pane that opens a menu when it is pressed.
class CMenuPopup : public CPane
{
public:
    CMenuPopup(CView& parent, const ViewParameters& parameters, CMenu* menu = nullptr)
        : CPane(parent, parameters)
        , m_menu(menu)
    {
    }
    CMenuPopup(CView& parent, const CBuildContext& context);

    // Not the pane's own.
    CMenu* getMenu() const { return m_menu.get(); }
    void setMenu(CMenu* menu);
    // Needs no redraw, as the position is read when the menu is next opened.
    void setPopupPosition(const PopupPosition& position) { m_position = position; }

    bool isPressed() const { return m_isPressed; }
    bool isRollover() const { return m_isRollover; }

    // Enter, move and hover do the same, so the rollover comes back with whichever arrives first
    // after a menu has closed.
    void mouseEnter(const CPointerEvent&) override { setState(m_isPressed, true); }
    void mouseMoved(const CPointerEvent&) override { setState(m_isPressed, true); }
    void mouseHover(const CPointerEvent&) override { setState(m_isPressed, true); }
    void mouseLeave() override { setState(m_isPressed, false); }
    void primaryMouseDown(const CMouseEvent& event) override;
    void contextMouseDown(const CMouseEvent& event) override { primaryMouseDown(event); }

protected:
    // Without a menu the pane looks disabled.
    InterfaceState getPictureState() const;
    // Paints at once by default, so that the pressed look appears without waiting for a later
    // update.
    void setState(bool isPressed, bool isRollover, Paint paint = Paint::Now);
    void openMenu(const CMouseEvent& event);

private:
    // Can be null, so test it before use; openMenu passes even a null on to the opener.
    AliveGuard<CMenu> m_menu;
    PopupPosition m_position;
    bool m_isPressed = false;
    bool m_isRollover = false;
};

// The same with an arrow.
class CFlyoutPopup : public CMenuPopup
{
public:
    CFlyoutPopup(CView& parent, const ViewParameters& parameters, CMenu* menu = nullptr,
        int32_t controlSize = kControlSize_Normal)
        : CMenuPopup(parent, parameters, menu)
        , m_controlSize(controlSize)
    {
    }
    CFlyoutPopup(CView& parent, const CBuildContext& context);
    static void fillDefaults(CBuildContext& context);

    // The minimum is the arrow's full size, which is also the default size from fillDefaults.
    CPoint getMinimumSize() const override { return sizeFor(m_controlSize); }
    void draw(const CPaintRecord& record) override;

private:
    // Static, because fillDefaults needs the size before there is a pane. Small gives 14 by 7, and
    // any other value 18 by 13.
    static constexpr CPoint sizeFor(int32_t controlSize)
    {
        return controlSize == kControlSize_Small ? CPoint(14, 7) : CPoint(18, 13);
    }

    int32_t m_controlSize;
};

}
