/*
 * Answers message boxes from answers queued beforehand, through a handler, or with the default
 * button, and records the box with its answer. MessageBoxW tries these in that order and holds the
 * attendant's lock except while the handler runs. The functions of WindowsDriver show a real
 * window and wait for its user, give the most cautious answer at once, or ask for a line of text.
 */
#include "standins/windows/message_box.h"

#include "standins/windows/controls/message_box_window.h"
#include "standins/windows/user/attendant.h"
#include <algorithm>
#include <new>

namespace {

// The buttons of each style, from the left.
constexpr std::array<INT, 3> kButtons[] = {
    { IDOK },
    { IDOK, IDCANCEL },
    { IDABORT, IDRETRY, IDIGNORE },
    { IDYES, IDNO, IDCANCEL },
    { IDYES, IDNO },
    { IDRETRY, IDCANCEL },
};

std::span<const INT> buttonsOf(UINT style)
{
    // A style number past the table takes the last row. Unused places hold 0, so the row of
    // MB_YESNO, which is 4, ends before its third place.
    const auto& buttons = kButtons[std::min<std::size_t>(style & 0xF, std::size(kButtons) - 1)];
    return { buttons.begin(), std::ranges::find(buttons, 0) };
}

INT defaultButton(UINT style)
{
    const auto buttons = buttonsOf(style);
    // MB_DEFBUTTON2 is 0x100, so with MB_OKCANCEL it gives index 1 and IDCANCEL. An index past the
    // row falls back to the first button.
    const std::size_t index = style >> 8 & 0xF;
    return index < buttons.size() ? buttons[index] : buttons[0];
}

// Nobody has agreed to anything when the box goes together with its owner, or with the program.
INT buttonWithoutAnswer(UINT style)
{
    // The order decides: Yes/No/Cancel gives IDCANCEL, and Yes/No gives IDNO. Each row of kButtons
    // holds at least one of these, so the search always finds something to dereference.
    constexpr INT kByCaution[] = { IDCANCEL, IDNO, IDABORT, IDOK };
    return *std::ranges::find_first_of(kByCaution, buttonsOf(style));
}

}

INT MessageBoxW(HWND owner, const WCHAR* text, const WCHAR* caption, UINT style)
{
    WindowsDriver::ShownMessageBox box { text ? text : u"", caption ? caption : u"Error", style, owner, 0 };

    Attendant& attendant = Attendant::instance();
    std::unique_lock guard(attendant.lock);
    if (!attendant.answers.empty()) {
        box.answer = attendant.answers.front();
        attendant.answers.pop_front();
    } else {
        const auto handler = attendant.messageBoxHandler;
        // The handler may take long or show a box itself, so it runs without the lock.
        guard.unlock();
        box.answer = handler ? handler(box) : 0;
        if (!box.answer)
            box.answer = defaultButton(style);
        guard.lock();
    }
    attendant.messageBoxes.push_back(box);
    return box.answer;
}

INT WindowsDriver::showMessageBox(const ShownMessageBox& box)
{
    MessageBoxWindow window(
        { box.text, box.caption, box.style, buttonsOf(box.style), defaultButton(box.style) }, box.owner);
    const INT answer = window.run();
    return answer ? answer : buttonWithoutAnswer(box.style);
}

INT WindowsDriver::declineMessageBox(const ShownMessageBox& box)
{
    return buttonWithoutAnswer(box.style);
}

std::optional<std::u16string> WindowsDriver::showPrompt(
    const std::u16string& text, const std::u16string& caption, const std::u16string& answer)
{
    MessageBoxWindow prompt(
        { text, caption, MB_OKCANCEL | MB_TASKMODAL, buttonsOf(MB_OKCANCEL), IDOK, answer },
        GetActiveWindow());
    return prompt.run() == IDOK ? std::optional(prompt.fieldText()) : std::nullopt;
}

BOOL MessageBeep(UINT kind)
{
    Attendant& attendant = Attendant::instance();
    std::lock_guard guard(attendant.lock);
    try {
        attendant.beeps.push_back(kind);
        return TRUE;
    } catch (const std::bad_alloc&) {
        return FALSE;
    }
}
