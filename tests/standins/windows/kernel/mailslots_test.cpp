/*
 * Checks mailslots, where one server reads whole messages that other handles and processes write
 * under a shared name. The helpers reduce this to serve(), write() and readNext(), and
 * inAnotherProcess() supplies writers and servers that run at the same time or get killed. The
 * tests follow a slot from its creation through closeToMail() and CloseHandle() to the next server
 * of the same name, and look at its folder below DIRIVO_HOME/Mailslots. Most of them share kName,
 * so a test has to close its slots before the next one can serve that name.
 */
#include "standins/windows/errors.h"
#include "standins/windows/files.h"
#include "standins/windows/mailslots.h"
#include <csignal>
#include <filesystem>
#include <gtest/gtest.h>
#include <map>
#include <string>
#include <sys/wait.h>
#include <unistd.h>
#include <vector>

namespace {

constexpr const char* kName = R"(\\.\mailslot\oxbel\A1\App_1-60.0#thread)";

// Gives INVALID_HANDLE_VALUE while somebody else serves the name. A maximumSize of 0 sets no
// limit.
HANDLE serve(const std::string& name = kName, DWORD maximumSize = 0)
{
    return CreateMailslotA(name.c_str(), maximumSize, 0, nullptr);
}

// Opens, writes and closes for a single message. It returns false when nobody serves the name,
// which callers use both as an expectation and as a reason to try again.
bool write(const std::string& text, const std::string& name = kName)
{
    const HANDLE slot =
        CreateFileA(name.c_str(), GENERIC_WRITE, FILE_SHARE_READ, nullptr, OPEN_EXISTING, 0, nullptr);
    if (slot == INVALID_HANDLE_VALUE)
        return false;
    DWORD written = 0;
    const bool isWritten = WriteFile(slot, text.data(), static_cast<DWORD>(text.size()), &written, nullptr);
    CloseHandle(slot);
    return isWritten && written == text.size();
}

// Asks for the size first, so that the buffer fits the next message exactly. "nothing" stands for
// an empty slot and for a failed query alike, while an empty message gives "". No test may
// therefore send the text "nothing".
std::string readNext(HANDLE slot)
{
    DWORD size = 0;
    DWORD count = 0;
    if (!GetMailslotInfo(slot, nullptr, &size, &count, nullptr) || count == 0)
        return "nothing";
    std::string text(size, '\0');
    DWORD read = 0;
    EXPECT_TRUE(ReadFile(slot, text.data(), size, &read, nullptr));
    return text;
}

// The child leaves through _exit(), so it neither returns into the test runner nor flushes output
// buffers copied from the parent. Expectations that fail in the child go unnoticed here, and the
// caller has to reap the process with waitpid().
pid_t inAnotherProcess(const std::function<void()>& work)
{
    const pid_t process = fork();
    if (process != 0)
        return process;
    work();
    _exit(0);
}

}

TEST(Mailslots, CarryWholeMessagesInOrder)
{
    const HANDLE slot = serve();
    const std::string large(3'000'000, 'x');
    // The explicit length 3 keeps the null byte and the "b" behind it.
    for (const std::string& text : { std::string("first"), std::string(), large, std::string("a\0b", 3) })
        EXPECT_TRUE(write(text));
    EXPECT_EQ(readNext(slot), "first");
    EXPECT_EQ(readNext(slot), "");
    EXPECT_EQ(readNext(slot), large);
    EXPECT_EQ(readNext(slot), std::string("a\0b", 3));
    EXPECT_EQ(readNext(slot), "nothing");
    CloseHandle(slot);
}

TEST(Mailslots, ThrowAwayWhatIsTooLarge)
{
    // With a limit of 5, the texts of 6 and 7 characters disappear although their writers are told
    // of success. The one of exactly 5 stays.
    const HANDLE slot = serve(kName, 5);
    for (const char* text : { "123456", "12345", "1234567" })
        EXPECT_TRUE(write(text));
    EXPECT_EQ(readNext(slot), "12345");
    EXPECT_EQ(readNext(slot), "nothing");
    CloseHandle(slot);
}

TEST(Mailslots, HaveOneServerAndVanishWithIt)
{
    EXPECT_FALSE(write("nobody there"));
    const HANDLE slot = serve();
    EXPECT_EQ(serve(), INVALID_HANDLE_VALUE);
    EXPECT_EQ(GetLastError(), ERROR_ALREADY_EXISTS);
    // A message that nobody has read goes away with its slot, so the next server of the name
    // starts empty.
    EXPECT_TRUE(write("unread"));
    CloseHandle(slot);
    EXPECT_FALSE(write("nobody there"));

    const HANDLE next = serve();
    EXPECT_EQ(readNext(next), "nothing");
    CloseHandle(next);
}

