#include "framework/platform/resources/pack_bits.h"

#include "framework/core/memory/container.h"
#include <algorithm>

namespace Zalmo {

namespace {

constexpr std::ptrdiff_t kLongestRun = 128;
constexpr std::ptrdiff_t kShortestRepeat = 3;
constexpr uint8_t kNothing = 128;

uint8_t* writeRepeat(uint8_t* out, std::ptrdiff_t length, uint8_t byte)
{
    *out++ = static_cast<uint8_t>(257 - length);
    *out++ = byte;
    return out;
}

uint8_t* writeLiterals(uint8_t* out, const uint8_t* first, const uint8_t* last)
{
    if (first == last)
        return out;
    if (last - first == 2 && first[0] == first[1])
        return writeRepeat(out, 2, *first);
    *out++ = static_cast<uint8_t>(last - first - 1);
    return std::copy(first, last, out);
}

}

uint32_t packBitsEncode(const uint8_t* source, uint8_t* destination, uint32_t size)
{
    const uint8_t* const end = source + size;
    const uint8_t* literals = source;
    uint8_t* out = destination;
    for (const uint8_t* run = source; run != end;) {
        const uint8_t* next = std::find_if(run, run + std::min(end - run, kLongestRun),
            [first = *run](uint8_t byte) { return byte != first; });
        if (next - run >= kShortestRepeat) {
            out = writeLiterals(out, literals, run);
            out = writeRepeat(out, next - run, *run);
            literals = next;
        } else if (next - literals >= kLongestRun) {
            out = writeLiterals(out, literals, literals + kLongestRun);
            literals += kLongestRun;
        }
        run = next;
    }
    return static_cast<uint32_t>(writeLiterals(out, literals, end) - destination);
}

uint32_t packBitsDecode(
    const uint8_t* source, uint32_t sourceSize, uint8_t* destination, uint32_t destinationSize)
{
    const uint8_t* const end = source + sourceSize;
    const uint8_t* in = source;
    while (destinationSize > 0) {
        if (in == end)
            throwEndOfData();
        const uint8_t count = *in++;
        if (count == kNothing)
            continue;
        const bool isRepeat = count > kNothing;
        const uint32_t length = isRepeat ? 257u - count : count + 1u;
        const uint32_t stored = isRepeat ? 1 : length;
        if (stored > end - in)
            throwEndOfData();
        const uint32_t wanted = std::min(length, destinationSize);
        if (isRepeat)
            std::fill_n(destination, wanted, *in);
        else
            std::copy_n(in, wanted, destination);
        in += stored;
        destination += wanted;
        destinationSize -= wanted;
    }
    return static_cast<uint32_t>(in - source);
}

}
