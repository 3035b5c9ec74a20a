#pragma once

#include "objectmodel/layers/layer_collection.h"

// Art layers and layer sets alike.
using CLxLayers = TLayerCollection<LayerFilter::Any>;
