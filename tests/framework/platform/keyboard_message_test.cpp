/*
 * Checks what a keyboard message makes of the raw values of Windows and how it is compared with
 * keys, characters and commands. A message takes its modifiers from the keyboard state when it is
 * made, so tests with held keys call hold first and construct their messages afterwards. Key
 * strokes, the pair of virtual key and character, are also tested alone. At the end, mouse events
 * are checked for equality.
 */
#include "framework/platform/keyboard_message.h"

#include "framework/core/messages/messenger.h"
#include "framework/core/values/framework_ids.h"
#include "framework/platform/key_command.h"
#include "framework/platform/mouse_event.h"
#include "standins/windows/messages.h"
#include "standins/windows/windows_driver.h"
#include <gmock/gmock.h>

namespace Zalmo {
namespace {

class KeyboardMessage : public testing::Test
{
protected:
    // Clears the window and the pressed keys that hold leaves behind, so that they do not reach
    // the next test.
    ~KeyboardMessage() override { WindowsDriver::reset(); }

    static CKeyboardMessage charMessage(char16_t character, INT virtualKey = 0)
    {
        // The low word of lParam is the repeat count, here 1, and the scan code begins at bit 16.
        // The scan code is what tells later which key made the character.
        return { WM_CHAR, character, LPARAM { MapVirtualKeyW(virtualKey, MAPVK_VK_TO_VSC) } << 16 | 1 };
    }

