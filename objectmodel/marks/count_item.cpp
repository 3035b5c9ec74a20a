/*
 * Shows scripts one item of the counting list, known by its position in a document. Its place is
 * read through getMark() by document ID, and remove() plays an event after asking for the document
 * to be frontmost.
 */
#include "objectmodel/marks/count_item.h"

#include "exposure/property_binding.h"
#include "hostactions/active_document.h"
#include "hostactions/events.h"
#include "objectmodel/documents/document.h"

using namespace Plexa;
using Item = CLxCountItem;

namespace {

constexpr PropertyRow<Item> kProperties[] = {
    { property("position", 'Orgn', Kind::ReadOnly, 'UPt '), reading<&Item::getPosition> },
    { property("parent", 'ctnr', Kind::ReadOnly, 'obj ', 'docu').names("container"),
        reading<lookupDocumentOfTarget> },
    { kIndexMember, reading<&Item::getIndex> },
};
constexpr MethodRow<Item> kMethods[] = {
    { method("remove", 'delo').names(nullptr, "Delete"), bind<&Item::remove> },
};
const TScriptClass<Item> kClass(
    { "CountItem", "A counted item in a document" }, kProperties, kMethods, kUsualMembers);

}

CLxCountItem::CLxCountItem(const Key& key)
    : TElementProxy(kClass, key)
{
}

UnitPoint CLxCountItem::getPosition() const
{
    const CLxHostDescriptor item = getMark(m_key, kCountItemList);
    // Pixels are the unit in which CLxCountItems::add() sends "x" and "y", so nothing is converted
    // here.
    return { { item.getDouble("x"), VxCore::kUnitPixels }, { item.getDouble("y"), VxCore::kUnitPixels } };
}

void CLxCountItem::remove()
{
    requireFrontmostDocumentOf(*this);
    CLxHostDescriptor arguments;
    // Sent from 0 as the key has it, whereas a color sampler's index goes out with 1 added.
    arguments.putInteger("itemIndex", static_cast<int32_t>(m_key.position));
    removeMark(m_key, kCountItemList, "countDelete", arguments);
}
