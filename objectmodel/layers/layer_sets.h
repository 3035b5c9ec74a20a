#pragma once

#include "objectmodel/layers/layer_collection.h"

// Only the layer sets.
using CLxLayerSets = TLayerCollection<LayerFilter::LayerSets>;
