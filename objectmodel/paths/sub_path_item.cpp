/*
 * Exposes one component of a path to scripts. The closed flag comes from the component's line, the
 * operation from the component itself, and the points from a CLxPathPoints collection built on
 * this object. The key holds the path's key and an index, so the object stands for whichever
 * component is at that index now.
 */
#include "objectmodel/paths/sub_path_item.h"

#include "exposure/property_binding.h"
#include "objectmodel/paths/path_contents.h"
#include "objectmodel/paths/path_item.h"
#include "objectmodel/paths/path_point_info.h"
#include "objectmodel/paths/path_points.h"

using namespace Plexa;

namespace {

constexpr PropertyRow<CLxSubPathItem> kProperties[] = {
    { property("closed", 'PT50', Kind::ReadOnly, 'bool'), reading<&CLxSubPathItem::isClosed> },
    { property("operation", 'PT07', Kind::ReadOnly, 'enum', 'PT45'), reading<&CLxSubPathItem::getOperation> },
    { elements("pathPoints", 'PT04', 'PT02').names("path points"), reading<&CLxSubPathItem::getPathPoints> },
    { property("", 'PT56', Kind::ReadOnly, 'objD', 'PT53')
            .names("entire sub path")
            .onlyInTerminology()
            .list(),
        reading<&CLxSubPathItem::getEntireSubPath> },
    { property("parent", 'ctnr', Kind::ReadOnly, 'obj ', 'PT03'), reading<&CLxSubPathItem::getParent> },
    { kIndexMember, reading<&CLxSubPathItem::getIndex> },
};
const TScriptClass<CLxSubPathItem> kClass(
    { "SubPathItem", "A connected part of a path" }, kProperties, kUsualMembers);

}

CLxSubPathItem::CLxSubPathItem(const Key& key)
    : TElementProxy(kClass, key)
{
}

bool CLxSubPathItem::isClosed() const
{
    // A line without the flag is not treated as an error.
    return readLine(m_key).getBoolean('Clsp', IfMissing::Ignore);
}

ShapeOperation CLxSubPathItem::getOperation() const
{
    // The editor's value is translated through kShapeOperations, the table CLxSubPathInfo uses for
    // writing.
    const HostID operation = readComponent(m_key).getEnumeratedOfType("shapeOperation", "shapeOperation");
    return ShapeOperation(fromHostValue(kShapeOperations, operation));
}

LiveRef<CLxPathPoints> CLxSubPathItem::getPathPoints()
{
    // Each call makes a new collection, which copies this object's key.
    return newProxy<CLxPathPoints>(*this);
}

VxCore::Array CLxSubPathItem::getEntireSubPath()
{
    // Goes through the points collection and gives the kind of objects that a new SubPathInfo
    // takes as its entireSubPath.
    return describeAll<CLxPathPointInfo>(*getPathPoints());
}

LiveRef<CLxPathItem> CLxSubPathItem::getParent() const
{
    return CLxPathItem::getOrCreate(m_key.path);
}
