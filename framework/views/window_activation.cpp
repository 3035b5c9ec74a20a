#include "framework/core/errors/reporter.h"
#include "framework/platform/keyboard_message.h"
#include "framework/platform/win_sdk_wrapper.h"
#include "framework/views/native_pane.h"
#include "framework/views/window.h"
#include "standins/windows/threads.h"
#include "standins/windows/window.h"
#include "standins/windows/window_messages.h"
#include <algorithm>

namespace Zalmo {

namespace {

// For a walk during which windows may come and go. There may be very many hidden ones, so the question has to
// be a quick one.
template <class Question> std::vector<AliveGuard<CWindow>> openWindowsThat(Question question)
{
    std::vector<AliveGuard<CWindow>> windows;
    for (CWindow* window = CWindow::first(); window; window = window->next())
        if (window->isOpen() && question(*window))
            windows.emplace_back(window);
    return windows;
}

// The open windows of this thread from the front.
std::vector<AliveGuard<CWindow>> openWindows()
{
    std::vector<AliveGuard<CWindow>> windows;
    const auto procedure = [](HWND handle, LPARAM argument) -> BOOL {
        if (CWindow* window = CWindow::fromHandle(handle))
            reinterpret_cast<std::vector<AliveGuard<CWindow>>*>(argument)->emplace_back(window);
        return TRUE;
    };
    EnumThreadWindows(GetCurrentThreadId(), procedure, reinterpret_cast<LPARAM>(&windows));
    return windows;
}

// Asks the palettes one after the other. One that fails ends the search.
template <class Question> bool findPaletteForMnemonic(const CKeyboardMessage& message, Question isMeant)
{
    try {
        for (const AliveGuard<CWindow>& window : openWindows())
            if (window && window->isFloating() && isMeant(*window.get()) && window->isVisible()
                && window->isActive() && window->isEnabled() && window->handleMnemonic(message))
                return true;
    } catch (...) {
        reportCurrentException();
    }
    return false;
}

}

struct CWindow::ActivationChange
{
    CWindow* gaining;
    CWindow* losing;
    bool isActivating;
};

void CWindow::forEachFloater(const std::function<void(CWindow& floater)>& visit)
{
    const auto isFloater = [this](const CWindow& window) {
        return window.isFloating() && window.m_parentHandle == m_handle;
    };
    for (const AliveGuard<CWindow>& window : openWindowsThat(isFloater))
        if (window)
            visit(*window.get());
}

void CWindow::setFrameActive(bool isActive)
{
    if (m_handle && isVisible())
        SendMessageW(m_handle, WM_NCACTIVATE, isActive, 0);
}

// Only what it looks like: it is the system that makes a window active, and `updateActivation` follows.
void CWindow::activate()
{
    if (!IsWindowVisible(m_handle))
        return;
    const CViewKeeper keeper;
    setFrameActive(true);
    const bool wasActive = isActive();
    invalidateTogether([this] { CContext::activate(); });
    // A handler may have had the window drawn before its panes were active.
    if (!wasActive)
        invalidate();
    refresh(Paint::Now);
    if (isFullScreen())
        setOrder(HWND_TOPMOST);
}

void CWindow::activateAndFocus()
{
    const CViewKeeper keeper;
    const AliveGuard self(*this);
    activate();
    if (self && acceptsFocus() && isVisible() && isEnabled())
        requestTargetFromChain(Resign::Force);
}

void CWindow::deactivate()
{
    const CViewKeeper keeper;
    invalidateTogether([this] { CContext::deactivate(); });
    setFrameActive(false);
    refresh(Paint::Now);
    if (isFullScreen())
        setOrder(HWND_NOTOPMOST);
}

CView* CWindow::getOwnTarget() const
{
    auto* target = dynamic_cast<CView*>(getCurrentTarget());
    const CWindow* window = target ? target->getWindow() : nullptr;
    return window == this || (window && window->isPopup() && isInTargetChain()) ? target : nullptr;
}

// The chain still leads to where the user comes from while he is on his way.
CMessenger* CWindow::findDeepestActiveTarget()
{
    CView* chosen = m_chosenTarget.get();
    return chosen && chosen->getWindow() == this && chosen->isActiveAndVisible()
        ? chosen
        : CMessenger::findDeepestActiveTarget();
}

// A dialog or a palette that belongs to the window takes the place of its target in the chain, and leaves it
// empty.
void CWindow::takeTargetBack()
{
    CView* target = getOwnTarget();
    if (!acceptsFocus() || !isActive() || (target && target != this))
        return;
    CView* next = m_chosenTarget.get();
    // One that is disabled for a while gets it back later, from what is around it.
    if (next && next->getWindow() == this)
        next = dynamic_cast<CView*>(next->findActiveVisibleSupervisor());
    else
        next = target ? target : getFirstTabStop();
    if (next)
        next->becomeTarget(Resign::Force);
}

// Behind the active window its controls can be used all the same, unless it waits for a dialog.
void CWindow::updateReach()
{
    const CViewKeeper keeper;
    for (CPane* pane : std::vector(m_nativePanes))
        static_cast<CNativePane*>(pane)->enableNativeWindow();
    if (isVisible())
        invalidate();
}

void CWindow::setOrder(HWND order)
{
    constexpr UINT kOrderOnly = SWP_NOSIZE | SWP_NOMOVE | SWP_NOACTIVATE | SWP_NOSENDCHANGING;
    ZalmoSDKWrapper::instance().SetWindowPos(m_handle, order, 0, 0, 0, 0, kOrderOnly);
}

// The system destroys what a window owns together with it. Those that do not belong to this one, and were
// only opened while it was active, go to its own owner.
void CWindow::passOwnedWindowsOn()
{
    const auto isOwned = [this](const CWindow& window) { return window.m_parentHandle == m_handle; };
    for (const AliveGuard<CWindow>& window : openWindowsThat(isOwned)) {
        if (!window)
            continue;
        const bool disablesOwner = window->hasFlag(kOwnerDisablingApplied);
        window->enableOwner();
        window->m_parentHandle = m_parentHandle;
        SetWindowLongPtrW(window->m_handle, GWLP_HWNDPARENT, reinterpret_cast<LONG_PTR>(m_parentHandle));
        if (disablesOwner)
            window->disableOwner();
    }
}

namespace {

// The window that it belongs to, and whatever that one belongs to.
std::vector<HWND> ownersOf(const CWindow& window)
{
    std::vector<HWND> owners;
    for (HWND owner = window.getOwnerHandle(); owner; owner = GetParent(owner))
        owners.push_back(owner);
    return owners;
}

}

// A palette's dialog keeps the user from the palette's document, too.
void CWindow::disableOwner()
{
    if (hasFlag(kOwnerDisablingApplied))
        return;
    setFlag(kOwnerDisablingApplied, true);
    m_disabledOwners = ownersOf(*this);
    std::erase_if(m_disabledOwners, [](HWND owner) { return !IsWindowEnabled(owner); });
    for (const HWND owner : std::vector(m_disabledOwners))
        EnableWindow(owner, FALSE);
}

CWindow* CWindow::findDialogOver(HWND owner)
{
    CWindow* window = first();
    while (
        window && (!window->hasFlag(kOwnerDisablingApplied) || !std::ranges::count(ownersOf(*window), owner)))
        window = window->next();
    return window;
}

// Dialogs do not always close in the order in which they were opened: another one may still keep the user
// from the same window.
void CWindow::enableOwner()
{
    setFlag(kOwnerDisablingApplied, false);
    for (const HWND owner : std::exchange(m_disabledOwners, {})) {
        if (CWindow* other = findDialogOver(owner))
            other->m_disabledOwners.push_back(owner);
        else
            EnableWindow(owner, TRUE);
    }
}

void CWindow::enableFloaters(bool areEnabled)
{
    forEachFloater([&](CWindow& floater) { EnableWindow(floater.m_handle, areEnabled); });
}

void CWindow::propagateActivation(UINT state, HWND other)
{
    CWindow* otherWindow = fromHandle(other);
    const bool isActivating = state != WA_INACTIVE;
    const ActivationChange change { isActivating ? this : otherWindow, isActivating ? otherWindow : this,
        isActivating };
    // Hidden ones are not active.
    const auto isConcerned = [&](const CWindow& window) {
        return window.isVisible() || &window == this || &window == otherWindow;
    };
    for (const AliveGuard<CWindow>& window : openWindowsThat(isConcerned))
        if (window)
            window->updateActivation(change);
}

// A window and its palettes look active together.
void CWindow::updateActivation(const ActivationChange& change)
{
    const auto ownerOf = [](const CWindow* window) {
        return window && window->isFloating() ? window->getOwnerWindow() : nullptr;
    };
    CWindow* gaining = change.gaining;
    CWindow* losing = change.losing;
    // Whether this window belongs to the group of the one that changes.
    const auto belongsTo = [&](const CWindow* window) {
        if (!window)
            return false;
        const CWindow* owner = ownerOf(window);
        return isFloating() ? ownerOf(this) == window || (owner && owner == ownerOf(this)) : owner == this;
    };
    if (change.isActivating) {
        const bool isEnabled = gaining && IsWindowEnabled(gaining->m_handle);
        if (this == gaining) {
            if (m_kind == kWin_Alert)
                setOrder(HWND_NOTOPMOST);
            setActive(isEnabled);
        } else if (this != losing && isEnabled && belongsTo(gaining)) {
            activate();
        }
        return;
    }

    // A popup leaves the active look to the window that it was opened from.
    const CWindow* former = losing;
    while (former && former->isPopup())
        former = former->getOwnerWindow();
    const auto isInGroup = [&] {
        if (gaining && (gaining->isPopup() || gaining == former))
            return true;
        if (!gaining || !former || !IsWindowEnabled(former->m_handle))
            return false;
        const CWindow* formerOwner = ownerOf(former);
        const CWindow* gainingOwner = ownerOf(gaining);
        return formerOwner == gaining || gainingOwner == former
            || (formerOwner && formerOwner == gainingOwner);
    };
    const bool staysActive = isInGroup();
    if (this == losing)
        setActive(staysActive || isPopup());
    else if (this != gaining && !staysActive && (this == former || belongsTo(former)))
        deactivate();
}

bool CWindow::findFloaterForMnemonic(const CKeyboardMessage& message)
{
    return findPaletteForMnemonic(
        message, [this](const CWindow& palette) { return palette.m_parentHandle == m_handle; });
}

bool CWindow::findAnyFloaterForMnemonic(const CKeyboardMessage& message)
{
    return findPaletteForMnemonic(message, [](const CWindow&) { return true; });
}

}
