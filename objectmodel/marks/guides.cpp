/*
 * Gives scripts the guides of one document, finding them by position but handing them out by ID.
 * Since getCount() asks for the document to be frontmost, whatever calls it does so too. add()
 * lists the IDs, plays the event and then compares to find the new guide. The list is shared by
 * all collections through one variable, which holds the IDs of a single document until the next
 * event.
 */
#include "objectmodel/marks/guides.h"

#include "exposure/method_binding.h"
#include "hostactions/active_document.h"
#include "hostactions/event_count.h"
#include "hostactions/events.h"
#include "hostactions/targets.h"
#include "objectmodel/documents/document.h"
#include "objectmodel/marks/guide.h"

using namespace Plexa;

namespace {

constexpr ParameterDescription kAdd[] = {
    parameter("Direction", 'cGhv', 'enum', 'e140'),
    parameter("Coordinate", 'cGxy', 'Ulen'),
};
constexpr MethodRow<CLxGuides> kMethods[] = {
    { method("add", 'cGid', kAdd).returns('obj ', 'cGid'), bind<&CLxGuides::add> },
    { method("removeAll", 'RAEl'), bind<&CLxGuides::removeAll> },
};
const TScriptClass<CLxGuides> kClass({ "Guides", "The guides of a document" }, kOnlyInScripts, kMethods,
    kNamelessCollectionMembers<'cGid', 'docu'>);

}

LiveRef<CLxGuides> CLxGuides::create(CLxDocument& document)
{
    return newProxy<CLxGuides>(document);
}

CLxGuides::CLxGuides(CLxDocument& document)
    : LiveCollectionBase(kClass)
    , m_documentID(document.getDocumentID())
{
    setParent(&document);
}

uint32_t CLxGuides::getCount()
{
    requireFrontmostDocument(m_documentID);
    return static_cast<uint32_t>(CLxActionUtils().getInteger(DocumentTarget(m_documentID), "numberOfGuides"));
}

LiveRef<VxCore::LiveObject> CLxGuides::getElement(uint32_t position)
{
    if (position >= getCount())
        throwError(Fault::NoSuchElement);
    // Here the document ID comes first, unlike in CLxMarkKey. Both fields are uint32_t, so a swap
    // would compile.
    return CLxGuide::getOrCreate({ m_documentID, getGuideID(position) });
}

uint32_t CLxGuides::getGuideID(uint32_t position) const
{
    CLxHostReference target;
    // Positions start at 0 and the editor's index at 1, so position 0 is sent as 1.
    target.putIndex('Gd  ', position + 1);
    target.putIdentifier('Dcmn', m_documentID);
    CLxHostDescriptor guide;
    getHostObject(target, guide);
    return static_cast<uint32_t>(guide.getInteger('Idnt'));
}

namespace {

// The guides of the document that was asked last.
struct KnownGuides
{
    uint32_t documentID = 0;
    std::vector<uint32_t> ids;
};
UntilNextEvent<KnownGuides> known;

}

const std::vector<uint32_t>& CLxGuides::listGuideIDs()
{
    // The kept list serves only the document it was read from; asking for another one reads anew
    // and replaces it.
    if (const KnownGuides* const kept = known.get(); kept && kept->documentID == m_documentID)
        return kept->ids;
    std::vector<uint32_t> ids(getCount());
    for (uint32_t position = 0; position < ids.size(); ++position)
        ids[position] = getGuideID(position);
    return known.keep({ m_documentID, std::move(ids) }).ids;
}

LiveRef<CLxGuide> CLxGuides::add(Direction direction, const VxCore::UnitValue& coordinate)
{
    // The editor does not say which guide it has made. Notifiers may have made more since.
    std::vector<uint32_t> former = listGuideIDs();

    CLxHostDescriptor guide;
    guide.putUnitDouble(
        'Pstn', '#Rlt', unitValueToHost(coordinate, axisAcross(direction), '#Rlt', m_documentID));
    guide.putEnumerated('Ornt', 'Ornt', direction == Direction::VERTICAL ? 'Vrtc' : 'Hrzn');
    CLxHostDescriptor arguments = argumentsFor(ClassTarget('Gd  '));
    arguments.putObject('Nw  ', 'Gd  ', guide);
    playEvent("newGuide", arguments);
    return CLxGuide::getOrCreate({ m_documentID, findNewGuide(std::move(former)) });
}

uint32_t CLxGuides::findNewGuide(std::vector<uint32_t> former)
{
    // Usually it is the last one, and the rest are where they were.
    const std::size_t count = former.size();
    // This spares reading every ID. If the former IDs were 4 and 7, it takes a count of 3 with 7
    // still at position 1; the guide at position 2 is then the new one. With no former guides, a
    // count of 1 is enough.
    if (getCount() == count + 1 && (!count || getGuideID(count - 1) == former.back())) {
        former.push_back(getGuideID(count));
        return known.keep({ m_documentID, std::move(former) }).ids.back();
    }
    // Reached when the count or the former last guide is not as expected, so all IDs are compared.
    // Sorting serves the binary search and touches only this copy.
    std::ranges::sort(former);
    const std::vector<uint32_t>& present = listGuideIDs();
    const auto added = std::ranges::find_if_not(
        present, [&](uint32_t id) { return std::ranges::binary_search(former, id); });
    return added != present.end() ? *added : 0;
}

void CLxGuides::removeAll()
{
    // Takes the first guide each time, as the rest move up; the count for the loop is read once,
    // beforehand.
    for (uint32_t left = getCount(); left > 0; --left)
        liveCast<CLxGuide>(getElement(0).get())->remove();
}
