#pragma once

#include "framework/core/values/point.h"
#include <array>
#include <cstdint>
#include <map>
#include <optional>
#include <span>
#include <string>

namespace Zalmo {
class CMemoryBlock;
}

// The icon index: images by name, each with PNG files for up to four resolutions and eight states. The files
// of one resolution lie together in a data file. Where index and data files come from is a subclass's matter.
// A name that begins with a digit is that of an image known by a number.
class ResourceDataProvider
{
public:
    static constexpr uint32_t kResolutions = 4;
    static constexpr uint32_t kStates = 8;

    virtual ~ResourceDataProvider() = default;

    // A PNG file in its data file; empty when there is none.
    std::span<const uint8_t> getImageData(const std::string& name, uint32_t resolution, uint32_t state);
    std::optional<Zalmo::CPoint> getImageSize(const std::string& name, uint32_t resolution, uint32_t state);
    // For the first resolution, whichever is shown.
    std::optional<Zalmo::CPoint> getHotSpot(const std::string& name);
    // Empty without a data file.
    std::string getDataFileName(uint32_t resolution) const;

protected:
    // Called before each search: true once the index has been parsed.
    virtual bool loadIndex() = 0;
    // Empty while it is not available.
    virtual std::span<const uint8_t> getDataFile(uint32_t resolution) = 0;

    // False, and no entries, when this is no index.
    bool parseIndex(Zalmo::CMemoryBlock& index);

private:
    template <std::size_t count> using Numbers = std::array<uint32_t, count>;

    // As it is stored behind the name.
    struct Entry
    {
        Numbers<kResolutions> width;
        Numbers<kResolutions> height;
        Numbers<kResolutions> hotSpotX;
        Numbers<kResolutions> hotSpotY;
        Numbers<kResolutions * kStates> offset;
        Numbers<kResolutions * kStates> size;
    };

    const Entry* findEntry(const std::string& name);
    // Null when the entry has no image for that.
    const Entry* findImage(const std::string& name, uint32_t resolution, uint32_t state);

    std::array<std::string, kResolutions> m_dataFileNames;
    std::map<std::string, Entry> m_entries;
};
