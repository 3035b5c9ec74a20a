#pragma once

#include "exposure/live_ref.h"
#include "standins/engine/live_component.h"

namespace Plexa {

class ScriptClass;

// Lends the members of one live object to the objects that it is attached to: the Application's become global
// names this way. Only the members of its class: what a script adds to the object stays there.
class LOComponentWrapper : public VxCore::LiveComponent
{
public:
    explicit LOComponentWrapper(LiveRef<VxCore::LiveObject> object);

    int getIDForName(const VxCore::String& name, uint32_t& id, uint32_t& kind, uint32_t flags) override;
    int getNameForID(uint32_t id, VxCore::String& name, uint32_t flags) const override;
    uint32_t getType(uint32_t id) const override;
    int get(VxCore::LiveObject&, uint32_t id, VxCore::Variant& value, VxCore::Error* error) override;
    int put(VxCore::LiveObject&, uint32_t id, const VxCore::Variant& value, VxCore::Error* error) override;
    int call(VxCore::LiveObject&, uint32_t id, const VxCore::BasicArray& arguments, VxCore::Variant& result,
        VxCore::Error* error) override;

private:
    LiveRef<VxCore::LiveObject> m_object;
    const ScriptClass* m_class;
};

}
