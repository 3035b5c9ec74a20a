#include "exposure/lookup.h"

#include "exposure/enum_table.h"
#include "exposure/script_class.h"
#include "hostactions/errors.h"
#include "standins/engine/live_base.h"
#include <algorithm>

namespace Plexa {

using VxCore::String;

namespace {

template <class Row, class Test> const Row* findRow(std::span<const Row> rows, Test test)
{
    auto row = std::find_if(rows.begin(), rows.end(), test);
    return row == rows.end() ? nullptr : &*row;
}

}

// Members.

const MemberDescription* findMemberByID(const ClassDescription& description, FourCharID id)
{
    return findRow(description.members, [id](const auto& member) { return member.id == id; });
}

const MemberDescription* findMemberByName(
    const ClassDescription& description, const String& name, uint32_t mode)
{
    const auto matches = [&](const MemberDescription& member) {
        return matchesName(name, member.name, member.terminologyName, member.comName, mode);
    };
    // Scripts may have another member under the word that is a member's own name for COM.
    const auto* named = findRow(
        description.members, [&](const auto& each) { return mode == kCom && each.comName && matches(each); });
    return named ? named : findRow(description.members, matches);
}

namespace {

// The first mode that is set decides, in this order; without one nothing is available.
uint8_t availabilityIn(const Availability& availability, uint32_t flags)
{
    if (flags & kTerminology)
        return availability.terminology;
    if (flags & kCom)
        return availability.com;
    if (flags & kJavaScript)
        return availability.javaScript;
    return 0;
}

uint32_t listingFlagOf(Kind kind)
{
    switch (kind) {
    case Kind::Method:
        return VxCore::kListMethods;
    case Kind::ReadOnly:
    case Kind::Elements:
        return VxCore::kListReadOnly;
    case Kind::ReadWrite:
        return VxCore::kListReadWrite;
    case Kind::WriteOnly:
        break;
    }
    return 0;
}

}

bool isListedInMode(const MemberDescription& member, uint32_t flags)
{
    if (!(flags & listingFlagOf(member.kind)))
        return false;
    uint8_t available = availabilityIn(member.availability, flags);
    return available == kListed || (available == kAbsent && (flags & VxCore::kListHidden));
}

void listMemberIDs(const ClassDescription& description, VxCore::SimpleArray<uint32_t>& ids, uint32_t flags)
{
    for (const MemberDescription& member : description.members)
        if (isListedInMode(member, flags))
            ids.push_back(member.id);
}

bool isPresentInMode(const MemberDescription& member, uint32_t mode)
{
    uint8_t available = availabilityIn(member.availability, mode);
    return available && available != kAbsent;
}

uint32_t engineMemberKind(const MemberDescription& member)
{
    switch (member.kind) {
    case Kind::ReadOnly:
    case Kind::Elements:
        return VxCore::kReadOnlyProperty;
    case Kind::ReadWrite:
        return VxCore::kReadWriteProperty;
    case Kind::Method:
        return VxCore::kMethod;
    case Kind::WriteOnly:
        break;
    }
    throwError(Fault::Internal);
}

// Names.

String getJavaScriptTerminologyName(const MemberDescription& member)
{
    return member.terminologyName ? String(member.terminologyName) : String(member.name).toLower();
}

String getComName(const MemberDescription& member)
{
    if (member.comName)
        return member.comName;
    String name = member.name;
    return name.isEmpty() ? name : String(name.view().substr(0, 1)).toUpper() + name.view().substr(1);
}

String getTypeName(FourCharID type, FourCharID valueClass, bool isList)
{
    constexpr std::pair<int, const char*> kNames[] = { { 0, "" }, { '****', "any" }, { 'bool', "boolean" },
        { 'long', "number" }, { 'comp', "number" }, { 'doub', "number" }, { 'utxt', "string" },
        { 'alis', "File" }, { 'fss ', "File" }, { 'Ulen', "UnitValue" } };
    if (isList)
        return "Array";
    if (const EnumTypeDescription* const found = type == 'enum' ? findEnumType(valueClass) : nullptr)
        return found->name;
    if (type == 'obj ' || type == 'objD') {
        const ScriptClass* const found = findClassDescription(valueClass);
        return found ? found->name : "Object";
    }
    const auto* const known =
        std::ranges::find(kNames, static_cast<int>(type), [](const auto& row) { return row.first; });
    return known == std::end(kNames) ? "Array" : known->second;
}

String getSignature(const MemberDescription& member)
{
    String signature = getTypeName(member.valueType, member.valueClass, member.isList);
    String help = member.helpText ? member.helpText : "";
    for (const ParameterDescription& each : member.parameters) {
        signature +=
            "," + String(each.name) + ":" + getTypeName(each.valueType, each.valueClass, each.isList);
        if (each.helpText)
            help += (help.isEmpty() ? "" : "; ") + String(each.name) + ": " + each.helpText;
    }
    return help.isEmpty() ? signature : signature + "/t" + help;
}

namespace {

char lower(char letter)
{
    return letter >= 'A' && letter <= 'Z' ? static_cast<char>(letter + ('a' - 'A')) : letter;
}

// The names in the tables are ASCII; null stands for an empty one.
bool equals(const String& name, const char* text, bool ignoreCase)
{
    std::string_view wanted = text ? text : "";
    return std::equal(name.view().begin(), name.view().end(), wanted.begin(), wanted.end(),
        [ignoreCase](char16_t unit, char letter) {
            if (!ignoreCase || unit > 0x7F)
                return unit == static_cast<char16_t>(letter);
            return lower(static_cast<char>(unit)) == lower(letter);
        });
}

}

bool matchesName(const String& name, const char* javaScriptName, const char* terminologyName,
    const char* comName, uint32_t mode)
{
    switch (mode) {
    case kJavaScript:
        return equals(name, javaScriptName, false);
    case kTerminology:
        return equals(name, terminologyName ? terminologyName : javaScriptName, true);
    case kCom:
        return equals(name, comName ? comName : javaScriptName, true);
    default:
        return false;
    }
}

// Parameters.

bool findParameterIndex(const MemberDescription& member, const String& name, uint32_t& index)
{
    auto* parameter =
        findRow(member.parameters, [&](const auto& row) { return equals(name, row.name, true); });
    if (parameter)
        index = static_cast<uint32_t>(parameter - member.parameters.data());
    return parameter != nullptr;
}

// Enumerations.

const EnumTypeDescription* findEnumType(FourCharID typeID)
{
    return findRow(enumTypeTable(), [typeID](const auto& type) { return type.id == typeID; });
}

const EnumValueDescription* findEnumValueByID(const EnumTypeDescription& type, FourCharID valueID)
{
    return findRow(type.values, [valueID](const auto& value) { return value.id == valueID; });
}

const EnumValueDescription* findValueRecordByNumber(const EnumTypeDescription& type, int32_t number)
{
    return findRow(type.values, [number](const auto& value) { return value.number == number; });
}

const EnumValueDescription* findEnumValueByName(
    const EnumTypeDescription& type, const String& name, uint32_t mode)
{
    auto* found = findRow(type.values, [&](const auto& value) {
        return matchesName(name, value.name, value.terminologyName, value.comName, mode);
    });
    return found && isEnumValueVisible(*found, mode) ? found : nullptr;
}

namespace {

bool isVisible(const Availability& availability, uint32_t modes)
{
    return ((modes & kTerminology) && availability.terminology == kListed)
        || ((modes & kCom) && availability.com == kListed)
        || ((modes & kJavaScript) && availability.javaScript == kListed);
}

}

bool isEnumTypeVisible(const EnumTypeDescription& type, uint32_t modes)
{
    return isVisible(type.availability, modes);
}

bool isEnumValueVisible(const EnumValueDescription& value, uint32_t modes)
{
    return isVisible(value.availability, modes);
}

}
