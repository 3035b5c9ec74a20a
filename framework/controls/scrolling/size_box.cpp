#include "framework/controls/scrolling/size_box.h"

#include "framework/controls/scrolling/live_resizer.h"
#include "framework/core/values/framework_ids.h"
#include "framework/drawing/cursor.h"
#include "framework/drawing/draw_tools.h"
#include "framework/drawing/system_port.h"
#include "framework/views/builders/attribute_readers.h"
#include "framework/views/builders/view_builder.h"
#include "framework/views/window.h"

namespace Zalmo {

namespace {

const CPaneBuilder<CSizeBox> builder("CSizeBox");

// Dots in a triangle. They are seen on light and on dark backgrounds.
void drawGrip(CSystemPort& port, const CRect& rect)
{
    constexpr int32_t kStep = 4;
    constexpr int32_t kDot = 2;
    const CBrush brush(CDrawTools::instance(true)->getColor(kColor_ScrollArrow));
    for (int32_t row = 0; row < 3; ++row)
        for (int32_t column = 0; column <= row; ++column) {
            const CPoint corner { rect.right - kStep * (column + 1), rect.bottom - kStep * (3 - row) };
            port.fillRect(rectAt(corner, { kDot, kDot }), brush);
        }
}

}

CSizeBox::CSizeBox(CView& parent, const ViewParameters& parameters, Role role)
    : CPane(parent, parameters.with(kView_InvalidOnActivate))
    , m_isFiller(role == Role::Fills)
{
}

CSizeBox::CSizeBox(CView& parent, const CBuildContext& context)
    : CPane(parent, context)
    , m_isLive(readSizeLive(context, false))
    , m_isFiller(readSizeFiller(context, false))
{
}

void CSizeBox::fillDefaults(CBuildContext& context)
{
    context.attributes.setDefaultSize(kWidth, kHeight);
}

void CSizeBox::setFiller(bool isFiller)
{
    if (std::exchange(m_isFiller, isFiller) != isFiller && isVisible())
        invalidate();
}

bool CSizeBox::canResize() const
{
    const CWindow* window = getWindow();
    return window && !window->isFullScreen() && isActive() && isEnabled() && isNormalState();
}

void CSizeBox::draw(const CPaintRecord& record)
{
    eraseBackground(record);
    if (!m_isFiller && canResize())
        drawGrip(record.port, getContentRect());
}

void CSizeBox::adjustCursor(const CPointerEvent& event)
{
    constexpr uint16_t kDiagonalResize = 26019;
    if (m_isFiller || !canResize())
        return CPane::adjustCursor(event);
    CIconCursor::standardCursor(kDiagonalResize).set();
}

void CSizeBox::primaryMouseDown(const CMouseEvent& event)
{
    if (m_isFiller || !canResize())
        return;
    const AliveGuard self(*this);
    passCommand(CCommandMessage(this, frameworkIDs().sizeBoxBegin));
    // Whoever prepares for it may have changed the window.
    if (self && getWindow() && isNormalState()) {
        CMouseEvent onScreen = event;
        onScreen.position = localToScreen(event.position);
        CLiveResizer(*getWindow()).track(onScreen);
    }
    if (self)
        passCommand(CCommandMessage(this, frameworkIDs().sizeBoxEnd));
}

}