TEST(Mailslots, GetNothingMoreOnceTheyAreClosed)
{
    const HANDLE slot = serve();
    // This handle stays open across two servers. It belongs to the name and not to the slot that
    // was there when it was opened: it fails while nobody serves and works again for the next one.
    const HANDLE writer =
        CreateFileA(kName, GENERIC_WRITE, FILE_SHARE_READ, nullptr, OPEN_EXISTING, 0, nullptr);
    EXPECT_TRUE(write("before"));
    // Ends delivery and frees the name, yet what has arrived can still be read through the old
    // handle.
    EXPECT_TRUE(closeToMail(slot));
    DWORD written = 0;
    EXPECT_FALSE(WriteFile(writer, "late", 4, &written, nullptr));
    EXPECT_FALSE(write("nobody there"));
    const HANDLE next = serve();
    EXPECT_TRUE(WriteFile(writer, "to the next one", 15, &written, nullptr));
    EXPECT_TRUE(waitForMail(1000));
    EXPECT_EQ(readNext(next), "to the next one");
    EXPECT_EQ(readNext(slot), "before");
    EXPECT_EQ(readNext(slot), "nothing");
    for (const HANDLE handle : { slot, next, writer })
        CloseHandle(handle);
}

// One after the other serves the name, while a program writes as fast as it can.
TEST(Mailslots, LoseNothingWhenTheyEnd)
{
    constexpr int kCount = 3000;

    HANDLE slot = serve();
    const pid_t writer = inAnotherProcess([] {
        // Number i is repeated until it is accepted. A write that reports failure must therefore
        // have delivered nothing, or the reader would see the number twice.
        for (int i = 0; i < kCount; ++i)
            while (!write(std::to_string(i))) { }
    });
    int next = 0;
    // An ASSERT leaves just this lambda, which is why the loop below asks HasFailure() itself.
    const auto readAll = [&] {
        for (std::string text; (text = readNext(slot)) != "nothing";)
            ASSERT_EQ(text, std::to_string(next++));
    };
    while (next < kCount && !testing::Test::HasFailure()) {
        readAll();
        closeToMail(slot);
        // Fetches what arrived between the first reading and closeToMail(). Without this second
        // pass CloseHandle() would discard those messages, although their writer was told of
        // success.
        readAll();
        CloseHandle(slot);
        slot = serve();
    }
    // After a failure the writer may still be trying in vain, and waitpid() would then not return.
    kill(writer, SIGKILL);
    waitpid(writer, nullptr, 0);
    CloseHandle(slot);
}

TEST(Mailslots, CanBeMadeAgainWhenTheirFolderWasDeleted)
{
    const HANDLE slot = serve();
    std::filesystem::remove_all(std::filesystem::path(std::getenv("DIRIVO_HOME")) / "Mailslots");
    // The loss of the folder may take a moment to show, so the test asks again every millisecond.
    while (GetMailslotInfo(slot, nullptr, nullptr, nullptr, nullptr))
        usleep(1000);
    EXPECT_EQ(GetLastError(), ERROR_FILE_NOT_FOUND);
    // The new slot is made while the old handle is still open. Closing the old one afterwards must
    // not take away the folder of its successor.
    const HANDLE next = serve();
    CloseHandle(slot);
    EXPECT_TRUE(write("to the next one"));
    EXPECT_EQ(readNext(next), "to the next one");
    CloseHandle(next);
}

TEST(Mailslots, LetOnlyTheirOwnerIn)
{
    const HANDLE slot = serve();
    const std::filesystem::path home = std::getenv("DIRIVO_HOME");
    // Counted so that the test cannot pass by finding no folder at all.
    int folders = 0;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(home / "Mailslots"))
        if (entry.path().extension() == ".slot") {
            EXPECT_EQ(entry.status().permissions(), std::filesystem::perms::owner_all);
            ++folders;
        }
    EXPECT_EQ(folders, 1);
    CloseHandle(slot);
}

TEST(Mailslots, TakeAnyNameForAFolderOfItsOwn)
{
    const std::string prefix = R"(\\.\mailslot\)";
    std::vector<HANDLE> slots;
    // Names that look like paths, that differ by a suffix or resemble an escaped character, and
    // two long ones that differ in length alone, 300 against 301. None may leave the folder or
    // fall together with another.
    const std::string names[] = { "..", "../..", "a/b", "a\\b", "a", "a.slot", std::string(300, 'n'),
        std::string(301, 'n'), "%2F", "\xC3\xA9" };
    // All slots are open and written to before the first is read, so two names sharing a folder
    // would show as a failed call or a wrong text.
    for (const std::string& name : names)
        slots.push_back(serve(prefix + name));
    for (const std::string& name : names)
        EXPECT_TRUE(write(name, prefix + name)) << name;
    for (std::size_t i = 0; i < slots.size(); ++i) {
        EXPECT_EQ(readNext(slots[i]), names[i]);
        CloseHandle(slots[i]);
    }
}

