#include "objectmodel/paths/path_points.h"

#include "exposure/class_dictionary.h"
#include "hostactions/errors.h"
#include "objectmodel/paths/path_contents.h"
#include "objectmodel/paths/path_point.h"
#include "objectmodel/paths/sub_path_item.h"

using namespace Plexa;

namespace {

constexpr MemberDescription kMembers[] = {
    kItemMember<'PT04'>,
    kIndexOfMember<'PT04'>,
    kApplicationMember,
    kCollectionParentMember<'PT43'>,
    kLengthMember,
    kTypenameMember,
};
constexpr ClassDescription kDescription = { "PathPoints", CLxPathPoints::classID, CLxPathPoints::kClassNumber,
    kMembers };
const ClassEntry kEntry(kDescription);

}

CLxPathPoints::CLxPathPoints(CLxSubPathItem& subPath)
    : LiveCollectionBase(kDescription)
    , m_subPath(subPath.getSubPathKey())
{
    setParent(&subPath);
}

uint32_t CLxPathPoints::getCount()
{
    return readPoints(m_subPath).getCount();
}

LiveRef<VxCore::LiveObject> CLxPathPoints::getElement(uint32_t position)
{
    if (position >= getCount())
        throwError(1302);
    return CLxPathPoint::getOrCreate({ m_subPath, static_cast<int32_t>(position) });
}
