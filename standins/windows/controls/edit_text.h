#pragma once

#include <cstddef>
#include <optional>
#include <string>
#include <string_view>

// A text that is being edited: where the caret is, what is selected, and one step back. Line ends are two
// characters that nothing separates.
class EditText
{
public:
    struct Range
    {
        std::size_t start;
        std::size_t end;
    };

    // The text itself belongs to the caller, which changes it only through this class.
    explicit EditText(std::u16string& text)
        : m_text(text)
    {
    }

    const std::u16string& text() const { return m_text; }
    std::size_t caret() const { return m_caret; }
    std::size_t selectionStart() const { return m_anchor < m_caret ? m_anchor : m_caret; }
    std::size_t selectionEnd() const { return m_anchor < m_caret ? m_caret : m_anchor; }
    bool hasSelection() const { return m_anchor != m_caret; }
    std::u16string selected() const;

    // Past the end means the end.
    void select(std::size_t anchor, std::size_t caret);
    void moveTo(std::size_t place, bool extendsSelection);

    // For a text that is set from outside: there is no step back from it.
    void set(std::u16string_view text);
    // Characters typed one after the other are one step.
    void replaceSelection(std::u16string_view text);
    // And so are those that are erased one after the other.
    void erase(std::size_t from, std::size_t to);
    bool canUndo() const { return m_before.has_value(); }
    // The next time it takes the step forward again.
    void undo();

    std::size_t before(std::size_t place) const;
    std::size_t after(std::size_t place) const;
    // Words are letters and digits, with the signs of a number, or signs, without the blanks around them.
    std::size_t wordBefore(std::size_t place) const;
    std::size_t wordAfter(std::size_t place) const;
    Range wordAt(std::size_t place) const;

private:
    struct State
    {
        std::u16string text;
        std::size_t anchor;
        std::size_t caret;
    };

    enum class Step { Typing, Erasing, Other };

    // Remembers the text as it is, unless the last step only goes on.
    void begin(Step step, bool goesOn);

    std::u16string& m_text;
    std::size_t m_anchor = 0;
    std::size_t m_caret = 0;
    std::optional<State> m_before;
    Step m_lastStep = Step::Other;
    // Where the last step has left the caret.
    std::size_t m_lastPlace = 0;
};
