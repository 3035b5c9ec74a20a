#pragma once

#include "standins/host/types.h"
#include <vector>

class CLxHostDescriptor;

// The background layer of every document has this id, and no other layer has.
inline constexpr uint32_t kBackgroundLayerID = 1;

// Tells what may have happened to the layers of the open documents, whoever did it, so that what has been
// read about them can be kept as long as it is right.
struct LayerChanges
{
    // Goes up when layers may have been made, deleted or moved.
    uint32_t order = 0;
    // The ids of those that have got another name since then, in one document or another.
    std::vector<uint32_t> renamed;

    void addEvent(HostID event, const CLxHostDescriptor& arguments) noexcept;
    void addUnknown()
    {
        ++order;
        renamed.clear();
    }
};

// Whatever the plug-in plays counts by itself.
LayerChanges& layerChanges();

// Events that others play count too, from now on until the plug-in is unloaded.
void countLayerChangesOfOthers();
