/*
 * Chooses the volumes for swap files and makes the files there. Candidates are the drives asked
 * for or all fixed ones, sorted by free space. Maker then adds files until the volumes are used or
 * the maximum is reached, and passes over a volume that fails. The caller gets at least one file
 * or an exception.
 */
#include "framework/pixmaps/swap_places.h"

#include "framework/core/errors/exception.h"
#include "framework/core/values/time.h"
#include "framework/pixmaps/swap_file.h"
#include "framework/platform/files/directory.h"
#include "framework/platform/files/volume.h"
#include "standins/windows/threads.h"
#include <algorithm>

namespace Zalmo {

namespace {

constexpr std::size_t kMaximumFiles = 16;

struct Place
{
    CVolume volume;
    uint64_t freeSpace;
};

std::vector<CVolume> volumesOf(const std::vector<uint32_t>& drives)
{
    std::vector<CVolume> volumes;
    for (uint32_t drive : drives)
        volumes.emplace_back(CVolEntry::atPath({ static_cast<char16_t>(u'A' - 1 + drive), u':', u'\\' }));
    std::erase_if(volumes, [](const CVolume& volume) { return volume.isRemote(); });
    return volumes;
}

std::vector<CVolume> fixedVolumes()
{
    std::vector<CVolume> volumes;
    for (uint32_t index = 0; index < countLogicalDrives(); ++index)
        volumes.emplace_back(VolumeKind::Drive, index);
    std::erase_if(volumes, [](const CVolume& volume) { return !volume.isFixed(); });
    return volumes;
}

std::vector<Place> placesOn(const std::vector<CVolume>& volumes)
{
    std::vector<Place> places;
    // Whether the volume exists is asked first, so that free space is read only from those that
    // do.
    for (const CVolume& volume : volumes)
        if (volume.exists() && !volume.isOpticalDrive())
            places.push_back({ volume, volume.getFreeSpace() });
    std::ranges::stable_sort(places, std::greater(), &Place::freeSpace);
    return places;
}

// Names that no other process and no earlier run has used.
class Maker
{
public:
    void make(const CDirectory& directory)
    {
        const CStr number = CStr::fromUInt64(files.size());
        // The number is that of the files made so far. A file that fails is not added, and its
        // number is used again.
        files.push_back(std::make_unique<CSwapFile>(directory, m_baseName + number + ".tmp"));
    }
    // Another drive may do when this one does not.
    bool tryToMake(const Place& place)
    {
        if (files.size() == kMaximumFiles)
            return false;
        try {
            make(CDirectory(SystemFolder::Swap, place.volume.getRootDirectory()));
            return true;
        } catch (const CException&) {
            return false;
        }
    }

    std::vector<std::unique_ptr<CSwapFile>> files;

private:
    CStr m_baseName = CStr::fromUInt32(GetCurrentProcessId()) + "_"
        + CStr::fromInt64(CTime::now().toMilliseconds64()) + "_ZHP_";
};

}

std::vector<std::unique_ptr<CSwapFile>> makeSwapFiles(const std::vector<uint32_t>& drives)
{
    std::vector<Place> places = placesOn(drives.empty() ? fixedVolumes() : volumesOf(drives));
    Maker maker;
    // A volume with 150 GB free gets two files of up to 64 GB here and has 22 GB left, for which
    // the next loop makes a third.
    for (Place& place : places)
        while (place.freeSpace > CSwapFile::kSizeLimit && maker.tryToMake(place))
            place.freeSpace -= CSwapFile::kSizeLimit;
    for (const Place& place : places)
        maker.tryToMake(place);
    // The last resort is outside tryToMake, so that its exception reaches the caller.
    if (maker.files.empty())
        maker.make(CDirectory(SystemFolder::Swap));
    return std::move(maker.files);
}

}
