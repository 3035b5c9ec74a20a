#include "exposure/factories.h"

#include "exposure/guard.h"
#include "exposure/proxy_base.h"
#include "exposure/script_class.h"
#include "hostactions/errors.h"

using namespace Plexa;
using VxCore::LiveObject;

namespace {

// What scripts have under the name of a class that they can make. It is no object of the class: what a script
// writes here by mistake, such as "JPEGSaveOptions.quality = 11", changes no object that is made later.
class ClassObject : public LiveObject
{
public:
    explicit ClassObject(const ScriptClass& scriptClass)
        : LiveObject(scriptClass.name)
        , m_class(scriptClass)
    {
        setObjectID(scriptClass.code);
    }

    // "new" and the call of the class.
    int clone(LiveObject*& copy) override
    {
        return guarded([&] {
            const LiveRef<LiveObject> made = m_class.create();
            made->addRef();
            copy = made.get();
        });
    }
    void toString(VxCore::String& text) override { text = u"[" + getClassName() + u"]"; }

private:
    const ScriptClass& m_class;
};

// Stands for a class whose objects only the editor has, where people browse the classes.
class ListedClass : public TProxyBase<LiveObject>
{
public:
    using TProxyBase::TProxyBase;
    int clone(LiveObject*&) override { return VxCore::kNotSupported; }
};

uint32_t namingModesOf(const Availability& available)
{
    return (available.javaScript != kAbsent ? kJavaScript : 0)
        | (available.terminology != kAbsent ? kTerminology : 0) | (available.com != kAbsent ? kCom : 0);
}

}

void registerScriptClassFactories()
{
    const auto add = [](LiveObject& prototype, uint32_t naming, const char* helpText) {
        if (int result = LiveObject::addFactory(&prototype, naming, helpText ? helpText : ""))
            throwError(result);
    };
    for (const ScriptClass* scriptClass : classDictionary()) {
        const uint32_t naming = namingModesOf(scriptClass->availability);
        if (scriptClass->canCreate())
            add(*newProxy<ClassObject>(*scriptClass), naming, scriptClass->helpText);
        else if (naming & kJavaScript)
            add(*newProxy<ListedClass>(*scriptClass), VxCore::kOnlyListed, scriptClass->helpText);
    }
}

void unregisterScriptClassFactories()
{
    for (const ScriptClass* scriptClass : classDictionary())
        LiveObject::removeFactory(scriptClass->name);
}
