/*
 * Follows a pen through the pointer messages of a window and queues its samples as pointer events.
 * A press leads from None to Down, lifting the pen to Lifted, and the mouse release that comes
 * after it back to None. Samples are taken on the press and on each update while the pen is down.
 * A tracker can fetch waiting pen messages through dispatchPenMessages(), which sends them through
 * the window's usual dispatch.
 */
#include "framework/views/window_pen.h"

#include "framework/platform/library_loader.h"
#include "framework/platform/system_geometry.h"
#include "framework/platform/win_sdk_wrapper.h"
#include "standins/windows/input.h"
#include "standins/windows/messages.h"
#include "standins/windows/pointer_input.h"
#include <ranges>

namespace Zalmo {

namespace {

// Older systems do not have them, and know no pens.
struct PenFunctions : LibraryLoader
{
    PenFunctions()
        : LibraryLoader(u"user32.dll")
    {
    }

    GetPointerTypeFunction getType = find<GetPointerTypeFunction>("GetPointerType");
    GetPointerPenInfoFunction getInfo = find<GetPointerPenInfoFunction>("GetPointerPenInfo");
    GetPointerPenInfoHistoryFunction getHistory =
        find<GetPointerPenInfoHistoryFunction>("GetPointerPenInfoHistory");

    // All three functions must be there. If one is missing, presses are never taken for a pen's
    // and the state stays None.
    explicit operator bool() const { return getType && getInfo && getHistory; }
};

const PenFunctions& system()
{
    static const PenFunctions functions;
    return functions;
}

constexpr double kGreatestPressure = 1024;

CPointerEvent sampleOf(HWND window, const POINTER_PEN_INFO& info)
{
    POINT place;
    ZalmoSDKWrapper::instance().windowPointToLogical(window, info.ptPixelLocationRaw, place);
    // A pressure of 512 becomes 0.5. A pen that reports none counts as fully pressed, with 1.
    const bool hasPressure = info.penMask & PEN_MASK_PRESSURE;
    const bool isTurned = info.penFlags & (PEN_FLAG_INVERTED | PEN_FLAG_ERASER);
    return { fromSystem(place), CKeyModifiers(KeyState::OfMessage), CTime { info.dwTime / 1000.0 },
        hasPressure ? static_cast<float>(info.pressure / kGreatestPressure) : 1, isTurned };
}

}

CWindow::Pen& CWindow::pen()
{
    return *m_pen;
}

void CWindow::Pen::follow(HWND window, const CNativeMessage& message)
{
    // The low word of wParam holds the pointer's number. The other half carries flags and must be
    // cut off.
    const auto pointer = static_cast<uint16_t>(message.wParam);
    DWORD type = 0;
    switch (message.message) {
    case WM_LBUTTONUP:
    case WM_RBUTTONUP:
    case WM_MBUTTONUP:
        CPointerEvent::queueClear();
        // Lifted lasts until here so that the mouse messages made from the pen's can still find it
        // on the window. A pen that is down again is not disturbed.
        if (m_phase == Phase::Lifted)
            reset();
        break;
    case WM_POINTERDOWN:
        if (!system() || !system().getType(pointer, &type) || type != PT_PEN)
            break;
        m_phase = Phase::Down;
        m_pointer = pointer;
        takeSamples(window);
        break;
    case WM_POINTERUPDATE:
        if (m_phase != Phase::Down)
            break;
        takeSamples(window);
        // Keeps the system's cursor under the pen. The message gives the point on the screen, as
        // this call wants it.
        SetCursorPos(GET_X_LPARAM(message.lParam), GET_Y_LPARAM(message.lParam));
        break;
    case WM_POINTERUP:
        if (m_phase == Phase::Down)
            m_phase = Phase::Lifted;
        break;
    case WM_POINTERCAPTURECHANGED:
        reset();
        break;
    default:
        break;
    }
}

void CWindow::Pen::takeSamples(HWND window)
{
    POINTER_PEN_INFO newest;
    if (!system().getInfo(m_pointer, &newest))
        return;
    m_position = fromSystem(newest.ptPixelLocation);
    // At least one element, filled with the newest sample, so that a history count of 0 still
    // gives one.
    std::vector<POINTER_PEN_INFO> infos(std::max(newest.historyCount, 1u), newest);
    UINT count = newest.historyCount;
    // The returned count may exceed what the buffer holds.
    if (count > 1 && system().getHistory(m_pointer, &count, infos.data()))
        infos.resize(std::min<std::size_t>(count, infos.size()));
    // The system gives the newest first.
    for (const POINTER_PEN_INFO& info : infos | std::views::reverse) {
        // Going from oldest to newest leaves the queue in order of time and the newest sample in
        // the member.
        m_newestSample = sampleOf(window, info);
        CPointerEvent::queuePush(*m_newestSample);
    }
}

void CWindow::dispatchPenMessages()
{
    // A message may start a tracker, which follows the pen and asks for more.
    static bool isBusy = false;
    // A nested call returns at once and leaves the messages to the outer one.
    if (std::exchange(isBusy, true))
        return;
    MSG message;
    while (PeekMessageW(&message, nullptr, WM_NCPOINTERUP, WM_POINTERLAST, PM_REMOVE)) {
        // It comes whatever one asks for, and is for the loop outside.
        if (message.message == WM_QUIT) {
            PostQuitMessage(static_cast<INT>(message.wParam));
            break;
        }
        DispatchMessageW(&message);
        // Stops after a lift, so that a following press stays in the queue.
        if (message.message == WM_NCPOINTERUP || message.message == WM_POINTERUP)
            break;
    }
    isBusy = false;
}

}
