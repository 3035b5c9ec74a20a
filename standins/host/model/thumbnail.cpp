/*
 * Writes a small PNG file in memory: the signature, then the chunks for header, comment, pixels
 * and end. Each chunk frames its data with a length and a check sum, and zlib packs the pixels.
 */
#include "standins/host/model/thumbnail.h"

#include <algorithm>
#include <vector>
#include <zlib.h>

namespace host {

namespace {

using namespace std::string_view_literals;

// The highest byte comes first, as PNG wants it: 258 becomes 0, 0, 1, 2.
std::string bigEndian(uint32_t number)
{
    std::string bytes;
    for (const int shift : { 24, 16, 8, 0 })
        bytes += static_cast<char>(number >> shift);
    return bytes;
}

// The name counts for the check sum, but not for the length.
std::string chunk(std::string_view name, std::string_view data)
{
    const std::string body = std::string(name) + std::string(data);
    const uint32_t sum =
        crc32(0, reinterpret_cast<const Bytef*>(body.data()), static_cast<uInt>(body.size()));
    return bigEndian(static_cast<uint32_t>(data.size())) + body + bigEndian(sum);
}

std::string packedRows(uint32_t side)
{
    constexpr Bytef kGrey = 0xC0;
    // Each row begins with its filter, which is none.
    std::vector<Bytef> row(side + 1, kGrey);
    row[0] = 0;
    std::vector<Bytef> rows;
    for (uint32_t i = 0; i < side; ++i)
        rows.insert(rows.end(), row.begin(), row.end());
    // This is the upper limit for the packed size; compress replaces it with the real one, to
    // which the string is then cut.
    uLongf size = compressBound(rows.size());
    std::string packed(size, '\0');
    compress(reinterpret_cast<Bytef*>(packed.data()), &size, rows.data(), rows.size());
    packed.resize(size);
    return packed;
}

}

std::string makeThumbnail(int32_t side, std::string_view text)
{
    const uint32_t length = std::clamp(side, 1, 1024);
    // 8 bits of grey, and nothing special.
    const std::string header = bigEndian(length) + bigEndian(length) + std::string("\x08\0\0\0\0"sv);
    // The signature takes 8 bytes, the header chunk 25, the length and name of this chunk 8 and
    // the start of the comment 12. Their sum is kTextInThumbnail, so changing what precedes the
    // text means changing that too.
    const std::string comment = std::string("Comment\0\0\0\0\0"sv) + std::string(text);
    return std::string("\x89PNG\r\n\x1A\n") + chunk("IHDR", header) + chunk("iTXt", comment)
        + chunk("IDAT", packedRows(length)) + chunk("IEND", {});
}

}
