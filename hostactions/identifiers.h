#pragma once

#include "standins/host/types.h"
#include <string>
#include <string_view>

namespace VxCore {
class String;
}

// The editor's number for a text. It stays the same for the session, so the editor is asked only once.
HostID hostStringIDToTypeID(const char* stringID);
HostID hostStringIDToTypeIDFromString(const VxCore::String& stringID);
void hostTypeIDToStringID(HostID typeID, VxCore::String& stringID);

// Four characters as one id, the first one in the highest byte, and back in reading order.
namespace Plexa {
HostID fourCharStringToID(std::string_view fourCharacters);
std::string swapFourCharID(HostID id);
}

// The same for the text of a script; any other length is error 1220.
HostID fourCharStringToTypeID(const VxCore::String& text);

// An id as the editor wants it, given as a four-character code or as a text:
//     options.putBoolean('LwCs', true);
//     options.putBoolean("preferEnhancedTIFF", false);
class TypeID
{
public:
    constexpr TypeID(HostID id)
        : m_id(id)
    {
    }
    TypeID(const char* stringID)
        : m_id(hostStringIDToTypeID(stringID))
    {
    }
    constexpr operator HostID() const { return m_id; }

private:
    HostID m_id;
};
