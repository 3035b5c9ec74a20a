#pragma once

#include "objectmodel/binding/method_binding.h"

class CLxArtLayer;

// Art layers have many methods, so each subject has its rows in a file of its own, and its line in
// art_layer.cpp.
using ArtLayerMethods = std::span<const Plexa::MethodRow<CLxArtLayer>>;

ArtLayerMethods artLayerCommands();
