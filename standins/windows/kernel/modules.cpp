/*
 * Loads, finds and releases modules through the dynamic linker and records them in the shared
 * ModuleList. LoadLibraryW opens a library, which may add its own record through a
 * ModuleRegistration meanwhile, then finds or makes the record and keeps the opening there for
 * FreeLibrary. The list's lock guards the records, but is not held across dlopen, dlclose or a
 * library's entry function, since these can run code that takes it again.
 */
#include "standins/windows/modules.h"

#include "standins/windows/errors.h"
#include "standins/windows/files.h"
#include "standins/windows/kernel/module_list.h"
#include "standins/windows/kernel/utf8.h"
#include <algorithm>
#include <dlfcn.h>
#include <filesystem>
#include <link.h>

namespace fs = std::filesystem;

namespace {

// One library reached through different links must give one path, or findByPath would miss its
// record. A path that cannot be resolved is used as it is.
std::string realPath(const std::string& path)
{
    std::error_code error;
    const fs::path real = fs::canonical(path, error);
    return error ? path : real.native();
}

// A library loaded from a file gives null here, so that LoadLibraryW opens it once more and the
// opening is counted.
ModuleRecord* findSystemLibrary(std::u16string_view name)
{
    ModuleList& modules = ModuleList::instance();
    std::lock_guard guard(modules.lock);
    ModuleRecord* found = modules.findByName(name);
    return found && found->hostPath.empty() ? found : nullptr;
}

// A bare name is a library beside the program.
std::string pathOfLibrary(std::u16string_view name)
{
    if (name.find_first_of(u"\\/:") != name.npos)
        return toHostPath(name);
    ModuleList& modules = ModuleList::instance();
    std::lock_guard guard(modules.lock);
    const std::u16string folder = toWindowsPath(fs::path(modules.program()->hostPath).parent_path().native());
    return toHostPath(folder + u'\\' + std::u16string(name));
}

std::u16string pathOfModule(HMODULE module)
{
    ModuleList& modules = ModuleList::instance();
    std::lock_guard guard(modules.lock);
    const ModuleRecord* found = modules.find(module);
    if (!found)
        return {};
    return found->hostPath.empty() ? u"C:\\Windows\\System32\\" + found->name
                                   : toWindowsPath(found->hostPath);
}

const link_map* libraryAround(const void* address)
{
    Dl_info info;
    link_map* library = nullptr;
    const bool isFound = dladdr1(address, &info, reinterpret_cast<void**>(&library), RTLD_DL_LINKMAP);
    return isFound ? library : nullptr;
}

// The functions of the libraries that it uses are not its own.
void* findOwnFunction(void* library, const char* name)
{
    // dlsym also searches the dependencies of the library, so the result counts only if its
    // address lies in the library itself.
    void* const function = dlsym(library, name);
    link_map* own = nullptr;
    const bool isOwn =
        function && dlinfo(library, RTLD_DI_LINKMAP, &own) == 0 && libraryAround(function) == own;
    return isOwn ? function : nullptr;
}

}

DWORD GetModuleFileNameW(HMODULE module, WCHAR* buffer, DWORD size)
{
    const std::u16string path = pathOfModule(module);
    if (path.empty() || size == 0) {
        SetLastError(path.empty() ? ERROR_MOD_NOT_FOUND : ERROR_INSUFFICIENT_BUFFER);
        return 0;
    }
    // One place is kept for the final zero. A path of 10 characters in a buffer of 8 is cut to 7
    // and the result is 8, with an error set; a buffer of 11 holds it all and the result is 10.
    const std::size_t length = path.copy(buffer, size - 1);
    buffer[length] = 0;
    SetLastError(length < path.size() ? ERROR_INSUFFICIENT_BUFFER : ERROR_SUCCESS);
    return length < path.size() ? size : static_cast<DWORD>(length);
}

HMODULE GetModuleHandleW(const WCHAR* name)
{
    ModuleList& modules = ModuleList::instance();
    std::lock_guard guard(modules.lock);
    ModuleRecord* found = name ? modules.findByName(name) : modules.program();
    if (!found)
        SetLastError(ERROR_MOD_NOT_FOUND);
    return found;
}

