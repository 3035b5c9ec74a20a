#include "framework/core/resource_loader.h"

#include "framework/core/block.h"
#include "standins/windows/modules.h"
#include <exception>

namespace Zalmo {

namespace {

bool copyResource(CMemoryBlock& block, HMODULE module, const char* type, const char* name)
{
    const HRSRC resource = FindResourceA(module, name, type);
    if (!resource)
        return false;
    const HGLOBAL data = LoadResource(module, resource);
    const void* bytes = LockResource(data);
    const DWORD size = SizeofResource(module, resource);
    if (!bytes && size > 0)
        return false;
    block.setData(bytes, 0, size);
    FreeResource(data);
    return true;
}

struct Search
{
    CMemoryBlock& block;
    uint32_t left;
    bool found = false;
    std::exception_ptr error = nullptr;
};

BOOL visitName(HMODULE module, const char* type, char* name, LONG_PTR argument)
{
    Search& search = *reinterpret_cast<Search*>(argument);
    if (search.left-- > 0)
        return TRUE;
    // Nothing may be thrown through the system.
    try {
        search.found = copyResource(search.block, module, type, name);
    } catch (...) {
        search.error = std::current_exception();
    }
    return FALSE;
}

BOOL countName(HMODULE, const char*, char*, LONG_PTR argument)
{
    ++*reinterpret_cast<uint32_t*>(argument);
    return TRUE;
}

}

uint32_t CResourceLoader::countNames(const char* type) const
{
    uint32_t count = 0;
    EnumResourceNamesA(m_module, type, countName, reinterpret_cast<LONG_PTR>(&count));
    return count;
}

bool CResourceLoader::loadNth(CMemoryBlock& block, const char* type, uint32_t index) const
{
    block.clear();
    Search search { block, index };
    EnumResourceNamesA(m_module, type, visitName, reinterpret_cast<LONG_PTR>(&search));
    if (search.error)
        std::rethrow_exception(search.error);
    return search.found;
}

}
