#include "toolkit/graphics/graphics_object.h"

#include "toolkit/elements/vantix_base.h"

namespace Vantix {

void listenForExit(VxCore::Listener& listener, bool isListening)
{
    VantixBase* toolkit = VantixBase::getInstance();
    if (toolkit && isListening)
        toolkit->getBroadcaster().addListener(listener, kVnMsgExit);
    else if (toolkit)
        toolkit->getBroadcaster().removeListener(listener, kVnMsgExit);
}

bool isExit(const VxCore::Message& message)
{
    return message.code == kVnMsgExit;
}

}
