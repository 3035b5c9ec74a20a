/*
 * Hands out numbers for names from three separate ranges: objects, commands and menus. The
 * constructors, commandID and menuID go through intern, which looks the name up in the one shared
 * table and takes new numbers only for an unknown name. The is... questions look only at the range
 * a number lies in, while the name... questions look the name up first and add nothing.
 */
#include "framework/core/values/object_id.h"

#include "framework/core/errors/exception.h"
#include "framework/core/text/string.h"
#include "framework/core/values/object_id_table.h"
#include <algorithm>

namespace Zalmo {

namespace {

// A half-open range of ids, handed out upwards and not taken back.
struct Space
{
    uint32_t first;
    uint32_t end;
    // The first id still free. It does not pass end, because intern checks the room before adding.
    uint32_t next = first;

    bool holds(uint32_t id) const { return id >= first && id < end; }
};

// Plain data, so that ids can be interned before main.
constinit Space objects { 0x10000, 0x1000000 };
constinit Space commands { 32768, 65535 };
constinit Space menus { 16000, 32767 };

// The count matters only when the name is new; a known name gives its first id plus the offset,
// whichever space was asked.
uint32_t intern(Space& space, const char* name, uint32_t count, uint32_t offset)
{
    if (!name || !*name)
        return 0;
    uint32_t id = 0;
    if (CObjIDTable::instance().find(name, id))
        return id + offset;
    // Ids beyond the end would be taken for those of another space.
    count = std::max(count, 1u);
    // Subtracting avoids an overflow of next + count. With next at 65530, five more commands fit
    // and bring it to 65535; after that even one is refused.
    if (count > space.end - space.next)
        throw CError("$$$/Zalmo/ObjID/Error/Exhausted=There are no identifiers left.");
    // Only the first id of a run is stored with the name. Inserting before next moves means that a
    // failed insert uses up no ids.
    CObjIDTable::instance().insert(name, space.next, Existing::Keep);
    id = space.next;
    space.next += count;
    return id + offset;
}

}

CObjID::CObjID(const char* name)
    : CObjID(name, 1, 0)
{
}

CObjID::CObjID(const char* name, uint32_t count, uint32_t offset)
    : m_number(intern(objects, name, count, offset))
{
}

CObjID CObjID::commandID(const char* name)
{
    return commandID(name, 1, 0);
}

CObjID CObjID::commandID(const char* name, uint32_t count, uint32_t offset)
{
    return fromNumber(intern(commands, name, count, offset));
}

CObjID CObjID::menuID(const char* name)
{
    return menuID(name, 1, 0);
}

CObjID CObjID::menuID(const char* name, uint32_t count, uint32_t offset)
{
    return fromNumber(intern(menus, name, count, offset));
}

bool CObjID::isObjectID() const
{
    return objects.holds(m_number);
}

bool CObjID::isCommandID() const
{
    return commands.holds(m_number);
}

bool CObjID::isMenuID() const
{
    return menus.holds(m_number);
}

CStr CObjID::getName() const
{
    uint32_t length = 0;
    // The other ids of a reserved run are not in the table, so this finds no name for them.
    const char* name = CObjIDTable::instance().nameOf(m_number, length);
    return CStr(name, length);
}

bool CObjID::equalsName(const char* name) const
{
    uint32_t id = 0;
    if (!name || !*name)
        return m_number == 0;
    return CObjIDTable::instance().find(name, id) && id == m_number;
}

CObjID CObjID::idOfName(const char* name)
{
    // A miss leaves id untouched, so it has to start at 0.
    uint32_t id = 0;
    CObjIDTable::instance().find(name, id);
    return fromNumber(id);
}

bool CObjID::nameIsKnown(const char* name)
{
    return idOfName(name).m_number != 0;
}

bool CObjID::nameIsObject(const char* name)
{
    return idOfName(name).isObjectID();
}

bool CObjID::nameIsCommand(const char* name)
{
    return idOfName(name).isCommandID();
}

bool CObjID::nameIsMenu(const char* name)
{
    return idOfName(name).isMenuID();
}

}
