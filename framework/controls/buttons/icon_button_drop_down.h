#pragma once

#include "framework/controls/buttons/icon_button.h"
#include "framework/views/menus/menu.h"
#include "framework/views/popup_position.h"

namespace Zalmo {

// A button with an arrow that opens a menu when it is pressed. A wide one shows its icon beside the arrow.
class CIconButtonDropDown : public CIconButton
{
public:
    CIconButtonDropDown(CView& parent, const ViewParameters& parameters, const Icon& icon,
        int32_t style = kButtonStyle_Default, uint32_t kind = kPushButton, EButtonValue value = kOff);
    CIconButtonDropDown(CView& parent, const CBuildContext& context);
    CIconButtonDropDown(CView& parent, const CBuildContext& context, const ViewParameters& parameters,
        const Icon& icon, int32_t style, uint32_t kind, EButtonValue value = kOff);

    // The menu is not the button's own.
    void setMenu(CMenu* menu);
    void setMenuPosition(const PopupPosition& position) { m_position = position; }

    void drawButton(const CPaintRecord& record, const CRect& rect) override;
    void primaryMouseDown(const CMouseEvent& event) override;

private:
    const CPicture& getArrow(bool isWide) const;

    AliveGuard<CMenu> m_menu;
    PopupPosition m_position;
    CPicture m_arrow;
    CPicture m_darkArrow;
};

}
