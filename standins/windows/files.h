#pragma once

#include "standins/export.h"
#include "standins/windows/types.h"
#include <string>
#include <string_view>

// Files under Windows paths. Drive Z: is the whole file system; drive C: is the user's own folder,
// DIRIVO_HOME. A name is looked up as written, then without regard to case; on Z: only for reading, since
// "notes.txt" and "Notes.txt" are two files there. '/' separates like '\'.

// The place of a Windows path in the real file system, and back. An existing file is found whatever its
// letter case; the parts that do not exist are taken as written. Empty when the path has no place there (an
// unknown drive).
STANDIN_API std::string toHostPath(std::u16string_view windowsPath);
// The same for what writes, renames or deletes: on Z: the file of exactly that name.
STANDIN_API std::string toExactHostPath(std::u16string_view windowsPath);
STANDIN_API std::u16string toWindowsPath(std::string_view hostPath);

// Between the names of the real file system and those in Windows paths. Real ones may hold any bytes: a
// damaged byte becomes a lone surrogate and comes back as the byte it was, so that a file with such a name
// can still be opened. A backslash, which is a letter there, becomes a lone surrogate, too.
STANDIN_API std::u16string widenRealName(std::string_view name);
STANDIN_API std::string narrowName(std::u16string_view name);

// Why the folder behind C: cannot be used, and nothing can be found or made on that drive; empty when it can.
STANDIN_API std::string homeFolderError();

inline const HANDLE INVALID_HANDLE_VALUE = reinterpret_cast<HANDLE>(~UINT_PTR { 0 });
constexpr DWORD MAX_PATH = 260;

constexpr DWORD GENERIC_READ = 0x80000000;
constexpr DWORD GENERIC_WRITE = 0x40000000;
// Without GENERIC_WRITE: each write goes to the end that the file has by then, whatever other programs write.
constexpr DWORD FILE_APPEND_DATA = 4;
constexpr DWORD FILE_SHARE_READ = 1;
constexpr DWORD FILE_SHARE_WRITE = 2;
constexpr DWORD FILE_SHARE_DELETE = 4;

constexpr DWORD CREATE_NEW = 1;
constexpr DWORD CREATE_ALWAYS = 2;
constexpr DWORD OPEN_EXISTING = 3;
constexpr DWORD OPEN_ALWAYS = 4;
constexpr DWORD TRUNCATE_EXISTING = 5;

constexpr DWORD FILE_ATTRIBUTE_READONLY = 0x1;
constexpr DWORD FILE_ATTRIBUTE_HIDDEN = 0x2;
constexpr DWORD FILE_ATTRIBUTE_DIRECTORY = 0x10;
constexpr DWORD FILE_ATTRIBUTE_NORMAL = 0x80;
// A link; its other attributes are those of what it leads to.
constexpr DWORD FILE_ATTRIBUTE_REPARSE_POINT = 0x400;
constexpr DWORD FILE_FLAG_RANDOM_ACCESS = 0x10000000;
// Opens a folder as well.
constexpr DWORD FILE_FLAG_BACKUP_SEMANTICS = 0x02000000;
constexpr DWORD INVALID_FILE_ATTRIBUTES = 0xFFFFFFFF;

constexpr DWORD FILE_BEGIN = 0;
constexpr DWORD FILE_CURRENT = 1;
constexpr DWORD FILE_END = 2;
constexpr DWORD INVALID_SET_FILE_POINTER = 0xFFFFFFFF;
constexpr DWORD INVALID_FILE_SIZE = 0xFFFFFFFF;

struct SECURITY_ATTRIBUTES;
struct OVERLAPPED;

STANDIN_API HANDLE CreateFileW(const WCHAR* path, DWORD access, DWORD share, SECURITY_ATTRIBUTES* security,
    DWORD disposition, DWORD flagsAndAttributes, HANDLE pattern);
STANDIN_API HANDLE CreateFileA(const char* path, DWORD access, DWORD share, SECURITY_ATTRIBUTES* security,
    DWORD disposition, DWORD flagsAndAttributes, HANDLE pattern);
STANDIN_API BOOL CloseHandle(HANDLE handle);
STANDIN_API BOOL ReadFile(HANDLE file, void* buffer, DWORD size, DWORD* sizeRead, OVERLAPPED* overlapped);
STANDIN_API BOOL WriteFile(
    HANDLE file, const void* buffer, DWORD size, DWORD* sizeWritten, OVERLAPPED* overlapped);

// The high halves may be null; a low half of 0xFFFFFFFF is a failure only when GetLastError says so.
STANDIN_API DWORD GetFileSize(HANDLE file, DWORD* high);
STANDIN_API DWORD SetFilePointer(HANDLE file, LONG distance, LONG* distanceHigh, DWORD origin);
// What a longer file needs is taken from the disk at once.
STANDIN_API BOOL SetEndOfFile(HANDLE file);
STANDIN_API BOOL FlushFileBuffers(HANDLE file);

