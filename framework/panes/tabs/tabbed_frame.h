#pragma once

#include "framework/panes/tabs/switch_pane.h"
#include "framework/panes/tabs/tab_menu_button.h"
#include "framework/panes/tabs/tab_row.h"
#include "framework/panes/tabs/tabbed_pane.h"

namespace Zalmo {

// A switch pane with a row of tabs along its upper edge: a click on one brings its page to the front and
// tells the supervisor (CValueMessage::kChanged). The tabs have texts, or in the icon bar's style pictures,
// over a line with the text of the page in front.
//
// Its pages are tabbed panes; panes of other classes get no tab. Indexes are those of the switch pane.
class CTabbedFrame : public CSwitchPane
{
public:
    struct Look
    {
        CFont labelFont;
        // Of the tab in front. All texts are measured in it.
        CFont selectedFont;
        // A TabStyle.
        int32_t style = kTabStyle_Default;
    };

    CTabbedFrame(CView& parent, const ViewParameters& parameters, const Look& look, CObjID caseId = {});
    CTabbedFrame(CView& parent, const CBuildContext& context);
    static void fillDefaults(CBuildContext& context);

    uint32_t countTabs() const { return countCases(); }
    uint32_t countShownTabs() const { return static_cast<uint32_t>(getShownTabs().size()); }
    CTabbedPane* getTabAt(uint32_t index) const { return dynamic_cast<CTabbedPane*>(caseAt(index)); }
    CTabbedPane* getCurrentTab() const { return dynamic_cast<CTabbedPane*>(getCurrentCase()); }
    uint32_t getCurrentTabIndex() const { return getCaseIndex(); }

    // The message may do away with the frame.
    void selectCase(CObjID id);
    void selectTabAt(uint32_t index) { selectCase(getCaseIdAt(index)); }
    // With null all pages are hidden, and no message is sent.
    void selectTab(CTabbedPane* tab);

    // When the tab in front goes, its neighbour takes its place.
    void setTabShown(CTabbedPane* tab, bool isShown);
    void setTabShownForCase(CObjID id, bool isShown);
    void setTabShownAt(uint32_t index, bool isShown) { setTabShown(getTabAt(index), isShown); }

    // The tabs get their places when they are next drawn or clicked, if the frame has another size then or
    // this was called.
    void invalidateTabLayout() { m_layoutRect = {}; }
    void layoutTabs();
    // The tabs stay where they are until then.
    void setTabFonts(const CFont& selectedFont, const CFont& labelFont);

    // So wide the pages are when all tabs have room side by side.
    int32_t getComfortablePageWidth() const;

    // All but the border, and the place of the button for the tab's menu.
    CRect getInnerRect() const;
    CRect getMenuButtonRect() const;
    // Null when there is none at the point, or the point is not in the row.
    CTabbedPane* findTabAt(CPoint point);

    CRect getInteriorRect(int32_t part) const override;
    Background getBackgroundBrush() const override;
    void draw(const CPaintRecord& record) override;
    void mouseEnter(const CPointerEvent& event) override { trackPointer(event); }
    void mouseMoved(const CPointerEvent& event) override { trackPointer(event); }
    void mouseHover(const CPointerEvent& event) override { trackPointer(event); }
    void mouseLeave() override;
    void showTip(const CPointerEvent& event) override;
    void primaryMouseDown(const CMouseEvent& event) override;

protected:
    void caseRemoved() override;

private:
    bool isIconBar() const { return m_look.style == kTabStyle_IconBar; }
    CRect getStripRect() const;

    std::vector<CTabbedPane*> getShownTabs() const;
    // Null also when its tab is hidden.
    CTabbedPane* getTabInFront() const;
    // The shown tabs, by which covers which.
    std::vector<CTabbedPane*> getTabsFromFront() const;
    CTabbedPane* hitTab(CPoint point);
    std::vector<int32_t> measureTexts(const std::vector<CTabbedPane*>& tabs) const;

    void setHotTab(CTabbedPane* tab);
    void trackPointer(const CPointerEvent& event);
    void trackTabPress(const CMouseEvent& event, CTabbedPane& tab);
    void redrawTab(const CTabbedPane* tab);

    // tabbed_frame_drawing.cpp
    void drawStrip(const CPaintRecord& record);
    void drawPage(const CPaintRecord& record);
    void drawTextTab(CSystemPort& port, const CTabbedPane& tab) const;
    void drawIconGround(CSystemPort& port) const;
    void drawIconTab(CSystemPort& port, const CTabbedPane& tab) const;
    void drawCaption(CSystemPort& port, const CTabbedPane& tab) const;

    Look m_look;
    const TabRowMetrics m_metrics;
    TabMenuButton m_menuButton { *this };
    // Empty while the tabs have no places.
    CRect m_layoutRect;
    AliveGuard<CTabbedPane> m_pressedTab;
    AliveGuard<CTabbedPane> m_hotTab;
};

}
