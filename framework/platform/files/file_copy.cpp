#include "framework/platform/files/file_copy.h"

#include "framework/core/errors/exception.h"
#include "framework/core/whole_file.h"
#include "framework/platform/files/directory.h"
#include "framework/platform/files/file.h"
#include "framework/platform/files/file_port.h"
#include "framework/platform/files/real_path.h"
#include "standins/windows/errors.h"
#include <algorithm>

namespace Zalmo {

namespace {

CVolEntry copyFile(const CFile& source, const CDirectory& destination, Overwrite overwrite, const CStr& name)
{
    CFile target;
    if (destination.getFile(name, target, IfMissing::Fail)) {
        if (overwrite == Overwrite::No)
            return {};
        if (isSameFile(source, target))
            return target;
        // Throws when another program holds it.
        CFilePort(target, OpenMode::ReadWrite);
    }
    const CFilePort held(source, OpenMode::Read);
    OSThrowLastFalse(copyWholeFile(source.widePath(), destination.childPath(name)));
    return CFile(destination, name, IfMissing::Fail);
}

// One copy of a tree.
class TreeCopy
{
public:
    CVolEntry copy(
        const CVolEntry& source, const CDirectory& destination, Overwrite overwrite, const CStr& newName)
    {
        const CStr name = newName.isEmpty() ? source.getName() : newName;
        if (!source.isDirectory())
            return copyFile(CFile(source), destination, overwrite, name);
        const CDirectory folder(source);
        requireEnd(realFolderPath(folder), realFolderPath(destination));
        const CDirectory target(destination, name, IfMissing::Create);
        copyContents(folder, target);
        return target;
    }

    void copyContents(const CDirectory& source, const CDirectory& destination)
    {
        if (!source.exists() || !destination.exists())
            return;
        const std::u16string from = realFolderPath(source);
        const std::u16string to = realFolderPath(destination);
        if (from == to)
            return;
        requireEnd(from, to);
        m_above.push_back(from);
        for (const CVolEntry& child : source.getChildren())
            copy(child, destination, Overwrite::Yes, {});
        m_above.pop_back();
    }

private:
    // A copy that grows in its own source would never end, nor would one that follows a link back up.
    void requireEnd(const std::u16string& source, const std::u16string& destination) const
    {
        if (destination.starts_with(source) || std::ranges::find(m_above, source) != m_above.end())
            throw CSystemError(ERROR_CANNOT_MAKE);
    }

    // The real paths of the folders whose contents are being copied.
    std::vector<std::u16string> m_above;
};

}

CVolEntry copyEntry(
    const CVolEntry& source, const CDirectory& destination, Overwrite overwrite, const CStr& newName)
{
    return TreeCopy().copy(source, destination, overwrite, newName);
}

void copyDirectoryContents(const CDirectory& source, const CDirectory& destination)
{
    TreeCopy().copyContents(source, destination);
}

}
