#include "resources/vocabulary/class_sources.h"
#include "standins/engine/string.h"
#include <algorithm>
#include <sstream>

namespace {

using Member = VxCore::LivePropertyManager::Member;

// "number;0;100;50": the type of a property, its limits and its default. "boolean,name:string/tfinds it":
// what a method answers and takes. The text after "/t" is for people.
struct Signature
{
    explicit Signature(const std::string& text)
    {
        const std::size_t end = std::min(text.find("/t"), text.size());
        const std::size_t comma = std::min(text.find(','), end);
        std::istringstream value(text.substr(0, comma));
        for (std::string* part : { &type, &minimum, &maximum, &defaultValue })
            std::getline(value, *part, ';');
        if (comma < end)
            parameters = readList(text.substr(comma + 1, end - comma - 1));
        if (end < text.size())
            help = text.substr(end + 2);
    }

    std::string type;
    std::string minimum;
    std::string maximum;
    std::string defaultValue;
    std::vector<std::string> parameters;
    std::string help;
};

// As the object model writes them, too.
std::string typeOf(const std::string& word)
{
    constexpr std::pair<const char*, const char*> kTypes[] = { { "undefined", "" }, { "object", "Object" },
        { "bool", "boolean" }, { "array", "Array" } };
    for (const auto& [known, type] : kTypes)
        if (word == known)
            return type;
    return word;
}

// Of several members with a name, the last one answers.
template <class Line> void replaceOrAdd(std::vector<Line>& lines, Line line)
{
    const auto known = std::ranges::find(lines, line.name, &Line::name);
    if (known == lines.end())
        lines.push_back(std::move(line));
    else
        *known = std::move(line);
}

}

ClassEntry::Method methodOf(const std::string& name, const std::string& text)
{
    const Signature signature(text);
    return { name, signature.parameters, typeOf(signature.type), signature.help };
}

void addMember(ClassEntry& entry, const Member& member, const std::string& prefix)
{
    const std::string name = prefix + member.name.toUtf8();
    if (member.kind() == VxCore::kMethod)
        return replaceOrAdd(entry.methods, methodOf(name, member.signature.toUtf8()));
    const Signature signature(member.signature.toUtf8());
    const std::string access = member.kind() == VxCore::kReadOnlyProperty ? "read-only" : "";
    replaceOrAdd(entry.properties,
        { name, typeOf(signature.type),
            joinRemarks({ access, describeLimits(signature.minimum, signature.maximum),
                describeDefault(signature.defaultValue) }),
            signature.help });
}

std::vector<std::string> readList(const std::string& list)
{
    std::vector<std::string> parts;
    std::istringstream stream(list);
    for (std::string part; std::getline(stream, part, ',');) {
        if (const std::size_t colon = part.find(':'); colon != part.npos)
            part = part.substr(0, colon) + ": " + typeOf(part.substr(colon + 1));
        parts.push_back(part);
    }
    return parts;
}
