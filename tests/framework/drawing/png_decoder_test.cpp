/*
 * Feeds PNG files to the decoder and compares the planes that come out, or the error. Ready files
 * are kept as hex text; the others are built from a small description whose defaults give a good
 * gray picture, so that a case names just what differs. Both kinds go through a memory block and a
 * container into the decoder. Further tests cover subclasses that read extra chunks, and damaged
 * input, where an exception of the framework is as good an answer as a picture.
 */
#include "framework/drawing/png_decoder.h"

#include "framework/core/errors/exception.h"
#include "framework/core/memory/block.h"
#include "framework/core/memory/block_container.h"
#include "framework/pixmaps/memory_pixmap.h"
#include "tests/framework/platform/damaged_samples.h"
#include <gmock/gmock.h>
#include <zlib.h>

namespace Zalmo {
namespace {

using testing::ElementsAre;
using testing::Pair;
using Bytes = std::vector<uint8_t>;

// The result can be null: a file whose colour type is unknown gives no pixmap and no error, so
// callers check before they lock it.
std::unique_ptr<CMemoryPixmap> decode(const Bytes& file)
{
    CMemoryBlock block;
    block.setData(file.data(), 0, file.size());
    CBlockContainer container(&block);
    return CPNGDecoder().decodeFrom(container);
}

// 7 x 6 pixels of each colour type with planes, in the order of their number, written by another program. The
// second and the third are interlaced; each has rows of every filter type.
constexpr const char* kForeignFiles[] = {
    "89504e470d0a1a0a0000000d49484452000000070000000608000000002a65dbaa0000002c4944415408d76364606466"
    "65e7e46636929296919593673182f019a64d9f357fd9fa5d8c27207c26230800009ba60822158b675b0000000049454e"
    "44ae426082",
    "89504e470d0a1a0a0000000d4948445200000007000000060804000001d2007c6b0000006b4944415408d70160009fff"
    "00000003102003c8c87474000408244804c8c02030036464363640484e6202010209121932046462080c101c01c9c608"
    "081018043232010103050509070d09110b1501969601ff03030507070b090f0b1303afaf333034313532b633b7b4b8b5"
    "893a1455ef3539a80000000049454e44ae426082",
    "89504e470d0a1a0a0000000d4948445200000007000000060802000001f76b23b7000000954944415408d7018a0075ff"
    "000000000310203003c8c8c87474740004080c24486c04c8c0b8203040036464643636364048504e6276020102030912"
    "1b19324b04646260080c10101c2801c9c6c30808081018200432323201010103050705090d070d130911190b151f0196"
    "969601fffd030303050709070b0f090f150b131b03afafaf33302d34312e35322fb63330b7b4b1b8b5b225a71fb9f158"
    "095a0000000049454e44ae426082",
    "89504e470d0a1a0a0000000d49484452000000070000000608060000000f0e8476000000b14944415408d705c1bb0ec1"
    "500006e0737a7a51a5a86b9d5e1541aae57f53c121966e0603898dd5d28157f00c468904df470921844a4c66aa5e528a"
    "958666361ddde27da315c60c00bab6dde19c73c7715dd7f303cf0f7b7e180d6400a0e4f765b2a22a05c3d44ab5965e6d"
    "7b46c30d8810426cd6cbc56e2b56599665fbc3f17cbadc1ed7fbf345f33ccfe9f7f36612258aaa15b462b9aa9bf58e61"
    "d981040098cf52cc9218693c463219623a8a100f833f1fb927505a6ca4640000000049454e44ae426082",
};

// Takes two digits for each byte, so the text must have an even number of them.
Bytes fromHex(std::string_view text)
{
    Bytes bytes;
    for (; !text.empty(); text.remove_prefix(2))
        bytes.push_back(static_cast<uint8_t>(std::stoi(std::string(text.substr(0, 2)), nullptr, 16)));
    return bytes;
}

TEST(PNGDecoder, ReadsFilesOfOthers)
{
    int32_t planeCount = 0;
    for (const char* file : kForeignFiles) {
        const auto pixmap = decode(fromHex(file));
        ASSERT_TRUE(pixmap);
        EXPECT_EQ(pixmap->getSize(), CPoint(7, 6));
        // The files go from one plane to four, so the count is also the number of the file. It
        // must hold before the rows of each plane are read.
        ASSERT_EQ(pixmap->getPlaneCount(), ++planeCount);
        const CPixBuffer pixels = pixmap->lock();
        // The expected samples are a formula cut to a byte: plane 1 at x = 6, y = 5 gives 36 * 2 +
        // 250 - 30 = 292, which is stored as 36.
        for (int plane = 0; plane < planeCount; ++plane)
            for (int y = 0; y < 6; ++y)
                for (int x = 0; x < 7; ++x)
                    EXPECT_EQ(pixels.getRow(plane, y)[x],
                        static_cast<uint8_t>(x * x * (plane + 1) + y * 50 - x * y * plane))
                        << planeCount << " planes, " << plane << ": " << x << ", " << y;
    }
}

// The highest byte goes first, as PNG wants it. Chunk types pass through here too: the usual
// compilers put the first letter of 'IHDR' in the highest byte, so the letters land in the file in
// reading order.
void appendNumber(Bytes& bytes, uint32_t number)
{
    for (const int shift : { 24, 16, 8, 0 })
        bytes.push_back(static_cast<uint8_t>(number >> shift));
}

// A file put together by hand. Its checksums are all 0: they are not read.
struct File
{
    // Designated initializers must follow the order of declaration, so moving a field here breaks
    // the cases that name several.
    uint32_t width = 2;
    uint32_t height = 1;
    uint8_t depth = 8;
    uint8_t color = 0;
    uint8_t filterMethod = 0;
    uint8_t interlace = 0;
    // With the filter types.
    Bytes rows = { 0, 10, 20 };
    // Written between the header and the pixels, in the given order. Cases use this to put 'tRNS'
    // before or after 'PLTE'.
    std::vector<std::pair<uint32_t, Bytes>> chunks = {};

