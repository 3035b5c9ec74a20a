#pragma once

#include "standins/export.h"
#include "standins/windows/types.h"
#include <span>

// One resource of a module: what a resource compiler would have linked in.
struct ModuleResource
{
    const char* type;
    WORD id;
    std::span<const std::byte> bytes;
    // For a resource that is known by a name in place of the number.
    const char* name = nullptr;
};

using LibraryEntry = BOOL (*)(HINSTANCE module, DWORD reason, void* reserved);

// Makes a shared library of ours a module of the stand-in: an object of this class at namespace scope
// registers the library when it is loaded, calls its entry with DLL_PROCESS_ATTACH, and takes it away again,
// after DLL_PROCESS_DETACH, when it is unloaded. Resources are enumerated in the order given and must stay
// where they are.
class STANDIN_API ModuleRegistration
{
public:
    // `inside` is any address in the library; it tells the file that the module comes from.
    ModuleRegistration(
        const void* inside, std::span<const ModuleResource> resources, LibraryEntry entry = nullptr);
    ~ModuleRegistration();
    ModuleRegistration(const ModuleRegistration&) = delete;
    ModuleRegistration& operator=(const ModuleRegistration&) = delete;

    HMODULE module() const { return m_module; }

private:
    HMODULE m_module;
    LibraryEntry m_entry;
};