HMODULE LoadLibraryW(const WCHAR* name)
{
    if (const HMODULE system = name ? findSystemLibrary(name) : nullptr)
        return system;
    const std::string path = name ? pathOfLibrary(name) : std::string();
    // The library may register itself meanwhile, which takes the lock of the modules.
    void* opening = path.empty() ? nullptr : dlopen(path.c_str(), RTLD_NOW | RTLD_LOCAL);
    if (!opening) {
        SetLastError(ERROR_MOD_NOT_FOUND);
        return nullptr;
    }

    ModuleList& modules = ModuleList::instance();
    std::lock_guard guard(modules.lock);
    const std::string hostPath = realPath(path);
    // Present if the library registered itself during dlopen or was loaded before. Otherwise it
    // gets a plain record without resources.
    ModuleRecord* module = modules.findByPath(hostPath);
    if (!module)
        module =
            modules.add({ .name = widenName(fs::path(hostPath).filename().native()), .hostPath = hostPath });
    // dlopen counts its calls, even when it returns the same handle, so each load leaves one
    // opening for one FreeLibrary to close.
    module->openings.push_back(opening);
    return module;
}

BOOL FreeLibrary(HMODULE module)
{
    ModuleList& modules = ModuleList::instance();
    std::unique_lock guard(modules.lock);
    // Null would mean the program to find, so it is refused here first.
    ModuleRecord* found = module ? modules.find(module) : nullptr;
    if (!found) {
        SetLastError(ERROR_MOD_NOT_FOUND);
        return FALSE;
    }
    // Nothing was opened through LoadLibraryW, as with the system's libraries, so there is nothing
    // to close.
    if (found->openings.empty())
        return TRUE;

    void* opening = found->openings.back();
    found->openings.pop_back();
    // A registered record is left for the destructor of its registration, which still needs it for
    // the detach call.
    if (found->openings.empty() && !found->isRegistered)
        modules.remove(module);
    // Closing the library may run that destructor, which takes this lock; holding it here would
    // block forever.
    guard.unlock();
    dlclose(opening);
    return TRUE;
}

FARPROC GetProcAddress(HMODULE module, const char* name)
{
    ModuleList& modules = ModuleList::instance();
    std::unique_lock guard(modules.lock);
    const ModuleRecord* found = modules.find(module);
    if (!found || !name) {
        SetLastError(ERROR_MOD_NOT_FOUND);
        return nullptr;
    }

    FARPROC function = nullptr;
    for (const SystemFunction& each : found->functions)
        if (std::string_view(each.name) == name)
            function = each.function;
    // What is linked into the program is looked up there.
    const std::string path = found->hostPath == modules.program()->hostPath ? std::string() : found->hostPath;
    // All that is needed from the record is copied before the unlock, as another thread may remove
    // it afterwards.
    const bool isSystemLibrary = found->hostPath.empty();
    guard.unlock();

    if (!isSystemLibrary) {
        // Only asks for a library that is in memory anyway.
        if (void* library = dlopen(path.empty() ? nullptr : path.c_str(), RTLD_NOW | RTLD_NOLOAD)) {
            // An empty path stands for the program, where the search covers the libraries linked
            // into it too. A loaded library answers only for its own functions.
            function = reinterpret_cast<FARPROC>(
                path.empty() ? dlsym(library, name) : findOwnFunction(library, name));
            // Even with RTLD_NOLOAD a successful dlopen adds a reference, which must be given
            // back.
            dlclose(library);
        }
    }
    if (!function)
        SetLastError(ERROR_PROC_NOT_FOUND);
    return function;
}

// The address inside tells which library is registering. The program gets a second record this
// way, and findByName prefers it because it searches from the back.
ModuleRegistration::ModuleRegistration(
    const void* inside, std::span<const ModuleResource> resources, LibraryEntry entry)
    : m_entry(entry)
{
    ModuleList& modules = ModuleList::instance();
    std::unique_lock guard(modules.lock);
    // The name of the program itself is empty.
    const link_map* const library = libraryAround(inside);
    const bool isLibrary = library && *library->l_name;
    const std::string hostPath = isLibrary ? realPath(library->l_name) : modules.program()->hostPath;
    m_module = modules.add({ .name = widenName(fs::path(hostPath).filename().native()),
        .hostPath = hostPath,
        .resources = resources,
        .isRegistered = true });
    // The entry function runs without the lock and with the record in place, so it can already
    // look up its own module.
    guard.unlock();
    if (m_entry)
        m_entry(m_module, DLL_PROCESS_ATTACH, nullptr);
}

ModuleRegistration::~ModuleRegistration()
{
    // The detach call comes first, while the handle still leads to a record.
    if (m_entry)
        m_entry(m_module, DLL_PROCESS_DETACH, nullptr);
    ModuleList& modules = ModuleList::instance();
    std::lock_guard guard(modules.lock);
    modules.remove(m_module);
}
