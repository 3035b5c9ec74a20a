/*
 * Collects a script's operation, closed flag and points for one component of a new path, and nests
 * them the way the editor expects: points in a line, the line in a list, the list in the
 * component. CLxPathItems::add calls describe() for each component.
 */
#include "objectmodel/paths/sub_path_info.h"

#include "exposure/arguments.h"
#include "hostactions/host_descriptor.h"
#include "hostactions/host_list.h"
#include "objectmodel/paths/path_contents.h"
#include "objectmodel/paths/path_point_info.h"

using namespace Plexa;

namespace {

constexpr OptionMember kOptions[] = {
    { property("operation", 'PT07', Kind::ReadWrite, 'enum', 'PT45') },
    { property("closed", 'PT50', Kind::ReadWrite, 'bool') },
    { property("entireSubPath", 'PT56', Kind::ReadWrite, 'objD', 'PT53').names("entire sub path").list() },
};
const TScriptClass<CLxSubPathInfo> kClass(
    { "SubPathInfo", "A sub path for a new path" }, kOptions, kOptionMembers<CLxSubPathInfo::classID>);

}

CLxSubPathInfo::CLxSubPathInfo()
    : PathInfo(kClass)
{
}

CLxHostDescriptor CLxSubPathInfo::describe()
{
    const auto operation = read<EnumArg<ShapeOperation>>('PT07');
    CLxHostDescriptor line;
    line.putBoolean('Clsp', read<BoolArg>('PT50'));
    CLxHostList points;
    for (const VxCore::Variant& item : read<ArrayArg>('PT56')) {
        // A list item has to be a PathPointInfo object, as only that can describe itself as a
        // point.
        auto& point = requireObject(liveCast<CLxPathPointInfo>(item.getLiveObject()));
        points.putObject('Pthp', point.describe());
    }
    line.putList('Pts ', points);

    // The editor takes a list of lines per component; here it holds exactly one.
    CLxHostList lines;
    lines.putObject('Sbpl', line);
    CLxHostDescriptor component;
    // CLxSubPathItem::getOperation reads the same table the other way round.
    component.putEnumerated("shapeOperation", "shapeOperation", toHostValue(kShapeOperations, operation));
    component.putList('SbpL', lines);
    return component;
}
