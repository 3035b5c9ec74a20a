/*
 * Checks the registry as several processes see it. Values are written and read through store() and
 * load(), often on opposite sides of a fork, so that an answer has to come from what was saved and
 * not from the memory of one process. A child reports through its exit code, which expectSuccess()
 * turns into an expectation of the parent.
 */
#include "standins/windows/errors.h"
#include "standins/windows/registry.h"
#include <gtest/gtest.h>
#include <string>
#include <sys/wait.h>
#include <unistd.h>
#include <vector>

namespace {

// Opens the key if it exists already. After a failure the caller gets a null key along with the
// failed expectation.
HKEY createKey(const WCHAR* path, DWORD access = KEY_ALL_ACCESS)
{
    HKEY key = nullptr;
    EXPECT_EQ(RegCreateKeyExW(HKEY_CURRENT_USER, path, 0, nullptr, 0, access, nullptr, &key, nullptr), 0);
    return key;
}

LONG store(HKEY key, const std::u16string& name, std::string_view data, DWORD type = REG_BINARY)
{
    return RegSetValueExW(key, name.c_str(), 0, type, reinterpret_cast<const BYTE*>(data.data()),
        static_cast<DWORD>(data.size()));
}

// The first query has no buffer and just yields the size, the second fetches that many bytes.
std::string load(HKEY key, const WCHAR* name)
{
    DWORD size = 0;
    if (RegQueryValueExW(key, name, nullptr, nullptr, nullptr, &size) != 0)
        return "nothing";
    std::string data(size, 0);
    EXPECT_EQ(RegQueryValueExW(key, name, nullptr, nullptr, reinterpret_cast<BYTE*>(data.data()), &size), 0);
    return data;
}

// Runs the work in a process of its own, as another editor would.
pid_t inAnotherProcess(const std::function<void()>& work)
{
    const pid_t process = fork();
    if (process != 0)
        return process;
    work();
    // Expectations that fail in a child do not reach the parent, so the exit code carries them: 1
    // if there was a failure, otherwise 0.
    _exit(testing::Test::HasFailure());
}

void expectSuccess(pid_t process)
{
    int status = -1;
    waitpid(process, &status, 0);
    // This is the raw wait status. It is 0 for a normal exit with code 0 alone, so a child killed
    // by a signal fails here too, and the initial -1 covers a failed waitpid().
    EXPECT_EQ(status, 0);
}

}

TEST(Registry, KeepsValuesUnderAnyName)
{
    const HKEY key = createKey(u"Software\\Oxbel\\Ünusual [name]");
    // The length is given because the data begins with a null byte.
    const std::string bytes("\0\n\t\xFF", 4);
    EXPECT_EQ(store(key, u"a\tb%41\n", bytes), 0);
    EXPECT_EQ(store(key, u"", "default"), 0);
    EXPECT_EQ(load(key, u"A\tB%41\n"), bytes);
    // A null name and an empty one mean the same default value.
    EXPECT_EQ(load(key, nullptr), "default");
    EXPECT_EQ(load(key, u"other"), "nothing");

    DWORD size = 2;
    BYTE small[2];
    EXPECT_EQ(RegQueryValueExW(key, nullptr, nullptr, nullptr, small, &size), LONG { ERROR_MORE_DATA });
    // The buffer of 2 bytes is too small, and size now tells what "default" needs: 7.
    EXPECT_EQ(size, 7u);
    EXPECT_EQ(RegCloseKey(key), 0);
    EXPECT_EQ(RegCloseKey(key), LONG { ERROR_INVALID_HANDLE });

    // Another process reads the file and not our memory.
    expectSuccess(inAnotherProcess([&] {
        HKEY again = nullptr;
        EXPECT_EQ(
            RegOpenKeyExW(HKEY_CURRENT_USER, u"software\\oxbel\\ünusual [name]\\", 0, KEY_READ, &again), 0);
        // The key was opened with KEY_READ, so writing is refused.
        EXPECT_EQ(store(again, u"x", "x"), LONG { ERROR_ACCESS_DENIED });
        EXPECT_EQ(load(again, u"a\tb%41\n"), bytes);
    }));
}

TEST(Registry, FindsWhatOthersHaveWritten)
{
    // Grows from "a" to "b" in the second round. By then this process has read the key once, and
    // has to notice that another has changed it since.
    std::string value = "a";
    for (const WCHAR* path : { u"Others\\Ünusual [name]", u"others\\ünusual [NAME]" }) {
        expectSuccess(inAnotherProcess([&] {
            EXPECT_EQ(store(createKey(u"Others\\Ünusual [name]"), u"[x", value), 0);
            // A value of the same name one level below must not be taken for that of the key
            // itself.
            EXPECT_EQ(store(createKey(u"Others\\Ünusual [name]\\below"), u"[x", "other"), 0);
        }));
        HKEY key = nullptr;
        ASSERT_EQ(RegOpenKeyExW(HKEY_CURRENT_USER, path, 0, KEY_READ, &key), 0);
        EXPECT_EQ(load(key, u"[X"), value);
        RegCloseKey(key);
        ++value[0];
    }
}

TEST(Registry, ProcessesDoNotLoseEachOthersValues)
{
    // Opened before the fork, so the four children start with the same view of an empty key. If
    // one saved that view along with its own ten values, it would wipe out those of the others.
    const HKEY key = createKey(u"Shared");
    std::vector<pid_t> processes;
    for (char16_t name : { u'a', u'b', u'c', u'd' })
        processes.push_back(inAnotherProcess([&] {
            for (char16_t number = u'0'; number <= u'9'; ++number)
                EXPECT_EQ(store(key, { name, number }, "x"), 0);
        }));
    for (const pid_t process : processes)
        expectSuccess(process);

    for (char16_t name : { u'a', u'b', u'c', u'd' })
        for (char16_t number = u'0'; number <= u'9'; ++number)
            EXPECT_EQ(load(key, std::u16string { name, number }.c_str()), "x");
    RegCloseKey(key);
}
