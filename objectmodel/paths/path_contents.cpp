/*
 * Reads the parts of a path from the editor, each function building on the one above it: a point
 * comes from the points of a line, the line from a component, the component from the list of the
 * path. The two lists are kept by key, so that going through the points does not fetch the whole
 * path each time.
 */
#include "objectmodel/paths/path_contents.h"

#include "hostactions/kept_lists.h"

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

const CLxHostList& readComponents(const CLxPathItemKey& path)
{
    // Allocated and never deleted, so no destructor runs for it when the program ends.
    static auto& kept = *new KeptLists<CLxPathItemKey>;
    return kept.get(path, [&] {
        CLxHostDescriptor contents;
        CLxActionUtils().getObject(PathTarget(path), 'PthC', contents);
        return getListOf(contents, "pathComponents");
    });
}

CLxHostDescriptor readComponent(const CLxSubPathItemKey& subPath)
{
    return getObjectAt(readComponents(subPath.path), subPath.index);
}

CLxHostDescriptor readLine(const CLxSubPathItemKey& subPath)
{
    return getObjectAt(getListOf(readComponent(subPath), 'SbpL'), 0);
}

const CLxHostList& readPoints(const CLxSubPathItemKey& subPath)
{
    static auto& kept = *new KeptLists<CLxSubPathItemKey>;
    return kept.get(subPath, [&] { return getListOf(readLine(subPath), 'Pts '); });
}

CLxHostDescriptor readPoint(const CLxPathPointKey& point)
{
    return getObjectAt(readPoints(point.subPath), point.index);
}
