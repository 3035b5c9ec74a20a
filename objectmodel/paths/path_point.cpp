/*
 * Exposes one point of a path to scripts as read-only values. Each getter passes the key to
 * readPoint and picks its value out of the descriptor, so the object holds no coordinates itself.
 * The three places share getPlace, while the kind is worked out from which directions are there.
 */
#include "objectmodel/paths/path_point.h"

#include "exposure/property_binding.h"
#include "objectmodel/paths/path_contents.h"
#include "objectmodel/paths/sub_path_item.h"

using namespace Plexa;
using VxCore::Point;

namespace {

constexpr PropertyRow<CLxPathPoint> kProperties[] = {
    { property("anchor", 'PT18', Kind::ReadOnly, 'Pnt '), reading<&CLxPathPoint::getAnchor> },
    { property("leftDirection", 'PT19', Kind::ReadOnly, 'Pnt ').names("left direction"),
        reading<&CLxPathPoint::getLeftDirection> },
    { property("rightDirection", 'PT20', Kind::ReadOnly, 'Pnt ').names("right direction"),
        reading<&CLxPathPoint::getRightDirection> },
    { property("kind", 'Kind', Kind::ReadOnly, 'enum', 'PT22'), reading<&CLxPathPoint::getKind> },
    { property("parent", 'ctnr', Kind::ReadOnly, 'obj ', 'PT43'), reading<&CLxPathPoint::getParent> },
    { kIndexMember, reading<&CLxPathPoint::getIndex> },
};
const TScriptClass<CLxPathPoint> kClass(
    { "PathPoint", "A point of a path, with its directions" }, kProperties, kUsualMembers);

}

CLxPathPoint::CLxPathPoint(const Key& key)
    : TElementProxy(kClass, key)
{
}

namespace {

// A point at which the line has a corner has no directions of its own.
Point getPlace(const CLxHostDescriptor& point, HostID key)
{
    // A missing direction falls back to the anchor: for a corner at (10, 20), both directions read
    // as (10, 20) too. Only the numbers are returned, without their unit.
    CLxHostDescriptor place;
    point.getObject(point.hasKey(key) ? key : 'Anch', place);
    return { place.getUnitDouble('Hrzn').value, place.getUnitDouble('Vrtc').value };
}

}

Point CLxPathPoint::getAnchor() const
{
    return getPlace(readPoint(m_key), 'Anch');
}

Point CLxPathPoint::getLeftDirection() const
{
    // Left is 'Fwd ' and right is 'Bwd ', the same pairing that CLxPathPointInfo::describe writes;
    // change both together.
    return getPlace(readPoint(m_key), 'Fwd ');
}

Point CLxPathPoint::getRightDirection() const
{
    return getPlace(readPoint(m_key), 'Bwd ');
}

PointKind CLxPathPoint::getKind() const
{
    const CLxHostDescriptor point = readPoint(m_key);
    // One direction is enough for a smooth point; the side without one then reads as the anchor.
    return point.hasKey('Fwd ') || point.hasKey('Bwd ') ? PointKind::SMOOTHPOINT : PointKind::CORNERPOINT;
}

LiveRef<CLxSubPathItem> CLxPathPoint::getParent() const
{
    // The point's key contains that of its sub path, so no reading of the path is needed here.
    return CLxSubPathItem::getOrCreate(m_key.subPath);
}
