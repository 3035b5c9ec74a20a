#include "framework/platform/resources/icon_index.h"

#include "framework/core/errors/exception.h"
#include "framework/core/memory/block.h"
#include "framework/core/memory/block_container.h"

using Zalmo::CPoint;

namespace {

constexpr std::string_view kMagic = "Lumivorex Icon Resource Index 1.0\n";
constexpr std::size_t kFileNameSize = 128;
constexpr std::size_t kNameSize = 48;

// Up to the first NUL or the end of the field.
std::string readName(Zalmo::CContainer& index, std::size_t fieldSize)
{
    std::string name(fieldSize, 0);
    index.read(name.data(), fieldSize);
    return name.substr(0, name.find('\0'));
}

std::string makeKey(const std::string& name)
{
    const bool isNumber = !name.empty() && name[0] >= '0' && name[0] <= '9';
    return isNumber ? "Alpha_" + name : name;
}

constexpr std::size_t slotOf(uint32_t resolution, uint32_t state)
{
    return resolution * ResourceDataProvider::kStates + state;
}

CPoint pointFrom(uint32_t x, uint32_t y)
{
    return { static_cast<int32_t>(x), static_cast<int32_t>(y) };
}

}

bool ResourceDataProvider::parseIndex(Zalmo::CMemoryBlock& bytes)
{
    constexpr std::size_t kHeaderSize = kMagic.size() + kResolutions * kFileNameSize;
    constexpr std::size_t kEntrySize = kNameSize + sizeof(Entry);
    m_entries.clear();
    if (bytes.size() < kHeaderSize || (bytes.size() - kHeaderSize) % kEntrySize != 0
        || std::string_view(bytes.as<char>(), kMagic.size()) != kMagic)
        return false;

    Zalmo::CBlockContainer index(&bytes);
    index.skipRead(kMagic.size());
    for (std::string& name : m_dataFileNames)
        name = readName(index, kFileNameSize);
    while (index.getPosition() < index.getSize()) {
        Entry& entry = m_entries[readName(index, kNameSize)];
        index.read(&entry, sizeof(entry));
    }
    return true;
}

const ResourceDataProvider::Entry* ResourceDataProvider::findEntry(const std::string& name)
{
    if (!loadIndex())
        return nullptr;
    const auto found = m_entries.find(makeKey(name));
    return found == m_entries.end() ? nullptr : &found->second;
}

const ResourceDataProvider::Entry* ResourceDataProvider::findImage(
    const std::string& name, uint32_t resolution, uint32_t state)
{
    const Entry* entry = resolution < kResolutions && state < kStates ? findEntry(name) : nullptr;
    const std::size_t slot = slotOf(resolution, state);
    return entry && entry->offset[slot] && entry->size[slot] ? entry : nullptr;
}

std::span<const uint8_t> ResourceDataProvider::getImageData(
    const std::string& name, uint32_t resolution, uint32_t state)
{
    const Entry* entry = findImage(name, resolution, state);
    if (!entry)
        return {};
    const std::span<const uint8_t> file = getDataFile(resolution);
    const std::size_t offset = entry->offset[slotOf(resolution, state)];
    const std::size_t size = entry->size[slotOf(resolution, state)];
    if (offset > file.size() || size > file.size() - offset)
        return {};
    return file.subspan(offset, size);
}

std::optional<CPoint> ResourceDataProvider::getImageSize(
    const std::string& name, uint32_t resolution, uint32_t state)
{
    const Entry* entry = findImage(name, resolution, state);
    if (!entry || !entry->width[resolution] || !entry->height[resolution])
        return std::nullopt;
    return pointFrom(entry->width[resolution], entry->height[resolution]);
}

std::optional<CPoint> ResourceDataProvider::getHotSpot(const std::string& name)
{
    const Entry* entry = findEntry(name);
    if (!entry)
        return std::nullopt;
    return pointFrom(entry->hotSpotX[0], entry->hotSpotY[0]);
}

std::string ResourceDataProvider::getDataFileName(uint32_t resolution) const
{
    return resolution < kResolutions ? m_dataFileNames[resolution] : std::string();
}
