/*
 * Gives scripts the counted items of one document as a collection. Count and elements come from
 * the document's mark list, with each element a proxy keyed by position and document ID. Adding
 * goes through addMark(), which also yields the new position, while clearing plays an event of its
 * own. Both need the document to be frontmost.
 */
#include "objectmodel/marks/count_items.h"

#include "exposure/method_binding.h"
#include "hostactions/active_document.h"
#include "hostactions/events.h"
#include "hostactions/units.h"
#include "objectmodel/documents/document.h"
#include "objectmodel/marks/count_item.h"

using namespace Plexa;

namespace {

constexpr ParameterDescription kAdd[] = { parameter("Position", 'Orgn', 'UPt ') };
constexpr MethodRow<CLxCountItems> kMethods[] = {
    { method("add", 'CT03', kAdd).returns('obj ', 'CT03'), bind<&CLxCountItems::add> },
    { method("removeAll", 'RAEl'), bind<&CLxCountItems::removeAll> },
};
const TScriptClass<CLxCountItems> kClass({ "CountItems", "The counted items of a document" }, kMethods,
    kNamelessCollectionMembers<'CT03', 'docu'>);

}

LiveRef<CLxCountItems> CLxCountItems::create(CLxDocument& document)
{
    return newProxy<CLxCountItems>(document);
}

CLxCountItems::CLxCountItems(CLxDocument& document)
    : LiveCollectionBase(kClass)
    , m_documentID(document.getDocumentID())
{
    setParent(&document);
}

uint32_t CLxCountItems::getCount()
{
    return countMarks(m_documentID, kCountItemList);
}

LiveRef<VxCore::LiveObject> CLxCountItems::getElement(uint32_t position)
{
    // Positions run from 0, so one equal to the count is already refused, and an empty list
    // refuses even 0.
    if (position >= getCount())
        throwError(Fault::NoSuchElement);
    return CLxCountItem::getOrCreate({ position, m_documentID });
}

LiveRef<CLxCountItem> CLxCountItems::add(const UnitPoint& position)
{
    requireFrontmostDocument(m_documentID);
    CLxHostDescriptor arguments;
    // The event takes bare numbers without a unit, so each axis is converted to the pixels that
    // getPosition() assumes.
    arguments.putDouble("x", unitValueToHost(position.x, UnitAxis::Horizontal, '#Pxl', m_documentID));
    arguments.putDouble("y", unitValueToHost(position.y, UnitAxis::Vertical, '#Pxl', m_documentID));
    return CLxCountItem::getOrCreate(
        { addMark(m_documentID, kCountItemList, "countAdd", arguments), m_documentID });
}

void CLxCountItems::removeAll()
{
    requireFrontmostDocument(m_documentID);
    // One event clears the whole list, so there is no order of removal to keep.
    playEventNoArgs("countClear");
}
