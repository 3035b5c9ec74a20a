/*
 * Declares calls that work through handles: a provider gives random bytes and creates hashes. A
 * hash is created, fed with data, asked for its digest and then destroyed, in that order.
 */
#pragma once

#include "standins/export.h"
#include "standins/windows/types.h"

// Random bytes and message digests.

using HCRYPTPROV = UINT_PTR;
using HCRYPTHASH = UINT_PTR;
using HCRYPTKEY = UINT_PTR;
using ALG_ID = UINT;

constexpr DWORD PROV_RSA_FULL = 1;
constexpr DWORD CRYPT_NEWKEYSET = 8;

STANDIN_API BOOL CryptAcquireContextW(
    HCRYPTPROV* provider, const WCHAR* container, const WCHAR* name, DWORD type, DWORD flags);
STANDIN_API BOOL CryptGenRandom(HCRYPTPROV provider, DWORD length, BYTE* buffer);

// MD5 is the only kind of digest.
constexpr ALG_ID CALG_MD5 = 0x8003;
constexpr DWORD HP_HASHVAL = 2;

STANDIN_API BOOL CryptCreateHash(
    HCRYPTPROV provider, ALG_ID algorithm, HCRYPTKEY key, DWORD flags, HCRYPTHASH* hash);
STANDIN_API BOOL CryptHashData(HCRYPTHASH hash, const BYTE* data, DWORD length, DWORD flags);
// An MD5 digest has 16 bytes, so the buffer for HP_HASHVAL needs that many.
STANDIN_API BOOL CryptGetHashParam(HCRYPTHASH hash, DWORD kind, BYTE* data, DWORD* length, DWORD flags);
STANDIN_API BOOL CryptDestroyHash(HCRYPTHASH hash);
