/*
 * Works the standard controls as a user would: buttons, edit fields, scroll bars, combo boxes and
 * tooltips. A test adds a control to the parent window, queues mouse and keyboard input through
 * WindowsDriver, and lets pump() deliver it before looking at texts, selections, pixels or the
 * notifications in told. Places are on the screen: the parent's corner is at 100, 100, so a
 * control at 10, 10 begins at 110, 110. Many places of clicks rest on the plain font, whose
 * letters are 7 pixels wide and 13 high.
 */
#include "tests/standins/windows/recorder.h"

#include "standins/windows/controls.h"
#include "standins/windows/device_context.h"
#include "standins/windows/drawing/surface.h"
#include "standins/windows/drawing_driver.h"
#include "standins/windows/messages.h"
#include "standins/windows/monitor.h"
#include "standins/windows/painting.h"
#include "standins/windows/scroll.h"
#include "standins/windows/windowing/clipboard.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// A parent that writes down what its one control tells it.
class Controls : public Recorder
{
protected:
    // The parent gets its listening procedure only after it is made. What it was told is static
    // and outlives a test, so it is emptied first.
    void SetUp() override
    {
        Recorder::SetUp();
        told.clear();
        parent = make("main", WS_POPUP | WS_VISIBLE, { 100, 100, 500, 400 });
        SetWindowLongPtrW(parent, GWLP_WNDPROC, reinterpret_cast<LONG_PTR>(listen));
    }

    // Messages of the creation are delivered and forgotten here, so a test sees just the
    // notifications that it causes itself.
    static HWND add(const WCHAR* className, DWORD style, RECT place = { 10, 10, 110, 30 })
    {
        const HWND control = CreateWindowExW(0, className, nullptr, WS_CHILD | WS_VISIBLE | style, place.left,
            place.top, place.right - place.left, place.bottom - place.top, parent,
            reinterpret_cast<HMENU>(UINT_PTR { 'Zctl' }), nullptr, nullptr);
        pump();
        told.clear();
        return control;
    }

    static std::vector<UINT> takeTold() { return std::exchange(told, {}); }

    static std::u16string textOf(HWND window)
    {
        // The text has room for its letters alone; the terminating zero goes to the place after
        // them, which a string has in any case. That is why one more is passed as the size.
        std::u16string text(GetWindowTextLengthW(window), 0);
        GetWindowTextW(window, text.data(), static_cast<INT>(text.size()) + 1);
        return text;
    }

    // Static, as the window procedure is a plain function without an object to ask.
    static inline HWND parent = nullptr;
    static inline std::vector<UINT> told;

private:
    static LRESULT listen(HWND window, UINT message, WPARAM wParam, LPARAM lParam)
    {
        // WM_COMMAND carries only 16 bits of a control's number, so the low words are compared. A
        // window in lParam tells a control from a menu or an accelerator.
        if (message == WM_COMMAND && LOWORD(wParam) == LOWORD('Zctl') && lParam)
            told.push_back(HIWORD(wParam));
        return DefWindowProcW(window, message, wParam, lParam);
    }
};

}

TEST_F(Controls, ButtonsAreClickedWithMouseAndSpaceBar)
{
    const HWND button = add(u"BUTTON", 0x600B);
    WindowsDriver::click({ 150, 120 });
    pump();
    // The first click also brings the keyboard to the button, which is told before the click. The
    // space bar below finds it there already, so only the click follows.
    EXPECT_THAT(takeTold(), ElementsAre(BN_SETFOCUS, BN_CLICKED));
    WindowsDriver::type(u" ");
    pump();
    EXPECT_THAT(takeTold(), ElementsAre(BN_CLICKED));

    // Leaving the button lets it go; coming back presses it again.
    WindowsDriver::drag({ { 150, 120 }, { 300, 300 } });
    pump();
    EXPECT_THAT(takeTold(), IsEmpty());
    // The way ended outside with the button of the mouse released, so the control must not stay
    // pressed.
    EXPECT_FALSE(SendMessageW(button, BM_GETSTATE, 0, 0) & BST_PUSHED);
    WindowsDriver::drag({ { 150, 120 }, { 300, 300 }, { 151, 121 } });
    pump();
    EXPECT_THAT(takeTold(), ElementsAre(BN_CLICKED));

    // Losing the keyboard lets it go, too, and the next click belongs to what it hits.
    SendMessageW(button, WM_LBUTTONDOWN, 0, 0);
    SetFocus(parent);
    EXPECT_EQ(GetCapture(), nullptr);
}

