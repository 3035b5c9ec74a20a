/*
 * Types into edit strings through simulated keys and compares text, selection and the list of
 * messages that a listener pane has heard. In that list 1 comes when a field gets the keyboard, 4
 * when the user changes the text and 5 when the field is left or its text accepted; takeHeard
 * empties it, so that a test can drop what its preparation caused. A command that the listener
 * does not take goes on to the default button, which counts its presses. Other tests compare
 * pictures, frames and preferred sizes, or delete the field during a message.
 */
#include "framework/controls/text/edit_string.h"

#include "framework/views/builders/build_context.h"
#include "framework/views/builders/view_builder.h"
#include "framework/views/window_button.h"
#include "standins/windows/drawing_driver.h"
#include "standins/windows/input.h"
#include "tests/framework/controls/text/message_listener.h"

namespace Zalmo {
namespace {

// A pane that the window also knows as its default button. It only counts presses, so a test can
// tell whether Return has got as far as the window.
class DefaultButton : public CPane, public WindowButton
{
public:
    explicit DefaultButton(CWindow& window)
        : CPane(window, { .frame = { 0, 60, 20, 70 }, .options = kView_TabStop })
    {
        // Makes the button known to the window, which can then press it without its having the
        // keyboard.
        window.addButtonPane(this);
    }
    CPane& getPane() override { return *this; }
    bool press() override
    {
        ++presses;
        return true;
    }
    bool isDefault() const override { return true; }
    bool isCancel() const override { return false; }
    void setDefault(bool) override { }
    void setCancel(bool) override { }
    void setDefaultLook(bool) override { }

    int presses = 0;
};

class EditStrings : public WindowFixture
{
protected:
    CEditString& makeField(const CEditString::Look& look = {}, CObjID id = "test/field")
    {
        return *new CEditString(listener, { .frame = { 10, 10, 90, 31 }, .id = id }, CFont(), look);
    }
    void press(const std::vector<INT>& keys)
    {
        WindowsDriver::pressKeys(keys);
        pump();
    }
    void type(std::u16string_view text)
    {
        WindowsDriver::type(text);
        pump();
    }

