/*
 * Exposes one component of a path to scripts, with its members described in a table and answered
 * by a switch. Objects are obtained through getOrCreate, which asks the registry by key, and the
 * destructor takes the object out of it again. Values are read from the path contents through the
 * key when asked for.
 */
#include "objectmodel/sub_path_item.h"

#include "exposure/class_dictionary.h"
#include "exposure/enum_objects.h"
#include "objectmodel/instance_registry.h"
#include "objectmodel/path_contents.h"
#include "objectmodel/path_item.h"
#include "objectmodel/path_point_info.h"
#include "objectmodel/path_points.h"

using namespace Plexa;

// Describes the members only; the values come from getProperty, so a property of this class added
// here needs a case there with the same id.
static constexpr MemberDescription kMembers[] = {
    property("closed", 'PT50', Kind::ReadOnly, 'bool'),
    property("operation", 'PT07', Kind::ReadOnly, 'enum', 'PT45'),
    elements("pathPoints", 'PT04', 'PT02').names("path points"),
    property("", 'PT56', Kind::ReadOnly, 'objD', 'PT53').names("entire sub path").available(1, 2, 2).list(),
    property("parent", 'ctnr', Kind::ReadOnly, 'obj ', 'PT03'),
    kIndexMember,
    kApplicationMember,
    kBestTypeMember,
    kDefaultTypeMember,
    kClassMember,
    kTypenameMember,
};
static constexpr ClassDescription kDescription = { "SubPathItem", CLxSubPathItem::classID,
    CLxSubPathItem::kClassNumber, kMembers };
// Its constructor runs during static initialization; kDescription is constexpr and thus ready
// before it.
static const ClassEntry kEntry(kDescription);

static InstanceRegistry<CLxSubPathItem>& registry()
{
    return InstanceRegistry<CLxSubPathItem>::instance();
}

LiveRef<CLxSubPathItem> CLxSubPathItem::getOrCreate(const Key& key)
{
    return registry().getOrCreate(key);
}

CLxSubPathItem::CLxSubPathItem(const Key& key)
    : TProxyBase(kDescription)
    , m_key(key)
{
    setObjectID(classID);
}

CLxSubPathItem::~CLxSubPathItem()
{
    // Without this the registry would keep an entry for an object that is gone.
    registry().forget(m_key, this);
}

void* CLxSubPathItem::castTo(ClassNumber number)
{
    // Only this class's own number matches; for others the caller gets null and must check for it.
    return number == kClassNumber ? this : nullptr;
}

bool CLxSubPathItem::getProperty(FourCharID id, VxCore::Variant& value)
{
    switch (id) {
    case 'PT50':
        value = isClosed();
        return true;
    case 'PT07':
        // The enum goes through setEnumValue, unlike the other values, which are assigned
        // directly.
        setEnumValue(getOperation(), value);
        return true;
    case 'PT04':
        value = getPathPoints();
        return true;
    case 'PT56':
        value = getEntireSubPath();
        return true;
    case 'ctnr':
        value = getParent();
        return true;
    case 'pidx':
        value = getIndex();
        return true;
    }
    // An id without a case leaves value untouched, and false tells the caller so.
    return false;
}

bool CLxSubPathItem::isClosed() const
{
    // A line that lacks the flag does not raise an error.
    return readLine(m_key).getBoolean('Clsp', IfMissing::Ignore);
}

ShapeOperation CLxSubPathItem::getOperation() const
{
    // The component holds the editor's own value, which kShapeOperations maps to a ShapeOperation.
    const HostID operation = readComponent(m_key).getEnumeratedOfType("shapeOperation", "shapeOperation");
    return ShapeOperation(fromHostValue(kShapeOperations, operation));
}

LiveRef<CLxPathPoints> CLxSubPathItem::getPathPoints()
{
    return newProxy<CLxPathPoints>(*this);
}

VxCore::Array CLxSubPathItem::getEntireSubPath()
{
    // Builds on getPathPoints(), so the array follows the order of that collection.
    return describeAll<CLxPathPointInfo>(*getPathPoints());
}

LiveRef<CLxPathItem> CLxSubPathItem::getParent() const
{
    return CLxPathItem::getOrCreate(m_key.path);
}
