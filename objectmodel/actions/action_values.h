#pragma once

#include "exposure/method_binding.h"
#include "objectmodel/actions/action_descriptor.h"
#include "objectmodel/actions/action_list.h"
#include "objectmodel/actions/action_reference.h"

// How scripts put values into descriptors and lists, and get them out. The getters serve both: the place is a
// key or an index.

namespace Plexa {

template <> struct ParameterValue<TypeID> : ParameterValue<uint32_t>
{
    using ParameterValue<uint32_t>::ParameterValue;
};

// An ActionDescriptor, ActionList or ActionReference, as what it holds.
template <class Object> struct ActionObjectValue
{
    ActionObjectValue(const VxCore::BasicArray& arguments, uint32_t index)
        : object(arguments, index)
    {
        if (!object)
            throwError(Fault::IllegalArgument, "Object expected");
    }
    const auto& get() const { return object->makeHostValue(); }

    ObjectArg<Object> object;
};

template <> struct ParameterValue<CLxHostDescriptor> : ActionObjectValue<CLxActionDescriptor>
{
    using ActionObjectValue::ActionObjectValue;
};
template <> struct ParameterValue<HostValue<CLxHostDescriptorHandle>> : ActionObjectValue<CLxActionDescriptor>
{
    using ActionObjectValue::ActionObjectValue;
};
template <> struct ParameterValue<HostValue<CLxHostListHandle>> : ActionObjectValue<CLxActionList>
{
    using ActionObjectValue::ActionObjectValue;
};
template <> struct ParameterValue<HostValue<CLxHostReferenceHandle>> : ActionObjectValue<CLxActionReference>
{
    using ActionObjectValue::ActionObjectValue;
};

// Binary data: one character for each byte.
template <> struct ParameterValue<std::string_view>
{
    ParameterValue(const VxCore::BasicArray& arguments, uint32_t index)
        : bytes(VxCore::Encoder::toBinary(StringArg(arguments, index).value()))
    {
    }
    std::string_view get() const { return bytes; }

    std::string bytes;
};

}

DescValueType toDescValueType(HostID hostType);

template <class Values> bool getBoolean(const Values& values, uint32_t place)
{
    return values.getBoolean(place);
}

template <class Values> VxCore::String getString(const Values& values, uint32_t place)
{
    return values.getString(place);
}

template <class Values> VxCore::String getData(const Values& values, uint32_t place)
{
    VxCore::String data;
    values.getData(place, data);
    return data;
}

template <class Values> VxCore::FileSpec getPath(const Values& values, uint32_t place)
{
    VxCore::FileSpec file;
    values.getPath(place, file);
    return file;
}

template <class Values> DescValueType getType(const Values& values, uint32_t place)
{
    return toDescValueType(values.getType(place));
}

template <class Values> HostID getEnumerationType(const Values& values, uint32_t place)
{
    return values.getEnumerated(place).type;
}

template <class Values> HostID getEnumerationValue(const Values& values, uint32_t place)
{
    return values.getEnumerated(place).value;
}

template <class Values> HostID getUnitDoubleType(const Values& values, uint32_t place)
{
    return values.getUnitDouble(place).unit;
}

template <class Values> double getUnitDoubleValue(const Values& values, uint32_t place)
{
    return values.getUnitDouble(place).value;
}

template <class Values> HostID getObjectType(const Values& values, uint32_t place)
{
    CLxHostDescriptor ignored;
    return values.getObject(place, ignored);
}

template <class Values> LiveRef<CLxActionDescriptor> getObjectValue(const Values& values, uint32_t place)
{
    auto object = newProxy<CLxActionDescriptor>();
    values.getObject(place, object->getHostDescriptor());
    return object;
}

template <class Values> LiveRef<CLxActionList> getList(const Values& values, uint32_t place)
{
    auto list = newProxy<CLxActionList>();
    values.getList(place, list->getHostList());
    return list;
}

template <class Values> LiveRef<CLxActionReference> getReference(const Values& values, uint32_t place)
{
    auto reference = newProxy<CLxActionReference>();
    values.getReference(place, reference->getHostReference());
    return reference;
}
