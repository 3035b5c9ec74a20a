#include "framework/core/errors/exception.h"
#include "framework/core/lasting.h"
#include "framework/core/memory/block.h"
#include "framework/core/memory/stream.h"
#include "framework/core/text/string.h"
#include "framework/core/text/string_data.h"
#include "framework/core/text/utf8.h"
#include "standins/windows/errors.h"
#include "standins/windows/text.h"
#include <algorithm>
#include <cstring>
#include <limits>

// Text in other encodings, in and out.

namespace Zalmo {

namespace {

uint64_t utf8LengthOf(const char16_t* units, uint32_t count)
{
    uint64_t length = 0;
    for (uint32_t i = 0; i < count; ++i) {
        const bool isPair = isHighSurrogate(units[i]) && i + 1 < count && isLowSurrogate(units[i + 1]);
        length += isPair ? 4 : utf8Length(units[i]);
        i += isPair;
    }
    return length;
}

// The system counts in signed numbers, and takes -1 for a terminated text.
INT systemCount(std::size_t count)
{
    if (count > std::numeric_limits<INT>::max())
        throw CSystemError(ERROR_OUTOFMEMORY);
    return static_cast<INT>(count);
}

template <class Unit> const Unit* terminate(CBlock& block)
{
    block.setSizeFill(block.size() + sizeof(Unit), 0, CBlock::Contents::Keep);
    return block.as<Unit>();
}

}

CStr::CStr(const char16_t* text)
{
    *this = text;
}

CStr::CStr(const char16_t* text, uint32_t count)
{
    assignUtf16(text, count);
}

CStr::CStr(const char16_t* text, uint32_t offset, uint32_t count)
{
    assignUtf16(text, offset, count);
}

CStr::CStr(const std::u16string& text)
{
    assignWString(text);
}

CStr& CStr::operator=(const char16_t* text)
{
    return assignUtf16(text, text ? static_cast<uint32_t>(std::char_traits<char16_t>::length(text)) : 0);
}

CStr& CStr::assignUtf16(const char16_t* text, uint32_t count)
{
    if (!text)
        count = 0;
    if (char* bytes = prepareBytes(utf8LengthOf(text, count))) {
        utf16ToUtf8(text, bytes, count);
        m_data->characters = count;
    }
    return *this;
}

CStr& CStr::assignUtf16(const char16_t* text, uint32_t offset, uint32_t count)
{
    return assignUtf16(text ? text + offset : nullptr, count);
}

CStr& CStr::assignUtf16(const CBlock& units, uint32_t offset, uint32_t count)
{
    const std::size_t available = units.size() / sizeof(char16_t);
    const std::size_t start = std::min<std::size_t>(offset, available);
    return assignUtf16(
        units.as<char16_t>() + start, static_cast<uint32_t>(std::min<std::size_t>(count, available - start)));
}

CStr& CStr::assignWString(const std::u16string& text)
{
    return assignUtf16(text.data(), static_cast<uint32_t>(text.size()));
}

CStr& CStr::assignUtf32(const char32_t* text, uint32_t offset, uint32_t count)
{
    if (!text)
        return *this = CStr();
    uint64_t length = 0;
    for (uint32_t i = 0; i < count; ++i)
        length += utf8Length(text[offset + i]);
    if (char* bytes = prepareBytes(length)) {
        utf32ToUtf8(text + offset, bytes, count);
        m_data->characters = count;
    }
    return *this;
}

CStr& CStr::assignMultiByte(const char* text, uint32_t codePage)
{
    return assignMultiByte(text, 0, text ? static_cast<uint32_t>(std::strlen(text)) : 0, codePage);
}

CStr& CStr::assignMultiByte(const char* text, uint32_t offset, uint32_t length, uint32_t codePage)
{
    if (!text || length == 0)
        return *this = CStr();
    CMemoryBlock units((std::size_t { length } * 2 + 128) * sizeof(char16_t));
    const INT count = MultiByteToWideChar(codePage, 0, text + offset, systemCount(length),
        units.as<char16_t>(), systemCount(units.size() / sizeof(char16_t)));
    return assignUtf16(units.as<char16_t>(), static_cast<uint32_t>(std::max(count, 0)));
}

CStr& CStr::assignMultiByte(const CBlock& text, uint32_t offset, uint32_t length, uint32_t codePage)
{
    const std::size_t start = std::min<std::size_t>(offset, text.size());
    const std::size_t available = std::min<std::size_t>(length, text.size() - start);
    return assignMultiByte(text.as<char>() + start, 0, static_cast<uint32_t>(available), codePage);
}

CStr& CStr::assignStdString(const std::string& text, uint32_t codePage)
{
    return assignMultiByte(text.data(), 0, static_cast<uint32_t>(text.size()), codePage);
}

CStr& CStr::assignPascal(const uint8_t* text, uint32_t codePage)
{
    return assignMultiByte(reinterpret_cast<const char*>(text), 1, text ? text[0] : 0, codePage);
}

const char* CStr::utf8() const
{
    return toUtf8(lasting<[] { return CObjectBlock(4, 256); }>());
}

const char16_t* CStr::utf16() const
{
    return toUtf16Z(lasting<[] { return CObjectBlock(8, 512); }>());
}

const char32_t* CStr::utf32() const
{
    return toUtf32Z(lasting<[] { return CObjectBlock(16, 1024); }>());
}

const char* CStr::multiByte(uint32_t codePage) const
{
    return toMultiByte(lasting<[] { return CObjectBlock(4, 256); }>(), codePage);
}

const char* CStr::toUtf8(CBlock& block) const
{
    toUtf8Bytes(block);
    return terminate<char>(block);
}

const char16_t* CStr::toUtf16Z(CBlock& block) const
{
    toUtf16(block);
    return terminate<char16_t>(block);
}

const char32_t* CStr::toUtf32Z(CBlock& block) const
{
    toUtf32(block);
    return terminate<char32_t>(block);
}

const char* CStr::toMultiByte(CBlock& block, uint32_t codePage) const
{
    toMultiByteBytes(block, codePage);
    return terminate<char>(block);
}

uint32_t CStr::toUtf8Bytes(CBlock& block) const
{
    block.setData(view().data(), 0, byteLength());
    return byteLength();
}

uint32_t CStr::toUtf16(CBlock& block) const
{
    const auto beyond16Bits = std::ranges::count_if(view(), [](uint8_t byte) { return byte >= 0xF0; });
    block.setSize(
        (length() + static_cast<std::size_t>(beyond16Bits)) * sizeof(char16_t), CBlock::Contents::Drop);
    const uint32_t count = utf8ToUtf16(view().data(), block.as<char16_t>(), length());
    block.setSize(count * sizeof(char16_t));
    return count;
}

uint32_t CStr::toUtf32(CBlock& block) const
{
    block.setSize(std::size_t { length() } * sizeof(char32_t), CBlock::Contents::Drop);
    utf8ToUtf32(view().data(), block.as<char32_t>(), length());
    return length();
}

uint32_t CStr::toMultiByteBytes(CBlock& block, uint32_t codePage) const
{
    CMemoryBlock units;
    const INT count = systemCount(toUtf16(units));
    block.setSize(count ? std::size_t { length() } * 4 + 256 : 0, CBlock::Contents::Drop);
    const INT written = count ? WideCharToMultiByte(codePage, 0, units.as<char16_t>(), count,
                            block.as<char>(), systemCount(block.size()), nullptr, nullptr)
                              : 0;
    block.setSize(static_cast<std::size_t>(std::max(written, 0)));
    return static_cast<uint32_t>(block.size());
}

uint32_t CStr::toWString(std::u16string& text) const
{
    text.resize(std::size_t { length() } * 2);
    text.resize(utf8ToUtf16(view().data(), text.data(), length()));
    return static_cast<uint32_t>(text.size());
}

std::u16string CStr::wstring() const
{
    std::u16string text;
    toWString(text);
    return text;
}

uint32_t CStr::toMultiByte(std::string& text, uint32_t codePage) const
{
    CMemoryBlock bytes;
    const uint32_t length = toMultiByteBytes(bytes, codePage);
    text.assign(length ? bytes.as<char>() : "", length);
    return length;
}

std::string CStr::toStdString(uint32_t codePage) const
{
    std::string text;
    toMultiByte(text, codePage);
    return text;
}

bool CStr::toPascal(uint8_t* buffer, uint32_t maximum, uint32_t codePage) const
{
    CMemoryBlock bytes;
    const uint32_t length = toMultiByteBytes(bytes, codePage);
    uint32_t written = std::min({ length, maximum, 255u });
    while (written < length && written > 0 && utf8SequenceLength(bytes.as<char>() + written) == 0)
        --written;
    buffer[0] = static_cast<uint8_t>(written);
    moveBytes(bytes.data(), buffer + 1, written);
    return written == length;
}

void CStr::writeTo(CStream& stream) const
{
    stream.writeU32Value(byteLength());
    if (isEmpty())
        return;
    stream.writeU32Value(length());
    stream.write(view().data(), byteLength());
}

void CStr::readFrom(CStream& stream)
{
    clear();
    const uint32_t byteLength = stream.readU32Value();
    if (byteLength == 0)
        return;
    // The characters are counted anew, since a damaged count would lead behind the text.
    stream.readU32Value();
    CMemoryBlock bytes(byteLength);
    stream.read(bytes.data(), byteLength);
    assignUtf8(bytes, 0, byteLength);
}

}
