#pragma once

#include "framework/core/text/string.h"
#include "framework/core/values/name_table.h"

namespace Zalmo {

class CBlock;
class CContainer;
class CMemoryBlock;

// The texts of the user's language by their keys, such as "/Zalmo/Language". The process's table begins with
// the plug-in's string-table resources and keeps what the host translated or the code gave as a default, so
// that a key is resolved once.
//
// A resource is UTF-16 text of lines such as "$$$/Zalmo/Language=Deutsch", with or without the quotes.
class CStringTable : public CNameTable<CStr>
{
public:
    // With the plug-in's resources.
    CStringTable();
    explicit CStringTable(uint32_t bucketCount);

    // Null while there is none and none is to be made.
    static CStringTable* instance(bool create);

    void parse(CContainer& container, Existing existing);
    void addFromBlock(CMemoryBlock& block, Existing existing);
    // The key's bytes with a NUL, the value's UTF-16 units with their escapes.
    void addString(const CBlock& key, const CBlock& value, Existing existing);

private:
    void add(std::string_view key, std::u16string_view value, Existing existing);
};

}
