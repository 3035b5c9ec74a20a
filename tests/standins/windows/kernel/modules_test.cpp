/*
 * Checks how modules are found, named and searched, and which system version is reported. Module
 * handles come from three sources: names of Windows libraries, a real shared library of the host,
 * and a ModuleRegistration, which lends its resources and entry function to a module for as long
 * as it lives. The functions and resources are then looked up through these handles.
 */
#include "standins/windows/errors.h"
#include "standins/windows/files.h"
#include "standins/windows/module_registration.h"
#include "standins/windows/modules.h"
#include <dlfcn.h>
#include <filesystem>
#include <gmock/gmock.h>
#include <unistd.h>

using testing::ElementsAre;

namespace {

// Global because the entry function gets no pointer to the test. The test empties it before it
// registers anything.
std::vector<DWORD> reasons;

BOOL libraryEntry(HINSTANCE, DWORD reason, void*)
{
    reasons.push_back(reason);
    return TRUE;
}

}

TEST(Modules, TellTheirPathsAndCutThemOpenly)
{
    WCHAR path[1024];
    const DWORD length = GetModuleFileNameW(nullptr, path, 1024);
    EXPECT_EQ(toHostPath({ path, length }), std::filesystem::read_symlink("/proc/self/exe").native());

    // Five places hold four characters and the terminator. The call returns the size of the
    // buffer, so the error code is what tells that the path was cut.
    EXPECT_EQ(GetModuleFileNameW(GetModuleHandleW(nullptr), path, 5), 5u);
    EXPECT_EQ(GetLastError(), ERROR_INSUFFICIENT_BUFFER);
    EXPECT_EQ(std::u16string_view(path).size(), 4u);
}

TEST(Modules, OfferFunctionsByName)
{
    using IsWow64Process = BOOL (*)(HANDLE, BOOL*);
    // The name is found without its ".dll" and in mixed case.
    const auto isWow64 =
        reinterpret_cast<IsWow64Process>(GetProcAddress(GetModuleHandleW(u"Kernel32"), "IsWow64Process"));
    // Starts as TRUE, so that the check below proves that the function has written its answer.
    BOOL answer = TRUE;
    ASSERT_TRUE(isWow64 && isWow64(nullptr, &answer));
    EXPECT_FALSE(answer);
    EXPECT_TRUE(GetProcAddress(LoadLibraryW(u"user32.dll"), "SetProcessDPIAware"));
    EXPECT_FALSE(LoadLibraryW(u"nosuch.dll"));
    EXPECT_EQ(GetLastError(), ERROR_MOD_NOT_FOUND);

    Dl_info library;
    // Finds the file that contains dlerror(), a library that is surely loaded, to have a real host
    // path for LoadLibraryW().
    ASSERT_TRUE(dladdr(reinterpret_cast<void*>(&dlerror), &library));
    const HMODULE module = LoadLibraryW(toWindowsPath(library.dli_fname).c_str());
    const auto processId = reinterpret_cast<pid_t (*)()>(GetProcAddress(module, "getpid"));
    ASSERT_TRUE(processId);
    EXPECT_EQ(processId(), getpid());
    EXPECT_FALSE(GetProcAddress(module, "nosuch"));
    EXPECT_TRUE(FreeLibrary(module));
    // The handle was given back by the first call and counts as unknown now.
    EXPECT_FALSE(FreeLibrary(module));
}

TEST(Modules, RegisteredLibrariesHaveResources)
{
    static constexpr std::byte kBytes[] = { std::byte { 1 }, std::byte { 2 } };
    // Type, number and bytes. The two PICN entries differ in size, 1 and 2 bytes, so a mix-up
    // shows, and they are out of numeric order on purpose for the enumeration below.
    static constexpr ModuleResource kResources[] = {
        { "GLOS", 5, kBytes },
        { "PICN", 3, std::span(kBytes).first(1) },
        { "PICN", 2, kBytes },
    };
    reasons.clear();
    {
        // The inner braces end the life of the registration, which calls the entry function a
        // second time, for the detachment.
        const ModuleRegistration registration(kResources, kResources, libraryEntry);
        const HMODULE module = registration.module();
        // The type is found whatever its case, and further down "#2" is another way to write the
        // number 2.
        const HRSRC picture = FindResourceA(module, MAKEINTRESOURCEA(3), "PICn");
        ASSERT_TRUE(picture);
        EXPECT_EQ(SizeofResource(module, picture), 1u);
        // The address is compared and not the content: the resource is handed out in place.
        EXPECT_EQ(LockResource(LoadResource(module, picture)), kBytes);
        EXPECT_EQ(SizeofResource(module, FindResourceA(module, "#2", "PICN")), 2u);

        std::vector<UINT_PTR> names;
        EXPECT_TRUE(EnumResourceNamesA(
            module, "PICN",
            [](HMODULE, const char*, char* name, LONG_PTR list) -> BOOL {
                // A numbered resource passes its number in the pointer itself, so it must not be
                // read as text.
                reinterpret_cast<std::vector<UINT_PTR>*>(list)->push_back(reinterpret_cast<UINT_PTR>(name));
                return TRUE;
            },
            reinterpret_cast<LONG_PTR>(&names)));
        EXPECT_THAT(names, ElementsAre(3u, 2u));
        EXPECT_FALSE(FindResourceA(module, MAKEINTRESOURCEA(3), "none"));
        // The null module means the program, which does not own what the library has registered.
        EXPECT_FALSE(FindResourceA(nullptr, MAKEINTRESOURCEA(3), "PICN"));
    }
    EXPECT_THAT(reasons, ElementsAre(DLL_PROCESS_ATTACH, DLL_PROCESS_DETACH));
}

TEST(Modules, SystemVersionIsAtLeastSix)
{
    // The fields are compared as one version, the major number first. Service pack 3 of 5.1 is
    // therefore met by any 6.x, whatever its own service pack.
    const auto isAtLeast = [](DWORD major, DWORD minor, WORD servicePack) {
        OSVERSIONINFOEXW wanted = {};
        wanted.dwMajorVersion = major;
        wanted.dwMinorVersion = minor;
        wanted.wServicePackMajor = servicePack;
        DWORDLONG conditions = 0;
        for (DWORD field : { VER_MAJORVERSION, VER_MINORVERSION, VER_SERVICEPACKMAJOR })
            conditions = VerSetConditionMask(conditions, field, VER_GREATER_EQUAL);
        // The mask 0x23 names the same three fields as the loop: 0x02 major, 0x01 minor and 0x20
        // service pack.
        return VerifyVersionInfoW(&wanted, 0x23, conditions) != FALSE;
    };
    EXPECT_TRUE(isAtLeast(5, 1, 3));
    EXPECT_TRUE(isAtLeast(6, 0, 0));
    EXPECT_FALSE(isAtLeast(6, 3, 0));
    EXPECT_FALSE(isAtLeast(10, 0, 0));
}
