#pragma once

#include "standins/windows/types.h"
#include <functional>
#include <map>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

struct RegistryValue
{
    std::u16string name;
    DWORD type;
    std::vector<BYTE> data;

    bool operator==(const RegistryValue&) const = default;
};

struct RegistryKey
{
    std::u16string path;
    // By name in small letters; the default value has no name.
    std::map<std::u16string, RegistryValue> values;
};

// All keys, by path in small letters.
using RegistryKeys = std::map<std::u16string, RegistryKey>;

// The registry as a text file that several processes share. Each read looks whether another process has
// changed it; each change is made to the newest state under a lock between processes and put in place as a
// whole.
class RegistryFile
{
public:
    static RegistryFile& instance();

    std::optional<RegistryKey> find(const std::u16string& path);
    // The change answers whether there is anything to store. False when the file could not be read or
    // written.
    bool change(const std::function<bool(RegistryKeys&)>& change);

private:
    struct Version
    {
        uint64_t device = 0;
        uint64_t node = 0;
        int64_t seconds = 0;
        int64_t nanoseconds = 0;

        bool operator==(const Version&) const = default;
    };

    static Version versionOf(const std::string& path);
    bool refresh(const std::string& path);
    RegistryKeys& keys();

    std::mutex m_lock;
    std::string m_text;
    // What the text says, once all of it was read.
    std::optional<RegistryKeys> m_keys;
    Version m_version;
};
