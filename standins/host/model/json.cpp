/*
 * Turns descriptors, references and single values into JSON text. A value is written as its type
 * name beside its content: typeName picks the name by the variant's index, while content visits
 * the variant and lets its kind choose an overload of plain. Lists, objects and nested descriptors
 * call back into the same functions, which makes the whole a recursive descent. Nothing is shared
 * between calls; each function returns a finished piece of JSON that its caller can put into an
 * array as it is.
 */
#include "standins/host/model/json.h"

#include "standins/host/model/text.h"
#include "standins/host/model/type_ids.h"
#include "standins/host/suites.h"
#include <charconv>
#include <cmath>
#include <ostream>

namespace host {

namespace {

std::string quote(std::string_view utf8)
{
    std::string json = "\"";
    for (char character : utf8) {
        const auto byte = static_cast<uint8_t>(character);
        if (character == '"' || character == '\\')
            json += { '\\', character };
        else if (character == '\n')
            json += "\\n";
        else if (byte < 0x20)
            json += "\\u00" + toHexadecimal({ &character, 1 });
        else
            json += character;
    }
    return json + '"';
}

// Items must be finished JSON, for nothing is quoted here. The views may point at temporary
// strings of the caller, which last until the call has returned.
std::string array(std::initializer_list<std::string_view> items)
{
    std::string json = "[";
    for (std::string_view item : items)
        json.append(json.size() > 1 ? "," : "").append(item);
    return json + ']';
}

// The same for a range, whose items toItem turns into JSON one by one. An empty range gives [].
template <class Items, class Each> std::string array(const Items& items, Each toItem)
{
    std::string json = "[";
    for (const auto& item : items)
        json.append(json.size() > 1 ? "," : "").append(toItem(item));
    return json + ']';
}

const char* typeName(const Value& value)
{
    // In the order of the kinds.
    static constexpr const char* names[] = { "\"integer\"", "\"large\"", "\"double\"", "\"boolean\"",
        "\"text\"", "\"unit\"", "\"enum\"", "\"class\"", "\"path\"", "\"data\"", "\"reference\"", "\"list\"",
        "\"object\"" };
    // This compares the counts only. A kind that changes its place in ValueKinds has to change it
    // in the names too.
    static_assert(std::size(names) == std::variant_size_v<ValueKinds>);
    return names[value.index()];
}

std::string content(const Value& value);

std::string plain(int32_t value)
{
    return std::to_string(value);
}

std::string plain(int64_t value)
{
    return std::to_string(value);
}

std::string plain(double value)
{
    // JSON can write neither infinity nor NaN.
    if (!std::isfinite(value))
        return "null";
    // Without a precision to_chars gives the shortest digits that read back as the same double, so
    // 0.1 stays 0.1, and 32 characters are enough for them.
    char digits[32];
    return { digits, std::to_chars(digits, std::end(digits), value).ptr };
}

std::string plain(bool value)
{
    return value ? "true" : "false";
}

std::string plain(const std::u16string& value)
{
    return quote(toUtf8(value));
}

std::string plain(const UnitDouble& value)
{
    return array({ toJson(value.unit), plain(value.value) });
}

std::string plain(const Enumerated& value)
{
    return array({ toJson(value.type), toJson(value.value) });
}

std::string plain(const ClassID& value)
{
    return toJson(value.id);
}

std::string plain(const Alias& value)
{
    return plain(value.path);
}

std::string plain(const Data& value)
{
    return quote(toHexadecimal(value.bytes));
}

std::string plain(const Reference& value)
{
    return toJson(value);
}

// The items have no keys, so an integer 3 and a true become [["integer",3],["boolean",true]].
std::string plain(const List& value)
{
    return array(value.items, [](const Value& item) { return array({ typeName(item), content(item) }); });
}

std::string plain(const Object& value)
{
    return array({ toJson(value.classID), toJson(value.descriptor) });
}

std::string content(const Value& value)
{
    return std::visit(
        [](const auto& content) { return plain(content); }, static_cast<const ValueKinds&>(value));
}

std::string step(const ReferenceItem& item)
{
    const std::string classID = toJson(item.classID);
    switch (item.form) {
    case HostReferenceSuite::kProperty:
        return array({ "\"property\"", classID, toJson(item.value) });
    case HostReferenceSuite::kIdentifier:
        return array({ "\"id\"", classID, std::to_string(item.value) });
    case HostReferenceSuite::kIndex:
        return array({ "\"index\"", classID, std::to_string(item.value) });
    case HostReferenceSuite::kNamed:
        return array({ "\"name\"", classID, plain(item.name) });
    case HostReferenceSuite::kOffset:
        // An offset can point backwards. Read as signed, 4294967295 is written as -1.
        return array({ "\"offset\"", classID, plain(static_cast<int32_t>(item.value)) });
    case HostReferenceSuite::kEnumerated:
        return array({ "\"enum\"", classID, toJson(item.enumType), toJson(item.value) });
    default:
        return array({ "\"class\"", classID });
    }
}

}

std::string toJson(HostID id)
{
    return quote(displayName(id));
}

std::string toJson(const Descriptor& descriptor)
{
    return array(descriptor.entries(), [](const Entry& entry) {
        return array({ toJson(entry.key), typeName(entry.value), content(entry.value) });
    });
}

std::string toJson(const Reference& reference)
{
    return array(reference, step);
}

std::ostream& operator<<(std::ostream& out, const Descriptor& descriptor)
{
    return out << toJson(descriptor);
}

std::ostream& operator<<(std::ostream& out, const Value& value)
{
    return out << array({ typeName(value), content(value) });
}

}
