/*
 * Remembers in the user's registry which process was launched for a specifier and when, so that
 * other programs of the same user can find it. An entry is believed for less than 300 seconds and
 * only while its process is alive.
 */
#include "scriptobjects/linkora/targets/launched_programs.h"

#include "framework/core/host/registry_key.h"
#include "scriptobjects/linkora/platform.h"
#include "standins/windows/text.h"

namespace VxObjects {

namespace {

// Its bytes are stored as they are. Programs that share the key must agree on this layout, as only
// the size is checked when it is read.
struct Launched
{
    uint32_t processId = 0;
    int64_t time = 0;
};

// By their specifiers.
struct LaunchedKey : Zalmo::RegistryKey
{
    LaunchedKey()
    {
        RegCreateKeyExW(HKEY_CURRENT_USER, u"Software\\Oxbel\\IAC\\Launched", 0, nullptr, 0, KEY_ALL_ACCESS,
            nullptr, &handle, nullptr);
    }
};

}

void noteLaunched(const VoString& specifier, uint32_t processId)
{
    const LaunchedKey launched;
    const Launched value { processId, nowSeconds() };
    RegSetValueExW(launched.handle, toUTF16(specifier).c_str(), 0, REG_BINARY,
        reinterpret_cast<const BYTE*>(&value), sizeof value);
}

std::optional<uint32_t> findLaunched(const VoString& specifier)
{
    // Later another process may have the number.
    constexpr int64_t kLongestStart = 300;

    const LaunchedKey launched;
    Launched value;
    // Goes in as the room there is and comes back as the size of what was stored.
    DWORD size = sizeof value;
    const LONG result = RegQueryValueExW(launched.handle, toUTF16(specifier).c_str(), nullptr, nullptr,
        reinterpret_cast<BYTE*>(&value), &size);
    // Negative when the clock has been set back; such an entry does not count.
    const int64_t age = nowSeconds() - value.time;
    const bool isStarting = result == 0 && size == sizeof value && age >= 0 && age < kLongestStart
        && isProcessAlive(value.processId);
    return isStarting ? std::optional(value.processId) : std::nullopt;
}

}
