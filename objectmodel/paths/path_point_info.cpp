/*
 * Collects the values a script writes for a new point and turns them into a point descriptor for
 * the editor. CLxSubPathInfo::describe calls describe() for each of its points.
 */
#include "objectmodel/paths/path_point_info.h"

#include "exposure/arguments.h"
#include "hostactions/host_descriptor.h"

using namespace Plexa;

namespace {

constexpr OptionMember kOptions[] = {
    { property("anchor", 'PT18', Kind::ReadWrite, 'Pnt ') },
    { property("leftDirection", 'PT19', Kind::ReadWrite, 'Pnt ').names("left direction") },
    { property("rightDirection", 'PT20', Kind::ReadWrite, 'Pnt ').names("right direction") },
    { property("kind", 'Kind', Kind::ReadWrite, 'enum', 'PT22') },
};
const TScriptClass<CLxPathPointInfo> kClass(
    { "PathPointInfo", "A point for a new path" }, kOptions, kOptionMembers<CLxPathPointInfo::classID>);

}

CLxPathPointInfo::CLxPathPointInfo()
    : PathInfo(kClass)
{
}

CLxHostDescriptor CLxPathPointInfo::describe()
{
    // Pairs each script property with its editor key, in step with the getters of CLxPathPoint.
    // The kind is not among them, so what a script writes there is not sent.
    constexpr std::pair<FourCharID, HostID> kPlaces[] = {
        { 'PT18', 'Anch' },
        { 'PT19', 'Fwd ' },
        { 'PT20', 'Bwd ' },
    };
    CLxHostDescriptor values;
    for (const auto& [id, key] : kPlaces) {
        // All three places must have been written, for a corner point too.
        const auto place = read<PointArg>(id);
        CLxHostDescriptor point;
        point.putUnitDouble('Hrzn', '#Rlt', place.x);
        point.putUnitDouble('Vrtc', '#Rlt', place.y);
        values.putObject(key, 'Pnt ', point);
    }
    return values;
}
