#include "scriptobjects/linkora/transport/identity.h"

#include "scriptobjects/linkora/vo_lock.h"
#include "standins/windows/crypto.h"
#include "standins/windows/errors.h"
#include "standins/windows/files.h"
#include "standins/windows/mailslots.h"
#include "standins/windows/registry.h"
#include "standins/windows/threads.h"
#include <cstdio>
#include <span>

namespace VxObjects {

namespace {

constexpr const WCHAR* kRegistryKey = u"Software\\Oxbel\\IAC";
constexpr const WCHAR* kUserID = u"UserID";
constexpr const WCHAR* kMD5ID = u"MD5ID";
constexpr std::size_t kLongestID = 40;

// A byte below 16 has one digit only; peers write their digests the same way.
VoString hexadecimal(std::span<const BYTE> bytes)
{
    VoString text;
    for (const BYTE byte : bytes) {
        char digits[3];
        std::snprintf(digits, sizeof digits, "%X", byte);
        text += digits;
    }
    return text;
}

// 0 when there is none.
HCRYPTPROV cryptographicProvider()
{
    static const HCRYPTPROV provider = [] {
        HCRYPTPROV acquired = 0;
        if (!CryptAcquireContextW(&acquired, nullptr, nullptr, PROV_RSA_FULL, 0)
            && !CryptAcquireContextW(&acquired, nullptr, nullptr, PROV_RSA_FULL, CRYPT_NEWKEYSET))
            return HCRYPTPROV { 0 };
        return acquired;
    }();
    return provider;
}

VoString randomId()
{
    BYTE bytes[16];
    const HCRYPTPROV provider = cryptographicProvider();
    return provider && CryptGenRandom(provider, sizeof bytes, bytes) ? hexadecimal(bytes) : VoString();
}

VoString readValue(HKEY key, const WCHAR* name)
{
    WCHAR text[kLongestID + 2] = {};
    DWORD size = sizeof text - sizeof(WCHAR);
    DWORD type = 0;
    const LONG result = RegQueryValueExW(key, name, nullptr, &type, reinterpret_cast<BYTE*>(text), &size);
    return result == 0 && type == REG_SZ ? toUTF8(text) : VoString();
}

// Programs may start for the first time at once. Only one at a time can serve a name, and it is free again
// when that one dies.
class CreationTurn
{
public:
    CreationTurn()
    {
        constexpr int kMostAttempts = 5000;

        for (int i = 0; i < kMostAttempts && isTakenByOther(); ++i)
            Sleep(1);
    }
    ~CreationTurn() { CloseHandle(m_name); }
    CreationTurn(const CreationTurn&) = delete;
    CreationTurn& operator=(const CreationTurn&) = delete;

private:
    bool isTakenByOther()
    {
        m_name = CreateMailslotA("\\\\.\\mailslot\\oxbel\\identity", 0, 0, nullptr);
        return m_name == INVALID_HANDLE_VALUE && GetLastError() == ERROR_ALREADY_EXISTS;
    }

    HANDLE m_name;
};

void createValue(HKEY key, const WCHAR* name)
{
    const std::u16string text = toUTF16(randomId());
    RegSetValueExW(key, name, 0, REG_SZ, reinterpret_cast<const BYTE*>(text.c_str()),
        static_cast<DWORD>((text.size() + 1) * sizeof(WCHAR)));
}

// Both are there from the first start on, for programs that only read the registry.
VoString getOrCreateRegistryValue(const WCHAR* name)
{
    HKEY key = nullptr;
    if (RegCreateKeyExW(
            HKEY_CURRENT_USER, kRegistryKey, 0, nullptr, 0, KEY_ALL_ACCESS, nullptr, &key, nullptr)
        != 0)
        return {};
    const auto isMissing = [key](const WCHAR* each) { return readValue(key, each).empty(); };
    if (isMissing(kUserID) || isMissing(kMD5ID)) {
        const CreationTurn turn;
        for (const WCHAR* each : { kUserID, kMD5ID })
            if (isMissing(each))
                createValue(key, each);
    }
    const VoString value = readValue(key, name);
    RegCloseKey(key);
    return value;
}

// Read once; what cannot be read is tried again.
class SharedID : public VoLockable
{
public:
    explicit SharedID(const WCHAR* name)
        : m_name(name)
    {
    }

    VoString get()
    {
        ObjectLock lock(*this);
        if (m_value.empty())
            m_value = getOrCreateRegistryValue(m_name);
        return m_value;
    }

private:
    const WCHAR* m_name;
    VoString m_value;
};

}

VoString getUserID()
{
    static auto& id = *new SharedID(kUserID);
    return id.get();
}

VoString getMD5ID()
{
    static auto& id = *new SharedID(kMD5ID);
    return id.get();
}

VoString messageDigest(std::string_view text)
{
    constexpr char kSeparator = '\n';

    HCRYPTHASH hash = 0;
    const HCRYPTPROV provider = cryptographicProvider();
    if (!provider || !CryptCreateHash(provider, CALG_MD5, 0, 0, &hash))
        return {};
    const VoString key = getMD5ID();
    const VoString input = (key + kSeparator).append(text) + kSeparator + key;
    BYTE bytes[16];
    DWORD size = sizeof bytes;
    const bool isDone =
        CryptHashData(hash, reinterpret_cast<const BYTE*>(input.data()), static_cast<DWORD>(input.size()), 0)
        && CryptGetHashParam(hash, HP_HASHVAL, bytes, &size, 0);
    CryptDestroyHash(hash);
    return isDone ? hexadecimal(bytes) : VoString();
}

VoString senderId()
{
    return "localhost:win" + std::to_string(GetCurrentProcessId());
}

}
