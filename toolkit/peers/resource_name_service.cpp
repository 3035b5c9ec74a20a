/*
 * Looks names up in the back end's tables in turn, so a name in two tables belongs to the one
 * added first. The id lookups share one search, which learns from a member pointer which list to
 * read. A failed search leaves the caller's tag or reference as it was.
 */
#include "toolkit/peers/resource_name_service.h"

namespace Vantix {

const ResourceDictionary::Row* ResourceNameService::findIdForName(
    const ResourceDictionary::Row* rows, const String& name)
{
    for (; rows && rows->name; ++rows)
        if (name == rows->name)
            return rows;
    return nullptr;
}

const char* ResourceNameService::findNameForId(const ResourceDictionary::Row* rows, int32_t id)
{
    for (; rows && rows->name; ++rows)
        if (rows->id == id)
            return rows->name;
    return nullptr;
}

const ResourceDictionary::NamedEntry* ResourceNameService::findNamedEntry(
    const String& name, const void*& tag) const
{
    for (const ResourceDictionary* table : m_tables) {
        // This list holds pointers and ends with a null one, not with a nameless row.
        for (const auto* entry = table->namedEntries; entry && *entry; ++entry) {
            if (name != (*entry)->name)
                continue;
            tag = table->tag;
            return *entry;
        }
    }
    return nullptr;
}

bool ResourceNameService::find(Rows rows, const String& name, ResourceReference& resource) const
{
    for (const ResourceDictionary* table : m_tables) {
        if (const auto* row = findIdForName(table->*rows, name)) {
            resource = { table->tag, row->id, row->kind };
            return true;
        }
    }
    return false;
}

bool ResourceNameService::findResourceByName(const String& name, ResourceReference& resource) const
{
    return find(&ResourceDictionary::resourceIds, name, resource);
}

bool ResourceNameService::getResourceText(const String& name, String& text)
{
    ResourceReference resource;
    // When the text of the first match does not load, later tables are not tried.
    return find(&ResourceDictionary::textIds, name, resource) && loadResourceText(resource, text);
}

}
