#include "objectmodel/application/preferences.h"

#include "exposure/arguments.h"
#include "hostactions/set_event.h"
#include "objectmodel/application/application.h"
#include "objectmodel/application/preference_table.h"

using namespace Plexa;
using VxCore::FileSpec;
using VxCore::Variant;

namespace {

CLxHostDescriptor readGroup(const CLxPreferences& preferences, const Preference& preference)
{
    CLxHostDescriptor values;
    CLxActionUtils().getObject(preferences, toTypeID(preference.group->key), values);
    return values;
}

void writeGroup(
    const CLxPreferences& preferences, const Preference& preference, const CLxHostDescriptor& values)
{
    playSetEvent(referenceTo(preferences, toTypeID(preference.group->key)),
        toTypeID(preference.group->writtenClass), values);
}

void getValue(const Preference& preference, const CLxHostDescriptor& values, Variant& value)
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
        if (values.getUnitDouble(key).unit != type)
            throwError(1200);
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

void putValue(const Preference& preference, const Variant& value, CLxHostDescriptor& values)
{
    const MemberDescription& member = preference.description;
    const HostID key = toTypeID(member.hostKey);
    const HostID type = toTypeID(preference.type);
    switch (member.valueType) {
    case 'bool':
        return values.putBoolean(key, BoolArg(value).value());
    case 'long': {
        const int32_t number = IntegerArg(value).value();
        requireRangeOf(member, number);
        return type ? values.putUnitDouble(key, type, number) : values.putInteger(key, number);
    }
    case 'doub':
        return values.putUnitDouble(key, type, DoubleArg(value).value());
    case 'enum': {
        const HostID hostValue = toHostValue(preference.values, readEnumNumber(value, member.valueClass));
        if (!hostValue)
            throwError(1220);
        return values.putEnumerated(key, type, hostValue);
    }
    }
}

// Settings that are more than one value of the editor, or another one.

void getColorPicker(const CLxPreferences& preferences, const Preference& preference, Variant& value)
{
    CLxHostDescriptor picker;
    readGroup(preferences, preference).getObject('Clrr', picker);
    getValue(preference, picker, value);
}

void setColorPicker(const CLxPreferences& preferences, const Preference& preference, const Variant& value)
{
    CLxHostDescriptor picker;
    putValue(preference, value, picker);
    CLxHostDescriptor general;
    general.putObject('Clrr', 'Clrk', picker);
    writeGroup(preferences, preference, general);
}

PointType getPointSize(const CLxPreferences& preferences, const Preference& preference)
{
    return readGroup(preferences, preference).getBoolean('ExcP') ? PointType::TRADITIONAL
                                                                 : PointType::POSTSCRIPT;
}

void setPointSize(const CLxPreferences& preferences, const Preference& preference, PointType type)
{
    CLxHostDescriptor units;
    units.putBoolean('ExcP', type == PointType::TRADITIONAL);
    writeGroup(preferences, preference, units);
}

void getFontPreviewSize(const CLxPreferences& preferences, const Preference& preference, Variant& value)
{
    const CLxHostDescriptor type = readGroup(preferences, preference);
    if (type.getBoolean("showFontPreviews"))
        getValue(preference, type, value);
    else
        setEnumValue(FontPreviewType::NONE, value);
}

void setFontPreviewSize(const CLxPreferences& preferences, const Preference& preference, const Variant& value)
{
    const bool isShown = EnumArg<FontPreviewType>(value).value() != FontPreviewType::NONE;
    CLxHostDescriptor visibility;
    visibility.putBoolean("showFontPreviews", isShown);
    writeGroup(preferences, preference, visibility);
    if (!isShown)
        return;
    CLxHostDescriptor size;
    putValue(preference, value, size);
    writeGroup(preferences, preference, size);
}

FileSpec getLogFile(const CLxPreferences& preferences, const Preference& preference)
{
    try {
        FileSpec file;
        readGroup(preferences, preference).getPath('File', file);
        return file;
    } catch (const VxCore::Error&) {
        throwPluginError(8503);
    }
}

// There has to be a log that goes to a file.
void setLogFile(const CLxPreferences& preferences, const Preference& preference, const FileSpec& file)
{
    const CLxHostDescriptor current = readGroup(preferences, preference);
    const TypeID targetType = "saveHistoryToType";
    const TypeID target = current.getEnumeratedOfType("saveHistoryTo", targetType);
    if (!current.getBoolean("historyLog") || (target != TypeID("textFile") && target != TypeID("both")))
        throwError(1200);

    CLxHostDescriptor general;
    general.putBoolean("historyLog", true);
    general.putBoolean('Log ', true);
    general.putEnumerated("saveHistoryTo", targetType, target);
    general.putPath('File', file);
    writeGroup(preferences, preference, general);
}

CLxPreferences* thePreferences = nullptr;

}

CLxPreferences::CLxPreferences()
    : TProxyBase(kPreferencesClass)
{
    thePreferences = this;
}

CLxPreferences::~CLxPreferences()
{
    thePreferences = nullptr;
}

LiveRef<CLxPreferences> CLxPreferences::get()
{
    return thePreferences ? LiveRef<CLxPreferences>(thePreferences)
                          : LiveRef<CLxPreferences>::adopt(new CLxPreferences);
}

void CLxPreferences::addTarget(CLxHostReference& reference) const
{
    reference.putTarget('capp');
}

bool CLxPreferences::getProperty(FourCharID id, Variant& value)
{
    const Preference* preference = findPreference(id);
    switch (id) {
    case 'ctnr':
        value = CLxApplication::get();
        return true;
    case 'Pr08':
    case 'Pr17':
    case 'Pr18':
    case 'Pr23':
        value = true;
        return true;
    case 'Pr38':
    case 'Pr42':
        value = false;
        return true;
    case 'Pr35':
        value = FileSpec();
        return true;
    case 'CPkr':
        getColorPicker(*this, *preference, value);
        return true;
    case 'Pr29':
        setEnumValue(getPointSize(*this, *preference), value);
        return true;
    case 'FP04':
        getFontPreviewSize(*this, *preference, value);
        return true;
    case 'Pr48':
        value = getLogFile(*this, *preference);
        return true;
    }
    if (preference)
        getValue(*preference, readGroup(*this, *preference), value);
    return preference;
}

bool CLxPreferences::putProperty(FourCharID id, const Variant& value)
{
    const Preference* preference = findPreference(id);
    if (!preference)
        return false;
    switch (id) {
    case 'CPkr':
        setColorPicker(*this, *preference, value);
        return true;
    case 'Pr29':
        setPointSize(*this, *preference, EnumArg<PointType>(value).value());
        return true;
    case 'FP04':
        setFontPreviewSize(*this, *preference, value);
        return true;
    case 'Pr48':
        setLogFile(*this, *preference, FileSpecArg(value).value());
        return true;
    case 'Pr35':
        FileSpecArg { value };
        return true;
    case 'WnTb': // The editor decides about this itself.
        BoolArg { value };
        return true;
    }
    if (!preference->group) {
        BoolArg { value };
        return true;
    }
    CLxHostDescriptor values;
    putValue(*preference, value, values);
    writeGroup(*this, *preference, values);
    return true;
}

// For C++ callers.

SaveBehavior CLxPreferences::getAppendExtension()
{
    Variant value;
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
