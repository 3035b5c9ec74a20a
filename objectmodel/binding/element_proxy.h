#pragma once

#include "exposure/memory_holder.h"
#include "objectmodel/binding/instance_registry.h"

// A script object that stands for one thing in the editor, which its key names.
template <class ElementKey>
class TKeyedProxy : public Plexa::TMemoryHolder<Plexa::TProxyBase<VxCore::LiveObject>>
{
public:
    using Key = ElementKey;

    // The editor has given the thing another identity.
    virtual void rekey(const Key& key) = 0;
    // The thing is gone: look-ups do not find this object any more.
    virtual void detach() = 0;

protected:
    TKeyedProxy(const Plexa::ScriptClass& scriptClass, const Key& key, const char* className = nullptr)
        : TMemoryHolder(scriptClass, className)
        , m_key(key)
    {
    }

    Key m_key;
};

// Sees to it that each thing has one object at a time:
//     class CLxGuide : public TElementProxy<CLxGuide, CLxGuideKey>
// Classes with a base class of their own name that, too.
template <class Element, class ElementKey, class Base = TKeyedProxy<ElementKey>>
class TElementProxy : public Base
{
public:
    // Whether or not the editor has such a thing.
    static LiveRef<Element> getOrCreate(const ElementKey& key) { return registry().getOrCreate(key); }
    ~TElementProxy() override { registry().forget(this->m_key, this); }
    bool canBeFound() const override { return registry().has(this->m_key, this); }

    void rekey(const ElementKey& key) override
    {
        registry().rekey(this->m_key, key, static_cast<Element*>(this));
        this->m_key = key;
    }
    void detach() override
    {
        registry().forget(this->m_key, this);
        this->m_key = {};
    }

protected:
    using Base::Base;

private:
    static InstanceRegistry<Element>& registry() { return InstanceRegistry<Element>::instance(); }
};
