/*
 * Works out how the pixels of a PNG file are laid out, and keeps its palette and transparent
 * colour. The constructor checks the header and lists the passes with their sizes, one for a plain
 * picture and up to seven for an interlaced one. Palette and transparency come from later chunks
 * and complete the same object, so the number of planes is settled only after them.
 */
#include "framework/drawing/png_format.h"

#include "framework/core/errors/exception.h"
#include "framework/core/memory/container.h"
#include <algorithm>
#include <limits>

namespace Zalmo {

namespace {

constexpr uint8_t kInterlaced = 1;

constexpr CPNGPass kWhole = { 0, 0, 1, 1 };
// In a picture of 8 by 8 these hold 1, 1, 2, 4, 8, 16 and 32 pixels, together 64, so each pixel is
// stored once.
constexpr CPNGPass kInterlacedPasses[] = {
    { 0, 0, 8, 8 },
    { 4, 0, 8, 8 },
    { 0, 4, 4, 8 },
    { 2, 0, 4, 4 },
    { 0, 2, 2, 4 },
    { 1, 0, 2, 2 },
    { 0, 1, 1, 2 },
};

void require(bool isValid)
{
    if (!isValid)
        throw CError("$$$/Zalmo/PNGDecoder/Error/InvalidHeader=The PNG header data is not valid.");
}

// The number of places from the first one on, each a step behind the last.
uint32_t countSteps(uint32_t size, uint32_t first, uint32_t step)
{
    // With first 4 and step 8, a size of 12 gives 1 place and a size of 13 gives 2, at 4 and 12.
    // The comparison keeps the subtraction from wrapping below 0.
    return size > first ? (size - first - 1) / step + 1 : 0;
}

}

CPNGFormat::CPNGFormat(CContainer& chunk, uint32_t type, uint32_t length)
{
    constexpr uint32_t kHeaderSize = 13;
    constexpr uint32_t kLargest = std::numeric_limits<int32_t>::max();
    require(type == 'IHDR' && length >= kHeaderSize);
    chunk.readU32(m_width).readU32(m_height).readU8(m_bitDepth).readU8(m_color);
    // There is only one compression, whatever the file calls it.
    chunk.skipRead(1);
    const uint8_t filter = chunk.readU8Value();
    const uint8_t interlace = chunk.readU8Value();
    // The decoder casts both sizes to int32_t for the pixmap, so they must not go beyond its
    // maximum.
    require(m_width > 0 && m_width <= kLargest && m_height > 0 && m_height <= kLargest && filter == 0);

    // addPass works with the size, depth and colour type, which have to be read by now.
    if (interlace == kInterlaced)
        std::ranges::for_each(kInterlacedPasses, [this](const CPNGPass& pass) { addPass(pass); });
    else
        addPass(kWhole);
    // Palette entries that the transparency chunk does not reach stay opaque.
    m_palette[3].fill(255);
}

void CPNGFormat::addPass(CPNGPass pass)
{
    pass.width = countSteps(m_width, pass.x, pass.stepX);
    pass.height = countSteps(m_height, pass.y, pass.stepY);
    if (pass.width == 0 || pass.height == 0)
        return;
    constexpr uint64_t kLargest = std::numeric_limits<uint32_t>::max();
    // Rounded up to whole bytes, with 1 more for the filter type: 10 grey pixels of 1 bit take 2 +
    // 1 = 3.
    const uint64_t rowBytes = (uint64_t { getChannels() } * m_bitDepth * pass.width + 7) / 8 + 1;
    // Comes before the product with the height, which then stays within 64 bits.
    require(rowBytes <= kLargest);
    const uint64_t size = m_size + rowBytes * pass.height;
    require(size <= kLargest);
    pass.rowBytes = rowBytes;
    m_size = size;
    m_passes.push_back(pass);
}

uint32_t CPNGFormat::getChannels() const
{
    switch (m_color) {
    case Gray:
    case Indexed:
        return 1;
    case GrayAlpha:
        return 2;
    case RGB:
        return 3;
    case RGBA:
        return 4;
    default:
        return 0;
    }
}

bool CPNGFormat::hasPossibleDepth() const
{
    switch (m_bitDepth) {
    case 1:
    case 2:
    case 4:
        return m_color == Gray || m_color == Indexed;
    case 8:
        return true;
    case 16:
        return m_color != Indexed;
    default:
        return false;
    }
}

int32_t CPNGFormat::getPlaneCount() const
{
    // RGBA and GrayAlpha have their alpha among the channels already, and readTransparency does
    // not mark them as transparent.
    return (m_color == Indexed ? 3 : getChannels()) + (m_isTransparent ? 1 : 0);
}

void CPNGFormat::readPalette(CContainer& chunk, uint32_t length)
{
    constexpr uint32_t kColors = 3;
    // Bytes that make no whole colour are left out: 10 bytes give 3 colours. Entries that the
    // chunk does not give stay 0.
    const uint32_t count = std::min<uint32_t>(length / kColors, std::tuple_size_v<Table>);
    for (uint32_t i = 0; i < count; ++i)
        for (uint32_t color = 0; color < kColors; ++color)
            chunk.readU8(m_palette[color][i]);
}

void CPNGFormat::readTransparency(CContainer& chunk, uint32_t length)
{
    if (m_color == Indexed) {
        const uint32_t count = std::min<uint32_t>(length, std::tuple_size_v<Table>);
        chunk.read(m_palette[3].data(), count);
        // An empty chunk adds no alpha plane.
        m_isTransparent = count > 0;
    } else if (m_color == Gray || m_color == RGB) {
        if (length < getChannels() * sizeof(uint16_t))
            throwEndOfData();
        chunk.readArray(m_key.data(), getChannels());
        m_isTransparent = true;
    }
}

}
