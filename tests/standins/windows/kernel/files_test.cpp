/*
 * Checks the Windows file functions against a real folder tree. Drive C: stands for the folder
 * named by DIRIVO_HOME and Z: for the root of the real disk. The fixture makes a folder with one
 * file of four bytes for each test and removes it afterwards, so sizes of 4 and 0 tell whether
 * that file was kept or emptied. Tests prepare or inspect files through the standard library and
 * act on them through the Windows calls, which shows that both see the same files.
 */
#include "standins/windows/errors.h"
#include "standins/windows/files.h"
#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>

namespace fs = std::filesystem;
using testing::ElementsAre;

namespace {

class Files : public testing::Test
{
protected:
    void SetUp() override
    {
        fs::create_directories(m_home / "Temp/Photos");
        std::ofstream(m_home / "Temp/Photos/Beach.TIF") << "sand";
    }

    void TearDown() override
    {
        fs::remove_all(m_home / "Temp/Photos");
        // SpecialFoldersAreMadeOnRequest expects this folder to be missing at first, so it must
        // not remain for the next run.
        fs::remove_all(m_home / "ProgramData");
    }

    static HANDLE open(const WCHAR* path, DWORD access, DWORD disposition, DWORD share = 0)
    {
        return CreateFileW(path, access, share, nullptr, disposition, FILE_ATTRIBUTE_NORMAL, nullptr);
    }

    // Expected paths are compared with this one, so links in it are resolved first. canonical
    // throws if the folder does not exist.
    fs::path m_home = fs::canonical(std::getenv("DIRIVO_HOME"));
};

}

TEST_F(Files, WindowsPathsLeadToRealFiles)
{
    // Names that exist are found in any letter case and come back as the disk spells them; missing
    // ones keep the spelling given. ".." stops at the root of the drive, so C:\..\..\etc\passwd
    // stays inside the home folder. Other drives, network paths, empty paths and paths with a zero
    // inside give an empty result. That last one needs its length of 6, as the literal would
    // otherwise end at the zero.
    const struct
    {
        std::u16string_view path;
        std::string place;
    } cases[] = {
        { u"C:\\Temp\\Photos\\Beach.TIF", m_home / "Temp/Photos/Beach.TIF" },
        { u"c:/temp/PHOTOS/beach.tif", m_home / "Temp/Photos/Beach.TIF" },
        { u"C:\\temp\\New\\Deep.txt", m_home / "Temp/New/Deep.txt" },
        { u"C:\\Temp\\.\\Photos\\..\\x", m_home / "Temp/x" },
        { u"C:\\..\\..\\etc\\passwd", m_home / "etc/passwd" },
        { u"C:\\", m_home },
        { u"Z:\\", "/" },
        { u"Z:\\ETC\\Passwd", "/etc/passwd" },
        { u"D:\\x", "" },
        { u"\\\\server\\share\\x", "" },
        { u"", "" },
        { std::u16string_view(u"C:\\a\0b", 6), "" },
    };
    for (const auto& [path, place] : cases)
        EXPECT_EQ(toHostPath(path), place) << testing::PrintToString(path);

    EXPECT_EQ(toWindowsPath(m_home.native() + "/Temp/Photos"), u"C:\\Temp\\Photos");
    EXPECT_EQ(toWindowsPath(m_home.native()), u"C:\\");
    // A neighbour whose name merely begins like the home folder is not on C:, so comparing
    // prefixes must stop at a whole name.
    EXPECT_TRUE(toWindowsPath(m_home.native() + "2/a").starts_with(u"Z:\\"));
    EXPECT_EQ(toWindowsPath("/etc/passwd"), u"Z:\\etc\\passwd");
}

TEST_F(Files, NamesThatAreNoTextComeBackUnchanged)
{
    // A byte that is not UTF-8, and names that Windows would read as a separator, a drive or a way
    // up. On the real disk each is a single file name and has to survive the way there and back.
    for (const char* name : { "caf\xE9 \xF0\x9F\x8C\x8A", "a\\b", "C:x", "..\\..\\x" }) {
        const std::string path = m_home / "Temp/Photos" / name;
        std::ofstream(path) << "x";
        EXPECT_EQ(toHostPath(toWindowsPath(path)), path);
    }
}

