#pragma once

#include "standins/export.h"
#include "standins/windows/types.h"
#include <string>
#include <string_view>

// What the system has no functions for. The paths are those of the real file system: toHostPath gives the one
// to read, toExactHostPath the one to write.

// Whether it has to be on the disk before it takes its place. That takes some milliseconds; without it, some
// file systems leave an empty file when the power fails. A copy can do without unless it replaces another
// file, since the original is still there.
enum class Flush { Yes, IfItReplaces, No };

// Puts the file in the place of another one when it is complete: a reader meanwhile, or after a failure,
// finds the old one. It gets the permissions of that one and is found behind the same links; where there was
// none, it gets the given ones. FALSE with the last error set.
STANDIN_API BOOL writeWholeFile(
    const std::string& path, std::string_view content, unsigned permissions = 0666, Flush flush = Flush::Yes);
STANDIN_API BOOL copyWholeFile(
    const std::string& from, const std::string& to, Flush flush = Flush::IfItReplaces);

// Keeps other threads and processes waiting as long as it lives. The file is made for it, and stays: if it
// were removed, two could hold a lock.
class STANDIN_API FileLock
{
public:
    explicit FileLock(const std::string& path);
    ~FileLock();
    FileLock(const FileLock&) = delete;
    FileLock& operator=(const FileLock&) = delete;

    // False when the file cannot be made.
    bool isHeld() const { return m_file >= 0; }

private:
    int m_file;
};
