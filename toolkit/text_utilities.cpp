/*
 * Cuts, searches and measures the short texts of user interface elements. The first half works on
 * strings alone: type specifications, comma lists and the "&" marks of shortcuts. The second half
 * needs a font: truncateText gets its widths from the caller's function, while measureOwnText
 * reads the element's properties and passes them to measureElementText, which asks the element's
 * graphics object.
 */
#include "toolkit/text_utilities.h"

#include "toolkit/elements/element_base.h"
#include "toolkit/layout/geometry_values.h"
#include "toolkit/peers/ui_widget_gstate.h"
#include "toolkit/runtime_error.h"
#include <algorithm>
#include <cstdio>

namespace Vantix {

bool splitTypeSpecification(const String& specification, String& type, String& rest)
{
    const std::u16string_view text = specification;
    const std::size_t end = text.find_first_of(u" \t\n\r\f{");
    // A text that begins with a separator has no type to cut off, so it is treated like one
    // without a separator; rest stays as it was.
    if (end == text.npos || end == 0) {
        type = specification;
        return false;
    }
    // "dialog{ a }" gives "dialog" and "{ a }": the brace stays with the rest. The type must not
    // be the same string as the specification, which is still being read for the rest.
    type = text.substr(0, end);
    rest = String(text.substr(end)).trimmed();
    return true;
}

bool startsWith(const String& text, const char* start)
{
    const String wanted = start;
    return String(text.view().substr(0, wanted.length())).ucmp(wanted) == 0;
}

String splitAtAnyOf(String& text, const char* set)
{
    const std::u16string_view whole = text;
    const std::size_t end = whole.find_first_of(String(set));
    if (end == whole.npos)
        return text;
    // Copied before the text changes, because the view points into the text.
    String before = whole.substr(0, end);
    text = String(whole.substr(end));
    return before;
}

bool listContainsItem(const String& list, const char* item)
{
    std::u16string_view rest = list;
    for (;;) {
        // Without a further comma this takes the last piece. Spaces count: "left, top" has the
        // pieces "left" and " top".
        const std::size_t comma = rest.find(u',');
        if (String(rest.substr(0, comma)) == item)
            return true;
        if (comma == rest.npos)
            return false;
        rest.remove_prefix(comma + 1);
    }
}

// Accelerators.

int findAcceleratorIndex(const String& text)
{
    // Stops one short of the end, as a final "&" has no character to mark. Adding on the left
    // keeps an empty text from wrapping below zero.
    for (std::size_t i = 0; i + 1 < text.length(); ++i) {
        if (text[i] != u'&')
            continue;
        if (text[i + 1] != u'&')
            return static_cast<int>(i + 1);
        // Steps over the second "&" of a pair, which would otherwise look like a mark. In "A&&B&C"
        // the pair at 1 is skipped and the "&" at 4 gives 5.
        ++i;
    }
    return -1;
}

String getAcceleratorChar(const String& text)
{
    const int index = findAcceleratorIndex(text);
    return index < 0 ? String() : String(text.view().substr(static_cast<std::size_t>(index), 1));
}

String stripAccelerators(const String& text)
{
    std::u16string result(text);
    for (std::size_t i = result.find(u"(&"); i != result.npos; i = result.find(u"(&", i + 1))
        if (i + 3 < result.size() && result[i + 3] == u')')
            result.erase(i + 1, 1);

    // After the erasure the next character sits at i and the search goes on behind it, so the
    // second "&" of a pair survives: "R&&D" becomes "R&D".
    for (std::size_t i = result.find(u'&'); i != result.npos; i = result.find(u'&', i + 1))
        result.erase(i, 1);
    return result;
}

String formatHex4(uint32_t number)
{
    // Eight digits for the largest number and the closing zero. 0x2A gives "002A", 0x12345 gives
    // "12345".
    char digits[9];
    std::snprintf(digits, sizeof digits, "%04X", number);
    return digits;
}

// Measuring.

String getEllipsis(const UIWidgetGState& graphicState)
{
    const String ellipsis = u"\u2026";
    const VxCore::Point size = graphicState.measureString(ellipsis, false);
    const VxCore::Point dots = graphicState.measureString("..", false);
    // A real ellipsis is wider than two dots; one that is not, or that has no size, is taken as
    // missing from the font.
    const bool isPoor = size.x < 1 || size.y < 1 || dots.x >= size.x;
    return isPoor ? "..." : ellipsis;
}

bool truncateText(const String& text, int maxWidth, Truncation mode, const String& ellipsis,
    const std::function<double(const String&)>& measureWidth, String& result)
{
    result = text;
    if (maxWidth == 0 || mode == Truncation::None || text.isEmpty())
        return false;

    const std::u16string_view whole = text;
    const std::size_t dots = mode == Truncation::End ? 0 : ellipsis.length();
    // Measures again after each character taken away. With an ellipsis the loop ends at the
    // ellipsis's own length, so for a tiny width the result can stay wider than asked.
    for (std::size_t length = whole.size(); length > dots && measureWidth(result) > maxWidth; --length) {
        if (mode == Truncation::End) {
            result = whole.substr(0, length - 1);
        } else if (mode == Truncation::EndWithEllipsis) {
            result = whole.substr(0, length - 1) + ellipsis;
        } else {
            // The maximum keeps the unsigned subtraction from wrapping. With ten characters and
            // "...", the first round keeps 5 - 3 = 2 on each side, and at length 7 only the dots
            // are left.
            const std::size_t kept = std::max(length / 2, dots) - dots;
            result = whole.substr(0, kept) + ellipsis + whole.substr(whole.size() - kept);
        }
    }
    return true;
}

namespace {

constexpr uint32_t kMeasureString = 17;
constexpr int kUsualWrapWidth = 200;

TextSize measure(LiveObject& graphics, const BasicArray& arguments)
{
    Variant result;
    graphics.call(kMeasureString, arguments, result, nullptr);
    const Dimension* size = valueAs<Dimension>(result);
    return size ? TextSize { size->width(), size->height() } : TextSize();
}

}

TextSize measureElementText(ElementBase& element, uint32_t characters, String text, bool isMultiline)
{
    Variant graphics;
    element.get(kVnProperty_Graphics, graphics, nullptr);
    const Ref<LiveObject> pen = graphics.getLiveObject();
    if (!pen)
        return {};

    int width = 0;
    if (characters > 0) {
        const TextSize letter = measure(*pen, { "X" });
        // Multiplied in 64 bits, as a script's character count can take the product beyond an int.
        width = clamped(int64_t { letter.width } * characters);
        if (!isMultiline)
            return { width, letter.height };
    }

    if (!isMultiline)
        text = splitAtAnyOf(text, "\r\n");
    text.convertLF(3);
    if (!isMultiline)
        return measure(*pen, { text });
    TextSize size = measure(*pen, { text, Variant(), width ? width : kUsualWrapWidth });
    // A text without any width still gets the room that the character count asks for.
    if (size.width == 0)
        size.width = width;
    return size;
}

TextSize measureOwnText(ElementBase& element, const String& otherwise, bool isMultiline)
{
    Variant characters;
    Variant text;
    element.get(kVnProperty_Characters, characters, nullptr);
    element.get(kVnProperty_Text, text, nullptr);
    const String own = text.isUndefined() ? String() : text.toString();
    // A negative count becomes 0, "measure the text"; cast as it is, -1 would ask for 4294967295
    // characters.
    return measureElementText(element, static_cast<uint32_t>(std::max(characters.toInteger(), 0)),
        own.isEmpty() ? otherwise : own, isMultiline);
}

}
