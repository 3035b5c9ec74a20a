/*
 * Keeps one table of prototype objects by class name and makes new objects by cloning them.
 * Adding, removing and clearing take the old entry out of the table first and let it die
 * afterwards, so an object whose end comes back here meets a table that is in order. Lookups pass
 * over an entry that shares no naming bit with the caller.
 */
#include "standins/engine/live/live_object_factory.h"

#include "standins/engine/init_term.h"
#include <algorithm>
#include <unordered_map>
#include <utility>

namespace VxCore {

namespace {

using Factories = std::unordered_map<String, Factory>;

Factories& factories()
{
    // Allocated and not deleted, so that the table can still be used while other statics are
    // destroyed.
    static Factories& all = *new Factories;
    return all;
}

}

int LiveObject::addFactory(LiveObject* prototype, uint32_t naming, const char* helpText)
{
    if (!prototype)
        return kNoObject;
    // The code of the classes may be gone after the engine's end.
    if (factories().empty())
        InitTerm::atExit([] { Factories dropped = std::exchange(factories(), {}); });
    Factory previous = std::exchange(factories()[prototype->getClassName()], { prototype, naming, helpText });
    return kDone;
}

void LiveObject::removeFactory(const String& className)
{
    auto removed = factories().extract(className);
}

LiveObject* LiveObject::getFactory(const String& className, uint32_t naming)
{
    auto found = factories().find(className);
    if (found == factories().end() || !(found->second.naming & naming & kNamingMask))
        return nullptr;
    return found->second.prototype.get();
}

LiveObject* LiveObject::create(uint32_t classID, uint32_t naming)
{
    for (const auto& [name, factory] : factories()) {
        if (factory.prototype->getObjectID() != classID || !(factory.naming & naming & kNamingMask))
            continue;
        LiveObject* object = nullptr;
        // This own reference keeps the prototype while it is cloned, even if that removes its
        // factory. The first match decides: a failed clone gives null.
        return Ref<LiveObject>(factory.prototype)->clone(object) == kDone ? object : nullptr;
    }
    return nullptr;
}

std::vector<Factory> getFactories(uint32_t naming)
{
    std::vector<Factory> found;
    for (const auto& [name, factory] : factories())
        if (factory.naming & naming)
            found.push_back(factory);
    std::ranges::sort(
        found, {}, [](const Factory& factory) { return factory.prototype->getClassName().view(); });
    return found;
}

}
