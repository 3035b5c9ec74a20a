#include "framework/views/window_messages.h"

#include "framework/drawing/screen_port.h"
#include "framework/platform/system_geometry.h"
#include "framework/views/mdi_pane.h"
#include "framework/views/native_control.h"
#include "framework/views/tracking/tip.h"
#include "framework/views/window_menu.h"
#include "standins/windows/controls.h"
#include "standins/windows/menu.h"
#include "standins/windows/monitor.h"
#include "standins/windows/window_messages.h"

namespace Zalmo {

MessageAnswer CWindow::Messages::initMenu(Message)
{
    m_window.updateMenuBar(false, false);
    return 0;
}

MessageAnswer CWindow::Messages::command(Message message)
{
    const auto handle = reinterpret_cast<HWND>(message.lParam);
    NativeControl* control = NativeControl::fromHandle(handle);
    if (control && control->handleCommand(HIWORD(message.wParam)))
        return 0;
    CMDIPane* documents = CMDIPane::paneOfMDIClient(handle);
    if (documents && documents->handleNotification(HIWORD(message.wParam)))
        return 0;
    WindowMenu* menu = handle ? nullptr : m_window.m_menuBar.get();
    const auto id = CObjID::fromNumber(LOWORD(message.wParam));
    const bool isChosen = menu && menu->chooseEntry(id, CKeyModifiers(KeyState::OfMessage), CTime::now());
    return isChosen ? MessageAnswer(0) : MessageAnswer();
}

MessageAnswer CWindow::Messages::measureItem(Message message)
{
    MEASUREITEMSTRUCT& item = *reinterpret_cast<MEASUREITEMSTRUCT*>(message.lParam);
    if (item.CtlType != ODT_MENU)
        return {};
    auto* entry = reinterpret_cast<DrawnMenuEntry*>(item.itemData);
    if (!entry)
        return 0;
    item.itemWidth = 200;
    item.itemHeight = static_cast<UINT>(GetSystemMetrics(SM_CYMENU));
    CDesktopPort port;
    entry->measureItem(port, item);
    return 1;
}

MessageAnswer CWindow::Messages::drawItem(Message message)
{
    const auto* item = reinterpret_cast<const DRAWITEMSTRUCT*>(message.lParam);
    if (!item)
        return {};
    if (item->CtlType != ODT_MENU) {
        // Those that draw themselves have the tag of their kind as their number.
        const bool isList = item->CtlType == ODT_COMBOBOX;
        const bool isButton = item->CtlType == ODT_BUTTON;
        const UINT tag = handleKindTag(isList ? TagKind::Popup : TagKind::Control);
        NativeControl* control = NativeControl::fromHandle(item->hwndItem);
        return control && (isList || isButton) && item->CtlID == tag && message.wParam == tag
            ? MessageAnswer(control->handleDrawItem(*item))
            : MessageAnswer();
    }
    auto* entry = reinterpret_cast<DrawnMenuEntry*>(item->itemData);
    if (!entry)
        return 0;
    CWrapperPort port(item->hDC);
    entry->drawItem(port, fromSystem(item->rcItem), *item);
    return 1;
}

MessageAnswer CWindow::Messages::scroll(Message message)
{
    NativeControl* control = NativeControl::fromHandle(reinterpret_cast<HWND>(message.lParam));
    return control && control->handleScrollCode(LOWORD(message.wParam), HIWORD(message.wParam))
        ? MessageAnswer(0)
        : MessageAnswer();
}

MessageAnswer CWindow::Messages::controlColor(Message message)
{
    NativeControl* control = NativeControl::fromHandle(reinterpret_cast<HWND>(message.lParam));
    const LRESULT brush = control ? control->handleCtlColor(message) : 0;
    return brush ? MessageAnswer(brush) : MessageAnswer();
}

MessageAnswer CWindow::Messages::notify(Message message)
{
    if (reinterpret_cast<const NMHDR*>(message.lParam)->code != TTN_GETDISPINFOW)
        return {};
    CTip::onGetDisplayInfo(*reinterpret_cast<NMTTDISPINFOW*>(message.lParam));
    return 0;
}

MessageAnswer CWindow::Messages::notifyFormat(Message message)
{
    return message.lParam == NF_REQUERY ? MessageAnswer(NFR_UNICODE) : MessageAnswer();
}

}
