#include "framework/drawing/png_decoder.h"

#include "framework/core/errors/exception.h"
#include "framework/core/memory/block.h"
#include "framework/core/memory/container.h"
#include "framework/drawing/png_filter.h"
#include "framework/drawing/png_format.h"
#include "framework/drawing/png_inflater.h"
#include "framework/pixmaps/memory_pixmap.h"
#include <algorithm>

namespace Zalmo {

namespace {

constexpr std::size_t kGranularity = 65536;

struct Chunk
{
    uint32_t type;
    uint32_t length;
    uint64_t end;
};

Chunk beginChunk(CContainer& file)
{
    const uint32_t length = file.readU32Value();
    const uint32_t type = file.readU32Value();
    if (length > file.getSize() - file.getPosition())
        throwEndOfData();
    return { type, length, file.getPosition() + length };
}

void endChunk(CContainer& file, const Chunk& chunk)
{
    file.setReadPosition(chunk.end);
    // The checksum.
    file.skipRead(sizeof(uint32_t));
}

CPNGFormat readHeader(CContainer& file)
{
    const Chunk chunk = beginChunk(file);
    const CPNGFormat format(file, chunk.type, chunk.length);
    endChunk(file, chunk);
    return format;
}

// Up to the end of the picture. The answer is the compressed pixels.
CMemoryBlock readChunks(CContainer& file, CPNGFormat& format)
{
    CMemoryBlock pixels(0, kGranularity);
    for (;;) {
        const Chunk chunk = beginChunk(file);
        if (chunk.type == 'IDAT') {
            const std::size_t size = pixels.size();
            pixels.setSize(size + chunk.length);
            file.read(pixels.data() + size, chunk.length);
        } else if (chunk.type == 'PLTE') {
            format.readPalette(file, chunk.length);
        } else if (chunk.type == 'tRNS') {
            format.readTransparency(file, chunk.length);
        }
        endChunk(file, chunk);
        if (chunk.type == 'IEND')
            return pixels;
    }
}

// Puts stored pixels into the planes of the picture.
class PixelWriter
{
public:
    PixelWriter(const CPNGFormat& format, CMemoryPixmap& pixmap)
        : m_format(format)
        , m_greatest((1u << format.getBitDepth()) - 1)
        , m_pixels(pixmap.lock())
    {
    }

    void writeRow(const CPNGPass& pass, uint32_t row, const uint8_t* bytes)
    {
        if (m_format.getBitDepth() == 8)
            return writeSamples(pass, row, bytes);
        unpack(bytes, pass.width * m_format.getChannels());
        writeSamples(pass, row, m_samples.data());
    }

private:
    void unpack(const uint8_t* bytes, std::size_t count)
    {
        const uint32_t depth = m_format.getBitDepth();
        m_samples.resize(count);
        for (std::size_t i = 0; i < count; ++i) {
            const std::size_t bit = i * depth;
            m_samples[i] = depth == 16 ? bytes[2 * i] << 8 | bytes[2 * i + 1]
                                       : bytes[bit / 8] >> (8 - depth - bit % 8) & m_greatest;
        }
    }

    template <class Sample> void writeSamples(const CPNGPass& pass, uint32_t row, const Sample* samples) const
    {
        for (int32_t plane = 0; plane < m_pixels.getPlaneCount(); ++plane) {
            uint8_t* out = m_pixels.getRow(plane, pass.y + row * pass.stepY) + pass.x;
            if (m_format.getColor() == CPNGFormat::Indexed)
                lookUp(m_format.getPalette()[plane], samples, out, pass);
            else if (plane < static_cast<int32_t>(m_format.getChannels()))
                copyChannel(samples + plane, out, pass);
            else
                writeAlpha(samples, out, pass);
        }
    }

    template <class Sample>
    static void lookUp(
        const CPNGFormat::Table& table, const Sample* samples, uint8_t* out, const CPNGPass& pass)
    {
        for (uint32_t x = 0; x < pass.width; ++x, out += pass.stepX)
            *out = table[samples[x]];
    }

