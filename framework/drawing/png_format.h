#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <vector>

namespace Zalmo {

class CContainer;

// Every so many columns and rows of a picture, stored as rows of their own.
struct CPNGPass
{
    uint32_t x;
    uint32_t y;
    uint32_t stepX;
    uint32_t stepY;
    uint32_t width = 0;
    uint32_t height = 0;
    // With the filter type in front.
    std::size_t rowBytes = 0;
};

// How the pixels of a PNG file are stored: what its header, its palette and its transparency chunk say.
class CPNGFormat
{
public:
    enum Color : uint8_t { Gray = 0, RGB = 2, Indexed = 3, GrayAlpha = 4, RGBA = 6 };

    // From the first chunk of the file. What cannot be a picture throws the header error.
    CPNGFormat(CContainer& chunk, uint32_t type, uint32_t length);
    void readPalette(CContainer& chunk, uint32_t length);
    void readTransparency(CContainer& chunk, uint32_t length);

    uint32_t getWidth() const { return m_width; }
    uint32_t getHeight() const { return m_height; }
    uint8_t getBitDepth() const { return m_bitDepth; }
    uint8_t getColor() const { return m_color; }
    // Samples of a stored pixel; 0 for an unknown colour type.
    uint32_t getChannels() const;
    // An unknown colour type has any.
    bool hasPossibleDepth() const;
    // Of a stored pixel; 1 where several share a byte.
    uint32_t getPixelBytes() const { return (getChannels() * m_bitDepth + 7) / 8; }
    // Planes of the decoded picture.
    int32_t getPlaneCount() const;

    // In the order in which they are stored; none is empty.
    const std::vector<CPNGPass>& getPasses() const { return m_passes; }
    // Of all their rows.
    std::size_t getSize() const { return m_size; }

    // The one colour that is transparent in a picture without a palette: grey, or red, green and blue.
    const std::array<uint16_t, 3>& getKey() const { return m_key; }
    // By palette index: red, green, blue, alpha.
    using Table = std::array<uint8_t, 256>;
    const std::array<Table, 4>& getPalette() const { return m_palette; }

private:
    void addPass(CPNGPass pass);

    uint32_t m_width;
    uint32_t m_height;
    uint8_t m_bitDepth;
    uint8_t m_color;
    std::vector<CPNGPass> m_passes;
    std::size_t m_size = 0;
    bool m_isTransparent = false;
    std::array<uint16_t, 3> m_key {};
    std::array<Table, 4> m_palette {};
};

}
