#pragma once

#include <cstdint>
#include <span>

// The vocabulary of the script classes. Every class, member and enumeration is described once, by constant
// tables; the script binding, the COM binding and the engine globals all read them.

// Four characters, the first one in the highest byte.
using FourCharID = uint32_t;

// Classes are numbered from 25000 on; casts ask for the number.
using ClassNumber = int32_t;

namespace Plexa {

// The forms of a name, as bits of a flags word.
using NamingMode = uint32_t;
inline constexpr NamingMode kJavaScript = 0x10000;
inline constexpr NamingMode kTerminology = 0x20000;
inline constexpr NamingMode kCom = 0x40000;

// Whether a name exists in a naming mode, and whether listings show it. The type library for COM programs has
// the unlisted members, but not the undescribed ones.
enum Presence : uint8_t { kListed = 1, kAbsent = 2, kUnlisted = 3, kUndescribed = 4 };

struct Availability
{
    Presence terminology = kListed;
    Presence com = kListed;
    Presence javaScript = kListed;
};
inline constexpr Availability kOnlyInTerminology { kListed, kAbsent, kAbsent };
inline constexpr Availability kOnlyInCom { kAbsent, kListed, kAbsent };
inline constexpr Availability kOnlyInScripts { kAbsent, kAbsent, kListed };
inline constexpr Availability kNotInTerminology { kAbsent, kListed, kListed };
inline constexpr Availability kNotInCom { kListed, kAbsent, kListed };

enum class Kind : uint32_t { ReadOnly = 1, ReadWrite = 2, WriteOnly = 3, Elements = 4, Method = 5 };

// A host key: a four-character code, or a text whose id the host gives out.
struct HostKey
{
    constexpr HostKey(int code = 0)
        : code(static_cast<FourCharID>(code))
    {
    }
    constexpr HostKey(const char* stringID)
        : stringID(stringID)
    {
    }

    constexpr bool isGiven() const { return code || stringID; }

    FourCharID code = 0;
    const char* stringID = nullptr;
};

// A row of a method's parameter table:
//     parameter("IntoSelection", 'PTis', 'bool').optional("false"),
struct ParameterDescription
{
    const char* name = ""; // in its COM form
    FourCharID id = 0;
    FourCharID valueType = 0;
    FourCharID valueClass = 0; // of 'enum', 'obj ' and 'objD'
    bool isOptional = false;
    bool isList = false;
    // For people who read the description: a function takes a std::optional, and knows what to do without it.
    const char* defaultValue = nullptr;
    const char* helpText = nullptr;

    constexpr ParameterDescription optional(const char* defaultText = nullptr) const
    {
        ParameterDescription row = *this;
        row.isOptional = true;
        row.defaultValue = defaultText;
        return row;
    }
    constexpr ParameterDescription list() const
    {
        ParameterDescription row = *this;
        row.isList = true;
        return row;
    }
    constexpr ParameterDescription help(const char* text) const
    {
        ParameterDescription row = *this;
        row.helpText = text;
        return row;
    }
};

constexpr ParameterDescription parameter(const char* name, int id, int valueType, int valueClass = 0)
{
    return { name, FourCharID(id), FourCharID(valueType), FourCharID(valueClass) };
}

// A row of a class table. A row begins as property, elements or method; what differs from the usual is added:
//     property("opacity", 'Opct', Kind::ReadWrite, 'doub').range(0, 100).host('Opct'),
struct MemberDescription
{
    const char* name = ""; // the JavaScript form; empty without one
    const char* terminologyName = nullptr;
    const char* comName = nullptr;
    FourCharID id = 0;
    Kind kind = Kind::ReadOnly;
    FourCharID valueType = 0;
    FourCharID valueClass = 0;
    bool isList = false;
    bool hasMinimum = false;
    bool hasMaximum = false;
    Availability availability;
    HostKey hostKey;
    std::span<const ParameterDescription> parameters;
    double minimum = 0;
    double maximum = 0;
    const char* helpText = nullptr; // one line for people who browse the classes

