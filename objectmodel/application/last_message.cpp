#include "objectmodel/application/last_message.h"

#include "hostactions/descriptor_registry.h"

namespace {

constexpr const char* kKey = "b8e1f6a4-72d0-4c3b-9a5e-1d47c08f62b9";

}

void keepLastMessage(const VxCore::String& message)
{
    CLxHostDescriptor descriptor;
    descriptor.putString('jsMs', message);
    registerHostDescriptor({ kKey, true }, descriptor);
}

VxCore::String takeLastMessage()
{
    CLxHostDescriptor descriptor;
    if (!getRegisteredHostDescriptor(kKey, descriptor) || !descriptor.hasKey('jsMs'))
        return {};
    VxCore::String message = descriptor.getString('jsMs');
    eraseLastMessage();
    return message;
}

void eraseLastMessage()
{
    eraseRegisteredHostDescriptor(kKey);
}