TEST(Mailslots, WakeWhoeverWaitsForThem)
{
    // The long wait ends early when mail comes, so its length matters only in a failure. The short
    // one must run out.
    constexpr DWORD kLong = 30'000;
    constexpr DWORD kShort = 20;

    const HANDLE slot = serve();
    const pid_t writer = inAnotherProcess([] {
        // 20 milliseconds give the parent time to be waiting already when the message comes.
        usleep(1000 * kShort);
        write("wake up");
    });
    EXPECT_TRUE(waitForMail(kLong));
    EXPECT_EQ(readNext(slot), "wake up");
    write("unread");
    // A wait reports the arrival and not the presence of mail: the second one runs out although
    // "unread" is still there. Whoever is woken should hence read until nothing is left.
    EXPECT_TRUE(waitForMail(kLong));
    EXPECT_FALSE(waitForMail(kShort)) << "once is enough";
    waitpid(writer, nullptr, 0);
    CloseHandle(slot);
}

// One of the writers dies in the middle of its work, and so does the server in the end.
TEST(Mailslots, LoseNothingWhenAProgramDies)
{
    constexpr int kCount = 300;

    const HANDLE slot = serve();
    const auto writeMany = [](char author) {
        for (int i = 0; i < kCount; ++i)
            write(author + std::to_string(i));
    };
    const pid_t writers[] = { inAnotherProcess([&] { writeMany('a'); }),
        inAnotherProcess([&] { writeMany('b'); }), inAnotherProcess([&] {
            // Writes without end, so that the kill below can hit it at any stage of a message.
            for (;;)
                write("z" + std::string(5000, 'z'));
        }) };

    // The next number expected from each author. Messages of "a" and "b" may mix, but those of one
    // author must come in order: a0, a1, a2.
    std::map<char, int> next;
    while (next['a'] + next['b'] < 2 * kCount) {
        const std::string text = readNext(slot);
        // An empty slot gives "nothing", whose "n" matches neither branch, so the loop simply
        // looks again.
        if (text[0] == 'a' || text[0] == 'b')
            ASSERT_EQ(text, text[0] + std::to_string(next[text[0]]++));
        else if (text[0] == 'z') {
            // One "z" and 5000 more. A message cut short by the kill would have another size.
            ASSERT_EQ(text.size(), 5001u);
            kill(writers[2], SIGKILL);
        }
    }
    // The loop may end before a "z" was read, and the endless writer would then keep waitpid()
    // waiting for good.
    kill(writers[2], SIGKILL);
    for (const pid_t writer : writers)
        waitpid(writer, nullptr, 0);
    CloseHandle(slot);

    const std::string otherName = std::string(kName) + "2";
    const pid_t server = inAnotherProcess([&] {
        serve();
        serve(otherName);
        write("unread");
        // SIGKILL leaves no chance to clean up, so the folders of both names stay behind.
        raise(SIGKILL);
    });
    waitpid(server, nullptr, 0);
    const HANDLE successor = serve();
    EXPECT_NE(successor, INVALID_HANDLE_VALUE);
    EXPECT_EQ(readNext(successor), "nothing");

    // Nobody may ever want the other name again.
    const std::filesystem::path folders = std::filesystem::path(std::getenv("DIRIVO_HOME")) / "Mailslots";
    const auto countFolders = [&] {
        return std::distance(
            std::filesystem::directory_iterator(folders), std::filesystem::directory_iterator());
    };
    // That of the successor and the one left under the other name.
    EXPECT_EQ(countFolders(), 2);
    // Makes both folders look two minutes old. Age alone must not condemn a folder, as the
    // successor still serves one of them.
    for (const auto& folder : std::filesystem::directory_iterator(folders))
        last_write_time(folder, folder.last_write_time() - std::chrono::minutes(2));
    const HANDLE third = serve(std::string(kName) + "3");
    // The third slot adds a folder and the abandoned one goes: 2 + 1 - 1 = 2. The write that
    // follows shows that the right one went.
    EXPECT_EQ(countFolders(), 2);
    EXPECT_TRUE(write("still there"));
    CloseHandle(third);
    CloseHandle(successor);
}
