/*
 * Turns strings, file paths and bytes into objects of the editor and back. What the editor makes
 * goes straight into a unique_ptr whose deleter calls the matching suite, so the suites must still
 * be acquired when such a pointer is destroyed. Results go through checkHostResult, and memory
 * that cannot be made or locked is reported as a memory fault.
 */
#include "hostactions/host_handles.h"

#include "hostactions/errors.h"
#include "hostactions/host_suites.h"
#include "standins/engine/file_spec.h"
#include <cstring>

namespace {

constexpr HostResult kFileNotFound = -43;
constexpr uint32_t kLongestPath = 600;

}

void FreeHostHandle::operator()(HostMemoryHandle handle) const
{
    hostSuites().handle->dispose(handle);
}

void FreeHostHandle::operator()(HostGlossaHandle handle) const
{
    hostSuites().glossa->release(handle);
}

void FreeHostHandle::operator()(HostAliasHandle handle) const
{
    hostSuites().handle->disposeAlias(handle);
}

HostText makeHostText(const VxCore::String& text)
{
    HostGlossaHandle handle = nullptr;
    checkHostResult(hostSuites().glossa->make(text.data(), static_cast<uint32_t>(text.length()), &handle));
    return HostText(handle);
}

void readHostText(const HostText& text, VxCore::String& result)
{
    uint32_t length = 0;
    checkHostResult(hostSuites().glossa->getLength(text.get(), &length));
    if (length == 0)
        return;
    // The extra unit is for the terminating zero: a text of 5 units is copied into 6, and pop_back
    // leaves the 5.
    std::u16string units(length + 1, u'\0');
    checkHostResult(hostSuites().glossa->copy(text.get(), units.data(), length + 1));
    units.pop_back();
    result = std::move(units);
}

HostAlias makeHostAlias(const VxCore::FileSpec& file)
{
    HostAliasHandle handle = nullptr;
    const HostResult result = hostSuites().utilities->pathToAlias(file.getPath().data(), &handle);
    // Owned before the result is checked, so that a handle is freed even if the check throws.
    HostAlias alias(handle);
    // A file that is not found is no error here, so a path can be turned into an alias before the
    // file is written. Should the alias be null then, readHostAlias refuses it.
    if (result != kFileNotFound)
        checkHostResult(result);
    return alias;
}

void readHostAlias(const HostAlias& alias, VxCore::FileSpec& file)
{
    if (!alias)
        Plexa::throwError(Fault::Internal);
    // Room for 600 units and the terminating zero.
    char16_t path[kLongestPath + 1] = {};
    checkHostResult(hostSuites().utilities->aliasToPath(alias.get(), path, kLongestPath + 1));
    file = VxCore::FileSpec(path);
}

namespace {

void* lockHostMemory(const CLxHostHandle& memory)
{
    // Each caller unlocks the memory itself once it has copied the bytes, and must not use the
    // pointer after that.
    void* data = hostSuites().handle->lock(memory.get());
    if (!data)
        Plexa::throwError(Fault::Memory);
    return data;
}

}

CLxHostHandle makeHostMemory(std::string_view bytes)
{
    const HostHandleSuite& suite = *hostSuites().handle;
    CLxHostHandle memory(suite.make(static_cast<int32_t>(bytes.size())));
    if (!memory)
        Plexa::throwError(Fault::Memory);
    if (bytes.empty())
        return memory;
    std::memcpy(lockHostMemory(memory), bytes.data(), bytes.size());
    suite.unlock(memory.get());
    return memory;
}

std::string readHostMemory(const CLxHostHandle& memory)
{
    const HostHandleSuite& suite = *hostSuites().handle;
    const int32_t size = suite.getSize(memory.get());
    // Also keeps a negative size from becoming a huge length in the string below.
    if (size < 1)
        return {};
    const std::string bytes(static_cast<const char*>(lockHostMemory(memory)), size);
    suite.unlock(memory.get());
    return bytes;
}
