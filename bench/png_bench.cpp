/*
 * Decodes the same generated PNG files with CPNGDecoder and with libpng's simplified interface, if
 * libpng's header is found. makeFile draws and encodes a picture in memory before the timed loop,
 * and gives the same bytes for the same picture. The benchmark argument is an index into
 * kPictures, whose name becomes the label.
 */
#if __has_include(<png.h>)

#include "framework/core/memory/block.h"
#include "framework/core/memory/block_container.h"
#include "framework/drawing/png_decoder.h"
#include "framework/pixmaps/memory_pixmap.h"
#include <benchmark/benchmark.h>
#include <cmath>
#include <png.h>

// PNG files into pixels, by the framework and by libpng.

namespace {

using Bytes = std::vector<uint8_t>;

struct Picture
{
    const char* name;
    uint32_t size;
    uint32_t format;
};

constexpr Picture kPictures[] = {
    { "icon", 32, PNG_FORMAT_RGBA },
    { "photo RGB", 1024, PNG_FORMAT_RGB },
    { "photo RGBA", 1024, PNG_FORMAT_RGBA },
    { "photo grey", 1024, PNG_FORMAT_GRAY },
};

// Soft shapes with a little noise, as in a photograph.
Bytes makeFile(const Picture& picture)
{
    png_image image {};
    image.version = PNG_IMAGE_VERSION;
    image.width = image.height = picture.size;
    image.format = picture.format;
    Bytes pixels(PNG_IMAGE_SIZE(image));
    const uint32_t channels = PNG_IMAGE_SAMPLE_CHANNELS(picture.format);
    uint32_t noise = 1;
    for (std::size_t i = 0; i < pixels.size(); ++i) {
        // Dividing by the channel count first gives the pixel's index; remainder and quotient by
        // the size are then its column and row.
        const double x = static_cast<double>(i / channels % picture.size);
        const double y = static_cast<double>(i / channels / picture.size);
        noise = noise * 1664525 + 1013904223;
        // Stays between 128 - 120 = 8 and 128 + 120 + 3 = 251, so the cast never wraps. The top
        // two noise bits add 0 to 3, and i % channels shifts the wave for each channel.
        pixels[i] = static_cast<uint8_t>(
            128 + 60 * std::sin(x / 97 + i % channels) + 60 * std::cos(y / 61) + (noise >> 30));
    }
    // The first call has no buffer and only finds the size; the second one writes the file.
    png_alloc_size_t size = 0;
    png_image_write_to_memory(&image, nullptr, &size, 0, pixels.data(), 0, nullptr);
    Bytes file(size);
    png_image_write_to_memory(&image, file.data(), &size, 0, pixels.data(), 0, nullptr);
    return file;
}

void decodePNG(benchmark::State& state)
{
    const Picture& picture = kPictures[state.range(0)];
    const Bytes file = makeFile(picture);
    Zalmo::CMemoryBlock block;
    block.setData(file.data(), 0, file.size());
    for (auto _ : state) {
        Zalmo::CBlockContainer container(&block);
        benchmark::DoNotOptimize(Zalmo::CPNGDecoder().decode(container));
    }
    state.SetLabel(picture.name);
}
// DenseRange includes its upper end, hence the minus one.
BENCHMARK(decodePNG)->DenseRange(0, std::size(kPictures) - 1);

void decodePNGWithLibpng(benchmark::State& state)
{
    const Picture& picture = kPictures[state.range(0)];
    const Bytes file = makeFile(picture);
    for (auto _ : state) {
        png_image image {};
        image.version = PNG_IMAGE_VERSION;
        png_image_begin_read_from_memory(&image, file.data(), file.size());
        // Must come after the header is read, which sets the format to the file's own, and before
        // PNG_IMAGE_SIZE, which depends on it.
        image.format = picture.format;
        Bytes pixels(PNG_IMAGE_SIZE(image));
        png_image_finish_read(&image, nullptr, pixels.data(), 0, nullptr);
        benchmark::DoNotOptimize(pixels);
    }
    state.SetLabel(picture.name);
}
BENCHMARK(decodePNGWithLibpng)->DenseRange(0, std::size(kPictures) - 1);

}

#endif
