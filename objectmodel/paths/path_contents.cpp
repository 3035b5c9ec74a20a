#include "objectmodel/paths/path_contents.h"

namespace {

CLxHostDescriptor getObjectAt(const CLxHostList& list, uint32_t index)
{
    CLxHostDescriptor object;
    list.getObject(index, object);
    return object;
}

CLxHostList getListOf(const CLxHostDescriptor& object, TypeID key)
{
    CLxHostList list;
    object.getList(key, list);
    return list;
}

}

CLxHostList readComponents(const CLxPathItemKey& path)
{
    CLxHostDescriptor contents;
    CLxActionUtils().getObject(PathTarget(path), 'PthC', contents);
    return getListOf(contents, "pathComponents");
}

CLxHostDescriptor readComponent(const CLxSubPathItemKey& subPath)
{
    return getObjectAt(readComponents(subPath.path), subPath.index);
}

CLxHostDescriptor readLine(const CLxSubPathItemKey& subPath)
{
    return getObjectAt(getListOf(readComponent(subPath), 'SbpL'), 0);
}

CLxHostList readPoints(const CLxSubPathItemKey& subPath)
{
    return getListOf(readLine(subPath), 'Pts ');
}

CLxHostDescriptor readPoint(const CLxPathPointKey& point)
{
    return getObjectAt(readPoints(point.subPath), point.index);
}
