#pragma once

#include "objectmodel/layers/layer_tree.h"

class CLxLayer;

// These play 'move' unless the layer is in its place already. Neither the active document nor the current
// layer matters. Error 8178 for the background layer.

void moveLayerToBeginning(const CLxLayerCollectionInfo& container, const CLxLayer& layer);
void moveLayerToEnd(const CLxLayerCollectionInfo& container, const CLxLayer& layer);
// Directly above the other layer.
void moveLayerBefore(const CLxLayer& relative, const CLxLayer& layer);
// Directly below it, in the same container.
void moveLayerAfter(const CLxLayer& relative, const CLxLayer& layer);
