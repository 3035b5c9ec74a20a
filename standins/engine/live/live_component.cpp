#include "standins/engine/live_component.h"

#include "standins/engine/live_property_manager.h"

namespace VxCore {

LiveComponent::~LiveComponent() = default;

void LiveComponent::reset() { }

int LiveComponent::getIDForName(const String& name, uint32_t& id, uint32_t& kind, uint32_t flags)
{
    const LivePropertyManager* manager = getPropertyManager();
    const auto* member = manager ? manager->findByName(name, flags) : nullptr;
    id = member ? member->id : 0;
    kind = member ? member->kind() : kUnknownMemberKind;
    return member ? kDone : kUnknownMember;
}

int LiveComponent::getNameForID(uint32_t id, String& name, uint32_t) const
{
    const LivePropertyManager* manager = getPropertyManager();
    const auto* member = manager ? manager->findByID(id) : nullptr;
    if (!member || member->name.isEmpty())
        return kUnknownMember;
    name = member->name;
    return kDone;
}

uint32_t LiveComponent::getType(uint32_t id) const
{
    const LivePropertyManager* manager = getPropertyManager();
    const auto* member = manager ? manager->findByID(id) : nullptr;
    return member ? member->kind() : kUnknownMemberKind;
}

bool LiveComponent::hasOperators() const
{
    return false;
}

int LiveComponent::enumerate(SimpleArray<uint32_t>& ids, uint32_t flags)
{
    if (const LivePropertyManager* manager = getPropertyManager())
        manager->list(ids, flags);
    return kDone;
}

int LiveComponent::getServiceInfo(uint32_t id, String& signature) const
{
    const LivePropertyManager* manager = getPropertyManager();
    const auto* member = manager ? manager->findByID(id) : nullptr;
    if (!member)
        return kUnknownMember;
    signature = member->signature;
    return kDone;
}

int LiveComponent::get(LiveObject& object, uint32_t id, Variant&, Error* error)
{
    return setError(object, kUnknownMember, id, error);
}

int LiveComponent::put(LiveObject& object, uint32_t id, const Variant&, Error* error)
{
    bool isKnown = getType(id) != kUnknownMemberKind;
    return setError(object, isKnown ? kReadOnly : kUnknownMember, id, error);
}

int LiveComponent::call(LiveObject& object, uint32_t id, const BasicArray&, Variant&, Error* error)
{
    return setError(object, kUnknownMethod, id, error);
}

bool LiveComponent::isGeneric() const
{
    return false;
}

bool LiveComponent::isIndexable() const
{
    return false;
}

int LiveComponent::getLength(LiveObject&, uint32_t& length, Error*)
{
    length = 0;
    return kDone;
}

int LiveComponent::putLength(LiveObject&, uint32_t, Error*)
{
    return kWriteRefused;
}

int LiveComponent::getByIndex(LiveObject&, uint32_t, Variant&, Error*)
{
    return kOutOfRange;
}

int LiveComponent::putByIndex(LiveObject&, uint32_t, const Variant&, Error*)
{
    return kWriteRefused;
}

int LiveComponent::deleteByIndex(LiveObject&, uint32_t, Error*)
{
    return kWriteRefused;
}

}
