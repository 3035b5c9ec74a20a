/*
 * Checks copying of files and folders, above all the cases in which a careless copy would destroy
 * data: a full disk, a file copied onto itself and a folder copied into itself. Paths may differ
 * in case or lead through links and still mean the same place, so each of these cases is tried by
 * several routes. Results are read back from the disk, not taken from the returned entry alone.
 */
#include "framework/platform/files/file_copy.h"

#include "standins/windows/errors.h"
#include "tests/framework/platform/files/file_fixture.h"
#include "tests/standins/windows/full_disk.h"

namespace fs = std::filesystem;

namespace Zalmo {
namespace {

TEST_F(FileTest, CopiesAFileOverAnother)
{
    write("a.txt", "new");
    write("to/a.txt", "much longer");
    const CVolEntry source(folder, "a.txt");
    const CDirectory target(folder, "to", IfMissing::Fail);
    // An empty entry says that nothing was copied because the name was taken. It is no error, so a
    // caller has to look at the result.
    EXPECT_TRUE(copyEntry(source, target, Overwrite::No).isEmpty());
    EXPECT_EQ(read("to/a.txt"), "much longer");
    EXPECT_EQ(copyEntry(source, target, Overwrite::Yes).widePath(), u"C:\\Temp\\Test\\to\\a.txt");
    // The old text was longer, so this also shows that no end of it is left behind.
    EXPECT_EQ(read("to/a.txt"), "new");
    EXPECT_EQ(copyEntry(source, target, Overwrite::No, "b.txt").getName(), "b.txt");
    EXPECT_EQ(read("to/b.txt"), "new");
    EXPECT_EQ(
        systemErrorOf([&] { copyEntry(CVolEntry(), target, Overwrite::Yes, "c"); }), ERROR_PATH_NOT_FOUND);
    EXPECT_FALSE(has("to/c"));
}

TEST_F(FileTest, ACopyThatFailsLeavesTheOldFile)
{
    write("a.txt", std::string(10000, 'x'));
    write("to/a.txt", "old");
    const CDirectory target(folder, "to", IfMissing::Fail);
    // Set up after the files are written, since the source with its 10000 bytes is itself over the
    // limit. The copy breaks off partway: an existing target must keep its old text, and a new one
    // must not stay behind half written.
    const SmallFilesOnly fullDisk(4096);
    for (const char* name : { "a.txt", "new.txt" })
        EXPECT_NE(
            systemErrorOf([&] { copyEntry(CVolEntry(folder, "a.txt"), target, Overwrite::Yes, name); }), 0u);
    EXPECT_EQ(read("to/a.txt"), "old");
    EXPECT_FALSE(has("to/new.txt"));
}

TEST_F(FileTest, AFileCopiedOntoItselfIsKept)
{
    write("a.txt", "precious");
    fs::create_directory_symlink(place, place / "link");
    fs::create_hard_link(place / "a.txt", place / "twin.txt");
    const CVolEntry source(folder, "a.txt");
    const std::string here = "Z:" + place.native();
    // Four ways to the same folder: itself, other case, a link and another drive. With the
    // source's own name, its name in capitals and a hard link, that makes 12 copies in which
    // opening the target for writing would empty the source.
    for (const CDirectory& sameFolder : { folder, CDirectory("C:\\TEMP\\TEST"),
             CDirectory(folder, "link", IfMissing::Fail), CDirectory(CStr(here.c_str())) })
        for (const char* sameName : { "", "A.TXT", "twin.txt" }) {
            EXPECT_FALSE(copyEntry(source, sameFolder, Overwrite::Yes, sameName).isEmpty());
            EXPECT_EQ(read("a.txt"), "precious");
        }
}

TEST_F(FileTest, CopiesFoldersWithAllThatIsInThem)
{
    write("tree/one.txt", "1");
    write("tree/deep/two.txt", "2");
    write("to/tree/one.txt", "old");
    write("to/tree/other.txt", "other");
    const CVolEntry tree(folder, "tree");
    const CDirectory target(folder, "to", IfMissing::Fail);
    // An existing folder is merged into, even with No: one.txt is replaced, deep is added and
    // other.txt stays, which reads as "1" + "2" + "other".
    EXPECT_TRUE(copyEntry(tree, target, Overwrite::No).isSamePath(CVolEntry(target, "tree")));
    EXPECT_EQ(read("to/tree/one.txt") + read("to/tree/deep/two.txt") + read("to/tree/other.txt"), "12other");

    copyEntry(tree, folder, Overwrite::Yes);
    copyDirectoryContents(CDirectory(tree), CDirectory("C:\\Temp\\TEST\\Tree"));
    // The target folder does not exist, and the call must come back without a throw.
    copyDirectoryContents(CDirectory(tree), CDirectory(CVolEntry::atPath(u"C:\\none")));
    EXPECT_EQ(read("tree/one.txt") + read("tree/deep/two.txt"), "12");
}

TEST_F(FileTest, AFolderIsNotCopiedIntoItself)
{
    write("tree/deep/file.txt", "x");
    fs::create_directory_symlink(place / "tree/deep", place / "way in");
    const CVolEntry tree(folder, "tree");
    // The folder itself, a folder inside it written in other case, and a link from outside that
    // leads into it. Comparing path texts would miss the third.
    for (const char* inside :
        { "C:\\Temp\\Test\\tree", "C:\\temp\\test\\TREE\\deep", "C:\\Temp\\Test\\way in" }) {
        const CDirectory destination(inside);
        EXPECT_EQ(
            systemErrorOf([&] { copyEntry(tree, destination, Overwrite::Yes, "new"); }), ERROR_CANNOT_MAKE)
            << inside;
        // Copying the contents of a folder onto the folder itself has nothing to do and gives 0.
        // Deeper inside it is an error.
        EXPECT_EQ(systemErrorOf([&] { copyDirectoryContents(CDirectory(tree), destination); }),
            destination.getName() == "tree" ? 0 : ERROR_CANNOT_MAKE);
    }
    EXPECT_FALSE(has("tree/new") || has("tree/deep/new"));

    // A neighbour whose name only begins alike is another folder.
    fs::create_directory(place / "tree 2");
    copyEntry(tree, CDirectory("C:\\Temp\\Test\\tree 2"), Overwrite::Yes);
    EXPECT_EQ(read("tree 2/tree/deep/file.txt"), "x");

    // The link leads from deep back up to tree. A copy that followed it would meet the same
    // folders without end, so it has to stop with an error although the target lies outside.
    fs::create_directory_symlink(place / "tree", place / "tree/deep/way up");
    fs::create_directory(place / "to");
    EXPECT_EQ(systemErrorOf([&] { copyEntry(tree, CDirectory("C:\\Temp\\Test\\to"), Overwrite::Yes); }),
        ERROR_CANNOT_MAKE);
}

}
}
