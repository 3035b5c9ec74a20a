/*
 * Declares the process heap, moveable global memory, LocalFree and the figures about memory. Each
 * family has its own flags, and memory goes back through the family that it came from.
 */
#pragma once

#include "standins/export.h"
#include "standins/windows/types.h"

constexpr DWORD HEAP_ZERO_MEMORY = 8;

STANDIN_API HANDLE GetProcessHeap();
STANDIN_API void* HeapAlloc(HANDLE heap, DWORD flags, SIZE_T size);
STANDIN_API void* HeapReAlloc(HANDLE heap, DWORD flags, void* memory, SIZE_T size);
STANDIN_API BOOL HeapFree(HANDLE heap, DWORD flags, void* memory);
STANDIN_API SIZE_T HeapSize(HANDLE heap, DWORD flags, const void* memory);

constexpr UINT GMEM_MOVEABLE = 2;
// Not the same bit as HEAP_ZERO_MEMORY, so the flags of the two families cannot be exchanged.
constexpr UINT GMEM_ZEROINIT = 0x40;

// Moveable memory: the handle stays, the address may change with GlobalReAlloc.
STANDIN_API HGLOBAL GlobalAlloc(UINT flags, SIZE_T size);
// The size comes before the flags, the reverse of GlobalAlloc.
STANDIN_API HGLOBAL GlobalReAlloc(HGLOBAL memory, SIZE_T size, UINT flags);
STANDIN_API HGLOBAL GlobalFree(HGLOBAL memory);
STANDIN_API SIZE_T GlobalSize(HGLOBAL memory);
// GlobalReAlloc may move the memory, so an address from before it must be fetched again.
STANDIN_API void* GlobalLock(HGLOBAL memory);
STANDIN_API BOOL GlobalUnlock(HGLOBAL memory);

// For what the system hands out in one block.
STANDIN_API void* LocalFree(void* memory);

struct MEMORYSTATUS
{
    DWORD dwLength;
    DWORD dwMemoryLoad;
    SIZE_T dwTotalPhys;
    SIZE_T dwAvailPhys;
    SIZE_T dwTotalPageFile;
    SIZE_T dwAvailPageFile;
    SIZE_T dwTotalVirtual;
    SIZE_T dwAvailVirtual;
};

STANDIN_API void GlobalMemoryStatus(MEMORYSTATUS* status);
