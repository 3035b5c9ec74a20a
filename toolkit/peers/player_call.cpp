#include "toolkit/peers/player_call.h"

#include "standins/engine/script_object.h"
#include "standins/engine/xml.h"
#include "toolkit/script_values.h"
#include <charconv>
#include <cmath>

namespace Vantix {

using VxCore::XML;

namespace {

// Objects.

struct Member
{
    String name;
    Variant value;
};

// An object that is being written, and the one around it.
struct OpenObject
{
    const Variant& object;
    const OpenObject* around;

    bool holds(const Variant& other) const
    {
        const VxCore::ScriptObject* script = object.getScriptObject();
        const bool isSame = script ? other.isScriptObject() && script->isSame(*other.getScriptObject())
                                   : object.isLiveObject() && object.getLiveObject() == other.getLiveObject();
        return isSame || (around && around->holds(other));
    }
};

OpenObject open(const Variant& object, const OpenObject* around)
{
    if (around && around->holds(object))
        throw RuntimeError(VxCore::kBadArgument, object);
    return { object, around };
}

std::vector<Member> membersOf(const Variant& value)
{
    const Ref<LiveObject> object = variantToLiveObject(value);
    if (!object)
        throw RuntimeError(VxCore::kBadArgument, value);
    VxCore::SimpleArray<uint32_t> ids;
    throwIfFailed(
        object->enumerate(ids, VxCore::kJavaScriptNames | VxCore::kListReadOnly | VxCore::kListReadWrite));
    std::vector<Member> members;
    for (uint32_t id : ids) {
        Member member;
        if (object->getNameForID(id, member.name, VxCore::kJavaScriptNames))
            continue;
        // What cannot be read is undefined.
        object->get(id, member.value, nullptr);
        members.push_back(std::move(member));
    }
    return members;
}

// Writing.

String replaceAll(String text, std::initializer_list<std::pair<char16_t, const char*>> replacements)
{
    String result;
    for (char16_t unit : text.view()) {
        const auto* found = std::ranges::find(replacements, unit, &std::pair<char16_t, const char*>::first);
        if (found == replacements.end())
            result += unit;
        else
            result += found->second;
    }
    return result;
}

String escaped(const String& text)
{
    return replaceAll(text, { { u'&', "&amp;" }, { u'<', "&lt;" } });
}

String escapedName(const String& name)
{
    return replaceAll(name, { { u'&', "&amp;" }, { u'<', "&lt;" }, { u'"', "&quot;" } });
}

String numberText(double number)
{
    constexpr int kDecimals = 6;
    const bool isWhole = number == std::trunc(number);
    // The longest has 309 digits before the point.
    char digits[320];
    const auto end = std::to_chars(
        digits, std::end(digits), number + 0.0, std::chars_format::fixed, isWhole ? 0 : kDecimals)
                         .ptr;
    return std::string(digits, end);
}

String write(const Variant& value, const OpenObject* around);

String propertyText(const String& id, const Variant& value, const OpenObject& object)
{
    return "<property id=\"" + escapedName(id) + "\">" + write(value, &object) + "</property>";
}

String writeObject(const Variant& value, const OpenObject* around)
{
    const OpenObject object = open(value, around);
    String text;
    if (const auto items = variantToArray(value)) {
        for (std::size_t i = 0; i < items->length(); ++i)
            text += propertyText(String::fromNumber(static_cast<double>(i)), (*items)[i], object);
        return "<array>" + text + "</array>";
    }
    for (const Member& member : membersOf(value))
        text += propertyText(member.name, member.value, object);
    return "<object>" + text + "</object>";
}

String write(const Variant& value, const OpenObject* around)
{
    const LiveObject* object = value.getLiveObject();
    if (value.isString() || (object && object->getClassName() == "XML"))
        return "<string>" + escaped(value.toString()) + "</string>";
    switch (value.kind()) {
    case VxCore::ValueKind::Undefined:
        return "<undefined/>";
    case VxCore::ValueKind::Null:
        return "<null/>";
    case VxCore::ValueKind::Boolean:
        return value.toBoolean() ? "<true/>" : "<false/>";
    case VxCore::ValueKind::Number:
        return "<number>" + numberText(value.toNumber()) + "</number>";
    default:
        return writeObject(value, around);
    }
}

// Reading.

[[noreturn]] void failAt(const char* what)
{
    throw RuntimeError(VxCore::kSyntaxError, what);
}

XML parseDocument(const String& text)
{
    Error error;
    std::optional<XML> root = XML::parse(text, &error);
    if (root)
        return std::move(*root);
    if (error.isEmpty())
        failAt("XML string");
    throw RuntimeError(error);
}

Variant read(const XML& element);

Member readProperty(const XML& element)
{
    Member member { element.get("@id"), {} };
    if (element.getName() != "property" || member.name.isEmpty() || element.getChildren().empty())
        failAt("property node");
    member.value = read(element.getChildren().front());
    return member;
}

Variant readArray(const XML& element)
{
    // A movie may not make the script reserve whatever it likes.
    constexpr int kLongest = 1'000'000;
    Array items;
    for (const XML& child : element.getChildren()) {
        const Member property = readProperty(child);
        const Variant index = Variant(property.name).toNumber();
        items.put(static_cast<std::size_t>(getIntegerInRange(index, 0, kLongest)), property.value);
    }
    return items;
}

Variant readObject(const XML& element)
{
    const auto object = newObject<LiveObject>();
    for (const XML& child : element.getChildren()) {
        const Member property = readProperty(child);
        throwIfFailed(putPropertyByName(*object, property.name, property.value), property.name);
    }
    return object;
}

Variant refuse(const XML&)
{
    throw RuntimeError(VxCore::kNotAvailable);
}

struct ValueForm
{
    const char* name;
    Variant (*read)(const XML& element);
};
constexpr ValueForm kForms[] = {
    { "undefined", [](const XML&) { return Variant(); } },
    { "null", [](const XML&) { return Variant(nullptr); } },
    { "true", [](const XML&) { return Variant(true); } },
    { "false", [](const XML&) { return Variant(false); } },
    { "string", [](const XML& element) { return Variant(element.get("")); } },
    { "number", [](const XML& element) { return Variant(Variant(element.get("")).toNumber()); } },
    { "array", readArray },
    { "object", readObject },
    { "date", refuse },
    { "class", refuse },
};

Variant read(const XML& element)
{
    for (const ValueForm& form : kForms)
        if (element.getName() == form.name)
            return form.read(element);
    failAt("data type");
}

}

String serializePlayerValue(const Variant& value)
{
    return write(value, nullptr);
}

Variant parsePlayerValue(const String& text)
{
    return text.isEmpty() ? Variant() : read(parseDocument(text));
}

String MoviraPlayerCall::serialize() const
{
    String values;
    for (const Variant& argument : arguments)
        values += serializePlayerValue(argument);
    if (!arguments.isEmpty())
        values = "<arguments>" + values + "</arguments>";
    return "<invoke name=\"" + escapedName(functionName) + "\" returntype=\"xml\">" + values + "</invoke>";
}

MoviraPlayerCall MoviraPlayerCall::parse(const String& text)
{
    const XML root = parseDocument(text);
    if (root.getName() != "invoke")
        failAt("invoke");
    MoviraPlayerCall call { .functionName = root.get("@name") };
    if (call.functionName.isEmpty())
        failAt("function name");
    if (const String type = root.get("@returntype"); !type.isEmpty())
        call.returnType = type;
    if (root.getChildren().empty() || root.getChildren().front().getName() != "arguments")
        failAt("arguments");
    for (const XML& argument : root.getChildren().front().getChildren())
        call.arguments.append(read(argument));
    return call;
}

// For logs.

namespace {

String display(const Variant& value, const OpenObject* around)
{
    if (value.isString())
        return "\"" + replaceAll(value.toString(), { { u'"', "\\\"" } }) + "\"";
    if (const auto items = variantToArray(value))
        return items->toString();
    if (!value.isLiveObject() && !value.isScriptObject())
        return value.toString();
    const OpenObject object = open(value, around);
    String text;
    for (const Member& member : membersOf(value))
        text += (text.isEmpty() ? "" : ",") + member.name + ":" + display(member.value, &object);
    return "{" + text + "}";
}

}

String getDisplayText(const Variant& value)
{
    return display(value, nullptr);
}

String MoviraPlayerCall::getDisplayText() const
{
    String text;
    for (const Variant& argument : arguments)
        text += (text.isEmpty() ? "" : ",") + Vantix::getDisplayText(argument);
    return functionName + " (" + text + ")";
}

}
