/*
 * Handles the system's messages about moving and sizing a window and turns them into the window's
 * own state and announcements. Handlers that use the default procedure go on with their own work
 * only when callDefault answers true. Between enterSizeMove and exitSizeMove the flag
 * kInSizeMoveLoop is set, and announceChange, which move and size call, reads it to tell a step of
 * a drag from a change that is complete by itself.
 */
#include "framework/views/window_messages.h"

#include "framework/core/process/input_turn.h"
#include "framework/core/values/framework_ids.h"
#include "framework/core/values/numbers.h"
#include "standins/windows/window.h"
#include "standins/windows/window_messages.h"

namespace Zalmo {

MessageAnswer CWindow::Messages::enterSizeMove(Message message)
{
    InputTurn::keepDrag();
    LRESULT result;
    if (callDefault(message, result))
        m_window.setFlag(kInSizeMoveLoop, true);
    return result;
}

MessageAnswer CWindow::Messages::exitSizeMove(Message message)
{
    LRESULT result;
    if (callDefault(message, result))
        endSizeMove(message);
    return result;
}

MessageAnswer CWindow::Messages::endSizeMove(Message)
{
    const AliveGuard window(m_window);
    // The flag goes first, so that a move or size arriving from here on is judged by isSizing and
    // isMoving alone. The window may be gone after setSizing, hence the guard before setMoving.
    m_window.setFlag(kInSizeMoveLoop, false);
    m_window.setSizing(false);
    if (window)
        m_window.setMoving(false);
    return {};
}

// Outside the system's loop a change is complete by itself.
void CWindow::Messages::announceChange(bool isSize)
{
    const AliveGuard window(m_window);
    // Has to be worked out before set(true), which would make isSizing or isMoving true. In a drag
    // it is false, so the state stays on until endSizeMove.
    const bool isComplete =
        !m_window.hasFlag(kInSizeMoveLoop) && !(isSize ? m_window.isSizing() : m_window.isMoving());
    const auto set = [&](bool isOn) { isSize ? m_window.setSizing(isOn) : m_window.setMoving(isOn); };
    if (!m_window.isVisible())
        return;
    set(true);
    if (window)
        m_window.announceStep(isSize ? frameworkIDs().windowResize : frameworkIDs().windowMove);
    if (window && isComplete)
        set(false);
}

MessageAnswer CWindow::Messages::move(Message message)
{
    LRESULT result;
    if (callDefault(message, result)) {
        m_window.syncContentSize();
        announceChange(false);
    }
    return result;
}

MessageAnswer CWindow::Messages::size(Message message)
{
    // An MDI frame skips the default procedure and answers this zero.
    LRESULT result = 0;
    // The system would spread the documents over all of a frame.
    if (!m_window.hasFlag(kMDIFrame) && !callDefault(message, result))
        return result;
    m_window.syncContentSize();
    if (message.wParam == SIZE_RESTORED)
        m_window.setNormalState();
    else if (message.wParam == SIZE_MINIMIZED)
        m_window.setCollapsedState();
    else if (message.wParam == SIZE_MAXIMIZED)
        m_window.setZoomedState();
    announceChange(true);
    return result;
}

MessageAnswer CWindow::Messages::windowPosChanged(Message message)
{
    LRESULT result;
    if (callDefault(message, result))
        m_window.syncContentSize();
    return result;
}

MessageAnswer CWindow::Messages::getMinMaxInfo(Message message)
{
    LRESULT result;
    if (!callDefault(message, result))
        return result;
    constexpr int32_t kGreatest = 32767;
    const double scale = m_window.getUIScale();
    const CRect insets = m_window.m_frameInsets;
    // Adds the frame to an inner length and scales the sum: 100 inside a frame of 16 at scale 2
    // gives 232. INT32_MAX means no limit, so no frame is added to it, and at scale 1 it ends as
    // 32767. The sum is a double because an int32_t could overflow.
    const auto pixels = [&](int32_t inner, int32_t frame) {
        const double length = static_cast<double>(inner) + (inner == INT32_MAX ? 0 : frame);
        return std::clamp(truncateToInt32(length * scale), 1, kGreatest);
    };
    const auto sizeOf = [&](CPoint inner) {
        return POINT { pixels(inner.x, widthOf(insets)), pixels(inner.y, heightOf(insets)) };
    };
    const POINT minimum = sizeOf(m_window.getMinimumSize());
    const POINT maximum = sizeOf(m_window.getMaximumSize());
    MINMAXINFO& info = *reinterpret_cast<MINMAXINFO*>(message.lParam);
    // The system's values are only tightened here: the maximized size can shrink and the least
    // size can grow. The greatest size for dragging is replaced outright.
    info.ptMaxSize = { std::min(info.ptMaxSize.x, maximum.x), std::min(info.ptMaxSize.y, maximum.y) };
    info.ptMinTrackSize = { std::max(info.ptMinTrackSize.x, minimum.x),
        std::max(info.ptMinTrackSize.y, minimum.y) };
    info.ptMaxTrackSize = maximum;
    return result;
}

// Whole units at a scale of two.
MessageAnswer CWindow::Messages::sizing(Message message)
{
    if (m_window.getUIScale() <= 1)
        return {};
    RECT& rect = *reinterpret_cast<RECT*>(message.lParam);
    // The integer division drops an odd pixel, so 301 becomes 300.
    const INT width = (rect.right - rect.left) / 2 * 2;
    const INT height = (rect.bottom - rect.top) / 2 * 2;
    switch (message.wParam) {
    case WMSZ_RIGHT:
    case WMSZ_BOTTOM:
    case WMSZ_BOTTOMRIGHT:
        rect.right = rect.left + width;
        rect.bottom = rect.top + height;
        break;
    case WMSZ_LEFT:
    case WMSZ_TOP:
    case WMSZ_TOPLEFT:
        // The right and bottom edges stay where they are, or the window would creep while its left
        // or top edge is dragged. From left 10 and right 311 the width 301 becomes 300, and left
        // moves to 11.
        rect.left = rect.right - width;
        rect.top = rect.bottom - height;
        break;
    default:
        break;
    }
    return {};
}

}
