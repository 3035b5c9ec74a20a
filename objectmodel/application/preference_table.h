#pragma once

#include "exposure/script_class.h"
#include "objectmodel/binding/host_values.h"

class CLxHostDescriptor;
class CLxPreferences;

// What there is to set, as the table of CLxPreferences.

// The editor keeps the settings in groups, and takes a new value in an object of the group's class.
struct PreferenceGroup
{
    Plexa::HostKey key;
    Plexa::HostKey writtenClass;
};

struct Preference;

// One value of the group, as its row says.
void readPreference(const CLxPreferences& preferences, const Preference& preference, VxCore::Variant& value);
void writePreference(
    const CLxPreferences& preferences, const Preference& preference, const VxCore::Variant& value);

// The parts of these two: the group with all its values, and the value in it.
CLxHostDescriptor readPreferenceGroup(const CLxPreferences& preferences, const Preference& preference);
void writePreferenceGroup(
    const CLxPreferences& preferences, const Preference& preference, const CLxHostDescriptor& values);
void getPreference(const Preference& preference, const CLxHostDescriptor& values, VxCore::Variant& value);
void putPreference(const Preference& preference, const VxCore::Variant& value, CLxHostDescriptor& values);

struct Preference
{
    Plexa::MemberDescription description; // with the key in the group
    const PreferenceGroup* group = nullptr;
    Plexa::HostKey type = {}; // the enumeration type of the value, or its unit
    std::span<const HostEnumValue> values = {};
    // A setting that is more than one value of the editor, or another one, has functions of its own.
    decltype(&readPreference) read = readPreference;
    decltype(&writePreference) write = writePreference;

    constexpr bool isAnswered() const { return true; }
};
