#include "toolkit_backend/widgets/scrollbar_widget.h"

#include "framework/controls/scrolling/scroll_bar.h"
#include "toolkit/layout/geometry_values.h"
#include "toolkit_backend/widgets/system_keys.h"

namespace Vantix {

using namespace Zalmo;

namespace {

// It paints in a window of the system's own, and a script draws it there.
class CVNScrollBar : public SystemKeys<WidgetControl<CScrollBar>>
{
public:
    using SystemKeys::SystemKeys;

    void draw(const CPaintRecord& record) override { CScrollBar::draw(record); }

protected:
    void drawBar(CSystemPort& port, const ScrollBarParts& parts) override
    {
        const auto drawItself = [&](const CPaintRecord& record) { CScrollBar::drawBar(record.port, parts); };
        if (!drawByScript({ port, CRegion(parts.bar) }, parts.bar, drawItself))
            CScrollBar::drawBar(port, parts);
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
