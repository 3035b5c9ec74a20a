#include "toolkit/events/key_state.h"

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

constexpr bool isBetween(int code, int first, int last)
{
    return code >= first && code <= last;
}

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

}
