#pragma once

#include "framework/platform/files/directory.h"

namespace Zalmo {

// An entry that may not exist yet: the folder that it belongs in, and its name.
class CEntrySpec
{
public:
    // What the entry is to become when it does not exist.
    enum class Kind : uint32_t { Either = 0, Directory = 1, File = 2 };

    CEntrySpec() = default;
    CEntrySpec(const CDirectory& parent, const CStr& name);
    // Empty when the folder does not exist.
    explicit CEntrySpec(const CStr& path);
    // Empty when the entry does not exist.
    explicit CEntrySpec(const CVolEntry& entry);

    const CDirectory& getParent() const { return m_parent; }
    const CStr& getName() const { return m_name; }
    CStr getFullPath() const { return m_parent.childPath(m_name); }
    // Both are empty for a name without an extension.
    CStr getBaseName() const;
    CStr getExtension() const;

    void setKind(Kind kind) { m_kind = kind; }
    bool isDirectory() const;
    bool isFile() const;

private:
    CDirectory m_parent;
    CStr m_name;
    Kind m_kind = Kind::Either;
};

}
