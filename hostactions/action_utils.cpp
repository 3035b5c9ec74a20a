/*
 * Fetches single properties of editor objects and hands them back as plain values. A getter calls
 * read, which has referenceTo name the property and its object, gets the editor's answer through
 * getObjectDescriptor, and then takes the value from that answer under the same key. A refusal by
 * the editor is thrown in getHostObject, before a value is looked up.
 */
#include "hostactions/action_utils.h"

#include "hostactions/events.h"

CLxHostReference referenceTo(const CLxTargetGenerator& target)
{
    CLxHostReference reference;
    target.addTarget(reference);
    return reference;
}

CLxHostReference referenceTo(const CLxTargetGenerator& target, TypeID property)
{
    CLxHostReference reference;
    // The property must go in before the object adds itself and its containers, as the reference
    // runs from the inside outwards.
    reference.putPropertyKey(property);
    target.addTarget(reference);
    return reference;
}

void CLxActionUtils::getObjectDescriptor(
    const CLxTargetGenerator& target, TypeID key, CLxHostDescriptor& result) const
{
    getHostObject(referenceTo(target, key), result);
}

CLxHostDescriptor CLxActionUtils::read(const CLxTargetGenerator& target, TypeID key) const
{
    CLxHostDescriptor answer;
    // This call is virtual, so a derived class that overrides getObjectDescriptor changes where
    // all the typed getters take their answer from.
    getObjectDescriptor(target, key, answer);
    return answer;
}

bool CLxActionUtils::getBoolean(const CLxTargetGenerator& target, TypeID key) const
{
    return read(target, key).getBoolean(key);
}

int32_t CLxActionUtils::getInteger(const CLxTargetGenerator& target, TypeID key) const
{
    return read(target, key).getInteger(key);
}

HostUnitDouble CLxActionUtils::getUnitDouble(const CLxTargetGenerator& target, TypeID key) const
{
    return read(target, key).getUnitDouble(key);
}

VxCore::String CLxActionUtils::getString(const CLxTargetGenerator& target, TypeID key) const
{
    return read(target, key).getString(key);
}

HostID CLxActionUtils::getEnumerated(const CLxTargetGenerator& target, TypeID key, TypeID type) const
{
    return read(target, key).getEnumeratedOfType(key, type);
}

VxCore::FileSpec CLxActionUtils::getPath(const CLxTargetGenerator& target, TypeID key) const
{
    VxCore::FileSpec file;
    read(target, key).getPath(key, file);
    return file;
}

CLxHostList CLxActionUtils::getList(const CLxTargetGenerator& target, TypeID key) const
{
    CLxHostList list;
    read(target, key).getList(key, list);
    return list;
}

HostID CLxActionUtils::getObject(
    const CLxTargetGenerator& target, TypeID key, CLxHostDescriptor& object) const
{
    return read(target, key).getObject(key, object);
}
