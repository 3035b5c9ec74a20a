#pragma once

#include "standins/windows/types.h"

namespace Zalmo {

// A key and its character. A message about one of them gives the other one too.
struct CKeyStroke
{
    uint32_t virtualKey = 0;
    // That of the key alone has the top bit set for a dead key.
    uint32_t character = 0;

    static CKeyStroke fromMessage(UINT message, WPARAM wParam, LPARAM lParam);

    constexpr bool isUppercase() const { return character >= 'A' && character <= 'Z'; }
    constexpr bool isLowercase() const { return character >= 'a' && character <= 'z'; }
    constexpr bool isLetter() const { return isUppercase() || isLowercase(); }
    constexpr bool isDigit() const { return character >= '0' && character <= '9'; }
    constexpr bool isAlphanumeric() const { return isLetter() || isDigit(); }
    constexpr bool isControlCharacter() const { return character < 32 || character == 127; }
    constexpr bool isPrintable() const { return !isControlCharacter(); }
    constexpr bool isPlusOrMinus() const { return character == '+' || character == '-'; }
    // The point, or what the user writes in its place.
    bool isDecimalPoint() const;
    // These are not fooled by Control with "[", M or C, which give the same characters.
    constexpr bool isEscape() const { return character == 27 && virtualKey != 0xDB; }
    constexpr bool isEnter() const
    {
        return (character == 13 && virtualKey != 'M') || (character == 3 && virtualKey != 'C');
    }
    constexpr bool isHorizontalArrow() const { return virtualKey == 37 || virtualKey == 39; }
    constexpr bool isVerticalArrow() const { return virtualKey == 38 || virtualKey == 40; }
    constexpr bool isArrow() const { return isHorizontalArrow() || isVerticalArrow(); }
    // F1 to F12.
    constexpr bool isFunctionKey() const { return virtualKey >= 112 && virtualKey <= 123; }

    friend constexpr bool operator==(const CKeyStroke&, const CKeyStroke&) = default;
};

}
