#pragma once

#include "exposure/class_description.h"
#include "hostactions/action_utils.h"
#include "standins/engine/variant.h"

HostID toTypeID(const Plexa::HostKey& key);

// Reads a member whose row names the editor's key for it, by its value type: 'bool', 'long', 'doub', 'utxt'
// or 'alis'. False for a row without a key and for types that need more than their row says.
bool readHostMember(const CLxActionUtils& reader, const CLxTargetGenerator& target,
    const Plexa::MemberDescription& member, VxCore::Variant& value);
