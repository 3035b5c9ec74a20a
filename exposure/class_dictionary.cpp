#include "exposure/class_dictionary.h"

#include "framework/core/lasting.h"
#include <algorithm>

namespace Plexa {

namespace {

std::vector<const ClassEntry*>& entries()
{
    return Zalmo::lasting<[] { return std::vector<const ClassEntry*>(); }>();
}

}

ClassEntry::ClassEntry(const ClassDescription& description, Factory factory)
    : description(description)
    , factory(factory)
{
    auto place = std::find_if(entries().begin(), entries().end(),
        [&](const ClassEntry* entry) { return entry->description.number > description.number; });
    entries().insert(place, this);
}

ClassEntry::~ClassEntry()
{
    std::erase(entries(), this);
}

const std::vector<const ClassEntry*>& classDictionary()
{
    return entries();
}

const ClassDescription* findClassDescription(FourCharID classCode)
{
    auto found = std::find_if(entries().begin(), entries().end(),
        [classCode](const ClassEntry* entry) { return entry->description.code == classCode; });
    return found == entries().end() ? nullptr : &(*found)->description;
}

}
