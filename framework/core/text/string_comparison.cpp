#include "framework/core/memory/block.h"
#include "framework/core/text/string.h"
#include "framework/core/text/utf8.h"
#include "framework/core/values/hash.h"
#include "standins/windows/text.h"
#include <algorithm>
#include <cstring>

// Comparing and searching: as people read with the system's collation, or byte by byte.

namespace Zalmo {

namespace {

struct Utf16Text
{
    explicit Utf16Text(const CStr& text)
        : block(0, 128)
        , count(text.toUtf16(block))
    {
    }
    const char16_t* begin() const { return block.as<char16_t>(); }
    const char16_t* end() const { return begin() + count; }

    CMemoryBlock block;
    uint32_t count;
};

int collate(std::u16string_view left, std::u16string_view right, CStr::Case letterCase, CStr::Marks marks,
    CStr::Locale locale)
{
    const DWORD flags = NORM_IGNOREWIDTH | (letterCase == CStr::Case::Ignore ? NORM_IGNORECASE : 0)
        | (marks == CStr::Marks::Ignore ? NORM_IGNORENONSPACE : 0);
    const LCID id = locale == CStr::Locale::System ? LOCALE_SYSTEM_DEFAULT : LOCALE_INVARIANT;
    switch (CompareStringW(id, flags, left.data(), static_cast<INT>(left.size()), right.data(),
        static_cast<INT>(right.size()))) {
    case CSTR_EQUAL:
        return 0;
    case CSTR_GREATER_THAN:
        return 1;
    default:
        return -1;
    }
}

// Of texts that are equal as far as the shorter one goes, or up to a NUL in both, the longer one is greater.
int compareBytes(std::string_view left, std::string_view right, CStr::Case letterCase)
{
    const auto folded = [letterCase](char byte) {
        const bool isCapital = letterCase == CStr::Case::Ignore && byte >= 'A' && byte <= 'Z';
        return static_cast<uint8_t>(isCapital ? byte + ('a' - 'A') : byte);
    };
    const std::size_t common = std::min(left.size(), right.size());
    for (std::size_t i = 0; i < common; ++i) {
        if (folded(left[i]) != folded(right[i]))
            return folded(left[i]) < folded(right[i]) ? -1 : 1;
        if (left[i] == 0)
            break;
    }
    return left.size() == right.size() ? 0 : left.size() < right.size() ? -1 : 1;
}

std::string_view viewOf(const char* text)
{
    return text ? std::string_view(text) : std::string_view();
}

const char16_t* characterAfter(const char16_t* unit, const char16_t* end)
{
    const bool isPair = end - unit > 1 && isHighSurrogate(unit[0]) && isLowSurrogate(unit[1]);
    return unit == end ? end : unit + (isPair ? 2 : 1);
}

}

bool CStr::equalsBytes(const char* bytes, uint32_t length) const
{
    return byteLength() == length && std::equal(bytes, bytes + length, view().data());
}

bool CStr::equalsText(const CStr& other) const
{
    return m_data == other.m_data || view() == other.view();
}

bool CStr::equalsText(const char* utf8) const
{
    return view() == viewOf(utf8);
}

int CStr::compare(const CStr& other, Case letterCase, Marks marks, Locale locale) const
{
    if (equalsText(other))
        return 0;
    if (isEmpty() || other.isEmpty())
        return isEmpty() ? -1 : 1;
    const Utf16Text left(*this);
    const Utf16Text right(other);
    return collate({ left.begin(), left.end() }, { right.begin(), right.end() }, letterCase, marks, locale);
}

int CStr::compareBytes(const CStr& other, Case letterCase) const
{
    return Zalmo::compareBytes(view(), other.view(), letterCase);
}

int CStr::compareBytes(const char* utf8, Case letterCase) const
{
    return Zalmo::compareBytes(view(), viewOf(utf8), letterCase);
}

bool CStr::startsWith(const CStr& text, Case letterCase) const
{
    return text.isNotEmpty() && text.length() <= length()
        && substring(begin(), text.length()).compare(text, letterCase) == 0;
}

bool CStr::startsWith(const char* utf8, Case letterCase) const
{
    const std::string_view text = viewOf(utf8);
    return !text.empty() && Zalmo::compareBytes(view().substr(0, text.size()), text, letterCase) == 0;
}

bool CStr::endsWith(const CStr& text, Case letterCase) const
{
    return text.isNotEmpty() && text.length() <= length()
        && CStr(*this, length() - text.length(), text.length()).compare(text, letterCase) == 0;
}

bool CStr::endsWith(const char* utf8, Case letterCase) const
{
    const std::string_view text = viewOf(utf8);
    return !text.empty() && text.size() <= byteLength()
        && Zalmo::compareBytes(view().substr(byteLength() - text.size()), text, letterCase) == 0;
}

bool CStr::contains(const CStr& text, Case letterCase) const
{
    if (text.isEmpty() || text.length() > length())
        return false;
    const Utf16Text whole(*this);
    const Utf16Text wanted(text);
    // A window of as many characters as are wanted goes over the text.
    const char16_t* from = whole.begin();
    const char16_t* to = from;
    for (uint32_t i = 0; i < text.length(); ++i)
        to = characterAfter(to, whole.end());
    for (;; from = characterAfter(from, whole.end()), to = characterAfter(to, whole.end())) {
        if (collate(
                { from, to }, { wanted.begin(), wanted.end() }, letterCase, Marks::Match, Locale::Invariant)
            == 0)
            return true;
        if (to == whole.end())
            return false;
    }
}

bool CStr::containsBytes(const char* utf8, Case letterCase) const
{
    const std::string_view text = viewOf(utf8);
    if (text.empty())
        return false;
    for (std::string_view rest = view(); rest.size() >= text.size(); rest.remove_prefix(1))
        if (Zalmo::compareBytes(rest.substr(0, text.size()), text, letterCase) == 0)
            return true;
    return false;
}

uint32_t CStr::countOf(const CStr& text) const
{
    uint32_t count = 0;
    for (CStrIterator position = begin(); position.findNext(text); ++position)
        ++count;
    return count;
}

uint32_t CStr::hash() const
{
    const auto* bytes = reinterpret_cast<const uint8_t*>(view().data());
    const uint32_t length = byteLength();
    const uint32_t folded = length / 2 / 16 * 16;

    uint32_t hash = 0;
    uint32_t i = 0;
    for (; i < folded; i += 4)
        hash ^= bytes[i] | bytes[i + 1] << 8 | bytes[i + 2] << 16 | static_cast<uint32_t>(bytes[i + 3]) << 24;
    for (; i + 4 <= length; i += 4) {
        const uint32_t before = hash;
        for (uint32_t k = i; k < i + 4; ++k)
            hash = hash * 31 + bytes[k];
        hash ^= before >> 16;
    }
    if (i == length)
        return hash;
    uint32_t last = hash;
    for (; i < length; ++i)
        last = last * 31 + bytes[i];
    return last ^ hash >> 16;
}

}
