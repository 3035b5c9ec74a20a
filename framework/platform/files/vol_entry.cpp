/*
 * Keeps a path and answers questions about it, some from the text alone and some by asking the
 * file system at the moment of the call. Base name, extension and type code all build on getName,
 * so a change there reaches each of them. Nothing is cached, so two calls can differ when the disk
 * has changed between them.
 */
#include "framework/platform/files/vol_entry.h"

#include "framework/core/errors/exception.h"
#include "framework/platform/files/directory.h"
#include "framework/platform/files/path.h"
#include "framework/platform/files/volume.h"
#include "standins/windows/errors.h"
#include "standins/windows/files.h"
#include "standins/windows/shell.h"
#include "standins/windows/window.h"
#include <limits>

namespace Zalmo {

namespace {

// Hands the path back so that the check can run inside an initializer: when it throws, no entry
// comes into being.
std::u16string requireEntry(std::u16string path)
{
    if (entryKindAt(path) == EntryKind::None)
        throw CSystemError(ERROR_FILE_NOT_FOUND);
    return path;
}

// The cast comes before the shift because a DWORD has only 32 bits. High 1 and low 5 give
// 4294967301.
uint64_t joined(const FILETIME& time)
{
    return static_cast<uint64_t>(time.dwHighDateTime) << 32 | time.dwLowDateTime;
}

}

uint64_t getSystemFileTime()
{
    FILETIME now;
    GetSystemTimeAsFileTime(&now);
    return joined(now);
}

CVolEntry::CVolEntry(const CStr& path)
    : m_path(requireEntry(pathFromText(path)))
{
}

CVolEntry::CVolEntry(const CDirectory& directory, const CStr& name)
    : m_path(requireEntry(directory.childPath(name)))
{
}

// Does no look-up, unlike the public constructors. CVolume relies on this to name the root of a
// drive that may be empty.
CVolEntry CVolEntry::atPath(std::u16string path)
{
    CVolEntry entry;
    entry.m_path = std::move(path);
    return entry;
}

bool CVolEntry::exists() const
{
    return entryKindAt(m_path) != EntryKind::None;
}

bool CVolEntry::isFile() const
{
    return entryKindAt(m_path) == EntryKind::File;
}

bool CVolEntry::isDirectory() const
{
    return entryKindAt(m_path) == EntryKind::Directory;
}

// "C:\Work\" first splits into an empty name, so its last separator is dropped and a second split
// finds "Work". When there is still no name but a root, the volume is asked for its label.
CStr CVolEntry::getName() const
{
    std::u16string path = m_path;
    // The name of a folder stands before its last '\'.
    if (splitPath(path).name().empty() && !splitPath(path).directory.empty())
        removePathSeparator(path);
    const CPathParts parts = splitPath(path);
    if (parts.name().empty() && !parts.root.empty())
        return CVolume(*this).getLabel();
    return std::u16string(parts.name());
}

CStr CVolEntry::getBaseName() const
{
    return std::u16string(splitPath(getName().wstring()).baseName);
}

CStr CVolEntry::getExtension() const
{
    const std::u16string name = getName().wstring();
    const std::u16string_view extension = splitPath(name).extension;
    // The extension comes with its dot, which is skipped. An empty one starts at 0, since
    // substr(1) on an empty view would throw.
    return std::u16string(extension.substr(extension.empty() ? 0 : 1));
}

// Packs the characters from the high byte down: "tif" is filled up with a zero and gives
// 0x74696600. Letter case is kept, so "TIF" gives another code. Characters outside printable ASCII
// count as 0, and an extension of more than four gives 0 as a whole.
uint32_t CVolEntry::getFileType() const
{
    constexpr std::size_t kCodeLength = 4;
    std::u16string extension = getExtension().wstring();
    if (extension.size() > kCodeLength)
        return 0;
    extension.resize(kCodeLength);
    uint32_t code = 0;
    for (const char16_t unit : extension)
        code = code << 8 | (unit >= u' ' && unit <= u'~' ? unit : 0);
    return code;
}

uint32_t CVolEntry::getDepth() const
{
    std::u16string path = m_path;
    return parentPathLevels(path, std::numeric_limits<uint32_t>::max());
}

CDirectory CVolEntry::getParent() const
{
    return CDirectory(*this, 1);
}

bool CVolEntry::isSamePath(const CVolEntry& other) const
{
    std::u16string left = m_path;
    std::u16string right = other.m_path;
    removePathSeparator(left);
    removePathSeparator(right);
    return left == right;
}

CEntryTimes CVolEntry::getTimes() const
{
    WIN32_FILE_ATTRIBUTE_DATA facts;
    if (!GetFileAttributesExW(m_path.c_str(), GetFileExInfoStandard, &facts))
        return {};
    return { joined(facts.ftCreationTime), joined(facts.ftLastWriteTime), joined(facts.ftLastAccessTime) };
}

void CVolEntry::reveal() const
{
    const std::u16string parameters = u"/n, /e, /select, \"" + m_path + u"\"";
    ShellExecuteW(GetDesktopWindow(), u"open", u"explorer", parameters.c_str(), nullptr, SW_SHOWNORMAL);
}

void CVolEntry::remove() const
{
    // DeleteFileW does not delete folders, so they take the way through CDirectory.
    if (isDirectory())
        return CDirectory(*this).remove();
    OSThrowLastFalse(DeleteFileW(m_path.c_str()));
}

}
