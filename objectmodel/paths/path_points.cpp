/*
 * Lists the points of one sub path, reading them through readPoints on each call and handing out
 * CLxPathPoint objects keyed by sub path and position.
 */
#include "objectmodel/paths/path_points.h"

#include "hostactions/errors.h"
#include "objectmodel/paths/path_contents.h"
#include "objectmodel/paths/path_point.h"
#include "objectmodel/paths/sub_path_item.h"

using namespace Plexa;

namespace {

const TScriptClass<CLxPathPoints> kClass(
    { "PathPoints", "The points of a sub path" }, kNamelessCollectionMembers<'PT04', 'PT43'>);

}

CLxPathPoints::CLxPathPoints(CLxSubPathItem& subPath)
    : LiveCollectionBase(kClass)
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
    // Making the key does not look at the point, so the range is checked first: of 4 points,
    // positions 0 to 3 pass.
    if (position >= getCount())
        throwError(Fault::NoSuchElement);
    return CLxPathPoint::getOrCreate({ m_subPath, static_cast<int32_t>(position) });
}
