#include "toolkit_backend/widgets/list_widget.h"

#include "framework/core/messages/message.h"
#include "toolkit/elements/controls/list_item_element.h"
#include "toolkit/runtime_error.h"
#include "toolkit_backend/conversions.h"

namespace Vantix {

using namespace Zalmo;

namespace {

// Whatever the theme, rows are black on white for those who ask.
class ItemGState : public UIWidgetListItemGState
{
public:
    using UIWidgetListItemGState::UIWidgetListItemGState;

    void getThemeBGColor(int, Color& color) const override { color = { 1, 1, 1 }; }
    void getThemeTextColor(int, Color& color) const override { color = { 0, 0, 0 }; }
};

}

ZalmoListWidget::~ZalmoListWidget()
{
    delete m_frame.get();
}

void ZalmoListWidget::invalidate()
{
    ZalmoWidget::invalidate();
    delete m_frame.get();
}

void* ZalmoListWidget::getInterface(UIWidgetInterfaceID id) const
{
    if (id != kList)
        return ZalmoWidget::getInterface(id);
    return static_cast<UIWidgetListInterface*>(const_cast<ZalmoListWidget*>(this));
}

void ZalmoListWidget::setControl(CPane& frame, CPane& control)
{
    m_frame = &frame;
    setFrameworkControl(&control);
}

// Geometry.

VxCore::Rect ZalmoListWidget::getWindowBounds() const
{
    return toToolkitRect(getFrame().localToWindow(getFrame().getContentRect()));
}

VxCore::Rect ZalmoListWidget::getBounds() const
{
    const VxCore::Rect bounds = toToolkitRect(getFrame().getFrame());
    replaceCompleteBounds(bounds);
    return bounds;
}

void ZalmoListWidget::setBounds(const VxCore::Rect& bounds)
{
    getFrame().setFrame(toFrameworkRect(bounds));
    placeControl();
    getFrame().update();
}

// The selection.

bool ZalmoListWidget::handleValue(const CValueMessage& message)
{
    if (!isChange(message))
        return false;
    uiElementUpdatePropertyFromWidget(kVnProperty_Selection);
    uiElementNotifyEvent("onChange");
    return true;
}

ZalmoListWidget::Items ZalmoListWidget::getSelectedItems() const
{
    Items selected;
    for (ElementBase* child : getElement().getChildren())
        if (auto* item = elementAs<ListItemElement>(child); item && itemGetSelected(*item))
            selected.push_back(item);
    return selected;
}

// Items.

std::unique_ptr<UIWidgetGState> ZalmoListWidget::newItemGState(UIWidget& itemWidget)
{
    return std::make_unique<ItemGState>(itemWidget);
}

void ZalmoListWidget::itemSetSelected(ListItemElement&, bool)
{
    throw RuntimeError(VxCore::kInternalError);
}

int ZalmoListWidget::indexOf(const ListItemElement& item)
{
    const UIWidgetListItemInterface* row = item.getRow();
    return row ? row->getIndex() : -1;
}

bool ZalmoListWidget::isSeparator(const UIWidget& itemWidget)
{
    const auto& item = static_cast<const ListItemElement&>(itemWidget.getElement());
    return item.getItemType() == ListItemElement::ItemType::Separator;
}

}
