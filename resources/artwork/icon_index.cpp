/*
 * Draws the index pictures at two scales and packs them into three resources: an index and one
 * data file per drawn resolution. The index is a header followed by one fixed-size entry per
 * picture, whose places are offsets into the data files. An offset is the length of the data so
 * far, so entries and PNG bytes have to be written in step.
 */
#include "resources/artwork/icon_index.h"
#include <bit>

namespace {

constexpr int kResolutions = 4;
// The other resolutions have no pictures, only the names of their files.
constexpr int kDrawnResolutions = 2;
constexpr int kLooks = 8;

// Written as it lies in memory.
struct IndexEntry
{
    char name[48];
    uint32_t width[kResolutions];
    uint32_t height[kResolutions];
    uint32_t hotX[kResolutions];
    uint32_t hotY[kResolutions];
    uint32_t place[kResolutions][kLooks];
    uint32_t size[kResolutions][kLooks];
};
// The entry is copied out as raw memory, so its layout and byte order are those of the file: 48 +
// 4 * 16 + 2 * 128 = 368 bytes without padding.
static_assert(sizeof(IndexEntry) == 368 && std::endian::native == std::endian::little);

constexpr std::string_view kMagic = "Lumivorex Icon Resource Index 1.0\n";
constexpr std::size_t kFileNameLength = 128;
constexpr std::string_view kDataFiles[kResolutions] = { "ScriptLxIconsLowRes.dat", "ScriptLxIconsHighRes.dat",
    "ScriptLxIconsXLowRes.dat", "ScriptLxIconsXHighRes.dat" };

std::string makeHeader()
{
    std::string header(kMagic);
    // Zeros fill each name up to 128 bytes, which makes the header 34 + 4 * 128 = 546 bytes long.
    for (const std::string_view name : kDataFiles)
        header.append(name).append(kFileNameLength - name.size(), '\0');
    return header;
}

}

std::vector<Resource> makeIconIndex(const std::vector<Picture>& pictures)
{
    std::string index = makeHeader();
    // Something has to stand before the first picture: a place of 0 says that there is none.
    std::string data[kDrawnResolutions] = { "Icon", "Icon" };

    for (const Picture& picture : pictures) {
        // Zeroed, so that undrawn resolutions and absent looks keep place 0, and a name cut at 47
        // characters still ends in a zero.
        IndexEntry entry = {};
        picture.name.copy(entry.name, sizeof(entry.name) - 1);
        for (int resolution = 0; resolution < kDrawnResolutions; ++resolution) {
            const int scale = resolution + 1;
            entry.width[resolution] = picture.width * scale;
            entry.height[resolution] = picture.height * scale;
            entry.hotX[resolution] = picture.hotX * scale;
            entry.hotY[resolution] = picture.hotY * scale;
            for (const Look look : picture.looks) {
                const std::string png = picture.draw(look, scale).png();
                // Taken before the append: the first PNG lies at 4, behind the word Icon, the
                // second at 4 plus the size of the first.
                entry.place[resolution][static_cast<int>(look)] = data[resolution].size();
                entry.size[resolution][static_cast<int>(look)] = png.size();
                data[resolution] += png;
            }
        }
        index.append(reinterpret_cast<const char*>(&entry), sizeof(entry));
    }

    std::vector<Resource> resources = { { "IDXF", 0, "IconResources.idx", index } };
    for (int resolution = 0; resolution < kDrawnResolutions; ++resolution)
        resources.push_back({ "IDXD", 0, std::string(kDataFiles[resolution]), data[resolution] });
    return resources;
}
