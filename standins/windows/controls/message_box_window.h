#pragma once

#include "standins/windows/messages.h"
#include "standins/windows/windowing/screen.h"
#include <optional>
#include <span>
#include <string>
#include <vector>

// A message box that waits for its user: an icon, the text, perhaps a field to fill in, and a row of buttons.
class MessageBoxWindow
{
public:
    struct Content
    {
        std::u16string text;
        std::u16string caption;
        // Of the style of a message box (message_box.h): its icon and what it keeps the user from.
        UINT style;
        // Ids from the left, such as IDYES.
        std::span<const INT> buttons;
        INT defaultButton;
        std::optional<std::u16string> field = std::nullopt;
    };

    MessageBoxWindow(Content content, HWND owner);
    ~MessageBoxWindow();
    MessageBoxWindow(const MessageBoxWindow&) = delete;
    MessageBoxWindow& operator=(const MessageBoxWindow&) = delete;

    // The id of the button pressed; 0 when the box was taken away before.
    INT run();
    std::u16string fieldText() const;

private:
    static LRESULT procedure(HWND window, UINT message, WPARAM wParam, LPARAM lParam);

    void build();
    void shortenText();
    void addButtons(SIZE client);
    HWND addChild(const WCHAR* className, const std::u16string& text, DWORD style, const RECT& place, INT id);
    void moveToTheMiddle(SIZE client);

    // What Escape and the close box answer; 0 when the question has to be answered.
    INT cancelButton() const;
    bool handleKey(const MSG& message);
    bool pressLetter(INT key);
    void moveFocus(INT by);
    void focusOn(HWND control);
    INT buttonForEnter() const;
    void paint() const;

    // As large as the screen wants it.
    struct Sizes
    {
        INT margin = Screen::instance().scaled(16);
        INT gap = Screen::instance().scaled(8);
        INT icon = Screen::instance().scaled(32);
        INT mostTextWidth = Screen::instance().scaled(560);
        INT fieldWidth = Screen::instance().scaled(320);
        INT fieldHeight = Screen::instance().scaled(24);
        SIZE button { Screen::instance().scaled(88), Screen::instance().scaled(26) };
    };

    const Sizes m_sizes;
    Content m_content;
    HWND m_owner;
    HWND m_window = nullptr;
    HFONT m_font = nullptr;
    HWND m_field = nullptr;
    HWND m_focused = nullptr;
    // In the order of the Tab key.
    std::vector<HWND> m_controls;
    RECT m_icon = {};
    RECT m_text = {};
    INT m_answer = 0;
};
