#include "standins/engine/file.h"
#include "standins/engine/file_utils.h"
#include "standins/windows/files.h"
#include <chrono>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>
#include <sys/stat.h>
#include <thread>
#include <unistd.h>

using namespace VxCore;

TEST(FileSpec, TakesBothNotations)
{
    const std::pair<const char*, const char*> cases[] = {
        { "c:\\Folder\\a%20b.txt", "C:\\Folder\\a%20b.txt" },
        { "/c/Folder/a%20b.txt", "C:\\Folder\\a b.txt" },
        { "/d", "D:\\" },
        { "C:/a//./b/../../../x/", "C:\\x" },
        { "//server/share/x", "\\\\server\\share\\x" },
    };
    for (const auto& [given, path] : cases)
        EXPECT_EQ(FileSpec(given).getPath().toUtf8(), path);

    FileSpec relative("a.txt");
    EXPECT_EQ(relative.getName(), "a.txt");
    EXPECT_EQ(FileSpec(relative.getParent().getPath() + "\\a.txt"), relative);
    EXPECT_TRUE(FileSpec("").isEmpty());
}

TEST(FileSpec, GivesItsParts)
{
    FileSpec file("C:\\Temp\\100% \xC3\xBC.tar.gz");
    EXPECT_EQ(file.getAbsoluteURI(true), "/c/Temp/100%25%20%C3%BC.tar.gz");
    EXPECT_EQ(file.getAbsoluteURI(false), "/c/Temp/100% \xC3\xBC.tar.gz");
    EXPECT_EQ(FileSpec(file.getAbsoluteURI(true)), file);
    EXPECT_EQ(file.getRootName(), "100% \xC3\xBC.tar");
    EXPECT_EQ(file.getExtension(), "gz");
    EXPECT_EQ(FileSpec("C:\\.profile").getExtension(), "");

    EXPECT_EQ(file.getParent().getPath(), "C:\\Temp");
    EXPECT_EQ(file.getParent().getParent().getPath(), "C:\\");
    EXPECT_TRUE(file.getParent().getParent().getParent().isEmpty());
    EXPECT_TRUE(FileSpec().getParent().isEmpty());
    EXPECT_TRUE(FileSpec("\\\\server\\x").getParent().getParent().isEmpty());

    EXPECT_EQ(FileSpec(file).changePath("../Presets/Scripts").getPath(), "C:\\Temp\\Presets\\Scripts");
    EXPECT_EQ(FileSpec(file).changePath("/z/x").getPath(), "Z:\\x");

    // A full name means one file, also beside another whose own name looks encoded.
    ASSERT_EQ(File(FileSpec("C:\\Temp\\a%20b")).open("w"), 0);
    // The last two are no UTF-8, and a name with a backslash.
    for (const char16_t* path :
        { u"C:\\Temp\\a%20b", u"C:\\Temp\\a b", u"C:\\Temp\\caf\xDCE9", u"C:\\Temp\\x\xDC5Cy" })
        EXPECT_EQ(FileSpec(FileSpec(path).getAbsoluteURI(true)).getPath(), path);
}

TEST(FileSpec, TellsWhatIsThere)
{
    FileSpec folder("C:\\Temp");
    EXPECT_TRUE(folder.isFolder());
    FileSpec file = FileSpec(folder).changePath("attributes.txt");
    EXPECT_EQ(file.getAttributes(), 0u);
    ASSERT_EQ(File(file).open("w"), 0);
    EXPECT_TRUE(file.isFile());
    EXPECT_TRUE(FileUtils::getStartupDir().isFolder());
    EXPECT_TRUE(FileUtils::getSpecialDir(99).isEmpty());
}

namespace {
struct TextFile : testing::Test
{
    FileSpec file { "C:\\Temp\\text.txt" };

    void fill(const std::string& bytes)
    {
        File output(file);
        ASSERT_EQ(output.open("w", "BINARY"), 0);
        ASSERT_EQ(output.write(Encoder::fromBinary(bytes)), 0);
    }
};
}

