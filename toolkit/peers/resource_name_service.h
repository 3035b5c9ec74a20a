#pragma once

#include "toolkit/engine_types.h"
#include <cstdint>

namespace Vantix {

// A back end's table of resources: names, with the ids and kinds that they stand for. Each list ends with a
// row without a name. The back end owns it.
struct ResourceDictionary
{
    struct Row
    {
        const char* name;
        int32_t id;
        int32_t kind;
    };
    // Begins with its name; the rest is the back end's.
    struct NamedEntry
    {
        const char* name;
    };

    // Comes back with everything that is found in the table.
    const void* tag = nullptr;
    const NamedEntry* const* namedEntries = nullptr;
    const Row* resourceIds = nullptr;
    const Row* textIds = nullptr;
};

struct ResourceReference
{
    const void* tag = nullptr;
    int32_t id = 0;
    int32_t kind = 0;
};

// Finds resources by name. Tables are asked in the order in which they were added; case counts.
class ResourceNameService
{
public:
    virtual ~ResourceNameService() = default;

    int addNameTable(const ResourceDictionary& table)
    {
        m_tables.push_back(&table);
        return VxCore::kDone;
    }

    // All of them are false, or null, when no table has the name.
    const ResourceDictionary::NamedEntry* findNamedEntry(const String& name, const void*& tag) const;
    bool findResourceByName(const String& name, ResourceReference& resource) const;
    bool getResourceText(const String& name, String& text);
    // In one list.
    static const char* findNameForId(const ResourceDictionary::Row* rows, int32_t id);
    static const ResourceDictionary::Row* findIdForName(
        const ResourceDictionary::Row* rows, const String& name);

    // The text of a resource; false without one.
    virtual bool loadResourceText(const ResourceReference& resource, String& text) = 0;

private:
    using Rows = const ResourceDictionary::Row* ResourceDictionary::*;
    bool find(Rows rows, const String& name, ResourceReference& resource) const;

    std::vector<const ResourceDictionary*> m_tables;
};

}