// "notes.txt" and "Notes.txt" are two files there, and one must not go for the other.
TEST_F(Files, OnlyReadingTakesAnotherLetterCaseOnTheRealDisk)
{
    const fs::path photos = m_home / "Temp/Photos";
    const std::u16string folder = u"Z:" + photos.u16string();
    const std::u16string other = folder + u"/beach.tif", third = folder + u"/BEACH.TIF";
    const HANDLE reader = open(other.c_str(), GENERIC_READ, OPEN_EXISTING);
    EXPECT_EQ(GetFileSize(reader, nullptr), 4u);
    CloseHandle(reader);

    // Only "Beach.TIF" exists, so anything that would change or remove it under another spelling
    // must fail.
    EXPECT_EQ(open(other.c_str(), GENERIC_WRITE, OPEN_EXISTING), INVALID_HANDLE_VALUE);
    EXPECT_FALSE(DeleteFileW(other.c_str()));
    EXPECT_FALSE(MoveFileW(other.c_str(), third.c_str()));
    EXPECT_FALSE(RemoveDirectoryW((folder + u"/../photos").c_str()));
    // Makes a second, empty file beside the first. The move then renames that one, leaving four
    // bytes in "Beach.TIF" and none in "BEACH.TIF". The real disk has to tell letter cases apart
    // for this.
    CloseHandle(open(other.c_str(), GENERIC_WRITE, CREATE_ALWAYS));
    EXPECT_TRUE(MoveFileExW(other.c_str(), third.c_str(), MOVEFILE_REPLACE_EXISTING));
    EXPECT_EQ(fs::file_size(photos / "Beach.TIF"), 4u);
    EXPECT_EQ(fs::file_size(photos / "BEACH.TIF"), 0u);
}

TEST_F(Files, DispositionsDecideWhatIsMadeAndEmptied)
{
    const WCHAR* kOld = u"C:\\Temp\\Photos\\beach.tif";
    const WCHAR* kNew = u"C:\\Temp\\Photos\\new";
    // The order matters: the third row makes the file that the first two miss, and the old file
    // keeps its four bytes until CREATE_ALWAYS empties it. A size of -1 means that opening must
    // fail.
    const struct
    {
        const WCHAR* path;
        DWORD disposition;
        DWORD error;
        int64_t size;
    } cases[] = {
        { kNew, OPEN_EXISTING, ERROR_FILE_NOT_FOUND, -1 },
        { kNew, TRUNCATE_EXISTING, ERROR_FILE_NOT_FOUND, -1 },
        { kNew, CREATE_NEW, ERROR_SUCCESS, 0 },
        { kOld, CREATE_NEW, ERROR_ALREADY_EXISTS, -1 },
        { kOld, OPEN_ALWAYS, ERROR_ALREADY_EXISTS, 4 },
        { kOld, OPEN_EXISTING, ERROR_SUCCESS, 4 },
        { kOld, CREATE_ALWAYS, ERROR_ALREADY_EXISTS, 0 },
        { u"C:\\Temp\\Photos", OPEN_EXISTING, ERROR_ACCESS_DENIED, -1 },
    };
    for (const auto& [path, disposition, error, size] : cases) {
        const HANDLE file = open(path, GENERIC_READ | GENERIC_WRITE, disposition);
        // ERROR_ALREADY_EXISTS also comes with a valid handle, when an existing file was opened or
        // emptied. Success has to clear the error, since the third row follows one that failed.
        EXPECT_EQ(GetLastError(), error) << disposition;
        ASSERT_EQ(file != INVALID_HANDLE_VALUE, size >= 0) << disposition;
        if (size < 0)
            continue;
        EXPECT_EQ(GetFileSize(file, nullptr), size) << disposition;
        EXPECT_TRUE(CloseHandle(file));
        // A closed handle is refused rather than closed twice.
        EXPECT_FALSE(CloseHandle(file));
    }
}

TEST_F(Files, OthersMayDoWhatTheOpenerAllows)
{
    const WCHAR* kPath = u"C:\\Temp\\Photos\\Beach.TIF";
    const HANDLE reader = open(kPath, GENERIC_READ, OPEN_EXISTING, FILE_SHARE_READ);
    // CREATE_ALWAYS would empty the file, so the sharing check has to come first; the size of 4
    // below proves that it does.
    EXPECT_EQ(open(kPath, GENERIC_WRITE, CREATE_ALWAYS, FILE_SHARE_READ), INVALID_HANDLE_VALUE);
    EXPECT_EQ(GetLastError(), ERROR_SHARING_VIOLATION);
    EXPECT_FALSE(DeleteFileW(kPath));
    EXPECT_EQ(GetFileSize(reader, nullptr), 4u);

    const HANDLE second = open(kPath, GENERIC_READ, OPEN_EXISTING, FILE_SHARE_READ);
    EXPECT_NE(second, INVALID_HANDLE_VALUE);
    CloseHandle(second);
    CloseHandle(reader);
    EXPECT_TRUE(DeleteFileW(kPath));
}

