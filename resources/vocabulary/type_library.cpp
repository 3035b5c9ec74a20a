#include "resources/vocabulary/type_library.h"

#include "exposure/enum_table.h"
#include "exposure/lookup.h"
#include "exposure/script_class.h"
#include "plugin/com/com_ids.h"
#include "standins/windows/com_servers.h"
#include <algorithm>
#include <sstream>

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

std::string typeOf(FourCharID type, FourCharID valueClass, bool isList)
{
    constexpr std::pair<int, const char*> kTypes[] = { { 0, "nothing" }, { '****', "any" },
        { 'doub', "double" }, { 'comp', "long" }, { 'long', "long" }, { 'bool', "boolean" },
        { 'utxt', "text" }, { 'fss ', "path" }, { 'alis', "path" }, { 'Pnt ', "double[2]" },
        { 'UPt ', "double[2]" }, { 'Rect', "double[4]" }, { 'URct', "double[4]" }, { 'Ulen', "double" } };
    std::string text = "object";
    if (type == 'enum') {
        const EnumTypeDescription* const found = findEnumType(valueClass);
        text = found ? comNameOf(found->name, found->comName) : "long";
    } else if (const auto* const found = std::ranges::find(
                   kTypes, static_cast<int>(type), [](const auto& row) { return row.first; });
               found != std::end(kTypes)) {
        text = found->second;
    } else if (const ScriptClass* const scriptClass = findClassDescription(valueClass)) {
        text = scriptClass->name;
    }
    return isList ? text + "[]" : text;
}

void describe(std::ostream& out, const ScriptClass& scriptClass)
{
    const ComClassIDs ids = getComClassGuids(scriptClass.code);
    const auto& creatable = getComClassTable();
    out << "interface " << textOf(ids.interfaceID) << ' ' << scriptClass.name;
    if (std::ranges::find(creatable, scriptClass.code) != creatable.end())
        out << ' ' << textOf(ids.classID);
    out << '\n';
    for (const MemberDescription& member : scriptClass.members) {
        // The last ones are forms for scripts; programs have their own, some under the same name.
        if (!isPresentInMode(member, kCom) || member.availability.com == kUnlistedToo)
            continue;
        out << "member " << member.id << ' ' << kindOf(member.kind) << ' '
            << typeOf(member.valueType, member.valueClass, member.isList) << ' '
            << getComName(member).toUtf8() << '\n';
        for (const ParameterDescription& parameter : member.parameters)
            out << (parameter.isOptional ? "option " : "parameter ")
                << typeOf(parameter.valueType, parameter.valueClass, parameter.isList) << ' '
                << parameter.name << '\n';
    }
}

void describe(std::ostream& out, const EnumTypeDescription& type)
{
    out << "enum " << comNameOf(type.name, type.comName) << '\n';
    for (const EnumValueDescription& value : type.values)
        if (isEnumValueVisible(value, kCom))
            out << "value " << value.comNumber() << ' ' << comNameOf(value.name, value.comName) << '\n';
}

}

std::string describeTypes()
{
    std::ostringstream out;
    out << "library " << textOf(kTypeLibraryID) << " 1.0 Lumivorex\n";
    for (const ScriptClass* each : classDictionary())
        if (each->availability.com != kAbsent)
            describe(out, *each);
    for (const EnumTypeDescription& type : enumTypeTable())
        if (isEnumTypeVisible(type, kCom))
            describe(out, type);
    return out.str();
}
