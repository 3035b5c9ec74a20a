#include "framework/platform/key_codes.h"

#include "framework/core/process/service.h"
#include "framework/core/text/string.h"
#include "standins/windows/input.h"
#include <algorithm>
#include <array>

namespace Zalmo {

namespace {

struct Key
{
    int32_t code;
    int32_t virtualKey;
    const char* text;
    std::array<const char*, 2> names;
};

// Letters and digits follow below.
constexpr Key kKeys[] = {
    { 1, VK_SPACE, "$$$/Zalmo/KeyCommand/Space=Space", { " ", "space" } },
    { 2, VK_BACK, "$$$/Zalmo/KeyCommand/Backspace=Delete", { "backspace" } },
    { 3, VK_TAB, "$$$/Zalmo/KeyCommand/Tab=Tab", { "tab" } },
    { 4, VK_RETURN, "$$$/Zalmo/KeyCommand/Enter=Enter", { "enter", "return" } },
    { 50, '1', "!", { "!", "exclamation" } },
    { 51, '2', "@", { "@", "at" } },
    { 52, '3', "#", { "#", "number" } },
    { 53, '4', "$", { "$", "dollar" } },
    { 54, '5', "%", { "%", "percent" } },
    { 55, '6', "^", { "^", "circumflex" } },
    { 56, '7', "&", { "&", "ampersand" } },
    { 57, '8', "*", { "*", "asterisk" } },
    { 58, '9', "(", { "(", "leftparenthesis" } },
    { 59, '0', ")", { ")", "rightparenthesis" } },
    { 60, 192, "`", { "`", "accent" } },
    { 61, 189, "-", { "-", "minus" } },
    { 62, 187, "=", { "=", "equal" } },
    { 63, 219, "[", { "[", "leftbracket" } },
    { 64, 221, "]", { "]", "rightbracket" } },
    { 65, 220, "\\", { "\\", "backslash" } },
    { 66, 186, ";", { ";", "semicolon" } },
    { 67, 222, "'", { "'", "apostrophe" } },
    { 68, 188, ",", { ",", "comma" } },
    { 69, 190, ".", { ".", "period" } },
    { 70, 191, "/", { "/", "slash" } },
    { 80, 192, "~", { "~", "tilde" } },
    { 81, 189, "_", { "_", "underscore" } },
    { 82, 187, "+", { "+", "plus" } },
    { 83, 219, "{", { "{", "leftbrace" } },
    { 84, 221, "}", { "}", "rightbrace" } },
    { 85, 220, "|", { "|", "verticalbar" } },
    { 86, 186, ":", { ":", "colon" } },
    { 87, 222, "\"", { "\"", "quotation" } },
    { 88, 188, "<", { "<", "lessthan" } },
    { 89, 190, ">", { ">", "greaterthan" } },
    { 90, 191, "?", { "?", "question" } },
    { 99, VK_ESCAPE, "$$$/Zalmo/KeyCommand/Escape=Esc", { "escape" } },
    { 100, VK_F1, "$$$/Zalmo/KeyCommand/F1=F1", { "f1" } },
    { 101, VK_F1 + 1, "$$$/Zalmo/KeyCommand/F2=F2", { "f2" } },
    { 102, VK_F1 + 2, "$$$/Zalmo/KeyCommand/F3=F3", { "f3" } },
    { 103, VK_F1 + 3, "$$$/Zalmo/KeyCommand/F4=F4", { "f4" } },
    { 104, VK_F1 + 4, "$$$/Zalmo/KeyCommand/F5=F5", { "f5" } },
    { 105, VK_F1 + 5, "$$$/Zalmo/KeyCommand/F6=F6", { "f6" } },
    { 106, VK_F1 + 6, "$$$/Zalmo/KeyCommand/F7=F7", { "f7" } },
    { 107, VK_F1 + 7, "$$$/Zalmo/KeyCommand/F8=F8", { "f8" } },
    { 108, VK_F1 + 8, "$$$/Zalmo/KeyCommand/F9=F9", { "f9" } },
    { 109, VK_F1 + 9, "$$$/Zalmo/KeyCommand/F10=F10", { "f10" } },
    { 110, VK_F1 + 10, "$$$/Zalmo/KeyCommand/F11=F11", { "f11" } },
    { 111, VK_F1 + 11, "$$$/Zalmo/KeyCommand/F12=F12", { "f12" } },
    { 112, VK_SNAPSHOT, "$$$/Zalmo/KeyCommand/PrintScreen=Print Screen", { "f13", "printscreen" } },
    { 113, VK_SCROLL, "$$$/Zalmo/KeyCommand/ScrollLock=Scroll Lock", { "f14", "scrolllock" } },
    { 114, VK_PAUSE, "$$$/Zalmo/KeyCommand/Pause=Pause", { "f15", "pause" } },
    { 130, VK_INSERT, "$$$/Zalmo/KeyCommand/Insert=Insert", { "insert", "help" } },
    { 131, VK_DELETE, "$$$/Zalmo/KeyCommand/Delete=Del", { "delete" } },
    { 132, VK_HOME, "$$$/Zalmo/KeyCommand/Home=Home", { "home" } },
    { 133, VK_END, "$$$/Zalmo/KeyCommand/End=End", { "end" } },
    { 134, VK_PRIOR, "$$$/Zalmo/KeyCommand/PageUp=Page Up", { "pageup" } },
    { 135, VK_NEXT, "$$$/Zalmo/KeyCommand/PageDown=Page Down", { "pagedown" } },
    { 140, VK_LEFT, "$$$/Zalmo/KeyCommand/Left=Left Arrow", { "left" } },
    { 141, VK_RIGHT, "$$$/Zalmo/KeyCommand/Right=Right Arrow", { "right" } },
    { 142, VK_UP, "$$$/Zalmo/KeyCommand/Up=Up Arrow", { "up" } },
    { 143, VK_DOWN, "$$$/Zalmo/KeyCommand/Down=Down Arrow", { "down" } },
    { 150, VK_NUMPAD0 + 1, "1", { "pad1" } },
    { 151, VK_NUMPAD0 + 2, "2", { "pad2" } },
    { 152, VK_NUMPAD0 + 3, "3", { "pad3" } },
    { 153, VK_NUMPAD0 + 4, "4", { "pad4" } },
    { 154, VK_NUMPAD0 + 5, "5", { "pad5" } },
    { 155, VK_NUMPAD0 + 6, "6", { "pad6" } },
    { 156, VK_NUMPAD0 + 7, "7", { "pad7" } },
    { 157, VK_NUMPAD0 + 8, "8", { "pad8" } },
    { 158, VK_NUMPAD0 + 9, "9", { "pad9" } },
    { 159, VK_NUMPAD0, "0", { "pad0" } },
    { 160, VK_DECIMAL, ".", { "paddecimal" } },
    { 161, VK_ADD, "+", { "padplus" } },
    { 162, VK_SUBTRACT, "-", { "padminus" } },
    { 163, VK_MULTIPLY, "*", { "padmultiply" } },
    { 164, VK_DIVIDE, "/", { "paddivide" } },
    { 165, kNoVirtualKey, "=", { "padequal" } },
    { 166, VK_NUMLOCK, "$$$/Zalmo/KeyCommand/NumLock=Num Lock", { "padnumlock", "padclear" } },
    { 167, VK_RETURN, "$$$/Zalmo/KeyCommand/PadEnter=Num Enter", { "padenter" } },
};

// From these numbers on, one after the other; each has the virtual key of its own character.
struct CharacterKeys
{
    int32_t firstCode;
    std::string_view characters;
};
constexpr CharacterKeys kCharacterKeys[] = {
    { 10, "ABCDEFGHIJKLMNOPQRSTUVWXYZ" },
    { 40, "1234567890" },
};

constexpr const char* kNoNames[] = { "nil", "nul", "null", "none" };

struct Modifier
{
    const char* name;
    uint32_t bits;
};
constexpr Modifier kModifiers[] = {
    { "command", CKeyModifiers::kCommand },
    { "cmd", CKeyModifiers::kCommand },
    { "cmnd", CKeyModifiers::kCommand },
    { "oscmnd", CKeyModifiers::kCommand },
    { "control", CKeyModifiers::kCommand },
    { "ctl", CKeyModifiers::kCommand },
    { "ctrl", CKeyModifiers::kCommand },
    { "option", CKeyModifiers::kAlt },
    { "opt", CKeyModifiers::kAlt },
    { "alternate", CKeyModifiers::kAlt },
    { "alt", CKeyModifiers::kAlt },
    { "shift", CKeyModifiers::kShift },
    { "shft", CKeyModifiers::kShift },
};

const Key* findKey(int32_t keyCode)
{
    const auto key = std::ranges::find(kKeys, keyCode, &Key::code);
    return key == std::end(kKeys) ? nullptr : key;
}

// 0 for a key that is no letter and no digit.
char characterOf(int32_t keyCode)
{
    for (const CharacterKeys& keys : kCharacterKeys) {
        const int64_t place = int64_t { keyCode } - keys.firstCode;
        if (place >= 0 && place < std::ssize(keys.characters))
            return keys.characters[place];
    }
    return 0;
}

uint32_t numberOf(const CObjIDTable& table, const CStr& name)
{
    CStr text = CStr(name).localize();
    text.toLower();
    uint32_t number = 0;
    table.find(std::string(text.view()).c_str(), number);
    return number;
}

}

int32_t keyCodeToVirtualKey(int32_t keyCode)
{
    if (const char character = characterOf(keyCode))
        return character;
    const Key* key = findKey(keyCode);
    return key ? key->virtualKey : kNoVirtualKey;
}

CStr keyCodeText(int32_t keyCode)
{
    if (const char character = characterOf(keyCode))
        return CStr(&character, 1);
    const Key* key = findKey(keyCode);
    return key ? key->text : CStr();
}

CKeyStrTable::CKeyStrTable()
    : CObjIDTable(1021)
{
    for (const char* name : kNoNames)
        insert(name, 0, Existing::Replace);
    for (const Key& key : kKeys)
        for (const char* name : key.names)
            if (name)
                insert(name, key.code, Existing::Replace);
    for (const CharacterKeys& keys : kCharacterKeys)
        for (uint32_t place = 0; place < keys.characters.size(); ++place) {
            CStr name(&keys.characters[place], 1);
            name.toLower();
            insert(name.utf8(), keys.firstCode + place, Existing::Replace);
        }
}

CKeyStrTable* CKeyStrTable::instance(bool create)
{
    return CServiceT<CKeyStrTable>::get(create);
}

CModStrTable::CModStrTable()
    : CObjIDTable(1021)
{
    for (const char* name : kNoNames)
        insert(name, 0, Existing::Replace);
    for (const Modifier& modifier : kModifiers)
        insert(modifier.name, modifier.bits, Existing::Replace);
}

CModStrTable* CModStrTable::instance(bool create)
{
    return CServiceT<CModStrTable>::get(create);
}

int32_t keyCodeFromName(const CStr& name)
{
    return static_cast<int32_t>(numberOf(*CKeyStrTable::instance(true), name));
}

int32_t keyNameToVirtualKey(const CStr& name)
{
    return keyCodeToVirtualKey(keyCodeFromName(name));
}

CKeyModifiers modifierFromName(const CStr& name)
{
    return CKeyModifiers(numberOf(*CModStrTable::instance(true), name));
}

CKeyModifiers modifiersFromText(const CStr& text)
{
    std::vector<CStr> names;
    CStr(text).localize().split(names, '+');
    uint32_t bits = 0;
    for (const CStr& name : names)
        bits |= modifierFromName(name).bits();
    return CKeyModifiers(bits);
}

}
