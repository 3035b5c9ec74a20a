/*
 * Turns classes and enumerations of the editor's object model into entries for the guide. entryOf
 * for a class tries to make an object of it, which shows whether scripts can use "new" and which
 * defaults the properties start with. Members that pass isTold become methods or properties, with
 * types from typeOf and remarks put together from limits and defaults. An enumeration only gives
 * the full names of its constants.
 */
#include "exposure/enum_objects.h"
#include "exposure/lookup.h"
#include "resources/vocabulary/class_sources.h"
#include "resources/vocabulary/type_library.h"
#include <cctype>

using namespace Plexa;
using VxCore::LiveObject;
using VxCore::String;
using VxCore::Variant;

namespace {

std::string typeOf(FourCharID type, FourCharID valueClass, bool isList)
{
    constexpr std::pair<int, const char*> kGeometry[] = { { 'Pnt ', "number[2]" }, { 'UPt ', "UnitValue[2]" },
        { 'Rect', "number[4]" }, { 'URct', "UnitValue[4]" } };
    // Points and rectangles are told as arrays of fixed length, so 'Rect' is "number[4]". They
    // return before isList is looked at. The literals have type int and are cast to compare with
    // the id.
    for (const auto& [known, name] : kGeometry)
        if (type == static_cast<FourCharID>(known))
            return name;
    return getTypeName(type, valueClass, false).toUtf8() + (isList ? "[]" : "");
}

// "IntoSelection" is intoSelection, "OSType" osType and "ID" id.
std::string variableNameOf(std::string name)
{
    const auto isUpper = [&](std::size_t place) {
        return place < name.size() && std::isupper(static_cast<unsigned char>(name[place]));
    };
    // A capital is lowered if it is the first letter, the last one, or has another capital after
    // it. In "OSType" the T stays, as a small y follows, and the loop ends there. In "ID" the D is
    // lowered as the last letter.
    for (std::size_t i = 0; isUpper(i) && (i == 0 || i + 1 == name.size() || isUpper(i + 1)); ++i)
        name[i] = static_cast<char>(std::tolower(name[i]));
    return name;
}

// "angle = 0", "width?: UnitValue"
std::string textOf(const ParameterDescription& parameter)
{
    const std::string name = variableNameOf(parameter.name);
    const std::string type = typeOf(parameter.valueType, parameter.valueClass, parameter.isList);
    // Without a default the type is always told, and the question mark marks what can be left out.
    // With a default the mark is not needed.
    if (!parameter.defaultValue)
        return name + (parameter.isOptional ? "?: " : ": ") + type;
    // The default of an enumeration is told as a constant that scripts can write, with the type in
    // front of its name.
    if (const EnumTypeDescription* const enumeration = findEnumType(parameter.valueClass))
        return name + " = " + type + "." + defaultValueOf(parameter, *enumeration).name;
    // The value mostly shows the type itself. A bare number would not show that a UnitValue is
    // meant, so there the type is told too: a default of 5 for width gives "width: UnitValue = 5".
    return name + (type == "UnitValue" ? ": " + type : "") + " = " + parameter.defaultValue;
}

// Many texts in the tables are optional, and a std::string must not be made from null.
std::string textOr(const char* text)
{
    return text ? text : "";
}

std::string sentenceOf(std::string text)
{
    if (!text.empty())
        text[0] = static_cast<char>(std::toupper(text[0]));
    return text + ".";
}

// What an object that a script has just made has there.
std::string defaultOf(const MemberDescription& member, LiveObject* made)
{
    Variant value;
    // No object, a failed read and a missing value all give an empty text, which means that no
    // default is told.
    if (!made || made->get(member.id, value, nullptr) != VxCore::kDone || value.isMissing())
        return {};
    // Values of enumerations are live objects too, but have a text worth showing. Other objects
    // give none.
    const bool isObject = value.getLiveObject() && !asEnumValue(value);
    return isObject ? std::string() : value.toString().toUtf8();
}

ClassEntry::Property propertyOf(const MemberDescription& member, LiveObject* made)
{
    const auto limit = [](bool isGiven, double value) {
        return isGiven ? String::fromNumber(value).toUtf8() : std::string();
    };
    const std::string help = textOr(member.helpText);
    // Parts that do not apply stay empty and are dropped by joinRemarks. A read-only member with
    // limits of 0 and 100 gives "read-only; 0 to 100".
    std::vector<std::string> remarks = { member.kind == Kind::ReadWrite ? "" : "read-only" };
    // Some texts have these at their end: "( 1 - 7; default: 3 )".
    if (!help.ends_with(" )")) {
        remarks.push_back(describeLimits(
            limit(member.hasMinimum, member.minimum), limit(member.hasMaximum, member.maximum)));
        remarks.push_back(describeDefault(defaultOf(member, made)));
    }
    return { member.name, typeOf(member.valueType, member.valueClass, member.isList), joinRemarks(remarks),
        help };
}

ClassEntry::Method methodOf(const MemberDescription& member)
{
    ClassEntry::Method method { member.name, {}, typeOf(member.valueType, member.valueClass, member.isList) };
    // The text of the method comes first, then one part for each parameter that has a text, under
    // the same name that textOf gives it in the signature.
    std::vector<std::string> help = { textOr(member.helpText) };
    for (const ParameterDescription& each : member.parameters) {
        method.parameters.push_back(textOf(each));
        if (each.helpText)
            help.push_back(variableNameOf(each.name) + ": " + each.helpText);
    }
    method.help = joinRemarks(help);
    return method;
}

// Every object has its class name as "typename", and collections their elements by number.
bool isTold(const MemberDescription& member)
{
    const std::string_view name = member.name;
    // The check for an empty name must come before the look at its first character.
    return isPresentInMode(member, kJavaScript) && !name.empty() && name != "typename" && name[0] != '.';
}

// Of a class without members of its own, what methods take in its place.
std::string describeKinds(const ScriptClass& base)
{
    // Makes an object of each class that can be made and asks it for the number of the base. Two
    // matches A and B give "One of `A`, `B`."; without a match the text is empty.
    std::string kinds;
    for (const ScriptClass* each : classDictionary())
        if (const LiveRef<LiveObject> made = each->create();
            made && made->getAs(static_cast<uint32_t>(base.number)))
            kinds += (kinds.empty() ? "One of `" : "`, `") + std::string(each->name);
    return kinds.empty() ? kinds : kinds + "`.";
}

}