TEST_F(Controls, AFieldIsEditedWithKeysAndMouse)
{
    const HWND field = add(u"EDIT", ES_AUTOHSCROLL);
    SetFocus(field);
    EXPECT_THAT(takeTold(), ElementsAre(EN_SETFOCUS));
    WindowsDriver::type(u"one two\rthree");
    pump();
    EXPECT_EQ(textOf(field), u"one twothree");
    // Thirteen keys are typed, but a field of one line drops the Enter, so the text changes twelve
    // times.
    EXPECT_EQ(takeTold(), std::vector<UINT>(12, EN_CHANGE));

    // From the end, the word to the left begins at 4. Marking from there to the start takes "one
    // ", which is cut and pasted behind "twothree"; undoing then takes back just the paste.
    WindowsDriver::pressKeys({ VK_CONTROL, VK_LEFT });
    WindowsDriver::pressKeys({ VK_SHIFT, VK_HOME });
    WindowsDriver::pressKeys({ VK_CONTROL, 'X' });
    WindowsDriver::pressKeys({ VK_END });
    WindowsDriver::pressKeys({ VK_CONTROL, 'V' });
    pump();
    EXPECT_EQ(textOf(field), u"twothreeone ");
    EXPECT_TRUE(IsClipboardFormatAvailable(CF_TEXT));
    WindowsDriver::pressKeys({ VK_CONTROL, 'Z' });
    pump();
    EXPECT_EQ(textOf(field), u"twothree");

    // Seven pixels a character: the click falls between "w" and "o".
    WindowsDriver::click({ 110 + 15, 115 });
    // The click is 15 pixels into the field, nearest to the gap after two letters at 14. Backspace
    // takes the "w" before it and Delete the "o" after it.
    WindowsDriver::pressKeys({ VK_BACK });
    WindowsDriver::pressKeys({ VK_DELETE });
    pump();
    EXPECT_EQ(textOf(field), u"tthree");
    takeTold();
    SetWindowTextW(field, u"new");
    EXPECT_THAT(takeTold(), ElementsAre(EN_CHANGE));
    SendMessageW(field, EM_SETSEL, 0, -1);
    // Neither 9 is a possible answer for three letters, so both numbers must have been written.
    DWORD start = 9;
    DWORD end = 9;
    SendMessageW(field, EM_GETSEL, reinterpret_cast<WPARAM>(&start), reinterpret_cast<LPARAM>(&end));
    EXPECT_EQ(start, 0u);
    EXPECT_EQ(end, 3u);
}

TEST_F(Controls, FieldsAgreeWithLettersThatAreNotInARow)
{
    using WindowsDriver::click;
    using WindowsDriver::pressKeys;
    // The setting outlives the test and has to be turned off at the end, since other tests count
    // on letters of seven pixels.
    WindowsDriver::useRealFonts();
    const HWND field = add(u"EDIT", ES_AUTOHSCROLL);
    SetFocus(field);
    const std::u16string hebrew = u"\u05D0\u05D1\u05D2";
    const std::u16string accent = u"e\u0301a";
    // Places count letters in the order of the text, not on the screen. Hebrew runs to the left: a
    // click at its left end gives 3, one far to the right gives 0, and the left arrow goes on from
    // 0 to 1. After "a " the right end is where the Hebrew begins, at 2. The accent belongs to its
    // "e", so one step to the right passes both and gives 2.
    const struct
    {
        std::u16string text;
        std::function<void()> act;
        DWORD place;
    } cases[] = {
        { hebrew,
            [] {
                click({ 112, 115 });
            },
            3 },
        { hebrew,
            [] {
                click({ 200, 115 });
            },
            0 },
        { hebrew, [] { pressKeys({ VK_LEFT }); }, 1 },
        { u"a " + hebrew,
            [] {
                click({ 200, 115 });
            },
            2 },
        { accent, [] { pressKeys({ VK_RIGHT }); }, 2 },
        { accent + hebrew, [] { pressKeys({ VK_END }); }, 6 },
    };
    for (const auto& [text, act, place] : cases) {
        SetWindowTextW(field, text.c_str());
        act();
        pump();
        DWORD start = 9;
        SendMessageW(field, EM_GETSEL, reinterpret_cast<WPARAM>(&start), 0);
        EXPECT_EQ(start, place) << &place - &cases[0].place;
    }
    WindowsDriver::useRealFonts(false);
}

