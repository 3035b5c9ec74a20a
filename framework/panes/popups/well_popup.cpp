/*
 * Draws a button of two parts and sorts the presses between them: the well works as a push button,
 * the arrow opens a menu. A tracker follows a press on the well and keeps its pressed look in step
 * with the mouse. A release over the well ends in sendClick, and click takes the same way without
 * a mouse.
 */
#include "framework/panes/popups/well_popup.h"

#include "framework/controls/axis.h"
#include "framework/core/messages/message.h"
#include "framework/core/process/process.h"
#include "framework/core/values/rect_math.h"
#include "framework/drawing/draw_tools.h"
#include "framework/drawing/system_port.h"
#include "framework/drawing/widget_skin.h"
#include "framework/views/builders/view_builder.h"
#include "framework/views/tracking/tracker.h"
#include "standins/windows/threads.h"

namespace Zalmo {

namespace {

const CPaneBuilder<CWellPopup> builder("CWellPopup");

constexpr int32_t kArrowWidth = 17;
constexpr int32_t kMargin = 2;

// A release over the well is a click.
class CWellPopupTracker : public CTracker
{
public:
    explicit CWellPopupTracker(CWellPopup& well)
        : CTracker(well, 0)
        , m_well(well)
    {
    }

    bool begin() override { return follow(); }
    bool move(bool, bool) override { return follow(); }
    void end(bool isCancelled) override
    {
        // Read before showPressed clears it: the pressed look is also the record of whether the
        // mouse was over the well.
        const bool isClick = m_well.isPressed() && !isCancelled;
        // For a click the redraw can wait, as sendClick updates the view before it sends the
        // command.
        m_well.showPressed(false, isClick ? Paint::Later : Paint::Now);
        if (isClick && getView())
            m_well.sendClick(m_latest.modifiers, m_latest.time);
    }

private:
    bool follow()
    {
        m_well.showPressed(containsPoint(m_well.getWellRect(), m_latest.position.floorToPoint()), Paint::Now);
        return getView();
    }

    CWellPopup& m_well;
};

}

// In a frame of 100 by 20 the well runs from 2 to 81 across and from 2 to 18 down; the arrow has
// the rest, from 81 to 100.
CRect CWellPopup::getWellRect() const
{
    const CRect frame = getContentRect();
    return { frame.left + kMargin, frame.top + kMargin, frame.right - kArrowWidth - kMargin,
        frame.bottom - kMargin };
}

CRect CWellPopup::getArrowRect() const
{
    const CRect frame = getContentRect();
    return { frame.right - kArrowWidth - kMargin, frame.top, frame.right, frame.bottom };
}

// Looks.

void CWellPopup::draw(const CPaintRecord& record)
{
    paint(record);
    const CRect frame = getContentRect();
    CWidgetSkin(record.port, frame)
        .paintPopupButton(frame, widthOf(getArrowRect()),
            { .isPressed = isPressed(), .isEnabled = isEnabled() && isReachable() });
    drawWell(record, getWellRect());
}

void CWellPopup::drawWell(const CPaintRecord& record, const CRect& rect)
{
    record.port.fillRect(rect, CDrawTools::instance(true)->getBrush(kBrush_White));
}

// Clicks.

void CWellPopup::sendClick(CKeyModifiers modifiers, CTime time)
{
    const CViewKeeper keeper;
    // Draws the released button now, so that it doesn't look pressed while a slow command runs.
    updateClipped();
    passCommand(CCommandMessage(this, modifiers, time, getID()));
}

bool CWellPopup::click()
{
    constexpr DWORD kMilliseconds = 200;
    if (!isVisible() || !isActive() || !isEnabled())
        return false;
    const CViewKeeper keeper;
    showPressed(true, Paint::Now);
    // Blocks the thread so that the press can be seen. The paint before it has to be immediate,
    // since nothing is drawn during the wait.
    Sleep(kMilliseconds);
    showPressed(false, Paint::Now);
    const CProcess* process = CProcess::getCurrent();
    sendClick(process ? process->getCurrentModifiers() : CKeyModifiers(), CTime::now());
    return true;
}

void CWellPopup::primaryMouseDown(const CMouseEvent& event)
{
    if (!isActive() || !isEnabled())
        return;
    const CPoint place = event.position.floorToPoint();
    // The margin around the well belongs to neither part at the left, top and bottom, and a press
    // there does nothing.
    if (containsPoint(getWellRect(), place))
        CWellPopupTracker(*this).track(event);
    else if (containsPoint(getArrowRect(), place))
        openMenu(event);
}

}