    // As if the keys had been held when the message was made.
    static void hold(std::initializer_list<INT> keys)
    {
        const HWND window = WindowsDriver::openWindow({});
        // Key input goes to the window with the focus.
        SetFocus(window);
        for (const INT key : keys)
            WindowsDriver::pressKey(key);
        // Windows changes the key state of a thread as it takes the key messages from its queue,
        // so without this loop the keys would not count as held.
        for (MSG message; PeekMessageW(&message, nullptr, 0, 0, PM_REMOVE);) { }
    }
};

TEST_F(KeyboardMessage, TakesWhatTheSystemSays)
{
    struct Case
    {
        UINT message;
        LPARAM lParam;
        uint32_t count;
        bool isRepeat;
        CObjID id;
    };
    const FrameworkIDs& ids = frameworkIDs();
    // The low word of lParam is the count, and more than 1 means a repeat. When a key goes up the
    // count is 1 whatever lParam says: 5 gives 1. A message that is not about keys has an empty
    // ID.
    for (const auto& [message, lParam, count, isRepeat, id] : {
             Case { WM_KEYDOWN, 1, 1, false, ids.keyDown },
             Case { WM_KEYDOWN, 3, 3, true, ids.keyDown },
             Case { WM_KEYUP, 5, 1, false, ids.keyUp },
             Case { WM_SYSKEYUP, 5, 1, false, ids.sysKeyUp },
             Case { WM_SYSDEADCHAR, 2, 2, true, ids.sysKeyDeadChar },
             Case { WM_MOUSEMOVE, 2, 1, false, CObjID() },
         }) {
        const CKeyboardMessage given(message, 'A', lParam);
        EXPECT_EQ(given.id(), id) << message;
        EXPECT_EQ(given.repeatCount(), count) << message;
        EXPECT_EQ(given.isRepeat(), isRepeat) << message;
    }
    // The last argument marks a repeat even though the count is 1.
    EXPECT_TRUE(CKeyboardMessage(WM_KEYDOWN, 'A', 1, true).isRepeat());
    // A key message has no character yet, so the virtual key stands in both places. For WM_CHAR
    // the key is found again from the scan code: the character is 'a', the key 'A'.
    EXPECT_EQ(CKeyboardMessage(WM_KEYDOWN, 'A', 1).keyStroke(), (CKeyStroke { 'A', 'A' }));
    EXPECT_EQ(charMessage('a', 'A').keyStroke(), (CKeyStroke { 'A', 'a' }));
    EXPECT_EQ(CKeyboardMessage(WM_MOUSEMOVE, 'A', 1).keyStroke(), CKeyStroke());

    // Windows gives the time in milliseconds, CTime holds seconds.
    const CKeyboardMessage later(MSG { .message = WM_KEYDOWN, .time = 2500 });
    EXPECT_EQ(later.time(), CTime { 2.5 });
    EXPECT_EQ(later.clone()->id(), ids.keyDown);
}

TEST_F(KeyboardMessage, GoesUpToWhoeverTakesKeys)
{
    struct Taker : CMessenger
    {
        bool handleKey(const CKeyboardMessage& message) override { return message.isChar('a'); }
    } window, field;
    field.setSupervisor(&window);
    EXPECT_TRUE(field.passKey(charMessage('a')));
    EXPECT_FALSE(field.passKey(charMessage('b')));
    // passKey begins with the supervisor and not with the object itself. The window has none, so
    // nobody takes the key although the window itself would.
    EXPECT_FALSE(window.passKey(charMessage('a')));
}

TEST_F(KeyboardMessage, IsComparedWithKeys)
{
    hold({ VK_SHIFT });
    const CKeyModifiers shift(CKeyModifiers::kShift);
    const CKeyboardMessage down(WM_KEYDOWN, '8', 1);
    EXPECT_TRUE(down.isKeyMessage());
    EXPECT_FALSE(down.isSysKeyMessage());
    // Code 57 is the asterisk, whose virtual key is '8'. Only the virtual key is compared here;
    // the modifiers count in the calls that are given some.
    EXPECT_TRUE(down.isKeyDown(57));
    EXPECT_FALSE(down.isKeyDown(58));
    EXPECT_TRUE(down.isKeyDownWith(57, shift, Repeats::Reject));
    EXPECT_FALSE(down.isKeyDownWith(57, CKeyModifiers(), Repeats::Reject));
    EXPECT_FALSE(down.isCharKeyWith(57, shift, Repeats::Reject));
    EXPECT_TRUE(down.matchesKeyCommand({ 57, shift }, Repeats::Reject));
    // Code 0, no key, also leads to virtual key 255. A command without a key must not match a
    // message that has this value.
    EXPECT_FALSE(CKeyboardMessage(WM_KEYDOWN, 255, 1).matchesKeyCommand({ 0, shift }, Repeats::Accept));

    const CKeyboardMessage repeated(WM_KEYDOWN, '8', 2);
    EXPECT_TRUE(repeated.isKeyDown(57));
    EXPECT_FALSE(repeated.isKeyDownWith(57, shift, Repeats::Reject));
    EXPECT_TRUE(repeated.isKeyDownWith(57, shift, Repeats::Accept));
}

TEST_F(KeyboardMessage, IsComparedWithCharacters)
{
    const CKeyboardMessage big = charMessage('A');
    EXPECT_FALSE(big.isChar('a'));
    // matchesChar ignores the case of letters, unlike isChar.
    EXPECT_TRUE(big.matchesChar('a', {}, Repeats::Reject));
    EXPECT_FALSE(big.matchesChar('b', {}, Repeats::Reject));
    EXPECT_FALSE(big.matchesChar(u'\u00E4', {}, Repeats::Reject));
    EXPECT_TRUE(big.isPlainChar('a'));
    EXPECT_FALSE(charMessage('\r').matchesChar(27, {}, Repeats::Reject));

    const CKeyboardMessage down(WM_KEYDOWN, 'A', 1);
    // A pressed key is not a character. It counts as one only where the last argument allows it,
    // and then 'A' matches 'a'.
    EXPECT_FALSE(down.isCharWith('a', {}, Repeats::Reject));
    EXPECT_FALSE(down.isCharOrKeyDownWith('a', {}, Repeats::Reject, false));
    EXPECT_TRUE(down.isCharOrKeyDownWith('a', {}, Repeats::Reject, true));

    // The messages below are made after this and so have Control held; the ones above were made
    // without it.
    hold({ VK_CONTROL });
    EXPECT_FALSE(charMessage('a').isCharWithoutControl('a'));
    EXPECT_FALSE(charMessage('a').isPlainChar('a'));
}

TEST_F(KeyboardMessage, KnowsEscapeAndEnter)
{
    // Control with a letter or bracket gives the same characters as some keys: 27 also comes from
    // Ctrl+[, 13 from Ctrl+M and 3 from Ctrl+C. Only the key behind the scan code tells them
    // apart.
    EXPECT_TRUE(charMessage(27, VK_ESCAPE).isEscapeChar());
    EXPECT_FALSE(charMessage(27, VK_OEM_4).isEscapeChar());
    EXPECT_TRUE(charMessage(13, VK_RETURN).isEnterChar());
    EXPECT_FALSE(charMessage(13, 'M').isEnterChar());
    EXPECT_TRUE(charMessage(3, VK_CANCEL).isEnterChar());
    EXPECT_FALSE(charMessage(3, 'C').isEnterChar());
}

TEST(KeyStroke, KnowsKindsOfCharacters)
{
    using Question = bool (CKeyStroke::*)() const;
    struct Case
    {
        Question question;
        std::u32string yes;
        std::u32string no;
    };
    // The characters lie at the edges of each range: @ and [ are the neighbors of A and Z, ` and {
    // those of a and z, / and : those of 0 and 9.
    for (const auto& [question, yes, no] : {
             Case { &CKeyStroke::isLetter, U"AZaz", U"@[`{0" },
             Case { &CKeyStroke::isDigit, U"09", U"/:a" },
             Case { &CKeyStroke::isAlphanumeric, U"09AZaz", U"/:@[`{" },
             Case { &CKeyStroke::isPrintable, U" ~\u00E4", U"\x1F\x7F" },
             Case { &CKeyStroke::isPlusOrMinus, U"+-", U"*" },
             Case { &CKeyStroke::isDecimalPoint, U".", U"," },
         }) {
        for (const char32_t character : yes)
            EXPECT_TRUE((CKeyStroke { 0, character }.*question)()) << static_cast<uint32_t>(character);
        for (const char32_t character : no)
            EXPECT_FALSE((CKeyStroke { 0, character }.*question)()) << static_cast<uint32_t>(character);
    }
    EXPECT_TRUE((CKeyStroke { VK_LEFT, 0 }.isHorizontalArrow()));
    EXPECT_TRUE((CKeyStroke { VK_DOWN, 0 }.isVerticalArrow()));
    EXPECT_TRUE((CKeyStroke { VK_F12, 0 }.isFunctionKey()));
    // The range of function keys ends with F12, though Windows has key values beyond it.
    EXPECT_FALSE((CKeyStroke { VK_F12 + 1, 0 }.isFunctionKey()));
}

TEST(MouseEvent, IsTheSameHoweverHardOnePresses)
{
    const CMouseEvent event({ 1, 2 }, {}, { 3 }, frameworkIDs().primaryButton, frameworkIDs().mouseDown);
    CMouseEvent other = event;
    // Pressure is left out of the comparison, but modifiers are part of it, even Caps Lock.
    other.pressure = 0.5;
    EXPECT_EQ(event, other);
    other.modifiers.setCapsLock(true);
    EXPECT_NE(event, other);
}

}
}
