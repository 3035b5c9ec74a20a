#pragma once

#include "framework/panes/docks/tab_pane.h"
#include "framework/panes/tabs/tab_menu_button.h"

namespace Zalmo {

class CTabStack;
enum class TabDrop : uint8_t;

enum class KeepPane : bool { No, Yes };

// Panels that stand behind one another, with a row of tabs above them and a grip below. A click brings a tab
// to the front; a double click closes the dock to its row of tabs or opens it again. Tabs can be dragged to
// other places.
class CTabDock : public CPane
{
public:
    static constexpr int32_t kBarHeight = 18;
    static constexpr int32_t kGripHeight = 7;
    // Beside the text of a tab.
    static constexpr int32_t kTextStart = 12;
    static constexpr int32_t kTextEnd = 20;

    // Made by the stack.
    CTabDock(CTabStack& stack, const CRect& bounds, uint32_t options, uint32_t index);
    ~CTabDock() override;
    void dispose() override;

    CTabStack& getStack() const { return m_stack; }
    uint32_t getDockIndex() const { return m_index; }
    virtual void setDockIndex(uint32_t index);
    // The part of the stack's height that it gets.
    double getShare() const { return m_share; }
    void setShare(double share) { m_share = share; }

    // The tabs, counted from 0.
    uint32_t countTabs() const { return static_cast<uint32_t>(m_tabs.size()); }
    CTabPane* getTabAt(uint32_t index) const { return index < m_tabs.size() ? m_tabs[index] : nullptr; }
    // Null when none is in front.
    CTabPane* getCurrentTab() const { return m_currentTab; }
    virtual void selectTab(CTabPane* tab);
    // The pane that the record has, or a new one. Null when a handler has removed it at once.
    virtual CTabPane* insertTab(uint32_t position, CTabRecord& record);
    CTabPane* appendTab(CTabRecord& record) { return insertTab(countTabs(), record); }
    CTabPane* insertFirstTab(CTabRecord& record) { return insertTab(0, record); }
    // True when it was the one in front. A pane that is kept is the record's, for another dock.
    virtual bool removeTab(uint32_t index, KeepPane keep);
    // The same without a word to the record; a pane that is not kept is about to go by itself.
    void takeOut(CTabPane& tab, KeepPane keep);

    // Sizes. The content is the panel, without tabs and grip.
    CRect contentRectFor(CPoint size) const;
    CPoint getContentSize() const { return { getWidth(), getHeight() - kBarHeight - kGripHeight }; }
    virtual void setContentSize(CPoint size);
    virtual SizeLimits getSizeLimits() const;
    bool isOnlyExpandedDock() const;
    // Whether the panel in front can be higher or lower; and whether the grip can be dragged.
    bool canChangeHeight() const;
    bool canResize() const;
    CRect getInteriorRect(int32_t part) const override;

    // Closed to its row of tabs. (A view has the same for a window that is minimised.)
    virtual bool isCollapsed() const { return m_isCollapsed; }
    virtual bool isExpanding() const { return m_isExpanding; }
    virtual void collapse();
    virtual void expand();
    void setCollapsed(bool isCollapsed) { isCollapsed ? collapse() : expand(); }
    void toggleCollapsed() { setCollapsed(!m_isCollapsed); }

    // The tabs get their places when they are next drawn or clicked.
    void invalidateTabLayout() { m_layoutRect = {}; }
    virtual void layoutTabs();
    CRect getMenuButtonRect() const;

    Background getBackgroundBrush() const override;
    CFont getTextFont() const override;
    CFont getBoldFont() const override;
    CFont getLabelFont() const override { return getTextFont(); }
    CFont getTitleFont() const override { return getTextFont(); }
    void draw(const CPaintRecord& record) override;
    void drawTreeDirect(const CPaintRecord& record) override;

    void mouseEnter(const CPointerEvent& event) override { trackPointer(event); }
    void mouseMoved(const CPointerEvent& event) override { trackPointer(event); }
    void mouseHover(const CPointerEvent& event) override { trackPointer(event); }
    void mouseLeave() override { m_menuButton.setRollover(false, getMenuButtonRect()); }
    void adjustCursor(const CPointerEvent& event) override;
    void primaryMouseDown(const CMouseEvent& event) override { handleMouseDown(event, 1); }
    bool primaryMultiClick(const CMouseEvent& event, uint32_t count) override;

    // Tabs of the same model can be dropped in the dock, above the first one, and below each.
    CView* acceptsDrop(const CDrop& drop) override;
    void dragEnter(const CDrop& drop) override;
    void dragWithin(const CDrop& drop) override;
    void dragLeave(const CDrop& drop) override;
    void drop(const CDrop& drop) override;

    // While a window is sized by its size box, the dock with the box is the flexible one.
    bool handleCommand(const CCommandMessage& message) override;

private:
    CRect getBarRect() const;
    CRect getGripRect() const;
    CMenu* getCurrentMenu() const;
    template <class Visit> void forEachTab(Visit visit);
    void renumberTabs(uint32_t from);
    void showPanel();
    void refreshTabs();

    std::vector<CTabPane*> getTabsFromFront() const;
    void trackPointer(const CPointerEvent& event);
    void handleMouseDown(const CMouseEvent& event, uint32_t count);
    void handleBarClick(const CMouseEvent& event, uint32_t count);
    void trackTabPress(const CMouseEvent& event, CTabPane& tab);
    void trackGrip(const CMouseEvent& event);
    void forgetClicks();

    // tab_dock_drops.cpp
    CTabPane* getDraggedTab(const CDrop& drop) const;
    TabDrop getDropAt(CPoint point) const;
    void showDrop(TabDrop place);
    CRegion getDropMark() const;

    // tab_dock_drawing.cpp
    void drawBar(const CPaintRecord& record);
    void drawTab(CSystemPort& port, const CTabPane& tab) const;
    void drawBody(const CPaintRecord& record);

    CTabStack& m_stack;
    uint32_t m_index;
    double m_share = 1;
    bool m_isCollapsed = false;
    bool m_isExpanding = false;
    std::vector<CTabPane*> m_tabs;
    CTabPane* m_currentTab = nullptr;
    CTabPane* m_pressedTab = nullptr;
    CTabPane* m_lastClickedTab = nullptr;
    // Empty while the tabs have no places.
    CRect m_layoutRect;
    TabMenuButton m_menuButton { *this };
    // What a tab that is dragged over the dock would do.
    TabDrop m_drop {};
};

}
