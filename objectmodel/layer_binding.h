#pragma once

#include "objectmodel/property_binding.h"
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

// As Plexa::writing, for texts, truth values and enumerations: layers tell when no value is given.
template <auto Setter, typename Layer> void writingGiven(Layer& layer, const VxCore::Variant& value)
{
    if (value.isMissing())
        Plexa::throwError(1238);
    Plexa::writing<Setter>(layer, value);
}
