#pragma once

#include "standins/export.h"
#include "standins/windows/types.h"

// Drives as a whole. C: is a disk of this machine; Z:, which shows what lies outside, counts as a drive of
// another one, so that no program stores swap files in its root.

constexpr UINT DRIVE_UNKNOWN = 0;
constexpr UINT DRIVE_NO_ROOT_DIR = 1;
constexpr UINT DRIVE_REMOVABLE = 2;
constexpr UINT DRIVE_FIXED = 3;
constexpr UINT DRIVE_REMOTE = 4;
constexpr UINT DRIVE_CDROM = 5;

// Bit 0 is drive A:.
STANDIN_API DWORD GetLogicalDrives();
STANDIN_API UINT GetDriveTypeW(const WCHAR* root);
STANDIN_API BOOL GetDiskFreeSpaceW(const WCHAR* root, DWORD* sectorsPerCluster, DWORD* bytesPerSector,
    DWORD* freeClusters, DWORD* totalClusters);
// The label alone; the other answers are not given and must be null.
STANDIN_API BOOL GetVolumeInformationW(const WCHAR* root, WCHAR* label, DWORD labelSize, DWORD* serialNumber,
    DWORD* maximumNameLength, DWORD* flags, WCHAR* fileSystem, DWORD fileSystemSize);

constexpr UINT SEM_FAILCRITICALERRORS = 1;
constexpr UINT SEM_NOOPENFILEERRORBOX = 0x8000;

// No drive here ever asks for a disk; the mode is only kept. Answers the mode before.
STANDIN_API UINT SetErrorMode(UINT mode);
