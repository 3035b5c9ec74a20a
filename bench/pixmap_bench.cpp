/*
 * Times scaling, pixel kernels and the joining of planes on square images full of repeatable
 * noise, and does the scaling and a like join with pixman where its header is found. Each
 * benchmark makes its images first and hands only the pixel work to measure, so allocation and
 * noise stay out of the timed loop. Both scaling benchmarks take their sizes and channel counts
 * from scalingArguments, so their rows can be compared one by one.
 */
#include "framework/pixmaps/blend_table.h"
#include "framework/pixmaps/display_conversion.h"
#include "framework/pixmaps/kernels/blend_kernels.h"
#include "framework/pixmaps/kernels/color_kernels.h"
#include "framework/pixmaps/kernels/noise_kernels.h"
#include "framework/pixmaps/kernels/relief_kernels.h"
#include "framework/pixmaps/kernels/window_kernels.h"
#include "framework/pixmaps/memory_pixmap.h"
#include "framework/pixmaps/pixmap_scaler.h"
#include <benchmark/benchmark.h>

// Pixmaps scaled and made ready for the screen, by the framework and by pixman.

namespace {

using Zalmo::CMemoryPixmap;

// Side lengths, from and to. The first two pairs enlarge, by 1.5 and 2; the last two reduce, to
// 0.7 and to an eighth.
constexpr std::pair<int, int> kScalings[] = { { 32, 48 }, { 500, 1000 }, { 1000, 700 }, { 2000, 250 } };
constexpr int kConvertedSize = 512;

// A linear congruential generator that starts from 1 on each call, so equal counts get equal bytes
// in every run.
void addNoise(void* memory, std::size_t count)
{
    uint32_t noise = 1;
    for (std::size_t i = 0; i < count; ++i) {
        noise = noise * 1664525 + 1013904223;
        // The top byte is taken because the low bits of such a generator repeat quickly: the
        // lowest one just alternates. The first byte comes out as 60.
        static_cast<uint8_t*>(memory)[i] = static_cast<uint8_t>(noise >> 24);
    }
}

CMemoryPixmap noisePixmap(int32_t size, int32_t planeCount)
{
    CMemoryPixmap pixmap(8, size, size, planeCount);
    addNoise(pixmap.getBaseAddress(), pixmap.getStorageSize());
    return pixmap;
}

// Runs the work again and again, and counts the pixels that it makes each time.
template <class Work> void measure(benchmark::State& state, int64_t size, Work work)
{
    for (auto _ : state) {
        work();
        // Makes the compiler treat the pixels as read, so that it cannot drop work whose result
        // nobody uses.
        benchmark::ClobberMemory();
    }
    // Counts the pixels written, not those read: 2000 to 250 counts 62,500 for each pass.
    state.SetItemsProcessed(state.iterations() * size * size);
}

void scalingArguments(benchmark::internal::Benchmark* benchmark)
{
    // Four scalings times two channel counts make eight runs. The order here is the one in which
    // state.range(0), (1) and (2) are read.
    for (const auto& [from, to] : kScalings)
        for (int channels : { 1, 4 })
            benchmark->Args({ from, to, channels });
    benchmark->ArgNames({ "from", "to", "channels" })->Unit(benchmark::kMicrosecond);
}

void scalePixels(benchmark::State& state)
{
    CMemoryPixmap source = noisePixmap(state.range(0), state.range(2));
    CMemoryPixmap destination(8, state.range(1), state.range(1), state.range(2));
    measure(state, state.range(1), [&] { Zalmo::scalePixmap(destination, source); });
}
BENCHMARK(scalePixels)->Apply(scalingArguments);

// The kernels, each over an image of three planes.
using Zalmo::CPixBuffer;
// Holds 81 pixels, whose middle one in order is the 41st, the rank that the "median" entry passes.
constexpr Zalmo::PixelWindow kWindow { 9, 9 };
// One signature for all entries lets a single loop register them; those that need no mask ignore
// it.
constexpr struct
{
    const char* name;
    void (*run)(const CPixBuffer& destination, const CPixBuffer& source, const CPixBuffer& mask);
} kKernels[] = {
    { "maskBlendRGB8",
        [](auto& to, auto& from, auto& mask) {
            Zalmo::maskBlendRGB8(to, from, mask, Zalmo::CBlendTable::instance()->data());
        } },
    { "addClamp8", [](auto& to, auto& from, auto&) { Zalmo::addClamp8(to, from); } },
    { "addGaussianNoise8", [](auto& to, auto& from, auto&) { Zalmo::addGaussianNoise8(to, from, 10); } },
    { "rgbToHsb8", [](auto& to, auto& from, auto&) { Zalmo::rgbToHsb8(to, from); } },
    { "embossDirectional8",
        [](auto& to, auto& from, auto&) {
            // Static, so that the timed call does not fill the array each time.
            static const int32_t table[766] = {};
            Zalmo::embossDirectional8(to, from, table, 4);
        } },
    { "boxMean8",
        [](auto& to, auto& from, auto&) { Zalmo::boxMean8(to, from, kWindow, Zalmo::Rounding::Nearest); } },
    { "localMax8", [](auto& to, auto& from, auto&) { Zalmo::localMax8(to, from, kWindow); } },
    { "localMode8", [](auto& to, auto& from, auto&) { Zalmo::localMode8(to, from, kWindow); } },
    { "median", [](auto& to, auto& from, auto&) { Zalmo::localRank8(to, from, kWindow, 41); } },
};

// Registering is a side effect of this initializer, so it happens during static initialisation.
const bool areKernelsRegistered = [] {
    for (const auto& [name, run] : kKernels)
        benchmark::RegisterBenchmark(name, [run](benchmark::State& state) {
            // A window 9 wide, moved over 512 places, covers 512 + 9 - 1 = 520 source pixels,
            // hence 8 more than the destination has.
            constexpr int kMargin = 8;
            CMemoryPixmap source = noisePixmap(kConvertedSize + kMargin, 3);
            CMemoryPixmap destination(8, kConvertedSize, kConvertedSize, 3);
            // The source serves as its own mask, and the locking is part of the measured time.
            measure(state, kConvertedSize, [&] { run(destination.lock(), source.lock(), source.lock()); });
        })->Unit(benchmark::kMicrosecond);
    return true;
}();

// Four planes into pixels that are multiplied by their alpha.
void joinPlanes(benchmark::State& state)
{
    CMemoryPixmap source = noisePixmap(kConvertedSize, 4);
    // A single plane of 32 bits, as each pixel holds its four channels side by side.
    CMemoryPixmap destination(32, kConvertedSize, kConvertedSize, 1);
    measure(state, kConvertedSize, [&] {
        Zalmo::convertRGBAToPremultipliedBGRA32(
            source, destination, source.getBounds(), destination.getBounds());
    });
}
BENCHMARK(joinPlanes)->Unit(benchmark::kMicrosecond);

}

