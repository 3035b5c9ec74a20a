#include "framework/core/host/preference_blob.h"

#include "framework/core/errors/exception.h"
#include "framework/core/host/registry_key.h"
#include "framework/core/memory/block.h"
#include "framework/core/whole_file.h"
#include "standins/windows/files.h"

namespace Zalmo {

namespace {

class File
{
public:
    File(const CStr& path, DWORD access, DWORD disposition)
        : m_handle(CreateFileW(path.wstring().c_str(), access, FILE_SHARE_READ, nullptr, disposition,
            FILE_ATTRIBUTE_NORMAL, nullptr))
    {
        OSThrowLastFalse(m_handle != INVALID_HANDLE_VALUE);
    }
    File(const File&) = delete;
    File& operator=(const File&) = delete;
    ~File() { CloseHandle(m_handle); }

    HANDLE handle() const { return m_handle; }

private:
    HANDLE m_handle;
};

}

CMemoryBlock readRegistryBlob(const CStr& key, const CStr& valueName)
{
    const std::u16string name = valueName.wstring();
    RegistryKey opened;
    OSThrow(RegOpenKeyExW(HKEY_CURRENT_USER, key.wstring().c_str(), 0, KEY_ALL_ACCESS, &opened.handle));
    DWORD size = 0;
    OSThrow(RegQueryValueExW(opened.handle, name.c_str(), nullptr, nullptr, nullptr, &size));
    CMemoryBlock bytes(size);
    if (size > 0)
        OSThrow(RegQueryValueExW(opened.handle, name.c_str(), nullptr, nullptr, bytes.data(), &size));
    return bytes;
}

void writeRegistryBlob(const CStr& key, const CStr& valueName, const CMemoryBlock& bytes)
{
    RegistryKey opened;
    OSThrow(RegCreateKeyExW(HKEY_CURRENT_USER, key.wstring().c_str(), 0, nullptr, 0, KEY_ALL_ACCESS, nullptr,
        &opened.handle, nullptr));
    OSThrow(RegSetValueExW(opened.handle, valueName.wstring().c_str(), 0, REG_BINARY, bytes.data(),
        static_cast<DWORD>(bytes.size())));
}

CMemoryBlock readFileBlob(const CStr& path)
{
    const File file(path, GENERIC_READ, OPEN_EXISTING);
    DWORD size = GetFileSize(file.handle(), nullptr);
    OSThrowLastFalse(size != INVALID_FILE_SIZE);
    CMemoryBlock bytes(size);
    OSThrowLastFalse(ReadFile(file.handle(), bytes.data(), size, &size, nullptr));
    bytes.setSize(size);
    return bytes;
}

void writeFileBlob(const CStr& path, const CMemoryBlock& bytes)
{
    const std::string_view content(reinterpret_cast<const char*>(bytes.data()), bytes.size());
    OSThrowLastFalse(writeWholeFile(path.wstring(), content));
}

}
