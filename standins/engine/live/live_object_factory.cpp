#include "standins/engine/live/live_object_factory.h"

#include "standins/engine/init_term.h"
#include <algorithm>
#include <unordered_map>
#include <utility>

namespace VxCore {

namespace {
struct Factory
{
    Ref<LiveObject> prototype;
    uint32_t naming;
};
using Factories = std::unordered_map<String, Factory>;
}

namespace {

Factories& factories()
{
    static Factories& all = *new Factories;
    return all;
}

}

int LiveObject::addFactory(LiveObject* prototype, uint32_t naming)
{
    if (!prototype)
        return kNoObject;
    // The code of the classes may be gone after the engine's end.
    if (factories().empty())
        InitTerm::atExit([] { Factories dropped = std::exchange(factories(), {}); });
    Factory previous = std::exchange(factories()[prototype->getClassName()], { prototype, naming });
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
        return Ref<LiveObject>(factory.prototype)->clone(object) == kDone ? object : nullptr;
    }
    return nullptr;
}

std::vector<Ref<LiveObject>> getFactories(uint32_t naming)
{
    std::vector<Ref<LiveObject>> prototypes;
    for (const auto& [name, factory] : factories())
        if (factory.naming & naming & kNamingMask)
            prototypes.push_back(factory.prototype);
    std::ranges::sort(
        prototypes, {}, [](const Ref<LiveObject>& prototype) { return prototype->getClassName().view(); });
    return prototypes;
}

}
