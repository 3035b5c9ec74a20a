#include "framework/platform/files/entry_spec.h"

#include "framework/platform/files/path.h"
#include "framework/platform/files/path_text.h"

namespace Zalmo {

CEntrySpec::CEntrySpec(const CDirectory& parent, const CStr& name)
    : m_parent(parent)
    , m_name(name)
{
}

CEntrySpec::CEntrySpec(const CStr& path)
{
    CDirectory parent;
    CStr name;
    if (splitPathTextAuto(path, parent, name))
        *this = CEntrySpec(parent, name);
}

CEntrySpec::CEntrySpec(const CVolEntry& entry)
{
    if (entry.exists())
        *this = CEntrySpec(entry.getParent(), entry.getName());
}

CStr CEntrySpec::getBaseName() const
{
    const std::u16string name = m_name.wstring();
    const CPathParts parts = splitPath(name);
    return parts.extension.empty() ? CStr() : CStr(std::u16string(parts.baseName));
}

CStr CEntrySpec::getExtension() const
{
    const std::u16string name = m_name.wstring();
    const CPathParts parts = splitPath(name);
    return parts.extension.empty() ? CStr() : CStr(std::u16string(parts.extension.substr(1)));
}

bool CEntrySpec::isDirectory() const
{
    return m_parent.containsEntry(m_name) ? m_parent.containsDirectory(m_name) : m_kind != Kind::File;
}

bool CEntrySpec::isFile() const
{
    return m_parent.containsEntry(m_name) ? m_parent.containsFile(m_name) : m_kind != Kind::Directory;
}

}
