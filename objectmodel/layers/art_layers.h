#pragma once

#include "objectmodel/layers/layer_collection.h"

// Only the art layers.
using CLxArtLayers = TLayerCollection<LayerFilter::ArtLayers>;
