/*
 * Keeps the table of the modules in this process, and the functions that the system's libraries
 * offer by name. The first call of instance fills it with the program and three system libraries;
 * later records come and go through add and remove. The address of a record is its module handle.
 * The searches take no lock themselves, so callers hold the list's lock while they search or
 * change it.
 */
#include "standins/windows/kernel/module_list.h"

#include "standins/windows/drawing/themes.h"
#include "standins/windows/kernel/letter_case.h"
#include "standins/windows/kernel/utf8.h"
#include "standins/windows/windowing/pen.h"
#include <algorithm>
#include <filesystem>
#include <sys/auxv.h>

namespace fs = std::filesystem;

namespace {

BOOL isWow64Process(HANDLE, BOOL* answer)
{
    *answer = FALSE;
    return TRUE;
}

BOOL setProcessDPIAware()
{
    return TRUE;
}

const SystemFunction kKernelFunctions[] = {
    { "IsWow64Process", reinterpret_cast<FARPROC>(isWow64Process) },
};

const SystemFunction kUserFunctions[] = {
    { "SetProcessDPIAware", reinterpret_cast<FARPROC>(setProcessDPIAware) },
    { "GetPointerType", reinterpret_cast<FARPROC>(getPointerType) },
    { "GetPointerPenInfo", reinterpret_cast<FARPROC>(getPointerPenInfo) },
    { "GetPointerPenInfoHistory", reinterpret_cast<FARPROC>(getPointerPenInfoHistory) },
};

const SystemFunction kThemeFunctions[] = {
    { "IsAppThemed", reinterpret_cast<FARPROC>(isAppThemed) },
    { "OpenThemeData", reinterpret_cast<FARPROC>(openThemeData) },
    { "CloseThemeData", reinterpret_cast<FARPROC>(closeThemeData) },
    { "GetWindowTheme", reinterpret_cast<FARPROC>(getWindowTheme) },
    { "DrawThemeBackground", reinterpret_cast<FARPROC>(drawThemeBackground) },
    { "GetThemeColor", reinterpret_cast<FARPROC>(getThemeColor) },
    { "IsThemeBackgroundPartiallyTransparent",
        reinterpret_cast<FARPROC>(isThemeBackgroundPartiallyTransparent) },
};

// The fallback is the name the program was started with. It may be relative, so it is completed
// from the current directory.
fs::path programPath()
{
    std::error_code error;
    const fs::path program = fs::read_symlink("/proc/self/exe", error);
    // Some containers have no /proc.
    return error ? fs::absolute(reinterpret_cast<const char*>(getauxval(AT_EXECFN)), error) : program;
}

// "user32" becomes "user32.dll". A dot anywhere counts as an extension, so "tool.exe" stays as it
// is.
std::u16string withExtension(std::u16string_view name)
{
    std::u16string whole(name);
    if (whole.find(u'.') == whole.npos)
        whole += u".dll";
    return whole;
}

}

ModuleList& ModuleList::instance()
{
    // Never destroyed, so that registrations which end while the process exits can still remove
    // their records.
    static auto& list = *new ModuleList;
    return list;
}

ModuleList::ModuleList()
{
    const fs::path program = programPath();
    // This must be the first record, as program() returns the front of the list.
    add({ .name = widenName(program.filename().native()), .hostPath = program });
    add({ .name = u"kernel32.dll", .functions = kKernelFunctions });
    add({ .name = u"user32.dll", .functions = kUserFunctions });
    add({ .name = u"uxtheme.dll", .functions = kThemeFunctions });
}

ModuleRecord* ModuleList::add(ModuleRecord module)
{
    // Each record has its own allocation, so handles stay valid when the vector grows, until
    // remove deletes the record.
    return m_modules.emplace_back(std::make_unique<ModuleRecord>(std::move(module))).get();
}

void ModuleList::remove(HMODULE module)
{
    std::erase_if(m_modules, [&](const auto& each) { return each.get() == module; });
}

ModuleRecord* ModuleList::find(HMODULE module)
{
    if (!module)
        return program();
    const auto found = std::ranges::find(m_modules, module, &std::unique_ptr<ModuleRecord>::get);
    return found == m_modules.end() ? nullptr : found->get();
}

ModuleRecord* ModuleList::findByName(std::u16string_view name)
{
    const std::u16string whole = withExtension(name);
    // What a program registers of itself tells more than the program alone.
    const auto found = std::find_if(m_modules.rbegin(), m_modules.rend(), [&](const auto& module) {
        // The name as given is compared too, because a program's file name may have no extension,
        // and the completed name would miss it.
        return equalsIgnoringCase(module->name, whole) || equalsIgnoringCase(module->name, name);
    });
    return found == m_modules.rend() ? nullptr : found->get();
}

ModuleRecord* ModuleList::findByPath(const std::string& hostPath)
{
    // Paths are compared as plain text, so both must be resolved in the same way. The first match
    // wins: for the program that is the record made at the start, even after it has registered
    // itself.
    const auto found =
        std::ranges::find_if(m_modules, [&](const auto& module) { return module->hostPath == hostPath; });
    return found == m_modules.end() ? nullptr : found->get();
}
