#pragma once

#include "exposure/live_ref.h"
#include "objectmodel/layers/layer_tree.h"

class CLxLayer;
class CLxLayerSet;

namespace VxCore {
class LiveObject;
}

// The layers of the editor as script objects. Positions count from 0 at the top.

uint32_t countHostLayers(const CLxLayerCollectionInfo& container, LayerFilter filter);
// Error 1302 when there is none.
LiveRef<CLxLayer> getHostLayerAt(
    const CLxLayerCollectionInfo& container, LayerFilter filter, uint32_t position);
LiveRef<CLxLayer> getHostLayerByName(
    const CLxLayerCollectionInfo& container, LayerFilter filter, const VxCore::String& name);

// The place among the layers of the same class in the same container.
uint32_t getHostLayerIndex(const CLxLayerKey& key);
// The layer set around the layer; null at the top level.
LiveRef<CLxLayerSet> getHostLayerSetAround(const CLxLayerKey& key);
// The same, or the document.
LiveRef<VxCore::LiveObject> getHostLayerParent(const CLxLayerKey& key);
// At any depth.
bool isHostLayerInside(const CLxLayerKey& key, const CLxLayerKey& layerSet);
