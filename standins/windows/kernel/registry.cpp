#include "standins/windows/registry.h"

#include "standins/windows/errors.h"
#include "standins/windows/kernel/letter_case.h"
#include "standins/windows/kernel/registry_file.h"
#include <algorithm>
#include <memory>
#include <optional>

namespace {

constexpr DWORD kMayQuery = 1;
constexpr DWORD kMaySet = 2;

// The name of a key that is always open; empty for any other.
std::u16string_view rootOf(HKEY key)
{
    return key == HKEY_CLASSES_ROOT ? u"HKEY_CLASSES_ROOT"
        : key == HKEY_CURRENT_USER  ? u"HKEY_CURRENT_USER"
        : key == HKEY_LOCAL_MACHINE ? u"HKEY_LOCAL_MACHINE"
                                    : u"";
}

struct OpenKey
{
    std::u16string path;
    DWORD access;
};

class OpenKeys
{
public:
    static OpenKeys& instance()
    {
        static auto& keys = *new OpenKeys;
        return keys;
    }

    HKEY add(OpenKey key)
    {
        std::lock_guard guard(m_lock);
        const HKEY handle = reinterpret_cast<HKEY>(m_last += 4);
        m_keys.emplace(handle, std::move(key));
        return handle;
    }

    bool remove(HKEY handle)
    {
        std::lock_guard guard(m_lock);
        return m_keys.erase(handle) > 0;
    }

    std::optional<OpenKey> find(HKEY handle)
    {
        if (const auto root = rootOf(handle); !root.empty())
            return OpenKey { std::u16string(root), kMayQuery | kMaySet };
        std::lock_guard guard(m_lock);
        const auto found = m_keys.find(handle);
        return found == m_keys.end() ? std::nullopt : std::optional(found->second);
    }

private:
    std::mutex m_lock;
    std::map<HKEY, OpenKey> m_keys;
    UINT_PTR m_last = 0;
};

// The path below the parent, without empty parts.
std::u16string pathBelow(const OpenKey& parent, const WCHAR* path)
{
    std::u16string result = parent.path;
    for (std::u16string_view rest = path ? path : u""; !rest.empty();) {
        const std::size_t end = std::min(rest.find(u'\\'), rest.size());
        if (end > 0)
            (result += u'\\') += rest.substr(0, end);
        rest.remove_prefix(std::min(end + 1, rest.size()));
    }
    return result;
}

bool isRoot(std::u16string_view path)
{
    return path.find(u'\\') == path.npos;
}

// Makes the key and all above it; answers whether any was missing.
bool makeKey(RegistryKeys& keys, const std::u16string& path)
{
    bool isNew = false;
    for (std::size_t end = path.find(u'\\'); end != path.npos;) {
        end = path.find(u'\\', end + 1);
        const std::u16string part = path.substr(0, end);
        isNew |= keys.try_emplace(toLower(part), RegistryKey { part, {} }).second;
    }
    return isNew;
}

}

LONG RegOpenKeyExW(HKEY parent, const WCHAR* path, DWORD, DWORD access, HKEY* key)
{
    const auto above = OpenKeys::instance().find(parent);
    if (!above)
        return ERROR_INVALID_HANDLE;
    const std::u16string wanted = pathBelow(*above, path);
    if (!isRoot(wanted) && !RegistryFile::instance().find(wanted))
        return ERROR_FILE_NOT_FOUND;
    *key = OpenKeys::instance().add({ wanted, access });
    return ERROR_SUCCESS;
}

LONG RegCreateKeyExW(HKEY parent, const WCHAR* path, DWORD, const WCHAR*, DWORD, DWORD access,
    SECURITY_ATTRIBUTES*, HKEY* key, DWORD* disposition)
{
    const auto above = OpenKeys::instance().find(parent);
    if (!above)
        return ERROR_INVALID_HANDLE;
    const std::u16string wanted = pathBelow(*above, path);
    bool isNew = false;
    if (!RegistryFile::instance().change([&](RegistryKeys& keys) { return isNew = makeKey(keys, wanted); }))
        return ERROR_ACCESS_DENIED;
    if (disposition)
        *disposition = isNew ? REG_CREATED_NEW_KEY : REG_OPENED_EXISTING_KEY;
    *key = OpenKeys::instance().add({ wanted, access });
    return ERROR_SUCCESS;
}

LONG RegCloseKey(HKEY key)
{
    return !rootOf(key).empty() || OpenKeys::instance().remove(key) ? ERROR_SUCCESS : ERROR_INVALID_HANDLE;
}

LONG RegQueryValueExW(HKEY key, const WCHAR* name, DWORD*, DWORD* type, BYTE* data, DWORD* size)
{
    const auto opened = OpenKeys::instance().find(key);
    if (!opened)
        return ERROR_INVALID_HANDLE;
    if (!(opened->access & kMayQuery))
        return ERROR_ACCESS_DENIED;
    if (data && !size)
        return ERROR_INVALID_PARAMETER;

    const auto found = RegistryFile::instance().find(opened->path);
    if (!found)
        return ERROR_FILE_NOT_FOUND;
    const auto named = found->values.find(toLower(name ? name : u""));
    if (named == found->values.end())
        return ERROR_FILE_NOT_FOUND;
    const RegistryValue& value = named->second;

    if (type)
        *type = value.type;
    const DWORD room = size ? *size : 0;
    if (size)
        *size = static_cast<DWORD>(value.data.size());
    if (!data)
        return ERROR_SUCCESS;
    if (room < value.data.size())
        return ERROR_MORE_DATA;
    std::ranges::copy(value.data, data);
    return ERROR_SUCCESS;
}

LONG RegSetValueExW(HKEY key, const WCHAR* name, DWORD, DWORD type, const BYTE* data, DWORD size)
{
    const auto opened = OpenKeys::instance().find(key);
    if (!opened)
        return ERROR_INVALID_HANDLE;
    if (!(opened->access & kMaySet))
        return ERROR_ACCESS_DENIED;

    const RegistryValue value { name ? name : u"", type, { data, data + size } };
    const bool isStored = RegistryFile::instance().change([&](RegistryKeys& keys) {
        const bool isNewKey = makeKey(keys, opened->path);
        RegistryValue& stored = keys[toLower(opened->path)].values[toLower(value.name)];
        if (!isNewKey && stored == value)
            return false;
        stored = value;
        return true;
    });
    return isStored ? ERROR_SUCCESS : ERROR_ACCESS_DENIED;
}
