/*
 * Computes the MD5 digest of data held whole in memory. md5Of gives the full blocks to addBlock
 * straight from the input, then a padded copy of the rest, and each block is folded into the
 * four-word state that becomes the digest.
 */
#include "standins/windows/kernel/md5.h"

#include <bit>
#include <cmath>
#include <cstring>
#include <string>
#include <utility>

namespace {

using State = std::array<uint32_t, 4>;
constexpr std::size_t kBlockSize = 64;

const std::array<uint32_t, 64>& sines()
{
    static const auto table = [] {
        std::array<uint32_t, 64> values;
        for (std::size_t i = 0; i < values.size(); ++i)
            values[i] = static_cast<uint32_t>(std::floor(std::fabs(std::sin(i + 1.0)) * 4294967296.0));
        return values;
    }();
    return table;
}

void addBlock(State& state, const char* block)
{
    constexpr uint8_t kTurns[4][4] = { { 7, 12, 17, 22 }, { 5, 9, 14, 20 }, { 4, 11, 16, 23 },
        { 6, 10, 15, 21 } };

    uint32_t words[16];
    std::memcpy(words, block, kBlockSize);
    auto [a, b, c, d] = state;
    for (uint32_t step = 0; step < 64; ++step) {
        const uint32_t round = step / 16;
        const uint32_t mixed[] = { (b & c) | (~b & d), (d & b) | (~d & c), b ^ c ^ d, c ^ (b | ~d) };
        // Picks the input word for each round. Step 17 lies in round 1: 5 * 17 + 1 = 86, and 86 %
        // 16 = 6.
        const uint32_t word[] = { step, 5 * step + 1, 3 * step + 5, 7 * step };
        const uint32_t sum = a + mixed[round] + sines()[step] + words[word[round] % 16];
        // The innermost exchange runs first: b takes the new value, and the old b, c and d move on
        // to c, d and a.
        a = std::exchange(d, std::exchange(c, std::exchange(b, b + std::rotl(sum, kTurns[round][step % 4]))));
    }
    state = { state[0] + a, state[1] + b, state[2] + c, state[3] + d };
}

}

std::array<uint8_t, 16> md5Of(std::string_view data)
{
    static_assert(std::endian::native == std::endian::little);

    State state = { 0x67452301, 0xefcdab89, 0x98badcfe, 0x10325476 };
    const std::size_t whole = data.size() / kBlockSize * kBlockSize;
    for (std::size_t i = 0; i < whole; i += kBlockSize)
        addBlock(state, data.data() + i);

    // The rest, a bit, and the length in bits at the end of a block.
    std::string end(data.substr(whole));
    end += '\x80';
    // The length needs 8 bytes. A rest of 55 bytes is 56 with the bit and fits one block; 56
    // becomes 57 and takes two. The gap is filled with zeros.
    end.resize(end.size() <= kBlockSize - 8 ? kBlockSize : 2 * kBlockSize);
    const uint64_t bits = uint64_t { data.size() } * 8;
    std::memcpy(end.data() + end.size() - 8, &bits, 8);
    for (std::size_t i = 0; i < end.size(); i += kBlockSize)
        addBlock(state, end.data() + i);
    return std::bit_cast<std::array<uint8_t, 16>>(state);
}
