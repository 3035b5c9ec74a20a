/*
 * Gives scripts the comps of one document as a collection: counted, fetched by position or name,
 * added and removed. The list itself stays in the editor and is read through marks, so a
 * collection holds just the document's id. Fetching by position and by name both end in compAt(),
 * which turns a position into a proxy keyed by the comp's id. Name lookups go through a table that
 * is shared by the collections and holds one document at a time. Adding plays an event and then
 * works out from the counts where the new comp stands.
 */
#include "objectmodel/layers/layer_comps.h"

#include "exposure/method_binding.h"
#include "hostactions/event_count.h"
#include "hostactions/events.h"
#include "hostactions/targets.h"
#include "objectmodel/documents/document.h"
#include "objectmodel/layers/layer_comp.h"
#include "objectmodel/marks/marks.h"
#include <unordered_map>

using namespace Plexa;
using VxCore::String;

namespace {

constexpr ParameterDescription kAdd[] = {
    parameter("Name", 'pnam', 'utxt'),
    parameter("Comment", 'LC02', 'utxt').optional(),
    parameter("Appearance", 'LC03', 'bool').optional("false"),
    parameter("Position", 'Orgn', 'bool').optional("false"),
    parameter("Visibility", 'LC05', 'bool').optional("true"),
};
constexpr MethodRow<CLxLayerComps> kMethods[] = {
    { method("add", 'LC01', kAdd).returns('obj ', 'LC01'), bind<&CLxLayerComps::add> },
    { method("removeAll", 'RAEl'), bind<&CLxLayerComps::removeAll> },
};
const TScriptClass<CLxLayerComps> kClass(
    { "LayerComps", "The layer comps of a document" }, kMethods, kCollectionMembers<'LC01', 'docu'>);

}

LiveRef<CLxLayerComps> CLxLayerComps::forDocument(CLxDocument& document)
{
    return newProxy<CLxLayerComps>(document);
}

CLxLayerComps::CLxLayerComps(CLxDocument& document)
    : LiveCollectionBase(kClass, ElementNames::Yes)
    , m_documentID(document.getDocumentID())
{
    setParent(&document);
}

// The id read from the mark picks the proxy, so a comp keeps its proxy key when its position
// changes. Its place is noted again at each fetch: position 0 of 3 is stored as 2 from the end.
LiveRef<CLxLayerComp> CLxLayerComps::compAt(uint32_t position) const
{
    const uint32_t id = getMark({ position, m_documentID }, kCompList).getInteger('Idnt');
    LiveRef<CLxLayerComp> comp = CLxLayerComp::getOrCreate({ id, m_documentID });
    comp->setPosition(position, countMarks(m_documentID, kCompList));
    return comp;
}

uint32_t CLxLayerComps::getCount()
{
    return countMarks(m_documentID, kCompList);
}

LiveRef<VxCore::LiveObject> CLxLayerComps::getElement(uint32_t position)
{
    return compAt(position);
}

namespace {

struct CompNames
{
    uint32_t documentID;
    std::unordered_map<String, uint32_t> positions;
};

// In the document that was asked last.
const CompNames& namesOfComps(uint32_t documentID)
{
    // Allocated once and not deleted, so no destructor runs for it at shutdown.
    static auto& known = *new UntilNextEvent<CompNames>;
    if (const CompNames* const kept = known.get(); kept && kept->documentID == documentID)
        return *kept;
    CompNames names { documentID, {} };
    const uint32_t count = countMarks(documentID, kCompList);
    // emplace() leaves an existing entry alone, so of several comps with one name the lowest
    // position is kept.
    for (uint32_t position = 0; position < count; ++position)
        names.positions.emplace(getMark({ position, documentID }, kCompList).getString('Ttl '), position);
    return known.keep(std::move(names));
}

}

LiveRef<VxCore::LiveObject> CLxLayerComps::getByName(const String& name)
{
    const auto& positions = namesOfComps(m_documentID).positions;
    const auto found = positions.find(name);
    if (found == positions.end())
        throwError(Fault::NoSuchElement);
    return compAt(found->second);
}

LiveRef<CLxLayerComp> CLxLayerComps::add(const String& name, const std::optional<String>& comment,
    std::optional<bool> appearance, std::optional<bool> position, std::optional<bool> visibility)
{
    CLxHostDescriptor comp;
    comp.putBoolean("useAppearance", appearance.value_or(false));
    comp.putBoolean("usePosition", position.value_or(false));
    comp.putBoolean("useVisibility", visibility.value_or(true));
    comp.putString('Ttl ', name);
    if (comment)
        comp.putString("comment", *comment);
    CLxHostDescriptor arguments = argumentsFor(ClassTarget("compsClass"));
    arguments.putObject('Usng', "compsClass", comp);
    // Has to be counted before the event, as the difference afterwards tells how many comps came
    // in front.
    const uint32_t former = getCount();
    playCompEvent(m_documentID, 'Mk  ', arguments);

    // The editor puts new comps first, and notifiers may have made more since.
    const uint32_t count = getCount();
    if (count == 0)
        throwError(Fault::UnknownException);
    // With 3 comps before and 5 now, the two new ones stand at 0 and 1, and the one made first is
    // at 5 - 3 - 1 = 1. If the count has not grown, the first comp is returned.
    return compAt(count > former ? count - former - 1 : 0);
}

// The number of rounds is fixed by the count at the start, so comps added meanwhile cannot keep
// the loop going. Position 0 is asked for anew in each round because the list moves up after a
// removal.
void CLxLayerComps::removeAll()
{
    // Notifiers may make new ones meanwhile.
    for (uint32_t left = getCount(); left > 0; --left)
        compAt(0)->remove();
}
