#include "scriptobjects/linkora/platform.h"
#include "scriptobjects/linkora/transport/thread.h"
#include "standins/engine/error.h"
#include "standins/windows/window.h"
#include "standins/windows/windows_driver.h"
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <unistd.h>

using VxObjects::Linkora;

namespace {

class ThreadWithWork : public VxObjects::Thread
{
public:
    explicit ThreadWithWork(std::function<void(ThreadWithWork&)> work)
        : Thread(u"Test")
        , m_work(std::move(work))
    {
    }
    using Thread::sleep;

private:
    void run() override { m_work(*this); }

    std::function<void(ThreadWithWork&)> m_work;
};

}

TEST(Thread, IsJoinedHoweverItEnds)
{
    for (const auto& [work, error] :
        std::initializer_list<std::pair<std::function<void(ThreadWithWork&)>, int>> {
            { [](ThreadWithWork& thread) { thread.sleep(600'000); }, 0 },
            { [](ThreadWithWork&) { throw std::bad_alloc(); }, VxCore::kOutOfMemory },
            { [](ThreadWithWork&) { throw 1; }, VxCore::kThrew },
        }) {
        ThreadWithWork thread(work);
        thread.start();
        // Also before it sleeps.
        thread.wake();
        EXPECT_TRUE(thread.join());
        EXPECT_TRUE(thread.join());
        EXPECT_EQ(thread.getError(), error);
    }
}

TEST(VoString, ConvertsDamagedText)
{
    using namespace std::string_view_literals;

    for (const auto& [bytes, units] : {
             std::pair { "a\xF0\x9F\x98\x80"sv, u"a\xD83D\xDE00"sv },
             { "\x80\x41"sv, u"\xFFFD\x0041"sv },
             { "a\xE2\x82"sv, u"a\xFFFD"sv },
             { "a\xFC\0\x80\x80\x80\x80"sv, u"a\xFFFD"sv },
             { "\xF8\x88\x80\x80\x80"sv, u"\xFFFD"sv },
             { ""sv, u""sv },
         })
        EXPECT_EQ(VxObjects::toUTF16(bytes), units) << bytes;
    EXPECT_EQ(VxObjects::toUTF8(u"a\xD83D\xDE00\xD83D"), "a\xF0\x9F\x98\x80\xED\xA0\xBD");
}

TEST(Platform, KnowsTheUsersLocale)
{
    EXPECT_EQ(VxObjects::localeCode(), "en_us");
    WindowsDriver::setUserLocale({ .languageCode = u"de", .countryCode = u"" });
    EXPECT_EQ(VxObjects::localeCode(), "de");
    WindowsDriver::setUserLocale({});
}

TEST(Platform, LaunchesAProgramInItsFolder)
{
    const std::filesystem::path folder = std::getenv("DIRIVO_HOME") + std::string("/a folder");
    std::filesystem::create_directories(folder);
    const std::filesystem::path program = folder / "tool.exe";
    std::ofstream(program) << "#!/bin/sh\nprintf '%s|' \"${PWD##*/}\" \"$@\" > log\n";
    std::filesystem::permissions(program, std::filesystem::perms::owner_all);

    const auto process = VxObjects::launchApplication(
        R"(C:\a folder\tool.exe)", R"(-specifier "two words")", Linkora::Activate::Yes);
    ASSERT_TRUE(process);
    while (VxObjects::isProcessAlive(*process))
        usleep(1000);
    std::string log;
    std::getline(std::ifstream(folder / "log"), log);
    EXPECT_EQ(log, "a folder|-specifier|two words|");

    EXPECT_TRUE(VxObjects::isProcessAlive(getpid()));
    EXPECT_FALSE(VxObjects::isProcessAlive(0));
    EXPECT_FALSE(VxObjects::launchApplication("C:\\nothing.exe", "", Linkora::Activate::Yes));
    EXPECT_FALSE(VxObjects::launchApplication("", "", Linkora::Activate::Yes));
}

// Such as the lock that keeps two runs of a job apart.
TEST(Platform, KeepsItsOpenFilesFromWhatItLaunches)
{
    constexpr int kKept = 200;

    const std::filesystem::path folder = std::getenv("DIRIVO_HOME") + std::string("/launched");
    std::filesystem::create_directories(folder);
    const std::filesystem::path program = folder / "tool.exe";
    std::ofstream(program) << "#!/bin/sh\n[ -e /proc/$$/fd/" << kKept
                           << " ] && echo kept > log || echo closed > log\n";
    std::filesystem::permissions(program, std::filesystem::perms::owner_all);

    ASSERT_EQ(dup2(STDIN_FILENO, kKept), kKept);
    const auto process = VxObjects::launchApplication(R"(C:\launched\tool.exe)", "", Linkora::Activate::Yes);
    close(kKept);
    ASSERT_TRUE(process);
    while (VxObjects::isProcessAlive(*process))
        usleep(1000);
    std::string log;
    std::getline(std::ifstream(folder / "log"), log);
    EXPECT_EQ(log, "closed");
}

TEST(Platform, OpensAnAddressInTheBrowser)
{
    std::string opened;
    WindowsDriver::setShellHandler([&](const std::string& verb, const std::string& file) {
        opened = verb + " " + file;
        return true;
    });
    EXPECT_EQ(VxObjects::launchApplication("https://example.org/", "ignored", Linkora::Activate::No), 0u);
    EXPECT_EQ(opened, "open https://example.org/?sender=");
    WindowsDriver::setShellHandler({});
    EXPECT_FALSE(VxObjects::launchApplication("https://example.org/", "", Linkora::Activate::No));
}

TEST(Platform, FollowsALink)
{
    const std::filesystem::path home = std::getenv("DIRIVO_HOME");
    std::ofstream(home / "real.exe") << "";
    std::filesystem::create_symlink("real.exe", home / "developer.lnk");
    EXPECT_EQ(VxObjects::resolveShortcut("C:\\developer.lnk"), "C:\\real.exe");
    EXPECT_EQ(VxObjects::resolveShortcut("C:\\missing.lnk"), "C:\\missing.lnk");
}

TEST(Platform, BringsAWindowToTheFront)
{
    using VxObjects::FrontWindow;

    const HWND main = WindowsDriver::openWindow({ .className = u"App" });
    const HWND dialog = WindowsDriver::openWindow({ .className = u"Dialog" });
    WindowsDriver::openWindow({ .className = u"Button", .parent = dialog });
    SetWindowLongPtrW(dialog, GWL_STYLE, GetWindowLongPtrW(dialog, GWL_STYLE) | WS_SYSMENU);
    for (const auto& [windowClass, wanted, front] : {
             std::tuple { "App", FrontWindow::Main, main },
             { "Nobody", FrontWindow::Main, main },
             { "App", FrontWindow::AnyUsable, dialog },
         }) {
        VxObjects::bringToFront(windowClass, wanted);
        EXPECT_EQ(GetForegroundWindow(), front) << windowClass;
    }
    WindowsDriver::reset();
}
