#pragma once

#include "standins/windows/types.h"
#include <memory>

// What a HANDLE stands for. The object lives until its handle is closed and no call is using it any more, so
// that another thread may close a handle at any moment.
class KernelObject
{
public:
    virtual ~KernelObject() = default;

    // What ReadFile and WriteFile do with it. An object that holds no data fails like a handle that is not
    // open.
    virtual BOOL read(void* buffer, DWORD size, DWORD& sizeRead);
    virtual BOOL write(const void* buffer, DWORD size, DWORD& sizeWritten);
};

HANDLE openHandle(std::shared_ptr<KernelObject> object);
bool closeHandle(HANDLE handle);

// Null, with ERROR_INVALID_HANDLE, for a handle that is not open or stands for something else.
std::shared_ptr<KernelObject> findObject(HANDLE handle);
void failWithInvalidHandle();

template <class Object> std::shared_ptr<Object> objectOf(HANDLE handle)
{
    auto object = std::dynamic_pointer_cast<Object>(findObject(handle));
    if (!object)
        failWithInvalidHandle();
    return object;
}
