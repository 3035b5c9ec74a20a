#include "standins/host/model/picture_header.h"

#include <algorithm>
#include <cmath>
#include <fstream>

namespace host {

namespace {

using namespace std::string_view_literals;

enum class Order { HighByteFirst, LowByteFirst };

// The numbers in a file, by their place. Behind its end all are 0.
class Numbers
{
public:
    Numbers(std::istream& in, Order order, uint64_t begin = 0)
        : m_in(in)
        , m_order(order)
        , m_begin(begin)
    {
    }

    uint32_t at(uint64_t place, std::size_t size) const
    {
        const std::string bytes = textAt(place, size);
        uint32_t number = 0;
        for (std::size_t i = 0; i < size; ++i) {
            const char byte = bytes[m_order == Order::HighByteFirst ? i : size - 1 - i];
            number = number << 8 | static_cast<uint8_t>(byte);
        }
        return number;
    }

    std::string textAt(uint64_t place, std::size_t size) const
    {
        std::string text(size, '\0');
        m_in.clear();
        m_in.seekg(static_cast<std::streamoff>(m_begin + place));
        m_in.read(text.data(), static_cast<std::streamsize>(size));
        return text;
    }

    // Of a part that counts its places anew.
    Numbers from(uint64_t place, Order order) const { return { m_in, order, m_begin + place }; }

private:
    std::istream& m_in;
    Order m_order;
    uint64_t m_begin;
};

struct Picture
{
    uint32_t width = 0;
    uint32_t height = 0;
    // Per inch; 0 when the file does not tell.
    double resolution = 0;
    // Cameras keep an upright picture as they have taken it, and say how it is to be turned.
    bool isOnItsSide = false;
};

constexpr double kMetresPerInch = 0.0254;
// No file has more of them beside its pixels, unless it is damaged.
constexpr int kMostParts = 1000;

Picture readGif(const Numbers& numbers)
{
    return { numbers.at(6, 2), numbers.at(8, 2) };
}

Picture readBmp(const Numbers& numbers)
{
    constexpr uint32_t kOldest = 12, kUsual = 40, kNewest = 124;
    const uint32_t header = numbers.at(14, 4);
    if (header == kOldest)
        return { numbers.at(18, 2), numbers.at(20, 2) };
    if (header < kUsual || header > kNewest)
        return {};
    // It is negative when the rows begin at the top.
    const uint32_t height = numbers.at(22, 4);
    return { numbers.at(18, 4), std::min(height, -height), numbers.at(38, 4) * kMetresPerInch };
}

// The unit is none, the inch or the centimetre.
double perInch(double resolution, uint32_t unit)
{
    constexpr double kFactors[] = { 0, 1, 100 * kMetresPerInch };
    return unit < std::size(kFactors) ? resolution * kFactors[unit] : 0;
}

Picture readTiff(const Numbers& numbers)
{
    enum Tag : uint32_t { Width = 256, Height = 257, Orientation = 274, Resolution = 282, Unit = 296 };
    const auto valueOf = [&](Tag tag, uint32_t usual) {
        constexpr uint32_t kShort = 3;
        const uint64_t directory = numbers.at(4, 4);
        for (uint32_t entry = 0, count = numbers.at(directory, 2); entry < count; ++entry) {
            const uint64_t place = directory + 2 + uint64_t { 12 } * entry;
            if (numbers.at(place, 2) == tag)
                return numbers.at(place + 8, numbers.at(place + 2, 2) == kShort ? 2 : 4);
        }
        return usual;
    };
    constexpr uint32_t kUpright = 1, kLastUpright = 4, kInch = 2;
    Picture picture { valueOf(Width, 0), valueOf(Height, 0) };
    picture.isOnItsSide = valueOf(Orientation, kUpright) > kLastUpright;
    if (const uint64_t fraction = valueOf(Resolution, 0)) {
        const double above = numbers.at(fraction, 4), below = numbers.at(fraction + 4, 4);
        picture.resolution = below ? perInch(above / below, valueOf(Unit, kInch) - 1) : 0;
    }
    return picture;
}

// What the camera has told, which other formats hold as a TIFF file without pixels.
void readExif(const Numbers& numbers, uint64_t place, Picture& picture)
{
    const bool isLowFirst = numbers.textAt(place, 2) == "II";
    const Picture taken =
        readTiff(numbers.from(place, isLowFirst ? Order::LowByteFirst : Order::HighByteFirst));
    picture.isOnItsSide = taken.isOnItsSide;
    if (!picture.resolution)
        picture.resolution = taken.resolution;
}

Picture readPng(const Numbers& numbers)
{
    Picture picture { numbers.at(16, 4), numbers.at(20, 4) };
    uint64_t place = 8;
    // Many programs write what the camera has told behind the pixels, which are in any number of parts.
    for (int part = 0; part < kMostParts;) {
        constexpr uint32_t kMetre = 1;
        const std::string name = numbers.textAt(place + 4, 4);
        if (name == "IEND")
            break;
        part += name != "IDAT";
        if (name == "pHYs" && numbers.at(place + 16, 1) == kMetre)
            picture.resolution = numbers.at(place + 8, 4) * kMetresPerInch;
        if (name == "eXIf")
            readExif(numbers, place + 8, picture);
        place += uint64_t { 12 } + numbers.at(place, 4);
    }
    return picture;
}

Picture readJpeg(const Numbers& numbers)
{
    Picture picture;
    uint64_t place = 2;
    for (int part = 0; part < kMostParts && numbers.at(place, 1) == 0xFF; ++part) {
        const uint32_t kind = numbers.at(place + 1, 1);
        // The frame has the size. Three kinds of tables have numbers between those of frames.
        if (kind >= 0xC0 && kind <= 0xCF && kind != 0xC4 && kind != 0xC8 && kind != 0xCC) {
            picture.height = numbers.at(place + 5, 2);
            picture.width = numbers.at(place + 7, 2);
            break;
        }
        if (numbers.textAt(place + 4, 5) == "JFIF\0"sv)
            picture.resolution = perInch(numbers.at(place + 12, 2), numbers.at(place + 11, 1));
        if (numbers.textAt(place + 4, 6) == "Exif\0\0"sv)
            readExif(numbers, place + 10, picture);
        // Any number of these bytes may stand before the next part.
        place += kind == 0xFF ? 1 : 2 + numbers.at(place + 2, 2);
    }
    return picture;
}

constexpr struct
{
    std::string_view begin;
    Order order;
    Picture (*read)(const Numbers& numbers);
} kFormats[] = {
    { "\x89PNG\r\n\x1A\n", Order::HighByteFirst, readPng },
    { "\xFF\xD8\xFF", Order::HighByteFirst, readJpeg },
    { "GIF8", Order::LowByteFirst, readGif },
    { "BM", Order::LowByteFirst, readBmp },
    { "II*\0"sv, Order::LowByteFirst, readTiff },
    { "MM\0*"sv, Order::HighByteFirst, readTiff },
};

}

Descriptor describePicture(const std::string& file)
{
    std::ifstream in(file, std::ios::binary);
    const std::string begin = Numbers(in, Order::HighByteFirst).textAt(0, 8);
    const auto format =
        std::ranges::find_if(kFormats, [&](const auto& format) { return begin.starts_with(format.begin); });
    if (format == std::end(kFormats))
        return {};
    Picture picture = format->read(Numbers(in, format->order));
    if (!picture.width || !picture.height)
        return {};
    if (picture.isOnItsSide)
        std::swap(picture.width, picture.height);
    Descriptor description {
        { 'Wdth', UnitDouble { '#Pxl', 1.0 * picture.width } },
        { 'Hght', UnitDouble { '#Pxl', 1.0 * picture.height } },
    };
    if (!picture.resolution)
        return description;
    // Told as a whole number for each metre, 300 per inch have become 299.9994.
    const double whole = std::round(picture.resolution);
    const bool isWhole = whole > 0 && std::abs(picture.resolution - whole) < kMetresPerInch;
    description.put('Rslt', UnitDouble { '#Rsl', isWhole ? whole : picture.resolution });
    return description;
}

}
