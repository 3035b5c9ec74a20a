#pragma once

#include <cstdint>
#include <vector>

// Channels of the active document by their positions, from 1 on.
using ChannelIndices = std::vector<uint32_t>;

// Those that painting goes to.
ChannelIndices readTargetChannels();
void selectChannels(const ChannelIndices& channels);

// Those that can be seen. Setting takes them in ascending order.
ChannelIndices readVisibleChannels();
void setVisibleChannels(const ChannelIndices& channels);
