#include "framework/controls/scrolling/size_box.h"

#include "framework/controls/scrolling/live_resizer.h"
#include "framework/core/values/framework_ids.h"
#include "framework/drawing/cursor.h"
#include "framework/drawing/system_port.h"
#include "framework/platform/system_geometry.h"
#include "framework/platform/visual_theme.h"
#include "framework/views/builders/attribute_readers.h"
#include "framework/views/builders/view_builder.h"
#include "framework/views/window.h"
#include "standins/windows/drawing.h"

namespace Zalmo {

namespace {

const CPaneBuilder<CSizeBox> builder("CSizeBox");

// As the system draws it, with or without a theme.
void drawGrip(HWND window, HDC context, const CRect& rect)
{
    constexpr int32_t kSizeBoxPart = 10;
    constexpr int32_t kRightAligned = 1;
    RECT corner = toSystem(rect);
    if (const CVisualTheme theme(window, u"SCROLLBAR"); theme.isOpen())
        theme.drawBackground(context, kSizeBoxPart, kRightAligned, corner);
    else
        DrawFrameControl(context, &corner, DFC_SCROLL, DFCS_SCROLLSIZEGRIP);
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
        drawGrip(getWindow()->getHandle(), record.port.resetDC(), getContentRect());
}

void CSizeBox::adjustCursor(const CPointerEvent& event)
{
    if (m_isFiller || !canResize())
        return CPane::adjustCursor(event);
    CIconCursor::diagonalResizeCursor().set();
}

void CSizeBox::primaryMouseDown(const CMouseEvent& event)
{
    if (m_isFiller || !canResize())
        return;
    passCommand(CCommandMessage(this, frameworkIDs().sizeBoxBegin));
    // The handler may have changed the window.
    if (getWindow() && isNormalState()) {
        CMouseEvent onScreen = event;
        onScreen.position = localToScreen(event.position);
        CLiveResizer(*getWindow()).track(onScreen);
    }
    passCommand(CCommandMessage(this, frameworkIDs().sizeBoxEnd));
}

}
