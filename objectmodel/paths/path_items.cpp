/*
 * Gives scripts the paths of one document by position or by name, adds a path and removes them
 * all. The collection keeps the document's id, not its paths, and asks the editor on each call, so
 * positions shift when paths come or go. Saved paths are looked up first, then the places in
 * kUnsavedPlaces, and both lookups end in findID. The references to saved paths name no document,
 * which is why the active document is checked before them.
 */
#include "objectmodel/paths/path_items.h"

#include "exposure/method_binding.h"
#include "hostactions/active_document.h"
#include "hostactions/events.h"
#include "hostactions/targets.h"
#include "objectmodel/documents/document.h"
#include "objectmodel/paths/path_item.h"
#include "objectmodel/paths/sub_path_info.h"

using namespace Plexa;
using VxCore::LiveObject;
using VxCore::String;

namespace {

constexpr ParameterDescription kAdd[] = {
    parameter("Name", 0, 'utxt'),
    parameter("EntirePath", 0, 'objD', 'PT54').list(),
};

constexpr MethodRow<CLxPathItems> kMethods[] = {
    { method("add", 'PT03', kAdd).returns('obj ', 'PT03'), bind<&CLxPathItems::add> },
    { method("removeAll", 'RAEl'), bind<&CLxPathItems::removeAll> },
};
const TScriptClass<CLxPathItems> kClass(
    { "PathItems", "The paths of a document" }, kMethods, kCollectionMembers<'PT03', 'docu'>);

}

LiveRef<CLxPathItems> CLxPathItems::create(CLxDocument& document)
{
    return newProxy<CLxPathItems>(document);
}

CLxPathItems::CLxPathItems(CLxDocument& document)
    : LiveCollectionBase(kClass, ElementNames::Yes)
    , m_documentID(document.getDocumentID())
{
    setParent(&document);
}

uint32_t CLxPathItems::getCount()
{
    return CLxActionUtils().getInteger(DocumentTarget(m_documentID), 'NmbP');
}

// Finding a path. The editor answers with an error, or without an id, when there is none.

namespace {

// The order counts: it gives these paths their positions after the saved ones, and getByName
// returns the first match in it.
constexpr PathPlace kUnsavedPlaces[] = { PathPlace::WorkPath, PathPlace::VectorMask, PathPlace::TextShape };

// With a name, the answer must hold 'PthN' as well as the id, so the reference must then ask for
// the whole path and not for 'Idnt' alone.
std::optional<int32_t> findID(const CLxHostReference& path, const String* name = nullptr)
{
    CLxHostDescriptor answer;
    if (getHostObjectUnchecked(path, answer) != 0 || !answer.hasKey('Idnt'))
        return {};
    if (name && answer.getString('PthN', IfMissing::Ignore) != *name)
        return {};
    return answer.getInteger('Idnt');
}

std::optional<int32_t> findSavedID(uint32_t position)
{
    CLxHostReference path;
    path.putPropertyKey('Idnt');
    // The editor counts from 1: position 0 is index 1.
    path.putIndex('Path', position + 1);
    return findID(path);
}

uint32_t countSavedPaths()
{
    uint32_t count = 0;
    while (findSavedID(count))
        ++count;
    return count;
}

}

LiveRef<LiveObject> CLxPathItems::getElement(uint32_t position)
{
    if (position >= getCount())
        throwError(Fault::NoSuchElement);
    requireFrontmostDocument(m_documentID);
    if (const auto id = findSavedID(position))
        return CLxPathItem::getOrCreate({ *id, m_documentID });

    // Only places that hold a path use up a position. With two saved paths, a work path and a text
    // shape, position 3 starts with next at 2; the work path takes 2, the absent vector mask takes
    // none, and the text shape matches 3.
    uint32_t next = countSavedPaths();
    for (PathPlace place : kUnsavedPlaces) {
        const PathTarget path({ .documentID = m_documentID, .place = place });
        const auto id = findID(referenceTo(path, 'Idnt'));
        if (id && next++ == position)
            return CLxPathItem::getOrCreate({ *id, m_documentID, place });
    }
    throwError(Fault::NoSuchElement);
}

LiveRef<CLxPathItem> CLxPathItems::getLastSavedPath()
{
    const uint32_t count = countSavedPaths();
    // Without saved paths, count - 1 wraps to the largest uint32_t, and getElement throws
    // NoSuchElement.
    return liveCast<CLxPathItem>(getElement(count - 1).get());
}

LiveRef<LiveObject> CLxPathItems::getByName(const String& name)
{
    requireFrontmostDocument(m_documentID);
    CLxHostReference saved;
    saved.putName('Path', name);
    if (const auto id = findID(saved, &name))
        return CLxPathItem::getOrCreate({ *id, m_documentID });

    for (PathPlace place : kUnsavedPlaces) {
        const PathTarget path({ .documentID = m_documentID, .place = place });
        if (const auto id = findID(referenceTo(path), &name))
            return CLxPathItem::getOrCreate({ *id, m_documentID, place });
    }
    throwError(Fault::NoSuchElement);
}

LiveRef<CLxPathItem> CLxPathItems::add(const String& name, const VxCore::Array& entirePath)
{
    requireFrontmostDocument(m_documentID);
    // All components are described before the event is played, so a SubPathInfo with a value never
    // written raises its error while the old work path is still there.
    CLxHostList components;
    for (const VxCore::Variant& item : entirePath) {
        auto& subPath = requireObject(liveCast<CLxSubPathInfo>(item.getLiveObject()));
        components.putObject('PaCm', subPath.describe());
    }

    CLxHostReference workPath;
    workPath.putProperty('Path', 'WrPt');
    CLxHostDescriptor arguments = argumentsFor(workPath);
    arguments.putList('T   ', components);
    playEvent('setd', arguments);

    // The key needs no path id, since a work path is found by its place alone; setName then turns
    // it into a saved path.
    auto path = CLxPathItem::getOrCreate({ .documentID = m_documentID, .place = PathPlace::WorkPath });
    path->setName(name);
    return path;
}

void CLxPathItems::removeAll()
{
    // Each removal moves the next path to position 0, so counting positions upwards would skip
    // paths.
    for (uint32_t left = getCount(); left > 0; --left)
        liveCast<CLxPathItem>(getElement(0).get())->remove();
}
