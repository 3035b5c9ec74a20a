#pragma once

#include "hostactions/host_list.h"
#include "hostactions/layer_changes.h"
#include <map>

// Whatever holds lists of the editor lets go of them before the plug-in is unloaded.
class KeptListsBase
{
public:
    static void releaseAll();

protected:
    KeptListsBase();
    virtual ~KeptListsBase() = default;
    virtual void release() = 0;
};

// Lists that scripts go through item by item. They are kept until an event is played, which may change them.
//     static auto& kept = *new KeptLists<Key>;
//     return kept.get(key, [&] { return readFromEditor(key); });
template <class Key> class KeptLists : KeptListsBase
{
public:
    template <class Read> const CLxHostList& get(const Key& key, Read read)
    {
        if (m_events != layerChanges().events)
            release();
        m_events = layerChanges().events;
        const auto kept = m_lists.find(key);
        return kept != m_lists.end() ? kept->second : m_lists.emplace(key, read()).first->second;
    }

private:
    void release() override { m_lists.clear(); }

    std::map<Key, CLxHostList> m_lists;
    uint32_t m_events = 0;
};
