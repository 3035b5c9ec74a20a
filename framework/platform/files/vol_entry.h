#pragma once

#include "framework/core/text/string.h"
#include <cstdint>
#include <string>

namespace Zalmo {

class CDirectory;

// What to do about a file or folder that is not there.
enum class IfMissing : uint8_t { Fail, Create };

// In steps of 100 nanoseconds since 1601-01-01 UTC; 0 when not known.
struct CEntryTimes
{
    uint64_t created = 0;
    uint64_t modified = 0;
    uint64_t accessed = 0;
};
// This moment in the same steps.
uint64_t getSystemFileTime();

// A file or folder, known by its absolute path. It holds nothing open and remembers nothing: every question
// goes to the file system, and is answered with false, 0 or an empty text when that knows no answer.
class CVolEntry
{
public:
    // Empty: there is nothing at its path.
    CVolEntry() = default;
    // Something must be there, or ERROR_FILE_NOT_FOUND is thrown.
    explicit CVolEntry(const CStr& path);
    CVolEntry(const CDirectory& directory, const CStr& name);
    // Takes the path as it is.
    static CVolEntry atPath(std::u16string path);
    virtual ~CVolEntry() = default;

    virtual bool exists() const;
    virtual bool isFile() const;
    virtual bool isDirectory() const;

    bool isEmpty() const { return m_path.empty(); }
    // For the system's own calls.
    const std::u16string& widePath() const { return m_path; }
    CStr getPath() const { return m_path; }
    CStr getNativePath() const { return getPath(); }
    // The name of a root is the label of its volume.
    CStr getName() const;
    CStr getLeafName() const { return getName(); }
    CStr getBaseName() const;
    // Without the dot.
    CStr getExtension() const;
    // The extension as a code: 'tif\0'.
    uint32_t getFileType() const;

    // How far below its root it lies.
    uint32_t getDepth() const;
    // A root is its own parent.
    CDirectory getParent() const;
    // As written: the letter case counts, a last '\' does not.
    bool isSamePath(const CVolEntry& other) const;

    CEntryTimes getTimes() const;
    uint64_t getCreationTime() const { return getTimes().created; }
    uint64_t getModificationTime() const { return getTimes().modified; }
    uint64_t getAccessTime() const { return getTimes().accessed; }

    // Shows it to the user in its folder.
    void reveal() const;
    // A folder goes with all that is in it, but a link goes alone.
    virtual void remove() const;

protected:
    std::u16string m_path;
};

}
