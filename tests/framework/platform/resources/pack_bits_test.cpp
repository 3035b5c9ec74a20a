/*
 * Checks a run-length coder in both directions. Bytes are packed, compared with runs written out
 * by hand and unpacked again, which must use up the runs. Other tests end the input or the output
 * inside a run, or damage the runs.
 */
#include "framework/platform/resources/pack_bits.h"

#include "framework/core/errors/exception.h"
#include "tests/framework/platform/damaged_samples.h"
#include <gmock/gmock.h>
#include <numeric>

namespace Zalmo {
namespace {

using Bytes = std::vector<uint8_t>;

Bytes packed(const Bytes& bytes)
{
    // Bytes without repeats grow by one count per 128 begun, so 130 of them need 130 + 257 / 128 =
    // 132.
    Bytes out(bytes.size() + (bytes.size() + 127) / 128);
    out.resize(packBitsEncode(bytes.data(), out.data(), static_cast<uint32_t>(bytes.size())));
    return out;
}

// What the decoder writes for `size` bytes and the number of bytes that it has used.
std::pair<Bytes, uint32_t> unpacked(const Bytes& bytes, uint32_t size)
{
    Bytes out(size);
    const uint32_t used = packBitsDecode(bytes.data(), static_cast<uint32_t>(bytes.size()), out.data(), size);
    return { out, used };
}

Bytes numbers(std::size_t count)
{
    Bytes bytes(count);
    std::iota(bytes.begin(), bytes.end(), 0);
    return bytes;
}

Bytes joined(Bytes first, const Bytes& second)
{
    first.insert(first.end(), second.begin(), second.end());
    return first;
}

TEST(PackBits, WritesRuns)
{
    // A count up to 0x7F announces one more single byte than it says; from 0x81 on, the next byte
    // is repeated 257 minus the count times, so 0xFE means three. A pair in the middle of single
    // bytes stays with them.
    const struct
    {
        Bytes bytes;
        Bytes runs;
    } cases[] = {
        { {}, {} },
        { { 7 }, { 0, 7 } },
        { { 0, 0, 0 }, { 0xFE, 0 } },
        { { 1, 2 }, { 1, 1, 2 } },
        { { 1, 1 }, { 0xFF, 1 } },
        { { 1, 1, 2, 2, 2 }, { 0xFF, 1, 0xFE, 2 } },
        { { 1, 2, 2, 3, 3, 3 }, { 2, 1, 2, 2, 0xFE, 3 } },
        { Bytes(128, 9), { 0x81, 9 } },
        { Bytes(130, 9), { 0x81, 9, 0xFF, 9 } },
        { Bytes(131, 9), { 0x81, 9, 0xFE, 9 } },
        { numbers(130), joined(joined({ 0x7F }, numbers(128)), { 1, 128, 129 }) },
    };
    for (const auto& [bytes, runs] : cases) {
        EXPECT_EQ(packed(bytes), runs);
        EXPECT_EQ(unpacked(runs, static_cast<uint32_t>(bytes.size())),
            std::pair(bytes, static_cast<uint32_t>(runs.size())));
    }
}

TEST(PackBits, StopsWhereTheBytesEnd)
{
    // 0x80 is skipped. A run longer than the room left is cut but counts as used in full: the last
    // of these writes two bytes and uses five.
    EXPECT_EQ(unpacked({ 0x80, 0x80, 0, 5, 9, 9 }, 1), std::pair(Bytes { 5 }, 4u));
    EXPECT_EQ(unpacked({ 0x81, 5, 9 }, 3), std::pair(Bytes { 5, 5, 5 }, 2u));
    EXPECT_EQ(unpacked({ 3, 1, 2, 3, 4, 9 }, 2), std::pair(Bytes { 1, 2 }, 5u));
    for (const Bytes& cut : { Bytes {}, Bytes { 0x80 }, Bytes { 0xFE }, Bytes { 2, 1, 2 }, Bytes { 0, 1 } })
        EXPECT_THROW(unpacked(cut, 3), CError);
}

TEST(PackBits, TakesDamagedRuns)
{
    Bytes picture(2000);
    for (std::size_t i = 0; i < picture.size(); ++i)
        picture[i] = static_cast<uint8_t>(i / 50 % 3 ? i / 50 : i * i);
    EXPECT_EQ(unpacked(packed(picture), 2000).first, picture);

    tryDamaged({ packed(picture) }, [](const Bytes& runs) {
        // Damaged runs may either raise CError or give 2000 bytes that survive another round.
        try {
            const Bytes bytes = unpacked(runs, 2000).first;
            EXPECT_EQ(unpacked(packed(bytes), 2000).first, bytes);
        } catch (const CError&) {
        }
    });
}

}
}