TEST_F(Controls, FieldsAreWorkedInAsEverywhere)
{
    using WindowsDriver::click;
    using WindowsDriver::pressKeys;
    const HWND field = add(u"EDIT", ES_AUTOHSCROLL);
    // Seven pixels a letter.
    const auto at = [](INT letter, INT pixel) { return POINT { 110 + 7 * letter + pixel, 115 }; };
    // Shows the selection in the text itself: 4 to 7 gives "one [two], three", and an empty one
    // gives a bar at the caret. The end is marked first, because a sign put in at the start would
    // move it.
    const auto marked = [&] {
        std::u16string text = textOf(field);
        DWORD start = 0;
        DWORD end = 0;
        SendMessageW(field, EM_GETSEL, reinterpret_cast<WPARAM>(&start), reinterpret_cast<LPARAM>(&end));
        return start == end ? text.insert(start, u"|") : text.insert(end, u"]").insert(start, u"[");
    };
    // Letters 4 to 6 are "two". Its last pixel, at(6, 6), is nearer to the gap behind the word,
    // yet a double click there must still mark the word, while one pixel into letter 7 marks the
    // comma alone.
    const struct
    {
        std::function<void()> act;
        std::u16string_view after;
    } cases[] = {
        { [&] { click(at(4, 1), VK_LBUTTON, 2); }, u"one [two], three" },
        { [&] { click(at(6, 6), VK_LBUTTON, 2); }, u"one [two], three" },
        { [&] { click(at(7, 1), VK_LBUTTON, 2); }, u"one two[,] three" },
        { [&] {
             // The drag goes from the gap at 1 to the gap at 9, letter by letter and not by words.
             WindowsDriver::drag({ at(1, 0), at(5, 0), at(9, 1) });
         },
            u"o[ne two, ]three" },
        { [&] {
             // An arrow without Shift drops the selection and leaves the caret at that side of it:
             // left gives the start, and right, in the next case, the end.
             pressKeys({ VK_CONTROL, 'A' }), pressKeys({ VK_LEFT });
         },
            u"|one two, three" },
        { [&] {
             pressKeys({ VK_CONTROL, 'A' }), pressKeys({ VK_RIGHT });
         },
            u"one two, three|" },
        { [&] {
             pressKeys({ VK_END }), pressKeys({ VK_CONTROL, VK_SHIFT, VK_LEFT });
         },
            u"one two, [three]" },
        { [&] {
             // Ctrl+Delete takes "one " with its space, so the plain Delete after it hits the "t"
             // of "two".
             pressKeys({ VK_CONTROL, VK_DELETE }), pressKeys({ VK_DELETE });
         },
            u"|wo, three" },
        { [&] {
             pressKeys({ VK_END }), pressKeys({ VK_CONTROL, VK_BACK });
         },
            u"one two, |" },
        { [&] {
             // The caret is first moved to 4, then the menu of the right button is opened over the
             // field and its entry chosen by its text.
             pressKeys({ VK_CONTROL, VK_RIGHT });
             click(at(5, 0), VK_RBUTTON);
             WindowsDriver::clickText(u"Select All");
         },
            u"[one two, three]" },
        { [&] {
             // Three backspaces in a row are undone as one: a single Ctrl+Z brings back the whole
             // word.
             pressKeys({ VK_END });
             WindowsDriver::type(u"\b\b\b");
             pressKeys({ VK_CONTROL, 'Z' });
         },
            u"one two, three|" },
        { [&] {
             // A field of one line takes just the first line of what is pasted.
             WindowsDriver::setTextOfClipboard(u"five, \r\nsix");
             pressKeys({ VK_CONTROL, 'V' });
         },
            u"five, |one two, three" },
    };
    SetFocus(field);
    for (const auto& [act, after] : cases) {
        // A new text puts the caret back to the start, where each case begins.
        SetWindowTextW(field, u"one two, three");
        act();
        pump();
        EXPECT_EQ(marked(), after);
    }
    // The signs of a number belong to it.
    for (const auto& [letter, after] : {
             // The first number is the letter that is clicked. A point inside a number and a minus
             // in front belong to it, but a minus after a digit does not, nor do a comma and a
             // point that ends a sentence: letter 5 of "255,128,0" marks 128 alone.
             std::pair { 1, u"[20.32] mm" },
             { 0, u"[-15], 2" },
             { 5, u"255,[128],0" },
             { 0, u"[10]-15" },
             { 5, u"page [5]." },
         }) {
        // The expected text without its marks is the text to start from.
        std::u16string text = after;
        std::erase_if(text, [](char16_t sign) { return sign == u'[' || sign == u']'; });
        SetWindowTextW(field, text.c_str());
        click(at(letter, 1), VK_LBUTTON, 2);
        pump();
        EXPECT_EQ(marked(), after);
    }
}

