#pragma once

#include "standins/engine/live_component.h"
#include "standins/engine/live_object.h"
#include "standins/engine/live_property_manager.h"
#include "standins/engine/memory.h"

namespace VxCore {

// The member that a value object was read from.
struct Autostore
{
    Ref<LiveObject> parent;
    std::weak_ptr<LiveObject*> weakParent;
    uint32_t id = 0;
    bool isRunning = false;
};

// What most live objects do without.
struct LiveObjectExtras final : MemoryHolder
{
    static constexpr uint32_t kInterfaceID = 'mExt';

    std::vector<Ref<LiveComponent>> components;

    // Properties of this one object; each member has its value at the same position.
    LivePropertyManager properties;
    std::vector<Variant> values;

    std::unique_ptr<Root> data;
    Broadcaster broadcaster;
    Autostore autostore;

    // Lives as long as the object, for those who are bound to it weakly.
    std::shared_ptr<LiveObject*> self;

    const std::shared_ptr<LiveObject*>& getSelf(LiveObject& object)
    {
        if (!self)
            self = std::make_shared<LiveObject*>(&object);
        return self;
    }

    void visitReferences(ReferenceVisitor& visitor) override
    {
        // One that several objects share would be seen several times.
        for (const Ref<LiveComponent>& component : components)
            if (component->referenceCount() == 1)
                if (void* holder = component->getAs(MemoryHolder::kInterfaceID))
                    static_cast<MemoryHolder*>(holder)->visitReferences(visitor);
        for (Variant& value : values)
            visitor.visit(value);
        if (autostore.parent)
            visitor.visit(*autostore.parent);
    }

    Variant* findValue(uint32_t id)
    {
        const auto* member = properties.findByID(id);
        return member ? &values[static_cast<std::size_t>(member - properties.getMembers().data())] : nullptr;
    }
};

}
