#pragma once

#include "exposure/property_binding.h"

// The tables of all layers, with which those of art layers and of layer sets begin.
std::span<const Plexa::PropertyRow<CLxLayer>> layerProperties();
std::span<const Plexa::MethodRow<CLxLayer>> layerMethods();

// Over COM, art layers and layer sets are layers as well.
inline constexpr Plexa::MemberDescription kAsLayerMember =
    Plexa::property("", 'SCls', Plexa::Kind::ReadOnly, 'obj ', 'cLyr')
        .names(nullptr, "Layer")
        .available(Plexa::kAbsent, Plexa::kUnlisted, Plexa::kAbsent)
        .help("The Layer corresponding to the ArtLayer");
template <class Layer> void readAsLayer(Layer& layer, VxCore::Variant& value)
{
    value = &layer;
}
