/*
 * Runs one dock of a stack: a bar of tabs at the top, the panel of the current tab under it and a
 * grip at the bottom. Tabs come and go through insertTab and takeOut, and each change of the
 * current one passes through selectTab, which also sizes the dock. Presses are sorted by place
 * into menu, tab and grip, and the last two are handed to trackers. Many of these steps call
 * handlers that may remove tabs or the dock itself, so guards are asked again before members are
 * used.
 */
#include "framework/panes/docks/tab_dock.h"

#include "framework/controls/axis.h"
#include "framework/core/messages/message.h"
#include "framework/core/values/framework_ids.h"
#include "framework/core/work_mark.h"
#include "framework/drawing/cursor.h"
#include "framework/drawing/draw_tools.h"
#include "framework/drawing/screen_port.h"
#include "framework/panes/docks/dock_ids.h"
#include "framework/panes/docks/tab_bar_tracker.h"
#include "framework/panes/docks/tab_drag.h"
#include "framework/panes/docks/tab_stack.h"
#include "framework/views/menus/menu.h"

namespace Zalmo {

namespace {

constexpr int32_t kAroundContent = CTabDock::kBarHeight + CTabDock::kGripHeight;

// A closed panel keeps its height.
constexpr uint32_t kClosedBinding = kBind_XSizeable | kBind_Top;

constexpr TabRowMetrics kRow { .height = CTabDock::kBarHeight,
    .tabTop = 0,
    .tabBottom = CTabDock::kBarHeight,
    .endInset = 0,
    .gap = 0,
    .leastStep = 8,
    // A text that is cut off if need be wants two pixels more than it covers.
    .textMargin = CTabDock::kTextStart + CTabDock::kTextEnd + 2,
    .leastWidth = 24 };

}

CTabDock::CTabDock(CTabStack& stack, const CRect& bounds, uint32_t options, uint32_t index)
    : CPane(stack, index,
        { .frame = bounds,
            .options = options | kView_InvalidOnActivate | kView_DrawBuffer,
            .binding = kBind_XSizeable | kBind_Top,
            .id = idInRun(frameworkIDs().tabDocks, index) })
    , m_stack(stack)
    , m_index(index)
{
}

CTabDock::~CTabDock()
{
    CTabDock::dispose();
}

void CTabDock::dispose()
{
    // The tab pointers are dropped before CPane::dispose runs, so that nothing called from there
    // can reach a tab through this dock.
    m_tabs.clear();
    m_currentTab = m_pressedTab = m_lastClickedTab = nullptr;
    // Asked before CPane::dispose, which ends the tie to the parent. The stack renumbers its docks
    // only after this one has left.
    const bool leavesStack = getParent();
    CPane::dispose();
    if (leavesStack)
        m_stack.renumberDocks();
}

// The id follows from the index, and the tabs' records hold the index as well, so all three have
// to change together.
void CTabDock::setDockIndex(uint32_t index)
{
    m_index = index;
    setID(idInRun(frameworkIDs().tabDocks, index));
    forEachTab([&](CTabPane& tab) { tab.getRecord()->setDockIndex(index); });
}

bool CTabDock::handleCommand(const CCommandMessage& message)
{
    if (message.id() == frameworkIDs().sizeBoxBegin)
        m_stack.setFlexibleDock(m_index);
    else if (message.id() == frameworkIDs().sizeBoxEnd)
        m_stack.chooseFlexibleDock();
    else
        return CPane::handleCommand(message);
    return true;
}

// Tabs.

// Those that are still there: a handler may remove others.
template <class Visit> void CTabDock::forEachTab(Visit visit)
{
    const CViewKeeper keeper;
    // The loop runs over a copy, since a visit may change m_tabs and make its iterators invalid.
    for (CTabPane* tab : std::vector(m_tabs))
        if (std::ranges::find(m_tabs, tab) != m_tabs.end())
            visit(*tab);
}

void CTabDock::renumberTabs(uint32_t from)
{
    const CViewKeeper keeper;
    for (uint32_t index = from; index < countTabs(); ++index)
        m_tabs[index]->setTabIndex(index);
}

void CTabDock::refreshTabs()
{
    invalidateTabLayout();
    if (isVisible())
        invalidate();
}

void CTabDock::selectTab(CTabPane* tab)
{
    if (tab == m_currentTab || (tab && tab->getDock() != this))
        return;
    const CViewKeeper keeper;
    const AliveGuard self(*this);
    // The new tab becomes current before any handler runs, so a nested call for the same tab
    // returns at once and a nested call for another one can be noticed.
    const AliveGuard<CTabPane> previous(std::exchange(m_currentTab, tab));
    // A handler may select another tab, or remove this one. Then its choice counts.
    const auto isStillCurrent = [&] { return self && m_currentTab == tab; };
    forEachTab([&](CTabPane& each) {
        if (isStillCurrent())
            each.getRecord()->setSelected(&each == tab);
        if (!isStillCurrent())
            return;
        // The new tab is hidden and pinned as well; showPanel brings it back when the sizes are
        // right.
        each.hide();
        each.setBinding(kBind_FixedTopLeft);
    });
    if (!isStillCurrent())
        return;
    if (!tab) {
        setContentSize({ CTabPane::kDefaultWidth, 0 });
        return refreshTabs();
    }

    CTabRecord& record = *tab->getRecord();
    // Unless panels bring their own sizes, the new one takes over the size of the one before it,
    // as far as its limits allow. updateSize comes first so that the record read here has the
    // present size.
    if (previous && !m_stack.getEnclosure().usesPanelSizes()) {
        previous->updateSize();
        if (previous && isStillCurrent())
            record.setSize(record.getLimits().clamp(previous->getRecord()->getLimits().size));
        if (!isStillCurrent())
            return;
    }
    const CPoint size = record.getLimits().size;
    tab->setFrame(contentRectFor(size));
    // A collapsed dock gets a content height of 0, while the panel's frame keeps its full height
    // for expand to use. The panel is still pinned here and does not follow the dock; showPanel
    // then lets it do so.
    setContentSize({ size.x, m_isCollapsed ? 0 : size.y });
    showPanel();
    if (self)
        refreshTabs();
}

void CTabDock::showPanel()
{
    if (!m_currentTab)
        return;
    m_currentTab->setBinding(m_isCollapsed ? kClosedBinding : uint32_t { kBind_Sizeable });
    m_currentTab->setShown(!m_isCollapsed);
}

// Puts a tab at a position, with the pane its record already has or a new one. The tab is not
// selected. Null is returned when the dock or the pane does not survive the handlers.
CTabPane* CTabDock::insertTab(uint32_t position, CTabRecord& record)
{
    const CViewKeeper keeper;
    const AliveGuard self(*this);
    const AliveGuard<CTabPane> tab(record.getPane() ? record.getPane() : record.createPane(*this));
    // A pane that is still in a dock, perhaps this one, leaves it first, so that it is never
    // listed twice.
    if (CTabDock* dock = tab ? tab->getDock() : nullptr)
        dock->takeOut(*tab.get(), KeepPane::Yes);
    if (!self || !tab)
        return nullptr;
    if (tab->getParent() != this)
        appendChild(tab.get());
    tab->setDock(this);
    // Counted after the pane was taken out. A position beyond the end appends: 5 in a dock with
    // three tabs becomes 3.
    const uint32_t index = std::min(position, countTabs());
    m_tabs.insert(m_tabs.begin() + index, tab.get());
    // The dock has the pane now, so the record no longer holds it as a detached one.
    record.holdDetachedPane(nullptr);
    renumberTabs(index);
    if (!self)
        return nullptr;
    if (tab && isInitialized())
        tab->initializeTree();
    refreshTabs();
    return tab.get();
}

bool CTabDock::removeTab(uint32_t index, KeepPane keep)
{
    const CViewKeeper keeper;
    const AliveGuard<CTabPane> tab(getTabAt(index));
    if (!tab)
        return false;
    // Noted now, because taking the tab out selects another one. Callers learn from the result
    // whether the current tab was removed; an index without a tab gives false.
    const bool wasCurrent = tab.get() == m_currentTab;
    if (keep == KeepPane::No) {
        delete tab.get();
        return wasCurrent;
    }
    takeOut(*tab.get(), KeepPane::Yes);
    // A handler may have inserted it elsewhere.
    if (tab && !tab->getDock())
        tab->getRecord()->holdDetachedPane(tab.get());
    return wasCurrent;
}

void CTabDock::takeOut(CTabPane& tab, KeepPane keep)
{
    const CViewKeeper keeper;
    const AliveGuard self(*this);
    auto place = std::ranges::find(m_tabs, &tab);
    // The tab behind takes over, or the one before it when there is none behind, or none at all.
    // Of A, B and C, removing B selects C and removing C selects B. This happens while the tab is
    // still listed, as its neighbours are found from its place.
    if (&tab == m_currentTab)
        selectTab(place + 1 != m_tabs.end() ? *(place + 1)
                : place != m_tabs.begin()   ? *(place - 1)
                                            : nullptr);
    // Selecting may have run handlers that changed m_tabs, so the old iterator cannot be used, and
    // the tab may be out already.
    place = std::ranges::find(m_tabs, &tab);
    if (place == m_tabs.end())
        return;
    const auto index = static_cast<uint32_t>(place - m_tabs.begin());
    m_tabs.erase(place);
    tab.setDock(nullptr);
    if (keep == KeepPane::Yes)
        removeChild(&tab);
    for (CTabPane** each : { &m_currentTab, &m_pressedTab })
        if (*each == &tab)
            *each = nullptr;
    // Clears m_lastClickedTab, the remaining pointer that could still lead to the tab.
    forgetClicks();
    renumberTabs(index);
    if (self)
        refreshTabs();
}

// Sizes.

CRect CTabDock::contentRectFor(CPoint size) const
{
    const CRect bounds = getBounds();
    return rectAt({ bounds.left, bounds.top + kBarHeight }, size);
}

CRect CTabDock::getInteriorRect(int32_t) const
{
    return contentRectFor(getContentSize());
}

CRect CTabDock::getBarRect() const
{
    const CRect bounds = getBounds();
    return { bounds.left, bounds.top, bounds.right, bounds.top + kBarHeight };
}

CRect CTabDock::getGripRect() const
{
    const CRect bounds = getBounds();
    return { bounds.left, bounds.bottom - kGripHeight, bounds.right, bounds.bottom };
}

CRect CTabDock::getMenuButtonRect() const
{
    const CRect bar = getBarRect();
    return { bar.right - TabMenuButton::kWidth, bar.top, bar.right, bar.bottom };
}

void CTabDock::setContentSize(CPoint size)
{
    // Added in 64 bits and cut to the range, as a height near INT32_MAX would overflow with the
    // bar and the grip.
    setSize(size.x, saturateToInt32(int64_t { size.y } + kAroundContent));
}

// Without a current tab the content can have no height, except in a lone empty dock, which may
// grow without limit. When collapsed, all three heights come down to the bar and the grip, so
// nothing can stretch the dock.
SizeLimits CTabDock::getSizeLimits() const
{
    const bool isOnlyAndEmpty = m_tabs.empty() && m_stack.countDocks() == 1;
    SizeLimits limits { {}, {}, { INT32_MAX, isOnlyAndEmpty ? INT32_MAX : 0 } };
    if (m_currentTab)
        limits = m_currentTab->getRecord()->getLimits();
    for (CPoint* each : { &limits.size, &limits.minimum, &limits.maximum })
        each->y = saturateToInt32(int64_t { m_isCollapsed ? 0 : each->y } + kAroundContent);
    return limits;
}

bool CTabDock::isOnlyExpandedDock() const
{
    const std::vector<CTabDock*> docks = m_stack.getDocks();
    return !m_isCollapsed && std::ranges::all_of(docks, [this](const CTabDock* dock) {
        return dock == this || dock->isCollapsed();
    });
}

bool CTabDock::canChangeHeight() const
{
    return m_currentTab && !m_isCollapsed && m_currentTab->getRecord()->getLimits().canChangeHeight();
}

bool CTabDock::canResize() const
{
    // When panels bring their own sizes, the stack as a whole may change its height and nothing
    // below has to give way. Otherwise a dock below must be able to take the difference.
    return m_stack.hasResizableAbove(m_index)
        && (m_stack.getEnclosure().usesPanelSizes() || m_stack.hasResizableBelow(m_index));
}

void CTabDock::collapse()
{
    if (m_isCollapsed)
        return;
    const CViewKeeper keeper;
    const AliveGuard self(*this);
    // The present size goes into the record while the panel is still open.
    if (m_currentTab)
        m_currentTab->updateSize();
    m_isCollapsed = true;
    // The closed binding has to be set before the dock shrinks, or the panel would shrink with it
    // and its height would be lost for expand.
    showPanel();
    if (!self)
        return;
    setContentSize({ getContentSize().x, 0 });
    refreshTabs();
    m_stack.rearrange();
    forgetClicks();
}

void CTabDock::expand()
{
    if (!m_isCollapsed)
        return;
    const CViewKeeper keeper;
    const AliveGuard self(*this);
    const WorkMark expanding(*this, &CTabDock::m_isExpanding);
    m_isCollapsed = false;
    // The opposite order to collapse: the dock grows while the panel still has its closed binding.
    // For a panel 200 high the content goes from 0 to 200; were the panel sizeable already, it
    // would grow by 200 too.
    setContentSize({ getContentSize().x, m_currentTab ? m_currentTab->getHeight() : 0 });
    showPanel();
    if (!self)
        return;
    refreshTabs();
    m_stack.rearrange();
    forgetClicks();
}

void CTabDock::layoutTabs()
{
    CRect area = getBounds();
    area.bottom -= kGripHeight;
    // The places stay valid as long as the area does. Whoever changes tabs or their texts must
    // call refreshTabs, or the old places are kept.
    if (m_layoutRect == area)
        return;
    m_layoutRect = area;
    std::vector<int32_t> widths;
    CDesktopPort port;
    // Measured in the order of m_tabs, so that the places that come back can be assigned by the
    // same index.
    for (const CTabPane* tab : m_tabs)
        widths.push_back(port.getTextWidth(tab->getRecord()->getTabWidthText(), getTextFont()));
    const std::vector<TabPlace> places = placeTabsOn(kRow, area, widths);
    for (std::size_t index = 0; index < m_tabs.size(); ++index)
        m_tabs[index]->setTabPlace(places[index]);
}

std::vector<CTabPane*> CTabDock::getTabsFromFront() const
{
    return tabsFromFront<CTabPane>(m_tabs, m_currentTab, m_pressedTab);
}

// The mouse.

CMenu* CTabDock::getCurrentMenu() const
{
    return m_currentTab ? m_currentTab->getRecord()->getMenu() : nullptr;
}

void CTabDock::trackPointer(const CPointerEvent& event)
{
    const CRect button = getMenuButtonRect();
    // Without a menu for the current tab the button never lights up, even with the pointer over
    // its place.
    m_menuButton.setRollover(
        getCurrentMenu() && containsPoint(button, event.position.floorToPoint()), button);
}

void CTabDock::adjustCursor(const CPointerEvent& event)
{
    if (!containsPoint(getGripRect(), event.position.floorToPoint()) || !canResize())
        return CPane::adjustCursor(event);
    (event.modifiers.has(CKeyModifiers::kAlt) ? CIconCursor::bothSidesResizeCursor()
                                              : CIconCursor::rowResizeCursor())
        .set();
}

// The tab and the click count are reset together, so that the next click on a tab starts a new
// count and is not taken for the second half of a double click.
void CTabDock::forgetClicks()
{
    m_lastClickedTab = nullptr;
    resetClickCount();
}

// Later clicks of a series take the same way as the first, with their count, so that quick clicks
// on different tabs still select them.
bool CTabDock::primaryMultiClick(const CMouseEvent& event, uint32_t count)
{
    handleMouseDown(event, count);
    return true;
}

void CTabDock::handleMouseDown(const CMouseEvent& event, uint32_t count)
{
    const CPoint point = event.position.floorToPoint();
    const bool canBeUsed = isEnabled() && isActive();
    if (canBeUsed && containsPoint(getBarRect(), point))
        return handleBarClick(event, count);
    if (canBeUsed && containsPoint(getGripRect(), point) && canResize())
        trackGrip(event);
    else
        forgetClicks();
}

void CTabDock::handleBarClick(const CMouseEvent& event, uint32_t count)
{
    // The tabs are looked up by their places, which may be out of date since the last change.
    layoutTabs();
    const CPoint point = event.position.floorToPoint();
    const CRect button = getMenuButtonRect();
    // The menu button comes before the tabs, so it gets the click where a tab reaches under it.
    if (CMenu* menu = getCurrentMenu(); menu && containsPoint(button, point)) {
        forgetClicks();
        return m_menuButton.openMenu(event, button, *menu, *m_currentTab);
    }
    CTabPane* tab = findTabAtPoint(getTabsFromFront(), point);
    if (!tab)
        return forgetClicks();

    setLastClick(event);
    // Where the docks share a given height, the last open one has to stay open, since no other
    // could take over its height.
    const bool canCollapse = m_stack.getEnclosure().usesPanelSizes() || !isOnlyExpandedDock();
    // Both clicks must hit the same tab. After a click on A, a quick one on B has a count of 2,
    // but the tab before was A, so B is only pressed. The exchange notes the new tab in either
    // case.
    if (std::exchange(m_lastClickedTab, tab) == tab && count >= 2 && canCollapse)
        toggleCollapsed();
    else
        trackTabPress(event, *tab);
}

// The tab is selected on release, and only if it was not dragged by 4 or more in the meantime.
// Until then m_pressedTab marks it as held.
void CTabDock::trackTabPress(const CMouseEvent& event, CTabPane& tab)
{
    constexpr CDoublePoint kThreshold { 4, 4 };
    const CPoint corner = originOf(getBounds());
    const CPoint point = event.position.floorToPoint();
    const AliveGuard self(*this);
    const AliveGuard pressed(tab);
    m_pressedTab = &tab;
    redrawRegion(CRegion(tab.getTabRect()), Paint::Now);
    const bool wasDragged =
        CTabDrag(tab, { point.x - corner.x, point.y - corner.y }).track(event, kThreshold);
    // The dock is checked before the tab, because m_pressedTab is its member; the drag may have
    // removed either.
    if (!self)
        return;
    m_pressedTab = nullptr;
    if (!pressed)
        return;
    invalidateRegion(CRegion(tab.getTabRect()));
    if (wasDragged)
        return;
    tab.select();
    if (self)
        m_stack.getEnclosure().refreshEnclosure();
}

void CTabDock::trackGrip(const CMouseEvent& event)
{
    const AliveGuard self(*this);
    // The total height is kept when the enclosure sets it, or when Alt is held. The docks below
    // then give up what those above gain.
    const bool keepsHeight =
        !m_stack.getEnclosure().usesPanelSizes() || event.modifiers.has(CKeyModifiers::kAlt);
    CMouseEvent onScreen = event;
    // The docks move during the drag, so the mouse is followed in screen coordinates, which do
    // not.
    onScreen.position = localToScreen(event.position);
    CTabBarTracker(*this, TakeFromBelow { keepsHeight }).track(onScreen);
    if (self)
        forgetClicks();
}

}