TEST_F(Controls, TellWhereTheCaretIs)
{
    const HWND field = add(u"EDIT", ES_MULTILINE, { 10, 20, 110, 80 });
    SetWindowTextW(field, u"one\r\ntwo");
    SetFocus(field);
    // The line break counts as two, so the second line begins at 5 and 7 is two letters into it:
    // 14 pixels to the right and one line down. The caret is one pixel wide.
    SendMessageW(field, EM_SETSEL, 7, 7);
    const RECT area = WindowsDriver::stateOf(field).clientArea;
    // Letters are 7 wide and 13 high.
    const RECT expected { area.left + 14, area.top + 13, area.left + 15, area.top + 26 };
    EXPECT_EQ(WindowsDriver::placeOfCaret(), expected);
    SetFocus(add(u"BUTTON", 0));
    // Once the keyboard goes to the button there is no caret, which shows as a place without
    // width.
    EXPECT_EQ(WindowsDriver::placeOfCaret().left, WindowsDriver::placeOfCaret().right);
}

TEST_F(Controls, LongTextsScroll)
{
    const HWND field =
        add(u"EDIT", ES_MULTILINE | ES_AUTOVSCROLL | WS_VSCROLL, { 10, 10, 110, 10 + 4 * 13 + 5 });
    SetWindowTextW(field, u"0\r\n1\r\n2\r\n3\r\n4\r\n5\r\n6\r\n7\r\n8\r\n9");
    SetFocus(field);
    // Finds the topmost line by trying the digits from 0 up until one is drawn in the field. With
    // none in sight it ends at the sign after "9", which no check expects.
    const auto first = [&] {
        pump();
        std::u16string line = u"0";
        while (line[0] <= u'9' && !WindowsDriver::findText(field, line))
            ++line[0];
        return line;
    };
    EXPECT_EQ(first(), u"0");
    // The middle of the scroll bar, which takes up the right side of the field, whose edge is at
    // 210.
    const INT bar = 210 - 8;
    // The field is 57 pixels high, four lines and a bit, so 50 pixels down is the arrow at the
    // lower end, which moves by one line.
    WindowsDriver::click({ bar, 110 + 50 });
    EXPECT_EQ(first(), u"1");
    // The page below the thumb leaves one line of what was seen.
    WindowsDriver::click({ bar, 110 + 38 });
    // Four lines fit, so a page moves by three: from 1 to 4.
    EXPECT_EQ(first(), u"4");
    // One notch of the wheel goes back three lines, from 4 to 1.
    WindowsDriver::turnWheel({ 120, 120 }, WHEEL_DELTA);
    EXPECT_EQ(first(), u"1");
    WindowsDriver::drag({ { bar, 110 + 24 }, { bar, 110 + 30 }, { bar, 300 } });
    // Pulled far below its end, the thumb stops at the last full view: ten lines less the four
    // that fit make 6.
    EXPECT_EQ(first(), u"6");
    // The caret is still in the first line, and typing has to keep it in sight.
    WindowsDriver::type(u"x");
    // The first line is in sight again but now reads "x0", so the first bare digit to be found is
    // 1.
    EXPECT_EQ(first(), u"1");
    EXPECT_TRUE(WindowsDriver::findText(field, u"x0"));
    // Two pages of four lines take the caret from the first line to the one with the 8, behind its
    // only letter.
    WindowsDriver::pressKeys({ VK_NEXT });
    WindowsDriver::pressKeys({ VK_NEXT });
    WindowsDriver::type(u"y");
    pump();
    EXPECT_TRUE(WindowsDriver::findText(field, u"8y"));
    WindowsDriver::pressKeys({ VK_CONTROL, VK_HOME });
    pump();
    EXPECT_TRUE(WindowsDriver::findText(field, u"x0"));
}