    constexpr MemberDescription names(const char* terminology, const char* com = nullptr) const
    {
        MemberDescription row = *this;
        row.terminologyName = terminology;
        row.comName = com;
        return row;
    }
    constexpr MemberDescription available(Presence terminology, Presence com, Presence javaScript) const
    {
        MemberDescription row = *this;
        row.availability = { terminology, com, javaScript };
        return row;
    }
    constexpr MemberDescription unlistedInTerminology() const
    {
        return available(kUndescribed, kListed, kListed);
    }
    constexpr MemberDescription notInTerminology() const { return available(kAbsent, kListed, kListed); }
    constexpr MemberDescription onlyInScripts() const { return available(kAbsent, kAbsent, kListed); }
    constexpr MemberDescription onlyInCom() const { return available(kAbsent, kListed, kAbsent); }
    constexpr MemberDescription onlyInTerminology() const { return available(kListed, kAbsent, kAbsent); }
    constexpr MemberDescription list() const
    {
        MemberDescription row = *this;
        row.isList = true;
        return row;
    }
    constexpr MemberDescription atLeast(double value) const
    {
        MemberDescription row = *this;
        row.hasMinimum = true;
        row.minimum = value;
        return row;
    }
    constexpr MemberDescription atMost(double value) const
    {
        MemberDescription row = *this;
        row.hasMaximum = true;
        row.maximum = value;
        return row;
    }
    constexpr MemberDescription range(double from, double to) const { return atLeast(from).atMost(to); }
    constexpr MemberDescription host(HostKey key) const
    {
        MemberDescription row = *this;
        row.hostKey = key;
        return row;
    }
    constexpr MemberDescription help(const char* text) const
    {
        MemberDescription row = *this;
        row.helpText = text;
        return row;
    }
    constexpr MemberDescription returns(int type, int classID = 0) const
    {
        MemberDescription row = *this;
        row.valueType = FourCharID(type);
        row.valueClass = FourCharID(classID);
        return row;
    }
};

constexpr MemberDescription property(const char* name, int id, Kind kind, int valueType, int valueClass = 0)
{
    MemberDescription row;
    row.name = name;
    row.id = FourCharID(id);
    row.kind = kind;
    row.valueType = FourCharID(valueType);
    row.valueClass = FourCharID(valueClass);
    return row;
}

// The member id is the code of the element class.
constexpr MemberDescription elements(const char* name, int elementClass, int collectionClass)
{
    return property(name, elementClass, Kind::Elements, 'obj ', collectionClass);
}

constexpr MemberDescription method(
    const char* name, int id, std::span<const ParameterDescription> parameters = {})
{
    MemberDescription row = property(name, id, Kind::Method, 0);
    row.parameters = parameters;
    return row;
}

// Rows that nearly every class has; most have those of kUsualMembers as a table of their own.
inline constexpr MemberDescription kApplicationMember =
    property("", 'capp', Kind::ReadOnly, 'obj ', 'capp').names(nullptr, "Application").onlyInCom();
inline constexpr MemberDescription kTypenameMember =
    property("typename", 'pTNm', Kind::ReadOnly, 'utxt').onlyInScripts().help("the class name of the object");
inline constexpr MemberDescription kBestTypeMember =
    property("", 'pbst', Kind::ReadOnly, 'type').names("best type").onlyInTerminology();
inline constexpr MemberDescription kDefaultTypeMember =
    property("", 'deft', Kind::ReadOnly, 'type').names("default type").onlyInTerminology();
inline constexpr MemberDescription kClassMember =
    property("", 'pcls', Kind::ReadOnly, 'type').names("class").onlyInTerminology();
inline constexpr MemberDescription kIndexMember =
    property("", 'pidx', Kind::ReadOnly, 'long').names("index").available(kListed, kUndescribed, kAbsent);
inline constexpr MemberDescription kUsualMembers[] = { kApplicationMember, kTypenameMember, kBestTypeMember,
    kDefaultTypeMember, kClassMember };

// The member under which a creatable class takes over the values of another object of the class.
constexpr MemberDescription objectValueMember(int classCode)
{
    return property("", 0, Kind::WriteOnly, 'objD', classCode).names(nullptr, "ObjectValue").onlyInCom();
}

// What the classes of creatable value objects have in common.
template <int classCode>
inline constexpr MemberDescription kValueMembers[] = { kApplicationMember, kTypenameMember,
    objectValueMember(classCode) };

// The name of a class, and one line for people who browse the classes.
struct ClassTitle
{
    constexpr ClassTitle(const char* name, const char* helpText = nullptr)
        : name(name)
        , helpText(helpText)
    {
    }

    const char* name;
    const char* helpText;
};

struct ClassDescription
{
    const char* name;
    FourCharID code;
    ClassNumber number;
    std::span<const MemberDescription> members;
    const ClassDescription* parent =
        nullptr; // not followed by look-ups: a class repeats its parent's members
    Availability availability = {};
    const char* helpText = nullptr;
};

struct EnumValueDescription
{
    constexpr EnumValueDescription(const char* name, int id, auto number,
        const char* terminologyName = nullptr, const char* comName = nullptr, Availability availability = {})
        : name(name)
        , id(FourCharID(id))
        , number(static_cast<int32_t>(number))
        , terminologyName(terminologyName)
        , comName(comName)
        , availability(availability)
    {
    }

    const char* name; // "INSIDE"
    FourCharID id;
    int32_t number;
    const char* terminologyName;
    const char* comName;
    Availability availability;

    // Equal for every value.
    constexpr int32_t comNumber() const { return number; }
};

struct EnumTypeDescription
{
    const char* name; // empty without a JavaScript form
    FourCharID id;
    std::span<const EnumValueDescription> values;
    const char* terminologyName = nullptr;
    const char* comName = nullptr;
    Availability availability = {};
};

}
