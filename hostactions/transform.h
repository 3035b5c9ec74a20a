#pragma once

#include "standins/engine/unit_value.h"
#include <optional>

enum class AnchorPosition;

enum class TransformTarget { Selection, CurrentLayer };

// Whatever is left out stays as it is:
//     transformTarget(TransformTarget::CurrentLayer, { .anchor = anchor, .angle = 90 }, documentID);
struct Transform
{
    // The middle when it is left out.
    std::optional<AnchorPosition> anchor = {};
    std::optional<VxCore::UnitValue> horizontalOffset = {};
    std::optional<VxCore::UnitValue> verticalOffset = {};
    // In percent.
    double width = 100;
    double height = 100;
    // In degrees.
    std::optional<double> angle = {};
};

void transformTarget(TransformTarget target, const Transform& transform, uint32_t documentID);
