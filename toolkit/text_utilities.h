#pragma once

#include "toolkit/engine_types.h"
#include <functional>

namespace Vantix {

class ElementBase;
class UIWidgetGState;

// "dialog { ... }": the type, and what follows it. False, and the whole text as the type, when nothing does.
bool splitTypeSpecification(const String& specification, String& type, String& rest);

// Without regard to the case of letters.
bool startsWith(const String& text, const char* start);

// What stands before the first character of the set; the text keeps the rest, starting with that character.
// Without one the result is the whole text, and the text stays.
String splitAtAnyOf(String& text, const char* set);

// Whether one of the pieces between commas is the item.
bool listContainsItem(const String& list, const char* item);

// The character after the first single "&" is the text's shortcut; "&&" stands for an ampersand. -1 and the
// empty text without one.
int findAcceleratorIndex(const String& text);
String getAcceleratorChar(const String& text);
// The text as it is read: "(&F)" becomes "(F)", "&O" becomes "O" and "&&" becomes "&".
String stripAccelerators(const String& text);

// In capitals, with at least four digits.
String formatHex4(uint32_t number);

// Three dots where the font has no good character for them.
String getEllipsis(const UIWidgetGState& graphicState);

enum class Truncation { None = 0, End = 1, EndWithEllipsis = 2, Middle = 3 };
// Cuts the text until it measures no more than the width. False when no cutting was asked for.
bool truncateText(const String& text, int maxWidth, Truncation mode, const String& ellipsis,
    const std::function<double(const String&)>& measureWidth, String& result);

struct TextSize
{
    int width = 0;
    int height = 0;
};
// What the element's graphics object measures for that many characters, or for the text when it is 0.
TextSize measureElementText(ElementBase& element, uint32_t characters, String text, bool isMultiline);
// The same with the element's own "characters" and "text"; the other text serves when that is empty.
TextSize measureOwnText(ElementBase& element, const String& otherwise, bool isMultiline);

}
