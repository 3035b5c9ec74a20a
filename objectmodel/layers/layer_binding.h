#pragma once

#include "objectmodel/binding/property_binding.h"
#include <vector>

// The class table of art layers and of layer sets begins with the members of all layers:
//     auto members = layerMembers();
//     addMembers(members, kProperties);
std::vector<Plexa::MemberDescription> layerMembers();

void addMembers(std::vector<Plexa::MemberDescription>& members, const auto& rows)
{
    for (const auto& row : rows)
        members.push_back(row.description);
}

// Over COM, art layers and layer sets are layers as well.
inline constexpr Plexa::MemberDescription kAsLayerMember =
    Plexa::property("", 'SCls', Plexa::Kind::ReadOnly, 'obj ', 'cLyr')
        .names(nullptr, "Layer")
        .available(2, 3, 2);
template <class Layer> void readAsLayer(Layer& layer, VxCore::Variant& value)
{
    value = &layer;
}
