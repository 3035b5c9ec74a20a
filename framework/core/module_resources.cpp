/*
 * Finds resources with the system's calls and copies their bytes into a caller's block. Access by
 * index has no system call of its own: it enumerates all names or types afresh into strings and
 * picks one, so a loop over every index repeats the whole enumeration each time. The collected
 * strings have the form that read takes.
 */
#include "framework/core/module_resources.h"

#include "framework/core/memory/block.h"
#include "standins/windows/modules.h"

namespace Zalmo {

namespace {

// Numbers are told apart from texts by the pointer.
BOOL addTo(LONG_PTR list, const char* name)
{
    const auto number = reinterpret_cast<UINT_PTR>(name);
    auto& names = *reinterpret_cast<std::vector<std::string>*>(list);
    // The system passes a numeric name as a pointer below 0x10000, which must not be read as text.
    // Number 5 becomes "#5", which FindResourceA understands as number 5 again.
    if (number < 0x10000)
        names.emplace_back("#").append(std::to_string(number));
    else
        names.emplace_back(name);
    // FALSE would end the enumeration after this entry.
    return TRUE;
}

}

bool CModuleResources::read(CMemoryBlock& block, const char* type, const char* name) const
{
    block.clear();
    const HRSRC resource = FindResourceA(m_module, name, type);
    if (!resource)
        return false;
    const DWORD size = SizeofResource(m_module, resource);
    // A resource without bytes counts as found: the block stays empty and the answer is true.
    if (size == 0)
        return true;
    const HGLOBAL data = LoadResource(m_module, resource);
    const void* bytes = data ? LockResource(data) : nullptr;
    if (bytes)
        block.setData(bytes, 0, size);
    if (data)
        FreeResource(data);
    return bytes;
}

bool CModuleResources::loadNth(CMemoryBlock& block, const char* type, uint32_t index) const
{
    const std::vector<std::string> names = namesOf(type);
    if (index < names.size())
        return read(block, type, names[index].c_str());
    block.clear();
    return false;
}

std::string CModuleResources::getNthType(uint32_t index) const
{
    const std::vector<std::string> all = types();
    return index < all.size() ? all[index] : std::string();
}

std::vector<std::string> CModuleResources::namesOf(const char* type) const
{
    std::vector<std::string> names;
    EnumResourceNamesA(
        m_module, type, [](HMODULE, const char*, char* name, LONG_PTR list) { return addTo(list, name); },
        reinterpret_cast<LONG_PTR>(&names));
    return names;
}

std::vector<std::string> CModuleResources::types() const
{
    std::vector<std::string> types;
    EnumResourceTypesA(
        m_module, [](HMODULE, char* type, LONG_PTR list) { return addTo(list, type); },
        reinterpret_cast<LONG_PTR>(&types));
    return types;
}

}
