#include "framework/core/errors/reporter.h"
#include "framework/core/process/idler.h"
#include "framework/core/process/input_turn.h"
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
    return flags & CProcess::kLook ? InputTurn::findMessage(message, remove)
                                   : PeekMessageW(&message, nullptr, kEveryMessage, kEveryMessage, remove);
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

CPointerEvent pointerNow()
{
    return { getCursorPosition(), CKeyModifiers(KeyState::Now), CTime::now() };
}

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
    const CTime start = CTime::now();
    const double pause = start.since(m_lastLook);
    for (bool isDue = pause < 0 || pause >= kShortest; self; isDue = false) {
        MSG message;
        const bool isWaiting =
            peekEvent() || (InputTurn::findMessage(message, PM_NOREMOVE) && message.message != WM_QUIT);
        if (!isDue && (!isWaiting || CTime::now().since(start) >= kLongest))
            return;
        processOneEvent(kNeverWait | kLook);
        if (self)
            m_lastLook = CTime::now();
    }
}

bool CProcess::pump(uint32_t flags)
{
    const AliveGuard self(*this);
    const bool isKept = flags & kLook && InputTurn::isAnyOn();
    InputTurn turn(flags & kLook ? InputTurn::Process::Looks : InputTurn::Process::Waits);
    // A message only knows where the pointer was. Were that told as well, a control could be entered and left
    // in every turn, and its painting would keep timers waiting for ever.
    if (flags & kNoPointer)
        ViewHooks::current().clearMouseOverView();
    else if (!isKept)
        handlePointerEvent(pointerNow());
    if (!self)
        return true;

    if (isEventNext(flags)) {
        runOneEvent();
        return true;
    }
    MSG message;
    turn.search();
    const bool isFound = takeMessage(message, flags);
    turn.handle(isFound ? &message : nullptr);
    if (isFound) {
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
    if (InputTurn::isRefused(message) || !filterMessage(message))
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

// Gives every pen sample until one moves something; without a pen, the place that is known.
bool feed(PointerFollower& follower, const std::optional<CPointerEvent>& place)
{
    CPointerEvent sample;
    if (!CPointerEvent::queuePop(sample))
        return place && follower.handleEvent(*place);
    bool hasMoved = follower.handleEvent(sample);
    while (!hasMoved && CPointerEvent::queuePop(sample))
        hasMoved = follower.handleEvent(sample);
    CPointerEvent::queueClear();
    return hasMoved;
}

// A key that was pressed before the mouse did what waits. A character is of a key that was taken already.
bool isKeyNext()
{
    MSG key, mouse;
    return peekMessage(key, WM_KEYFIRST, WM_KEYLAST)
        && (key.message == WM_CHAR || !peekMessage(mouse, WM_MOUSEFIRST, WM_MOUSELAST)
            || CTime::fromMessage(mouse).isAfter(CTime::fromMessage(key)));
}

// Keys and the mouse in their order, then what can wait. Nothing else arrives while a button is held.
bool removeTrackedMessage(MSG& message)
{
    if (isKeyNext())
        return removeMessage(message, WM_KEYFIRST, WM_KEYLAST);
    return removeMessage(message, WM_MOUSEFIRST, WM_MOUSELAST) || removeMessage(message, WM_PAINT, WM_PAINT)
        || removeMessage(message, WM_TIMER, WM_TIMER);
}

}

bool CProcess::trackerStep(PointerFollower& follower)
{
    InputTurn::keepDrag(InputTurn::Follows::Messages);
    // Before the search: the user may go on meanwhile, and be elsewhere.
    const CPointerEvent pointer = pointerNow();
    MSG message;
    const bool hasMouse = peekMessage(message, WM_MOUSEFIRST, WM_MOUSELAST);
    const auto button = std::ranges::find(
        kHeldButtons, follower.getButton(), [](const HeldButton& held) { return frameworkIDs().*held.id; });
    // The user may have let go, and be elsewhere, before a handler was done. His drag ends where its messages
    // do.
    const auto isHeld = [&] {
        return button->isDown(KeyState::Now) || (hasMouse && button->isDown(KeyState::OfMessage));
    };
    if (button == std::end(kHeldButtons) || !isHeld()) {
        follower.stop();
        return true;
    }
    if (hasMouse && message.message == button->release && !isKeyNext()) {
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
    const bool isMouse = hasMessage && message.message >= WM_MOUSEFIRST && message.message <= WM_MOUSELAST;
    const bool hasMoved = feed(follower,
        isMouse        ? std::optional(CPointerEvent(message))
            : hasMouse ? std::nullopt
                       : std::optional(pointer));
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
