/*
 * Translates between names and numeric ids. Codes of four characters are computed both ways
 * without a table; other names are entered in one table for the whole process when first asked
 * for, and nameOf reads them back from it.
 */
#include "standins/host/model/type_ids.h"

#include "standins/host/model/text.h"
#include <deque>
#include <unordered_map>

namespace host {

namespace {

constexpr HostID kFirstName = 1000;
constexpr HostID kFirstCode = 0x01000000;

struct Names
{
    // The keys of ids are views into these strings. A deque leaves its elements in place when it
    // grows at the end, whereas a vector would move them.
    std::deque<std::string> texts;
    std::unordered_map<std::string_view, HostID> ids;
};

// Never destroyed: plug-ins ask for ids while the process ends.
Names& names()
{
    static Names& instance = *new Names;
    return instance;
}

}

HostID typeID(std::string_view name)
{
    if (name.size() == 4) {
        HostID code = 0;
        for (char character : name)
            code = code << 8 | static_cast<uint8_t>(character);
        return code;
    }

    auto& [texts, ids] = names();
    if (auto known = ids.find(name); known != ids.end())
        return known->second;
    // Taken before the name is added, so the first gets 1000 and its place in texts is the id less
    // kFirstName.
    const HostID id = kFirstName + static_cast<HostID>(texts.size());
    ids.emplace(texts.emplace_back(name), id);
    return id;
}

std::string nameOf(HostID id)
{
    if (id >= kFirstCode)
        return { static_cast<char>(id >> 24), static_cast<char>(id >> 16), static_cast<char>(id >> 8),
            static_cast<char>(id) };
    const auto& texts = names().texts;
    return id >= kFirstName && id - kFirstName < texts.size() ? texts[id - kFirstName] : std::string();
}

std::string displayName(HostID id)
{
    const std::string name = nameOf(id);
    if (name.empty())
        return std::to_string(id);
    if (id < kFirstCode)
        return name;
    std::string text;
    for (char character : name) {
        // Bytes from 0x80 up are read as Latin-1 and become two: 0xE9 turns into 0xC3 0xA9.
        const auto byte = static_cast<uint8_t>(character);
        if (byte < 0x80)
            text += character;
        else
            (text += static_cast<char>(0xC0 | byte >> 6)) += static_cast<char>(0x80 | (byte & 0x3F));
    }
    return text;
}

std::u16string quoted(HostID id)
{
    const std::u16string name = toUtf16(displayName(id));
    return id >= kFirstCode ? u"'" + name + u"'" : u"\"" + name + u"\"";
}

}
