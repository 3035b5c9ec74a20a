#include "plugin/engine_globals.h"

#include "exposure/component_wrapper.h"
#include "exposure/enum_objects.h"
#include "exposure/enum_table.h"
#include "exposure/factories.h"
#include "exposure/lookup.h"
#include "objectmodel/application/application.h"
#include "plugin/dialog_toolkit.h"
#include "plugin/messaging_endpoint.h"
#include "scriptobjects/libraries/external_object.h"
#include "standins/engine/engine.h"
#include "standins/engine/global_dialogs.h"

namespace Plexa {

namespace {

LiveRef<LOComponentWrapper>& applicationComponent()
{
    static LiveRef<LOComponentWrapper> component;
    return component;
}

}

void initializeExposureLayer()
{
    applicationComponent() =
        newProxy<LOComponentWrapper>(LiveRef<VxCore::LiveObject>(getApplicationObject()));
    registerScriptClassFactories();
    VxCore::LiveObject::addFactory(newProxy<VxObjects::ExternalObjectFactory>().get(),
        VxCore::kJavaScriptNames, VxObjects::ExternalObjectFactory::kHelpText);
}

void terminateExposureLayer()
{
    unregisterScriptClassFactories();
    VxCore::LiveObject::removeFactory("ExternalObject");
    applicationComponent().reset();
    // Scripts leave there what the next ones shall find.
    getApplicationObject()->deleteDynamicProperties();
}

namespace {

void putGlobal(
    VxCore::LiveObject& global, const VxCore::String& name, uint32_t flags, const VxCore::Variant& value)
{
    uint32_t id = 0;
    if (global.createIDForName(name, id, flags) == VxCore::kDone)
        global.put(id, value, nullptr);
}

}

void installEngineGlobals(VxScript::Engine& engine)
{
    auto* objects = engine.getService<VxScript::LiveObjectAPI>();
    if (!objects)
        return;
    VxCore::LiveObject* global = objects->getGlobalObject();
    uint32_t id = 0;
    uint32_t kind = 0;
    if (global->getIDForName(u"app", id, kind, kJavaScript) == VxCore::kDone)
        return; // An engine that is handed out again has them.

    putGlobal(*global, u"app", VxCore::kSharedByEngines | VxCore::kNotEnumerated, getApplicationObject());
    for (const EnumTypeDescription& type : enumTypeTable()) {
        if (!isEnumTypeVisible(type, kJavaScript))
            continue;
        VxCore::Variant object;
        getEnumTypeObject(type.id, object);
        putGlobal(*global, type.name, VxCore::kReadWriteProperty, object);
    }
    // After the names above, each of which would be looked for among all its members.
    if (applicationComponent())
        global->addComponent(applicationComponent().get());
    global->addComponent(newProxy<VxScript::GlobalDialogs>().get());
    offerDialogToolkit(engine);
    offerMessaging(engine);
}

}
