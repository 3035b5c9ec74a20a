/*
 * Turns a PNG file into a planar pixmap in two stages. First decode checks the signature, reads
 * the header into the format and walks through the chunks, where the compressed pixels gather in
 * one block while palette and transparency go into the format. Only then are the pixels unpacked:
 * writePixels takes them in bands from the inflater, undoes the filter of each row and lets
 * PixelWriter spread the samples over the planes. The order matters, because transparency decides
 * how many planes the pixmap gets.
 */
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

struct Chunk
{
    uint32_t type;
    uint32_t length;
    // Where the bytes of the chunk stop and its checksum begins.
    uint64_t end;
};

Chunk beginChunk(CContainer& file)
{
    const uint32_t length = file.readU32Value();
    const uint32_t type = file.readU32Value();
    // Compared with what is left of the file, so that no chunk makes readIDAT ask for more bytes
    // than the file has.
    if (length > file.getSize() - file.getPosition())
        throwEndOfData();
    return { type, length, file.getPosition() + length };
}

void endChunk(CContainer& file, const Chunk& chunk)
{
    // The position is set outright, so it does not matter how much of the chunk was read.
    file.setReadPosition(chunk.end);
    // The checksum.
    file.skipRead(sizeof(uint32_t));
}

CPNGFormat readHeader(CContainer& file)
{
    const Chunk chunk = beginChunk(file);
    const CPNGFormat format(file, chunk.type, chunk.length);
    // Skips what a header of more than 13 bytes has left.
    endChunk(file, chunk);
    return format;
}

// The bytes of one chunk, so that its reader cannot get into the next.
class ChunkData : public CContainer
{
public:
    // Must be made while the file stands at the first byte of the chunk, right after beginChunk.
    ChunkData(CContainer& file, const Chunk& chunk)
        : m_file(file)
        , m_start(file.getPosition())
    {
        // Numbers in the chunk need the same byte order as those of the file.
        byteSwap = file.byteSwap;
        resetSize(chunk.length);
    }

private:
    void readImpl(void* buffer, uint64_t count) override
    {
        m_file.readAt(buffer, count, m_start + getPosition());
    }
    // Nothing is stored.
    void writeImpl(const void*, uint64_t) override { }
    void setSizeImpl(uint64_t) override { }
    void setPositionImpl(uint64_t) override { }