    Bytes bytes() const
    {
        Bytes file = { 137, 'P', 'N', 'G', 13, 10, 26, 10 };
        Bytes header;
        appendNumber(header, width);
        appendNumber(header, height);
        // 99 is in the place of the compression method. The good files carry it too, so the
        // decoder has to ignore that byte.
        header.insert(header.end(), { depth, color, 99, filterMethod, interlace });
        appendChunk(file, 'IHDR', header);
        for (const auto& [type, data] : chunks)
            appendChunk(file, type, data);
        // compressBound gives room for the worst case; compress then sets the size really used,
        // and just that much is written. A zlib stream has two bytes of header and four of
        // checksum, so there is something left after the first three bytes.
        Bytes packed(compressBound(rows.size()));
        uLongf size = packed.size();
        compress(packed.data(), &size, rows.data(), rows.size());
        // In two parts.
        appendChunk(file, 'IDAT', Bytes(packed.begin(), packed.begin() + 3));
        appendChunk(file, 'IDAT', Bytes(packed.begin() + 3, packed.begin() + size));
        appendChunk(file, 'IEND', {});
        return file;
    }

private:
    // A chunk is the length of its data, its type, the data and a checksum, so it takes 12 bytes
    // more than its data.
    static void appendChunk(Bytes& file, uint32_t type, const Bytes& data)
    {
        appendNumber(file, static_cast<uint32_t>(data.size()));
        appendNumber(file, type);
        file.insert(file.end(), data.begin(), data.end());
        appendNumber(file, 0);
    }
};

// Each plane comes back as its rows joined from top to bottom, without padding. No pixmap gives an
// empty list.
std::vector<Bytes> planesOf(const File& file)
{
    const auto pixmap = decode(file.bytes());
    if (!pixmap)
        return {};
    const CPixBuffer pixels = pixmap->lock();
    std::vector<Bytes> planes(pixels.getPlaneCount());
    for (std::size_t plane = 0; plane < planes.size(); ++plane)
        for (int y = 0; y < pixels.getHeight(); ++y) {
            const uint8_t* row = pixels.getRow(static_cast<int32_t>(plane), y);
            planes[plane].insert(planes[plane].end(), row, row + pixels.getWidth());
        }
    return planes;
}

TEST(PNGDecoder, FindsTransparentPixels)
{
    // Two pixels that differ in blue alone. The transparent colour 1, 2, 3 must match in all three
    // samples, so the second pixel stays opaque.
    const Bytes twoColors = { 0, 1, 2, 3, 1, 2, 4 };
    // Three whole colours and one byte over. Index 3 would need bytes 9 to 11, so it comes out as
    // black.
    const Bytes palette = { 1, 2, 3, 4, 5, 6, 7, 8, 9, 10 };
    const struct
    {
        // In gray files 'tRNS' holds a 16-bit sample: { 0, 20 } hides the pixel 20, but { 1, 20 }
        // is 276 and hides none. With a palette it holds the alpha of each index, and indices
        // beyond it are opaque. An empty one adds no alpha plane, entries past 256 do no harm, and
        // a file that has its own alpha ignores it.
        File file;
        std::vector<Bytes> planes;
    } cases[] = {
        { { .chunks = { { 'tRNS', { 0, 20 } } } }, { { 10, 20 }, { 255, 0 } } },
        { { .chunks = { { 'tRNS', { 1, 20 } } } }, { { 10, 20 }, { 255, 255 } } },
        { { .color = 2, .rows = twoColors, .chunks = { { 'tRNS', { 0, 1, 0, 2, 0, 3 } } } },
            { { 1, 1 }, { 2, 2 }, { 3, 4 }, { 0, 255 } } },
        { { .color = 3, .rows = { 0, 2, 3 }, .chunks = { { 'PLTE', palette } } },
            { { 7, 0 }, { 8, 0 }, { 9, 0 } } },
        { { .color = 3, .rows = { 0, 1, 2 }, .chunks = { { 'tRNS', { 9, 8 } }, { 'PLTE', palette } } },
            { { 4, 7 }, { 5, 8 }, { 6, 9 }, { 8, 255 } } },
        { { .color = 3, .rows = { 0, 0, 0 }, .chunks = { { 'PLTE', Bytes(900, 7) }, { 'tRNS', {} } } },
            { { 7, 7 }, { 7, 7 }, { 7, 7 } } },
        { { .color = 3, .rows = { 0, 255, 0 }, .chunks = { { 'tRNS', Bytes(300, 7) } } },
            { { 0, 0 }, { 0, 0 }, { 0, 0 }, { 7, 7 } } },
        { { .color = 4, .rows = { 0, 1, 2, 3, 4 }, .chunks = { { 'tRNS', { 0, 1 } } } },
            { { 1, 3 }, { 2, 4 } } },
    };
    for (const auto& [file, planes] : cases)
        EXPECT_EQ(planesOf(file), planes)
            << static_cast<int>(file.color) << testing::PrintToString(file.chunks);
}

TEST(PNGDecoder, ReadsSamplesOfEveryDepth)
{
    const Bytes palette = { 1, 2, 3, 4, 5, 6, 7, 8, 9 };
    const struct
    {
        // Gray samples are stretched to 255, so two bits give steps of 85, while palette indices
        // stay as they are: 0x12, 0x00 are the indices 1, 2 and 0. Transparency is compared before
        // the samples are changed: 2 matches the gray that becomes 170, and 0x1234 does not match
        // 0x1235 although both are shown as 18. The interlaced 2 x 2 picture has three passes with
        // pixels, and the empty ones have no filter byte.
        File file;
        std::vector<Bytes> planes;
    } cases[] = {
        { { .width = 9, .depth = 1, .rows = { 0, 0b10100000, 0b10000000 } },
            { { 255, 0, 255, 0, 0, 0, 0, 0, 255 } } },
        { { .width = 4, .depth = 2, .rows = { 0, 0b00011011 }, .chunks = { { 'tRNS', { 0, 2 } } } },
            { { 0, 85, 170, 255 }, { 255, 255, 0, 255 } } },
        { { .width = 3,
              .depth = 4,
              .color = 3,
              .rows = { 0, 0x12, 0x00 },
              .chunks = { { 'PLTE', palette } } },
            { { 4, 7, 1 }, { 5, 8, 2 }, { 6, 9, 3 } } },
        { { .width = 2, .height = 2, .depth = 1, .interlace = 1, .rows = { 0, 128, 0, 0, 0, 64 } },
            { { 255, 0, 0, 255 } } },
        { { .depth = 16, .rows = { 0, 0x80, 0, 0x12, 0x34 }, .chunks = { { 'tRNS', { 0x12, 0x35 } } } },
            { { 128, 18 }, { 255, 255 } } },
        { { .depth = 16, .color = 2, .rows = { 1, 1, 0, 2, 0, 3, 0, 9, 0, 9, 0, 9, 0 } },
            { { 1, 10 }, { 2, 11 }, { 3, 12 } } },
        { { .depth = 16, .color = 6, .rows = { 1, 1, 0, 2, 0, 3, 0, 4, 0, 9, 0, 9, 0, 9, 0, 9, 0 } },
            { { 1, 10 }, { 2, 11 }, { 3, 12 }, { 4, 13 } } },
    };
    for (const auto& [file, planes] : cases)
        EXPECT_EQ(planesOf(file), planes)
            << static_cast<int>(file.depth) << " bits, colour type " << static_cast<int>(file.color);
}

TEST(PNGDecoder, TakesWhatIsUnusualButClear)
{
    // A row of an unknown filter type is the row above for the next one.
    EXPECT_THAT(
        planesOf({ .height = 2, .rows = { 5, 10, 20, 2, 1, 1 } }), ElementsAre(Bytes { 10, 20, 11, 21 }));
    // An interlace method other than 1 reads as plain rows, and a second header is skipped, even
    // an empty one.
    EXPECT_THAT(planesOf({ .interlace = 2, .chunks = { { 'IHDR', {} }, { 'wHAT', { 1 } } } }),
        ElementsAre(Bytes { 10, 20 }));
    // One pixel fills just the first interlace pass. Filter type 1 adds the pixel to the left,
    // which counts as 0 at the start of a row.
    EXPECT_THAT(planesOf({ .width = 1, .interlace = 1, .rows = { 1, 7 } }), ElementsAre(Bytes { 7 }));
    EXPECT_THAT(planesOf({ .color = 5, .rows = { 0 } }), ElementsAre());
}

// Gives the last part of the message's key: "a/b/InvalidSig=text" becomes "InvalidSig". Without a
// slash, rfind gives npos, and adding 1 makes the start 0. Exceptions other than CError pass
// through and fail the test.
std::string errorOf(const Bytes& file)
{
    try {
        decode(file);
        return "none";
    } catch (const CError& error) {
        const std::string key = error.messageKey().toStdString();
        const std::size_t start = key.rfind('/', key.find('=')) + 1;
        return key.substr(start, key.find('=') - start);
    }
}

TEST(PNGDecoder, RefusesWhatIsNoPicture)
{
    const struct
    {
        // Sizes are checked for zero, for the sign bit and for their product: 65537 * 65537 is
        // already more than 32 bits hold. Two gray pixels need exactly three bytes with the filter
        // type, so two bytes and four are both refused. The single byte in 'tRNS' is half of the
        // sample that gray needs.
        File file;
        const char* error;
    } cases[] = {
        { { .width = 0 }, "InvalidHeader" },
        { { .height = 0 }, "InvalidHeader" },
        { { .width = 0x80000000 }, "InvalidHeader" },
        { { .width = 65537, .height = 65537, .color = 6 }, "InvalidHeader" },
        { { .width = 0x7FFFFFFF, .height = 0x7FFFFFFF, .depth = 255, .color = 6, .interlace = 1 },
            "InvalidHeader" },
        { { .filterMethod = 1 }, "InvalidHeader" },
        { { .depth = 16, .color = 3, .rows = { 0, 0, 10, 0, 20 } }, "InvalidDepth" },
        { { .depth = 4, .color = 2, .rows = { 0, 0, 0, 0 } }, "InvalidDepth" },
        { { .depth = 0, .rows = { 0 } }, "InvalidDepth" },
        { { .rows = { 0, 10 } }, "MemoryError" },
        { { .rows = { 0, 10, 20, 30 } }, "MemoryError" },
        // All the memory that a header can ask for.
        { { .width = 0x7FFFFFFF }, "MemoryError" },
        { { .chunks = { { 'tRNS', { 0 } } } }, "EndOfData" },
    };
    for (const auto& [file, error] : cases)
        EXPECT_EQ(errorOf(file.bytes()), error) << file.width << " x " << file.height;

    const Bytes good = File().bytes();
    const auto changed = [&](std::size_t place, uint8_t byte) {
        Bytes file = good;
        file[place] = byte;
        return errorOf(file);
    };
    constexpr std::size_t kHeader = 8;
    // The header chunk has 13 bytes of data and 12 around them, which puts the first data chunk at
    // 33.
    constexpr std::size_t kFirstData = kHeader + 25;
    EXPECT_EQ(changed(0, 0), "InvalidSig");
    // This is the lowest byte of the header's length, and the next line changes the first letter
    // of its type.
    EXPECT_EQ(changed(kHeader + 3, 12), "InvalidHeader");
    EXPECT_EQ(changed(kHeader + 4, 'i'), "InvalidHeader");
    // As the highest byte of the length, 0xFF makes the chunk reach far past the end of the file.
    // Eight bytes further on is the first compressed byte, and changing it spoils the zlib header.
    EXPECT_EQ(changed(kFirstData, 0xFF), "EndOfData");
    EXPECT_EQ(changed(kFirstData + 8, 0), "MemoryError");
    // The last byte belongs to the checksum of 'IEND'. Its value does not matter, but it has to be
    // there.
    EXPECT_EQ(errorOf(Bytes(good.begin(), good.end() - 1)), "EndOfData");
    EXPECT_EQ(errorOf({ 137, 'P' }), "InvalidSig");
}

// Keeps what the file says beside its pixels.
struct ChunkReader : CPNGDecoder
{
    bool readpHYs(CContainer& chunk, uint32_t) override
    {
        // Takes four of the nine bytes. The decoder has to pass over the rest itself, or it would
        // look for the next chunk in the middle of this one.
        chunk.readU32(pixelsPerMeter);
        return true;
    }
    bool readbKGD(CContainer& chunk, uint32_t) override
    {
        // The header has been read by the time a chunk reader is called, so the format can tell
        // how the data is laid out.
        EXPECT_EQ(getFormat().getColor(), CPNGFormat::Gray);
        chunk.readU16(background);
        return true;
    }
    bool readUnknownChunk(CContainer&, uint32_t type, uint32_t length) override
    {
        unknown.emplace_back(type, length);
        // Returning false ends the reading of the file. Other unknown chunks return true and are
        // passed over.
        return type != 'sTOP';
    }

