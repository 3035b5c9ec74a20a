#include "framework/core/errors/reporter.h"
#include "framework/core/process/idler.h"
#include "framework/core/process/mouse.h"
#include "framework/core/process/pointer_event.h"
#include "framework/core/process/pointer_follower.h"
#include "framework/core/process/process.h"
#include "framework/core/process/process_event.h"
#include "framework/core/process/tip_hooks.h"
#include "framework/core/process/view_hooks.h"
#include "framework/core/values/framework_ids.h"
#include <algorithm>
#include <optional>
#include <utility>

namespace Zalmo {

namespace {

constexpr UINT kEveryMessage = 0;

bool peekMessage(MSG& message, UINT first = kEveryMessage, UINT last = kEveryMessage)
{
    return PeekMessageW(&message, nullptr, first, last, PM_NOREMOVE);
}

// The next message that a step with these flags may take.
bool findMessage(MSG& message, uint32_t flags, UINT remove)
{
    if (!(flags & (CProcess::kNoMouse | CProcess::kNoKeys)))
        return PeekMessageW(&message, nullptr, kEveryMessage, kEveryMessage, remove);
    constexpr struct
    {
        UINT first;
        UINT last;
        uint32_t leftBy;
    } kRanges[] = {
        { WM_NULL + 1, WM_NCMOUSEMOVE - 1, 0 },
        { WM_NCMOUSEMOVE, WM_NCXBUTTONDBLCLK, CProcess::kNoMouse },
        { WM_NCXBUTTONDBLCLK + 1, WM_KEYFIRST - 1, 0 },
        { WM_KEYFIRST, WM_KEYLAST, CProcess::kNoKeys },
        { WM_KEYLAST + 1, WM_MOUSEFIRST - 1, 0 },
        { WM_MOUSEFIRST, WM_MOUSELAST, CProcess::kNoMouse },
        { WM_MOUSELAST + 1, UINT16_MAX, 0 },
    };
    return std::ranges::any_of(kRanges, [&](const auto& range) {
        return !(flags & range.leftBy) && PeekMessageW(&message, nullptr, range.first, range.last, remove);
    });
}

bool removeMessage(MSG& message, UINT first = kEveryMessage, UINT last = kEveryMessage)
{
    return PeekMessageW(&message, nullptr, first, last, PM_REMOVE);
}

// The message that ends the program comes whatever a loop waits for, and belongs to the outermost loop.
bool passQuitOn(const MSG& message)
{
    if (message.message != WM_QUIT)
        return false;
    CExecutable::endLoops(static_cast<int32_t>(message.wParam));
    return true;
}

// Messages that come when there is nothing better to do, and leave time for other idle work.
bool isIdleMessage(const MSG& message)
{
    return message.message == WM_PAINT || message.message == WM_TIMER;
}

// The eight messages of buttons that go down, of a window's content and of its frame.
bool isMousePress(UINT message)
{
    constexpr UINT kFirstOfFrame = 161;
    constexpr UINT kPresses = 0x156D;
    const UINT place = message - (message < WM_MOUSEFIRST ? kFirstOfFrame : WM_LBUTTONDOWN);
    return place < 16 && (kPresses >> place & 1);
}

CPointerEvent pointerNow()
{
    return { getCursorPosition(), CKeyModifiers(KeyState::Now), CTime::now() };
}

// As far as the messages tell that were taken.
uint32_t heldButtons()
{
    return isPrimaryButtonDown(KeyState::OfMessage) | isSecondaryButtonDown(KeyState::OfMessage) << 1
        | isMiddleButtonDown(KeyState::OfMessage) << 2;
}

// From the search for a message to the end of its handlers. A button that goes down meanwhile is a press that
// is being handled: already when its window becomes the active one, which is before the message arrives.
class Step
{
public:
    Step() { s_innermost = this; }
    Step(const Step&) = delete;
    Step& operator=(const Step&) = delete;
    ~Step() { s_innermost = m_outer; }

    // Null while the process handles nothing.
    static Step* innermost() { return s_innermost; }

    void keepDrag()
    {
        m_isDrag = true;
        keepPress();
    }
    void keepPress() { m_knownButtons = 0; }
    void releasePress()
    {
        m_isDrag = false;
        m_knownButtons = heldButtons();
    }

