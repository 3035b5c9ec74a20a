/*
 * Checks how paths are taken apart and how the folders of the system are found. The path functions
 * are tested on plain text, without a disk. The last test does need one, as it moves the whole
 * process into a deep folder and back.
 */
#include "framework/platform/files/path.h"

#include "framework/platform/files/special_folders.h"
#include "standins/windows/errors.h"
#include "standins/windows/files.h"
#include "tests/framework/platform/files/file_fixture.h"

namespace Zalmo {
namespace {

TEST(Path, SplitsIntoItsParts)
{
    const struct
    {
        const char16_t* path;
        const char16_t* root;
        const char16_t* directory;
        const char16_t* baseName;
        const char16_t* extension;
        // Null means that there is no parent; an empty text is a parent that is empty, as for a
        // bare file name.
        const char16_t* parent;
    } cases[] = {
        { u"C:\\Photos\\beach.tif", u"C:\\", u"Photos\\", u"beach", u".tif", u"C:\\Photos\\" },
        { u"\\\\srv\\pub\\a\\b.txt", u"\\\\srv\\pub\\", u"a\\", u"b", u".txt", u"\\\\srv\\pub\\a\\" },
        { u"\\\\srv\\pub", u"\\\\srv\\pub", u"", u"", u"", nullptr },
        { u"readme", u"", u"", u"readme", u"", u"" },
        { u"C:\\v1.2\\file", u"C:\\", u"v1.2\\", u"file", u"", u"C:\\v1.2\\" },
        { u"C:\\a\\.profile", u"C:\\", u"a\\", u".profile", u"", u"C:\\a\\" },
        { u"C:\\a\\b\\", u"C:\\", u"a\\b\\", u"", u"", u"C:\\a\\" },
        { u"C:\\a\\", u"C:\\", u"a\\", u"", u"", u"C:\\" },
        { u"C:\\", u"C:\\", u"", u"", u"", nullptr },
        { u"", u"", u"", u"", u"", nullptr },
    };
    // Root, directory, base name and extension joined together give the path again in each case. A
    // dot counts as the start of an extension only within the last name and not at its front, so
    // v1.2 and .profile have none.
    for (const auto& [path, root, directory, baseName, extension, parent] : cases) {
        SCOPED_TRACE(testing::PrintToString(path));
        const CPathParts parts = splitPath(path);
        EXPECT_EQ(parts.root, root);
        EXPECT_EQ(parts.directory, directory);
        EXPECT_EQ(parts.baseName, baseName);
        EXPECT_EQ(parts.extension, extension);
        EXPECT_EQ(parentPath(path), parent ? std::optional<std::u16string>(parent) : std::nullopt);
    }

    std::u16string path = u"C:\\a\\b\\c";
    EXPECT_EQ(parentPathLevels(path, 2), 2u);
    EXPECT_EQ(path, u"C:\\a\\");
    EXPECT_EQ(parentPathLevels(path, 9), 1u);
    EXPECT_EQ(path, u"C:\\");
}

TEST(SpecialFolders, EndInASeparator)
{
    EXPECT_EQ(getWindowsDirectoryPath(), u"C:\\Windows\\");
    EXPECT_EQ(getSystemDirectoryPath(), u"C:\\Windows\\System32\\");
    EXPECT_EQ(getTempPath(), u"C:\\Temp\\");
    // The front of this path depends on the user.
    EXPECT_TRUE(getSpecialFolderPath(CSIDL_APPDATA, true).ends_with(u"\\AppData\\Roaming\\"));
    EXPECT_EQ(systemErrorOf([] { getSpecialFolderPath(0x7FFF, true); }), ERROR_PATH_NOT_FOUND);
}

TEST_F(FileTest, CurrentFolderMayHaveALongPath)
{
    namespace fs = std::filesystem;
    const fs::path before = fs::current_path();
    // Two levels of 200 characters are longer than MAX_PATH, 260, so a buffer of that size would
    // not do.
    const std::string name(200, 'n');
    fs::create_directories(place / name / name);
    fs::current_path(place / name / name);
    const std::u16string path = getCurrentDirectoryPath();
    // The current folder belongs to the whole process, and it must be left before the fixture
    // removes it.
    fs::current_path(before);

    const std::u16string level = std::u16string(200, u'n') + u'\\';
    EXPECT_EQ(path, folder.widePath() + level + level);
}

}
}
