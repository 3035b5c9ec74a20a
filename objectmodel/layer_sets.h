#pragma once

#include "objectmodel/layer_collection.h"

// Only the layer sets.
using CLxLayerSets = TLayerCollection<LayerFilter::LayerSets>;
