#include "plugin/com/class_registry.h"

#include "standins/windows/registry.h"

namespace Plexa {

using VxCore::String;

String readDefault(const String& key)
{
    HKEY opened = nullptr;
    if (RegOpenKeyExW(HKEY_CLASSES_ROOT, key.data(), 0, KEY_READ, &opened) != 0)
        return {};
    WCHAR text[1024] = {};
    DWORD size = sizeof text - sizeof(WCHAR);
    RegQueryValueExW(opened, nullptr, nullptr, nullptr, reinterpret_cast<BYTE*>(text), &size);
    RegCloseKey(opened);
    return text;
}

void writeDefault(const String& key, const String& value)
{
    HKEY opened = nullptr;
    if (RegCreateKeyExW(HKEY_CLASSES_ROOT, key.data(), 0, nullptr, 0, KEY_WRITE, nullptr, &opened, nullptr)
        != 0)
        return;
    RegSetValueExW(opened, nullptr, 0, REG_SZ, reinterpret_cast<const BYTE*>(value.data()),
        static_cast<DWORD>((value.length() + 1) * sizeof(WCHAR)));
    RegCloseKey(opened);
}

}