TEST_F(Files, TakeThePlaceOfOthersOnlyWhenTold)
{
    const WCHAR *from = u"C:\\Temp\\Photos\\Beach.TIF", *to = u"C:\\Temp\\Photos\\Harbour.TIF";
    std::ofstream(m_home / "Temp/Photos/Harbour.TIF") << "water and ships";
    EXPECT_FALSE(MoveFileW(from, to));
    const HANDLE reader = open(to, GENERIC_READ, OPEN_EXISTING, FILE_SHARE_READ);
    // The reader shares reading only, which also keeps the file from being replaced until its
    // handle is closed.
    EXPECT_FALSE(MoveFileExW(from, to, MOVEFILE_REPLACE_EXISTING));
    CloseHandle(reader);
    EXPECT_TRUE(MoveFileExW(from, to, MOVEFILE_REPLACE_EXISTING));
    // The target held 15 bytes before, so 4 shows that the moved file has taken its place.
    EXPECT_EQ(fs::file_size(m_home / "Temp/Photos/Harbour.TIF"), 4u);
    EXPECT_FALSE(fs::exists(m_home / "Temp/Photos/Beach.TIF"));
}

TEST_F(Files, PositionsGoPastFourGigabytes)
{
    const HANDLE file =
        open(u"C:\\Temp\\Photos\\large", GENERIC_READ | GENERIC_WRITE, CREATE_NEW, FILE_SHARE_READ);
    // The high part counts units of 4 GB: 1 and a low part of 0 give position 4294967296, which
    // SetEndOfFile makes the size.
    LONG high = 1;
    EXPECT_EQ(SetFilePointer(file, 0, &high, FILE_BEGIN), 0u);
    EXPECT_TRUE(SetEndOfFile(file));
    DWORD sizeHigh = 0;
    EXPECT_EQ(GetFileSize(file, &sizeHigh), 0u);
    EXPECT_EQ(sizeHigh, 1u);

    // Not 0 beforehand, so that the read at the end must itself report that it got nothing.
    DWORD count = 7;
    char byte = 'x';
    EXPECT_TRUE(ReadFile(file, &byte, 1, &count, nullptr));
    EXPECT_EQ(count, 0u);
    // One step back from 4294967296 is 0xFFFFFFFF, the very value of INVALID_SET_FILE_POINTER.
    // Only the last error tells this position from a failure.
    EXPECT_EQ(SetFilePointer(file, -1, nullptr, FILE_CURRENT), 0xFFFFFFFF);
    EXPECT_EQ(GetLastError(), ERROR_SUCCESS);
    EXPECT_TRUE(ReadFile(file, &byte, 1, &count, nullptr));
    EXPECT_EQ(count, 1u);
    // The stretch gained by SetEndOfFile reads as zeros.
    EXPECT_EQ(byte, 0);

    EXPECT_EQ(SetFilePointer(file, -1, nullptr, FILE_BEGIN), INVALID_SET_FILE_POINTER);
    EXPECT_EQ(GetLastError(), ERROR_NEGATIVE_SEEK);
    CloseHandle(file);
}

TEST_F(Files, SearchesListWhatMatches)
{
    for (const char* name : { "a.txt", "B.TXT", "c.text", ".txt" })
        std::ofstream(m_home / "Temp/Photos" / name) << "x";
    // A script that empties the folder by the names listed must not delete a file outside.
    std::ofstream(m_home / "Temp/Photos/..\\victim.txt") << "x";

    const auto list = [](const WCHAR* pattern) {
        std::vector<std::u16string> names;
        WIN32_FIND_DATAW data;
        const HANDLE search = FindFirstFileW(pattern, &data);
        if (search == INVALID_HANDLE_VALUE)
            return names;
        do
            names.push_back(data.cFileName);
        while (FindNextFileW(search, &data));
        // The loop also ends when a search breaks off, so the error has to confirm that the list
        // was complete.
        EXPECT_EQ(GetLastError(), ERROR_NO_MORE_FILES);
        EXPECT_TRUE(FindClose(search));
        return names;
    };
    // The order ignores letter case. The backslash in the odd name, 0x5C, is listed as the lone
    // surrogate 0xDC5C, so the name put behind a folder does not lead out of it.
    EXPECT_THAT(list(u"C:\\Temp\\photos\\*"),
        ElementsAre(
            u".", u"..", u"..\xDC5Cvictim.txt", u".txt", u"a.txt", u"B.TXT", u"Beach.TIF", u"c.text"));
    EXPECT_THAT(
        list(u"C:\\Temp\\photos\\*.txt"), ElementsAre(u"..\xDC5Cvictim.txt", u".txt", u"a.txt", u"B.TXT"));
    // The question mark takes exactly one character, which leaves out ".txt", while the star may
    // stand for none or several.
    EXPECT_THAT(list(u"C:\\Temp\\photos\\?.t*t"), ElementsAre(u"a.txt", u"B.TXT", u"c.text"));
    EXPECT_THAT(list(u"C:\\Temp\\photos\\none*"), ElementsAre());
    EXPECT_EQ(GetLastError(), ERROR_FILE_NOT_FOUND);
}