TEST_F(TextFile, IsReadInItsOwnEncoding)
{
    using namespace std::string_literals;
    const struct
    {
        std::string bytes;
        const char* encoding;
    } cases[] = {
        { "\xC3\xBC\n", "UTF-8" },
        { "\xEF\xBB\xBF\xC3\xBC\n", "UTF-8" },
        { "\xFF\xFE\xFC\0\n\0"s, "UCS-2LE" },
        { "\xFE\xFF\0\xFC\0\n"s, "UCS-2BE" },
        { "\xFC\0\n\0"s, "UCS-2LE" },
        { "\xFC\n", "windows-1252" },
    };
    for (const auto& [bytes, encoding] : cases) {
        fill(bytes);
        File input(file);
        ASSERT_EQ(input.open(), 0);
        String text;
        EXPECT_EQ(input.getContent(text, 100), 0);
        EXPECT_EQ(text, u"\xFC\n") << encoding;
        EXPECT_EQ(input.getEncoding(), encoding);
        EXPECT_TRUE(input.isEof());
    }
}

TEST_F(TextFile, IsReadWithoutItsMarkInTheChosenEncoding)
{
    using namespace std::string_literals;
    const struct
    {
        std::string bytes;
        const char* encoding;
        const char16_t* text;
    } cases[] = {
        { "\xEF\xBB\xBF{}", "UTF-8", u"{}" },
        { "\xFE\xFF\0{\0}"s, "UTF-16", u"{}" },
        { "\0{\0}"s, "UTF-16", u"{}" },
        { "\x80\x93\x81\xFC", "Windows-1252", u"\u20AC\u201C\x81\xFC" },
        { "\xEF\xBB\xBF", "BINARY", u"\xEF\xBB\xBF" },
    };
    for (const auto& [bytes, encoding, expected] : cases) {
        fill(bytes);
        File input(file);
        String text;
        ASSERT_EQ(input.open("r", encoding), 0);
        EXPECT_EQ(input.read(text, 100), 0);
        EXPECT_EQ(text, expected) << encoding;
    }
    EXPECT_NE(File(file).open("r", "EBCDIC"), 0);
}

