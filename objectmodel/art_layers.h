#pragma once

#include "objectmodel/layer_collection.h"

// Only the art layers.
using CLxArtLayers = TLayerCollection<LayerFilter::ArtLayers>;
