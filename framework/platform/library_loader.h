#pragma once

#include "standins/windows/modules.h"

// Keeps a library of the system in memory. Without a name, or without such a library, there is none.
class LibraryLoader
{
public:
    explicit LibraryLoader(const WCHAR* name)
        : m_module(name ? LoadLibraryW(name) : nullptr)
    {
    }
    ~LibraryLoader()
    {
        if (m_module)
            FreeLibrary(m_module);
    }
    LibraryLoader(const LibraryLoader&) = delete;
    LibraryLoader& operator=(const LibraryLoader&) = delete;

    // Null for what the library does not have.
    template <class Function> Function find(const char* name) const
    {
        return m_module ? reinterpret_cast<Function>(GetProcAddress(m_module, name)) : nullptr;
    }

private:
    HMODULE m_module;
};