TEST_F(TextFile, IsContinuedInItsOwnEncodingAtTheEndThatItHasByThen)
{
    using namespace std::string_literals;
    const std::pair<std::string, std::string> cases[] = {
        { "", "\xE2\x82\xAC" },
        { "\xC3\xBC", "\xE2\x82\xAC" },
        { "a\xFC", "\x80" },
        { std::string(10'000, 'a') + "\xFC", "\x80" },
        { "\xFE\xFF"s, "\x20\xAC" },
    };
    for (const auto& [before, written] : cases) {
        fill(before);
        File first(file);
        File second(file);
        ASSERT_EQ(first.open("a"), 0);
        ASSERT_EQ(second.open("a"), 0);
        EXPECT_EQ(first.write(u"\u20AC"), 0);
        EXPECT_EQ(second.write(u"\u20AC"), 0);
        EXPECT_EQ(first.write(u"\u20AC"), 0);

        File input(file);
        String bytes;
        ASSERT_EQ(input.open("r", "BINARY"), 0);
        EXPECT_EQ(input.read(bytes, SIZE_MAX), 0);
        EXPECT_EQ(Encoder::toBinary(bytes), before + written + written + written);
    }
}

TEST_F(TextFile, IsReadInPiecesAndChangedInPlace)
{
    fill("\xC3\xBC one\r\ntwo\nthree");
    File both(file);
    ASSERT_EQ(both.open("e"), 0);
    String text;
    EXPECT_EQ(both.readln(text), 0);
    EXPECT_EQ(text, "\xC3\xBC one");
    EXPECT_EQ(both.tell(), 8);
    EXPECT_EQ(both.write("TWO"), 0);
    EXPECT_EQ(both.read(text, 4), 0);
    EXPECT_EQ(text, "\nthr");
    EXPECT_EQ(both.seek(-2, File::From::End), 0);
    EXPECT_EQ(both.readln(text), 0);
    EXPECT_EQ(text, "ee");
    EXPECT_TRUE(both.isEof());
    EXPECT_EQ(both.seek(0, File::From::End), 0);
    EXPECT_EQ(both.write("!\n", true), 0);
    EXPECT_EQ(both.close(), 0);

    EXPECT_EQ(File(file).getContent(text, 1000), 0);
    EXPECT_EQ(text, "\xC3\xBC one\r\nTWO\nthree!\n");
    EXPECT_EQ(File(file).getContent(text, 3), 0);
    EXPECT_EQ(text, "\xC3\xBC o");
}

// As a shell's pipe is one.
TEST(File, ReadsWhatHasNoSize)
{
    const struct
    {
        std::string_view bytes;
        const char* encoding;
        const char16_t* text;
    } cases[] = {
        { "\xEF\xBB\xBFone\ntwo", "", u"one\ntwo" },
        { "a\xFC", "", u"a\xFC" },
        { "1", "", u"1" },
        { "", "", u"" },
        { "\xEF\xBB\xBF", "BINARY", u"\xEF\xBB\xBF" },
    };
    for (const auto& [bytes, encoding, text] : cases) {
        int ends[2];
        ASSERT_EQ(pipe(ends), 0);
        ASSERT_EQ(write(ends[1], bytes.data(), bytes.size()), static_cast<ssize_t>(bytes.size()));
        close(ends[1]);
        File input(FileSpec("Z:\\proc\\self\\fd\\" + String::fromNumber(ends[0])));
        ASSERT_EQ(input.open("r", encoding), 0);
        EXPECT_EQ(input.isEof(), bytes.empty());
        String whole, part;
        while (!input.isEof() && input.read(part, 2) == 0)
            whole += part;
        EXPECT_EQ(whole, text);
        close(ends[0]);
    }

    File made(FileSpec("Z:\\proc\\self\\comm"));
    String name;
    EXPECT_EQ(made.open(), 0);
    EXPECT_FALSE(made.isEof());
    EXPECT_EQ(made.readln(name), 0);
    EXPECT_EQ(name, "engine_tests");
}

// Its writer is still at the next one.
TEST(File, ReadsALineAsSoonAsItHasCome)
{
    int ends[2];
    ASSERT_EQ(pipe(ends), 0);
    File input(FileSpec("Z:\\proc\\self\\fd\\" + String::fromNumber(ends[0])));
    String line;
    for (const auto& [bytes, text] :
        { std::pair { "1\n", u"1" }, { "two\r\n", u"two" }, { "\n\xC3\xBC\n", u"" }, { "", u"\u00FC" } }) {
        ASSERT_EQ(write(ends[1], bytes, std::strlen(bytes)), static_cast<ssize_t>(std::strlen(bytes)));
        ASSERT_EQ(input.isOpen() ? 0 : input.open(), 0);
        EXPECT_FALSE(input.isEof());
        EXPECT_EQ(input.readln(line), 0);
        EXPECT_EQ(line, text);
    }
    ASSERT_EQ(write(ends[1], "rest", 4), 4);
    close(ends[1]);
    EXPECT_EQ(input.readln(line), 0);
    EXPECT_EQ(line, u"rest");
    EXPECT_TRUE(input.isEof());
    close(ends[0]);
}

TEST(File, WaitsForTheReaderOfAPipe)
{
    const std::string path = toHostPath(u"C:\\Temp\\written pipe");
    ASSERT_EQ(mkfifo(path.c_str(), 0600), 0);
    std::string read;
    std::jthread reader([&] {
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
        std::getline(std::ifstream(path), read);
    });
    {
        File output(FileSpec("C:\\Temp\\written pipe"));
        EXPECT_EQ(output.open("w"), 0);
        EXPECT_EQ(output.write(u"one"), 0);
    }
    reader.join();
    EXPECT_EQ(read, "one");
    std::filesystem::remove(path);
}

TEST(File, WritesToAPipe)
{
    for (const char* mode : { "w", "a" }) {
        int ends[2];
        ASSERT_EQ(pipe(ends), 0);
        File output(FileSpec("Z:\\proc\\self\\fd\\" + String::fromNumber(ends[1])));
        EXPECT_EQ(output.open(mode), 0) << mode;
        EXPECT_EQ(output.write(u"one"), 0) << mode;
        char text[4] = {};
        EXPECT_EQ(read(ends[0], text, 3), 3);
        EXPECT_STREQ(text, "one");
        close(ends[0]);
        close(ends[1]);
    }
}

TEST_F(TextFile, SaysWhyItFails)
{
    String text = "before";
    EXPECT_EQ(File(FileSpec("C:\\Temp\\missing")).getContent(text, 10), 48);
    EXPECT_EQ(File(FileSpec("C:\\Temp")).open(), 53);
    EXPECT_EQ(File(file).write("x"), 50);
    fill("x");
    File input(file);
    ASSERT_EQ(input.open(), 0);
    EXPECT_NE(input.write("y"), 0);
}