ClassEntry entryOf(const ScriptClass& scriptClass)
{
    ClassEntry entry { scriptClass.name, { sentenceOf(textOr(scriptClass.helpText)) } };
    // Made once for the whole class, and kept while propertyOf reads the defaults from it. It is
    // null for classes that cannot be made, whose properties then have no defaults.
    const LiveRef<LiveObject> made = scriptClass.create();
    if (made)
        entry.paragraphs.push_back("`new " + entry.name + "()` makes one.");
    for (const MemberDescription& member : scriptClass.members) {
        if (!isTold(member))
            continue;
        if (member.kind == Kind::Method)
            entry.methods.push_back(methodOf(member));
        else
            entry.properties.push_back(propertyOf(member, made.get()));
    }
    // Only for classes that cannot be made and have no property to tell; methods do not count
    // here.
    if (!made && entry.properties.empty())
        entry.paragraphs.push_back(describeKinds(scriptClass));
    return entry;
}

ClassEntry entryOf(const EnumTypeDescription& enumeration)
{
    ClassEntry entry { enumeration.name };
    // Constants have the name of their enumeration in front, as scripts write them.
    for (const EnumValueDescription& value : enumeration.values)
        if (isEnumValueVisible(value, kJavaScript))
            entry.constants.push_back(entry.name + "." + value.name);
    return entry;
}
