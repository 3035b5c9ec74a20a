#include "exposure/host_members.h"

HostID toTypeID(const Plexa::HostKey& key)
{
    return key.stringID ? hostStringIDToTypeID(key.stringID) : key.code;
}

bool readHostMember(const CLxActionUtils& reader, const CLxTargetGenerator& target,
    const Plexa::MemberDescription& member, VxCore::Variant& value)
{
    if (!member.hostKey.isGiven())
        return false;
    const HostID key = toTypeID(member.hostKey);
    switch (member.valueType) {
    case 'bool':
        value = reader.getBoolean(target, key);
        return true;
    case 'long':
        value = reader.getInteger(target, key);
        return true;
    case 'doub':
        value = reader.getUnitDouble(target, key).value;
        return true;
    case 'utxt':
        value = reader.getString(target, key);
        return true;
    case 'alis':
        value = reader.getPath(target, key);
        return true;
    }
    return false;
}
