#pragma once

#include "standins/engine/live_object.h"

namespace VxCore {

// An object whose elements scripts reach by index.
class STANDIN_API LiveCollection : public LiveObject
{
public:
    // Under which a collection gives itself.
    static constexpr uint32_t kCollectionID = ' col';

    explicit LiveCollection(const char* className, uint32_t length = 0, bool takesNewProperties = false);
    ~LiveCollection() override;

    void* getAs(uint32_t number) const override;
    using LiveObject::getAs;
    virtual int getLength(uint32_t& length, Error* error);
    virtual int putLength(uint32_t length, Error* error);
    virtual int getByIndex(uint32_t index, Variant& value, Error* error);
    virtual int putByIndex(uint32_t index, const Variant& value, Error* error);
    virtual int deleteByIndex(uint32_t index, Error* error);

private:
    uint32_t m_length;
};

// A collection that holds its elements itself, behaves like a script array, and has its length under the
// given id.
class STANDIN_API LiveArray : public LiveCollection
{
public:
    LiveArray(const char* className, uint32_t lengthID);
    ~LiveArray() override;

    Array& items() { return m_items; }
    const Array& items() const { return m_items; }

    int getIDForName(const String& name, uint32_t& id, uint32_t& kind, uint32_t flags) override;
    int getNameForID(uint32_t id, String& name, uint32_t flags) const override;
    uint32_t getType(uint32_t id) const override;
    using LiveObject::get;
    int get(uint32_t id, Variant& value, Error* error) override;
    using LiveObject::put;
    int put(uint32_t id, const Variant& value, Error* error) override;
    void toString(String& text) override;
    int getLength(uint32_t& length, Error* error) override;
    int putLength(uint32_t length, Error* error) override;
    int getByIndex(uint32_t index, Variant& value, Error* error) override;
    int putByIndex(uint32_t index, const Variant& value, Error* error) override;
    int deleteByIndex(uint32_t index, Error* error) override;

private:
    Array m_items;
    uint32_t m_lengthID;
};

}
