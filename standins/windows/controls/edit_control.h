#pragma once

#include "standins/windows/controls/control.h"
#include "standins/windows/controls/edit_lines.h"
#include "standins/windows/controls/edit_text.h"

// "EDIT": one or more lines of text.
class EditControl : public Control
{
public:
    explicit EditControl(Window& window)
        : Control(window)
        , m_text(window.text)
    {
    }

    LRESULT handle(UINT message, WPARAM wParam, LPARAM lParam) override;

private:
    bool isMultiLine() const { return m_window.has(ES_MULTILINE); }
    bool isReadOnly() const { return m_window.has(ES_READONLY); }

    LRESULT handleEditMessage(UINT message, WPARAM wParam, LPARAM lParam);
    LRESULT handleMouse(UINT message, POINT place);
    void pressKey(INT key);
    void typeCharacter(WCHAR character);
    void replaceSelection(std::u16string_view text);
    void erase(std::size_t from, std::size_t to);
    void undo();
    void copy() const;
    void paste();
    LRESULT readSelection(DWORD* start, DWORD* end) const;
    void select(LPARAM start, LPARAM end);
    void moveCaret(std::size_t place, bool extendsSelection);
    void textChanged();

    RECT textArea() const;
    std::u16string shownText() const;
    EditLines linesOf(std::u16string_view shown) const;
    void scrollToCaret();
    void paint() override;

    EditText m_text;
    INT m_leftMargin = 0;
    INT m_rightMargin = 0;
    // In place of the client area; empty until EM_SETRECT gives one.
    RECT m_givenArea = {};
    POINT m_scrolled = {};
    bool m_isSelecting = false;
};
