#pragma once

#include <chrono>
#include <cstdint>
#include <random>
#include <vector>

namespace Zalmo {

// Calls the test for a second with samples that have been cut short or have wrong bytes and numbers in them,
// always the same ones in the same order. The sanitizers judge what happens.
template <class Test> void tryDamaged(const std::vector<std::vector<uint8_t>>& samples, Test test)
{
    constexpr uint32_t kNumbers[] = { 0, 1, 0x7F, 0x80, 0xFF, 0x7FFFFFFF, 0x80000000, 0xFFFFFFFF };
    std::minstd_rand random(1);
    const auto below = [&](std::size_t limit) { return limit ? random() % limit : 0; };
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(1);
    while (std::chrono::steady_clock::now() < end) {
        std::vector<uint8_t> bytes = samples[below(samples.size())];
        for (std::size_t changes = below(4) + 1; changes > 0 && !bytes.empty(); --changes) {
            const std::size_t place = below(bytes.size());
            const uint32_t number = kNumbers[below(std::size(kNumbers))];
            switch (below(8)) {
            case 0:
                bytes.resize(place);
                break;
            case 1:
                // A number is stored in either order.
                for (std::size_t i = 0; i < 4 && place + i < bytes.size(); ++i)
                    bytes[place + i] = static_cast<uint8_t>(number >> 8 * (place % 2 ? i : 3 - i));
                break;
            default:
                bytes[place] = static_cast<uint8_t>(random() >> 8);
            }
        }
        bytes.shrink_to_fit();
        test(bytes);
    }
}

}
