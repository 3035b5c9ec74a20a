#pragma once

#include "standins/windows/registry.h"

namespace Zalmo {

// A key of the registry, closed at the end:
//     RegistryKey key;
//     if (RegOpenKeyExW(HKEY_CURRENT_USER, path, 0, KEY_READ, &key.handle) == 0)
struct RegistryKey
{
    RegistryKey() = default;
    RegistryKey(const RegistryKey&) = delete;
    RegistryKey& operator=(const RegistryKey&) = delete;
    ~RegistryKey()
    {
        if (handle)
            RegCloseKey(handle);
    }

    HKEY handle = nullptr;
};

}
