/*
 * Holds the process's one table of ids and searches it by number. The table is hashed by name, so
 * nameOf has to walk the chains until an entry matches.
 */
#include "framework/core/values/object_id_table.h"

#include "framework/core/lasting.h"

namespace Zalmo {

CObjIDTable& CObjIDTable::instance()
{
    return lasting<[] { return CObjIDTable(1021); }>();
}

const char* CObjIDTable::nameOf(uint32_t id, uint32_t& length) const
{
    const char* name = nullptr;
    length = 0;
    forEachEntry([&](const Entry& entry) {
        if (entry.value != id)
            return true;
        // Points into the entry's own string, so it is valid only while that entry stays in the
        // table.
        name = entry.name.c_str();
        length = static_cast<uint32_t>(entry.name.size());
        return false;
    });
    return name;
}

void CObjIDTable::forEach(Function function, void* context)
{
    forEachEntry([&](Entry& entry) {
        return function(entry.name.c_str(), static_cast<uint32_t>(entry.name.size()), entry.value, context);
    });
}

}
