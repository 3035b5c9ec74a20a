/*
 * Paints a frame in one of two styles that isIconBar chooses: tabs with texts, or tabs with
 * pictures above a caption. draw settles the layout, fills the border and then has drawStrip and
 * drawPage paint inside their own regions. drawStrip paints the ground, then the tabs from back to
 * front, and last what belongs to the front tab: its menu button and, on an icon bar, its caption.
 * In the text style the front tab and the page share the brush of getBackgroundBrush, so that they
 * look like one surface.
 */
#include "framework/controls/draw_part.h"
#include "framework/core/values/rect_math.h"
#include "framework/drawing/draw_tools.h"
#include "framework/panes/tabs/tabbed_frame.h"
#include <ranges>

namespace Zalmo {

namespace {

CDrawTools& tools()
{
    return *CDrawTools::instance(true);
}

void drawCenteredText(CSystemPort& port, CStr text, const CRect& rect, int32_t space, const CFont& font,
    const CBrush& brush, uint32_t flags = kTextInBrushColor)
{
    // The text comes by value because it is shortened here. space is what both sides together keep
    // free: in a rect 80 wide, a space of 2 leaves 78 for the text.
    port.truncateText(text, font, widthOf(rect) - space, Truncation::End);
    port.setBrush(brush);
    port.drawAlignedText(text, rect, font, HorizontalAlignment::Center, VerticalAlignment::Center, flags);
}

PictureAnchor inMiddleOf(const CRect& rect, CRegion::Rounding rounding)
{
    return { pointInRect(rect, 0.5, 0.5, rounding), 0.5, 0.5 };
}

// Of the icon bar, whose ground is light in every theme.
constexpr CColor kCaption(0x202020);
constexpr CColor kLine(0x505050);
constexpr CColor kInactive(0x808080);

}

Background CTabbedFrame::getBackgroundBrush() const
{
    if (hasBackgroundBrush(ForState { isEnabledSelf() }))
        return CSwitchPane::getBackgroundBrush();
    return { tools().getBrush(kBrush_FrontTab), {} };
}

void CTabbedFrame::draw(const CPaintRecord& record)
{
    // Must come first: the tabs are drawn from the rects that their panes hold.
    layoutTabs();
    const CRect inner = getInnerRect();
    const CRect strip = getStripRect();
    CRegion border;
    border.setRectMinusRect(getBounds(), inner);
    record.port.fillRegion(border, tools().getBrush(kBrush_TabEdge));
    drawPart(record, CRegion(strip), [this](const CPaintRecord& part) { drawStrip(part); });
    drawPart(record, CRegion(inner.left, strip.bottom, inner.right, inner.bottom),
        [this](const CPaintRecord& part) { drawPage(part); });
}

void CTabbedFrame::drawPage(const CPaintRecord& record)
{
    if (getTabInFront())
        return record.port.fillRegion(record.region, getBackgroundBrush().brush);
    // Without a front tab the ground still tells whether there is a tab to choose.
    record.port.fillRegion(
        record.region, tools().getBrush(getShownTabs().empty() ? kBrush_EmptyDock : kBrush_BackTab));
}

void CTabbedFrame::drawStrip(const CPaintRecord& record)
{
    CSystemPort& port = record.port;
    if (isIconBar())
        drawIconGround(port);
    else
        port.fillRegion(record.region, tools().getBrush(kBrush_EmptyDock));

    // Backwards, so that the front tab is painted last. Its ground spreads beyond its own rect,
    // and a neighbour painted later would cut into it.
    const std::vector<CTabbedPane*> tabs = getTabsFromFront();
    for (const CTabbedPane* tab : tabs | std::views::reverse)
        isIconBar() ? drawIconTab(port, *tab) : drawTextTab(port, *tab);

    const CTabbedPane* front = getTabInFront();
    // The menu button and the caption need a front tab, so the method ends here without one. A
    // text row then gets its lowest line in the colour of the dock, over the feet of the tabs.
    if (!front) {
        const CRect strip = getStripRect();
        if (!isIconBar() && !tabs.empty())
            port.fillRect({ strip.left, strip.bottom - 1, strip.right, strip.bottom },
                tools().getBrush(kBrush_EmptyDock));
        return;
    }
    const CRect button = getMenuButtonRect();
    if (front->getTabMenu() && isIconBar())
        port.drawPictureImage(tools().getPicture(kPicture_IconTabFlyout).getImageFor(m_menuButton.getLook()),
            inMiddleOf(button, roundToNearest));
    else if (front->getTabMenu())
        m_menuButton.draw(port, button, tools().getBrush(kBrush_FrontTab));
    if (isIconBar())
        drawCaption(port, *front);
}

// Tabs with texts.

void CTabbedFrame::drawTextTab(CSystemPort& port, const CTabbedPane& tab) const
{
    const CRect rect = tab.getTabRect();
    const bool isFront = &tab == getTabInFront();
    // A pressed tab already gets the ground and text colour of the front one, but not its font or
    // the line along the row.
    const bool isFlat = !isFront && &tab != m_pressedTab.get();
    const CBrush ground = isFlat ? tools().getBrush(kBrush_EmptyDock) : getBackgroundBrush().brush;
    port.fillRect(rect, ground);
    port.fillRect({ rect.right - 1, rect.top, rect.right, rect.bottom }, tools().getBrush(kBrush_TabEdge));
    if (isFront) {
        // The page begins with the lowest line of the row.
        const CRect strip = getStripRect();
        // The line runs along the whole strip but leaves out the ground of the menu button. If the
        // tab itself reaches further than that, std::max keeps the line under all of it.
        const int32_t end = strip.right - (tab.getTabMenu() ? TabMenuButton::kGroundWidth : 0);
        port.fillRect({ strip.left, rect.bottom - 1, std::max(end, rect.right), rect.bottom }, ground);
    }
    drawCenteredText(port, tab.getCaseText(), rect, 2, isFront ? m_look.selectedFont : m_look.labelFont,
        tools().getBrush(isFlat ? kBrush_BackTabText : kBrush_FrontTabText),
        tab.isEnabled() && isReachable() ? kTextInBrushColor : kTextDisabled);
}

// Tabs with pictures.

void CTabbedFrame::drawIconGround(CSystemPort& port) const
{
    const CRect strip = getStripRect();
    // Splits the strip into a part for the tabs and one for the caption. With a top of 0, a
    // tabBottom of 30 and a bottom of 46, the pictures fill rows 0 to 29 and 30 to 44, and the
    // lines lie in rows 29 and 45. The upper line covers picture, so it has to follow it.
    const int32_t middle = strip.top + m_metrics.tabBottom;
    const bool isLive = isEnabled() && isReachable();
    port.drawPictureImage(
        tools().getImagePair(isLive ? kImagePair_IconTabFillTop : kImagePair_IconTabFillTopFront),
        CRect(strip.left, strip.top, strip.right, middle));
    port.drawPictureImage(
        tools().getImagePair(isLive ? kImagePair_IconTabFillBottom : kImagePair_IconTabFillTopFront),
        CRect(strip.left, middle, strip.right, strip.bottom - 1));
    const CPen pen(isLive ? kLine : kInactive);
    for (const int32_t y : { middle - 1, strip.bottom - 1 })
        port.drawLine(strip.left, y, strip.right - 1, y, pen);
}

void CTabbedFrame::drawIconTab(CSystemPort& port, const CTabbedPane& tab) const
{
    const CRect rect = tab.getTabRect();
    const CRect box { rect.left, rect.top, rect.right, rect.bottom - 2 };
    const bool isFront = &tab == getTabInFront();
    const bool isPressed = &tab == m_pressedTab.get();
    if (isFront) {
        const CRect around { rect.left - 2, rect.top - 1, rect.right + 2, rect.bottom };
        if (hasBackgroundBrush(ForState { isEnabledSelf() }))
            port.fillRect(around, getBackgroundBrush().brush);
        else
            port.drawPictureImage(tools().getImagePair(kImagePair_IconTabFillTopFront), around);
    }
    // The box looks pressed for the front tab too. The icon does not: the state is changed below,
    // before the icon is drawn, so that it looks pressed only under the mouse button and can show
    // the rollover.
    InterfaceState state {
        .isEnabled = tab.isEnabled(), .isActive = isReachable(), .isPressed = isFront || isPressed
    };
    port.drawPictureImage(tools().getPicture(kPicture_IconTabBox).getImageFor(state), box);
    state.isPressed = isPressed;
    state.isRollover = &tab == m_hotTab.get();
    port.drawPictureImage(tab.getIcon().getImageFor(state), inMiddleOf(box, floorValue));
}

void CTabbedFrame::drawCaption(CSystemPort& port, const CTabbedPane& tab) const
{
    const CRect strip = getStripRect();
    // The part below the tabs, without the lowest row, where drawIconGround has put its line.
    const CRect line { strip.left, strip.top + m_metrics.tabBottom, strip.right, strip.bottom - 1 };
    drawCenteredText(port, tab.getCaseText(), line, 4, m_look.selectedFont,
        CBrush(isEnabled() && isReachable() ? kCaption : kInactive));
}

}