    uint32_t pixelsPerMeter = 0;
    uint16_t background = 0;
    std::vector<std::pair<uint32_t, uint32_t>> unknown;
};

TEST(PNGDecoder, LetsSubclassesReadChunks)
{
    // One reader serves the three files and keeps its fields between them.
    ChunkReader reader;
    const auto read = [&](const File& file) {
        CMemoryBlock block;
        const Bytes bytes = file.bytes();
        block.setData(bytes.data(), 0, bytes.size());
        CBlockContainer container(&block);
        return reader.decodeFrom(container);
    };
    const auto pixmap = read({ .chunks = { { 'pHYs', { 0, 0, 0x0B, 0x13, 0, 0, 0x0B, 0x13, 1 } },
                                   { 'vpAg', { 1, 2, 3 } }, { 'bKGD', { 0, 9 } } } });
    EXPECT_EQ(pixmap->lock().getRow(0, 0)[1], 20);
    // 0x0B13 is 2835.
    EXPECT_EQ(reader.pixelsPerMeter, 2835u);
    EXPECT_EQ(reader.background, 9);
    EXPECT_THAT(reader.unknown, ElementsAre(Pair('vpAg', 3)));

    // Nobody reads on into the next chunk, and without the rest of the file there are no pixels.
    EXPECT_THROW(read({ .chunks = { { 'pHYs', { 1, 2 } } } }), CError);
    // Reading ends at 'sTOP', before the background 5 and the pixels, so the 9 of the first file
    // is still there afterwards.
    EXPECT_THROW(read({ .chunks = { { 'sTOP', {} }, { 'bKGD', { 0, 5 } } } }), CError);
    EXPECT_EQ(reader.background, 9);
}

TEST(PNGDecoder, TakesDamagedFiles)
{
    std::vector<Bytes> samples;
    for (const char* file : kForeignFiles)
        samples.push_back(fromHex(file));
    // Adds a palette with transparency to the samples, since the foreign files are of the types
    // with planes.
    samples.push_back(
        File { .color = 3, .rows = { 0, 1, 2 }, .chunks = { { 'PLTE', Bytes(9) }, { 'tRNS', { 9, 8 } } } }
            .bytes());
    tryDamaged(samples, [](const Bytes& file) {
        try {
            const auto pixmap = decode(file);
            // No picture at all is a fair result, but a pixmap without pixels is not. The catch
            // takes the framework's base exception, wider than the CError that errorOf expects.
            EXPECT_TRUE(!pixmap || pixmap->getPixelCount() > 0);
        } catch (const CException&) {
        }
    });
}

}
}
