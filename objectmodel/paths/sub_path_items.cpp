/*
 * Lists the components of one path, reading them through readComponents on each call and handing
 * out CLxSubPathItem objects keyed by path and position.
 */
#include "objectmodel/paths/sub_path_items.h"

#include "hostactions/errors.h"
#include "objectmodel/paths/path_contents.h"
#include "objectmodel/paths/path_item.h"
#include "objectmodel/paths/sub_path_item.h"

using namespace Plexa;

namespace {

const TScriptClass<CLxSubPathItems> kClass(
    { "SubPathItems", "The sub paths of a path" }, kNamelessCollectionMembers<'PT43', 'PT03'>);

}

CLxSubPathItems::CLxSubPathItems(CLxPathItem& path)
    : LiveCollectionBase(kClass)
    , m_path(path.getPathKey())
{
    setParent(&path);
}

uint32_t CLxSubPathItems::getCount()
{
    return readComponents(m_path).getCount();
}

LiveRef<VxCore::LiveObject> CLxSubPathItems::getElement(uint32_t position)
{
    // The key is made without looking at the component, so an index past the end has to be refused
    // here.
    if (position >= getCount())
        throwError(Fault::NoSuchElement);
    return CLxSubPathItem::getOrCreate({ m_path, static_cast<int32_t>(position) });
}
