/*
 * Shows scripts one point of a path, for reading only. A CLxPathPoint stores nothing but its key:
 * each question about its position or kind goes through readPoint to the point lists of
 * path_contents, so the answer follows the path as it is then. Objects are obtained from the
 * registry by key and taken out of it on destruction. The key holds that of the sub path, which is
 * how a point finds its parent.
 */
#include "objectmodel/path_point.h"

#include "exposure/class_dictionary.h"
#include "exposure/enum_objects.h"
#include "objectmodel/instance_registry.h"
#include "objectmodel/path_contents.h"
#include "objectmodel/sub_path_item.h"

using namespace Plexa;
using VxCore::Point;

static constexpr MemberDescription kMembers[] = {
    property("anchor", 'PT18', Kind::ReadOnly, 'Pnt '),
    property("leftDirection", 'PT19', Kind::ReadOnly, 'Pnt ').names("left direction"),
    property("rightDirection", 'PT20', Kind::ReadOnly, 'Pnt ').names("right direction"),
    property("kind", 'Kind', Kind::ReadOnly, 'enum', 'PT22'),
    property("parent", 'ctnr', Kind::ReadOnly, 'obj ', 'PT43'),
    kIndexMember,
    kApplicationMember,
    kBestTypeMember,
    kDefaultTypeMember,
    kClassMember,
    kTypenameMember,
};
static constexpr ClassDescription kDescription = { "PathPoint", CLxPathPoint::classID,
    CLxPathPoint::kClassNumber, kMembers };
static const ClassEntry kEntry(kDescription);

static InstanceRegistry<CLxPathPoint>& registry()
{
    return InstanceRegistry<CLxPathPoint>::instance();
}

LiveRef<CLxPathPoint> CLxPathPoint::getOrCreate(const Key& key)
{
    return registry().getOrCreate(key);
}

CLxPathPoint::CLxPathPoint(const Key& key)
    : TProxyBase(kDescription)
    , m_key(key)
{
    setObjectID(classID);
}

CLxPathPoint::~CLxPathPoint()
{
    // The entry is looked up by key, so m_key has to stay unchanged for as long as the object is
    // registered.
    registry().forget(m_key, this);
}

void* CLxPathPoint::castTo(ClassNumber number)
{
    return number == kClassNumber ? this : nullptr;
}

bool CLxPathPoint::getProperty(FourCharID id, VxCore::Variant& value)
{
    switch (id) {
    case 'PT18':
        value = getAnchor();
        return true;
    case 'PT19':
        value = getLeftDirection();
        return true;
    case 'PT20':
        value = getRightDirection();
        return true;
    case 'Kind':
        // The kind goes through setEnumValue instead of being assigned as a bare number like the
        // index.
        setEnumValue(getKind(), value);
        return true;
    case 'ctnr':
        value = getParent();
        return true;
    case 'pidx':
        value = getIndex();
        return true;
    }
    // False tells the caller that the id is not handled here, which also goes for members in
    // kMembers that have no case above.
    return false;
}

// A point at which the line has a corner has no directions of its own.
static Point getPlace(const CLxHostDescriptor& point, HostID key)
{
    CLxHostDescriptor place;
    // A missing direction falls back to the anchor: for a corner at (10, 20), both directions are
    // (10, 20) as well. Only the numbers are returned; the units that come with them are dropped.
    point.getObject(point.hasKey(key) ? key : 'Anch', place);
    return { place.getUnitDouble('Hrzn').value, place.getUnitDouble('Vrtc').value };
}

Point CLxPathPoint::getAnchor() const
{
    return getPlace(readPoint(m_key), 'Anch');
}

Point CLxPathPoint::getLeftDirection() const
{
    return getPlace(readPoint(m_key), 'Fwd ');
}

Point CLxPathPoint::getRightDirection() const
{
    return getPlace(readPoint(m_key), 'Bwd ');
}

PointKind CLxPathPoint::getKind() const
{
    const CLxHostDescriptor point = readPoint(m_key);
    // One direction is enough for a smooth point. With 'Fwd ' alone the kind is SMOOTHPOINT, while
    // getRightDirection still gives the anchor.
    return point.hasKey('Fwd ') || point.hasKey('Bwd ') ? PointKind::SMOOTHPOINT : PointKind::CORNERPOINT;
}

LiveRef<CLxSubPathItem> CLxPathPoint::getParent() const
{
    return CLxSubPathItem::getOrCreate(m_key.subPath);
}
