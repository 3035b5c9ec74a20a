#pragma once

#include "standins/engine/live_base.h"

namespace VxCore {

// A row of a member table. The flags hold the kind in their low bits and the naming forms above bit 16; an
// empty name is reached by id only.
struct LivePropertyInfo
{
    const char* name;
    int32_t id;
    uint32_t flags;
    const char* signature;
};

// The members of one class of objects or components: a constant table, and rows registered later.
class STANDIN_API LivePropertyManager
{
public:
    struct Member
    {
        String name;
        uint32_t id;
        uint32_t flags;
        String signature;

        uint32_t kind() const { return flags & 0x7; }
    };

    LivePropertyManager() = default;
    // The table ends with a row without a name pointer.
    explicit LivePropertyManager(const LivePropertyInfo* table);

    // A name that is already known takes the new id.
    void registerProperty(const String& name, uint32_t id, uint32_t flags, const String& signature = {});
    void unregisterAt(std::size_t index);

    const Member* findByName(const String& name, uint32_t flags = kJavaScriptNames) const;
    // Of several rows with the id, one that is no second name.
    const Member* findByID(uint32_t id) const;
    const std::vector<Member>& getMembers() const { return m_members; }

    // Appends the ids of the members that a listing with these flags holds, each one once.
    void list(SimpleArray<uint32_t>& ids, uint32_t flags) const;

private:
    struct Key
    {
        uint32_t id;
        uint32_t hash;
    };
    void append(Member member);

    // One key for each member, side by side for the look-ups.
    std::vector<Key> m_keys;
    std::vector<Member> m_members;
};

}
