#include "framework/core/process/environment.h"

#include "framework/core/memory/memory_container.h"
#include "framework/core/process/process.h"
#include "standins/windows/files.h"
#include "standins/windows/memory.h"
#include "standins/windows/module_registration.h"
#include "standins/windows/modules.h"
#include "standins/windows/windows_driver.h"
#include <filesystem>
#include <gmock/gmock.h>
#include <thread>

namespace Zalmo {
namespace {

DWORD hookedReason = 99;

TEST(Environment, IsLearntFromTheLibraryEntry)
{
    const HINSTANCE before = getInstanceHandle();
    EXPECT_EQ(setDllMainHook([](HINSTANCE, DWORD reason, void*) -> BOOL {
        hookedReason = reason;
        return TRUE;
    }),
        nullptr);
    {
        const ModuleRegistration library(&hookedReason, {}, &libraryEntry);
        EXPECT_EQ(hookedReason, DLL_PROCESS_ATTACH);
        EXPECT_EQ(getInstanceHandle(), library.module());
        EXPECT_EQ(getProcessModuleHandle(), GetModuleHandleW(nullptr));
        EXPECT_EQ(getProcessHeap(), GetProcessHeap());
    }
    EXPECT_EQ(hookedReason, DLL_PROCESS_DETACH);
    EXPECT_NE(setDllMainHook(nullptr), nullptr);
    setModuleHandles(before);
}

TEST(Environment, KnowsSystemAndThread)
{
    becomeMainThread();
    EXPECT_TRUE(isMainThread());
    std::thread([] { EXPECT_FALSE(isMainThread()); }).join();
    EXPECT_TRUE(isWindowsXPOrLater() && isWindowsXPOrLaterForLocale());
    EXPECT_TRUE(isWindowsVersionAtLeast(6, 0, 0));
    EXPECT_FALSE(isWindowsVersionAtLeast(99, 0, 0));
    EXPECT_FALSE(isWow64Process());
    EXPECT_TRUE(isFrameworkAvailable());
    EXPECT_EQ(getFrameworkVersion(), 1u << 24 | getFrameworkBuild());
    EXPECT_EQ("1.0." + std::to_string(getFrameworkBuild()), getFrameworkVersionString());
}

class ProcessEnvironment : public testing::Test
{
protected:
    ~ProcessEnvironment() override { WindowsDriver::reset(); }

    bool write(const std::string& text, PreferenceStore store)
    {
        CMemoryContainer container(16);
        container.write(text.data(), text.size());
        return process.writePreferenceBlob("Software\\Test", "Blob", "blob.dat", container, store);
    }
    // The text, or "none".
    std::string read(PreferenceStore store)
    {
        CMemoryContainer container(16);
        container.write("old", 3);
        const bool isRead =
            process.readPreferenceBlob("Software\\Test", "Blob", "blob.dat", container, store);
        std::string text(container.getSize(), 0);
        container.read(text.data(), text.size());
        return isRead ? text : text + "none";
    }

    CProcess process;
};

TEST_F(ProcessEnvironment, KeepsPreferences)
{
    for (PreferenceStore store : { PreferenceStore::Registry, PreferenceStore::File }) {
        EXPECT_EQ(read(store), "none");
        EXPECT_TRUE(write("long text", store));
        EXPECT_TRUE(write("short", store));
        EXPECT_EQ(read(store), "short");
    }
    EXPECT_FALSE(write("", PreferenceStore::Registry));
    EXPECT_EQ(read(PreferenceStore::Registry), "short");
    EXPECT_TRUE(write("", PreferenceStore::File));
    EXPECT_EQ(read(PreferenceStore::File), "");
}

TEST_F(ProcessEnvironment, NamesWindowsByKind)
{
    for (auto [kind, name, tag] : {
             std::tuple { 0, "Zalmo_WindowClass", 'Zwin' },
             { 1, "Zalmo_WindowClass", 'Zmvw' },
             { 4, "Zalmo_PopupClass", 'Zcbx' },
             { 5, "Zalmo_LayeredClass", 'Zwin' },
             { 8, "Zalmo_WindowClass", 'Zwin' },
             { -1, "Zalmo_WindowClass", 'Zwin' },
         }) {
        EXPECT_STREQ(process.getWindowClassName(kind), name);
        EXPECT_EQ(process.getWindowKindTag(kind), static_cast<uint32_t>(tag));
    }
}

TEST_F(ProcessEnvironment, KnowsItsModulesFile)
{
    const CStr file = process.getModuleFile();
    EXPECT_TRUE(std::filesystem::equivalent(toHostPath(file.wstring()), "/proc/self/exe"));
    EXPECT_TRUE(file.startsWith(process.getModuleFolder()));
}

}
}
