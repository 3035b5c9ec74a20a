#include "plugin/com/class_registry.h"

#include "framework/core/host/registry_key.h"

namespace Plexa {

using VxCore::String;

String readDefault(const String& key)
{
    Zalmo::RegistryKey opened;
    if (RegOpenKeyExW(HKEY_CLASSES_ROOT, key.data(), 0, KEY_READ, &opened.handle) != 0)
        return {};
    WCHAR text[1024] = {};
    DWORD size = sizeof text - sizeof(WCHAR);
    RegQueryValueExW(opened.handle, nullptr, nullptr, nullptr, reinterpret_cast<BYTE*>(text), &size);
    return text;
}

void writeDefault(const String& key, const String& value)
{
    Zalmo::RegistryKey opened;
    if (RegCreateKeyExW(
            HKEY_CLASSES_ROOT, key.data(), 0, nullptr, 0, KEY_WRITE, nullptr, &opened.handle, nullptr)
        != 0)
        return;
    RegSetValueExW(opened.handle, nullptr, 0, REG_SZ, reinterpret_cast<const BYTE*>(value.data()),
        static_cast<DWORD>((value.length() + 1) * sizeof(WCHAR)));
}

}
