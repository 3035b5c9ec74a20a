#include "toolkit_backend/widgets/drop_down_list_widget.h"

#include "framework/controls/lists/combo_box.h"
#include "framework/controls/text/static_text.h"
#include "framework/core/values/framework_ids.h"
#include "framework/core/values/rect_math.h"
#include "framework/drawing/screen_port.h"
#include "framework/platform/keyboard_message.h"
#include "toolkit/elements/controls/list_item_element.h"
#include "toolkit/runtime_error.h"
#include "toolkit_backend/conversions.h"
#include "toolkit_backend/graphics/zalmo_image.h"
#include "toolkit_backend/widgets/widget_control.h"
#include <algorithm>

namespace Vantix {

using namespace Zalmo;

class CVNComboBox : public MouseControl<CComboBox>
{
public:
    using MouseControl::MouseControl;

    // The next item that begins with the letter.
    uint32_t findTypedItem(const CKeyboardMessage& message) const override
    {
        if (message.id() != frameworkIDs().keyDown)
            return 0;
        const uint32_t count = getItemCount();
        for (uint32_t step = 0; step < count; ++step) {
            const uint32_t position = (getSelectedIndex() + step) % count + 1;
            const CComboItem& item = *getItemAtPosition(position);
            const CStr text = item.getText();
            if (item.isSelectable() && !text.isEmpty()
                && message.matchesChar(*text.begin(), CKeyModifiers(), Repeats::Accept))
                return position;
        }
        return 0;
    }

protected:
    OwnColors getOwnColors() const override { return getWidgetColors(); }
};

ZalmoDropDownListWidget::ZalmoDropDownListWidget(ElementBase& element)
    : ZalmoListWidget(element, "Vantix/ObjIDs/DropDownList")
{
    auto& frame = *new CPane(getParentView(), { .options = kView_Target });
    const CFont font = getFrameworkFont();
    m_title = new CStaticText(frame, parametersWith(kView_NoOptions),
        { .font = font, .alignX = kAlign_Left, .alignY = kAlign_Center });
    const CComboBox::Look look { .options = kCombo_CustomItems };
    setControl(frame, *new CVNComboBox(*this, frame, parametersWith(kFocusable), font, look));
}

CVNComboBox& ZalmoDropDownListWidget::combo() const
{
    return controlAs<CVNComboBox>();
}

void ZalmoDropDownListWidget::fontChanged(const CFont& font)
{
    m_title->setFont(font, Paint::Later);
    combo().setFont(font);
    placeControl();
}

// The title.

int ZalmoDropDownListWidget::getTitleWidth() const
{
    constexpr int kGap = 5;
    return m_title->getText().isEmpty() ? 0 : m_title->getMinimumSize().x + kGap;
}

void ZalmoDropDownListWidget::placeControl()
{
    // The box is drawn from its second line on. Beside a field it would stand lower, and its text too.
    const CRect whole = movedRect(getFrame().getContentRect(), 0, -1);
    const int32_t middle = whole.left + getTitleWidth();
    m_title->setFrame({ whole.left, whole.top, middle, whole.bottom });
    combo().setFrame({ middle, whole.top, whole.right, whole.bottom });
}

String ZalmoDropDownListWidget::getTitle()
{
    return toVxString(m_title->getText());
}

void ZalmoDropDownListWidget::setTitle(const String& title)
{
    m_title->setText(toFrameworkString(title), Paint::Later);
    placeControl();
}

Size ZalmoDropDownListWidget::getFrameSize(Size content)
{
    constexpr int kAroundWidth = CComboBox::kExtraWidth + 2;
    constexpr int kAroundLine = 4;
    const int usual = std::clamp(content.height + CComboBox::heightForFont(FontMetrics(), false), 21, 22);
    const int line = CDesktopPort().getFontMetrics(getFrameworkFont()).lineHeight();
    return clampToHalfScreen(
        { content.width + kAroundWidth + getTitleWidth(), std::max(usual, line + kAroundLine) });
}

// The selection.

bool ZalmoDropDownListWidget::setSelectedItems(const Items& items)
{
    const uint32_t previous = combo().getSelectedIndex();
    combo().setSelectedIndex(items.empty() ? 0 : static_cast<uint32_t>(indexOf(*items.front()) + 1));
    return combo().getSelectedIndex() != previous;
}

// Items.

void ZalmoDropDownListWidget::itemAdded(UIWidget& itemWidget, int index)
{
    const CComboItem::Content content { .isSeparator = isSeparator(itemWidget) };
    combo().insertItem(std::make_unique<CComboItem>(combo(), content), static_cast<uint32_t>(index + 1));
}

void ZalmoDropDownListWidget::itemRemoved(UIWidget& itemWidget, Row row)
{
    if (row == Row::Remove && isValid())
        combo().removeItem(static_cast<uint32_t>(itemWidget.getListItemInterface().getIndex() + 1));
}

CComboItem* ZalmoDropDownListWidget::findRow(const ListItemElement& item) const
{
    CComboItem* row = combo().getItemAtPosition(static_cast<uint32_t>(indexOf(item) + 1));
    return row && !row->isSeparator() ? row : nullptr;
}

Size ZalmoDropDownListWidget::itemGetPreferredSize(ListItemElement& item) const
{
    const CComboItem* row = findRow(item);
    const VxCore::Point size = getGState().measureString(row ? toVxString(row->getText()) : String(), false);
    return { static_cast<int>(size.x + 0.5), static_cast<int>(size.y + 0.5) };
}

String ZalmoDropDownListWidget::itemGetText(ListItemElement& item)
{
    const CComboItem* row = findRow(item);
    return row ? toVxString(row->getText()) : String();
}

void ZalmoDropDownListWidget::itemSetText(ListItemElement& item, const String& text)
{
    if (CComboItem* row = findRow(item))
        row->setTitle(toFrameworkString(text));
}

void ZalmoDropDownListWidget::itemSetImage(ListItemElement& item, const UIImage& image)
{
    CComboItem* row = findRow(item);
    if (!row)
        return;
    const CPicture& picture = ZalmoUIImage::pictureOf(image);
    row->setPictureWidth(picture.getSize().x);
    row->setPicture(picture);
    m_itemSize.height = std::max(m_itemSize.height, picture.getSize().y);
    combo().setRowHeight(std::max(combo().getRowHeight(), picture.getSize().y));
}

bool ZalmoDropDownListWidget::itemGetEnabled(ListItemElement& item) const
{
    const CComboItem* row = findRow(item);
    return row && row->isEnabled();
}

void ZalmoDropDownListWidget::itemSetEnabled(ListItemElement& item, bool isEnabled)
{
    if (CComboItem* row = findRow(item))
        row->setEnabled(isEnabled);
}

void ZalmoDropDownListWidget::itemSetExpanded(ListItemElement&, bool)
{
    throw RuntimeError(VxCore::kInternalError);
}

bool ZalmoDropDownListWidget::itemGetSelected(ListItemElement& item) const
{
    const CComboItem* row = findRow(item);
    return row && row == combo().getSelectedItem();
}

}
