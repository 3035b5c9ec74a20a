/*
 * Ties an item's element to a row in its list: the constructor adds the row and the destructor
 * takes it out. The list must exist first, since it supplies both the graphics state and the
 * index.
 */
#include "toolkit_backend/widgets/list_item_widget.h"

#include "toolkit/graphics/ui_image.h"
#include "toolkit/runtime_error.h"

namespace Vantix {

ZalmoListItemWidget::ZalmoListItemWidget(ElementBase& element)
    : UIWidget(element)
    , UIWidgetListItemInterface(element)
{
    UIWidgetListInterface* list = listInterfaceOf(getListWidget());
    if (!list)
        throw RuntimeError(VxCore::kInternalError);
    m_gstate = list->newItemGState(*this);
    // The index has to be set before addItem(), which is passed getIndex().
    setIndex(list->getRowFor(getItem()));
    list->addItem(*this, getIndex());
}

ZalmoListItemWidget::~ZalmoListItemWidget()
{
    // isValid() also requires the list's widget, so nothing is removed when the list has gone
    // first.
    if (UIWidgetListInterface* list = isValid() ? listInterfaceOf(getListWidget()) : nullptr)
        list->removeItem(*this, UIWidgetListInterface::Row::Remove);
}

void* ZalmoListItemWidget::getInterface(UIWidgetInterfaceID id) const
{
    if (id == kList)
        return listInterfaceOf(getListWidget());
    if (id != kListItem)
        return UIWidget::getInterface(id);
    // The cast picks the second base class, whose address differs from that of the object;
    // returning plain this as void* would give callers the wrong part.
    return static_cast<UIWidgetListItemInterface*>(const_cast<ZalmoListItemWidget*>(this));
}

void ZalmoListItemWidget::setImage(const UIImage& image)
{
    // Only held, but references are counted in the image.
    m_image = const_cast<UIImage*>(&image);
    getList().itemSetImage(getItem(), image);
}

}
