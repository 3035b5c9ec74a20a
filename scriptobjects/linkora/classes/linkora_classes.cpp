#include "scriptobjects/linkora/classes/linkora_classes.h"

#include "scriptobjects/libraries/proxy_object.h"
#include "scriptobjects/linkora/classes/generic_msg_handler.h"
#include "scriptobjects/linkora/classes/linkora_live_object_factory.h"

namespace VxObjects {

namespace {

template <class Class> void addClass(const char* helpText = "")
{
    VxCore::LiveObject::addFactory(
        VxCore::Ref<Class>::adopt(new Class).get(), VxCore::kJavaScriptNames, helpText);
}

}

void initLinkoraClasses(std::string_view specifier, Linkora::SetUp setUp)
{
    if (VxCore::LiveObject::getFactory("Linkora"))
        return;
    Linkora::initialize(specifier, setUp);
    addClass<LinkoraLiveObjectFactory>(LinkoraLiveObject::kHelpText);
    addClass<ProxyObject>();
}

void exitLinkoraClasses()
{
    if (!VxCore::LiveObject::getFactory("Linkora"))
        return;
    for (const char* name : { "ProxyObject", "Linkora" }) {
        VxScript::Engine::invalidateClassAll(name);
        VxCore::LiveObject::removeFactory(name);
    }
    Linkora::shutdown();
}

bool hasPendingResponses(const VxScript::Engine& engine)
{
    return LinkoraLiveObject::GenericMsgHandler::areHeardIn(engine);
}

bool areResponsesAwaited(const VxScript::Engine& engine)
{
    return LinkoraLiveObject::GenericMsgHandler::areAwaitedIn(engine);
}

}
