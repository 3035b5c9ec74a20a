#pragma once

#include "standins/host/types.h"
#include <span>
#include <string>
#include <vector>

namespace host {

// One step of a reference: an object of a class, by one of the forms of HostReferenceSuite, or a property.
struct ReferenceItem
{
    HostID form;
    HostID classID;
    // The index, the id, the offset, the property's key or the enumerated value.
    uint32_t value = 0;
    HostID enumType = 0;
    std::u16string name = {};

    static ReferenceItem ofClass(HostID classID);
    static ReferenceItem byIndex(HostID classID, uint32_t index);
    static ReferenceItem byID(HostID classID, uint32_t id);
    static ReferenceItem byName(HostID classID, std::u16string name);
    static ReferenceItem byOffset(HostID classID, int32_t offset);
    static ReferenceItem byEnum(HostID classID, HostID type, HostID value);
    // The current object of the class.
    static ReferenceItem target(HostID classID);
    static ReferenceItem property(HostID key, HostID classID = 'Prpr');

    // These two are named like properties, yet they are things.
    bool isBackgroundLayer() const;
    bool isWorkPath() const;
    bool isProperty() const;

    friend bool operator==(const ReferenceItem&, const ReferenceItem&) = default;
};

// From the thing that is meant outwards: a property, its object, the object's container.
using Reference = std::vector<ReferenceItem>;

// What it is about. Scripts can send an empty reference, which is refused.
const ReferenceItem& firstOf(std::span<const ReferenceItem> reference);

}