    CContainer& m_file;
    const uint64_t m_start;
};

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
            // With 2 bits, sample 5 starts at bit 10: that is byte 1, shifted right by 8 - 2 - 2 =
            // 4 and masked with 3. With 16 bits the high byte comes first.
            const std::size_t bit = i * depth;
            m_samples[i] = depth == 16 ? bytes[2 * i] << 8 | bytes[2 * i + 1]
                                       : bytes[bit / 8] >> (8 - depth - bit % 8) & m_greatest;
        }
    }

    template <class Sample> void writeSamples(const CPNGPass& pass, uint32_t row, const Sample* samples) const
    {
        // An RGB picture with a transparent colour has 4 planes but 3 channels: planes 0 to 2 are
        // copied, and plane 3 goes to writeAlpha. With a palette each plane has its own table,
        // alpha too.
        for (int32_t plane = 0; plane < m_pixels.getPlaneCount(); ++plane) {
            // In the pass that starts at 4, 0 with steps of 8, row 1 goes to row 8 of the picture,
            // into columns 4, 12, 20 and so on.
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
        // An index has at most 8 bits, since decode refuses a palette picture with 16, so it stays
        // within the 256 entries.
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
        // The samples are compared as stored, before byteOf scales them. Two 16-bit colours that
        // end as the same bytes are thus still told apart.
        for (uint32_t x = 0; x < pass.width; ++x, out += pass.stepX, samples += channels)
            *out = std::equal(samples, samples + channels, m_format.getKey().begin()) ? 0 : 255;
    }

    uint8_t byteOf(uint8_t sample) const { return sample; }
    uint8_t byteOf(uint16_t sample) const
    {
        // Scales to 0 to 255 and rounds to the nearest: 40000 of 65535 gives 156, and 7 of 15
        // gives 119.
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
        // Rows of 3001 bytes come 87 to a band, and a row longer than a band still counts as 1. No
        // pass is empty, so the upper limit is at least 1, as clamp needs.
        const std::size_t bandHeight = std::clamp<std::size_t>(kBandSize / pass.rowBytes, 1, pass.height);
        // In front of a band stands the last row of the one before.
        std::vector<uint8_t> band((bandHeight + 1) * pass.rowBytes);
        // The band is new for each pass and starts as zeros, which is what the first row of a pass
        // must find above it.
        for (uint32_t y = 0; y < pass.height;) {
            const std::size_t size = std::min<std::size_t>(bandHeight, pass.height - y) * pass.rowBytes;
            rows.read(band.data() + pass.rowBytes, size);
            uint8_t* above = band.data();
            for (const uint8_t* last = above + size; above != last; above += pass.rowBytes, ++y) {
                uint8_t* row = above + pass.rowBytes;
                // The first byte of a row is its filter type and takes no part in the sums. Rows
                // go from top to bottom, since each needs the finished one above.
                unfilterPNGRow(*row, row + 1, above + 1, pass.rowBytes - 1, format.getPixelBytes());
                writer.writeRow(pass, y, row + 1);
            }
            // By now above has reached the last finished row, which the next band needs in front.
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
    // A file that is too short keeps its position. Otherwise 8 bytes are used up, and decode goes
    // on behind them.
    if (file.getSize() - file.getPosition() < bytes.size())
        return false;
    file.read(bytes.data(), bytes.size());
    return bytes == kSignature;
}

bool CPNGDecoder::dispatchChunk(CContainer& chunk, uint32_t type, uint32_t length)
{
    using Self = CPNGDecoder;
    static constexpr struct
    {
        uint32_t type;
        bool (Self::*read)(CContainer&, uint32_t);
    } kReaders[] = {
        { 'IDAT', &Self::readIDAT },
        { 'PLTE', &Self::readPLTE },
        { 'tRNS', &Self::readtRNS },
        { 'cHRM', &Self::readcHRM },
        { 'gAMA', &Self::readgAMA },
        { 'iCCP', &Self::readiCCP },
        { 'sBIT', &Self::readsBIT },
        { 'sRGB', &Self::readsRGB },
        { 'bKGD', &Self::readbKGD },
        { 'hIST', &Self::readhIST },
        { 'pHYs', &Self::readpHYs },
        { 'sPLT', &Self::readsPLT },
        { 'tIME', &Self::readtIME },
        { 'iTXt', &Self::readiTXt },
        { 'tEXt', &Self::readtEXt },
        { 'zTXt', &Self::readzTXt },
    };
    // The call through the pointer is virtual, so it reaches the override of a subclass.
    for (const auto& reader : kReaders)
        if (reader.type == type)
            return (this->*reader.read)(chunk, length);
    return readUnknownChunk(chunk, type, length);
}

bool CPNGDecoder::readIDAT(CContainer& chunk, uint32_t length)
{
    // Several of these chunks make one stream: 8192 bytes and then 100 give 8292. The address is
    // taken after setSize, in case growing moves the block.
    const std::size_t size = m_packed.size();
    m_packed.setSize(size + length);
    chunk.read(m_packed.data() + size, length);
    return true;
}

bool CPNGDecoder::readPLTE(CContainer& chunk, uint32_t length)
{
    m_format->readPalette(chunk, length);
    return true;
}

bool CPNGDecoder::readtRNS(CContainer& chunk, uint32_t length)
{
    m_format->readTransparency(chunk, length);
    return true;
}

void CPNGDecoder::readChunks(CContainer& file)
{
    for (bool isAtEnd = false; !isAtEnd;) {
        const Chunk chunk = beginChunk(file);
        ChunkData data(file, chunk);
        // The end chunk does not go to a reader. Whichever chunk comes last, endChunk still moves
        // the file behind it.
        isAtEnd = chunk.type == 'IEND' || !dispatchChunk(data, chunk.type, chunk.length);
        endChunk(file, chunk);
    }
}

std::unique_ptr<CMemoryPixmap> CPNGDecoder::decode(CContainer& file)
{
    // They take no room afterwards, also when the file is damaged.
    const struct PackedPixels
    {
        ~PackedPixels() { block.clear(); }
        CMemoryBlock& block;
    } packed { m_packed };
    file.byteSwap = true;
    if (!isPNG(file))
        throw CError(
            "$$$/Zalmo/PNGDecoder/Error/InvalidSig=This is not valid PNG data. It does not begin with "
            "a proper signature.");
    // Made anew for each file. The reference stays good while readChunks adds palette and
    // transparency to the same object.
    const CPNGFormat& format = m_format.emplace(readHeader(file));
    readChunks(file);
    if (!format.hasPossibleDepth())
        throw CError("$$$/Zalmo/PNGDecoder/Error/InvalidDepth=The PNG pixel depth is not supported.");
    // An unknown colour type gets here with 8 or 16 bits; with 1, 2 or 4 the depth check has
    // thrown.
    if (format.getChannels() == 0)
        return nullptr;
    // Comes before the pixmap, because it throws when the packed bytes are too few for a picture
    // of this size, and no memory is taken for one.
    CPNGInflater rows(m_packed, format.getSize());
    auto pixmap = std::make_unique<CMemoryPixmap>(8, static_cast<int32_t>(format.getWidth()),
        static_cast<int32_t>(format.getHeight()), format.getPlaneCount());
    writePixels(format, rows, *pixmap);
    return pixmap;
}

std::unique_ptr<CMemoryPixmap> CPNGDecoder::decodeFrom(CContainer& file)
{
    file.setReadPosition(0);
    return decode(file);
}

}
