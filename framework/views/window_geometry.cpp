#include "framework/core/messages/message.h"
#include "framework/core/values/framework_ids.h"
#include "framework/core/values/rect_math.h"
#include "framework/platform/desktop.h"
#include "framework/platform/system_geometry.h"
#include "framework/platform/win_sdk_wrapper.h"
#include "framework/views/window.h"
#include "standins/windows/painting.h"
#include "standins/windows/window.h"

namespace Zalmo {

namespace {

// Windows that are minimised stand there.
constexpr int32_t kFarOutside = -16384;

CRect addEdges(const CRect& rect, const CRect& edges)
{
    return { rect.left + edges.left, rect.top + edges.top, rect.right + edges.right,
        rect.bottom + edges.bottom };
}

CRect subtractEdges(const CRect& rect, const CRect& edges)
{
    return { rect.left - edges.left, rect.top - edges.top, rect.right - edges.right,
        rect.bottom - edges.bottom };
}

int32_t rounded(double value)
{
    return truncateToInt32(roundToNearest(value));
}

const CDesktop& freshDesktop()
{
    CDesktop& desktop = *CDesktop::get(true);
    desktop.refresh();
    return desktop;
}

}

CPoint CWindow::getPlacementOrigin() const
{
    POINT origin {};
    if (hasFlag(kMDIDocument))
        ZalmoSDKWrapper::instance().ClientToScreen(m_parentHandle, &origin);
    return fromSystem(origin);
}

CPoint CWindow::getScreenOrigin() const
{
    if (!m_handle)
        return {};
    const CPoint onScreen = port().getScreenOrigin();
    const CPoint origin = getPlacementOrigin();
    return { onScreen.x - origin.x, onScreen.y - origin.y };
}

CRect CWindow::getInnerFrame() const
{
    const CPoint origin = getScreenOrigin();
    return movedRect(port().getBounds(), origin.x, origin.y);
}

CRect CWindow::getWindowRect() const
{
    RECT rect;
    return ZalmoSDKWrapper::instance().GetWindowRect(m_handle, &rect) ? fromSystem(rect) : CRect();
}

CRect CWindow::getOuterFrame() const
{
    const CPoint origin = getPlacementOrigin();
    return movedRect(getWindowRect(), -origin.x, -origin.y);
}

CPoint CWindow::getInnerSize() const
{
    const CRect bounds = port().getBounds();
    return { widthOf(bounds), heightOf(bounds) };
}

CPoint CWindow::getOuterSize() const
{
    const CRect rect = getWindowRect();
    return { widthOf(rect), heightOf(rect) };
}

CRect CWindow::getFrameInsets()
{
    updateFrameInsets();
    return m_frameInsets;
}

void CWindow::updateFrameInsets()
{
    const CRect inner = getInnerFrame();
    const bool isOnScreen = inner.left > kFarOutside && inner.top > kFarOutside;
    if (m_handle && (isOnScreen || !isEmptyRect(inner)))
        m_frameInsets = subtractEdges(getOuterFrame(), inner);
}

CRect CWindow::getWorkArea() const
{
    if (hasFlag(kMDIDocument))
        return getMonitorWorkArea(kMonitor_Main);
    return freshDesktop().getMonitorForRect(getInnerFrame()).getWorkBounds();
}

CRect CWindow::getMonitorWorkArea(int32_t) const
{
    RECT room;
    if (hasFlag(kMDIDocument))
        return ZalmoSDKWrapper::instance().GetClientRect(m_parentHandle, &room) ? fromSystem(room) : CRect();
    // All kinds of monitors mean the main one.
    return freshDesktop().getMainMonitor().getWorkBounds();
}

void CWindow::setInnerFrame(const CRect& frame)
{
    const CViewKeeper keeper;
    exitFullScreen();
    updateFrameInsets();
    const auto move = [this](const CRect& outer) {
        ZalmoSDKWrapper::instance().MoveWindow(
            m_handle, outer.left, outer.top, widthOf(outer), heightOf(outer), isVisible());
    };
    const CRect outer = addEdges(frame, m_frameInsets);
    move(outer);
    // Its frame may be another one at that size.
    updateFrameInsets();
    const CRect wanted = addEdges(frame, m_frameInsets);
    if (wanted != outer)
        move(wanted);
    syncContentSize();
}

void CWindow::setOuterFrame(const CRect& frame)
{
    const CViewKeeper keeper;
    exitFullScreen();
    ZalmoSDKWrapper::instance().MoveWindow(
        m_handle, frame.left, frame.top, widthOf(frame), heightOf(frame), isVisible());
    updateFrameInsets();
    syncContentSize();
}

void CWindow::setInnerSize(int32_t width, int32_t height)
{
    if (width > 0 && height > 0)
        setInnerFrame(rectAt(originOf(getInnerFrame()), { width, height }));
}

void CWindow::growInnerSize(int32_t dw, int32_t dh)
{
    growInnerFrame({ 0, 0, dw, dh });
}

void CWindow::growInnerFrame(const CRect& delta)
{
    if (delta != CRect())
        setInnerFrame(addEdges(getInnerFrame(), delta));
}

void CWindow::moveInnerTo(CPoint point)
{
    const CViewKeeper keeper;
    exitFullScreen();
    const CRect outer = addEdges(rectAt(point, getSize()), m_frameInsets);
    ZalmoSDKWrapper::instance().MoveWindow(
        m_handle, outer.left, outer.top, widthOf(outer), heightOf(outer), isVisible());
}

void CWindow::moveOuterTo(CPoint point)
{
    updateFrameInsets();
    moveInnerTo({ point.x - m_frameInsets.left, point.y - m_frameInsets.top });
}

void CWindow::moveBy(CPoint delta)
{
    const CPoint origin = getScreenOrigin();
    moveInnerTo({ origin.x + delta.x, origin.y + delta.y });
}

void CWindow::syncContentSize()
{
    const CViewKeeper keeper;
    const CPoint size = getInnerSize();
    if (size.x < 1 || size.y < 1 || size == getSize())
        return;
    frameChanged({ 0, 0, size.x - getWidth(), size.y - getHeight() });
    invalidate();
    if (!isDrawBuffered())
        return;
    RedrawWindow(m_handle, nullptr, nullptr, RDW_INVALIDATE | RDW_NOCHILDREN | RDW_UPDATENOW | RDW_FRAME);
    refresh(Paint::Now);
}

CRect CWindow::placementToInnerFrame()
{
    const CRect area = getMonitorWorkArea(m_placement.monitor);
    const CShortPoint slop = m_placement.slop;
    const CRect room { area.left + slop.x, area.top + slop.y, area.right - slop.x, area.bottom - slop.y };
    const CRect insets = getFrameInsets();
    static constexpr int32_t kFarthest = CWindowPlacement::kFarthest;
    const auto outerLength = [](int32_t size, int32_t available, int32_t frame) {
        return size < 0 ? std::min(rounded(size / -100.0 * available), kFarthest)
                        : std::clamp(size, 1, kFarthest) + frame;
    };
    const auto place = [](int32_t position, int32_t start, int32_t left) {
        const int32_t offset = position < 0 ? rounded(left * (position / -100.0)) : position;
        return start + std::clamp(offset, -kFarthest, kFarthest);
    };
    const CPoint size { outerLength(m_placement.size.x, widthOf(room), widthOf(insets)),
        outerLength(m_placement.size.y, heightOf(room), heightOf(insets)) };
    const CPoint corner { place(m_placement.position.x, room.left, widthOf(room) - size.x),
        place(m_placement.position.y, room.top, heightOf(room) - size.y) };
    return subtractEdges(rectAt(corner, size), insets);
}

void CWindow::applyPlacement()
{
    CRect frame = m_placement.lastRect;
    if (m_placement.state == kWinState_Default) {
        frame = placementToInnerFrame();
    } else if (m_placement.state == CWindowPlacement::kFullScreen) {
        frame = m_placement.userRect;
    } else if (!(m_features & kWin_CanSize) && (m_features & kWin_CanMove) && m_kind != kWin_Popup) {
        const CRect wanted = placementToInnerFrame();
        frame = rectAt(originOf(frame), { widthOf(wanted), heightOf(wanted) });
    }
    setInnerFrame(frame);
}

void CWindow::savePlacement()
{
    if (!m_handle)
        return;
    updateFrameInsets();
    if (isFullScreen()) {
        m_placement.state = CWindowPlacement::kFullScreen;
        m_placement.lastRect = getInnerFrame();
        m_placement.userRect = m_savedFrame;
        return;
    }
    if (!IsZoomed(m_handle) && !IsIconic(m_handle)) {
        if (!isVisible())
            return;
        m_placement.state = kWinState_Normal;
        return m_placement.setRects(getInnerFrame());
    }
    m_placement.state = IsZoomed(m_handle) ? kWinState_Maximized : kWinState_Minimized;
    WINDOWPLACEMENT placement { .length = sizeof placement };
    GetWindowPlacement(m_handle, &placement);
    RECT normal = placement.rcNormalPosition;
    ZalmoSDKWrapper::instance().windowRectToLogical(m_handle, normal);
    m_placement.setRects(subtractEdges(fromSystem(normal), m_frameInsets));
}

void CWindow::center(CenterOn place)
{
    const CWindow* owner = place == CenterOn::Owner && !hasFlag(kMDIDocument) ? getOwnerWindow() : nullptr;
    const CRect area = owner ? owner->getOuterFrame() : getMonitorWorkArea(kMonitor_Main);
    const CPoint size = getOuterSize();
    CPoint corner { area.left + widthOf(area) / 2 - size.x / 2, area.top + heightOf(area) / 2 - size.y / 2 };
    updateFrameInsets();
    // The caption stays within reach, on whatever monitor.
    const int32_t top = freshDesktop().getMonitorForRect(area).getBounds().top;
    if (corner.y + m_frameInsets.top < top)
        corner.y = top + 3 - m_frameInsets.top;
    moveInnerTo(corner);
}

void CWindow::placeProportionally(double fx, double fy)
{
    const CRect area = getMonitorWorkArea(kMonitor_Main);
    const CPoint size = getOuterSize();
    moveOuterTo({ rounded((widthOf(area) - size.x) * fx) + area.left,
        rounded((heightOf(area) - size.y) * fy) + area.top });
}

void CWindow::fitOnScreen(Resize resize)
{
    if (!isNormalState())
        return;
    CRegion desktop(getWorkArea());
    if (!hasFlag(kMDIDocument))
        freshDesktop().getWorkRegion(desktop);
    CRect frame = getOuterFrame();
    CRegion outside;
    if (!CRegion::subtract(CRegion(frame), desktop, outside))
        return;
    const CRect area = getWorkArea();
    const CRect insets = getFrameInsets();
    const CPoint minimum = getMinimumSize();
    if (resize == Resize::Yes) {
        frame.right =
            std::min(frame.right, frame.left + std::max(widthOf(area), minimum.x + widthOf(insets)));
        frame.bottom =
            std::min(frame.bottom, frame.top + std::max(heightOf(area), minimum.y + heightOf(insets)));
    }
    frame = movedRect(frame, std::min(area.right - frame.right, 0), std::min(area.bottom - frame.bottom, 0));
    frame = movedRect(frame, std::max(area.left - frame.left, 0), std::max(area.top - frame.top, 0));
    setOuterFrame(frame);
}

void CWindow::limitSize()
{
    if (!isNormalState())
        return;
    const CPoint minimum = getMinimumSize();
    const CPoint maximum = getMaximumSize();
    growInnerSize(std::min(std::max(getWidth(), minimum.x), maximum.x) - getWidth(),
        std::min(std::max(getHeight(), minimum.y), maximum.y) - getHeight());
}

bool CWindow::getZoomFrame(CRect& frame) const
{
    const CRect margins = getScreenMargins();
    const CRect area = getWorkArea();
    const CRect room = subtractEdges({ area.left + margins.left, area.top + margins.top,
                                         area.right - margins.right, area.bottom - margins.bottom },
        m_frameInsets);
    const CRect inner = getInnerFrame();
    const CPoint maximum = getMaximumInnerSize();
    frame =
        rectAt(originOf(inner), { std::min(maximum.x, widthOf(room)), std::min(maximum.y, heightOf(room)) });
    frame = movedRect(frame, std::min(room.right - frame.right, 0), std::min(room.bottom - frame.bottom, 0));
    frame = movedRect(frame, std::max(room.left - frame.left, 0), std::max(room.top - frame.top, 0));
    return frame == inner;
}

void CWindow::maximize()
{
    const CViewKeeper keeper;
    exitFullScreen();
    ShowWindow(m_handle, SW_SHOWMAXIMIZED);
}

void CWindow::minimize()
{
    const CViewKeeper keeper;
    exitFullScreen();
    ShowWindow(m_handle, SW_SHOWMINIMIZED);
}

void CWindow::restore()
{
    const CViewKeeper keeper;
    exitFullScreen();
    ShowWindow(m_handle, SW_SHOWNORMAL);
}

// Setting the frame leaves the full screen: the flag is set after it, and cleared before.
void CWindow::enterFullScreen(bool)
{
    if (isFullScreen() || hasFlag(kMDIDocument))
        return;
    const CViewKeeper keeper;
    m_savedFrame = getInnerFrame();
    const CRect screen = freshDesktop().getMonitorForRect(m_savedFrame).getBounds();
    CDesktop::get(true)->beginPopup();
    setFlag(kFullScreenCounted, true);
    setOrder(HWND_TOPMOST);
    setOuterFrame(screen);
    setFlag(kFullScreen, true);
}

void CWindow::exitFullScreen()
{
    if (!isFullScreen())
        return;
    const CViewKeeper keeper;
    setFlag(kFullScreen, false);
    setOrder(HWND_NOTOPMOST);
    setInnerFrame(m_savedFrame);
    if (!hasFlag(kFullScreenCounted))
        return;
    setFlag(kFullScreenCounted, false);
    CDesktop::get(true)->endPopup();
}

void CWindow::toggleFullScreen(bool isPopup)
{
    isFullScreen() ? exitFullScreen() : enterFullScreen(isPopup);
}

void CWindow::announceStep(CObjID id)
{
    sendPlacementMessage(id, CValueMessage::kTracked);
}

void CWindow::sendPlacementMessage(CObjID id, uint32_t value)
{
    dispatchValue(CValueMessage(this, id, value));
}

void CWindow::setSizing(bool isSizing)
{
    const bool wasSizing = this->isSizing();
    setFlag(kSizing, isSizing);
    if (isSizing != wasSizing)
        announce(frameworkIDs().windowResize, isSizing);
}

void CWindow::setMoving(bool isMoving)
{
    const bool wasMoving = this->isMoving();
    setFlag(kMoving, isMoving);
    if (isMoving != wasMoving)
        announce(frameworkIDs().windowMove, isMoving);
}

void CWindow::announce(CObjID id, bool begins)
{
    const AliveGuard self(*this);
    if (begins)
        return sendPlacementMessage(id, CValueMessage::kTrackingBegan);
    sendPlacementMessage(id, CValueMessage::kTrackingEnded);
    if (self)
        sendPlacementMessage(id, CValueMessage::kChanged);
}

}
