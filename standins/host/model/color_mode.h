#pragma once

#include "standins/host/types.h"
#include <algorithm>
#include <string_view>
#include <vector>

namespace host {

// What follows the color mode of a document.
struct ColorMode
{
    // As documents answer it.
    HostID id;
    // A document of many channels keeps those that it has.
    std::vector<const char16_t*> channels;
    // For colors without a profile of their own.
    const char16_t* workingProfile;
    int32_t leastBits;
    int32_t mostBits;
    bool hasLayers = true;

    // As near to the wanted depth as the mode comes.
    int32_t depth(int32_t wanted) const { return std::clamp(wanted, leastBits, mostBits); }
};

// Refuses one that no document can have.
const ColorMode& colorMode(HostID id);

// The mode that a profile is for, by what people call it. Null when the name does not tell.
const ColorMode* modeOfProfile(std::u16string_view name);

}
