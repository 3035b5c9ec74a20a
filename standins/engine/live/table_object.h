/*
 * Lets a class of live objects be written as a table of functions. The constructor registers the
 * names of the table with ids that follow its order, and get, put and call turn an id back into
 * its entry and run the function there. What the table does not offer goes to LiveObject. Errors
 * that the functions throw become returned codes.
 */
#pragma once

#include "standins/engine/live_object.h"
#include "standins/engine/live_property_manager.h"
#include <span>

namespace VxScript {

// A member of a script class: a property with the functions that read and write it, or a method.
template <class Object> struct TableMember
{
    const char* name;
    const char* signature; // type and parameters, in the engine's notation
    VxCore::Variant (*get)(Object& object) = nullptr;
    void (*put)(Object& object, const VxCore::Variant& value) = nullptr;
    VxCore::Variant (*call)(Object& object, const VxCore::BasicArray& arguments) = nullptr;
};

// A live object whose class is written as a table of members. They report failures by throwing VxCore::Error.
template <class Object> class TableObject : public VxCore::LiveObject
{
public:
    using Members = std::span<const TableMember<Object>>;

    // The members are not copied, so the table must outlive the object.
    TableObject(const char* className, Members members)
        : LiveObject(className)
        , m_members(members)
    {
        // Built once for each Object type, from the table of the first instance. All instances
        // must therefore pass the same table, or names and ids would no longer match.
        static VxCore::LivePropertyManager names = makeNames(members);
        setPropertyManager(&names);
        setVocabulary(&names);
    }

    using LiveObject::call;
    using LiveObject::get;
    using LiveObject::put;

    int get(uint32_t id, VxCore::Variant& value, VxCore::Error* error) override
    {
        const TableMember<Object>* member = find(id);
        if (!member || !member->get)
            return LiveObject::get(id, value, error);
        return answer(error, [&] { value = member->get(self()); });
    }

    int put(uint32_t id, const VxCore::Variant& value, VxCore::Error* error) override
    {
        const TableMember<Object>* member = find(id);
        if (!member || !member->put)
            return LiveObject::put(id, value, error);
        return answer(error, [&] { member->put(self(), value); });
    }

    int call(uint32_t id, const VxCore::BasicArray& arguments, VxCore::Variant& result,
        VxCore::Error* error) override
    {
        const TableMember<Object>* member = find(id);
        if (!member || !member->call)
            return LiveObject::call(id, arguments, result, error);
        return answer(error, [&] { result = member->call(self(), arguments); });
    }

private:
    static VxCore::LivePropertyManager makeNames(Members members)
    {
        VxCore::LivePropertyManager names;
        uint32_t id = 0;
        // Ids begin at 1, so the third entry gets 3. An entry with call is a method even if it has
        // get or put too; one without call and put is read-only.
        for (const TableMember<Object>& member : members) {
            uint32_t kind = member.call ? VxCore::kMethod
                : member.put            ? VxCore::kReadWriteProperty
                                        : VxCore::kReadOnlyProperty;
            names.registerProperty(member.name, ++id, VxCore::kJavaScriptNames | kind, member.signature);
        }
        return names;
    }

    // Only VxCore::Error is turned into a code, and other exceptions pass through. Callers may
    // give no error object; the code comes back all the same.
    template <class Work> static int answer(VxCore::Error* error, Work work)
    {
        try {
            work();
            return VxCore::kDone;
        } catch (const VxCore::Error& thrown) {
            if (error)
                error->push(thrown);
            return thrown.getCode();
        }
    }

    // Holds only if Object derives from TableObject<Object> and this really is an Object.
    Object& self() { return static_cast<Object&>(*this); }
    const TableMember<Object>* find(uint32_t id) const
    {
        // Id 1 is entry 0. Id 0 wraps round to 4294967295, which lies beyond the table, so one
        // comparison covers both ends.
        return id - 1 < m_members.size() ? &m_members[id - 1] : nullptr;
    }

    Members m_members;
};

}
