/*
 * Holds the process's single set of handle tables and counts what is still live in them.
 */
#include "standins/host/suites/handles.h"

namespace host {

Handles& handles()
{
    // Never deleted, so handles can still be freed while static objects are destroyed at exit.
    static Handles& instance = *new Handles;
    return instance;
}

std::map<std::string, std::size_t> liveHandles()
{
    const Handles& all = handles();
    std::map<std::string, std::size_t> counts = {
        { "descriptor", all.descriptors.count() },
        { "reference", all.references.count() },
        { "list", all.lists.count() },
        { "alias", all.aliases.count() },
        { "text", all.texts.count() },
        { "memory", all.memory.count() },
    };
    std::erase_if(counts, [](const auto& kind) { return kind.second == 0; });
    return counts;
}

}
