#include "framework/views/popup.h"

#include "framework/core/messages/message.h"
#include "framework/core/values/framework_ids.h"
#include "framework/platform/keyboard_message.h"
#include "framework/platform/win_sdk_wrapper.h"
#include "framework/views/builders/view_builder.h"
#include "framework/views/tracking/view_tracker.h"
#include "standins/windows/window.h"
#include <algorithm>

namespace Zalmo {

namespace {

const CWindowBuilder<CPopup> builder("CPopup");

// Stops the popups on top of the list as long as the test says so. What a popup tells its owner when it
// closes may close further ones, so the top is looked up anew each time; or it opens one, which may stay.
template <class Test> bool stopFromTop(Test test, CPopup::UpdateWindows update)
{
    bool hasStopped = false;
    for (uint32_t left = CPopup::popupCount(); left > 0; --left) {
        CPopup* top = CPopup::topPopup();
        if (!top || !test(*top))
            break;
        top->stop();
        hasStopped = true;
    }
    if (hasStopped && update == CPopup::UpdateWindows::Yes)
        CWindow::updateAllWindows();
    return hasStopped;
}

// From the newest to the oldest, unless said otherwise.
enum class From : bool { Newest, Oldest };
template <class Visit> bool forEachPopup(Visit visit, From from = From::Newest)
{
    std::vector<AliveGuard<CPopup>> popups;
    for (CPopup* popup = CPopup::first(); popup; popup = popup->next())
        popups.emplace_back(popup);
    if (from == From::Oldest)
        std::ranges::reverse(popups);
    bool isDone = false;
    for (const AliveGuard<CPopup>& popup : popups)
        if (popup)
            isDone |= visit(*popup.get());
    return isDone;
}

WindowParameters asPopup(WindowParameters parameters)
{
    parameters.kind = kWin_Popup;
    parameters.autoOpen = false;
    return parameters;
}

bool isOpen(const CPopup* popup)
{
    for (const CPopup* each = CPopup::first(); each; each = each->next())
        if (each == popup)
            return true;
    return false;
}

}

CPopup::CPopup(CView& owner, const WindowParameters& parameters)
    : CWindow(owner.getExecutable(), asPopup(parameters))
    , m_owner(owner)
{
    setSupervisor(&owner);
}

CPopup::CPopup(CExecutable* supervisor, const WindowParameters& parameters)
    : CWindow(supervisor, asPopup(parameters))
{
}

CPopup::CPopup(CExecutable* supervisor, const CBuildContext& context)
    : CWindow(supervisor, kWin_Popup, context)
{
    setStartsWithParent(false);
}

CPopup::~CPopup()
{
    closeWindow();
}

void CPopup::openAtPoint(const Anchor& anchor)
{
    if (isRunning())
        return;
    const CPoint size = getPopupSize();
    const AliveGuard self(*this);
    setPlacement(CWindowPlacement::in(kWinState_Normal, anchor.place(size.x, size.y)));
    try {
        start();
        if (self)
            refresh(Paint::Now);
    } catch (...) {
        if (self)
            stop();
        throw;
    }
}

bool CPopup::trackOpeningPress(const CMouseEvent& event)
{
    const CViewKeeper keeper;
    const AliveGuard view(getTrackedView(event));
    if (!view || (view->isActiveAndVisible() && !view->isTarget() && !view->becomeTarget(Resign::Ask))
        || !view)
        return false;
    if (view->isEnabled() && view->isActive()) {
        CMouseEvent inside = event;
        inside.position = view->screenToLocal(event.position);
        view->focusPort();
        view->clipPortToDrawRegion();
        CViewTracker tracker(*view.get(), CTracker::kScrollY);
        tracker.setWantsKeys(true);
        tracker.track(inside);
    }
    return CTime::now().since(event.time) > CTime::doubleClickTime().seconds;
}

bool CPopup::openAt(const CMouseEvent& event, const Anchor& anchor)
{
    const CViewKeeper keeper;
    const AliveGuard self(*this);
    openAtPoint(anchor);
    return self && trackOpeningPress(event);
}

void CPopup::selectWindow()
{
    fitOnScreen(Resize::No);
    CWindow::selectWindow();
}

void CPopup::primaryMouseDown(const CMouseEvent& event)
{
    CViewTracker(*this, 0).track(event);
}

bool CPopup::handleKey(const CKeyboardMessage& message)
{
    if (!isVisible() || !isActive() || !isEnabled() || (!message.isEnterChar() && !message.isEscapeChar()))
        return CWindow::handleKey(message);
    setQuitRequested(true);
    return true;
}

void CPopup::onStartHook()
{
    const CViewKeeper keeper;
    CWindow::onStartHook();
    // Unless it was closed at once.
    if (CWindow::isOpen() && isRunning())
        CLink<CPopup>::linkBefore(first());
}

void CPopup::onStopHook()
{
    const AliveGuard self(*this);
    if (::Zalmo::isOpen(this))
        CLink<CPopup>::unlink();
    // The view that gets the keyboard back may open a dialog, and the popup would lie before it.
    SetWindowPos(getHandle(), nullptr, 0, 0, 0, 0,
        SWP_HIDEWINDOW | SWP_NOSIZE | SWP_NOMOVE | SWP_NOZORDER | SWP_NOACTIVATE);
    CWindow::onStopHook();
    if (self)
        passCommand(CCommandMessage(this, frameworkIDs().popupClosed));
}

bool CPopup::closePopupsAbove(const CPopup* popup, UpdateWindows update)
{
    return stopFromTop([&](const CPopup& top) { return &top != popup; }, update);
}

bool CPopup::closePopupsDownTo(const CPopup* popup, UpdateWindows update)
{
    const bool wasOpen = anyPopupOpen();
    const AliveGuard last(const_cast<CPopup*>(popup));
    closePopupsAbove(popup, UpdateWindows::No);
    if (last && topPopup() == popup)
        last->stop();
    if (wasOpen && update == UpdateWindows::Yes)
        updateAllWindows();
    return wasOpen;
}

bool CPopup::closeAllPopups(UpdateWindows update)
{
    return stopFromTop([](const CPopup&) { return true; }, update);
}

bool CPopup::stopHiddenPopups(UpdateWindows update)
{
    const bool hasStopped = forEachPopup([](CPopup& popup) {
        if (popup.isVisible())
            return false;
        popup.stop();
        return true;
    });
    if (hasStopped && update == UpdateWindows::Yes)
        updateAllWindows();
    return hasStopped;
}

bool CPopup::hideVisiblePopups()
{
    return forEachPopup([](CPopup& popup) {
        const bool wasVisible = popup.isVisible();
        if (wasVisible)
            popup.hide();
        return wasVisible;
    });
}

bool CPopup::showHiddenPopups()
{
    const auto show = [](CPopup& popup) {
        const bool wasHidden = !popup.isVisible();
        if (wasHidden)
            popup.show();
        return wasHidden;
    };
    // The newest comes to lie on top.
    return forEachPopup(show, From::Oldest);
}

bool CPopup::requestQuitAllPopups()
{
    return forEachPopup([](CPopup& popup) {
        popup.setQuitRequested(true);
        return true;
    });
}

bool CPopup::isPopupOwner(const CView* view)
{
    for (const CPopup* popup = first(); view && popup; popup = popup->next())
        if (popup->m_owner.get() == view)
            return true;
    return false;
}

uint32_t CPopup::popupCount()
{
    uint32_t count = 0;
    for (const CPopup* popup = first(); popup; popup = popup->next())
        ++count;
    return count;
}

CPopup* CPopup::popupAtScreenPoint(CDoublePoint point)
{
    return anyPopupOpen() ? dynamic_cast<CPopup*>(findAtScreenPoint(point)) : nullptr;
}

bool CPopup::handleOutsidePress(CWindow* window, POINT pixel)
{
    CPopup* top = topPopup();
    if (!top || top == window)
        return true;
    POINT place;
    ZalmoSDKWrapper::instance().windowPointToLogical(top->getHandle(), pixel, place);
    const CPoint screenPoint(place.x, place.y);
    if (!top->passesOutsidePress(screenPoint)) {
        top->stop();
        return false;
    }
    // A control that has opened a popup closes it itself.
    if (window && isPopupOwner(findViewAtScreenPoint(screenPoint)))
        return true;
    closePopupsAbove(dynamic_cast<CPopup*>(window), UpdateWindows::Yes);
    return true;
}

}
