/*
 * Checks entries, files and folders on a file system that maps Windows paths to a real place on
 * disk, where the fixture writes and reads directly. Entries made with atPath are not checked for
 * existence, while those made from a folder and a name throw a system error if nothing is there.
 * The resolve functions report failure as false instead. The later tests cover listing, removal,
 * system folders, specs for things that may not exist yet, and calls to the shell.
 */
#include "framework/platform/files/entry_spec.h"
#include "framework/platform/files/file_info.h"
#include "framework/platform/files/path_text.h"
#include "framework/platform/files/shell_actions.h"
#include "standins/windows/com.h"
#include "standins/windows/errors.h"
#include "standins/windows/shell_items.h"
#include "standins/windows/windows_driver.h"
#include "tests/framework/platform/files/file_fixture.h"

namespace fs = std::filesystem;
using testing::ElementsAre;

namespace Zalmo {
namespace {

TEST(Entries, KnowTheirNames)
{
    const struct
    {
        const char16_t* path;
        const char* name;
        const char* baseName;
        const char* extension;
        uint32_t type;
        uint32_t depth;
    } cases[] = {
        { u"C:\\Photos\\beach.tif", "beach.tif", "beach", "tif", 'tif\0', 2 },
        { u"C:\\.profile", ".profile", ".profile", "", 0, 1 },
        { u"C:\\a.jpeg2", "a.jpeg2", "a", "jpeg2", 0, 1 },
        { u"C:\\a.\u00E9b", "a.\u00E9b", "a", "\u00E9b", 'b' << 16, 1 },
        { u"C:\\Photos\\Old.Ones\\", "Old.Ones", "Old", "Ones", 'Ones', 2 },
        { u"C:\\", "System", "System", "", 0, 0 },
        { u"\\\\srv\\pub\\", "", "", "", 0, 0 },
        { u"", "", "", "", 0, 0 },
    };
    for (const auto& [path, name, baseName, extension, type, depth] : cases) {
        SCOPED_TRACE(testing::PrintToString(path));
        const CVolEntry entry = CVolEntry::atPath(path);
        EXPECT_EQ(entry.getName().toStdString(), name);
        EXPECT_EQ(entry.getLeafName().toStdString(), name);
        EXPECT_EQ(entry.getNativePath(), CStr(path));
        EXPECT_EQ(entry.getBaseName().toStdString(), baseName);
        EXPECT_EQ(entry.getExtension().toStdString(), extension);
        EXPECT_EQ(entry.getFileType(), type);
        EXPECT_EQ(entry.getDepth(), depth);
    }

    const CVolEntry lower = CVolEntry::atPath(u"C:\\a");
    // A backslash at the end makes no difference, but the case of letters does.
    EXPECT_TRUE(lower.isSamePath(CVolEntry::atPath(u"C:\\a\\")));
    EXPECT_FALSE(lower.isSamePath(CVolEntry::atPath(u"C:\\A\\")));
    EXPECT_EQ(lower.getParent().widePath(), u"C:\\");
    // The parent of a root is the root itself, so a loop that climbs the parents has to look for
    // the root and not for an empty entry.
    EXPECT_EQ(lower.getParent().getParent().widePath(), u"C:\\");
}

TEST_F(FileTest, EntriesMustExistOrAreMade)
{
    write("old.txt", "old");
    fs::create_directory(place / "sub");
    // Each helper gives the system error that the constructor throws, or 0 if it succeeds.
    const auto file = [&](const char* name, IfMissing ifMissing) {
        return systemErrorOf([&] { CFile(folder, name, ifMissing); });
    };
    const auto directory = [&](const char* name, IfMissing ifMissing) {
        return systemErrorOf([&] { CDirectory(folder, name, ifMissing); });
    };
    EXPECT_EQ(file("old.txt", IfMissing::Fail), 0u);
    EXPECT_EQ(file("none.txt", IfMissing::Fail), ERROR_FILE_NOT_FOUND);
    EXPECT_EQ(file("sub", IfMissing::Fail), ERROR_FILE_NOT_FOUND);
    // Create does not help when a folder already has the name: the answer is the same as for a
    // missing file. A folder asked for where a file stands gives ERROR_DIRECTORY.
    EXPECT_EQ(file("sub", IfMissing::Create), ERROR_FILE_NOT_FOUND);
    EXPECT_EQ(directory("sub", IfMissing::Fail), 0u);
    EXPECT_EQ(directory("none", IfMissing::Fail), ERROR_DIRECTORY);
    EXPECT_EQ(directory("old.txt", IfMissing::Create), ERROR_DIRECTORY);
    EXPECT_EQ(systemErrorOf([&] { CVolEntry(folder, "none"); }), ERROR_FILE_NOT_FOUND);
    EXPECT_EQ(systemErrorOf([] { CVolEntry(CDirectory(), "old.txt"); }), ERROR_FILE_NOT_FOUND);
    EXPECT_FALSE(has("none"));

    EXPECT_EQ(file("new.txt", IfMissing::Create), 0u);
    EXPECT_EQ(directory("new", IfMissing::Create), 0u);
    EXPECT_TRUE(fs::is_regular_file(place / "new.txt"));
    EXPECT_TRUE(fs::is_directory(place / "new"));
    // Opening with Fail or Create has not touched what the file held.
    EXPECT_EQ(read("old.txt"), "old");

    // Texts from outside may have '/' between the parts.
    EXPECT_EQ(CFile("C:/Temp/Test/old.txt").getName(), "old.txt");
    EXPECT_EQ(CDirectory("C:\\Temp\\Test").widePath(), folder.widePath());

    const CFileInfo info { CVolEntry(folder, "old.txt") };
    EXPECT_EQ(info.size, 3u);
    EXPECT_FALSE(info.isDirectory || info.isHidden || info.isReadOnly);
    // File times count steps of 100 ns, so a minute is 60 * 10000000.
    constexpr uint64_t kMinute = 600000000;
    // Allows a minute either way in one unsigned comparison. If the file is 5 steps newer than the
    // clock, the difference wraps round, and adding the minute brings it back to 599999995.
    EXPECT_LT(getSystemFileTime() - info.times.modified + kMinute, 2 * kMinute);
    EXPECT_TRUE(CFileInfo(CVolEntry()).isHidden);
}

TEST_F(FileTest, PathTextsMakeWhatIsMissing)
{
    CFile file;
    // Without Create a missing path gives false and makes nothing. With it the folders on the way
    // are made as well as the file.
    EXPECT_FALSE(file.resolvePath("C:\\Temp\\Test\\new\\deep\\out.dat"));
    EXPECT_FALSE(has("new"));
    EXPECT_TRUE(file.resolvePath("C:\\Temp\\Test\\new\\deep\\out.dat", IfMissing::Create));
    EXPECT_EQ(file.widePath(), u"C:\\Temp\\Test\\new\\deep\\out.dat");
    EXPECT_TRUE(file.exists());

    CDirectory directory;
    EXPECT_TRUE(directory.resolvePath("C:/Temp/Test/other/deep/", IfMissing::Create));
    EXPECT_TRUE(has("other/deep"));
    // A file stands there, and drive Q: does not exist, so both calls fail. The name below shows
    // that the directory keeps its earlier value.
    EXPECT_FALSE(directory.resolvePath("C:\\Temp\\Test\\new\\deep\\out.dat", IfMissing::Create));
    EXPECT_FALSE(directory.resolvePath("Q:\\new", IfMissing::Create));
    EXPECT_EQ(directory.getName(), "deep");

    // The texts are taken before the loop, because the loop resolves into the same file and
    // directory objects.
    const CStr paths[] = { file.getPath(), directory.getPath(), "C:\\Temp\\Test\\gone" };
    for (const CStr& path : paths) {
        // Tells the cases apart by address, so the loop variable has to be a reference. The third
        // path exists as neither kind.
        const bool isFile = &path == &paths[0], isDirectory = &path == &paths[1];
        // A new entry for each pass, so that a failed resolve cannot leave the previous one to be
        // tested.
        CVolEntry entry;
        EXPECT_EQ(isFilePath(path), isFile);
        EXPECT_EQ(isDirectoryPath(path), isDirectory);
        EXPECT_EQ(pathExists(path), isFile || isDirectory);
        EXPECT_EQ(resolveEntryPath(path, entry), isFile || isDirectory);
        EXPECT_EQ(resolveFileEntry(entry, file), isFile);
        EXPECT_EQ(resolveDirectoryEntry(entry, directory), isDirectory);
    }

    CStr name("x");
    // The last part need not exist: it comes back as the name, without the slash, and the part
    // before it as the directory. A bare drive gives its root and an empty name, which also
    // replaces the name from before.
    EXPECT_TRUE(splitPathTextAuto("C:/Temp/Test/none/", directory, name));
    EXPECT_EQ(name, "none");
    EXPECT_EQ(directory.widePath(), folder.widePath());
    EXPECT_TRUE(splitPathTextAuto("C:", directory, name));
    EXPECT_EQ(directory.widePath(), u"C:\\");
    EXPECT_TRUE(name.isEmpty());
    EXPECT_FALSE(splitPathTextAuto("", directory, name));
    EXPECT_FALSE(splitPathTextAuto("Q:", directory, name));
}

TEST_F(FileTest, FoldersListTheirChildren)
{
    EXPECT_TRUE(folder.getChildren().empty());
    EXPECT_TRUE(CDirectory().getChildren().empty());
    write("b/inner.txt", "");
    write("a.txt", "");
    std::vector<std::u16string> paths;
    for (const CVolEntry& child : folder.getChildren())
        paths.push_back(child.widePath());
    // Sorted by name, although b was written first. What lies inside b is not listed.
    EXPECT_THAT(paths, ElementsAre(u"C:\\Temp\\Test\\a.txt", u"C:\\Temp\\Test\\b"));
    const CVolEntry file(folder, "a.txt");
    EXPECT_GE(file.getModificationTime(), file.getCreationTime());
    EXPECT_GE(file.getAccessTime(), file.getCreationTime());
    EXPECT_GT(file.getCreationTime(), 0u);
    // A lookup by name ignores case, unlike isSamePath, which compares the texts.
    EXPECT_TRUE(folder.containsFile("A.TXT"));
    EXPECT_TRUE(folder.containsDirectory("b"));
    EXPECT_FALSE(folder.containsDirectory("a.txt"));
    EXPECT_FALSE(CDirectory().containsEntry("a.txt"));
}

// Links must be removed as links. Following one would delete the kept folder or its file, and a
// link that leads nowhere would look missing and keep its folder from becoming empty.
TEST_F(FileTest, RemovingAFolderLeavesWhatItsLinksLeadTo)
{
    write("kept/precious.txt", "precious");
    write("tree/deep/file.txt", "");
    fs::create_directory_symlink(place / "kept", place / "tree/deep/folder link");
    fs::create_symlink(place / "kept/precious.txt", place / "tree/file link");
    fs::create_symlink(place / "nowhere", place / "tree/dead link");
    fs::create_directory_symlink(place / "kept", place / "link");

    CVolEntry(folder, "tree").remove();
    CVolEntry(folder, "link").remove();
    EXPECT_FALSE(has("tree"));
    // Asks about the link itself, since a plain test for existence would follow it to the kept
    // folder.
    EXPECT_FALSE(fs::is_symlink(place / "link"));
    EXPECT_EQ(read("kept/precious.txt"), "precious");

    // Made with atPath because the constructor with a folder and a name would already throw, and
    // the error would not come from remove.
    EXPECT_EQ(
        systemErrorOf([&] { CVolEntry::atPath(u"C:\\Temp\\Test\\tree").remove(); }), ERROR_FILE_NOT_FOUND);
    EXPECT_NE(systemErrorOf([] { CDirectory().remove(); }), 0u);
}

TEST_F(FileTest, SystemFoldersHaveNumbers)
{
    EXPECT_EQ(CDirectory(SystemFolder::Swap).widePath(), u"C:\\Temp\\");
    EXPECT_EQ(CDirectory(SystemFolder::Windows).widePath(), u"C:\\Windows\\");
    EXPECT_EQ(CDirectory(static_cast<SystemFolder>(8)).getName(), "Roaming");
    // A number that stands for no known folder falls back to the current one.
    EXPECT_EQ(
        CDirectory(static_cast<SystemFolder>(99)).widePath(), CDirectory(SystemFolder::Current).widePath());

    const CVolEntry systemRoot = CVolEntry::atPath(u"C:\\");
    const CVolEntry otherRoot = CVolEntry::atPath(u"Z:\\");
    EXPECT_EQ(CDirectory(SystemFolder::Swap, systemRoot).widePath(), u"C:\\Temp\\");
    // The swap folder lies on C:, so for another volume the root of that volume is given.
    EXPECT_EQ(CDirectory(SystemFolder::Swap, otherRoot).widePath(), u"Z:\\");
    EXPECT_TRUE(CDirectory(otherRoot).isRoot());
    EXPECT_FALSE(folder.isRoot());
}

TEST_F(FileTest, SpecsNameWhatMayNotExist)
{
    write("there.txt", "");
    CEntrySpec spec("C:\\Temp\\Test\\new.tar.gz");
    // The text is split at the last dot, so just "gz" is the extension. As long as the kind is
    // unknown, the spec passes for both a file and a folder.
    EXPECT_EQ(spec.getFullPath(), "C:\\Temp\\Test\\new.tar.gz");
    EXPECT_EQ(spec.getBaseName(), "new.tar");
    EXPECT_EQ(spec.getExtension(), "gz");
    EXPECT_TRUE(spec.isFile() && spec.isDirectory());
    spec.setKind(CEntrySpec::Kind::Directory);
    EXPECT_FALSE(spec.isFile());

    const CEntrySpec existing { CVolEntry(folder, "there.txt") };
    EXPECT_TRUE(existing.isFile());
    EXPECT_FALSE(existing.isDirectory());
    // A name without a dot gives an empty base name here, while CVolEntry gives the whole name for
    // ".profile", which has no extension either.
    EXPECT_TRUE(CEntrySpec(folder, "readme").getBaseName().isEmpty());
    EXPECT_TRUE(CEntrySpec(CVolEntry::atPath(u"C:\\none")).getName().isEmpty());
}

TEST_F(FileTest, TheShellShowsAndOpens)
{
    std::vector<std::string> commands;
    // Keeps the commands instead of starting anything. The handler refers to the local list, so it
    // is taken out again before the test ends.
    WindowsDriver::setShellHandler([&](const std::string& verb, const std::string& command) {
        commands.push_back(verb + ": " + command);
        return true;
    });
    write("My Text, 1.txt", "");
    const CVolEntry text(folder, "My Text, 1.txt");
    text.reveal();
    openWithApplication(text, text);
    // Five calls follow one another but three commands arrive: neither an empty entry as the
    // second argument nor the path of a file given as a folder reaches the shell.
    openWithApplication(text, CVolEntry());
    openFolderInExplorer("C:\\Temp\\Test");
    openFolderInExplorer(text.getPath());
    WindowsDriver::setShellHandler(nullptr);
    EXPECT_THAT(commands,
        ElementsAre("open: explorer /n, /e, /select, \"C:\\Temp\\Test\\My Text, 1.txt\"",
            "open: C:\\Temp\\Test\\My Text, 1.txt \"C:\\Temp\\Test\\My Text, 1.txt\"",
            "open: Explorer \"C:\\Temp\\Test\""));

    // Spaces are encoded, while backslashes and the comma stay as they are.
    EXPECT_EQ(fileUrl(text), "file:///C:\\Temp\\Test\\My%20Text,%201.txt");
    EXPECT_TRUE(fileUrl(CVolEntry()).isEmpty());
    EXPECT_TRUE(isShortcut(CVolEntry::atPath(u"C:\\Program.LNK")));
    EXPECT_FALSE(isShortcut(text));
    EXPECT_FALSE(isAlias(text));

    ITEMIDLIST* item = ILCreateFromPathW(u"C:\\Temp\\Test");
    CDirectory shown;
    EXPECT_TRUE(shown.resolveShellItem(item));
    EXPECT_EQ(shown.widePath(), folder.widePath());
    EXPECT_FALSE(shown.resolveShellItem(nullptr));
    // The list came from the shell's allocator and still belongs to the caller after
    // resolveShellItem.
    CoTaskMemFree(item);
}

}
}
