/*
 * Puts the framework's own painting and mouse handling on top of the system's scroll bar control.
 * A press or drag becomes a scroll code that send() passes to the native parent, and
 * handleScrollCode() turns such a code into a new value and reports it. The numbers exist twice:
 * as values in the control, and as whole units in m_numbers, which painting and hit tests use.
 * sendNumbers(), positionOf() and valueOf() convert between the two. Handlers run inside send(),
 * so code after it must reckon with a bar that is gone.
 */
#include "framework/controls/scrolling/scroll_bar.h"

#include "framework/controls/native_painting.h"
#include "framework/controls/scrolling/scroll_context_menu.h"
#include "framework/core/process/input_turn.h"
#include "framework/core/work_mark.h"
#include "framework/drawing/screen_port.h"
#include "framework/platform/system_geometry.h"
#include "framework/platform/temporary_gdi_matrix.h"
#include "framework/platform/win_sdk_wrapper.h"
#include "framework/views/builders/attribute_readers.h"
#include "framework/views/builders/view_builder.h"
#include "standins/windows/controls.h"
#include "standins/windows/input.h"
#include "standins/windows/messages.h"
#include "standins/windows/painting.h"
#include "standins/windows/window.h"
#include "standins/windows/window_messages.h"
#include <algorithm>
#include <cmath>

