#include "framework/panes/tabs/tabbed_frame.h"

#include "framework/core/messages/message.h"
#include "framework/core/values/rect_math.h"
#include "framework/drawing/screen_port.h"
#include "framework/views/builders/attribute_readers.h"
#include "framework/views/builders/view_builder.h"
#include "framework/views/menus/menu.h"
#include "framework/views/tracking/tip.h"
#include "framework/views/tracking/view_tracker.h"

namespace Zalmo {

namespace {

const CPaneBuilder<CTabbedFrame> builder("CTabbedFrame");

// Around the row and the page.
constexpr int32_t kBorder = 1;
// Within that.
constexpr int32_t kAroundPage = 1;

}

CTabbedFrame::CTabbedFrame(CView& parent, const ViewParameters& parameters, const Look& look, CObjID caseId)
    : CSwitchPane(parent, parameters, caseId)
    , m_look(look)
    , m_metrics(tabRowMetrics(look.style, look.selectedFont))
{
    setDrawBuffer(true);
}

CTabbedFrame::CTabbedFrame(CView& parent, const CBuildContext& context)
    : CSwitchPane(parent, context)
    , m_look { readLabelFont(context), readBoldLabelFont(context), readTabStyle(context, kTabStyle_Default) }
    , m_metrics(tabRowMetrics(m_look.style, m_look.selectedFont))
{
    setDrawBuffer(true);
}

void CTabbedFrame::fillDefaults(CBuildContext& context)
{
    constexpr int32_t kEdge = kBorder + kAroundPage;
    const TabRowMetrics metrics =
        tabRowMetrics(readTabStyle(context, kTabStyle_Default), readBoldLabelFont(context));
    context.attributes.setDefaultSize(2 * kEdge, metrics.height + 2 * kEdge);
    context.attributes.setDefaultMargins({ kEdge, metrics.height + kEdge, kEdge, kEdge });
}

// Geometry.

CRect CTabbedFrame::getInnerRect() const
{
    const CRect bounds = getBounds();
    return { bounds.left + kBorder, bounds.top + kBorder, bounds.right - kBorder, bounds.bottom - kBorder };
}

CRect CTabbedFrame::getStripRect() const
{
    const CRect inner = getInnerRect();
    return { inner.left, inner.top, inner.right, inner.top + m_metrics.height };
}

// Pages are made while the frame has no size yet. Theirs is less than none then, and grows with the frame.
CRect CTabbedFrame::getInteriorRect(int32_t) const
{
    const CRect inner = getInnerRect();
    return { inner.left + kAroundPage, inner.top + kAroundPage + m_metrics.height, inner.right - kAroundPage,
        inner.bottom - kAroundPage };
}

CRect CTabbedFrame::getMenuButtonRect() const
{
    const CRect strip = getStripRect();
    const int32_t left = strip.right - TabMenuButton::kWidth;
    return isIconBar() ? CRect(left, strip.top + m_metrics.tabBottom, strip.right, strip.bottom - 1)
                       : CRect(left, strip.top, strip.right, strip.bottom);
}

std::vector<int32_t> CTabbedFrame::measureTexts(const std::vector<CTabbedPane*>& tabs) const
{
    std::vector<int32_t> widths;
    CDesktopPort port;
    for (const CTabbedPane* tab : tabs)
        widths.push_back(isIconBar() ? 0 : port.getTextWidth(tab->getCaseText(), m_look.selectedFont));
    return widths;
}

int32_t CTabbedFrame::getComfortablePageWidth() const
{
    const std::vector<TabSpan> spans = placeTabs(m_metrics, 0, INT32_MAX, measureTexts(getShownTabs()));
    const int32_t tabs = spans.empty() ? 0 : spans.back().left + spans.back().width;
    return tabs + 2 * (m_metrics.endInset - kAroundPage);
}

void CTabbedFrame::layoutTabs()
{
    const CRect inner = getInnerRect();
    if (m_layoutRect == inner)
        return;
    m_layoutRect = inner;

    const std::vector<CTabbedPane*> tabs = getShownTabs();
    const std::vector<TabPlace> places = placeTabsOn(m_metrics, inner, measureTexts(tabs));
    for (std::size_t index = 0; index < tabs.size(); ++index)
        tabs[index]->setTabPlace(places[index]);
}

void CTabbedFrame::setTabFonts(const CFont& selectedFont, const CFont& labelFont)
{
    m_look.selectedFont = selectedFont;
    m_look.labelFont = labelFont;
    invalidateAll();
}

// Tabs.

std::vector<CTabbedPane*> CTabbedFrame::getShownTabs() const
{
    std::vector<CTabbedPane*> tabs;
    for (CCasePane* page : getCases())
        if (auto* tab = dynamic_cast<CTabbedPane*>(page); tab && tab->isTabShown())
            tabs.push_back(tab);
    return tabs;
}

CTabbedPane* CTabbedFrame::getTabInFront() const
{
    CTabbedPane* tab = getCurrentTab();
    return tab && tab->isTabShown() ? tab : nullptr;
}

std::vector<CTabbedPane*> CTabbedFrame::getTabsFromFront() const
{
    return tabsFromFront<CTabbedPane>(getShownTabs(), getTabInFront(), m_pressedTab.get());
}

CTabbedPane* CTabbedFrame::hitTab(CPoint point)
{
    layoutTabs();
    return findTabAtPoint(getTabsFromFront(), point);
}

CTabbedPane* CTabbedFrame::findTabAt(CPoint point)
{
    CRect row = getStripRect();
    row.bottom = row.top + (isIconBar() ? m_metrics.tabBottom - 1 : m_metrics.height - 1);
    return CRegion(row).containsPoint(point) ? hitTab(point) : nullptr;
}

void CTabbedFrame::selectCase(CObjID id)
{
    if (id == getCaseId())
        return;
    const CViewKeeper keeper;
    setCaseId(id);
    redraw(Paint::Later);
    passValue(CValueMessage(this, getID(), CValueMessage::kChanged));
}

void CTabbedFrame::selectTab(CTabbedPane* tab)
{
    if (tab)
        return selectCase(tab->getID());
    setCaseIndex(0);
    invalidate();
}

void CTabbedFrame::setTabShown(CTabbedPane* tab, bool isShown)
{
    if (!tab || tab->isTabShown() == isShown)
        return;
    const CViewKeeper keeper;
    if (!isShown && tab == getCurrentTab()) {
        const std::vector<CTabbedPane*> tabs = getShownTabs();
        const auto place = std::ranges::find(tabs, tab);
        CTabbedPane* neighbour = place != tabs.begin() ? *(place - 1)
            : place + 1 != tabs.end()                  ? *(place + 1)
                                                       : nullptr;
        selectCase(neighbour ? neighbour->getID() : CObjID());
    }
    tab->setShownFlag(isShown);
    invalidateTabLayout();
    invalidate();
}

void CTabbedFrame::setTabShownForCase(CObjID id, bool isShown)
{
    setTabShown(dynamic_cast<CTabbedPane*>(findCase(id)), isShown);
}

void CTabbedFrame::caseRemoved()
{
    invalidateTabLayout();
    invalidate();
}

// The mouse.

void CTabbedFrame::redrawTab(const CTabbedPane* tab)
{
    if (tab)
        redrawRegion(CRegion(tab->getTabRect()), Paint::Now);
}

void CTabbedFrame::setHotTab(CTabbedPane* tab)
{
    if (tab == m_hotTab.get())
        return;
    m_hotTab = tab;
    // Texts look the same under the mouse.
    if (isVisible() && isIconBar())
        redrawRegion(CRegion(getStripRect()), Paint::Now);
}

void CTabbedFrame::trackPointer(const CPointerEvent& event)
{
    const CPoint point = event.position.floorToPoint();
    setHotTab(findTabAt(point));
    const CTabbedPane* front = getTabInFront();
    const bool isOver = front && front->getTabMenu() && CRegion(getMenuButtonRect()).containsPoint(point);
    m_menuButton.setRollover(isOver, getMenuButtonRect());
}

void CTabbedFrame::mouseLeave()
{
    m_menuButton.setRollover(false, getMenuButtonRect());
    setHotTab(nullptr);
}

// Pictures need one.
void CTabbedFrame::showTip(const CPointerEvent& event)
{
    const CTabbedPane* tab = isIconBar() ? findTabAt(event.position.floorToPoint()) : nullptr;
    CTip::setCurrent(
        tab ? tab->findAttachment(isEnabled() ? kTip_Enabled : kTip_Disabled, kTip_Plain) : nullptr);
}

void CTabbedFrame::primaryMouseDown(const CMouseEvent& event)
{
    const CPoint point = event.position.floorToPoint();
    if (!isEnabled() || !isActive() || !CRegion(getStripRect()).containsPoint(point))
        return;
    if (CTabbedPane* tab = hitTab(point)) {
        // Its page could not be used.
        if (tab->isEnabledSelf())
            trackTabPress(event, *tab);
        return;
    }
    const CRect button = getMenuButtonRect();
    CTabbedPane* front = getTabInFront();
    if (front && front->getTabMenu() && CRegion(button).containsPoint(point))
        m_menuButton.openMenu(event, button, *front->getTabMenu(), *front);
}

void CTabbedFrame::trackTabPress(const CMouseEvent& event, CTabbedPane& tab)
{
    m_pressedTab = &tab;
    redrawTab(&tab);
    selectTab(&tab);
    refresh();
    CViewTracker(*this, 0).track(event);
    const CTabbedPane* pressed = m_pressedTab.get();
    m_pressedTab = nullptr;
    redrawTab(pressed);
}

}