TEST_F(Controls, LowFieldsHaveAScrollBarWithAllItsParts)
{
    const HWND field = add(u"EDIT", ES_MULTILINE | ES_AUTOVSCROLL | WS_VSCROLL, { 10, 10, 110, 10 + 36 });
    SetWindowTextW(field, u"0\r\n1\r\n2\r\n3\r\n4");
    SCROLLBARINFO bar { .cbSize = sizeof(SCROLLBARINFO) };
    ASSERT_TRUE(GetScrollBarInfo(field, OBJID_VSCROLL, &bar));
    // In 36 pixels the arrows have to share the height with the thumb, and neither may shrink to
    // nothing.
    EXPECT_GT(bar.dxyLineButton, 0);
    EXPECT_GT(bar.xyThumbBottom, bar.xyThumbTop);
}

TEST_F(Controls, ParentsColorTheirFields)
{
    // Static, because the procedure below is a lambda turned into a plain function, which cannot
    // capture.
    static HBRUSH brush;
    brush = CreateSolidBrush(RGB(255, 0, 0));
    SetWindowLongPtrW(parent, GWLP_WNDPROC,
        reinterpret_cast<LONG_PTR>(+[](HWND window, UINT message, WPARAM wParam, LPARAM lParam) -> LRESULT {
            // The returned brush paints the ground of the field, and the colour set in its context
            // is that of the text. The brush stays the test's own and is deleted at the end.
            if (message != WM_CTLCOLOREDIT)
                return DefWindowProcW(window, message, wParam, lParam);
            SetTextColor(reinterpret_cast<HDC>(wParam), RGB(0, 0, 255));
            return reinterpret_cast<LRESULT>(brush);
        }));
    const HWND field = add(u"EDIT", 0);
    const auto corner = [&] {
        pump();
        return WindowsDriver::pictureOf(field).pixels.front();
    };
    EXPECT_EQ(corner(), 0xFFFF0000);
    // The caret is as the text.
    SetFocus(field);
    // The field is empty, so its caret stands in the very corner that is looked at and covers the
    // red ground with the blue of the text.
    EXPECT_EQ(corner(), 0xFF0000FF);
    EnableWindow(field, FALSE);
    // A field that is disabled does not ask with WM_CTLCOLOREDIT, so the parent's red does not
    // apply.
    EXPECT_EQ(corner(), pixelOf(GetSysColor(COLOR_BTNFACE)));
    DeleteObject(brush);
}

TEST_F(Controls, FieldsKeepWhatIsNotToBeChangedOrRead)
{
    // The clipboard is shared between tests; text left there by another one would spoil the check
    // that nothing was copied.
    clipboardText().clear();
    const HWND password = add(u"EDIT", ES_PASSWORD);
    SetWindowTextW(password, u"secret");
    SendMessageW(password, EM_SETSEL, 0, -1);
    SendMessageW(password, WM_COPY, 0, 0);
    SendMessageW(password, WM_CUT, 0, 0);
    EXPECT_EQ(textOf(password), u"secret");
    EXPECT_FALSE(IsClipboardFormatAvailable(CF_TEXT));

    const HWND fixed = add(u"EDIT", ES_READONLY);
    SetWindowTextW(fixed, u"fixed");
    SetFocus(fixed);
    // With everything marked, a single change that got through would replace the whole text and
    // could not be missed.
    SendMessageW(fixed, EM_SETSEL, 0, -1);
    WindowsDriver::type(u"x\b");
    SendMessageW(fixed, WM_CLEAR, 0, 0);
    WindowsDriver::setTextOfClipboard(u"new");
    SendMessageW(fixed, WM_PASTE, 0, 0);
    pump();
    EXPECT_EQ(textOf(fixed), u"fixed");
}

