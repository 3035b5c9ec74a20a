/*
 * Checks that files are written and copied as a whole or not at all. The fixture makes a folder
 * with a file "old" for each test, and the tests compare contents, access rights and the number of
 * entries after successes and failures. The count reveals temporary files that were left behind.
 */
#include "standins/windows/whole_files.h"

#include "standins/windows/errors.h"
#include "tests/standins/windows/full_disk.h"
#include <fcntl.h>
#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>
#include <sstream>
#include <sys/stat.h>
#include <unistd.h>

namespace fs = std::filesystem;

namespace {

class WholeFiles : public testing::Test
{
protected:
    WholeFiles()
    {
        fs::create_directory(m_folder);
        put("old", "old");
    }
    ~WholeFiles() override { fs::remove_all(m_folder); }

    std::string at(const char* name) const { return m_folder / name; }
    void put(const char* name, const std::string& text) const { std::ofstream(at(name)) << text; }
    std::string textOf(const char* name) const
    {
        std::ostringstream text;
        // A missing file reads as empty text.
        text << std::ifstream(at(name)).rdbuf();
        return text.str();
    }
    // Counts links and pipes as well, but does not follow links or enter folders.
    std::ptrdiff_t countFiles() const { return std::distance(fs::directory_iterator(m_folder), {}); }

    const fs::path m_folder = fs::path(std::getenv("DIRIVO_HOME")) / "whole";
};

}

TEST_F(WholeFiles, LeaveTheOldOneWhenTheyCannotBeWritten)
{
    const std::string large(10000, 'x');
    put("large", large);
    {
        // 10000 bytes exceed the limit of 4096. The same copy succeeds after the block, which
        // shows that the limit was the reason.
        const SmallFilesOnly fullDisk(4096);
        EXPECT_FALSE(writeWholeFile(at("old"), large));
        EXPECT_FALSE(copyWholeFile(at("large"), at("old")));
        EXPECT_FALSE(copyWholeFile(at("large"), at("new")));
    }
    EXPECT_FALSE(writeWholeFile(at("missing/new"), "new"));
    EXPECT_EQ(GetLastError(), ERROR_FILE_NOT_FOUND);
    EXPECT_EQ(textOf("old"), "old");
    // "old" and "large": neither a half-written "new" nor a temporary file remains.
    EXPECT_EQ(countFiles(), 2);

    EXPECT_TRUE(copyWholeFile(at("large"), at("old")));
    EXPECT_EQ(textOf("old"), large);
}

TEST_F(WholeFiles, StandWhereTheOldOneStood)
{
    put("other", "other");
    // An unusual mode, so that keeping it cannot be mistaken for a default.
    chmod(at("old").c_str(), 0604);
    fs::create_symlink("old", at("link"));
    fs::create_symlink("link", at("link to link"));
    fs::create_symlink("made", at("link to nothing"));
    // Another user might guess such a name and put a link there.
    fs::create_symlink("other", at("old.new"));
    // Two links lead to "old". Its content must change while both links stay links.
    EXPECT_TRUE(writeWholeFile(at("link to link"), "new"));
    // The link points to a file that does not exist yet. It is made at the target, with the mode
    // given here.
    EXPECT_TRUE(writeWholeFile(at("link to nothing"), "made", 0600));

    EXPECT_EQ(textOf("old"), "new");
    EXPECT_EQ(fs::status(at("old")).permissions(), fs::perms(0604));
    EXPECT_EQ(textOf("made"), "made");
    EXPECT_EQ(fs::status(at("made")).permissions(), fs::perms(0600));
    EXPECT_EQ(textOf("other"), "other");
    // The files "old", "other" and "made" and the four links.
    EXPECT_EQ(countFiles(), 7);
}

TEST_F(WholeFiles, GoThroughPipes)
{
    ASSERT_EQ(mkfifo(at("pipe").c_str(), 0600), 0);
    // The reader is there first, and O_NONBLOCK keeps its own open() from waiting for a writer.
    // The writer then finds somebody at the other end.
    const int reader = open(at("pipe").c_str(), O_RDONLY | O_NONBLOCK);
    EXPECT_TRUE(writeWholeFile(at("pipe"), "text"));
    char text[8] = {};
    EXPECT_EQ(read(reader, text, sizeof text), 4);
    close(reader);
    // A pipe has to be written to directly. Putting a new file in its place would cut off the
    // reader.
    EXPECT_TRUE(fs::is_fifo(at("pipe")));
    EXPECT_FALSE(copyWholeFile(at("pipe"), at("old")));
    EXPECT_EQ(textOf("old"), "old");
}