namespace Zalmo {

namespace {

const CPaneBuilder<CScrollBar> builder("CScrollBar");

constexpr int32_t kArrow = 16;
constexpr UINT_PTR kRepeatTimer = 6756;

CPoint placeOf(HWND window, const CNativeMessage& message)
{
    // These macros keep the sign, which matters while the mouse is captured and lies left of the
    // window or above it.
    POINT point { GET_X_LPARAM(message.lParam), GET_Y_LPARAM(message.lParam) };
    ZalmoSDKWrapper::instance().windowPointToLogical(window, point, point);
    return fromSystem(point);
}

}

CScrollBar::CScrollBar(CView& parent, const ViewParameters& parameters, int32_t orientation,
    const SliderValues& values, CNumber pageSize)
    : CSystemControl(parent, parameters, parent.getLabelFont())
    , CScrollbarControl(values, pageSize)
{
    createBar(orientation);
}

CScrollBar::CScrollBar(CView& parent, const CBuildContext& context)
    : CSystemControl(parent, context)
    , CScrollbarControl(context)
{
    createBar(readSliderOrientation(context, kSlider_AutoOrient));
}

void CScrollBar::fillDefaults(CBuildContext& context)
{
    const int32_t orientation = readSliderOrientation(context, kSlider_AutoOrient);
    context.attributes.setDefaultSize(orientation == kSlider_Horizontal ? kDefaultLength : kDefaultThickness,
        orientation == kSlider_Vertical ? kDefaultLength : kDefaultThickness);
}

void CScrollBar::createBar(int32_t orientation)
{
    // The order counts: the axis decides the window's style, and sendNumbers() does nothing until
    // there is a window.
    m_axis.isVertical = isVerticalBar(orientation, getFrame());
    createNativeWindow({ u"SCROLLBAR", isVertical() ? SBS_VERT : SBS_HORZ });
    sendNumbers();
}

// The numbers. The system's bar counts up to 32767, for a position has to fit into half a message.

int32_t CScrollBar::getUnits() const
{
    constexpr double kMost = 32767;
    // A range of 2.5 gets 3 units and one of 100000 gets 32767, about three values to a unit.
    return static_cast<int32_t>(std::min(std::ceil(getValues().range()), kMost));
}

int32_t CScrollBar::positionOf(CNumber value) const
{
    const double range = getValues().range();
    // In a range from 0 to 100000, the value 25000 is 32767 * 0.25 = 8191.75 and so position 8192.
    return range > 0 ? truncateToInt32(roundToNearest(getUnits() * ((value - getMinimum()) / range))) : 0;
}

// Steps may be coarser than values: where the bar is, the value is what it is.
CNumber CScrollBar::valueOf(int32_t position) const
{
    const int32_t units = getUnits();
    // Position 8192 in a range up to 100000 would come back as 25000.76. This test gives 25000
    // instead, so a message about an unmoved bar does not shift the value.
    if (position == positionOf(getValue()))
        return getValue();
    return units > 0 ? getMinimum() + getValues().range() * position / units : getMinimum();
}

void CScrollBar::sendNumbers()
{
    const double range = getValues().range();
    const double page = range > 0 ? roundToNearest(getUnits() * getPageSize() / range) : 0;
    // The upper limit leaves room for adding the units in nMax without overflow.
    const int32_t pageUnits = std::clamp(truncateToInt32(page), 0, INT32_MAX / 2);
    // The system lets a bar scroll to nMax less the page plus 1, so the page is added here. A
    // range of 100 with a page of 20 gives nMax = 119, and the last position is 119 - 19 = 100.
    const SCROLLINFO info {
        .cbSize = sizeof(SCROLLINFO),
        .fMask = SIF_RANGE | SIF_PAGE | SIF_POS | SIF_DISABLENOSCROLL,
        .nMin = 0,
        .nMax = getUnits() + std::max(pageUnits - 1, 0),
        .nPage = static_cast<UINT>(pageUnits),
        .nPos = positionOf(getValue()),
        .nTrackPos = 0,
    };
    if (getNativeWindow())
        ZalmoSDKWrapper::instance().SetScrollInfo(getNativeWindow(), SB_CTL, &info, false);
}

void CScrollBar::setAll(const SliderValues& values, CNumber pageSize)
{
    if (!storeAll(values, pageSize))
        return;
    sendNumbers();
    // Comes after the numbers, because with SIF_DISABLENOSCROLL the system may disable a bar that
    // has nothing to scroll.
    enableNativeWindow();
    if (isVisible())
        invalidateAllClipped();
}

LRESULT CScrollBar::changeNumbers(const CNativeMessage& message)
{
    const auto* info = reinterpret_cast<const SCROLLINFO*>(message.lParam);
    if (!info)
        return 0;
    // Copies one field if the mask names it, and answers whether it became different. The mask is
    // tested first, so a field that was not sent stays untouched.
    const auto change = [&](UINT field, auto SCROLLINFO::*number) {
        return (info->fMask & field) && std::exchange(m_numbers.*number, info->*number) != info->*number;
    };
    // An array and not a chain of ||, which would stop at the first change and leave the later
    // fields uncopied.
    const bool hasChanged[] = { change(SIF_PAGE, &SCROLLINFO::nPage), change(SIF_RANGE, &SCROLLINFO::nMin),
        change(SIF_RANGE, &SCROLLINFO::nMax), change(SIF_POS, &SCROLLINFO::nPos) };
    if (std::ranges::count(hasChanged, true) == 0)
        return 0;
    // The bar of the system does not draw.
    const LRESULT result = callNativeProc({ message.message, FALSE, message.lParam });
    // The sender's redraw flag was withheld from the system's bar, so it is honoured here through
    // onPaint().
    if (message.wParam)
        InvalidateRect(getNativeWindow(), nullptr, FALSE);
    return result;
}

LRESULT CScrollBar::readNumbers(SCROLLINFO* info) const
{
    if (!info)
        return TRUE;
    if (info->fMask & SIF_PAGE)
        info->nPage = m_numbers.nPage;
    if (info->fMask & SIF_RANGE) {
        info->nMin = m_numbers.nMin;
        info->nMax = m_numbers.nMax;
    }
    if (info->fMask & SIF_POS)
        info->nPos = m_numbers.nPos;
    // There is no separate tracking position: the current one answers for both.
    if (info->fMask & SIF_TRACKPOS)
        info->nTrackPos = m_numbers.nPos;
    return TRUE;
}

int32_t CScrollBar::getLastPosition() const
{
    // The inverse of what sendNumbers() adds to nMax. Pages of 0 and 1 give the same result.
    return m_numbers.nMax - m_numbers.nMin - std::max(static_cast<int32_t>(m_numbers.nPage) - 1, 0);
}

// The parts.

ScrollBarParts CScrollBar::getParts() const
{
    constexpr float kShortestThumb = 10;
    RECT client {};
    ZalmoSDKWrapper::instance().GetClientRect(getNativeWindow(), &client);
    const CRect bar = fromSystem(client);
    const int32_t length = m_axis.length(bar);
    ScrollBarParts parts { .bar = bar,
        .lessArrow = m_axis.cut(bar, 0, kArrow),
        .moreArrow = m_axis.cut(bar, length - kArrow, length),
        .isVertical = isVertical() };
    const int32_t range = m_numbers.nMax - m_numbers.nMin;
    // Without a range the thumb stays empty, and just the bar and its arrows have a place.
    if (range <= 0)
        return parts;

    // In a bar 232 long the way is 200. A page of 20 with numbers from 0 to 119 gives 33.6, cut to
    // a thumb of 33. Each of the 100 steps is then 1.67 pixels, and position 50 starts at 83.5 +
    // 16, cut to 99.
    const auto way = static_cast<float>(length - 2 * kArrow);
    const float part = static_cast<float>(m_numbers.nPage) / static_cast<float>(range);
    const float thumb = std::max(kShortestThumb, std::trunc(part * way));
    const int32_t last = getLastPosition();
    // When the page covers the range there is no further position, and the thumb stays at the
    // first arrow.
    const float step = last > 0 ? (way - thumb) / static_cast<float>(last) : 0;
    const auto start = static_cast<int32_t>(static_cast<float>(m_numbers.nPos) * step + kArrow);
    parts.thumb = m_axis.cut(bar, start, start + static_cast<int32_t>(thumb));
    return parts;
}

CRect CScrollBar::getPartRect(Part part) const
{
    const ScrollBarParts parts = getParts();
    switch (part) {
    case Part::LessArrow:
        return parts.lessArrow;
    case Part::MoreArrow:
        return parts.moreArrow;
    case Part::Thumb:
        return parts.thumb;
    case Part::LessArea:
        // Cut out of the thumb and not out of the bar, so that without a thumb the areas have no
        // breadth.
        return m_axis.cut(parts.thumb, m_axis.end(parts.lessArrow), m_axis.start(parts.thumb));
    case Part::MoreArea:
        return m_axis.cut(parts.thumb, m_axis.end(parts.thumb), m_axis.start(parts.moreArrow));
    default:
        return {};
    }
}

CScrollBar::Part CScrollBar::partAt(CPoint point) const
{
    // In a bar shorter than 32 pixels the arrows overlap, and the first in this list wins.
    for (const Part part : { Part::MoreArrow, Part::LessArrow, Part::Thumb, Part::MoreArea, Part::LessArea })
        if (containsPoint(getPartRect(part), point))
            return part;
    return Part::None;
}

// For a thumb that begins there.
int32_t CScrollBar::positionAt(int32_t place) const
{
    const ScrollBarParts parts = getParts();
    const int32_t first = m_axis.end(parts.lessArrow) + 1;
    // One pixel is left free at either end. With a thumb of 33 between arrows that end at 16 and
    // begin at 216, first is 17 and the way 165: place 17 gives the first position and 182 the
    // last.
    const int32_t way = m_axis.start(parts.moreArrow) - 1 - first - m_axis.length(parts.thumb);
    // Without room to move, the position stays as it is and the division is avoided.
    if (way < 1)
        return m_numbers.nPos;
    const double part = clampDouble((place - first) / static_cast<double>(way), 0, 1);
    return m_numbers.nMin + truncateToInt32(getLastPosition() * part);
}

// Drawing.

void CScrollBar::paintInto(HDC context)
{
    // Declared before the port, so that it outlives the port and is still in force when the port
    // is destroyed.
    const stSetTemporaryGDIMatrix matrix(
        context, ZalmoSDKWrapper::instance().getWindowScale(getNativeWindow()));
    CWrapperPort port(context);
    drawBar(port, getParts());
}

void CScrollBar::drawBar(CSystemPort& port, const ScrollBarParts& parts)
{
    CWidgetSkin(port, parts.bar).paintScrollBar(parts, isEnabled() && isReachable());
}

LRESULT CScrollBar::onPaint(const CNativeMessage&)
{
    // Made even if no context comes of it, since a WM_PAINT that goes without BeginPaint and
    // EndPaint would be sent again and again.
    const NativePainting painting(getNativeWindow());
    if (painting.context())
        paintInto(painting.context());
    return 0;
}

// The mouse.

LRESULT CScrollBar::onOtherMessage(const CNativeMessage& message)
{
    switch (message.message) {
    case SBM_SETSCROLLINFO:
        return changeNumbers(message);
    case SBM_GETSCROLLINFO:
        return readNumbers(reinterpret_cast<SCROLLINFO*>(message.lParam));
    case WM_PRINTCLIENT:
        // The sender brings its own context here, so there is no BeginPaint.
        paintInto(reinterpret_cast<HDC>(message.wParam));
        return 0;
    case WM_ERASEBKGND:
        // Claims that the ground is erased, which spares the bar a flicker before onPaint() covers
        // it.
        return TRUE;
    case WM_TIMER:
        // A timer message carries no mouse position, so the cursor is asked.
        repeat(getMousePlace());
        return 0;
    case WM_MOUSEMOVE:
        dragThumb(placeOf(getNativeWindow(), message));
        return 0;
    case WM_CAPTURECHANGED:
        // Also arrives from the ReleaseCapture() in endPress() itself; by then nothing is pressed
        // and the second call returns at once.
        endPress();
        return 0;
    default:
        return callNativeProc(message);
    }
}

// A handler that is busy disables the bar for a while, and the user still drags.
void CScrollBar::onDisable()
{
    // Noted before the base class acts, because losing the capture leads to endPress(), which
    // clears m_pressed.
    m_interrupted = m_pressed;
    CSystemControl::onDisable();
}

void CScrollBar::onEnable()
{
    CSystemControl::onEnable();
    // Taken out whether or not it is resumed, so that a later enabling does not revive an old
    // press.
    const Part part = std::exchange(m_interrupted, Part::None);
    // After its own handler the press is over, and the button may be held for another control.
    if (part != Part::None && m_isHandling && isVirtualKeyDown(VK_LBUTTON, KeyState::OfMessage))
        hold(part);
}

LRESULT CScrollBar::onCancelMode(const CNativeMessage& message)
{
    // endPress() sends scroll codes, and their handlers may destroy the bar.
    const AliveGuard self(*this);
    endPress();
    return self ? callNativeProc(message) : 0;
}

void CScrollBar::send(WORD code, int32_t position)
{
    // It passes over the moves that come while a handler runs.
    if (m_pressed != Part::None)
        InputTurn::keepDrag();
    // The message is sent and not posted, so the handler has finished when this returns. The
    // position has 16 bits, which the limit in getUnits() allows for.
    const HWND native = getNativeWindow();
    SendMessageW(GetParent(native), isVertical() ? WM_VSCROLL : WM_HSCROLL, MAKEWPARAM(code, position),
        reinterpret_cast<LPARAM>(native));
}

CPoint CScrollBar::getMousePlace() const
{
    POINT point {};
    ZalmoSDKWrapper::instance().GetCursorPos(&point);
    ZalmoSDKWrapper::instance().ScreenToClient(getNativeWindow(), &point);
    return fromSystem(point);
}

LRESULT CScrollBar::onLeftButtonDown(const CNativeMessage& message)
{
    const CPoint point = placeOf(getNativeWindow(), message);
    const Part part = partAt(point);
    if (part == Part::None)
        return 0;
    // Before the message is sent: a handler that opens a dialog takes the mouse away, and the press is over.
    hold(part);
    if (part == Part::Thumb) {
        m_thumbStart = m_thumbStartAtPress = m_axis.start(getParts().thumb);
        // A thumb that starts at 99 and is grabbed at 110 has an offset of 11; with the mouse at
        // 130 it should start at 119.
        m_grabOffset = m_axis.of(point) - m_thumbStart;
        m_positionAtPress = m_numbers.nPos;
        return 0;
    }
    // The first step comes at once, and the timer brings the further ones.
    repeat(point);
    return 0;
}

void CScrollBar::hold(Part part)
{
    constexpr UINT kRepeatDelay = 100;
    m_pressed = part;
    SetCapture(getNativeWindow());
    // The timer goes on until endPress() stops it. A thumb needs none, as it follows the mouse
    // moves.
    if (part != Part::Thumb)
        SetTimer(getNativeWindow(), kRepeatTimer, kRepeatDelay, nullptr);
}

// While the mouse is on the part. The thumb that comes under the mouse ends a page.
void CScrollBar::repeat(CPoint mouse)
{
    // The release may have gone unnoticed, for instance while a handler ran.
    if (!isVirtualKeyDown(VK_LBUTTON, KeyState::OfMessage))
        return endPress();
    // The press goes on while the mouse is elsewhere, and the steps resume when it returns. The
    // rectangle is computed anew each time, because the thumb moves between steps.
    if (!containsPoint(getPartRect(m_pressed), mouse))
        return;
    switch (m_pressed) {
    case Part::LessArrow:
        return send(SB_LINEUP);
    case Part::MoreArrow:
        return send(SB_LINEDOWN);
    case Part::LessArea:
        return send(SB_PAGEUP);
    case Part::MoreArea:
        return send(SB_PAGEDOWN);
    default:
        return;
    }
}

void CScrollBar::dragThumb(CPoint mouse)
{
    constexpr int32_t kReach = 100;
    if (m_pressed != Part::Thumb)
        return;
    const ScrollBarParts parts = getParts();
    const Axis across { !isVertical() };
    const int32_t aside = across.of(mouse);
    const int32_t first = m_axis.end(parts.lessArrow) + 1;
    const int32_t last = m_axis.start(parts.moreArrow) - 1 - m_axis.length(parts.thumb);
    // More than 100 pixels beside the bar the thumb goes back to where it was grabbed; once the
    // mouse is nearer, it follows again.
    const bool isFar = aside < -kReach || aside > across.length(parts.bar) + kReach;
    const int32_t wanted = isFar ? m_thumbStartAtPress : m_axis.of(mouse) - m_grabOffset;
    if (wanted == m_thumbStart)
        return;
    // The lower limit is applied last and wins if the thumb has no room.
    m_thumbStart = wanted == m_thumbStartAtPress ? wanted : std::max(std::min(wanted, last), first);
    // Positions from pixels are truncated: in the bar with 100 steps, position 50 starts at 99,
    // which positionAt() would read as 49. The remembered position keeps a mere click on the thumb
    // from scrolling.
    const int32_t position =
        m_thumbStart == m_thumbStartAtPress ? m_positionAtPress : positionAt(m_thumbStart);
    if (position != m_numbers.nPos)
        send(SB_THUMBPOSITION, position);
}

LRESULT CScrollBar::onLeftButtonUp(const CNativeMessage&)
{
    endPress();
    return 0;
}

void CScrollBar::endPress()
{
    // Cleared before anything else, since the calls below can lead back into this method.
    const Part part = std::exchange(m_pressed, Part::None);
    if (part == Part::None)
        return;
    const AliveGuard self(*this);
    KillTimer(getNativeWindow(), kRepeatTimer);
    // After WM_CAPTURECHANGED the capture may belong to another window, which must keep it.
    if (GetCapture() == getNativeWindow())
        ReleaseCapture();
    InvalidateRect(getNativeWindow(), nullptr, FALSE);
    // The final position is sent even if the thumb has not moved, then the end of scrolling,
    // provided that the first handler left the bar alive.
    if (part == Part::Thumb)
        send(SB_THUMBPOSITION, m_numbers.nPos);
    if (self)
        send(SB_ENDSCROLL);
}

LRESULT CScrollBar::onRightButtonUp(const CNativeMessage& message)
{
    const CPoint point = placeOf(getNativeWindow(), message);
    const Part part = partAt(point);
    if (part == Part::None || part == Part::LessArrow || part == Part::MoreArrow)
        return 0;
    // Computed before the menu opens, from the bar as the user clicked it. The menu lets other
    // code run, which may change or destroy the bar.
    const int32_t position = positionAt(m_axis.of(point));
    POINT place = toSystem(point);
    ZalmoSDKWrapper::instance().ClientToScreen(getNativeWindow(), &place);
    const AliveGuard self(*this);
    const std::optional<WORD> code = CScrollContextMenu().choose(getNativeWindow(), fromSystem(place));
    if (!self || !code)
        return 0;
    // Of the codes the menu can give, a jump to the clicked place alone needs a position.
    send(*code, *code == SB_THUMBPOSITION ? position : 0);
    if (self)
        send(SB_ENDSCROLL);
    return 0;
}

// What has come of it.

bool CScrollBar::handleScrollCode(WORD code, WORD position)
{
    // A handler that scrolls does not go around in circles. One that opens a dialog leaves its bars alive.
    if (m_isHandling)
        return true;
    const WorkMark mark(*this, &CScrollBar::m_isHandling);

    const CNumber before = getValue();
    CNumber value = before;
    switch (code) {
    case SB_LINEUP:
        value -= getLineStep();
        break;
    case SB_LINEDOWN:
        value += getLineStep();
        break;
    case SB_PAGEUP:
        value -= getPageStep();
        break;
    case SB_PAGEDOWN:
        value += getPageStep();
        break;
    case SB_THUMBPOSITION:
    case SB_THUMBTRACK:
        value = valueOf(position);
        break;
    case SB_TOP:
        value = getMinimum();
        break;
    case SB_BOTTOM:
        value = getMaximum();
        break;
    default:
        // Codes without a value, such as SB_ENDSCROLL, close a tracking without a report.
        m_startValue.reset();
        return true;
    }
    const bool begins = !m_startValue;
    // SB_THUMBTRACK keeps the tracking open for further messages. A code such as SB_LINEDOWN
    // begins and ends one by itself, so a step from 5 to 6 gives all four reports.
    const bool ends = code != SB_THUMBTRACK;
    const CNumber start = m_startValue.value_or(before);
    m_startValue = start;
    storeValues({ value, getMinimum(), getMaximum() });
    // Read back, because what was stored counts and not what was asked for.
    value = getValue();
    if (ends) {
        // The bar is moved and the start value cleared before the reports, which use local copies.
        // A handler thus finds the new state in place.
        SetScrollPos(getNativeWindow(), SB_CTL, positionOf(value), TRUE);
        m_startValue.reset();
    }

    const auto report = [&](bool isDue, uint32_t change, const ValueChange<CNumber>& values) {
        if (isDue)
            sendValue(change, values);
    };
    report(begins, CValueMessage::kTrackingBegan, { start, start, start });
    report(value != before, CValueMessage::kTracked, { value, before, start });
    // Compared with the start of the tracking and not with the last step: a thumb tracked from 5
    // to 8 and back to 5 reports each move, but no change.
    report(ends && value != start, CValueMessage::kChanged, { value, start, start });
    report(ends, CValueMessage::kTrackingEnded, { value, before, start });
    return true;
}

}
