/*
 * Keeps a text with a selection and one step of undo. Changes go through replaceSelection, which
 * saves the former state in before_ and leaves the caret behind the new text. The methods that
 * look for a place only compute it; select or moveTo then puts the caret there.
 */
#include "standins/windows/edit_text.h"

#include <algorithm>
#include <utility>

namespace {

bool isSpace(char16_t unit)
{
    return unit <= ' ';
}

bool isFirstHalf(char16_t unit)
{
    return unit >= 0xD800 && unit < 0xDC00;
}

}

std::u16string EditText::selected() const
{
    return text_.substr(selectionStart(), selectionEnd() - selectionStart());
}

void EditText::select(std::size_t anchor, std::size_t caret)
{
    // Both ends are cut to the text's length, so text_ must have its new content before this is
    // called.
    anchor_ = std::min(anchor, text_.size());
    caret_ = std::min(caret, text_.size());
}

void EditText::moveTo(std::size_t place, bool extendsSelection)
{
    select(extendsSelection ? anchor_ : place, place);
}

void EditText::set(std::u16string_view text)
{
    text_ = text;
    select(0, 0);
    before_.reset();
}

void EditText::replaceSelection(std::u16string_view text)
{
    const bool isTyped = text.size() == 1;
    // Units typed one after another share one undo step: after "a", "b", "c", before_ still holds
    // the state before "a". A typedUntil_ of 0 means no such run, hence the test of caret_.
    const bool goesOn = isTyped && before_ && !hasSelection() && typedUntil_ == caret_ && caret_;
    if (!goesOn)
        before_ = State { text_, anchor_, caret_ };
    const std::size_t start = selectionStart();
    text_.replace(start, selectionEnd() - start, text);
    moveTo(start + text.size(), false);
    typedUntil_ = isTyped ? caret_ : 0;
}

void EditText::undo()
{
    if (!before_)
        return;
    State now { text_, anchor_, caret_ };
    text_ = before_->text;
    select(before_->anchor, before_->caret);
    // The state just left becomes the saved one, so a second undo brings it back.
    before_ = std::move(now);
    typedUntil_ = 0;
}

std::size_t EditText::before(std::size_t place) const
{
    if (place < 2)
        return 0;
    // A line break or surrogate pair is passed as a whole: from 2 in "\r\n" the answer is 0.
    const bool isPair =
        (text_[place - 2] == '\r' && text_[place - 1] == '\n') || isFirstHalf(text_[place - 2]);
    return place - (isPair ? 2 : 1);
}

std::size_t EditText::after(std::size_t place) const
{
    if (place + 1 >= text_.size())
        return text_.size();
    const bool isPair = (text_[place] == '\r' && text_[place + 1] == '\n') || isFirstHalf(text_[place]);
    return place + (isPair ? 2 : 1);
}

std::size_t EditText::wordBefore(std::size_t place) const
{
    // Spaces go first, then the word: in "ab cd" 5 leads to 3, and 3 to 0.
    while (place && isSpace(text_[place - 1]))
        --place;
    while (place && !isSpace(text_[place - 1]))
        --place;
    return place;
}

std::size_t EditText::wordAfter(std::size_t place) const
{
    while (place < text_.size() && !isSpace(text_[place]))
        ++place;
    while (place < text_.size() && isSpace(text_[place]))
        ++place;
    return place;
}
