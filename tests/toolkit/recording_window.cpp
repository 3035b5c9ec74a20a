/*
 * Imitates a native window, including the blocking loop of a dialog. Showing a dialog runs its
 * "onLoop" handler in place of an event loop, and the call returns once the handler is done; other
 * windows are just made visible. Moves and sizes all end in setBounds(), which holds the content's
 * rectangle, while the frame is computed from it on demand.
 */
#include "tests/toolkit/recording_window.h"

#include "toolkit/elements/vantix_base.h"
#include "toolkit/elements/windows/window_element.h"

using namespace Vantix;

RecordingWindow::RecordingWindow(ElementBase& element, Log& log)
    : RecordingWidget(element, log)
    , UIWidgetWindowInterface(static_cast<WindowElementBase&>(element))
{
}

void* RecordingWindow::getInterface(UIWidgetInterfaceID id) const
{
    // Other ids give null without asking the base class.
    return id == kWindow ? static_cast<UIWidgetWindowInterface*>(const_cast<RecordingWindow*>(this))
                         : nullptr;
}

void RecordingWindow::show(bool isShown)
{
    if (isShown && getWindowElement().isDialog())
        runModal();
    else
        RecordingWidget::show(isShown);
}

int RecordingWindow::runModal()
{
    struct Depth
    {
        Depth() { VantixBase::getInstance()->changeModalDepth(1); }
        // Done in a destructor so that the depth also goes down when an exception leaves the
        // handler.
        ~Depth() { VantixBase::getInstance()->changeModalDepth(-1); }
    };
    setVisible(true);
    uiElementUpdatePropertyFromWidget(kVnProperty_Visible);
    Variant result;
    Error error;
    int code = VxCore::kDone;
    {
        // The inner block ends the depth before the error check, so a throw below happens with the
        // modal depth already restored.
        const Depth depth;
        code = uiElementNotifyEvent("onLoop", {}, result, &error);
    }
    // kUnknownMethod is let through, so a dialog without an "onLoop" handler simply ends at once.
    if (code && code != VxCore::kUnknownMethod)
        throw RuntimeError(error);
    // Set directly, so the end of a dialog logs no "visible" line, just the "gone" from
    // invalidate().
    isVisible = false;
    uiElementUpdatePropertyFromWidget(kVnProperty_Visible);
    invalidate();
    return 0;
}

void RecordingWindow::exitModal(int)
{
    // Does not end the loop by itself: runModal() goes on when the handler returns.
    note("exit");
    isVisible = false;
}

void RecordingWindow::close()
{
    Variant result;
    const int code = uiElementNotifyEvent("onClose", {}, result, nullptr);
    // Only a handler that ran and returned false keeps the window open; another result, or a
    // failing call, lets it close.
    if (code == VxCore::kDone && result == Variant(false))
        return;
    note("close");
    // A dialog loses its widget here, while another window is hidden through its element.
    if (getWindowElement().isDialog())
        invalidate();
    else
        getWindowElement().callMethod(kVnProperty_Hide);
}

void RecordingWindow::setLocation(Place place)
{
    const auto [left, top, right, bottom] = bounds;
    // Keeps the size: bounds 10,20,110,40 moved to 50,60 become 50,60,150,80.
    setBounds({ double(place.x), double(place.y), place.x + right - left, place.y + bottom - top });
    uiElementUpdatePropertyFromWidget(kVnProperty_FrameLocation);
    uiElementUpdatePropertyFromWidget(kVnProperty_Location);
}

void RecordingWindow::setSize(Size size)
{
    setBounds({ bounds.left, bounds.top, bounds.left + size.width, bounds.top + size.height });
}

VxCore::Rect RecordingWindow::getFrameBounds() const
{
    // Content at 10,40,110,90 has the frame 2,10,118,98: the title takes the place of the border
    // at the top.
    return { bounds.left - kFrame, bounds.top - kTitle, bounds.right + kFrame, bounds.bottom + kFrame };
}

Place RecordingWindow::getFrameLocation() const
{
    return { static_cast<int>(bounds.left) - kFrame, static_cast<int>(bounds.top) - kTitle };
}

void RecordingWindow::setFrameLocation(Place location)
{
    // The reverse of getFrameLocation(): a frame at 2,10 puts the content at 10,40.
    setLocation({ location.x + kFrame, location.y + kTitle });
}

void RecordingWindow::setMaximized(bool value)
{
    isMaximized = value;
    note(value ? "maximized" : "restored");
}

void RecordingWindow::setOpacity(double value)
{
    opacity = value;
    note("opacity " + Variant(value).toString().toUtf8());
}

void RecordingWindow::noteButton(const char* role, const UIWidget* widget)
{
    const Variant text = widget ? widget->getElement().readProperty(kVnProperty_Text) : Variant("none");
    note(std::string(role) + " " + text.toString().toUtf8());
}