TEST_F(Files, LinksGoWithoutWhatTheyLeadTo)
{
    // The link leads to its own folder, which still holds a file. Following it would make
    // RemoveDirectoryW fail as not empty.
    fs::create_symlink(m_home / "Temp/Photos", m_home / "Temp/Photos/Loop");
    const WCHAR* kLink = u"C:\\Temp\\Photos\\Loop";
    EXPECT_EQ(GetFileAttributesW(kLink), FILE_ATTRIBUTE_DIRECTORY | FILE_ATTRIBUTE_REPARSE_POINT);
    EXPECT_TRUE(RemoveDirectoryW(kLink));
    EXPECT_EQ(GetFileAttributesW(kLink), INVALID_FILE_ATTRIBUTES);
    // The folder is still not empty, so removing the link has left its contents alone.
    EXPECT_FALSE(RemoveDirectoryW(u"C:\\Temp\\Photos"));
    EXPECT_EQ(GetLastError(), ERROR_DIR_NOT_EMPTY);
    EXPECT_FALSE(RemoveDirectoryW(u"C:\\Temp\\Photos\\Beach.TIF"));
    EXPECT_EQ(GetLastError(), ERROR_DIRECTORY);
}

TEST_F(Files, SpecialFoldersAreMadeOnRequest)
{
    WCHAR path[MAX_PATH];
    EXPECT_FALSE(SHGetSpecialFolderPathW(nullptr, path, CSIDL_COMMON_APPDATA, FALSE));
    ASSERT_TRUE(SHGetSpecialFolderPathW(nullptr, path, CSIDL_COMMON_APPDATA, TRUE));
    EXPECT_EQ(GetFileAttributesW(path), FILE_ATTRIBUTE_DIRECTORY);
    // Too small a buffer gives the size needed with the closing zero, 9; success gives the length
    // without it, 8.
    EXPECT_EQ(GetTempPathW(3, path), 9u);
    EXPECT_EQ(GetTempPathW(MAX_PATH, path), 8u);
    EXPECT_EQ(path, std::u16string_view(u"C:\\Temp\\"));
}

// Whatever other programs do to a large folder, and to the folders around it.
TEST_F(Files, NamesInLargeFoldersAreFoundInAnyCase)
{
    const fs::path folder = m_home / "Temp/Photos/Many";
    const auto fill = [&](const std::string& prefix) {
        fs::create_directory(folder);
        for (int number = 0; number < 1000; ++number)
            std::ofstream(folder / (prefix + std::to_string(number)));
    };
    const auto find = [](const std::u16string& name) {
        return fs::path(toHostPath(u"C:\\Temp\\Photos\\Many\\" + name)).filename();
    };
    fill("Picture");
    // Each step below changes the folder behind the back of toHostPath. Names remembered from an
    // earlier call must not outlive such a change.
    EXPECT_EQ(find(u"PICTURE7"), "Picture7");
    // With no such file the name comes back as it was asked for.
    EXPECT_EQ(find(u"new"), "new");

    std::ofstream(folder / "New");
    EXPECT_EQ(find(u"new"), "New");
    std::ofstream(folder / "NEW");
    EXPECT_EQ(find(u"new"), "NEW");
    // Of the two spellings one is gone, so the search has to fall back to the other, and "Newer"
    // must be found as well.
    fs::rename(folder / "NEW", folder / "Newer");
    EXPECT_EQ(find(u"new"), "New");
    EXPECT_EQ(find(u"NEWER"), "Newer");
    fs::remove(folder / "New");
    EXPECT_EQ(find(u"new"), "new");

    fs::rename(folder, m_home / "Temp/Photos/Moved");
    EXPECT_EQ(find(u"PICTURE7"), "PICTURE7");
    // A new folder now stands at the path of the moved one, with other spellings. The path alone
    // therefore does not show whether remembered names still hold; the same is tried below after
    // deleting the folder.
    fill("picTURE");
    EXPECT_EQ(find(u"PICTURE7"), "picTURE7");
    fs::remove_all(folder);
    fill("pictURE");
    EXPECT_EQ(find(u"PICTURE7"), "pictURE7");
}
