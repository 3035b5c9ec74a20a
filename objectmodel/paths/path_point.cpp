#include "objectmodel/paths/path_point.h"

#include "exposure/class_dictionary.h"
#include "objectmodel/binding/property_binding.h"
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
    { kApplicationMember },
    { kBestTypeMember },
    { kDefaultTypeMember },
    { kClassMember },
    { kTypenameMember },
};
constexpr auto kMembers = membersOf(kProperties);
constexpr ClassDescription kDescription = { "PathPoint", CLxPathPoint::classID, CLxPathPoint::kClassNumber,
    kMembers };
const ClassEntry kEntry(kDescription);

}

CLxPathPoint::CLxPathPoint(const Key& key)
    : TElementProxy(kDescription, key)
{
}

bool CLxPathPoint::getProperty(FourCharID id, VxCore::Variant& value)
{
    return getPropertyOf(kProperties, *this, id, value);
}

namespace {

// A point at which the line has a corner has no directions of its own.
Point getPlace(const CLxHostDescriptor& point, HostID key)
{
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
    return getPlace(readPoint(m_key), 'Fwd ');
}

Point CLxPathPoint::getRightDirection() const
{
    return getPlace(readPoint(m_key), 'Bwd ');
}

PointKind CLxPathPoint::getKind() const
{
    const CLxHostDescriptor point = readPoint(m_key);
    return point.hasKey('Fwd ') || point.hasKey('Bwd ') ? PointKind::SMOOTHPOINT : PointKind::CORNERPOINT;
}

LiveRef<CLxSubPathItem> CLxPathPoint::getParent() const
{
    return CLxSubPathItem::getOrCreate(m_key.subPath);
}
