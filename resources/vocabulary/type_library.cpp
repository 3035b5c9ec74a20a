#include "resources/vocabulary/type_library.h"

#include "exposure/enum_table.h"
#include "exposure/lookup.h"
#include "exposure/script_class.h"
#include "hostactions/identifiers.h"
#include "plugin/com/com_ids.h"
#include "standins/windows/com_servers.h"
#include <algorithm>
#include <cctype>
#include <map>
#include <set>
#include <sstream>
#include <stdexcept>

using namespace Plexa;

namespace {

std::string textOf(const GUID& id)
{
    WCHAR text[kGuidTextSize];
    StringFromGUID2(id, text, kGuidTextSize);
    return VxCore::String(text).toUtf8();
}

std::string comNameOf(const char* name, const char* comName)
{
    return getComName(MemberDescription { .name = name, .comName = comName }).toUtf8();
}

std::string typeNameOf(const EnumTypeDescription& type)
{
    return "Lx" + comNameOf(type.name, type.comName);
}

// "color match RGB" is ColorMatchRGB.
std::string joinWords(const char* words)
{
    std::string name;
    bool isStart = true;
    for (const char letter : std::string_view(words)) {
        if (std::isalnum(static_cast<unsigned char>(letter)))
            name += isStart ? static_cast<char>(std::toupper(letter)) : letter;
        isStart = letter == ' ';
    }
    return name;
}

std::string plainNameOf(const EnumValueDescription& value)
{
    return value.comName
        ? value.comName
        : joinWords(value.terminologyName ? value.terminologyName
                                          : VxCore::String(value.name).toLower().toUtf8().c_str());
}

// Programs see the constants of all types together. Where a name would stand for two numbers, the values that
// have no name of their own for programs take that of their type along.
std::string constantNameOf(const EnumTypeDescription& type, const EnumValueDescription& value)
{
    static const std::set<std::string> ambiguousNames = [] {
        std::map<std::string, int32_t> numbers;
        std::set<std::string> ambiguous;
        for (const EnumTypeDescription& each : enumTypeTable())
            for (const EnumValueDescription& other : each.values) {
                const std::string name = plainNameOf(other);
                if (numbers.try_emplace(name, other.comNumber()).first->second != other.comNumber())
                    ambiguous.insert(name);
            }
        return ambiguous;
    }();
    const std::string name = plainNameOf(value);
    const bool isAmbiguous = !value.comName && ambiguousNames.contains(name);
    return "lx" + name + (isAmbiguous ? comNameOf(type.name, type.comName) : "");
}

std::string defaultOf(const ParameterDescription& parameter)
{
    const EnumTypeDescription* const type =
        parameter.valueType == 'enum' ? findEnumType(parameter.valueClass) : nullptr;
    return type ? constantNameOf(*type, defaultValueOf(parameter, *type)) : parameter.defaultValue;
}

const char* kindOf(Kind kind)
{
    switch (kind) {
    case Kind::ReadOnly:
        return "read";
    case Kind::ReadWrite:
        return "read-write";
    case Kind::WriteOnly:
        return "write";
    case Kind::Elements:
        return "elements";
    case Kind::Method:
        return "method";
    }
    return "";
}

// Empty for a type that there is not.
std::string typeOf(FourCharID type, FourCharID valueClass, bool isList)
{
    constexpr std::pair<int, const char*> kTypes[] = { { 0, "nothing" }, { '****', "any" },
        { 'doub', "double" }, { 'comp', "long" }, { 'long', "long" }, { 'bool', "boolean" },
        { 'utxt', "text" }, { 'fss ', "path" }, { 'alis', "path" }, { 'Pnt ', "double[2]" },
        { 'UPt ', "double[2]" }, { 'Rect', "double[4]" }, { 'URct', "double[4]" }, { 'Ulen', "double" },
        { 'type', "object" } };
    std::string text;
    if (type == 'enum') {
        if (const EnumTypeDescription* const found = findEnumType(valueClass))
            text = typeNameOf(*found);
    } else if (type == 'obj ' || type == 'objD') {
        const ScriptClass* const found = findClassDescription(valueClass);
        text = found ? found->name : valueClass ? "" : "object";
    } else if (const auto* const found = std::ranges::find(
                   kTypes, static_cast<int>(type), [](const auto& row) { return row.first; });
               found != std::end(kTypes)) {
        text = found->second;
    }
    return isList && !text.empty() ? text + "[]" : text;
}

// Programs and scripts would take a value of a mistyped type for any object.
void requireKnownTypes(const ScriptClass& scriptClass)
{
    const auto require = [&](const auto& row, const std::string& name) {
        if (!typeOf(row.valueType, row.valueClass, row.isList).empty())
            return;
        const std::string valueClass = row.valueClass ? ' ' + swapFourCharID(row.valueClass) : "";
        throw std::runtime_error(name + " of " + scriptClass.name + " has the unknown type "
            + swapFourCharID(row.valueType) + valueClass);
    };
    for (const MemberDescription& member : scriptClass.members) {
        const std::string name = getComName(member).toUtf8();
        require(member, name);
        for (const ParameterDescription& parameter : member.parameters)
            require(parameter, name + "(" + parameter.name + ")");
    }
}

// Of what the line before tells.
void writeHelp(std::ostream& out, const char* text)
{
    if (text)
        out << "help " << text << '\n';
}

void describe(std::ostream& out, const ScriptClass& scriptClass)
{
    const ComClassIDs ids = getComClassGuids(scriptClass.code);
    const auto& creatable = getComClassTable();
    out << "interface " << textOf(ids.interfaceID) << ' ' << scriptClass.name;
    if (std::ranges::find(creatable, scriptClass.code) != creatable.end())
        out << ' ' << textOf(ids.classID);
    out << '\n';
    writeHelp(out, scriptClass.helpText);
    for (const MemberDescription& member : scriptClass.members) {
        // The last ones are forms for scripts; programs have their own, some under the same name.
        if (!isPresentInMode(member, kCom) || member.availability.com == kUndescribed)
            continue;
        out << "member " << member.id << ' ' << kindOf(member.kind) << ' '
            << typeOf(member.valueType, member.valueClass, member.isList) << ' '
            << getComName(member).toUtf8() << '\n';
        writeHelp(out, member.helpText);
        for (const ParameterDescription& parameter : member.parameters) {
            out << (parameter.isOptional ? "option " : "parameter ")
                << typeOf(parameter.valueType, parameter.valueClass, parameter.isList) << ' '
                << parameter.name;
            if (parameter.defaultValue)
                out << " = " << defaultOf(parameter);
            out << '\n';
            writeHelp(out, parameter.helpText);
        }
    }
}

void describe(std::ostream& out, const EnumTypeDescription& type)
{
    out << "enum " << typeNameOf(type) << '\n';
    for (const EnumValueDescription& value : type.values)
        if (isEnumValueVisible(value, kCom))
            out << "value " << value.comNumber() << ' ' << constantNameOf(type, value) << '\n';
}

}

// The tables have it under one name or another, or by its number.
const EnumValueDescription& defaultValueOf(
    const ParameterDescription& parameter, const EnumTypeDescription& type)
{
    const auto isMeant = [&](const EnumValueDescription& value) {
        return parameter.defaultValue == plainNameOf(value)
            || parameter.defaultValue == std::string_view(value.name)
            || parameter.defaultValue == std::to_string(value.number);
    };
    const auto found = std::ranges::find_if(type.values, isMeant);
    if (found == type.values.end())
        throw std::runtime_error(std::string(parameter.defaultValue) + " is no value of " + type.name);
    return *found;
}

std::string describeTypes()
{
    std::ostringstream out;
    out << "library " << textOf(kTypeLibraryID) << " 1.0 Lumivorex\n";
    for (const ScriptClass* each : classDictionary()) {
        requireKnownTypes(*each);
        if (each->availability.com != kAbsent)
            describe(out, *each);
    }
    for (const EnumTypeDescription& type : enumTypeTable())
        if (isEnumTypeVisible(type, kCom))
            describe(out, type);
    return out.str();
}
