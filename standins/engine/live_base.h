#pragma once

#include "standins/engine/array.h"
#include "standins/engine/error.h"
#include "standins/engine/refcountable.h"
#include <cstdint>

namespace VxCore {

class LiveObject;
class LivePropertyManager;

// Kinds of members, as getIDForName and getType give them.
using MemberKind = uint32_t;
constexpr MemberKind kReadOnlyProperty = 1;
constexpr MemberKind kReadWriteProperty = 2;
constexpr MemberKind kMethod = 5;
constexpr MemberKind kUnknownMemberKind = 16;

// The form in which a name is looked up, in bits 16 to 23 of a flags word.
using NamingFlags = uint32_t;
constexpr NamingFlags kJavaScriptNames = 0x10000;
constexpr NamingFlags kTerminologyNames = 0x20000;
constexpr NamingFlags kComNames = 0x40000;
constexpr NamingFlags kNamingMask = 0xFF0000;
// A class that scripts cannot make, and whose name they do not have. Listings tell of it.
constexpr NamingFlags kOnlyListed = 0x1000000;

// What a listing holds, in the high bits of its flags. Without one of the three kinds it holds all of them.
using ListingFlags = uint32_t;
constexpr ListingFlags kListHidden = 0x10000000;
constexpr ListingFlags kListReadWrite = 0x20000000;
constexpr ListingFlags kListReadOnly = 0x40000000;
constexpr ListingFlags kListMethods = 0x80000000;

// Marks of a member beside its kind. Members with one of them are listed with kListHidden only.
using MemberFlags = uint32_t;
constexpr MemberFlags kNotEnumerated = 0x10;
// Some members of elements have it. It says nothing here.
constexpr MemberFlags kReservedMark = 0x20;
// A global name whose value belongs to all engines: what their scripts add to it outlives them.
constexpr MemberFlags kSharedByEngines = 0x40;
// A second name of another member, or one kept for old scripts.
constexpr MemberFlags kSecondName = 0x80;

// The flags in tables of members, which have a name in every form. Those of elements, and most others, are
// shared.
constexpr MemberFlags kReadOnlyMember = kNamingMask | kReadOnlyProperty;
constexpr MemberFlags kReadWriteMember = kNamingMask | kReadWriteProperty;
constexpr MemberFlags kMethodMember = kNamingMask | kMethod;
constexpr MemberFlags kSharedReadOnly = kReadOnlyMember | kSharedByEngines;
constexpr MemberFlags kSharedReadWrite = kReadWriteMember | kSharedByEngines;
constexpr MemberFlags kSharedMethod = kMethodMember | kSharedByEngines;

// Data that callers attach to an object, which owns them.
class STANDIN_API Root
{
public:
    virtual ~Root();
};

// What script objects and their components share: typed access, validity, and members by id.
class STANDIN_API LiveBase : public Refcountable
{
public:
    // The interface or class of that number, or null. Callers cast the pointer back to exactly that type.
    virtual void* getAs(uint32_t number) const;
    virtual void* getAs(uint32_t number);
    virtual void invalidate();
    virtual void revalidate();
    virtual void getErrorText(String& text, int code, const String& argument) const;
    virtual void getErrorText(String& text, int code, uint32_t id, bool isWrite) const;

    bool isValid() const { return m_valid; }

    // An id that no other member has; below every four-character code.
    static uint32_t getNextID();

    // The table that names the members. It is not owned and must outlive its users.
    void setPropertyManager(LivePropertyManager* manager) { m_propertyManager = manager; }
    LivePropertyManager* getPropertyManager() const { return m_propertyManager; }

    // Ends a get, put or call: records a code other than 0 in the error, unless an entry says it already,
    // and gives the code back.
    int setError(const LiveObject& object, int code, uint32_t id, Error* error) const;

protected:
    LiveBase() = default;

private:
    LivePropertyManager* m_propertyManager = nullptr;
    bool m_valid = true;
};

}
