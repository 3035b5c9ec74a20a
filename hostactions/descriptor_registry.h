#pragma once

#include "hostactions/host_descriptor.h"

// Descriptors that the editor keeps under a text.

struct HostRegistryKey
{
    VxCore::String text;
    // Whether it is to outlive the session.
    bool isPersistent = false;
};

void registerHostDescriptor(const HostRegistryKey& key, const CLxHostDescriptor& descriptor);
// False when the editor refuses; an unknown key gives an empty descriptor.
bool getRegisteredHostDescriptor(const VxCore::String& key, CLxHostDescriptor& descriptor);
void eraseRegisteredHostDescriptor(const VxCore::String& key);
