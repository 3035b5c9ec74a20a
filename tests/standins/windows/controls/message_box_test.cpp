/*
 * Shows real message boxes and prompts and answers them like a user. MessageBoxW and showPrompt
 * return only when the box is gone, so a test queues its clicks, keys and looks beforehand, and
 * they are carried out in that order while the box runs. The fixture counts the live objects
 * around each test, so a box that leaves something behind fails it.
 */
#include "tests/standins/windows/recorder.h"

#include "standins/windows/drawing_driver.h"
#include "standins/windows/message_box.h"

using testing::Optional;

namespace {

class MessageBox : public Recorder
{
protected:
    void SetUp() override
    {
        Recorder::SetUp();
        WindowsDriver::setMessageBoxHandler(WindowsDriver::showMessageBox);
        before = WindowsDriver::liveObjects();
    }

    // The count is compared before Recorder::TearDown runs, so a test must have given back by
    // itself what it made.
    void TearDown() override
    {
        EXPECT_EQ(WindowsDriver::liveObjects(), before);
        Recorder::TearDown();
    }

    WindowsDriver::LiveObjects before;
};

}

TEST_F(MessageBox, AnswersTheButtonThatIsPressed)
{
    // Yes, No and Cancel stand in this order with the first as default. Tab and the space bar
    // therefore press No, and Shift+Tab from Abort goes round to Ignore.
    const struct
    {
        UINT style;
        std::function<void()> user;
        INT answer;
    } cases[] = {
        { MB_YESNOCANCEL | MB_ICONWARNING, [] { WindowsDriver::clickText(u"No"); }, IDNO },
        { MB_YESNOCANCEL, [] { WindowsDriver::pressKeys({ VK_RETURN }); }, IDYES },
        { MB_YESNOCANCEL | MB_DEFBUTTON2, [] { WindowsDriver::pressKeys({ VK_RETURN }); }, IDNO },
        { MB_YESNOCANCEL, [] { WindowsDriver::pressKeys({ VK_ESCAPE }); }, IDCANCEL },
        { MB_YESNOCANCEL, [] { WindowsDriver::type(u"n"); }, IDNO },
        { MB_YESNOCANCEL, [] { WindowsDriver::type(u"\t "); }, IDNO },
        { MB_ABORTRETRYIGNORE,
            [] {
                WindowsDriver::pressKeys({ VK_SHIFT, VK_TAB }), WindowsDriver::type(u"\r");
            },
            IDIGNORE },
        { MB_ABORTRETRYIGNORE, [] { WindowsDriver::pressKeys({ VK_RIGHT }), WindowsDriver::type(u"\r"); },
            IDRETRY },
        { MB_OKCANCEL, [] { WindowsDriver::clickCloseBox(); }, IDCANCEL },
        { MB_OK, [] { WindowsDriver::clickCloseBox(); }, IDOK },
        // Neither is an answer to such a question.
        { MB_YESNO,
            [] {
                // A box without Cancel ignores both Escape and Alt+F4 and stays open, so it is the
                // "y" that ends it.
                WindowsDriver::pressKeys({ VK_ESCAPE });
                WindowsDriver::pressKeys({ VK_MENU, VK_F4 });
                WindowsDriver::type(u"y");
            },
            IDYES },
    };
    for (const auto& [style, user, answer] : cases) {
        user();
        EXPECT_EQ(MessageBoxW(nullptr, u"Save the changes?", u"Editor", style), answer)
            << &style - &cases[0].style;
    }
    // The boxes are kept in the order in which they were shown, so the first is that of the click
    // on "No".
    EXPECT_EQ(WindowsDriver::takeShownMessageBoxes().front().answer, IDNO);
}

TEST_F(MessageBox, IsNotAnsweredByKeysThatAreHeldSinceBefore)
{
    // Each of these keys would end this box with Yes or Cancel. Only the click gives No, so a held
    // key that got through shows in the answer.
    for (const INT key : { VK_RETURN, VK_ESCAPE, VK_SPACE, INT { 'Y' }, VK_F4 }) {
        const bool isWithAlt = key == VK_F4;
        if (isWithAlt)
            WindowsDriver::pressKey(VK_MENU);
        WindowsDriver::pressKey(key);
        // Delivers the first press before there is a box. The presses that follow without a
        // release are what a held key repeats, and they arrive with the box open.
        pump();
        for (int i = 0; i < 3; ++i)
            WindowsDriver::afterThat([=] { WindowsDriver::pressKey(key); });
        WindowsDriver::afterThat([=] { WindowsDriver::releaseKey(key); });
        if (isWithAlt)
            WindowsDriver::afterThat([] { WindowsDriver::releaseKey(VK_MENU); });
        WindowsDriver::clickText(u"No");
        EXPECT_EQ(MessageBoxW(nullptr, u"Delete all?", u"Editor", MB_YESNOCANCEL), IDNO) << key;
    }
}

