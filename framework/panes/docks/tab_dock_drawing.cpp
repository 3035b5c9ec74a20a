/*
 * Paints a tab dock: the row of tabs, the ground of the panel, the grip and, while a tab is
 * dragged over it, a mark where it would go. draw settles the places of the tabs first and then
 * paints the three areas one by one, with drawTab building a tab from picture parts. The mark is
 * added in drawTreeDirect from m_drop, which the drag handlers keep up to date.
 */
#include "framework/controls/draw_part.h"
#include "framework/drawing/draw_tools.h"
#include "framework/drawing/interface_brightness.h"
#include "framework/panes/docks/grip.h"
#include "framework/panes/docks/tab_dock.h"
#include "framework/panes/docks/tab_event.h"
#include <ranges>

namespace Zalmo {

namespace {

CDrawTools& tools()
{
    return *CDrawTools::instance(true);
}

// A tab is put together from three parts, each with an outline over a shape that is filled.
struct TabPart
{
    PictureKind shape;
    PictureKind outline;
};
struct TabLook
{
    TabPart left;
    TabPart center;
    TabPart right;
    ColorKind ground;
    ColorKind text;
    // Used as it stands, without dimmedBrush, when the interface is dim but not dark.
    CColor textWhenDim;
};
constexpr TabLook kFrontLook {
    { kPicture_Tb2FrontLeftFill, kPicture_Tb2FrontLeftNoGrip },
    { kPicture_Tb2FrontCenterFill, kPicture_Tb2FrontCenter },
    { kPicture_Tb2FrontRightFill, kPicture_Tb2FrontRight },
    kColor_FrontTab,
    kColor_FrontDockText,
    kWhite,
};
constexpr TabLook kBackLook {
    { kPicture_Tb2BackLeftFill, kPicture_Tb2BackLeft },
    { kPicture_Tb2BackCenterFill, kPicture_Tb2BackCenter },
    { kPicture_Tb2BackRightFill, kPicture_Tb2BackRight },
    kColor_BackTab,
    kColor_BackDockText,
    CColor(0xB4B4B4),
};

}

Background CTabDock::getBackgroundBrush() const
{
    return { dimmedBrush(kColor_FrontTab), {} };
}

CFont CTabDock::getTextFont() const
{
    return getFontByKind(kFont_UISmall);
}

CFont CTabDock::getBoldFont() const
{
    return getFontByKind(kFont_UISmallBold);
}

void CTabDock::draw(const CPaintRecord& record)
{
    // The bar is painted from the tab rectangles, which may be out of date after
    // invalidateTabLayout, so this has to come first.
    layoutTabs();
    drawPart(record, CRegion(getBarRect()), [this](const CPaintRecord& part) { drawBar(part); });
    drawPart(record, CRegion(getInteriorRect(0)), [this](const CPaintRecord& part) { drawBody(part); });
    drawPart(record, CRegion(getGripRect()), [this](const CPaintRecord& part) {
        drawGrip(part.port, getGripRect(), { .isVertical = true }, Movable { canResize() });
    });
}

void CTabDock::drawTreeDirect(const CPaintRecord& record)
{
    // The base draws first, so that the mark lies over what it has painted.
    CPane::drawTreeDirect(record);
    if (m_drop == TabDrop::Nowhere)
        return;
    const CRegion mark = getDropMark();
    drawPart(record, mark, [&mark](const CPaintRecord& part) {
        part.port.drawRegion(mark, tools().getBrush(kBrush_Selection), tools().getPen(kPen_Dark));
    });
}

void CTabDock::drawBar(const CPaintRecord& record)
{
    CSystemPort& port = record.port;
    port.fillRegion(record.region, dimmedBrush(kColor_BackTab));
    // Goes through the list in reverse: the tab that getTabsFromFront gives first is painted last
    // and covers its neighbours where they overlap.
    for (const CTabPane* tab : getTabsFromFront() | std::views::reverse)
        drawTab(port, *tab);
    if (getCurrentMenu())
        m_menuButton.draw(port, getMenuButtonRect(), dimmedBrush(kColor_FrontTab));
}

void CTabDock::drawTab(CSystemPort& port, const CTabPane& tab) const
{
    const CRect rect = tab.getTabRect();
    const bool isFront = &tab == m_currentTab;
    // A pressed tab gets the front look even when it is not the current one. This has to stay a
    // reference, since the bottom is chosen by comparing its address with kFrontLook, and a copy
    // would never match.
    const TabLook& look = isFront || &tab == m_pressedTab ? kFrontLook : kBackLook;
    const CBrush ground = dimmedBrush(look.ground);
    const int32_t leftWidth = tools().getPicture(look.left.outline).getSize().x;
    const int32_t rightWidth = tools().getPicture(look.right.outline).getSize().x;
    const int32_t bottom = &look == &kFrontLook ? rect.bottom : rect.bottom - 1;
    // The outlines give the widths of the ends and the centre takes the rest. A tab from 20 to 120
    // with ends of 10 and 14 has its edges at 20, 30, 106 and 120.
    const int32_t edges[] { rect.left, rect.left + leftWidth, rect.right - rightWidth, rect.right };
    const TabPart* parts[] { &look.left, &look.center, &look.right };
    for (std::size_t i = 0; i < std::size(parts); ++i) {
        const CRect place { edges[i], rect.top, edges[i + 1], bottom };
        port.drawPictureMask(tools().getPicture(parts[i]->shape).getNormalImage(), place, ground,
            CSystemPort::Covered::Inside);
        port.drawPictureImage(tools().getPicture(parts[i]->outline).getNormalImage(), place);
    }
    if (isFront) {
        // The tabs behind the front one end at a line above the panel.
        const CRect bar = getBarRect();
        const int32_t end = bar.right - (getCurrentMenu() ? TabMenuButton::kGroundWidth : 0);
        const CBrush line = dimmedBrush(kColor_TabEdge);
        // With a bar from 0 to 200, no menu and the front tab from 50 to 110, the lines run from 0
        // to 50 and from 110 to 200. The max calls make a line empty, not reversed, when the tab
        // reaches past that end.
        port.fillRect({ bar.left, bar.bottom - 1, std::max(rect.left, bar.left), bar.bottom }, line);
        port.fillRect({ rect.right, bar.bottom - 1, std::max(end, rect.right), bar.bottom }, line);
    }

    CStr text = tab.getRecord()->getTabText();
    port.truncateText(text, getTextFont(), widthOf(rect) - kTextStart - kTextEnd, Truncation::End);
    // In a light theme the text is dark until the ground has become too dark for it.
    port.setBrush(isInterfaceDark() ? CBrush(tools().getColor(look.text))
            : isInterfaceDim()      ? CBrush(look.textWhenDim)
                                    : dimmedBrush(look.text));
    // Measured from the tab's rectangle and not from the shortened bottom, so the text keeps its
    // height when the look changes.
    port.drawText(text, { rect.left + kTextStart, rect.bottom - 4 }, getTextFont(), HorizontalAlignment::Left,
        TextAnchor::Baseline, kTextInBrushColor);
}

void CTabDock::drawBody(const CPaintRecord& record)
{
    // Without a current tab the body has the same ground as the bar.
    record.port.fillRegion(record.region, dimmedBrush(m_currentTab ? kColor_FrontTab : kColor_BackTab));
}

}
