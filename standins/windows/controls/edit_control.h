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
    RECT caret() const override;

private:
    static constexpr WCHAR kBullet = u'\u2022';
    // While the mouse is held outside, the text goes on scrolling.
    static constexpr UINT_PTR kPullTimer = 1;

    bool isMultiLine() const { return m_window.has(ES_MULTILINE); }
    bool wrapsLines() const { return isMultiLine() && !m_window.has(ES_AUTOHSCROLL); }
    bool isReadOnly() const { return m_window.has(ES_READONLY); }
    bool isPassword() const { return m_window.has(ES_PASSWORD); }

    LRESULT handleEditMessage(UINT message, WPARAM wParam, LPARAM lParam);

    void press(POINT place);
    void pressTwice(POINT place);
    void pull(POINT place);
    void release();
    std::size_t placeAt(POINT place) const;
    // What the right button offers.
    void showMenu(POINT place);

    void pressKey(INT key);
    void moveByKey(INT key, bool extendsSelection);
    void moveByLines(INT lines, bool extendsSelection);
    void typeCharacter(WCHAR character);
    std::size_t letterBefore(std::size_t place) const;
    std::size_t letterAfter(std::size_t place) const;
    std::size_t wordBefore(std::size_t place) const;
    std::size_t wordAfter(std::size_t place) const;

    void replaceSelection(std::u16string_view text);
    void eraseSelectionOr(std::size_t from, std::size_t to);
    void undo();
    void cut();
    void copy() const;
    void paste();
    LRESULT readSelection(DWORD* start, DWORD* end) const;
    void select(LPARAM start, LPARAM end);
    void moveCaret(std::size_t place, bool extendsSelection);
    void textChanged();

    RECT textArea() const;
    const EditLines& lines() const;
    void layoutChanged();

    INT linesShown() const;
    void scrollToCaret();
    void scrollTo(INT column, INT line);
    void scrollByCode(WORD code, INT position);
    bool turnWheel(INT delta);

    void paint() override;

    EditText m_text;
    INT m_leftMargin = 0;
    INT m_rightMargin = 0;
    // In place of the client area; empty until EM_SETRECT gives one.
    RECT m_givenArea = {};
    // Made when it is asked for, and kept until text, font or size change.
    mutable std::optional<EditLines> m_lines;

    // What lies in the upper left corner: how many pixels from the left, and which line.
    INT m_firstColumn = 0;
    INT m_firstLine = 0;
    INT m_wheelRest = 0;
    // Where the caret wants to be on its way up and down through shorter lines.
    std::optional<INT> m_wantedColumn;

    bool m_isSelecting = false;
    // The word that a double click has selected: the mouse goes on word by word.
    std::optional<EditText::Range> m_pressedWord;
};
