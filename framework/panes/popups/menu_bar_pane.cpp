/*
 * Shows a row of menu titles in a pane and opens the menu whose title is pressed. Titles are
 * measured on first need, and drawing, hit testing and the placing of a menu all take their cells
 * from getCellFrame, so they agree. Mouse moves and the opener's callback meet in setCells, which
 * holds the hot and the open cell and redraws what changed. Whoever changes the menus or their
 * titles must have the cells measured again.
 */
#include "framework/panes/popups/menu_bar_pane.h"

#include "framework/controls/axis.h"
#include "framework/core/values/rect_math.h"
#include "framework/drawing/draw_tools.h"
#include "framework/drawing/frame_graphic.h"
#include "framework/drawing/screen_port.h"
#include "framework/views/builders/attribute_readers.h"
#include "framework/views/builders/view_builder.h"
#include "framework/views/menus/menu_opener.h"

namespace Zalmo {

namespace {

const CPaneBuilder<CMenuBarPane> builder("CMenuBarPane");

}

CMenuBarPane::CMenuBarPane(
    CView& parent, const ViewParameters& parameters, const CFont& font, std::vector<CMenu*> menus)
    : CPane(parent, parameters.with(kView_InvalidOnActivate))
    , m_menus(std::move(menus))
    , m_font(font)
{
}

CMenuBarPane::CMenuBarPane(CView& parent, const CBuildContext& context)
    : CPane(parent, context)
    , m_font(readMenuBarFont(context))
{
}

void CMenuBarPane::fillDefaults(CBuildContext& context)
{
    context.attributes.setDefaultSize(100, 23);
}

void CMenuBarPane::setMenuBar(std::vector<CMenu*> menus, Paint paint)
{
    m_menus = std::move(menus);
    invalidateCells(paint);
}

void CMenuBarPane::invalidateCells(Paint paint)
{
    m_isLaidOut = false;
    // Both are indexes into the old list and could mean another menu, or none, in the new one.
    m_hotCell = m_openCell = {};
    redrawSelf(paint);
}

void CMenuBarPane::layOut()
{
    CWindowPort* port = getWindowPort();
    // Without a window port nothing can be measured, so the flag becomes false and a later call
    // tries again. With a port, the flag is set and the widths are kept until invalidateCells.
    if (std::exchange(m_isLaidOut, port != nullptr) || !port)
        return;
    m_margin = port->getTextWidth("0", m_font);
    m_widths.clear();
    // Each pointer is followed without a check, so the list must hold no null. One width per menu
    // keeps the indexes of both lists the same.
    for (const CMenu* menu : m_menus)
        m_widths.push_back(port->getTextWidth(menu->getTitle(), m_font));
}

CRect CMenuBarPane::getCellFrame(uint32_t index)
{
    layOut();
    const CRect content = getContentRect();
    // An index past the last title, or any index before the titles are measured, gives an empty
    // rect.
    if (index >= m_widths.size())
        return { content.left, content.top, content.left, content.top };
    // The margin stands on both sides of a title and once before the first cell. With a margin of
    // 6 and widths of 20 and 30, the cells run from 6 to 38 and from 38 to 80.
    int32_t left = content.left + m_margin;
    for (uint32_t before = 0; before < index; ++before)
        left += m_widths[before] + 2 * m_margin;
    return { left, content.top, left + m_widths[index] + 2 * m_margin, content.bottom };
}

CMenuBarPane::Cell CMenuBarPane::cellAt(const CPointerEvent& event)
{
    layOut();
    for (uint32_t index = 0; index < m_widths.size(); ++index)
        if (containsPoint(getCellFrame(index), event.position.floorToPoint()))
            return index;
    return {};
}

void CMenuBarPane::redrawCell(Cell cell)
{
    if (cell)
        redrawSelfRegion(CRegion(getCellFrame(*cell)), Paint::Now);
}

void CMenuBarPane::setCells(Cell hot, Cell open)
{
    // Both members change before any redraw, because redrawCell paints at once and draw reads
    // them.
    const Cell hotBefore = std::exchange(m_hotCell, hot), openBefore = std::exchange(m_openCell, open);
    if (hot != hotBefore) {
        redrawCell(hotBefore);
        redrawCell(hot);
    }
    if (open != openBefore) {
        redrawCell(openBefore);
        redrawCell(open);
    }
}

Background CMenuBarPane::getBackgroundBrush() const
{
    return { CDrawTools::instance(true)->getBrush(kBrush_Window), {} };
}

void CMenuBarPane::draw(const CPaintRecord& record)
{
    layOut();
    eraseBackground(record);
    const bool canBeUsed = isReachable() && isEnabled();
    CFont font = m_font;
    font.setTextColor(CDrawTools::instance(true)->getColor(kColor_Text));
    for (uint32_t index = 0; index < m_widths.size(); ++index) {
        // An empty m_openCell equals no index, so no cell counts as open then.
        const bool isOpen = canBeUsed && m_openCell == index;
        CRect cell = getCellFrame(index);
        const CRect frame { cell.left, cell.top + 1, cell.right, cell.bottom - 1 };
        if (isOpen || (canBeUsed && m_hotCell == index)) {
            CFrameGraphic graphic(frame, isOpen ? kFrameIn3D : kFrameOut3D);
            record.port.drawGraphic(graphic);
        }
        // The title moves with the sunken frame; getCellFrame itself stays as it is, so hit
        // testing is not affected.
        if (isOpen)
            cell = movedRect(cell, 1, 1);
        const CMenu& menu = *m_menus[index];
        record.port.drawAlignedText(menu.getTitle(), cell, font, HorizontalAlignment::Center,
            VerticalAlignment::Center,
            isOpen || (canBeUsed && menu.isEnabled()) ? uint32_t { 0 } : kTextDisabled);
    }
}

void CMenuBarPane::primaryMouseDown(const CMouseEvent& event)
{
    const Cell cell = cellAt(event);
    if (!cell)
        return;
    const CRect frame = getCellFrame(*cell);
    // While the menu opens the hot cell is kept. On closing both are cleared, and the next mouse
    // event finds the hot cell anew. The cell is captured by value, since the callback can outlive
    // this call.
    openMenuFor(*this, getMenuTarget(), m_menus[*cell], event, { { frame.left, frame.bottom + 1 } },
        [this, cell](bool isOpen) { isOpen ? setCells(m_hotCell, cell) : setCells({}, {}); });
}

}
