#include "scriptobjects/linkora/transport/identity.h"

#include "framework/core/host/registry_key.h"
#include "framework/core/process/program_turn.h"
#include "scriptobjects/linkora/vo_lock.h"
#include "standins/windows/crypto.h"
#include "standins/windows/threads.h"
#include <algorithm>
#include <cstdio>
#include <span>

namespace VxObjects {

namespace {

constexpr const WCHAR* kRegistryKey = u"Software\\Oxbel\\IAC";
constexpr const WCHAR* kNames[] = { u"UserID", u"MD5ID" };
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

void writeValue(HKEY key, const WCHAR* name, const VoString& value)
{
    const std::u16string text = toUTF16(value);
    RegSetValueExW(key, name, 0, REG_SZ, reinterpret_cast<const BYTE*>(text.c_str()),
        static_cast<DWORD>((text.size() + 1) * sizeof(WCHAR)));
}

// Read once; what cannot be read is tried again.
class Identity : public VoLockable
{
public:
    static Identity& instance()
    {
        static auto& identity = *new Identity;
        return identity;
    }

    enum Part : uint8_t { UserID, MD5ID };
    VoString get(Part part)
    {
        ObjectLock lock(*this);
        if (m_values[part].empty())
            read();
        return m_values[part];
    }

    // Both parts are there from the first start on, for programs that only read the registry.
    void read()
    {
        ObjectLock lock(*this);
        Zalmo::RegistryKey opened;
        if (RegCreateKeyExW(HKEY_CURRENT_USER, kRegistryKey, 0, nullptr, 0, KEY_ALL_ACCESS, nullptr,
                &opened.handle, nullptr)
            != 0)
            return;
        const HKEY key = opened.handle;
        const auto isMissing = [key](const WCHAR* name) { return readValue(key, name).empty(); };
        if (std::ranges::any_of(kNames, isMissing)) {
            // Programs may start for the first time at once.
            const Zalmo::ProgramTurn turn("identity");
            for (const Part part : { UserID, MD5ID })
                if (isMissing(kNames[part]))
                    writeValue(key, kNames[part], m_values[part].empty() ? randomId() : m_values[part]);
        }
        for (const Part part : { UserID, MD5ID })
            if (VoString value = readValue(key, kNames[part]); !value.empty())
                m_values[part] = std::move(value);
    }

private:
    VoString m_values[std::size(kNames)];
};

}

VoString getUserID()
{
    return Identity::instance().get(Identity::UserID);
}

VoString getMD5ID()
{
    return Identity::instance().get(Identity::MD5ID);
}

void renewIdentity()
{
    Identity::instance().read();
}

VoString messageDigest(std::string_view text)
{
    constexpr char kSeparator = '\n';

    const VoString key = getMD5ID();
    const VoString input = (key + kSeparator).append(text) + kSeparator + key;
    HCRYPTHASH hash = 0;
    const HCRYPTPROV provider = cryptographicProvider();
    if (!provider || !CryptCreateHash(provider, CALG_MD5, 0, 0, &hash))
        return {};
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
