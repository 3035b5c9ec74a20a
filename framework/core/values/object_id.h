#pragma once

#include <compare>
#include <cstdint>

namespace Zalmo {

class CStr;

// The number that stands for a name while the process runs: a messenger, a kind of message, a command or a
// menu. A name gets its number when it is first asked for, also before main. 0 is no id and the empty name's.
//
// A name can reserve a run of ids; `offset` then picks one of them. The spaces of objects, commands and menus
// share their names: the first use of a name decides where its number lies.
class CObjID
{
public:
    constexpr CObjID() = default;
    CObjID(const char* name);
    CObjID(const char* name, uint32_t count, uint32_t offset);
    static CObjID commandID(const char* name);
    static CObjID commandID(const char* name, uint32_t count, uint32_t offset);
    static CObjID menuID(const char* name);
    static CObjID menuID(const char* name, uint32_t count, uint32_t offset);
    // An id that went through the window system as a plain number.
    static constexpr CObjID fromNumber(uint32_t number)
    {
        CObjID id;
        id.m_number = number;
        return id;
    }

    constexpr uint32_t number() const { return m_number; }
    constexpr explicit operator bool() const { return m_number != 0; }
    friend constexpr auto operator<=>(CObjID, CObjID) = default;
    // The place of an id in a reserved run.
    friend constexpr uint32_t operator-(CObjID id, CObjID first) { return id.m_number - first.m_number; }

    constexpr bool isInRange(CObjID low, CObjID high) const { return low <= *this && *this <= high; }
    bool isObjectID() const;
    bool isCommandID() const;
    bool isMenuID() const;

    CStr getName() const;
    bool equalsName(const char* name) const;

    // These add nothing: a name that is not known has the id 0.
    static CObjID idOfName(const char* name);
    static bool nameIsKnown(const char* name);
    static bool nameIsObject(const char* name);
    static bool nameIsCommand(const char* name);
    static bool nameIsMenu(const char* name);

private:
    uint32_t m_number = 0;
};

}
