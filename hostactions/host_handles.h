#pragma once

#include "standins/engine/string.h"
#include "standins/host/types.h"
#include <memory>

namespace VxCore {
class FileSpec;
}

// Memory, texts and files that the editor made for the plug-in, and that the plug-in frees.
struct FreeHostHandle
{
    void operator()(HostMemoryHandle handle) const;
    void operator()(HostGlossaHandle handle) const;
    void operator()(HostAliasHandle handle) const;
};

using CLxHostHandle = std::unique_ptr<HostMemoryRecord, FreeHostHandle>;
using HostText = std::unique_ptr<HostGlossaRecord, FreeHostHandle>;
using HostAlias = std::unique_ptr<HostAliasRecord, FreeHostHandle>;

HostText makeHostText(const VxCore::String& text);
// An empty text leaves the result as it is.
void readHostText(const HostText& text, VxCore::String& result);

// The file need not exist.
HostAlias makeHostAlias(const VxCore::FileSpec& file);
void readHostAlias(const HostAlias& alias, VxCore::FileSpec& file);

CLxHostHandle makeHostMemory(std::string_view bytes);
std::string readHostMemory(const CLxHostHandle& memory);
