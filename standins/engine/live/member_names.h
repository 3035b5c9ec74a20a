#pragma once

#include "standins/engine/string.h"
#include <js/AllocPolicy.h>
#include <js/HashTable.h>
#include <js/Id.h>
#include <js/TypeDecls.h>

namespace VxScript {

struct Member
{
    uint32_t id = 0;
    uint32_t kind = 0;
};

// The members that names stood for when scripts used them, so that a script asks an object once for each name
// and not at every access. Names without a member are not kept, nor those that only one of many objects has.
class MemberNames
{
public:
    // Ids from this one up are not kept.
    explicit MemberNames(uint32_t firstPassingID)
        : m_firstPassingID(firstPassingID)
    {
    }

    const Member* find(JS::PropertyKey name) const
    {
        auto found = m_members.lookup(name.asRawBits());
        return found ? &found->value() : nullptr;
    }
    void keep(JSContext* context, JS::PropertyKey name, const VxCore::String& text, const Member& member);
    void forget(JS::PropertyKey name) { m_members.remove(name.asRawBits()); }
    void clear() { m_members.clear(); }

private:
    uint32_t m_firstPassingID;
    js::HashMap<uintptr_t, Member, mozilla::DefaultHasher<uintptr_t>, js::SystemAllocPolicy> m_members;
};

}
