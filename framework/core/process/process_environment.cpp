#include "framework/core/errors/exception.h"
#include "framework/core/host/preference_blob.h"
#include "framework/core/memory/block.h"
#include "framework/core/memory/container.h"
#include "framework/core/process/environment.h"
#include "framework/core/process/process.h"
#include "framework/core/process/window_kinds.h"
#include "standins/windows/errors.h"
#include "standins/windows/files.h"
#include "standins/windows/modules.h"

namespace Zalmo {

namespace {

constexpr uint32_t kWindowKindTags[] = { 'Zwin', 'Zmvw', 'Zctl', 'Zpop', 'Zcbx' };

}

const char* CProcess::getWindowClassName(int32_t kind) const
{
    return rowOfKind(kDefaultWindowClassNames, kind);
}

uint32_t CProcess::getWindowKindTag(int32_t kind) const
{
    return rowOfKind(kWindowKindTags, kind);
}

CStr CProcess::getPreferencesFolder()
{
    char16_t path[MAX_PATH];
    OSThrowLastFalse(SHGetSpecialFolderPathW(nullptr, path, CSIDL_APPDATA, TRUE));
    return path;
}

CStr CProcess::preferenceFile(const CStr& fileName)
{
    CStr path = getPreferencesFolder();
    path.ensureTrailingSeparator();
    return path += fileName;
}

bool CProcess::readPreferenceBlob(const CStr& key, const CStr& valueName, const CStr& fileName,
    CContainer& container, PreferenceStore store)
{
    container.setSize(0);
    try {
        const CMemoryBlock bytes = store == PreferenceStore::Registry
            ? readRegistryBlob(key, valueName)
            : readFileBlob(preferenceFile(fileName));
        container.write(bytes.data(), bytes.size());
        container.setReadPosition(0);
        return true;
    } catch (...) {
        // Preferences that cannot be read are as good as none.
        container.setSize(0);
        return false;
    }
}

bool CProcess::writePreferenceBlob(const CStr& key, const CStr& valueName, const CStr& fileName,
    CContainer& container, PreferenceStore store)
{
    try {
        CMemoryBlock bytes(container.getSize());
        container.readAt(bytes.data(), bytes.size(), 0);
        if (store == PreferenceStore::File)
            writeFileBlob(preferenceFile(fileName), bytes);
        else if (bytes.isEmpty())
            return false;
        else
            writeRegistryBlob(key, valueName, bytes);
        return true;
    } catch (...) {
        return false;
    }
}

CStr CProcess::getModuleFile()
{
    std::u16string path(MAX_PATH, 0);
    for (;;) {
        const DWORD length =
            GetModuleFileNameW(getInstanceHandle(), path.data(), static_cast<DWORD>(path.size()));
        OSThrowLastZero(length);
        // A path that fills the buffer was cut.
        if (length < path.size())
            return CStr(path.data(), length);
        path.resize(path.size() * 2);
    }
}

CStr CProcess::getModuleFolder()
{
    CStr path = getModuleFile();
    path.toParentFolder();
    return path;
}

}
