#pragma once

#include "exposure/method_binding.h"

class CLxArtLayer;

// Art layers have many methods, so each subject has its rows in a file of its own, which kClass in
// art_layer.cpp names.
using ArtLayerMethods = std::span<const Plexa::MethodRow<CLxArtLayer>>;

ArtLayerMethods artLayerCommands();
