#include "toolkit/events/key_state.h"
#include <span>

namespace Vantix {

namespace {

struct NamedKey
{
    int code;
    const char* name;
};
constexpr NamedKey kNamedKeys[] = { { 8, "Backspace" }, { 9, "Tab" }, { 12, "Clear" }, { 13, "Enter" },
    { 16, "Shift" }, { 17, "Control" }, { 18, "Alt" }, { 19, "Pause" }, { 20, "CapsLock" }, { 27, "Escape" },
    { 32, "Space" }, { 33, "PageUp" }, { 34, "PageDown" }, { 35, "End" }, { 36, "Home" }, { 37, "Left" },
    { 38, "Up" }, { 39, "Right" }, { 40, "Down" }, { 44, "PrintScreen" }, { 45, "Insert" }, { 46, "Delete" },
    { 47, "Help" }, { 91, "Win" }, { 106, "Multiply" }, { 107, "Plus" }, { 109, "Minus" }, { 110, "Decimal" },
    { 111, "Divide" }, { 144, "Num Lock" }, { 145, "ScrollLock" }, { 186, "Semicolon" }, { 187, "Equal" },
    { 188, "Comma" }, { 189, "Minus" }, { 190, "Period" }, { 191, "Slash" }, { 192, "Accent" },
    { 219, "LeftBracket" }, { 220, "Backslash" }, { 221, "RightBracket" }, { 222, "Apostrophe" } };

// The characters of a US keyboard beside letters and digits.
struct KeyCharacters
{
    int code;
    std::u16string_view characters;
};
constexpr KeyCharacters kCharacters[] = { { 8, u"\b" }, { 9, u"\t" }, { 13, u"\r" }, { 27, u"\x1b" },
    { 32, u" " }, { 46, u"\x7f" }, { 186, u";:" }, { 187, u"=+" }, { 188, u",<" }, { 189, u"-_" },
    { 190, u".>" }, { 191, u"/?" }, { 192, u"`~" }, { 219, u"[{" }, { 220, u"\\|" }, { 221, u"]}" },
    { 222, u"'\"" } };
constexpr std::u16string_view kShiftedDigits = u")!@#$%^&*(";

struct Word
{
    std::u16string_view text;
    uint32_t bit;
};
using Mods = KeyModifierState;
// "oscmnd+" goes before "cmnd+", which is its end.
constexpr Word kShortcutModifiers[] = { { u"alt+", Mods::kAlt }, { u"oscmnd+", Mods::kControl },
    { u"cmd+", Mods::kCommand }, { u"cmnd+", Mods::kCommand }, { u"ctrl+", Mods::kControl },
    { u"option+", Mods::kAlt }, { u"shift+", Mods::kShift } };
constexpr Word kModeWords[] = { { u"capslock", KeyModeState::kCapsLock },
    { u"numlock", KeyModeState::kNumLock } };
constexpr Word kModifierWords[] = { { u"alt", Mods::kAlt }, { u"shift", Mods::kShift },
    { u"control", Mods::kControl }, { u"win", Mods::kCommand }, { u"meta", Mods::kCommand } };

// Takes the words out of the text and gives their bits.
uint32_t takeWords(std::u16string& text, std::span<const Word> words)
{
    uint32_t bits = 0;
    for (const Word& word : words)
        if (const std::size_t place = text.find(word.text); place != text.npos) {
            text.erase(place, word.text.size());
            bits |= word.bit;
        }
    return bits;
}

struct ModifierName
{
    uint32_t bit;
    const char* logged;
    const char* shown;
    const char* localized;
};
constexpr ModifierName kModifierNames[] = { { Mods::kCommand, "cmd ", "Cmd",
                                                "$$$/RW/Corvane/UI/MenuShortcutCmd=Cmd" },
    { Mods::kShift, "shift ", "Shift", "$$$/RW/Corvane/UI/MenuShortcutShift=Shift" },
    { Mods::kControl, "ctrl ", "Ctrl", "$$$/RW/Corvane/UI/MenuShortcutCtrl=Ctrl" },
    { Mods::kAlt, "alt ", "Alt", "$$$/RW/Corvane/UI/MenuShortcutAlt=Alt" } };

constexpr bool isBetween(int code, int first, int last)
{
    return code >= first && code <= last;
}

}

String KeyModifierState::getLogInfo() const
{
    String text = "Mods:";
    for (const ModifierName& name : kModifierNames)
        if (modifierKeyIsPressed(name.bit))
            text += name.logged;
    return text;
}

String KeyModeState::getLogInfo() const
{
    String text = "Mode:";
    if (modeKeyIsActive(kCapsLock))
        text += "capsLock ";
    if (modeKeyIsActive(kNumLock))
        text += "numLock ";
    return text;
}

bool KeyState::operator==(const KeyState& other) const
{
    return matchesKeyAndModifiers(other) && m_character == other.m_character && m_modes == other.m_modes;
}

bool KeyState::matchesKeyAndModifiers(const KeyState& other) const
{
    return m_code == other.m_code && m_modifiers == other.m_modifiers;
}

bool KeyState::parseKeyName(const String& text)
{
    m_character = 0;
    std::u16string key(text.toLower().view());
    // A plus sign at the start is the key itself.
    const uint32_t modifiers = key.find(u'+', 1) != key.npos ? takeWords(key, kShortcutModifiers) : 0;
    m_code = key.size() == 1 ? mapUnicodeToKeyCode(key[0]) : mapKeyNameToCode(key);
    if (hasValidCode())
        m_modifiers.setState(modifiers);
    return hasValidCode();
}

String KeyState::getFullName(Names names) const
{
    String text;
    for (const ModifierName& name : kModifierNames)
        if (modifierKeyIsPressed(name.bit))
            text +=
                (names == Names::Localized ? String(name.localized).localize() : String(name.shown)) + "+";
    const String key = getName();
    return text + (key.isEmpty() ? String("?") : key);
}

String KeyState::getW3CEventName() const
{
    return m_event == EventID::KeyDown ? "keydown" : m_event == EventID::KeyUp ? "keyup" : "";
}

String KeyState::getLogInfo() const
{
    return "Key:" + getName() + " " + m_modifiers.getLogInfo() + " " + m_modes.getLogInfo();
}

String KeyState::getKeyName(int keyCode)
{
    if (isBetween(keyCode, '0', '9') || isBetween(keyCode, 'A', 'Z'))
        return std::u16string(1, static_cast<char16_t>(keyCode));
    if (isBetween(keyCode, 96, 105))
        return String::fromNumber(keyCode - 96);
    if (isBetween(keyCode, 112, 135))
        return "F" + String::fromNumber(keyCode - 111);
    for (const NamedKey& key : kNamedKeys)
        if (key.code == keyCode)
            return key.name;
    return {};
}

int KeyState::mapKeyNameToCode(const String& name)
{
    // Some keys are there twice; the first one counts.
    for (int code = 0; code < kNoKey && !name.isEmpty(); ++code)
        if (getKeyName(code).ucmp(name) == 0)
            return code;
    return kNoKey;
}

int KeyState::mapUnicodeToKeyCode(char16_t character)
{
    if (isBetween(character, '0', '9') || isBetween(character, 'A', 'Z'))
        return character;
    if (isBetween(character, 'a', 'z'))
        return character - 'a' + 'A';
    if (const std::size_t digit = kShiftedDigits.find(character); digit != kShiftedDigits.npos)
        return '0' + static_cast<int>(digit);
    for (const KeyCharacters& key : kCharacters)
        if (key.characters.find(character) != key.characters.npos)
            return key.code;
    return kNoKey;
}

char16_t KeyState::mapKeyCodeToUnicode(int keyCode)
{
    for (char16_t character = 0; character < 128 && keyCode != kNoKey; ++character)
        if (mapUnicodeToKeyCode(character) == keyCode)
            return character;
    return 0;
}

void KeyState::parseModeAndMods(const String& text, uint32_t& modes, uint32_t& modifiers)
{
    std::u16string words(text.toLower().view());
    modes |= takeWords(words, kModeWords);
    modifiers |= takeWords(words, kModifierWords);
}

}
