/*
 * Supplies the defaults of option objects, copies such objects and writes their options into a
 * descriptor for the editor. putOptions walks the keys it is given, fetches the set or default
 * value of each option, and leaves the conversion to putValue, which goes by the row's own
 * function or else by the option's value type.
 */
#include "objectmodel/binding/option_object.h"

#include "hostactions/host_descriptor.h"
#include "hostactions/units.h"
#include "objectmodel/binding/class_factory.h"

using namespace Plexa;
using VxCore::Variant;

Variant OptionDefault::get(const MemberDescription& option) const
{
    Variant value;
    // Numbers are held as double, also for enumerations, whose number is cast back to int32_t
    // before it becomes an enumeration value.
    if (const bool* truth = std::get_if<bool>(&m_value))
        value = *truth;
    else if (const auto* text = std::get_if<const char*>(&m_value))
        value = *text;
    else if (const auto* make = std::get_if<Maker>(&m_value))
        value = (*make)(option);
    else if (option.valueType == 'enum')
        setEnumValue(option.valueClass, static_cast<int32_t>(std::get<double>(m_value)), value);
    else
        value = std::get<double>(m_value);
    return value;
}

LiveRef<VxCore::LiveObject> newObject(const MemberDescription& option)
{
    return createInstance(option.valueClass);
}

LiveRef<VxCore::LiveObject> OptionObject::cloneObject()
{
    const auto copy = getClassDescription()->create();
    if (!copy)
        throwError(Fault::NullPointer);
    // The cast relies on the object's own class description creating an OptionObject again.
    static_cast<OptionObject&>(*copy).copyPropertyCache(*this);
    return copy;
}

namespace {

int32_t readNumber(const Variant& value, const MemberDescription& option)
{
    if (option.valueType == 'bool')
        return BoolArg(value).value();
    if (option.valueType == 'long')
        return IntegerArg(value).value();
    return readEnumNumber(value, option.valueClass);
}

void putValue(
    const OptionKey& row, const MemberDescription& option, const Variant& value, CLxHostDescriptor& values)
{
    const HostID key = toTypeID(row.key);
    const HostID type = toTypeID(row.type);
    if (row.toHostValue) {
        // Without a type the converted number is put as an integer, even when it is zero. With a
        // type, zero means that the editor has no such value, and the key is left out.
        const HostID hostValue = row.toHostValue(readNumber(value, option));
        if (!type)
            values.putInteger(key, static_cast<int32_t>(hostValue));
        else if (hostValue)
            values.putEnumerated(key, type, hostValue);
        return;
    }
    switch (option.valueType) {
    case 'bool':
        return values.putBoolean(key, BoolArg(value).value());
    case 'long':
        if (type)
            return values.putUnitDouble(key, type, IntegerArg(value).value());
        return values.putInteger(key, IntegerArg(value).value());
    case 'doub':
        if (type)
            return values.putUnitDouble(key, type, DoubleArg(value).value());
        return values.putDouble(key, DoubleArg(value).value());
    case 'Ulen': {
        const HostUnitDouble length = toHostUnitDouble(UnitValueArg(value).value());
        return values.putUnitDouble(key, length.unit, length.value);
    }
    case 'utxt':
        return values.putString(key, StringArg(value).value());
    }
    throwError(Fault::Internal);
}

}

void OptionObject::putOptions(std::span<const OptionKey> keys, CLxHostDescriptor& values)
{
    for (const OptionKey& row : keys) {
        const ScriptClass& options = *getClassDescription();
        Variant value;
        // An option that is neither set nor answered by its class is left out of the descriptor.
        // For a set option the read is skipped and value is still empty here, so getProperty has
        // to fetch it below.
        if (!isPropertySet(row.option) && !options.read(*this, row.option, value))
            continue;
        getProperty(row.option, value);
        putValue(row, *options.find(row.option), value, values);
    }
}
