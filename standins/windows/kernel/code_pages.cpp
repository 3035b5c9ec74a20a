/*
 * Converts text between UTF-8 and UTF-16 for the two code pages it knows, which it treats alike.
 * Both conversions check their arguments, make a view of the source, convert it whole into a
 * string and leave it to answer to report the size or copy the result. Failures return 0 and set
 * the last error.
 */
#include "standins/windows/errors.h"
#include "standins/windows/kernel/utf8.h"
#include "standins/windows/text.h"
#include <algorithm>
#include <string>

namespace {

bool isKnown(UINT codePage)
{
    return codePage == CP_ACP || codePage == CP_UTF8;
}

INT fail(DWORD error)
{
    SetLastError(error);
    return 0;
}

template <class Character> std::basic_string_view<Character> viewOf(const Character* text, INT length)
{
    if (length >= 0)
        return { text, static_cast<std::size_t>(length) };
    // A negative length means text up to its terminator, which is converted and counted too: "ab"
    // gives 3 units.
    return { text, std::char_traits<Character>::length(text) + 1 };
}

template <class Character>
INT answer(const std::basic_string<Character>& converted, Character* out, INT outSize)
{
    const INT size = static_cast<INT>(converted.size());
    // A size of 0 asks only how much room is needed, so out may be null here.
    if (outSize == 0)
        return size;
    if (outSize < size)
        return fail(ERROR_INSUFFICIENT_BUFFER);
    std::ranges::copy(converted, out);
    return size;
}

}

INT MultiByteToWideChar(UINT codePage, DWORD flags, const char* text, INT length, WCHAR* out, INT outSize)
{
    if (!isKnown(codePage) || !text || length == 0 || outSize < 0 || (outSize > 0 && !out))
        return fail(ERROR_INVALID_PARAMETER);
    const std::string_view source = viewOf(text, length);
    const std::u16string converted = widen(source);
    // Converting back shows whether anything was lost: a source that does not come back unchanged
    // held something invalid.
    if (flags & MB_ERR_INVALID_CHARS && narrow(converted) != source)
        return fail(ERROR_NO_UNICODE_TRANSLATION);
    return answer(converted, out, outSize);
}

INT WideCharToMultiByte(UINT codePage, DWORD flags, const WCHAR* text, INT length, char* out, INT outSize,
    const char* defaultCharacter, BOOL* usedDefault)
{
    // Every character has a form in UTF-8, so there is no default to give.
    if (!isKnown(codePage) || !text || length == 0 || outSize < 0 || (outSize > 0 && !out)
        || defaultCharacter)
        return fail(ERROR_INVALID_PARAMETER);
    if (usedDefault)
        *usedDefault = FALSE;
    const std::u16string_view source = viewOf(text, length);
    const std::string converted = narrow(source);
    if (flags & WC_ERR_INVALID_CHARS && widen(converted) != source)
        return fail(ERROR_NO_UNICODE_TRANSLATION);
    return answer(converted, out, outSize);
}

UINT GetACP()
{
    return CP_UTF8;
}