#if __has_include(<pixman.h>)
#include <pixman.h>

namespace {

// Owns one reference to a pixman image. Copying is deleted because two owners would release the
// same reference twice.
class PixmanImage
{
public:
    PixmanImage(pixman_format_code_t format, int size)
        : m_image(pixman_image_create_bits(format, size, size, nullptr, 0))
    {
        // The stride is in bytes and includes row padding: an a8 image 250 wide has rows of 252
        // bytes, so 63,000 are filled.
        addNoise(pixman_image_get_data(m_image),
            static_cast<std::size_t>(pixman_image_get_stride(m_image)) * size);
    }
    PixmanImage(const PixmanImage&) = delete;
    ~PixmanImage() { pixman_image_unref(m_image); }
    operator pixman_image_t*() const { return m_image; }

private:
    pixman_image_t* m_image;
};

void scalePixelsWithPixman(benchmark::State& state)
{
    const pixman_format_code_t format = state.range(2) == 1 ? PIXMAN_a8 : PIXMAN_a8r8g8b8;
    const PixmanImage source(format, state.range(0));
    const PixmanImage destination(format, state.range(1));
    const int size = state.range(1);
    // Source over destination, since pixman's transform leads from destination to source
    // coordinates: 2000 to 250 gives 8, 500 to 1000 gives 0.5.
    const pixman_fixed_t ratio = pixman_double_to_fixed(static_cast<double>(state.range(0)) / size);
    pixman_transform_t transform;
    pixman_transform_init_scale(&transform, ratio, ratio);
    pixman_image_set_transform(source, &transform);
    pixman_image_set_filter(source, PIXMAN_FILTER_BILINEAR, nullptr, 0);
    // When reducing, bilinear filtering would read four neighbours and skip the pixels between, so
    // a box filter averages them instead.
    if (ratio > pixman_fixed_1) {
        int count = 0;
        pixman_fixed_t* averages = pixman_filter_create_separable_convolution(&count, ratio, ratio,
            PIXMAN_KERNEL_IMPULSE, PIXMAN_KERNEL_IMPULSE, PIXMAN_KERNEL_BOX, PIXMAN_KERNEL_BOX, 4, 4);
        pixman_image_set_filter(source, PIXMAN_FILTER_SEPARABLE_CONVOLUTION, averages, count);
        // pixman has copied the filter values by now, and the array belongs to the caller.
        free(averages);
    }
    measure(state, size, [&] {
        pixman_image_composite32(PIXMAN_OP_SRC, source, nullptr, destination, 0, 0, 0, 0, 0, 0, size, size);
    });
}
BENCHMARK(scalePixelsWithPixman)->Apply(scalingArguments);

// Colours and a separate alpha into the same pixels.
void joinPlanesWithPixman(benchmark::State& state)
{
    const PixmanImage colors(PIXMAN_x8r8g8b8, kConvertedSize);
    const PixmanImage alpha(PIXMAN_a8, kConvertedSize);
    const PixmanImage destination(PIXMAN_a8r8g8b8, kConvertedSize);
    // With the alpha image as mask, pixman multiplies the colours by it, which gives premultiplied
    // pixels.
    measure(state, kConvertedSize, [&] {
        pixman_image_composite32(
            PIXMAN_OP_SRC, colors, alpha, destination, 0, 0, 0, 0, 0, 0, kConvertedSize, kConvertedSize);
    });
}
BENCHMARK(joinPlanesWithPixman)->Unit(benchmark::kMicrosecond);

}
#endif
