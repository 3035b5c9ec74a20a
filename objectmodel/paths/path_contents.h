#pragma once

#include "exposure/script_enums.h"
#include "objectmodel/binding/host_values.h"
#include "objectmodel/paths/path_key.h"

// The shape of a path as the editor describes it: a list of components. A component tells how it joins those
// before it, and has a line of points.
//
// The lists are good until an event is played.

inline constexpr HostEnumValue kShapeOperations[] = {
    { ShapeOperation::SHAPEADD, 'Add ' },
    { ShapeOperation::SHAPEXOR, "xor" },
    { ShapeOperation::SHAPEINTERSECT, "intersect" },
    { ShapeOperation::SHAPESUBTRACT, 'Sbtr' },
};

const CLxHostList& readComponents(const CLxPathItemKey& path);
CLxHostDescriptor readComponent(const CLxSubPathItemKey& subPath);
CLxHostDescriptor readLine(const CLxSubPathItemKey& subPath);
const CLxHostList& readPoints(const CLxSubPathItemKey& subPath);
CLxHostDescriptor readPoint(const CLxPathPointKey& point);
