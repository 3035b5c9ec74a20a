/*
 * Gives random bytes from the system and MD5 digests. A hash handle is the address of a Hash made
 * by CryptCreateHash, which gathers the data of each CryptHashData call. The digest is worked out
 * from all of it when CryptGetHashParam asks, and CryptDestroyHash ends the handle.
 */
#include "standins/windows/crypto.h"

#include "standins/windows/errors.h"
#include "standins/windows/kernel/md5.h"
#include <algorithm>
#include <new>
#include <string>
#include <sys/random.h>

namespace {

struct Hash
{
    std::string data;
};

BOOL fail(DWORD error)
{
    SetLastError(error);
    return FALSE;
}

}

BOOL CryptAcquireContextW(HCRYPTPROV* provider, const WCHAR*, const WCHAR*, DWORD, DWORD)
{
    *provider = 1;
    return TRUE;
}

BOOL CryptGenRandom(HCRYPTPROV, DWORD length, BYTE* buffer)
{
    // Fewer bytes than asked for count as failure, since the rest of the buffer would not be
    // random.
    return getrandom(buffer, length, 0) == static_cast<ssize_t>(length) ? TRUE : fail(ERROR_GEN_FAILURE);
}

BOOL CryptCreateHash(HCRYPTPROV, ALG_ID algorithm, HCRYPTKEY, DWORD, HCRYPTHASH* hash)
{
    if (algorithm != CALG_MD5)
        return fail(ERROR_INVALID_PARAMETER);
    *hash = reinterpret_cast<HCRYPTHASH>(new (std::nothrow) Hash);
    return *hash ? TRUE : fail(ERROR_NOT_ENOUGH_MEMORY);
}

BOOL CryptHashData(HCRYPTHASH hash, const BYTE* data, DWORD length, DWORD)
{
    // When memory runs out, append leaves the earlier data as they were and the caller gets FALSE
    // instead of an exception.
    try {
        reinterpret_cast<Hash*>(hash)->data.append(reinterpret_cast<const char*>(data), length);
        return TRUE;
    } catch (const std::bad_alloc&) {
        return fail(ERROR_NOT_ENOUGH_MEMORY);
    }
}

BOOL CryptGetHashParam(HCRYPTHASH hash, DWORD kind, BYTE* data, DWORD* length, DWORD)
{
    const auto digest = md5Of(reinterpret_cast<Hash*>(hash)->data);
    if (kind != HP_HASHVAL)
        return fail(ERROR_INVALID_PARAMETER);
    // The length goes in as the room in data and comes out as the size of the digest, 16 bytes.
    if (*length < digest.size())
        return fail(ERROR_MORE_DATA);
    std::ranges::copy(digest, data);
    *length = digest.size();
    return TRUE;
}

BOOL CryptDestroyHash(HCRYPTHASH hash)
{
    delete reinterpret_cast<Hash*>(hash);
    return TRUE;
}
