#include "toolkit_backend/widgets/scrollbar_widget.h"

#include "framework/controls/scrolling/scroll_bar.h"
#include "framework/core/values/framework_ids.h"
#include "framework/drawing/draw_tools.h"
#include "framework/platform/keyboard_message.h"
#include "standins/windows/input.h"
#include "toolkit/layout/geometry_values.h"
#include "toolkit_backend/widgets/system_keys.h"
#include <algorithm>

namespace Vantix {

using namespace Zalmo;

namespace {

// It paints in a window of the system's own, and a script draws it there.
class CVNScrollBar : public SystemKeys<WidgetControl<CScrollBar>>
{
public:
    using SystemKeys::SystemKeys;

    void draw(const CPaintRecord& record) override { CScrollBar::draw(record); }

    bool handleKey(const CKeyboardMessage& message) override
    {
        static constexpr std::pair<uint32_t, WORD> kKeys[] = { { VK_LEFT, SB_LINEUP }, { VK_UP, SB_LINEUP },
            { VK_RIGHT, SB_LINEDOWN }, { VK_DOWN, SB_LINEDOWN }, { VK_PRIOR, SB_PAGEUP },
            { VK_NEXT, SB_PAGEDOWN }, { VK_HOME, SB_TOP }, { VK_END, SB_BOTTOM } };
        const auto key = std::ranges::find(
            kKeys, message.keyStroke().virtualKey, [](const auto& row) { return row.first; });
        if (message.id() != frameworkIDs().keyDown || key == std::end(kKeys) || !isUsable())
            return SystemKeys::handleKey(message);
        return handleScrollCode(key->second, 0);
    }
    void onTargetChainHook1() override
    {
        invalidate();
        SystemKeys::onTargetChainHook1();
    }
    void onResignedTarget() override
    {
        invalidate();
        SystemKeys::onResignedTarget();
    }

protected:
    void drawBar(CSystemPort& port, const ScrollBarParts& parts) override
    {
        const auto drawItself = [&](const CPaintRecord& record) { drawFocused(record.port, parts); };
        if (!drawByScript({ port, CRegion(parts.bar) }, parts.bar, drawItself))
            drawFocused(port, parts);
    }

private:
    void drawFocused(CSystemPort& port, const ScrollBarParts& parts)
    {
        CScrollBar::drawBar(port, parts);
        if (isActive() && isTarget())
            port.fillFrame(parts.thumb, { 1, 1, 1, 1 },
                CBrush(CDrawTools::instance(true)->getColor(kColor_ButtonFocused)));
    }
};

bool isWide(ElementBase& element)
{
    for (const uint32_t id : { kVnProperty_Size, kVnProperty_PreferredSize }) {
        const Variant value = element.getPropertyValue(id);
        if (const Dimension* size = valueAs<Dimension>(value))
            return size->width() > size->height();
    }
    return false;
}

}

ZalmoScrollbarWidget::ZalmoScrollbarWidget(ElementBase& element)
    : ZalmoSlidingValueWidget(element, "Vantix/ObjIDs/Scrollbar")
{
    const bool isHorizontal = isWide(element);
    const CRect frame = isHorizontal ? CRect { 0, 0, 100, 50 } : CRect { 0, 0, 50, 100 };
    setFrameworkControl(ZalmoScrollbarWidget::makeControl(frame, !isHorizontal));
}

bool ZalmoScrollbarWidget::isVertical() const
{
    return controlAs<CVNScrollBar>().isVertical();
}

CPane* ZalmoScrollbarWidget::makeControl(const CRect& frame, bool isVertical)
{
    ViewParameters parameters = parametersWith(kFocusable);
    parameters.frame = frame;
    return new CVNScrollBar(
        *this, getParentView(), parameters, int32_t { isVertical ? kSlider_Vertical : kSlider_Horizontal });
}

}
