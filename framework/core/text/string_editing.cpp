#include "framework/core/memory/block.h"
#include "framework/core/text/string.h"
#include "framework/core/text/string_data.h"
#include "framework/core/text/utf8.h"
#include "standins/windows/text.h"
#include <algorithm>
#include <span>

// Changes of a whole text.

namespace Zalmo {

namespace {

constexpr char32_t kEllipsis = 0x2026;

bool has(CStr::Ends ends, CStr::Ends end)
{
    return static_cast<uint8_t>(ends) & static_cast<uint8_t>(end);
}

template <class Map> void mapAscii(char* bytes, uint32_t length, Map map)
{
    std::transform(bytes, bytes + length, bytes, map);
}

}

uint32_t CStr::replaceAll(const CStr& from, const CStr& to)
{
    if (from.isEmpty())
        return 0;
    std::string changed;
    uint32_t count = 0;
    std::size_t start = 0;
    for (std::size_t match; (match = view().find(from.view(), start)) != std::string_view::npos; ++count) {
        changed.append(view(), start, match - start).append(to.view());
        start = match + from.byteLength();
    }
    if (count > 0)
        setText(changed.append(view(), start));
    return count;
}

CStr CStr::withAllReplaced(const CStr& from, const CStr& to) const
{
    CStr changed(*this);
    changed.replaceAll(from, to);
    return changed;
}

bool CStr::replaceNext(CStrIterator& position, const CStr& from, const CStr& to)
{
    if (!position.findNext(from))
        return false;
    const uint32_t next = position.index() + to.length();
    replace(position, from.length(), to);
    position = CStrIterator(*this, next);
    return true;
}

void CStr::translate(const char32_t* from, const char32_t* to, uint32_t count)
{
    CMemoryBlock characters;
    const uint32_t length = toUtf32(characters);
    for (char32_t& character : std::span(characters.as<char32_t>(), length)) {
        const char32_t* found = std::find(from, from + count, character);
        if (found != from + count && to[found - from] != 0)
            character = to[found - from];
    }
    assignUtf32(characters.as<char32_t>(), 0, length);
}

void CStr::join(const std::vector<CStr>& pieces, char32_t separator)
{
    CStr joined;
    for (const CStr& piece : pieces) {
        if (&piece != pieces.data())
            joined.appendChar(separator);
        joined += piece;
    }
    *this = joined;
}

void CStr::split(std::vector<CStr>& pieces, char32_t separator) const
{
    CStrIterator start = begin();
    for (CStrIterator end = start; end.findNext(separator); start = ++end)
        pieces.push_back(substring(start, end));
    if (start.isNotAtEnd())
        pieces.push_back(substringFrom(start));
}

void CStr::toLower()
{
    std::u16string text = wstring();
    CharLowerBuffW(text.data(), static_cast<DWORD>(text.size()));
    assignWString(text);
}

void CStr::toUpper()
{
    std::u16string text = wstring();
    CharUpperBuffW(text.data(), static_cast<DWORD>(text.size()));
    assignWString(text);
}

void CStr::toLowerAscii()
{
    if (char* bytes = setByteLength(byteLength()))
        mapAscii(
            bytes, byteLength(), [](char byte) { return byte >= 'A' && byte <= 'Z' ? byte + 32 : byte; });
}

void CStr::toUpperAscii()
{
    if (char* bytes = setByteLength(byteLength()))
        mapAscii(
            bytes, byteLength(), [](char byte) { return byte >= 'a' && byte <= 'z' ? byte - 32 : byte; });
}

void CStr::trim(Ends ends, bool (*isUnwanted)(char))
{
    const std::string_view text = view();
    std::size_t start = 0;
    std::size_t end = text.size();
    while (has(ends, Ends::Leading) && start < end && isUnwanted(text[start]))
        ++start;
    while (has(ends, Ends::Trailing) && start < end && isUnwanted(text[end - 1]))
        --end;
    replaceBytes(static_cast<uint32_t>(end), static_cast<uint32_t>(text.size() - end), {});
    replaceBytes(0, static_cast<uint32_t>(start), {});
}

void CStr::trimSpaces(Ends ends)
{
    trim(ends, [](char byte) { return byte == ' '; });
}

void CStr::trimWhitespace(Ends ends)
{
    trim(ends, [](char byte) { return static_cast<uint8_t>(byte) <= ' '; });
}

void CStr::trimTrailingNuls()
{
    trim(Ends::Trailing, [](char byte) { return byte == 0; });
}

void CStr::removeTrailingNul()
{
    if (view().ends_with('\0'))
        erase(last());
}

void CStr::ensureTrailingNul()
{
    if (!view().ends_with('\0'))
        appendChar(0);
}

void CStr::stripTrailingEllipsis()
{
    if (isNotEmpty() && *last() == kEllipsis)
        truncate(length() - 1);
    else if (view().ends_with("..."))
        truncate(length() - 3);
}

void CStr::expandCarriageReturns()
{
    replaceAll("\r", "\r\n");
}

char32_t CStr::getMnemonic() const
{
    for (CStrIterator position = begin(); position.findNext('&') && position.isNotLast(); ++position)
        if (const char32_t character = position.stepToNext(); character != '&')
            return character;
    return 0;
}

void CStr::stripMnemonic()
{
    for (CStrIterator position = begin(); position.findNext('&') && position.isNotLast(); ++position) {
        erase(position);
        if (*position == '&')
            continue;
        // "Open (&O)": some languages put the letter behind the text.
        if (position.isAfterStart() && *CStrIterator(position, -1) == '('
            && *CStrIterator(position, 1) == ')')
            erase(CStrIterator(position, -1), 3);
        return;
    }
}

void CStr::escapeAmpersands()
{
    replaceAll("&", "&&");
}

bool CStr::hasArgument(uint32_t index) const
{
    return begin().findNext("^" + fromUInt32(index));
}

void CStr::replaceArgument(uint32_t index, const CStr& text)
{
    CStrIterator position = begin();
    const CStr marker = "^" + fromUInt32(index);
    if (position.findNext(marker))
        replace(position, marker.length(), CStr(text).localize());
}

}
