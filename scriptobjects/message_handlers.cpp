#include "scriptobjects/message_handlers.h"
#include <map>

namespace VxObjects {

namespace {

std::map<const VxScript::Engine*, int>& handlerCounts()
{
    static std::map<const VxScript::Engine*, int> counts;
    return counts;
}

}

void addMessageHandler(const VxScript::Engine& engine)
{
    handlerCounts()[&engine]++;
}

void removeMessageHandler(const VxScript::Engine& engine)
{
    auto found = handlerCounts().find(&engine);
    if (found != handlerCounts().end() && --found->second == 0)
        handlerCounts().erase(found);
}

bool isEngineHandlingMessages(const VxScript::Engine& engine)
{
    return handlerCounts().contains(&engine);
}

}
