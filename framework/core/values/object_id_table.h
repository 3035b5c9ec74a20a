#pragma once

#include "framework/core/values/name_table.h"

namespace Zalmo {

// Numbers by name. A null name is the empty one.
class CObjIDTable : public CNameTable<uint32_t>
{
public:
    using CNameTable::CNameTable;

    // The process's table of interned ids.
    static CObjIDTable& instance();

    bool find(const char* name, uint32_t& id) const
    {
        return CNameTable::find(name, cStringLength(name), id);
    }
    bool insert(const char* name, uint32_t id, Existing existing)
    {
        return CNameTable::insert(name, cStringLength(name), id, existing);
    }

    // Null and 0 when there is none. Of several names the first one in the table.
    const char* nameOf(uint32_t id, uint32_t& length) const;

    // Until the function answers false; it may change the id.
    using Function = bool (*)(const char* name, uint32_t length, uint32_t& id, void* context);
    void forEach(Function function, void* context);
};

}
