#pragma once

#include "exposure/method_binding.h"
#include "objectmodel/layers/pixel_event.h"

class CLxArtLayer;

// Art layers have many methods, so each subject has its rows in a file of its own, which kClass in
// art_layer.cpp names.
using ArtLayerMethods = std::span<const Plexa::MethodRow<CLxArtLayer>>;

ArtLayerMethods artLayerCommands();
std::span<const PixelEventRow> artLayerFilters();
std::span<const PixelEventRow> artLayerAdjustments();
