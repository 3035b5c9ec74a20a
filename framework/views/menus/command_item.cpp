#include "framework/views/menus/command_item.h"

#include "framework/core/messages/messenger.h"
#include "framework/core/values/rect_math.h"
#include "framework/drawing/draw_tools.h"
#include "framework/drawing/system_port.h"
#include "standins/windows/device_context.h"
#include "standins/windows/menu.h"
#include "standins/windows/monitor.h"
#include "standins/windows/window_messages.h"

namespace Zalmo {

bool CCommandItem::invoke(const CInvocation&)
{
    CMessenger* target = getTarget();
    return target && target->dispatchCommand(CMenuCommand(*this));
}

void CCommandItem::drawItem(CSystemPort& port, const CRect& rect, const DRAWITEMSTRUCT&)
{
    port.drawWrappedText(getTitle(), rect, getFontByKind(kFont_UILarge), HorizontalAlignment::Left);
}

namespace {

constexpr int32_t kIconMargin = 6;

double scaleOf(CSystemPort& port)
{
    const INT horizontal = GetDeviceCaps(port.getDC(), LOGPIXELSX);
    const INT vertical = GetDeviceCaps(port.getDC(), LOGPIXELSY);
    return horizontal == vertical ? horizontal / 96.0 : 1;
}

CColor systemColor(INT which)
{
    return colorFromCOLORREF(GetSysColor(which));
}

}

CIconCommandItem::CIconCommandItem(Icon icon, const MenuItemParameters& parameters)
    : CCommandItem(parameters)
    , m_icon(std::move(icon))
{
}

CIconCommandItem::CIconCommandItem(CGroupItem& parent, Icon icon, const MenuItemParameters& parameters)
    : CCommandItem(parent, parameters)
    , m_icon(std::move(icon))
{
    changeEntry({ .cbSize = sizeof(MENUITEMINFOW),
        .fMask = MIIM_FTYPE | MIIM_DATA,
        .fType = MFT_OWNERDRAW,
        .dwItemData = reinterpret_cast<UINT_PTR>(static_cast<DrawnMenuEntry*>(this)) });
}

CFont CIconCommandItem::getFont(double scale) const
{
    CFont font = getFontByKind(has(kItem_BoldTitle) ? kFont_UILargeBold : kFont_UILarge);
    font.setSize(truncateToInt32(font.getSize() * scale));
    return font;
}

void CIconCommandItem::measureItem(CSystemPort& port, MEASUREITEMSTRUCT& item)
{
    const double scale = scaleOf(port);
    const CPoint title = port.getTextSize(getTitle(), getFont(scale), INT32_MAX);
    const int32_t width = truncateToInt32(18 * scale) + title.x + GetSystemMetrics(SM_CXSMICON);
    const int32_t height = truncateToInt32(2 * scale)
        + std::max({ title.y, GetSystemMetrics(SM_CYMENU), GetSystemMetrics(SM_CYSMICON) + 4 });
    item.itemWidth = static_cast<UINT>(width);
    item.itemHeight = static_cast<UINT>(height);
}

void CIconCommandItem::drawItem(CSystemPort& port, const CRect& rect, const DRAWITEMSTRUCT& item)
{
    const bool isSelected = item.itemState & ODS_SELECTED;
    const bool isDisabled = item.itemState & ODS_DISABLED;
    port.fillRect(rect, CBrush(systemColor(isSelected ? COLOR_HIGHLIGHT : COLOR_MENU)));
    port.setPen(CPen(systemColor(isDisabled ? COLOR_GRAYTEXT
            : isSelected                    ? COLOR_HIGHLIGHTTEXT
                                            : COLOR_MENUTEXT)));

    const double scale = scaleOf(port);
    const CFont font = getFont(scale);
    const CPoint icon { GetSystemMetrics(SM_CXSMICON), GetSystemMetrics(SM_CYSMICON) };
    CRect text = rect;
    text.left += truncateToInt32(12 * scale) + icon.x;
    text.top += std::max(0, (heightOf(rect) - port.getTextSize(getTitle(), font, widthOf(text)).y) / 2);
    port.drawWrappedText(getTitle(), text, font, HorizontalAlignment::Left, kTextInPenColor);

    if (!m_icon)
        return;
    const int32_t left = rect.left + kIconMargin;
    const int32_t top = rect.top + (heightOf(rect) - icon.y) / 2;
    port.drawIcon(*m_icon, { left, top, left + icon.x, top + icon.y });
}

}
