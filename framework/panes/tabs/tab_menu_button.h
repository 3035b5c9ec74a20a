#pragma once

#include "framework/drawing/picture.h"
#include "framework/views/view.h"

namespace Zalmo {

class CMenu;

// The button at the end of a row of tabs, which opens the menu of the tab in front. The view that shows the
// tabs has one, and says where it is at the moment.
class TabMenuButton
{
public:
    static constexpr int32_t kWidth = 18;
    // What the ground of the button takes from the lower edge of the row.
    static constexpr int32_t kGroundWidth = 37;

    explicit TabMenuButton(CView& owner)
        : m_owner(owner)
    {
    }

    void setRollover(bool isOver, const CRect& place);
    InterfaceState getLook() const;

    // Until the user has chosen. The commands go to the receiver, or to the view in it that has the keyboard.
    void openMenu(const CMouseEvent& event, const CRect& place, CMenu& menu, CMessenger& receiver);

    // The ground is that of the tab in front.
    void draw(CSystemPort& port, const CRect& place, const CBrush& ground) const;

private:
    enum State : uint32_t {
        kPressed = 0x2,
        kRollover = 0x4,
    };

    void setState(uint32_t state, const CRect& place);

    CView& m_owner;
    uint32_t m_state = 0;
};

}