TEST_F(Controls, SeveralLinesBreakWhereTheyAreFull)
{
    // 100 pixels are 14 characters.
    const HWND field = add(u"EDIT", ES_MULTILINE | ES_AUTOVSCROLL, { 10, 10, 110, 110 });
    // "fourteen signs" just fits, and "fifteen letters" is one too long and breaks at its space.
    // The word of 21 letters has no space and breaks inside, after 14. An empty text still has one
    // line, and an empty line between two breaks counts.
    for (auto [text, lines] : { std::pair { u"", 1 }, { u"one\r\ntwo", 2 }, { u"fourteen signs", 1 },
             { u"fifteen letters", 2 }, { u"averyveryverylongword", 2 }, { u"a\r\n\r\nb", 3 } }) {
        SetWindowTextW(field, text);
        EXPECT_EQ(SendMessageW(field, EM_GETLINECOUNT, 0, 0), lines) << lines;
    }
    SetFocus(field);
    SetWindowTextW(field, u"");
    // Here Enter makes a line break, stored as two characters. Going up keeps the column, so the
    // "!" lands behind "ab".
    WindowsDriver::type(u"ab\rcd");
    WindowsDriver::pressKeys({ VK_UP });
    WindowsDriver::type(u"!");
    pump();
    EXPECT_EQ(textOf(field), u"ab!\r\ncd");
}

TEST_F(Controls, ScrollBarsKeepTheirNumbers)
{
    const HWND bar = add(u"SCROLLBAR", 0);
    SCROLLINFO info { sizeof(SCROLLINFO), SIF_RANGE | SIF_PAGE | SIF_POS, 0, 100, 11, 95, 0 };
    // A position cannot go past the last full page: 100 - 11 + 1 = 90, so the 95 asked for becomes
    // 90.
    EXPECT_EQ(SetScrollInfo(bar, SB_CTL, &info, FALSE), 90);
    EXPECT_EQ(SetScrollPos(bar, SB_CTL, 20, TRUE), 90);
    // The structure still holds the 95 from above, so the 20 read below must come from the bar.
    info.fMask = SIF_ALL;
    EXPECT_TRUE(GetScrollInfo(bar, SB_CTL, &info));
    EXPECT_EQ(info.nPos, 20);
    EXPECT_EQ(info.nPage, 11u);
    // The size tells which form of the structure the caller has, and a wrong one is refused.
    info.cbSize = 0;
    EXPECT_FALSE(GetScrollInfo(bar, SB_CTL, &info));
}

TEST_F(Controls, ChoicesAreMadeFromTheOpenList)
{
    // The height of 200 is meant for the open list; the closed combo is only as high as its field.
    const HWND combo = add(u"COMBOBOX", CBS_DROPDOWNLIST, { 10, 10, 110, 200 });
    for (const WCHAR* text : { u"Red", u"Green", u"Blue" })
        SendMessageW(combo, CB_INSERTSTRING, static_cast<WPARAM>(-1), reinterpret_cast<LPARAM>(text));
    EXPECT_EQ(SendMessageW(combo, CB_SETCURSEL, 0, 0), 0);
    // An index of -1 means the field and not an item of the list. Its 14 pixels get 6 more around
    // them, so the window ends at 130, where the list begins.
    SendMessageW(combo, CB_SETITEMHEIGHT, static_cast<WPARAM>(-1), 14);
    EXPECT_EQ(WindowsDriver::stateOf(combo).place.bottom, 110 + 20);
    // The list has the border and the scroll bar, also when the window is as high as its field from the
    // start.
    for (const LONG bottom : { 31, 200 }) {
        const HWND other =
            add(u"COMBOBOX", CBS_DROPDOWNLIST | WS_BORDER | WS_VSCROLL, { 10, 10, 110, bottom });
        const WindowsDriver::WindowState state = WindowsDriver::stateOf(other);
        EXPECT_EQ(state.clientArea.right - state.clientArea.left, 100) << state.place.bottom;
        DestroyWindow(other);
    }

    WindowsDriver::click({ 150, 115 });
    pump();
    EXPECT_THAT(takeTold(), ElementsAre(CBN_SETFOCUS, CBN_DROPDOWN));
    EXPECT_TRUE(SendMessageW(combo, CB_GETDROPPEDSTATE, 0, 0));
    // The third item of the list below the field.
    WindowsDriver::click({ 150, 130 + 2 * 15 + 8 });
    pump();
    // Choosing is told first, then the list closes, and the change comes last, so a parent that
    // reacts to it finds the list gone.
    EXPECT_THAT(takeTold(), ElementsAre(CBN_SELENDOK, CBN_CLOSEUP, CBN_SELCHANGE));
    EXPECT_EQ(textOf(combo), u"Blue");
    // With the list closed, the arrow changes the choice at once, from the third item to the
    // second. Escape then leaves the reopened list without touching that choice.
    WindowsDriver::pressKeys({ VK_UP });
    WindowsDriver::pressKeys({ VK_F4 });
    WindowsDriver::pressKeys({ VK_ESCAPE });
    pump();
    EXPECT_THAT(
        takeTold(), ElementsAre(CBN_SELENDOK, CBN_SELCHANGE, CBN_DROPDOWN, CBN_SELENDCANCEL, CBN_CLOSEUP));
    EXPECT_EQ(SendMessageW(combo, CB_GETCURSEL, 0, 0), 1);
}

