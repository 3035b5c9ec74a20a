#pragma once

#include "objectmodel/binding/host_values.h"

// What there is to set, as a table for CLxPreferences.

// The editor keeps the settings in groups, and takes a new value in an object of the group's class.
struct PreferenceGroup
{
    Plexa::HostKey key;
    Plexa::HostKey writtenClass;
};

struct Preference
{
    Plexa::MemberDescription description; // with the key in the group
    // Without a group, scripts may write the setting, but it means nothing any more.
    const PreferenceGroup* group = nullptr;
    Plexa::HostKey type = {}; // the enumeration type of the value, or its unit
    std::span<const HostEnumValue> values = {};
};

extern const Plexa::ClassDescription kPreferencesClass;

// Null for a member that is no setting.
const Preference* findPreference(FourCharID id);
