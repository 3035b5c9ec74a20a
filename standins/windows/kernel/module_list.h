#pragma once

#include "standins/windows/module_registration.h"
#include <memory>
#include <mutex>
#include <string>
#include <vector>

// A function that a system library offers to those who look it up by name.
struct SystemFunction
{
    const char* name;
    FARPROC function;
};

struct ModuleRecord
{
    std::u16string name;
    // Empty for a library of the system.
    std::string hostPath = {};
    std::span<const ModuleResource> resources = {};
    std::span<const SystemFunction> functions = {};
    // What LoadLibraryW has opened and FreeLibrary must close.
    std::vector<void*> openings = {};
    // Its own registration takes the record away.
    bool isRegistered = false;
};

// The modules of this process: the program first, then the system's own libraries, then those loaded.
class ModuleList
{
public:
    static ModuleList& instance();

    std::mutex lock;

    ModuleRecord* program() { return m_modules.front().get(); }
    ModuleRecord* add(ModuleRecord module);
    void remove(HMODULE module);
    // Null for a handle that is no module; the null handle is the program.
    ModuleRecord* find(HMODULE module);
    ModuleRecord* findByName(std::u16string_view name);
    ModuleRecord* findByPath(const std::string& hostPath);

private:
    ModuleList();

    std::vector<std::unique_ptr<ModuleRecord>> m_modules;
};
