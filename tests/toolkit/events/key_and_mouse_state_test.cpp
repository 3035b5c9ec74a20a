/*
 * Checks the small value types for keys, modifiers, modes and mouse buttons: reading them from
 * text, writing them back, and asking for their bits. Shift is 1, Ctrl 2, Alt 4 and Cmd 8, and
 * sums of these stand for keys held together.
 */
#include "toolkit/events/key_state.h"
#include "toolkit/events/mouse_state.h"
#include <gtest/gtest.h>

using namespace Vantix;

TEST(KeyStateTest, ReadsShortcuts)
{
    // Ctrl and Shift give 2 + 1 = 3. The full name has an order of its own, whatever the order in
    // the text. A plus at the end is the key and not a separator, so "ctrl++" is Ctrl with key
    // 187.
    const struct
    {
        const char* text;
        int code;
        uint32_t modifiers;
        const char* fullName;
    } cases[] = { { "ctrl+shift+S", 'S', 3, "Shift+Ctrl+S" }, { "Ctrl+A", 'A', 2, "Ctrl+A" },
        { "Alt+F4", 115, 4, "Alt+F4" }, { "escape", 27, 0, "Escape" }, { "+", 187, 0, "Equal" },
        { "ctrl++", 187, 2, "Ctrl+Equal" }, { "cmd+Num Lock", 144, 8, "Cmd+Num Lock" },
        { "oscmnd+q", 'Q', 2, "Ctrl+Q" }, { "option+cmnd+-", 189, 12, "Cmd+Alt+Minus" } };
    for (const auto& expected : cases) {
        SCOPED_TRACE(expected.text);
        KeyState key;
        EXPECT_TRUE(key.parseKeyName(expected.text));
        EXPECT_EQ(key.getCode(), expected.code);
        EXPECT_EQ(key.getKeyboardModifiers(), expected.modifiers);
        EXPECT_EQ(key.getFullName(KeyState::Names::English).toUtf8(), expected.fullName);
    }
    for (const char* text : { "", "ctrl+", "shift+numlock", "nokey" }) {
        SCOPED_TRACE(text);
        // Starts with a key, so that the failed reading is seen to clear it. The modifiers stay at
        // 8, even when the text began with "ctrl+" or "shift+".
        KeyState key('A', u'a', 8);
        EXPECT_FALSE(key.parseKeyName(text));
        EXPECT_TRUE(key == KeyState(KeyState::kNoKey, 0, 8));
        EXPECT_TRUE(key.getName().isEmpty());
    }
}

TEST(KeyStateTest, MapsKeysToCharactersAndWordsToBits)
{
    const std::pair<int, char16_t> characters[] = { { 'A', u'A' }, { '2', u'2' }, { '0', u')' },
        { 187, u'+' }, { 222, u'"' }, { 255, 0 }, { 112, 0 } };
    // A code without a character, such as 255 or 112, gives 0.
    for (const auto& [code, character] : characters)
        EXPECT_EQ(KeyState::mapKeyCodeToUnicode(code), character) << code;

    uint32_t modes = 2;
    uint32_t modifiers = 8;
    // Adds to what is set: 2 + 1 for CapsLock, and 8 + 1 + 2 for Shift and Control.
    KeyState::parseModeAndMods("Shift Control CapsLock", modes, modifiers);
    EXPECT_EQ(modes, 3u);
    EXPECT_EQ(modifiers, 11u);
    const KeyState key('S', 0, 5, 3, KeyState::EventID::KeyUp);
    EXPECT_EQ(key.getLogInfo().toUtf8(), "Key:S Mods:shift alt  Mode:capsLock numLock ");
    EXPECT_EQ(key.getW3CEventName().toUtf8(), "keyup");
    EXPECT_EQ(key.getEventType(), KeyState::EventID::KeyUp);
    EXPECT_EQ(key.getKeyboardMode(), 3u);
    // True although Shift is held too; the checks further down ask for one key alone.
    EXPECT_TRUE(key.modifierKeyIsPressed(4));
}

// Whether one is held, and nothing else.
template <class State> struct Alone
{
    uint32_t bits;
    bool (State::*isAlone)() const;
};
template <class State, std::size_t count>
void expectAlone(const Alone<State> (&cases)[count], bool (State::*isCombination)(uint32_t) const)
{
    // Goes through all sums of the four bits. With 3 held, the question for 1 must be answered
    // with no, because 2 is held as well.
    for (uint32_t held = 0; held < 16; ++held)
        for (const auto& [bits, isAlone] : cases) {
            EXPECT_EQ((State(held).*isAlone)(), held == bits) << held << ' ' << bits;
            EXPECT_EQ((State(held).*isCombination)(bits), held == bits) << held << ' ' << bits;
        }
}

TEST(KeyStateTest, TellsWhatIsHeldAlone)
{
    using Modifiers = KeyModifierState;
    expectAlone<Modifiers>({ { 0, &Modifiers::noModifiersArePressed }, { 1, &Modifiers::shiftKeyIsPressed },
                               { 2, &Modifiers::ctrlKeyIsPressed }, { 4, &Modifiers::altKeyIsPressed },
                               { 8, &Modifiers::cmdKeyIsPressed } },
        &Modifiers::modifierComboIsPressed);
    expectAlone<MouseButtonsState>(
        { { 0, &MouseButtonsState::noButtonsArePressed } }, &MouseButtonsState::buttonComboIsPressed);
    EXPECT_TRUE(KeyModeState(0).noModeActive() && KeyModeState(3).modeComboIsActive(3));
    EXPECT_TRUE(KeyModeState(1).capsLockKeyIsActive() && KeyModeState(2).numLockKeyIsActive());
    // With both modes on, neither is on alone.
    EXPECT_FALSE(KeyModeState(3).capsLockKeyIsActive() || KeyModeState(3).numLockKeyIsActive());
}

TEST(MouseStateTest, NamesItsEventsAndButtons)
{
    MouseState mouse;
    EXPECT_TRUE(mouse.getEventTypeName().isEmpty());
    for (const char* name : { "mousedown", "mouseup", "click", "mousemove", "mouseover", "mouseout" }) {
        mouse.type = MouseState::findEventType(name);
        EXPECT_EQ(mouse.getEventTypeName().toUtf8(), name);
    }
    // A number that belongs to none of the names above gives an empty name, not an error.
    mouse.type = static_cast<MouseState::EventType>(7);
    EXPECT_TRUE(mouse.getEventTypeName().isEmpty());

    const MouseButtonsState buttons(5);
    // 5 is 1 + 4, the first and third bits. The "13" is the buttons 1 and 3 written side by side,
    // not a number.
    EXPECT_EQ(buttons.getLogInfo().toUtf8(), "MouseButtons:13: ");
    EXPECT_TRUE(buttons.buttonIsPressed(1));
    EXPECT_FALSE(buttons.onlyButtonIsPressed(1));
}
