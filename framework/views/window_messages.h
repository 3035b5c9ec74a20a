#pragma once

#include "framework/views/window.h"

namespace Zalmo {

// What the system gets; nothing leaves the message to the default procedure.
using MessageAnswer = std::optional<LRESULT>;

// What the window does with the messages of the system.
class CWindow::Messages
{
public:
    explicit Messages(CWindow& window)
        : m_window(window)
    {
    }

    MessageAnswer handle(const CNativeMessage& message);

private:
    using Message = const CNativeMessage&;

    struct Row
    {
        UINT first;
        UINT last;
        MessageAnswer (Messages::*handler)(Message);
    };
    static const Row kRows[];

    // For handlers that go on after the system's own work. Nothing when the window is gone after it.
    bool callDefault(Message message, LRESULT& result);

    // Painting and keys (window_messages.cpp).
    MessageAnswer paint(Message);
    MessageAnswer displayChange(Message message);
    MessageAnswer redrawSoon(Message);
    MessageAnswer themeChanged(Message message);
    MessageAnswer key(Message message);
    MessageAnswer sysKey(Message message);
    MessageAnswer updateUIState(Message message);

    // The mouse and pens (window_mouse_messages.cpp).
    void tellOfPointer(bool isDown, Message message);
    MessageAnswer penDown(Message);
    MessageAnswer penUp(Message);
    MessageAnswer mouseButton(Message message);
    void pointerIsAt(CDoublePoint point);
    MessageAnswer mouseMove(Message message);
    MessageAnswer setCursor(Message message);
    MessageAnswer mouseWheel(Message message);
    MessageAnswer cancelMode(Message message);

    // Activation and state (window_state_messages.cpp).
    static void appIsActive(bool isActive);
    MessageAnswer activate(Message message);
    MessageAnswer activateApp(Message message);
    MessageAnswer nonClientActivate(Message message);
    void passFocusOn();
    MessageAnswer setFocus(Message message);
    MessageAnswer mdiActivate(Message message);
    MessageAnswer showWindow(Message message);
    MessageAnswer enable(Message message);
    MessageAnswer close(Message);
    MessageAnswer systemCommand(Message message);

    // Place and size (window_size_messages.cpp).
    MessageAnswer enterSizeMove(Message message);
    MessageAnswer exitSizeMove(Message message);
    MessageAnswer endSizeMove(Message);
    void announceChange(bool isSize);
    MessageAnswer move(Message message);
    MessageAnswer size(Message message);
    MessageAnswer windowPosChanged(Message message);
    MessageAnswer getMinMaxInfo(Message message);
    MessageAnswer sizing(Message message);

    // Menus and controls (window_control_messages.cpp).
    MessageAnswer initMenu(Message);
    MessageAnswer command(Message message);
    MessageAnswer measureItem(Message message);
    MessageAnswer drawItem(Message message);
    MessageAnswer scroll(Message message);
    MessageAnswer controlColor(Message message);
    MessageAnswer notify(Message message);
    MessageAnswer notifyFormat(Message message);

    CWindow& m_window;
};

}
