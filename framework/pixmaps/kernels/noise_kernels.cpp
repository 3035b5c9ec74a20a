/*
 * Adds noise to samples, replaces pixels at random or fills planes with random bytes. Each kernel
 * wraps the caller's seed in a RandomNumbers object, draws from it in a fixed backward order and
 * writes the seed back when that object goes out of scope. Changing the order of the loops or the
 * number of draws would change the image that a seed gives.
 */
#include "framework/pixmaps/kernels/noise_kernels.h"

namespace Zalmo {

uint32_t gRandomSeed = 1;

namespace {

// Works on a copy of the seed, which stays in a register, and puts it back at the end.
class RandomNumbers
{
public:
    explicit RandomNumbers(uint32_t& seed)
        : m_seed(seed)
        , m_state(seed)
    {
    }
    // A copy would write its own state to the same seed when destroyed and could undo the progress
    // of the other.
    RandomNumbers(const RandomNumbers&) = delete;
    RandomNumbers& operator=(const RandomNumbers&) = delete;
    ~RandomNumbers() { m_seed = m_state; }

    // From 0 to 32767.
    int32_t next() { return static_cast<int32_t>(step() >> 16 & 0x7FFF); }
    // Takes bits 23 to 30. The high bits are used because the low ones of such a generator repeat
    // quickly; the lowest just alternates.
    uint8_t nextByte() { return static_cast<uint8_t>(step() >> 23); }

private:
    // Unsigned on purpose: the product has to wrap at 32 bits.
    uint32_t step() { return m_state = m_state * 1103515245 + 12345; }

    uint32_t& m_seed;
    uint32_t m_state;
};

// Calls `work(y, x)` from the last pixel to the first.
template <class Work> void forEachPixelBackward(const CPixBuffer& view, Work work)
{
    // Compares before it decrements, so row 0 is visited and an empty view does nothing.
    for (int32_t y = view.getHeight(); y-- > 0;)
        for (int32_t x = view.getWidth(); x-- > 0;)
            work(y, x);
}

uint8_t noisy(uint8_t sample, uint32_t amount, RandomNumbers& numbers)
{
    // The sum of twelve is close to a normal distribution.
    constexpr int32_t kDraws = 12;
    // Twelve times the middle of a draw, 12 * 16383.5, so the sum is centred on 0.
    constexpr int32_t kMean = 196602;
    int32_t sum = -kMean;
    for (int32_t i = 0; i < kDraws; ++i)
        sum += numbers.next();
    // The sum has a standard deviation of about 32767, and dividing by that leaves the amount. A
    // sum of 65534 with amount 10 adds 20. The product fits 32 bits for amounts up to 10923; the
    // cast restores its sign.
    const auto noise = static_cast<int32_t>(static_cast<uint32_t>(sum) * amount) / 32767;
    return static_cast<uint8_t>(std::clamp(int64_t { sample } + noise, int64_t { 0 }, int64_t { 255 }));
}

}

void addGaussianNoise8(
    const CPixBuffer& destination, const CPixBuffer& source, uint32_t amount, uint32_t& seed)
{
    RandomNumbers numbers(seed);
    for (int32_t plane = destination.getPlaneCount(); plane-- > 0;)
        forEachPixelBackward(destination, [&](int32_t y, int32_t x) {
            destination.getRow(plane, y)[x] = noisy(source.getRow(plane, y)[x], amount, numbers);
        });
}

void addGaussianNoise8(const CPixBuffer& view, uint32_t amount, uint32_t& seed)
{
    addGaussianNoise8(view, view, amount, seed);
}

template <int32_t Planes>
void Dissolve<Planes>::operator()(const CPixBuffer& destination, const CPixBuffer& source,
    const uint8_t* fill, int32_t threshold, uint32_t& seed) const
{
    RandomNumbers numbers(seed);
    forEachPixelBackward(destination, [&](int32_t y, int32_t x) {
        // One draw decides for the whole pixel, so its planes stay together. A threshold of 0
        // fills none, 16384 about half and 32768 all.
        const bool isFilled = numbers.next() < threshold;
        for (int32_t plane = 0; plane < Planes; ++plane)
            destination.getRow(plane, y)[x] = isFilled ? fill[plane] : source.getRow(plane, y)[x];
    });
}

template struct Dissolve<1>;
template struct Dissolve<3>;

void dissolveValues8(
    const CPixBuffer& view, const uint8_t* other, const uint8_t* often, int32_t threshold, uint32_t& seed)
{
    // One number is drawn for each pixel whatever the threshold, so the seed advances by the size
    // of the view.
    RandomNumbers numbers(seed);
    forEachPixelBackward(view,
        [&](int32_t y, int32_t x) { view.getRow(0, y)[x] = numbers.next() < threshold ? *often : *other; });
}

void randomFill8(const CPixBuffer& view, uint32_t& seed)
{
    RandomNumbers numbers(seed);
    for (int32_t plane = view.getPlaneCount(); plane-- > 0;)
        forEachPixelBackward(
            view, [&](int32_t y, int32_t x) { view.getRow(plane, y)[x] = numbers.nextByte(); });
}

}
