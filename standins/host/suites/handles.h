#pragma once

#include "standins/host/model/value.h"
#include "standins/host/suites/handle_table.h"
#include <map>

namespace host {

// Everything that plug-ins hold by a handle. One for the process, since plug-ins free handles until it ends.
struct Handles
{
    HandleTable<Descriptor, CLxHostDescriptorHandle, 1> descriptors;
    HandleTable<Reference, CLxHostReferenceHandle, 2> references;
    HandleTable<List, CLxHostListHandle, 3> lists;
    HandleTable<Alias, HostAliasHandle, 4> aliases;
    HandleTable<std::u16string, HostGlossaHandle, 5> texts;
    HandleTable<std::string, HostMemoryHandle, 6> memory;

    auto& of(CLxHostDescriptorHandle) { return descriptors; }
    auto& of(CLxHostReferenceHandle) { return references; }
    auto& of(CLxHostListHandle) { return lists; }
    auto& of(HostAliasHandle) { return aliases; }
    auto& of(HostGlossaHandle) { return texts; }
    auto& of(HostMemoryHandle) { return memory; }
};

Handles& handles();

// The value behind a handle.
template <class Handle> auto& valueOf(Handle handle)
{
    return handles().of(handle).at(handle);
}

// How many handles of each kind are live; a kind without any is left out. Empty when nothing leaks.
std::map<std::string, std::size_t> liveHandles();

}