    template <class Sample> void copyChannel(const Sample* samples, uint8_t* out, const CPNGPass& pass) const
    {
        const uint32_t channels = m_format.getChannels();
        for (uint32_t x = 0; x < pass.width; ++x, out += pass.stepX, samples += channels)
            *out = byteOf(*samples);
    }

    // One colour is transparent. It is stored with 16 bits, and one that is too great is never met.
    template <class Sample> void writeAlpha(const Sample* samples, uint8_t* out, const CPNGPass& pass) const
    {
        const uint32_t channels = m_format.getChannels();
        for (uint32_t x = 0; x < pass.width; ++x, out += pass.stepX, samples += channels)
            *out = std::equal(samples, samples + channels, m_format.getKey().begin()) ? 0 : 255;
    }

    uint8_t byteOf(uint8_t sample) const { return sample; }
    uint8_t byteOf(uint16_t sample) const
    {
        return static_cast<uint8_t>((sample * 255u + m_greatest / 2) / m_greatest);
    }

    const CPNGFormat& m_format;
    const uint32_t m_greatest;
    const CPixBuffer m_pixels;
    // Of the last row, where they are not bytes.
    std::vector<uint16_t> m_samples;
};

void writePixels(const CPNGFormat& format, CPNGInflater& rows, CMemoryPixmap& pixmap)
{
    constexpr std::size_t kBandSize = 1 << 18;
    PixelWriter writer(format, pixmap);
    for (const CPNGPass& pass : format.getPasses()) {
        const std::size_t bandHeight = std::clamp<std::size_t>(kBandSize / pass.rowBytes, 1, pass.height);
        // In front of a band stands the last row of the one before.
        std::vector<uint8_t> band((bandHeight + 1) * pass.rowBytes);
        for (uint32_t y = 0; y < pass.height;) {
            const std::size_t size = std::min<std::size_t>(bandHeight, pass.height - y) * pass.rowBytes;
            rows.read(band.data() + pass.rowBytes, size);
            uint8_t* above = band.data();
            for (const uint8_t* last = above + size; above != last; above += pass.rowBytes, ++y) {
                uint8_t* row = above + pass.rowBytes;
                unfilterPNGRow(*row, row + 1, above + 1, pass.rowBytes - 1, format.getPixelBytes());
                writer.writeRow(pass, y, row + 1);
            }
            std::copy_n(above, pass.rowBytes, band.data());
        }
    }
    rows.finish();
}

}

bool CPNGDecoder::isPNG(CContainer& file)
{
    constexpr std::array<uint8_t, 8> kSignature = { 137, 'P', 'N', 'G', '\r', '\n', 26, '\n' };
    std::array<uint8_t, 8> bytes;
    if (file.getSize() - file.getPosition() < bytes.size())
        return false;
    file.read(bytes.data(), bytes.size());
    return bytes == kSignature;
}

std::unique_ptr<CMemoryPixmap> CPNGDecoder::decode(CContainer& file) const
{
    file.byteSwap = true;
    if (!isPNG(file))
        throw CError(
            "$$$/Zalmo/PNGDecoder/Error/InvalidSig=This is not valid PNG data. It does not begin with "
            "a proper signature.");
    CPNGFormat format = readHeader(file);
    const CMemoryBlock packed = readChunks(file, format);
    if (!format.hasPossibleDepth())
        throw CError("$$$/Zalmo/PNGDecoder/Error/InvalidDepth=The PNG pixel depth is not supported.");
    if (format.getChannels() == 0)
        return nullptr;
    CPNGInflater rows(packed, format.getSize());
    auto pixmap = std::make_unique<CMemoryPixmap>(8, static_cast<int32_t>(format.getWidth()),
        static_cast<int32_t>(format.getHeight()), format.getPlaneCount());
    writePixels(format, rows, *pixmap);
    return pixmap;
}

std::unique_ptr<CMemoryPixmap> CPNGDecoder::decodeFrom(CContainer& file) const
{
    file.setReadPosition(0);
    return decode(file);
}

}