TEST_F(MessageBox, KeepsItsUserFromOtherWindows)
{
    const HWND main = make("main", WS_POPUP | WS_VISIBLE);
    const HWND palette = make("palette", WS_POPUP | WS_VISIBLE);
    const HWND disabled = make("disabled", WS_POPUP | WS_VISIBLE | WS_DISABLED);
    for (const auto& [style, isPaletteFree] : { std::pair { MB_APPLMODAL, TRUE }, { MB_TASKMODAL, FALSE } }) {
        // Queued first, so that the checks below run with the box already open.
        WindowsDriver::waitForWindow(u"Editor");
        WindowsDriver::afterThat([=] {
            EXPECT_FALSE(IsWindowEnabled(main));
            EXPECT_EQ(IsWindowEnabled(palette), isPaletteFree);
            EXPECT_TRUE(IsWindowEnabled(GetActiveWindow()));
        });
        WindowsDriver::clickText(u"OK");
        MessageBoxW(main, u"Done", u"Editor", MB_OK | style);
        EXPECT_EQ(GetActiveWindow(), main);
        EXPECT_TRUE(IsWindowEnabled(main) && IsWindowEnabled(palette));
        // The box may enable again only what it has disabled itself; a window that was disabled
        // before stays so.
        EXPECT_FALSE(IsWindowEnabled(disabled));
    }
    for (const HWND window : { main, palette, disabled })
        DestroyWindow(window);
}

TEST_F(MessageBox, ShowsWhatALongTextAsksAndItsButtons)
{
    std::u16string names;
    for (int i = 0; i < 500; ++i)
        names += u"One more line\n";
    // The first text has far too many lines, the second one far too long. Both are shortened in
    // the middle, so the opening words and the question at the end stay readable and the buttons
    // stay on the screen.
    for (const std::u16string& text : { names, std::u16string(40000, u'x') + u'\n' }) {
        WindowsDriver::afterThat([&] {
            const HWND box = GetActiveWindow();
            for (const WCHAR* seen : { u"Files:", u"[\u2026]", u"Delete them?" })
                EXPECT_TRUE(WindowsDriver::findText(box, seen)) << text.size();
            const auto [left, top, right, bottom] = WindowsDriver::stateOf(box).place;
            EXPECT_TRUE(left >= 0 && top >= 0 && right <= 1920 && bottom <= 1040) << text.size();
        });
        WindowsDriver::clickText(u"No");
        EXPECT_EQ(
            MessageBoxW(nullptr, (u"Files:\n" + text + u"Delete them?").c_str(), u"Editor", MB_YESNO), IDNO);
    }
}

TEST_F(MessageBox, AgreesToNothingWhenItsOwnerGoes)
{
    // Without an owner there is nobody left to ask, so the box gives the answer that does the
    // least: No, or Cancel or Abort where they exist. A box with OK alone has no other answer than
    // that.
    for (const auto& [style, answer] : { std::pair { MB_YESNO, IDNO }, { MB_YESNOCANCEL, IDCANCEL },
             { MB_ABORTRETRYIGNORE, IDABORT }, { MB_OK, IDOK } }) {
        const HWND owner = make("owner", WS_POPUP | WS_VISIBLE);
        WindowsDriver::waitForWindow(u"Editor");
        WindowsDriver::afterThat([owner] { DestroyWindow(owner); });
        EXPECT_EQ(MessageBoxW(owner, u"Delete all?", u"Editor", style), answer);
    }
}

TEST_F(MessageBox, EndsWithTheProgram)
{
    PostQuitMessage(3);
    EXPECT_EQ(MessageBoxW(nullptr, u"Done", u"Editor", MB_OK), IDOK);
    MSG message;
    // The box takes the quit message out of the queue but has to put it back with its code, or the
    // program's own loop would never end.
    EXPECT_FALSE(GetMessageW(&message, nullptr, 0, 0));
    EXPECT_EQ(message.wParam, 3u);
}

TEST_F(MessageBox, PromptsForALineOfText)
{
    // The suggested text starts out marked, so typing replaces it. The left arrow drops the mark
    // and goes to the start, which is why "A " lands in front later. Escape gives no text at all,
    // which differs from an empty one.
    WindowsDriver::type(u"Yes, Ann\r");
    EXPECT_THAT(
        WindowsDriver::showPrompt(u"Name?", u"Script", u"nobody"), Optional(std::u16string(u"Yes, Ann")));
    WindowsDriver::clickText(u"OK");
    EXPECT_THAT(
        WindowsDriver::showPrompt(u"Name?", u"Script", u"nobody"), Optional(std::u16string(u"nobody")));
    WindowsDriver::pressKeys({ VK_LEFT });
    WindowsDriver::type(u"A \r");
    EXPECT_THAT(
        WindowsDriver::showPrompt(u"Name?", u"Script", u"nobody"), Optional(std::u16string(u"A nobody")));
    WindowsDriver::pressKeys({ VK_ESCAPE });
    EXPECT_EQ(WindowsDriver::showPrompt(u"Name?", u"Script", u"nobody"), std::nullopt);
}
