#pragma once

#include "framework/drawing/picture.h"
#include "framework/panes/tabs/case_pane.h"
#include "framework/panes/tabs/tab_row.h"

namespace Zalmo {

class CMenu;

// A page of a tabbed frame, and what the frame shows on its tab: the case text, or an icon.
class CTabbedPane : public CCasePane
{
public:
    enum class Tab : bool { Hidden, Shown };

    CTabbedPane(CView& parent, const ViewParameters& parameters, const CStr& caseText,
        const CPicture& icon = {}, Tab tab = Tab::Shown);
    CTabbedPane(CView& parent, const CBuildContext& context);

    const CPicture& getIcon() const { return m_icon; }
    void setIcon(const CPicture& icon) { m_icon = icon; }
    // The frame has a button for it while the page is in front. Null for none; the menu stays the caller's.
    CMenu* getTabMenu() const { return m_menu.get(); }
    void setTabMenu(CMenu* menu);
    // The text is the tip of the tab. To be called after it has changed.
    void updateTip();

    // Whether the frame shows the tab. It is the frame that changes it (see CTabbedFrame::setTabShown): a
    // page without a tab is hidden, but one that has it again comes to the front only when it is chosen.
    bool isTabShown() const { return m_isTabShown; }
    void setShownFlag(bool isShown);

    // Where the tab is and where a click chooses it, in the frame's coordinates. The frame says so.
    const CRect& getTabRect() const { return m_place.rect; }
    const CRegion& getHitRegion() const { return m_place.hitRegion; }
    void setTabPlace(const TabPlace& place) { m_place = place; }

    // The tip is for the tab, not for the page.
    void showTip(const CPointerEvent& event) override;
    CRect getTipRect(const CTip& tip) const override { return parentToLocal(m_place.rect); }

private:
    AliveGuard<CMenu> m_menu;
    CPicture m_icon;
    TabPlace m_place;
    bool m_isTabShown = true;
};

}
