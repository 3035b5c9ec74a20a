#pragma once

#include "exposure/script_class.h"
#include "standins/engine/live_collection.h"

namespace Plexa {

// What findClassOf asks an object for.
class LiveObjectServices
{
public:
    virtual const ScriptClass* getClassDescription() const = 0;

protected:
    virtual ~LiveObjectServices() = default;
};

// Null for an object whose class is not described by tables, and for none.
const ScriptClass* findClassOf(VxCore::LiveObject* object);

class ProxyBaseCommon : public LiveObjectServices
{
public:
    explicit ProxyBaseCommon(const ScriptClass& scriptClass)
        : m_class(&scriptClass)
    {
    }
    const ScriptClass* getClassDescription() const override { return m_class; }

private:
    const ScriptClass* m_class;
};

// A script object whose class says in tables what its members are and what they do. The base answers the
// engine's questions about names and kinds, checks each access against the member's kind, and turns what is
// thrown into result codes: nothing escapes to the engine. Base is VxCore::LiveObject or
// VxCore::LiveCollection.
template <class Base> class TProxyBase : public Base, public ProxyBaseCommon
{
public:
    // Scripts see the class under its own name, or another one where it is given.
    explicit TProxyBase(const ScriptClass& scriptClass, const char* className = nullptr)
        : Base(className ? className : scriptClass.name)
        , ProxyBaseCommon(scriptClass)
    {
        describe(scriptClass);
    }

    void* getAs(uint32_t number) const override;
    void* getAs(uint32_t number) override;
    int clone(VxCore::LiveObject*& copy) override;
    int getIDForName(const VxCore::String& name, uint32_t& id, uint32_t& kind, uint32_t flags) override;
    int getNameForID(uint32_t id, VxCore::String& name, uint32_t flags) const override;
    int enumerate(VxCore::SimpleArray<uint32_t>& ids, uint32_t flags) override;
    uint32_t getType(uint32_t id) const override;
    int getClassInfo(uint32_t id, VxCore::String& signature) const override;
    using Base::call;
    using Base::get;
    using Base::put;
    int get(uint32_t id, VxCore::Variant& value, VxCore::Error* error) override;
    int put(uint32_t id, const VxCore::Variant& value, VxCore::Error* error) override;
    int call(uint32_t id, const VxCore::BasicArray& arguments, VxCore::Variant& result,
        VxCore::Error* error) override;
    void toString(VxCore::String& text) override;

    // The hooks ask the class's tables; a class overrides them for special cases only. Each answers whether
    // it handled the id; what it leaves goes to the engine's own implementation.
    virtual bool getProperty(FourCharID id, VxCore::Variant& value);
    virtual bool putProperty(FourCharID id, const VxCore::Variant& value);
    virtual bool callMethod(FourCharID id, const VxCore::BasicArray& arguments, VxCore::Variant& result);
    // Whether the object is of the class with that number: the object, or null. Every object is of the class
    // in its description; a class with subclasses answers
    //     number == kClassNumber ? this : TProxyBase::castTo(number)
    virtual void* castTo(ClassNumber number);
    virtual void* getInterface(uint32_t number);
    virtual LiveRef<VxCore::LiveObject> cloneObject();

private:
    void describe(const ScriptClass& scriptClass);
};

extern template class TProxyBase<VxCore::LiveObject>;
extern template class TProxyBase<VxCore::LiveCollection>;

// What every object gives as its "Application" over COM. The Application itself calls this when it is made;
// it is never freed.
void setApplicationObject(VxCore::LiveObject* application);

// A change that a script makes to a value object is written back into the member from which it was read. A
// parent that keeps the value itself is held weakly.
inline void attachAutostore(VxCore::LiveObject& parent, VxCore::LiveObject& child, FourCharID id,
    VxCore::LiveObject::ParentHold hold = VxCore::LiveObject::ParentHold::Strong)
{
    child.setAutostore(&parent, id, hold);
}

}

// The object as a class of the object model, by its class number; null for any other.
template <class T> T* liveCast(VxCore::LiveObject* object)
{
    return object && object->getAs(static_cast<uint32_t>(T::kClassNumber)) ? static_cast<T*>(object)
                                                                           : nullptr;
}
