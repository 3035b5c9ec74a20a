#include "standins/windows/files.h"
#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>
#include <sched.h>
#include <sys/mount.h>
#include <sys/stat.h>
#include <unistd.h>

namespace fs = std::filesystem;
using testing::MatchesRegex;

namespace {

class HomeFolder : public testing::Test
{
protected:
    // The fixture is destroyed after a failed ASSERT or a skip as well, so later tests do not
    // inherit the settings of this one.
    ~HomeFolder() override
    {
        setenv("DIRIVO_HOME", m_former.c_str(), 1);
        unsetenv("XDG_DATA_HOME");
        umask(m_formerMask);
    }

    static int permissionsOf(const fs::path& path)
    {
        return static_cast<int>(fs::status(path).permissions());
    }

    // DIRIVO_HOME must be set before the tests start, because a std::string cannot be built from a
    // null pointer.
    const std::string m_former = std::getenv("DIRIVO_HOME");
    // umask() returns the former mask while it sets the new one. With a mask of 0 nothing trims
    // the requested modes, so a 0700 seen later was asked for by the code under test.
    const mode_t m_formerMask = umask(0);
    // Members are initialised in the order of their declaration, so this must stay below m_former.
    const fs::path m_above = fs::canonical(m_former) / "homes";
};

}

TEST_F(HomeFolder, IsForItsUserAlone)
{
    unsetenv("DIRIVO_HOME");
    setenv("XDG_DATA_HOME", (m_above / "data").c_str(), 1);
    EXPECT_EQ(homeFolderError(), "");
    EXPECT_EQ(toHostPath(u"C:\\Temp"), m_above / "data/dirivo/Temp");
    char16_t settings[MAX_PATH];
    EXPECT_TRUE(SHGetSpecialFolderPathW(nullptr, settings, CSIDL_PROGRAM_FILES_COMMON, TRUE));
    // The empty name stands for m_above itself: parents that are made on the way must be private
    // too.
    for (const char* folder : { "", "data", "data/dirivo", "data/dirivo/Program Files/Common Files" })
        EXPECT_EQ(permissionsOf(m_above / folder), 0700) << folder;

    // One that is there already, with another spelling so that it is looked at again.
    chmod((m_above / "data/dirivo").c_str(), 0777);
    setenv("XDG_DATA_HOME", (m_above / "data/").c_str(), 1);
    EXPECT_EQ(homeFolderError(), "");
    EXPECT_EQ(permissionsOf(m_above / "data/dirivo"), 0700);
}

TEST_F(HomeFolder, IsRefusedWhenOthersRuleThere)
{
    const auto choose = [&](const char* name) {
        setenv("DIRIVO_HOME", (m_above / name).c_str(), 1);
        return homeFolderError();
    };
    // With the umask at 0 this folder gets mode 0777, which is what the refusal is about.
    fs::create_directories(m_above / "open");
    EXPECT_THAT(choose("open"), MatchesRegex("/.*/open belongs to .+, and others may write to it"));
    std::ofstream(m_above / "file");
    EXPECT_EQ(choose("file/home"), (m_above / "file/home").native() + " cannot be made: Not a directory");

    // Nothing is kept in another place.
    char16_t settings[MAX_PATH];
    EXPECT_FALSE(SHGetSpecialFolderPathW(nullptr, settings, CSIDL_APPDATA, TRUE));
    // The path is filled in even though the call fails.
    EXPECT_TRUE(std::u16string_view(settings).ends_with(u"\\AppData\\Roaming"));
    EXPECT_FALSE(CreateDirectoryW(settings, nullptr));

    if (geteuid() != 0)
        GTEST_SKIP() << "Only an administrator can leave files to others.";
    constexpr uid_t kOther = 12345;
    for (const char* name : { "theirs", "mine/Mailslots" }) {
        fs::create_directories(m_above / name);
        // Leaves the owner of the Mailslots folder as the one thing to object to in "mine". In the
        // first round "mine" does not exist yet, and the failure has no effect.
        chmod((m_above / "mine").c_str(), 0700);
        ASSERT_EQ(chown((m_above / name).c_str(), kOther, kOther), 0);
    }
    EXPECT_EQ(choose("theirs"), (m_above / "theirs").native() + " belongs to user 12345");
    EXPECT_EQ(choose("mine"), (m_above / "mine/Mailslots").native() + " belongs to user 12345");
}

TEST_F(HomeFolder, MayBeAVolumeThatTheAdministratorHasMounted)
{
    constexpr const char* kVolume = "/mnt";
    constexpr uid_t kUser = 12345;
    // Nobody else sees it.
    if (unshare(CLONE_NEWNS) != 0 || mount("none", "/", nullptr, MS_REC | MS_PRIVATE, nullptr) != 0
        || mount("none", kVolume, "tmpfs", 0, "mode=777") != 0)
        GTEST_SKIP() << "Only an administrator can mount one.";
    setenv("DIRIVO_HOME", kVolume, 1);
    // Changes just the effective user, so that the real one, still the administrator, allows the
    // way back that umount() needs.
    ASSERT_EQ(seteuid(kUser), 0);
    EXPECT_EQ(homeFolderError(), "");
    EXPECT_TRUE(CreateDirectoryW(u"C:\\Temp\\mine", nullptr));
    ASSERT_EQ(seteuid(0), 0);
    umount(kVolume);
}