// 100-nanosecond steps since 1601-01-01 UTC.
struct FILETIME
{
    DWORD dwLowDateTime;
    DWORD dwHighDateTime;
};

STANDIN_API void GetSystemTimeAsFileTime(FILETIME* time);

struct WIN32_FILE_ATTRIBUTE_DATA
{
    DWORD dwFileAttributes;
    FILETIME ftCreationTime;
    FILETIME ftLastAccessTime;
    FILETIME ftLastWriteTime;
    DWORD nFileSizeHigh;
    DWORD nFileSizeLow;
};

struct WIN32_FIND_DATAW
{
    DWORD dwFileAttributes;
    FILETIME ftCreationTime;
    FILETIME ftLastAccessTime;
    FILETIME ftLastWriteTime;
    DWORD nFileSizeHigh;
    DWORD nFileSizeLow;
    DWORD dwReserved0;
    DWORD dwReserved1;
    WCHAR cFileName[MAX_PATH];
    WCHAR cAlternateFileName[14];
};

enum GET_FILEEX_INFO_LEVELS { GetFileExInfoStandard };

STANDIN_API DWORD GetFileAttributesW(const WCHAR* path);
STANDIN_API BOOL GetFileAttributesExW(const WCHAR* path, GET_FILEEX_INFO_LEVELS level, void* information);

// The volume and the index tell files apart, whatever their paths.
struct BY_HANDLE_FILE_INFORMATION
{
    DWORD dwFileAttributes;
    FILETIME ftCreationTime;
    FILETIME ftLastAccessTime;
    FILETIME ftLastWriteTime;
    DWORD dwVolumeSerialNumber;
    DWORD nFileSizeHigh;
    DWORD nFileSizeLow;
    DWORD nNumberOfLinks;
    DWORD nFileIndexHigh;
    DWORD nFileIndexLow;
};

STANDIN_API BOOL GetFileInformationByHandle(HANDLE file, BY_HANDLE_FILE_INFORMATION* information);
// The path without links and in its own letter case, behind "\\?\".
STANDIN_API DWORD GetFinalPathNameByHandleW(HANDLE file, WCHAR* buffer, DWORD size, DWORD flags);

// The pattern is the last part of the path; "*" and "?" match as usual.
STANDIN_API HANDLE FindFirstFileW(const WCHAR* pattern, WIN32_FIND_DATAW* data);
STANDIN_API BOOL FindNextFileW(HANDLE search, WIN32_FIND_DATAW* data);
STANDIN_API BOOL FindClose(HANDLE search);

STANDIN_API BOOL DeleteFileW(const WCHAR* path);
STANDIN_API BOOL MoveFileW(const WCHAR* from, const WCHAR* to);
// Replaces another file in one step, so that there is always either the old one or the new one.
constexpr DWORD MOVEFILE_REPLACE_EXISTING = 1;
STANDIN_API BOOL MoveFileExW(const WCHAR* from, const WCHAR* to, DWORD flags);
STANDIN_API BOOL CreateDirectoryW(const WCHAR* path, SECURITY_ATTRIBUTES* security);
STANDIN_API BOOL RemoveDirectoryW(const WCHAR* path);

// Each answers the units written without the terminator; a buffer that is too small gets nothing and the
// answer is the size needed, with the terminator.
STANDIN_API UINT GetSystemDirectoryW(WCHAR* buffer, UINT size);
STANDIN_API UINT GetWindowsDirectoryW(WCHAR* buffer, UINT size);
STANDIN_API DWORD GetTempPathW(DWORD size, WCHAR* buffer);
STANDIN_API DWORD GetCurrentDirectoryW(DWORD size, WCHAR* buffer);

constexpr INT CSIDL_PERSONAL = 0x05;
constexpr INT CSIDL_DESKTOPDIRECTORY = 0x10;
constexpr INT CSIDL_APPDATA = 0x1A;
constexpr INT CSIDL_LOCAL_APPDATA = 0x1C;
constexpr INT CSIDL_COMMON_APPDATA = 0x23;
constexpr INT CSIDL_PROGRAM_FILES = 0x26;
constexpr INT CSIDL_PROFILE = 0x28;
constexpr INT CSIDL_PROGRAM_FILESX86 = 0x2A;
constexpr INT CSIDL_PROGRAM_FILES_COMMON = 0x2B;
constexpr INT CSIDL_PROGRAM_FILES_COMMONX86 = 0x2C;

// The buffer holds MAX_PATH units.
STANDIN_API BOOL SHGetSpecialFolderPathW(HWND owner, WCHAR* buffer, INT folder, BOOL create);
