#pragma once

#include "exposure/component_table.h"
#include "standins/engine/live_collection.h"
#include "toolkit/engine_types.h"
#include "toolkit/layout/units.h"

namespace Vantix {

using Plexa::ComponentTable;

// A script array of a few whole numbers that have names as well. A value that was read from a member of an
// element is stored there again when a script changes it; a changed value has another object id than the one
// it replaces, so that the store sees the difference.
class GeometryValue : public VxCore::LiveArray
{
public:
    struct MemberRow
    {
        VxCore::LivePropertyInfo member;
        Variant (*read)(const GeometryValue& value);
        void (*write)(GeometryValue& value, int number);
    };
    // A class of values: what it is called, and which values of scripts it takes.
    struct Kind
    {
        const char* className;
        uint32_t interfaceID;
        std::size_t length;
        // Objects are read by the first set of names of which they have the first one.
        const char* names[2][4];
        const ComponentTable<MemberRow>& members;
        std::optional<Array> (*readOther)(const Variant& value) = nullptr;
    };

    int item(std::size_t index) const { return items()[index].toInteger(); }
    void setItem(std::size_t index, int number) { items().put(index, number); }

    void* getAs(uint32_t number) const override;
    using LiveArray::getAs;
    bool operator==(const LiveObject& other) const override;
    using LiveArray::get;
    int get(uint32_t id, Variant& value, Error* error) override;
    using LiveArray::put;
    int put(uint32_t id, const Variant& value, Error* error) override;
    int putByIndex(uint32_t index, const Variant& value, Error* error) override;
    int putLength(uint32_t length, Error* error) override;

protected:
    GeometryValue(const Kind& kind, std::initializer_list<int> items);
    // Error 47 for a value of a wrong kind, 19 for one that lacks something.
    GeometryValue(const Kind& kind, const Variant& value);

private:
    void readAgain();

    const Kind& m_kind;
};

// The geometry value that a script value holds; null for anything else.
template <class Value> Value* valueAs(const Variant& value)
{
    LiveObject* object = value.getLiveObject();
    void* found = object ? object->getAs(Value::kKind.interfaceID) : nullptr;
    return static_cast<Value*>(static_cast<GeometryValue*>(found));
}

}
