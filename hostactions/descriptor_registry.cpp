/*
 * Keeps descriptors in the editor's registry under UTF-8 keys; storing and erasing throw when the
 * editor refuses, while fetching answers false.
 */
#include "hostactions/descriptor_registry.h"

void registerHostDescriptor(const HostRegistryKey& key, const CLxHostDescriptor& descriptor)
{
    checkHostResult(hostSuites().descriptorRegistry->put(
        key.text.toUtf8().c_str(), descriptor.ensureMade(), key.isPersistent));
}

bool getRegisteredHostDescriptor(const VxCore::String& key, CLxHostDescriptor& descriptor)
{
    CLxHostDescriptorHandle handle = nullptr;
    if (hostSuites().descriptorRegistry->get(key.toUtf8().c_str(), &handle) != 0)
        return false;
    descriptor.adopt(handle);
    return true;
}

void eraseRegisteredHostDescriptor(const VxCore::String& key)
{
    checkHostResult(hostSuites().descriptorRegistry->erase(key.toUtf8().c_str()));
}
