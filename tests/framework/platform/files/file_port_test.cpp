/*
 * Checks ports and the containers built on them against real files. The framework does the reading
 * and writing, and the helpers of the fixture then show what is really on the disk. Failures are
 * expected as the codes of thrown errors. Several tests go on with one port, so the position that
 * each call leaves behind matters to the next.
 */
#include "framework/platform/files/file_container.h"

#include "framework/core/memory/memory_container.h"
#include "standins/windows/errors.h"
#include "tests/framework/platform/files/file_fixture.h"

namespace fs = std::filesystem;

namespace Zalmo {
namespace {

TEST_F(FileTest, PortsReadAndWriteAtOnePosition)
{
    CFilePort port(CFile(folder, "data", IfMissing::Create), OpenMode::ReadWrite);
    port.write("0123456789", 10);
    char buffer[4];
    port.readAt(buffer, 4, 2);
    EXPECT_EQ(std::string(buffer, 4), "2345");
    // The four bytes read at 2 left the position at 6, so one further is 7, and this read ends at
    // 8. From there -8 leads back to 0 for the x.
    port.readAtRelative(buffer, 1, 1);
    EXPECT_EQ(buffer[0], '7');
    port.writeAtRelative("x", 1, -8);
    port.writeAt("y", 1, 9);
    EXPECT_EQ(port.getPosition(), 10u);
    EXPECT_EQ(read("data"), "x12345678y");

    // Growing from 10 to 12 bytes fills the new end with zeros. Cutting to 0 must also pull back
    // the position, which stood at 10.
    port.setSize(12);
    EXPECT_EQ(read("data"), std::string("x12345678y\0\0", 12));
    port.setSize(0);
    EXPECT_EQ(port.getPosition(), 0u);
    EXPECT_EQ(port.getSize(), 0u);
}

TEST_F(FileTest, PortsMoveEveryByteOrThrow)
{
    write("five", "12345");
    CFilePort port(CFile(folder, "five", IfMissing::Fail), OpenMode::Read);
    char buffer[8];
    EXPECT_EQ(systemErrorOf([&] { port.read(buffer, 8); }), ERROR_HANDLE_EOF);
    port.setPosition(5);
    EXPECT_EQ(systemErrorOf([&] { port.read(buffer, 1); }), ERROR_HANDLE_EOF);
    // Reading nothing is no error, even at the end of the file.
    port.read(buffer, 0);
    port.readAt(buffer, 5, 0);
    EXPECT_TRUE(port.isOpen());

    // On Linux, /dev/full refuses what is written to it for lack of space.
    CFilePort full(CFile("Z:\\dev\\full"), OpenMode::ReadWrite);
    EXPECT_EQ(systemErrorOf([&] { full.write(buffer, 8); }), ERROR_DISK_FULL);
}

TEST_F(FileTest, PortsOpenOnlyWhatOthersAllow)
{
    write("shared", "");
    const CFile file(folder, "shared", IfMissing::Fail);
    const auto errorOfTwo = [&](OpenMode first, OpenMode second) {
        // Stays open until the return, so the second port meets the sharing rules of the first.
        const CFilePort held(file, first);
        return systemErrorOf([&] { CFilePort(file, second); });
    };
    EXPECT_EQ(errorOfTwo(OpenMode::Read, OpenMode::ReadWrite), 0u);
    EXPECT_EQ(errorOfTwo(OpenMode::ReadOnlyForAll, OpenMode::ReadWrite), ERROR_SHARING_VIOLATION);
    EXPECT_EQ(errorOfTwo(OpenMode::ReadWrite, OpenMode::Read), 0u);
    EXPECT_EQ(errorOfTwo(OpenMode::ReadWrite, OpenMode::ReadWrite), ERROR_SHARING_VIOLATION);

    // A failed open must not leave the port on its earlier file.
    CFilePort port(file, OpenMode::Read);
    EXPECT_EQ(systemErrorOf([&] { port.open(CFile(CVolEntry::atPath(u"C:\\none")), OpenMode::Read); }),
        ERROR_FILE_NOT_FOUND);
    EXPECT_FALSE(port.isOpen());
}

TEST_F(FileTest, FilesMayBeLargerThanFourGigabytes)
{
    write("large", "");
    // Cut to 32 bits, this size would be 1 and the position of the last byte 0.
    fs::resize_file(place / "large", (uint64_t { 1 } << 32) + 1);
    CFileContainer large(CFile(folder, "large", IfMissing::Fail), OpenMode::Read);
    EXPECT_EQ(large.getSize(), (uint64_t { 1 } << 32) + 1);
    large.setReadPosition(uint64_t { 1 } << 32);
    EXPECT_EQ(large.readU8Value(), 0);
    // This size equals INVALID_FILE_SIZE, which GetFileSize also returns on failure, and must
    // still count as a size.
    fs::resize_file(place / "large", ~uint32_t { 0 });
    EXPECT_EQ(CFilePort(CFile(folder, "large", IfMissing::Fail), OpenMode::Read).getSize(), 0xFFFFFFFFu);
}

TEST_F(FileTest, ContainersStoreInTheirFile)
{
    CFilePort port(CFile(folder, "data", IfMissing::Create), OpenMode::ReadWrite);
    {
        CFileContainer container(port);
        container.byteSwap = true;
        container.writeU16Value('ab');
        // Two bytes are written so far. Going on at 4 leaves a gap at 2 and 3, which reads as
        // zeros.
        container.setWritePosition(4);
        container.writeU8Value('c');
        EXPECT_EQ(container.getSize(), 5u);
        container.setReadPosition(0);
        EXPECT_EQ(container.readU16Value(), 'ab');
        container.flush();
    }
    // The container only borrowed the port, so its end does not close it.
    EXPECT_TRUE(port.isOpen());
    EXPECT_EQ(read("data"), std::string("ab\0\0c", 5));

    CMemoryContainer copy(1);
    CFileContainer source(port);
    copy.copyFrom(source);
    EXPECT_EQ(copy.getSize(), 5u);
}

}
}
