#pragma once

#include "hostactions/event_count.h"
#include "hostactions/host_list.h"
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

// Lists that scripts go through item by item, kept until the next event.
//     static auto& kept = *new KeptLists<Key>;
//     return kept.get(key, [&] { return readFromEditor(key); });
template <class Key> class KeptLists : KeptListsBase
{
public:
    template <class Read> const CLxHostList& get(const Key& key, Read read)
    {
        Lists* lists = m_lists.get();
        if (!lists)
            lists = &m_lists.keep({});
        const auto kept = lists->find(key);
        return kept != lists->end() ? kept->second : lists->emplace(key, read()).first->second;
    }

    void forget(const Key& key)
    {
        if (Lists* const lists = m_lists.get())
            lists->erase(key);
    }
    void keepThroughEvent(uint32_t changesBefore) { m_lists.keepThroughEvent(changesBefore); }

private:
    using Lists = std::map<Key, CLxHostList>;

    void release() override { m_lists.reset(); }

    UntilNextEvent<Lists> m_lists;
};
