/*
 * Decides what a click on a dialog's default or cancel button does, and which window a dialog or
 * plain window belongs to. Commands and the Enter and Escape keys first have the two buttons
 * looked up again. A click then goes to the event dispatcher, and only one that nobody has handled
 * there calls the element's close method, with 1 or 2. The owner comes from the window stack or
 * the element's style.
 */
#include "toolkit_backend/windows/toolkit_windows.h"

#include "framework/core/values/framework_ids.h"
#include "framework/platform/keyboard_message.h"
#include "framework/views/pane.h"
#include "framework/views/window_button.h"
#include "toolkit/elements/windows/window_element.h"
#include "toolkit_backend/event_dispatcher.h"
#include "toolkit_backend/vantix_for_zalmo.h"
#include "toolkit_backend/windows/window_stack.h"

namespace Vantix {

using namespace Zalmo;

namespace {

constexpr int kDefaultButton = 1;
constexpr int kCancelButton = 2;

}

// A script may exchange the buttons while the dialog is open.
void VantixZalmoDialog::findLaterButtons()
{
    if (getWidget())
        getWidget()->getWindowElement().findDefaultAndCancelElements();
}

// 0 for any other button.
int VantixZalmoDialog::closeValueOf(const CMessenger* button) const
{
    // The source of a command is a messenger, so the button's pane is converted to that base
    // before the addresses are compared.
    const auto isPane = [button](WindowButton* each) {
        return each && button == static_cast<const CMessenger*>(&each->getPane());
    };
    if (isPane(getDefaultButton()))
        return kDefaultButton;
    return isPane(getCancelButton()) ? kCancelButton : 0;
}

bool VantixZalmoDialog::handleCommand(const CCommandMessage& message)
{
    // Each control says that it goes, and a search for each would make large dialogs slow to close.
    if (message.id() != frameworkIDs().disposePane)
        findLaterButtons();
    // Before the click: its handler may do anything.
    const int closeValue = closeValueOf(message.source());
    if (!closeValue)
        return ToolkitWindow::handleCommand(message);
    // The handler may do away with the dialog; getWidget() may only be asked while this guard
    // holds.
    const AliveGuard self(*this);
    ZalmoEventDispatcher* dispatcher = VantixForZalmo::get().getEventDispatcher();
    if (!dispatcher->handleCommand(message) && self && getWidget())
        getWidget()->getElement().callMethod(kVnProperty_Close, { closeValue });
    return true;
}

bool VantixZalmoDialog::answerKey(const CKeyboardMessage& message)
{
    if (message.isEnterChar() || message.isEscapeChar())
        findLaterButtons();
    return ToolkitWindow::answerKey(message);
}

HWND VantixZalmoDialog::getOwnerWindowHandle()
{
    const CWindow* top = WindowStack::get().getTop();
    return top && top->getFeatures() & kWin_CanMove ? top->getHandle()
                                                    : ToolkitWindow::getOwnerWindowHandle();
}

HWND VantixZalmoWindow::getOwnerWindowHandle()
{
    const ZalmoWindowWidget* widget = getWidget();
    const bool isIndependent = widget && widget->getElement().getStyle() & kIsIndependent;
    // Without an owner the system does not keep the window above another one.
    return isIndependent ? nullptr : ToolkitWindow::getOwnerWindowHandle();
}

}
