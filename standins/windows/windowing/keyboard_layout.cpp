/*
 * Translates between keys, scan codes and characters for one fixed layout with US signs. The place
 * of a key in kKeys is its scan code, which keyAt reads directly and scanCodeOf searches for.
 * signOf looks up characters in kSignKeys, and strokeFor goes the other way by trying the keys of
 * kKeys with and without Shift.
 */
#include "standins/windows/windowing/keyboard_layout.h"

#include "standins/windows/input.h"
#include <algorithm>
#include <iterator>
#include <string_view>

namespace {

constexpr INT kMinus = 0xBD;
constexpr INT kEquals = 0xBB;
constexpr INT kRightBracket = 0xDD;
constexpr INT kSemicolon = 0xBA;
constexpr INT kQuote = 0xDE;
constexpr INT kAccent = 0xC0;
constexpr INT kBackslash = 0xDC;
constexpr INT kComma = 0xBC;
constexpr INT kPeriod = 0xBE;
constexpr INT kSlash = 0xBF;

// By scan code, row after row. The last keys serve the block of digits too.
constexpr INT kKeys[] = { 0, VK_ESCAPE, //
    '1', '2', '3', '4', '5', '6', '7', '8', '9', '0', kMinus, kEquals, VK_BACK, //
    VK_TAB, 'Q', 'W', 'E', 'R', 'T', 'Y', 'U', 'I', 'O', 'P', VK_OEM_4, kRightBracket, VK_RETURN, //
    VK_CONTROL, 'A', 'S', 'D', 'F', 'G', 'H', 'J', 'K', 'L', kSemicolon, kQuote, kAccent, //
    VK_SHIFT, kBackslash, 'Z', 'X', 'C', 'V', 'B', 'N', 'M', kComma, kPeriod, kSlash, 0, VK_MULTIPLY, //
    VK_MENU, VK_SPACE, VK_CAPITAL, //
    VK_F1, VK_F1 + 1, VK_F1 + 2, VK_F1 + 3, VK_F1 + 4, VK_F1 + 5, VK_F1 + 6, VK_F1 + 7, VK_F1 + 8, VK_F10,
    VK_NUMLOCK, VK_SCROLL, //
    VK_HOME, VK_UP, VK_PRIOR, VK_SUBTRACT, VK_LEFT, 0, VK_RIGHT, VK_ADD, VK_END, VK_DOWN, VK_NEXT, VK_INSERT,
    VK_DELETE, 0, 0, 0, VK_F1 + 10, VK_F12 };

// The digits of the block, from 0, lie on these keys.
constexpr INT kDigitBlock[] = { VK_INSERT, VK_END, VK_DOWN, VK_NEXT, VK_LEFT, 0, VK_RIGHT, VK_HOME, VK_UP,
    VK_PRIOR };

// A run of keys with consecutive codes. Key first + n has its signs at n, so both strings must be
// equally long; signOf checks the length of plain alone.
struct SignKeys
{
    INT first;
    std::u16string_view plain;
    std::u16string_view shifted;
};

constexpr SignKeys kSignKeys[] = {
    { '0', u"0123456789", u")!@#$%^&*(" },
    { 'A', u"abcdefghijklmnopqrstuvwxyz", u"ABCDEFGHIJKLMNOPQRSTUVWXYZ" },
    { VK_SPACE, u" ", u" " },
    { kSemicolon, u";=,-./`", u":+<_>?~" },
    { VK_OEM_4, u"[\\]'", u"{|}\"" },
    { VK_NUMPAD0, u"0123456789*+", u"0123456789*+" },
    { VK_SUBTRACT, u"-./", u"-./" },
};

}

UINT scanCodeOf(INT key)
{
    // Digits of the block share scan codes with other keys: 7 becomes VK_HOME, which lies at 71.
    if (key >= VK_NUMPAD0 && key < VK_MULTIPLY)
        key = kDigitBlock[key - VK_NUMPAD0];
    const auto found = key ? std::ranges::find(kKeys, key) : std::end(kKeys);
    return found == std::end(kKeys) ? 0 : static_cast<UINT>(found - std::begin(kKeys));
}

INT keyAt(UINT scanCode)
{
    return scanCode < std::size(kKeys) ? kKeys[scanCode] : 0;
}

WCHAR signOf(INT key, bool isShifted)
{
    // The codes of these keys equal their control characters: VK_RETURN is 13, a carriage return.
    if (key == VK_BACK || key == VK_TAB || key == VK_RETURN || key == VK_ESCAPE)
        return static_cast<WCHAR>(key);
    for (const auto& [first, plain, shifted] : kSignKeys)
        if (key >= first && key < first + static_cast<INT>(plain.size()))
            return (isShifted ? shifted : plain)[key - first];
    return 0;
}

std::optional<KeyStroke> strokeFor(WCHAR character)
{
    // Enter gives a carriage return, so a line feed would find no key.
    if (character == '\n')
        character = '\r';
    // The lowest scan code wins: * is found as Shift and 8 before VK_MULTIPLY is reached.
    for (const INT key : kKeys)
        for (const bool isShifted : { false, true })
            if (key && signOf(key, isShifted) == character)
                return KeyStroke { key, isShifted };
    return std::nullopt;
}
