#include "framework/platform/files/file.h"

#include "framework/core/errors/exception.h"
#include "framework/platform/files/directory.h"
#include "framework/platform/files/path.h"
#include "framework/platform/files/path_text.h"
#include "standins/windows/errors.h"
#include "standins/windows/files.h"

namespace Zalmo {

namespace {

void makeFile(const std::u16string& path)
{
    const HANDLE file = CreateFileW(path.c_str(), GENERIC_READ | GENERIC_WRITE, 0, nullptr, OPEN_ALWAYS,
        FILE_FLAG_RANDOM_ACCESS | FILE_ATTRIBUTE_NORMAL, nullptr);
    OSThrowLastFalse(file != INVALID_HANDLE_VALUE);
    CloseHandle(file);
}

}

CFile::CFile(const CStr& path)
    : CVolEntry(atPath(pathFromText(path)))
{
    if (!exists())
        throw CSystemError(ERROR_FILE_NOT_FOUND);
}

CFile::CFile(const CDirectory& directory, const CStr& name, IfMissing ifMissing)
    : CVolEntry(atPath(directory.childPath(name)))
{
    if (ifMissing == IfMissing::Create && !CVolEntry::exists())
        makeFile(m_path);
    else if (!exists())
        throw CSystemError(ERROR_FILE_NOT_FOUND);
}

bool CFile::resolvePath(const CStr& path, IfMissing ifMissing)
{
    const CFile wanted(atPath(pathFromText(path)));
    if (wanted.exists()) {
        *this = wanted;
        return true;
    }
    CDirectory parent;
    CStr name;
    return ifMissing == IfMissing::Create && splitPathText(wanted.getPath(), '\\', parent, name, ifMissing)
        && parent.getFile(name, *this, ifMissing);
}

}
