/*
 * Checks how volumes are found and what they tell about their drive. A volume can come from a kind
 * and number or from any entry on it, and is compared here by its root. Answers about diskettes
 * and sizes need drives that the test system lacks, so a derived class supplies their raw values.
 */
#include "framework/platform/files/volume.h"

#include "standins/windows/errors.h"
#include "standins/windows/volumes.h"
#include "tests/framework/platform/files/file_fixture.h"

namespace Zalmo {
namespace {

CStr rootOf(const CVolume& volume)
{
    return volume.getRootDirectory().getPath();
}

TEST(Volume, IsFoundByNumberOrEntry)
{
    EXPECT_EQ(countLogicalDrives(), 2u);
    // The number counts the drives that are there, not the letters: 1 is Z:, and 2 is past the
    // end.
    EXPECT_EQ(rootOf(CVolume(VolumeKind::Drive, 0)), "C:\\");
    EXPECT_EQ(rootOf(CVolume(VolumeKind::Drive, 1)), "Z:\\");
    EXPECT_EQ(systemErrorOf([] { CVolume(VolumeKind::Drive, 2); }), ERROR_INVALID_DRIVE);
    EXPECT_EQ(rootOf(CVolume(VolumeKind::System)), "C:\\");
    // Drive D: is not among the two counted; the root is taken from the path alone.
    EXPECT_EQ(rootOf(CVolume(CVolEntry::atPath(u"D:\\Data\\x.bin"))), "D:\\");
    EXPECT_EQ(rootOf(CVolume(CVolEntry::atPath(u"\\\\srv\\pub\\a\\b"))), "\\\\srv\\pub\\");
    EXPECT_EQ(CVolume(VolumeKind::System), CVolume(CVolEntry::atPath(u"C:\\x")));
}

TEST(Volume, KnowsItsDrive)
{
    const CVolume system(VolumeKind::System);
    EXPECT_TRUE(system.exists() && system.isFixed());
    EXPECT_FALSE(system.isRemovable() || system.isRemote() || system.isFloppy() || system.isSpecialVolume());
    EXPECT_GE(system.getCapacity(), system.getFreeSpace());
    EXPECT_GT(system.getFreeSpace(), 0u);
    EXPECT_EQ(system.getLabel(), "System");

    // A volume may be made for a missing drive. Its sizes are then 0 and its label is empty,
    // without an error.
    const CVolume none(CVolEntry::atPath(u"Q:\\"));
    EXPECT_FALSE(none.exists());
    EXPECT_EQ(none.getCapacity() + none.getFreeSpace(), 0u);
    EXPECT_TRUE(none.getLabel().isEmpty());
}

struct Drive : CVolume
{
    Drive(uint32_t type, uint32_t sectors)
        : CVolume(VolumeKind::System)
        , type(type)
        , sectors(sectors)
    {
    }
    uint32_t getDriveType() const override { return type; }
    // One sector per cluster and 512 bytes per sector, so the capacity is 512 times sectors.
    CDiskSpace getDiskFreeSpace() const override { return { 1, 512, 0, sectors }; }

    uint32_t type;
    uint32_t sectors;
};

TEST(Volume, TellsDiskettesFromOtherRemovableDisks)
{
    // 2880 sectors of 512 bytes are 1,474,560 bytes, a diskette of 1.44 MB. One sector more is too
    // large.
    constexpr uint32_t kDiskette = 2880;
    EXPECT_TRUE(Drive(DRIVE_REMOVABLE, kDiskette).isFloppy());
    EXPECT_FALSE(Drive(DRIVE_REMOVABLE, kDiskette + 1).isFloppy());
    EXPECT_FALSE(Drive(DRIVE_FIXED, kDiskette).isFloppy());
    EXPECT_TRUE(Drive(DRIVE_CDROM, 1).isRemovable());
    EXPECT_TRUE(Drive(DRIVE_CDROM, 1).isOpticalDrive());
    // The product, 2,199,023,255,040, does not fit into 32 bits, so it must be formed in 64.
    EXPECT_EQ(Drive(DRIVE_FIXED, ~0u).getCapacity(), uint64_t { 512 } * ~0u);
}

}
}
