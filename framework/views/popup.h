#pragma once

#include "framework/views/window.h"

namespace Zalmo {

// A window that goes as soon as the user turns to something else: lists, menus, sliders that a control opens
// at a point. Open popups stand in a list, the newest on top, and close from the top down.
class CPopup : public CWindow, public CLink<CPopup>
{
public:
    // Messages of the popup go to the view that opens it.
    CPopup(CView& owner, const WindowParameters& parameters);
    CPopup(CExecutable* supervisor, const WindowParameters& parameters);
    CPopup(CExecutable* supervisor, const CBuildContext& context);
    ~CPopup() override;

    using CLink<CPopup>::first;
    using CLink<CPopup>::next;

    // Whether a press outside, which closes the popup, still reaches its window.
    virtual bool passesOutsidePress(CPoint screenPoint) { return true; }
    // The view that follows the mouse from the press that opened the popup; null for none.
    virtual CView* getTrackedView(const CMouseEvent& event) { return this; }
    virtual CPoint getPopupSize() { return { 100, 100 }; }

    // The anchor is a point on the screen, and the part of the popup that comes there. Nothing when it is
    // open.
    void openAtPoint(const Anchor& anchor);
    // Follows the press that opened the popup. True when the button was held for long: what it was released
    // over is the choice, and the popup can close.
    bool trackOpeningPress(const CMouseEvent& event);
    bool openAt(const CMouseEvent& event, const Anchor& anchor);

    // Each answers whether there was something to do.
    enum class UpdateWindows : bool { No, Yes };
    static bool closePopupsAbove(const CPopup* popup, UpdateWindows update);
    static bool closePopupsDownTo(const CPopup* popup, UpdateWindows update);
    static bool closeAllPopups(UpdateWindows update);
    static bool stopHiddenPopups(UpdateWindows update);
    static bool hideVisiblePopups();
    static bool showHiddenPopups();
    static bool requestQuitAllPopups();
    static bool isPopupOwner(const CView* view);
    static bool anyPopupOpen() { return first(); }
    static CPopup* topPopup() { return first(); }
    static uint32_t popupCount();
    static CPopup* popupAtScreenPoint(CDoublePoint point);
    // A mouse button goes down in a window while popups are open; the place is a pixel of the screen. False
    // keeps the press from the window.
    static bool handleOutsidePress(CWindow* window, POINT pixel);

    void selectWindow() override;
    void primaryMouseDown(const CMouseEvent& event) override;
    bool handleKey(const CKeyboardMessage& message) override;
    void onStartHook() override;
    void onStopHook() override;

private:
    AliveGuard<CView> m_owner;
};

}
