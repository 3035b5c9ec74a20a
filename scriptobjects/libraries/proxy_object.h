#pragma once

#include "exposure/component_table.h"
#include <unordered_map>

namespace VxObjects {

// A script object whose properties can have methods of its own behind them: one that gives the value, and one
// that takes it.
class ProxyObject : public Plexa::TableObject<ProxyObject>
{
public:
    ProxyObject();

    int clone(LiveObject*& copy) override;
    using TableObject::get;
    using TableObject::put;
    int get(uint32_t id, VxCore::Variant& value, VxCore::Error* error) override;
    int put(uint32_t id, const VxCore::Variant& value, VxCore::Error* error) override;

private:
    struct Members;
    // The method's name for each property.
    using Methods = std::unordered_map<uint32_t, VxCore::String>;

    bool define(Methods& methods, const VxCore::BasicArray& arguments);
    template <class Default>
    int invokeFor(Methods& methods, uint32_t id, const VxCore::BasicArray& arguments, VxCore::Variant& result,
        VxCore::Error* error, Default byDefault);

    Methods m_getters;
    Methods m_setters;
};

}
