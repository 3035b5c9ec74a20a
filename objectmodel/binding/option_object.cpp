#include "objectmodel/binding/option_object.h"

#include "exposure/arguments.h"
#include "hostactions/errors.h"
#include "hostactions/host_descriptor.h"

using namespace Plexa;
using VxCore::Variant;

Variant OptionDefault::get(const MemberDescription& option) const
{
    Variant value;
    if (const bool* truth = std::get_if<bool>(&m_value))
        value = *truth;
    else if (const auto* text = std::get_if<const char*>(&m_value))
        value = *text;
    else if (option.valueType == 'enum')
        setEnumValue(option.valueClass, static_cast<int32_t>(std::get<double>(m_value)), value);
    else
        value = std::get<double>(m_value);
    return value;
}

LiveRef<VxCore::LiveObject> OptionObject::cloneObject()
{
    const auto copy = getClassDescription()->create();
    if (!copy)
        throwError(1208);
    static_cast<OptionObject&>(*copy).copyPropertyCache(*this);
    return copy;
}

namespace {

void putValue(
    const OptionKey& row, const MemberDescription& option, const Variant& value, CLxHostDescriptor& values)
{
    const HostID key = toTypeID(row.key);
    const HostID type = toTypeID(row.type);
    if (row.toHostValue) {
        const int32_t number =
            option.valueType == 'bool' ? BoolArg(value).value() : readEnumNumber(value, option.valueClass);
        if (const HostID hostValue = row.toHostValue(number))
            values.putEnumerated(key, type, hostValue);
        return;
    }
    switch (option.valueType) {
    case 'bool':
        return values.putBoolean(key, BoolArg(value).value());
    case 'long':
        return values.putInteger(key, IntegerArg(value).value());
    case 'doub':
        if (type)
            return values.putUnitDouble(key, type, DoubleArg(value).value());
        return values.putDouble(key, DoubleArg(value).value());
    case 'utxt':
        return values.putString(key, StringArg(value).value());
    }
    throwError(1200);
}

}

void OptionObject::putOptions(std::span<const OptionKey> keys, CLxHostDescriptor& values)
{
    for (const OptionKey& row : keys) {
        const ScriptClass& options = *getClassDescription();
        Variant value;
        if (!isPropertySet(row.option) && !options.read(*this, row.option, value))
            continue;
        getProperty(row.option, value);
        putValue(row, *options.find(row.option), value, values);
    }
}