TEST_F(Controls, TipsAskForTheirTextAndShowItForAWhile)
{
    static const WCHAR* answer;
    answer = u"Blur radius";
    // With the clock standing still, the delays pass only through advance(), and the test need not
    // wait for them.
    WindowsDriver::FrozenClock clock;
    SetWindowLongPtrW(parent, GWLP_WNDPROC,
        reinterpret_cast<LONG_PTR>(+[](HWND window, UINT message, WPARAM wParam, LPARAM lParam) -> LRESULT {
            if (message == WM_NOTIFY && reinterpret_cast<NMHDR*>(lParam)->code == TTN_GETDISPINFOW)
                reinterpret_cast<NMTTDISPINFOW*>(lParam)->lpszText = const_cast<WCHAR*>(answer);
            return DefWindowProcW(window, message, wParam, lParam);
        }));
    const HWND tip = CreateWindowExW(0, u"tooltips_class32", nullptr, TTS_ALWAYSTIP, CW_USEDEFAULT,
        CW_USEDEFAULT, CW_USEDEFAULT, CW_USEDEFAULT, nullptr, nullptr, nullptr, nullptr);
    // The callback in place of a text makes the tip ask its parent with TTN_GETDISPINFOW when it
    // is about to show, so a changed answer counts the next time.
    const TOOLINFOW tool { sizeof(TOOLINFOW), TTF_TRANSPARENT, parent, 1, { 0, 0, 50, 50 }, nullptr,
        LPSTR_TEXTCALLBACKW, 0 };
    EXPECT_EQ(tool.cbSize, 64u);
    EXPECT_TRUE(SendMessageW(tip, TTM_ADDTOOLW, 0, reinterpret_cast<LPARAM>(&tool)));
    SendMessageW(tip, TTM_SETDELAYTIME, TTDT_INITIAL, 300);
    SendMessageW(tip, TTM_SETDELAYTIME, TTDT_AUTOPOP, 2000);
    // The tip does not get the mouse's messages itself; they are relayed to it, as a program does
    // for its tools.
    const auto rest = [&](INT x) {
        MSG message { parent, WM_MOUSEMOVE, 0, MAKELPARAM(x, 10), 0, {} };
        SendMessageW(tip, TTM_RELAYEVENT, 0, reinterpret_cast<LPARAM>(&message));
    };
    rest(10);
    EXPECT_FALSE(IsWindowVisible(tip));
    clock.advance(300);
    pump();
    EXPECT_TRUE(IsWindowVisible(tip));
    EXPECT_TRUE(WindowsDriver::findText(tip, u"Blur radius"));
    // Showing a tip must not take the activation from the window that is being worked in.
    EXPECT_EQ(GetActiveWindow(), parent);
    clock.advance(2000);
    pump();
    EXPECT_FALSE(IsWindowVisible(tip));

    // Leaves the tool, whose area ends at 50, so that the next move enters it anew. That move has
    // no delay to wait for, and only the empty text keeps the tip away.
    rest(100);
    answer = u"";
    SendMessageW(tip, TTM_SETDELAYTIME, TTDT_INITIAL, 0);
    rest(10);
    EXPECT_FALSE(IsWindowVisible(tip));
}