    // A handler begins to look for what the user does.
    void noteLook() { ++m_looks; }
    // The input that it has to leave to the press, as flags of the pump.
    uint32_t keptInput()
    {
        if (!(heldButtons() & ~m_knownButtons))
            return 0;
        if (m_isDrag)
            return CProcess::kNoMouse | CProcess::kNoKeys;
        // A handler that looks again and again wants to hear what else the user does, as when he clicks
        // "Cancel".
        constexpr int kFew = 5;
        return m_looks <= kFew ? uint32_t { CProcess::kNoMouse } : 0;
    }

private:
    static inline Step* s_innermost = nullptr;

    Step* const m_outer = s_innermost;
    uint32_t m_knownButtons = heldButtons();
    bool m_isDrag = false;
    int m_looks = 0;
};

}

bool CProcess::hasPendingWork()
{
    MSG message;
    return peekEvent() || peekMessage(message);
}

bool CProcess::processOneEvent(uint32_t pumpFlags)
{
    try {
        return pump(pumpFlags);
    } catch (...) {
        reportCurrentException();
        return true;
    }
}

void CProcess::processWaiting()
{
    // What paints or posts itself again and again must not keep the caller for good.
    constexpr double kLongest = 1;
    // Scripts look thousands of times a second. Where the pointer rests, and idle work, can wait a little.
    constexpr double kShortest = 0.005;

    const AliveGuard self(*this);
    if (Step* step = Step::innermost())
        step->noteLook();
    const CTime start = CTime::now();
    const double pause = start.since(m_lastLook);
    for (bool isFirst = pause < 0 || pause >= kShortest; self; isFirst = false) {
        Step* const caller = Step::innermost();
        const uint32_t keptInput = caller ? caller->keptInput() : 0;
        MSG message;
        const bool isWaiting =
            peekEvent() || (findMessage(message, keptInput, PM_NOREMOVE) && message.message != WM_QUIT);
        if (!isFirst && (!isWaiting || CTime::now().since(start) >= kLongest))
            return;
        processOneEvent(kNeverWait | keptInput);
        if (caller && !keptInput)
            caller->releasePress();
        if (self)
            m_lastLook = CTime::now();
    }
}

void CProcess::releasePress()
{
    if (Step* step = Step::innermost())
        step->releasePress();
}

void CProcess::keepPress()
{
    if (Step* step = Step::innermost())
        step->keepPress();
}

void CProcess::keepDrag()
{
    if (Step* step = Step::innermost())
        step->keepDrag();
}

bool CProcess::pump(uint32_t flags)
{
    std::optional<Step> step;
    if (!(flags & kNoMouse))
        step.emplace();
    const AliveGuard self(*this);
    // A message only knows where the pointer was. Were that told as well, a control could be entered and left
    // in every turn, and its painting would keep timers waiting for ever.
    if (flags & kNoPointer)
        ViewHooks::current().clearMouseOverView();
    else if (!(flags & kNoMouse))
        handlePointerEvent(pointerNow());
    if (!self)
        return true;

    if (isEventNext(flags)) {
        runOneEvent();
        return true;
    }
    MSG message;
    if (takeMessage(message, flags)) {
        m_lastMessage = message;
        if (deliverMessage(message))
            return true;
    }
    if (!(flags & kNoIdlers))
        CIdler::runNext();
    CTimer::pollAll(CTime::now());
    return false;
}

// The view that the pointer entered may have run a loop, so both queues are looked at afresh.
bool CProcess::isEventNext(uint32_t flags)
{
    const CProcessEvent* event = peekEvent();
    if (!event)
        return false;
    if (event->priority() > 0 || !findMessage(m_lastMessage, flags, PM_NOREMOVE))
        return true;
    return event->priority() == 0 && !event->time().isAfter(CTime::fromMessage(m_lastMessage));
}

bool CProcess::takeMessage(MSG& message, uint32_t flags)
{
    const bool hasIdleWork = !(flags & kNoIdlers) && CIdler::hasIdlers();
    const bool hasMessage = flags & kNeverWait || hasIdleWork
        ? findMessage(message, flags, PM_REMOVE)
        : GetMessageW(&message, nullptr, kEveryMessage, kEveryMessage) >= 0;
    return hasMessage && !passQuitOn(message);
}

// True when the step ends with the message.
bool CProcess::deliverMessage(MSG& message)
{
    if (!filterMessage(message))
        return true;
    if (const HWND client = getMDIClientWindow(); client && TranslateMDISysAccel(client, &message))
        return true;
    HACCEL table = nullptr;
    HWND window = message.hwnd;
    getAcceleratorTable(table, window);
    if (table && TranslateAcceleratorW(window, table, &message))
        return true;
    if (translateKey(message))
        return true;
    TranslateMessage(&message);
    DispatchMessageW(&message);
    return !isIdleMessage(message);
}

void CProcess::handlePointerEvent(const CPointerEvent& event)
{
    if (!isAppActive() || !ViewHooks::current().pointerIsAt(event))
        ViewHooks::current().clearMouseOverView();
}

bool CProcess::filterMessage(const MSG& message)
{
    tipHooks.relay(message);
    ViewHooks& views = ViewHooks::current();
    return !isMousePress(message.message) || !views.isPopupOpen() || views.pressWithOpenPopup(message);
}

CTime CProcess::getLastMessageTime() const
{
    return CTime::fromMessage(m_lastMessage);
}

CKeyModifiers CProcess::getCurrentModifiers() const
{
    return CKeyModifiers(KeyState::OfMessage);
}

namespace {

struct HeldButton
{
    CObjID FrameworkIDs::*id;
    bool (*isDown)(KeyState state);
    UINT release;
};

constexpr HeldButton kHeldButtons[] = {
    { &FrameworkIDs::primaryButton, isPrimaryButtonDown, WM_LBUTTONUP },
    { &FrameworkIDs::contextButton, isSecondaryButtonDown, WM_RBUTTONUP },
    { &FrameworkIDs::tertiaryButton, isMiddleButtonDown, WM_MBUTTONUP },
};

// Gives every pen sample until one moves something; without a pen, where the pointer is now.
bool feed(PointerFollower& follower)
{
    CPointerEvent sample;
    if (!CPointerEvent::queuePop(sample))
        return follower.handleEvent(pointerNow());
    bool hasMoved = follower.handleEvent(sample);
    while (!hasMoved && CPointerEvent::queuePop(sample))
        hasMoved = follower.handleEvent(sample);
    CPointerEvent::queueClear();
    return hasMoved;
}

// Keys and the mouse in their order, then what can wait. Nothing else arrives while a button is held.
bool removeTrackedMessage(MSG& message)
{
    MSG key;
    MSG mouse;
    const bool hasMouse = peekMessage(mouse, WM_MOUSEFIRST, WM_MOUSELAST);
    if (peekMessage(key, WM_KEYFIRST, WM_KEYLAST)
        && (!hasMouse || CTime::fromMessage(mouse).isAfter(CTime::fromMessage(key))))
        return removeMessage(message, WM_KEYFIRST, WM_KEYLAST);
    return removeMessage(message, WM_MOUSEFIRST, WM_MOUSELAST) || removeMessage(message, WM_PAINT, WM_PAINT)
        || removeMessage(message, WM_TIMER, WM_TIMER);
}

}

bool CProcess::trackerStep(PointerFollower& follower)
{
    keepDrag();
    const auto button = std::ranges::find(
        kHeldButtons, follower.getButton(), [](const HeldButton& held) { return frameworkIDs().*held.id; });
    if (button == std::end(kHeldButtons) || !button->isDown(KeyState::Now)) {
        follower.stop();
        return true;
    }
    MSG message;
    const bool hasMouse = peekMessage(message, WM_MOUSEFIRST, WM_MOUSELAST);
    if (hasMouse && message.message == button->release) {
        follower.stop();
        CPointerEvent::queueClear();
        return true;
    }
    if (!hasMouse)
        ViewHooks::current().takePenMessages();

    const bool hasMessage = removeTrackedMessage(message);
    if (hasMessage && passQuitOn(message)) {
        follower.stop();
        return true;
    }
    const bool hasMoved = feed(follower);
    if (hasMessage) {
        m_lastMessage = message;
        TranslateMessage(&message);
        DispatchMessageW(&message);
        if (!isIdleMessage(message))
            return true;
    }
    if (!hasMoved && follower.wantsTicks())
        follower.dispatchTick(CTime::now());
    runOneEvent();
    CIdler::runNext();
    CTimer::pollAll(CTime::now());
    return false;
}

}
