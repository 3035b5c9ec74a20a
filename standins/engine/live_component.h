#pragma once

#include "standins/engine/live_base.h"

namespace VxCore {

// Brings members of its own to every object that it is attached to.
class STANDIN_API LiveComponent : public LiveBase
{
public:
    ~LiveComponent() override;

    virtual void reset();
    virtual int getIDForName(const String& name, uint32_t& id, uint32_t& kind, uint32_t flags);
    virtual int getNameForID(uint32_t id, String& name, uint32_t flags) const;
    virtual uint32_t getType(uint32_t id) const;
    virtual bool hasOperators() const;
    virtual int enumerate(SimpleArray<uint32_t>& ids, uint32_t flags);
    virtual int getServiceInfo(uint32_t id, String& signature) const;
    virtual int get(LiveObject& object, uint32_t id, Variant& value, Error* error);
    virtual int put(LiveObject& object, uint32_t id, const Variant& value, Error* error);
    virtual int call(
        LiveObject& object, uint32_t id, const BasicArray& arguments, Variant& result, Error* error);
    virtual bool isGeneric() const;
    virtual bool isIndexable() const;
    virtual int getLength(LiveObject& object, uint32_t& length, Error* error);
    virtual int putLength(LiveObject& object, uint32_t length, Error* error);
    virtual int getByIndex(LiveObject& object, uint32_t index, Variant& value, Error* error);
    virtual int putByIndex(LiveObject& object, uint32_t index, const Variant& value, Error* error);
    virtual int deleteByIndex(LiveObject& object, uint32_t index, Error* error);
};

}
