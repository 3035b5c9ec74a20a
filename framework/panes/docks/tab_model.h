#pragma once

#include "framework/core/values/point.h"

namespace Zalmo {

class CTabRecord;

// Where a panel stands: enclosures, the docks in each from the top down, and the tabs in each of those, all
// counted from 0.
struct TabAddress
{
    uint32_t enclosure = 0;
    uint32_t dock = 0;
    uint32_t tab = 0;

    friend bool operator==(const TabAddress&, const TabAddress&) = default;
};

// Which panels there are, as the program knows them. It is told each change by the records.
class CTabModel
{
public:
    virtual ~CTabModel() = default;

    // With how many docks an enclosure begins.
    virtual uint32_t countDocks(uint32_t enclosure) = 0;
    // The docks ask for their tabs, one after the other, until there is none.
    virtual CTabRecord* getTabRecord(const TabAddress& address) = 0;

    // Whether a panel that is dropped outside all docks gets a window of its own. Only then are the next two
    // called: for the index of a new enclosure, and for the window that shows it.
    virtual bool allowsFloating() { return false; }
    virtual uint32_t newEnclosureIndex() { return 0; }
    virtual void openFloatingEnclosure(uint32_t enclosure, CPoint screenPoint) { }
};

}
