/*
 * Turns a failed script, or the value a script ended with, into text for the user.
 * describeScriptError takes the top entry of the error and joins its code, its message and the
 * source line; lineOf finds that line and quote limits its length. describeScriptResult converts a
 * value to text and falls back to a class name in brackets when the conversion itself throws.
 */
#include "exposure/script_error_text.h"

#include "framework/core/text/utf8.h"
#include "hostactions/errors.h"
#include "standins/engine/script_object.h"
#include <cstdlib>

namespace Plexa {

namespace {

VxCore::String localized(const char* text)
{
    VxCore::String result(text);
    localizeString(result);
    return result;
}

// The characters by which the engine counts lines.
bool isLineTerminator(char16_t unit)
{
    return unit == u'\n' || unit == u'\r' || unit == u'\u2028' || unit == u'\u2029';
}

std::u16string_view lineOf(std::u16string_view source, int line)
{
    std::size_t begin = 0;
    // The round at i == size closes the last line, which needs no terminator of its own.
    for (std::size_t i = 0; i <= source.size(); i++) {
        if (i < source.size() && !isLineTerminator(source[i]))
            continue;
        if (line-- == 0)
            return source.substr(begin, i - begin);
        // CR and LF together end one line; without this skip, the LF would count as an empty line
        // of its own.
        if (i + 1 < source.size() && source[i] == u'\r' && source[i + 1] == u'\n')
            i++;
        begin = i + 1;
    }
    return {};
}

// Some scripts are one line of many megabytes.
VxCore::String quote(std::u16string_view line)
{
    constexpr std::size_t kLongest = 500;

    if (line.size() <= kLongest)
        return line;
    // When unit 500 is a low surrogate, its high half would be the last unit kept. It is dropped
    // too, which leaves 499 units before the ellipsis.
    const bool splitsPair = Zalmo::isLowSurrogate(line[kLongest]);
    return line.substr(0, kLongest - splitsPair) + VxCore::String(u"\u2026");
}

// Most messages of scripts bring their own full stop.
bool isSentence(const VxCore::String& message)
{
    constexpr std::u16string_view kEnds = u".?!\u2026\u3002\uFF1F\uFF01";
    const VxCore::String text = message.trimmed();
    return !text.isEmpty() && kEnds.find(text.view().back()) != kEnds.npos;
}

}

VxCore::String describeScriptError(const VxCore::Error& error)
{
    const VxCore::Error::Entry& entry = error.getTop();
    VxCore::String text = localized("$$$/OxbelPlugin/Shared/Error=Error");
    text += u" ";
    text += VxCore::String::fromNumber(entry.code);
    text += u": ";
    text += entry.message;
    // Codes from -500 to 500 get a full stop unless the message already ends in such a mark;
    // beyond that range the message stays as it is.
    if (std::abs(entry.code) < 501 && !isSentence(entry.message))
        text += u".";
    text += u"\r";
    text += localized("$$$/Menu/Prefs/CanvasFrame/Line=Line");
    text += u": ";
    text += VxCore::String::fromNumber(entry.line + 1);
    text += u"\r->  ";
    text += quote(lineOf(entry.source, entry.line));
    return text;
}

VxCore::String describeScriptResult(const VxCore::Variant& result)
{
    try {
        return result.toString();
    } catch (const VxCore::Error& error) {
        // A line of the script has failed in a "toString" of its own.
        if (!error.getTop().source.isEmpty())
            throw;
        // A value without a script object behind it becomes "[object Object]".
        const VxCore::ScriptObject* object = result.getScriptObject();
        return u"[object " + (object ? object->getClassName() : u"Object") + u"]";
    }
}

}
