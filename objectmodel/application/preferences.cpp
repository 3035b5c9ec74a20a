/*
 * Moves single preference values between scripts and the editor. Reading fetches the whole group
 * that the row names and picks one value out of it; writing puts one value into a fresh descriptor
 * and plays a set event for that group. The table row decides the conversion in both directions.
 * The typed accessors at the end use the same property path, so C++ callers get the conversions
 * and checks that scripts get.
 */
#include "objectmodel/application/preferences.h"

#include "exposure/arguments.h"
#include "hostactions/set_event.h"
#include "objectmodel/application/preference_table.h"

using namespace Plexa;
using VxCore::Variant;

CLxPreferences::CLxPreferences(Key key)
    : TElementProxy(kClass, key)
{
}

void CLxPreferences::addTarget(CLxHostReference& reference) const
{
    reference.putTarget('capp');
}

// One setting.

CLxHostDescriptor readPreferenceGroup(const CLxPreferences& preferences, const Preference& preference)
{
    CLxHostDescriptor values;
    CLxActionUtils().getObject(preferences, toTypeID(preference.group->key), values);
    return values;
}

void writePreferenceGroup(
    const CLxPreferences& preferences, const Preference& preference, const CLxHostDescriptor& values)
{
    playSetEvent(referenceTo(preferences, toTypeID(preference.group->key)),
        toTypeID(preference.group->writtenClass), values);
}

void getPreference(const Preference& preference, const CLxHostDescriptor& values, Variant& value)
{
    const MemberDescription& member = preference.description;
    const HostID key = toTypeID(member.hostKey);
    const HostID type = toTypeID(preference.type);
    switch (member.valueType) {
    case 'bool':
        value = values.getBoolean(key);
        return;
    case 'long':
        if (!type) {
            value = values.getInteger(key);
            return;
        }
        // The script gets a bare number without its unit, so a value in any unit but the row's is
        // refused.
        if (values.getUnitDouble(key).unit != type)
            throwError(Fault::Internal);
        value = VxCore::toInt32(values.getUnitDouble(key).value);
        return;
    case 'doub':
        value = values.getUnitDouble(key).value;
        return;
    case 'enum':
        setEnumValue(member.valueClass,
            fromHostValue(preference.values, values.getEnumeratedOfType(key, type)), value);
        return;
    }
}

void putPreference(const Preference& preference, const Variant& value, CLxHostDescriptor& values)
{
    const MemberDescription& member = preference.description;
    const HostID key = toTypeID(member.hostKey);
    const HostID type = toTypeID(preference.type);
    switch (member.valueType) {
    case 'bool':
        return values.putBoolean(key, BoolArg(value).value());
    case 'long': {
        const int32_t number = IntegerArg(value).value();
        // The range comes from the table: maxRAMuse takes 5 to 100, so 101 is rejected before
        // anything is put. With a type the number goes out as a unit value, otherwise as a plain
        // integer.
        requireRangeOf(member, number);
        return type ? values.putUnitDouble(key, type, number) : values.putInteger(key, number);
    }
    case 'doub':
        return values.putUnitDouble(key, type, DoubleArg(value).value());
    case 'enum': {
        const HostID hostValue = toHostValue(preference.values, readEnumNumber(value, member.valueClass));
        // Zero comes from a row that exists but has no host id, such as ResampleMethod.AUTOMATIC.
        // A value without a row has already thrown in toHostValue.
        if (!hostValue)
            throwError(Fault::IllegalArgument, "The preference cannot have this value");
        return values.putEnumerated(key, type, hostValue);
    }
    }
}

void readPreference(const CLxPreferences& preferences, const Preference& preference, Variant& value)
{
    getPreference(preference, readPreferenceGroup(preferences, preference), value);
}

void writePreference(const CLxPreferences& preferences, const Preference& preference, const Variant& value)
{
    CLxHostDescriptor values;
    // Comes before the event, so a value that fails conversion leaves the editor's setting as it
    // was.
    putPreference(preference, value, values);
    writePreferenceGroup(preferences, preference, values);
}

// For C++ callers.

SaveBehavior CLxPreferences::getAppendExtension()
{
    Variant value;
    // The property is found by its id, so 'Pr13' has to stay the id of the appendExtension row.
    getProperty('Pr13', value);
    return EnumArg<SaveBehavior>(value).value();
}

void CLxPreferences::setAppendExtension(SaveBehavior behavior)
{
    Variant value;
    setEnumValue(behavior, value);
    putProperty('Pr13', value);
}

bool CLxPreferences::getLowerCaseExtension()
{
    Variant value;
    getProperty('pSLc', value);
    return value.toBoolean();
}

void CLxPreferences::setLowerCaseExtension(bool isLowerCase)
{
    putProperty('pSLc', isLowerCase);
}
