#pragma once

#include "exposure/class_description.h"
#include "standins/engine/array.h"

// Answers questions about names, ids and kinds from the descriptions. Nothing here throws except where it is
// said; what is absent is null or false.
namespace Plexa {

const MemberDescription* findMemberByID(const ClassDescription& description, FourCharID id);
const MemberDescription* findMemberByName(
    const ClassDescription& description, const VxCore::String& name, uint32_t mode);

// Appends the ids that a listing with these flags shows.
void listMemberIDs(const ClassDescription& description, VxCore::SimpleArray<uint32_t>& ids, uint32_t flags);
bool isListedInMode(const MemberDescription& member, uint32_t flags);
bool isPresentInMode(const MemberDescription& member, uint32_t mode);

// The engine's number for the kind; it has none for write-only members, which is error 1200.
uint32_t engineMemberKind(const MemberDescription& member);

VxCore::String getJavaScriptTerminologyName(const MemberDescription& member);
VxCore::String getComName(const MemberDescription& member);
// What scripts call the type of a value; empty for nothing.
VxCore::String getTypeName(FourCharID type, FourCharID valueClass, bool isList);
// Type, parameters and help text in the engine's notation: "boolean,Merge:boolean/tif true all layers are
// copied".
VxCore::String getSignature(const MemberDescription& member);

// Whether a name is meant by one of three names. Only JavaScript distinguishes case.
bool matchesName(const VxCore::String& name, const char* javaScriptName, const char* terminologyName,
    const char* comName, uint32_t mode);

bool findParameterIndex(const MemberDescription& member, const VxCore::String& name, uint32_t& index);

const EnumTypeDescription* findEnumType(FourCharID typeID);
const EnumValueDescription* findEnumValueByID(const EnumTypeDescription& type, FourCharID valueID);
const EnumValueDescription* findValueRecordByNumber(const EnumTypeDescription& type, int32_t number);
// Only the first value with the name counts, and only when the mode lists it.
const EnumValueDescription* findEnumValueByName(
    const EnumTypeDescription& type, const VxCore::String& name, uint32_t mode);
bool isEnumTypeVisible(const EnumTypeDescription& type, uint32_t modes);
bool isEnumValueVisible(const EnumValueDescription& value, uint32_t modes);

}
