/*
 * Translates between the editor's numeric ids, its string ids and four-character codes. Numbers
 * for string ids come from the editor and are kept in a map for the life of the process, while
 * four-character codes are computed here without asking it.
 */
#include "hostactions/identifiers.h"

#include "hostactions/errors.h"
#include "hostactions/host_suites.h"
#include <unordered_map>

namespace {

struct TextHash
{
    using is_transparent = void;
    // Together with is_transparent and equal_to<> this lets the map be searched with a
    // string_view, without building a std::string for each lookup.
    std::size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
};

using KnownIDs = std::unordered_map<std::string, HostID, TextHash, std::equal_to<>>;

}

HostID hostStringIDToTypeID(const char* stringID)
{
    // Never destroyed: objects that go at the end of the process may still name something.
    static KnownIDs& knownIDs = *new KnownIDs;
    if (const auto known = knownIDs.find(std::string_view(stringID)); known != knownIDs.end())
        return known->second;

    HostID id = 0;
    checkHostResult(hostSuites().actionControl->stringIDToTypeID(stringID, &id));
    // Reached only if the editor gave an id, so a refused text is asked for again next time.
    knownIDs.emplace(stringID, id);
    return id;
}

HostID hostStringIDToTypeIDFromString(const VxCore::String& stringID)
{
    return hostStringIDToTypeID(stringID.toUtf8().c_str());
}

void hostTypeIDToStringID(HostID typeID, VxCore::String& stringID)
{
    char text[500] = {};
    checkHostResult(hostSuites().actionControl->typeIDToStringID(typeID, text, sizeof text));
    // Ends the text even if the editor has filled the whole buffer.
    text[sizeof text - 1] = '\0';
    stringID = text;
}

HostID Plexa::fourCharStringToID(std::string_view fourCharacters)
{
    HostID id = 0;
    // "Lyr " becomes 0x4C797220. Characters after the fourth are ignored, and a shorter text is
    // not padded: "A" is 0x41. Without the cast to uint8_t, a character above 0x7F could be
    // negative and overwrite the higher bytes.
    for (char character : fourCharacters.substr(0, 4))
        id = id << 8 | static_cast<uint8_t>(character);
    return id;
}

std::string Plexa::swapFourCharID(HostID id)
{
    return { static_cast<char>(id >> 24), static_cast<char>(id >> 16), static_cast<char>(id >> 8),
        static_cast<char>(id) };
}

HostID fourCharStringToTypeID(const VxCore::String& text)
{
    const std::string bytes = text.toUtf8();
    // Counts UTF-8 bytes, so a character outside ASCII takes up more than one of the four.
    if (bytes.size() != 4)
        Plexa::throwError(Fault::IllegalArgument, "Text of four characters expected");
    return Plexa::fourCharStringToID(bytes);
}