    MessageListener& listener = *new MessageListener(*window);
    DefaultButton& button = *new DefaultButton(*window);
};

// The next letter would replace what was typed.
TEST_F(EditStrings, KeepTheirCaretWhileTheUserIsInAnotherProgram)
{
    window->setTargetOptions(true, true, false);
    CEditString& field = makeField();
    field.takeTarget(Resign::Force);
    type(u"abc");
    // The caret now stands between b and c. If coming back selected the whole text, the dash would
    // replace it.
    press({ VK_LEFT });
    WindowsDriver::switchApplication(false);
    pump();
    WindowsDriver::switchApplication(true);
    pump();
    type(u"-");
    EXPECT_EQ(field.getText(), CStr("ab-c"));
}

TEST_F(EditStrings, TellWhatTheUserDoes)
{
    window->setTargetOptions(true, true, false);
    CEditString& field = makeField();
    field.setEditText("100 px");
    // Text set by the program sends no message; only the user's changes do.
    EXPECT_EQ(listener.takeHeard(), "");
    click(30, 20);
    // The field begins at 10, so the click is 20 pixels into it: past the margin and two letters
    // of 7, and the caret lands after the second.
    EXPECT_EQ(field.getSelection(), (CEditString::Selection { 2, 2 }));
    press({ VK_CONTROL, 'A' });
    type(u"72");
    // One message for getting the keyboard and one for each digit. Selecting everything says
    // nothing.
    EXPECT_EQ(listener.takeHeard(), "1, 4, 4");
    field.setEditText("73");
    press({ VK_TAB });
    EXPECT_TRUE(button.isTarget());
    EXPECT_EQ(listener.takeHeard(), "5");
    press({ VK_TAB });
    // Reached by the Tab key, the field selects its whole text, unlike after a click.
    EXPECT_EQ(field.getSelection(), (CEditString::Selection { 0, 2 }));
    EXPECT_EQ(listener.takeHeard(), "1");
}

TEST_F(EditStrings, GoOnWhenTheirWindowIsActiveAgain)
{
    CEditString& field = makeField();
    field.setEditText("1234");
    field.takeTarget(Resign::Ask);
    listener.takeHeard();
    WindowsDriver::switchApplication(false);
    pump();
    EXPECT_EQ(listener.takeHeard(), "5");
    WindowsDriver::switchApplication(true);
    pump();
    // The whole text is selected again, so one digit replaces all of 1234.
    type(u"0");
    EXPECT_EQ(listener.takeHeard(), "1, 4");
    EXPECT_EQ(field.getEditText(), CStr("0"));
}

TEST_F(EditStrings, KeepTheirKeys)
{
    // A key that types or pastes replaces the whole selection, so the text shows what became of
    // it. Where the field is read-only or ignores the key, "brush" stays. Control with a letter
    // types nothing unless Alt is down as well, which is how AltGr arrives.
    struct Case
    {
        std::vector<INT> keys;
        const char* text;
        uint32_t options = 0;
    };
    // "brush" is selected as a whole, and "x" is on the clipboard.
    for (const Case& given : std::initializer_list<Case> {
             { { 'A' }, "a" },
             { { VK_CONTROL, 'V' }, "x" },
             { { VK_CONTROL, 'V' }, "brush", kEdit_ReadOnly },
             { { VK_F4 }, "x" },
             { { VK_F4 }, "brush", kEdit_IgnoreFKeys },
             { { VK_CONTROL, 'X' }, "" },
             { { VK_CONTROL, 'B' }, "brush" },
             // AltGr.
             { { VK_CONTROL, VK_MENU, 'Q' }, "q" },
             { { VK_DELETE }, "" },
             { { VK_RETURN }, "\r\n", kEdit_MultiLine },
             { { VK_RETURN }, "brush", kEdit_MultiLine | kEdit_ReturnIsEnter },
             { { VK_ESCAPE }, "brush" },
         }) {
        CEditString& field = makeField({ .options = given.options & ~kEdit_ReadOnly });
        field.setEditText("x");
        field.takeTarget(Resign::Ask);
        // Getting the keyboard has selected the "x", so this copies it for the paste cases.
        press({ VK_CONTROL, 'C' });
        delete &field;

        CEditString& tested = makeField({ .options = given.options });
        tested.setEditText("brush");
        tested.takeTarget(Resign::Ask);
        press(given.keys);
        EXPECT_EQ(tested.getEditText(), CStr(given.text)) << testing::PrintToString(given.keys);
        delete &tested;
    }
}

TEST_F(EditStrings, PassOnTheKeysThatTheyAreToldTo)
{
    struct Above : CPane
    {
        using CPane::CPane;
        // The assignment is also the answer: the key counts as handled and goes no further.
        bool handleKey(const CKeyboardMessage&) override { return wasPassed = true; }
        // Takes the commands that Return causes, so that they do not reach the listener.
        bool handleCommand(const CCommandMessage&) override { return true; }
        bool wasPassed = false;
    }& above = *new Above(listener, ViewParameters { .frame = { 0, 0, 100, 50 }, .options = kView_Target });
    auto& field = *new CEditString(above, { .frame = { 10, 10, 90, 31 }, .id = "test/field" }, CFont(), {});
    field.takeTarget(Resign::Ask);
    EXPECT_TRUE(field.isEditActive());
    struct Case
    {
        void (CEditString::*pass)(bool isOn);
        INT key;
    };
    // Each option is turned on first and then off, so the next key meets a field that passes
    // nothing on from an earlier pass.
    for (const auto& [pass, key] : std::initializer_list<Case> {
             { &CEditString::setPassReturn, VK_RETURN },
             { &CEditString::setPassEscape, VK_ESCAPE },
             { &CEditString::setPassHorizontalArrows, VK_LEFT },
             { &CEditString::setPassVerticalArrows, VK_UP },
             { &CEditString::setIgnoreFKeys, VK_F4 },
         })
        for (const bool isOn : { true, false }) {
            (field.*pass)(isOn);
            above.wasPassed = false;
            press({ key });
            EXPECT_EQ(above.wasPassed, isOn) << key;
        }
    for (const bool isOn : { false, true }) {
        field.setPassEnter(isOn);
        above.wasPassed = false;
        // Enter is told from Return by the character 3, so it is typed and not pressed as a
        // virtual key.
        type(u"\3");
        EXPECT_EQ(above.wasPassed, isOn);
    }
    // Off comes first, because a Tab that is passed on takes the keyboard away from the field.
    for (const bool isOn : { false, true }) {
        field.setPassTab(isOn);
        press({ VK_TAB });
        EXPECT_EQ(field.isTarget(), !isOn);
    }
}

TEST_F(EditStrings, HaveLinesOrACommandAtReturn)
{
    CEditString& field = makeField({ .options = kEdit_MultiLine });
    field.takeTarget(Resign::Ask);
    listener.takeHeard();
    press({ VK_RETURN });
    EXPECT_EQ(listener.takeHeard(), "4");
    field.setReturnIsEnter(true);
    press({ VK_RETURN });
    EXPECT_EQ(listener.takeHeard(), "5, command");
    // The second Return was a command and added no line; the two lines come from the first.
    EXPECT_EQ(field.getLineCount(), 2);
}

TEST_F(EditStrings, LookAsIfTheirAlignmentHadNeverBeenAnother)
{
    // Paints the field once with its first alignment, so that remains of it would show in the
    // second picture if the change did not repaint everything.
    const auto pictureOf = [this](int32_t made, int32_t now) {
        CEditString& field = makeField({ .alignment = made });
        field.setEditText("ab");
        window->update();
        field.setTextAlign(now);
        window->update();
        const WindowsDriver::Picture picture = WindowsDriver::pictureOf(window->getHandle());
        delete &field;
        return picture.pixels;
    };
    for (const int32_t made : { kAlign_Left, kAlign_Center, kAlign_Right })
        for (const int32_t now : { kAlign_Left, kAlign_Center, kAlign_Right })
            EXPECT_TRUE(pictureOf(made, now) == pictureOf(now, now)) << made << ' ' << now;
    // Shows that the pictures do depend on the alignment; otherwise the comparisons above would
    // prove nothing.
    EXPECT_FALSE(pictureOf(kAlign_Left, kAlign_Center) == pictureOf(kAlign_Left, kAlign_Right));
}

TEST_F(EditStrings, AcceptTheTextAtReturn)
{
    CEditString& field = makeField();
    field.takeTarget(Resign::Ask);
    listener.takeHeard();

    press({ VK_RETURN });
    EXPECT_EQ(listener.takeHeard(), "5, command");
    // The listener has heard the command but not taken it, so it went on to the button.
    EXPECT_EQ(button.presses, 1);

    // The button is pressed once, however long the key is held.
    WindowsDriver::pressKey(VK_RETURN);
    // A press without a release in between is the repetition of a held key.
    WindowsDriver::pressKey(VK_RETURN);
    WindowsDriver::pressKey(VK_RETURN);
    WindowsDriver::releaseKey(VK_RETURN);
    pump();
    EXPECT_EQ(button.presses, 2);

    // A command that the listener takes must not reach the button.
    listener.takesCommands = true;
    press({ VK_RETURN });
    EXPECT_EQ(button.presses, 2);
    listener.takeHeard();

    // Refuses an empty text, but only when it may alert. A refused Return sends neither 5 nor a
    // command.
    field.setValidator(
        [](CEditString& edit, bool mayAlert) { return !mayAlert || edit.getTextLength() > 0; });
    press({ VK_RETURN });
    EXPECT_EQ(listener.takeHeard(), "");
    type(u"1");
    press({ VK_RETURN });
    EXPECT_EQ(listener.takeHeard(), "4, 5, command");

    // One that fails leaves the field as it was.
    field.setValidator([](CEditString&, bool) -> bool { throw std::runtime_error("validator"); });
    press({ VK_RETURN });
    field.clearValidator();
    type(u"2");
    // There is no 5 from the failed Return and no 1 for a new start, so the field has stayed
    // active all the while.
    EXPECT_EQ(listener.takeHeard(), "4");
}

TEST_F(EditStrings, LimitWhatIsTyped)
{
    CEditString& field = makeField({ .maxCharacters = 3 });
    field.takeTarget(Resign::Ask);
    // The brush is one character though it takes two UTF-16 units. With 1 and 2 it fills the limit
    // of 3, and the 4 is refused with a beep.
    type(u"12\U0001F58C4");
    EXPECT_EQ(field.getEditText(), CStr(u"12\U0001F58C"));
    EXPECT_EQ(WindowsDriver::takeBeeps().size(), 1u);
    field.selectAll();
    // The selected text is about to go, so it does not count against the limit.
    type(u"5");
    EXPECT_EQ(field.getEditText(), CStr("5"));
}

TEST_F(EditStrings, GrowWithTheirText)
{
    // Four letters need 4 * 7 + 10 = 38 pixels. The anchor decides which side stays: 30 to 68 from
    // the left, 31 to 69 about the middle, 32 to 70 from the right. Nine letters need 73 and would
    // end at 103, so the frame is moved left until it ends at 100.
    struct Case
    {
        int32_t anchor;
        const char* text;
        CRect frame;
    };
    // Letters are 7 wide, the frame and the room around the text 10.
    for (const Case& given : std::initializer_list<Case> {
             { kPos_TopLeft, "", { 30, 10, 56, 31 } },
             { kPos_TopLeft, "1234", { 30, 10, 68, 31 } },
             { kPos_Center, "1234", { 31, 10, 69, 31 } },
             { kPos_MiddleRight, "1234", { 32, 10, 70, 31 } },
             { kPos_TopLeft, "123456789", { 27, 10, 100, 31 } },
         }) {
        auto& field = *new CEditString(
            listener, { .frame = { 30, 10, 70, 31 } }, CFont(), { .options = kEdit_AutoGrow });
        field.setGrowLimits({ .anchor = given.anchor, .minWidth = 20, .maxWidth = 80 });
        field.setFrame({ 30, 10, 70, 31 });
        field.setEditText(given.text);
        field.setAutoGrow(true);
        EXPECT_EQ(field.getFrame(), given.frame) << given.anchor << ' ' << given.text;
        delete &field;
    }
}

TEST_F(EditStrings, HaveRoomForThePasswordAsItIsShown)
{
    // With the plain test font every letter is 7 wide, and a field measured by its real text would
    // not be noticed.
    WindowsDriver::useRealFonts();
    const CEditString::Look password { .options = kEdit_Password };
    for (const auto& [text, shown] : { std::pair("secret", u"\u2022\u2022\u2022\u2022\u2022\u2022"),
             { "mm", u"\u2022\u2022" }, { "", u"" } }) {
        CEditString& field = makeField(password);
        field.setEditText(text);
        CEditString& bullets = makeField();
        bullets.setEditText(CStr(shown));
        EXPECT_EQ(field.getPreferredSize(), bullets.getPreferredSize()) << text;
    }
    // The setting belongs to the driver and not to this test, so it has to be turned back for
    // those that follow.
    WindowsDriver::useRealFonts(false);
}

TEST_F(EditStrings, SurviveWhatTheirMessagesDo)
{
    // The four messages are 1, 4, 5 and the command, one pass for each. The steps after the
    // deletion still run and must cope with a missing field.
    for (const int message : { 1, 2, 3, 4 }) {
        AliveGuard field(makeField());
        int heard = 0;
        listener.onMessage = [&] {
            if (++heard == message)
                delete field.get();
        };
        field->takeTarget(Resign::Ask);
        type(u"1");
        press({ VK_RETURN });
        EXPECT_FALSE(field) << message;
        // The hook refers to locals of this pass, so it must go before they do.
        listener.onMessage = {};
    }
}

TEST_F(EditStrings, ComeFromADescription)
{
    CBuildContext context;
    context.define("text_digits", 4).define("text_lines", 2).define("text_read_only", 1);
    const auto* builder = dynamic_cast<const CPaneBuilderBase*>(findBuilder("CEditString"));
    // Works out the size from digits and lines, which create then finds in the context: 4 digits
    // of 7 and 8 around them, 2 lines of 13 and 6 around them.
    builder->preLayout(&listener, context);
    EXPECT_EQ(context.attributes.width, 4 * 7 + 8);
    EXPECT_EQ(context.attributes.height, 2 * 13 + 6);
    auto* field = dynamic_cast<CEditString*>(builder->create(listener, context));
    EXPECT_TRUE(field->isReadOnly());
    EXPECT_TRUE(field->isTabStop());
}

}
}
