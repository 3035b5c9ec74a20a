#pragma once

#include "exposure/proxy_base.h"
#include "hostactions/action_utils.h"
#include <concepts>
#include <map>
#include <vector>

// A class's script objects for parts of documents. Those of a closed one cannot be looked up any more.
class InstanceRegistryBase
{
public:
    static void forgetAllOf(uint32_t documentID)
    {
        for (InstanceRegistryBase* parts : all())
            parts->forgetPartsOf(documentID);
    }

protected:
    InstanceRegistryBase() { all().push_back(this); }
    ~InstanceRegistryBase() = default;
    virtual void forgetPartsOf(uint32_t documentID) = 0;

private:
    static std::vector<InstanceRegistryBase*>& all()
    {
        static auto& all = *new std::vector<InstanceRegistryBase*>;
        return all;
    }
};

// The live proxies of one class, one for each object of the editor, so that scripts can compare them with
// "==". The registry holds no references: a proxy leaves it when it is destroyed, or earlier, when its object
// has been removed. TElementProxy does both.
template <class Proxy> class InstanceRegistry : private InstanceRegistryBase
{
public:
    using Key = typename Proxy::Key;

    // Proxies may outlive every other static object.
    static InstanceRegistry& instance()
    {
        static auto* registry = new InstanceRegistry;
        return *registry;
    }

    LiveRef<Proxy> getOrCreate(const Key& key)
    {
        if (auto found = m_proxies.find(key); found != m_proxies.end())
            return found->second;
        LiveRef<Proxy> proxy = newProxy<Proxy>(key);
        m_proxies.insert_or_assign(key, proxy.get());
        return proxy;
    }

    // The object has got another key, such as a background that became a layer.
    void rekey(const Key& from, const Key& to, Proxy* proxy)
    {
        forget(from, proxy);
        m_proxies.insert_or_assign(to, proxy);
    }

    bool has(const Key& key, const VxCore::LiveObject* proxy) const
    {
        auto found = m_proxies.find(key);
        return found != m_proxies.end() && found->second == proxy;
    }

    // Leaves the entry alone when it belongs to a newer proxy.
    void forget(const Key& key, const VxCore::LiveObject* proxy)
    {
        auto found = m_proxies.find(key);
        if (found != m_proxies.end() && found->second == proxy)
            m_proxies.erase(found);
    }

private:
    InstanceRegistry() = default;

    void forgetPartsOf(uint32_t documentID) override
    {
        if constexpr (std::derived_from<Proxy, CLxDocumentObjectBase>)
            std::erase_if(m_proxies,
                [documentID](const auto& entry) { return entry.second->getDocumentID() == documentID; });
    }

    std::map<Key, Proxy*> m_proxies;
};
