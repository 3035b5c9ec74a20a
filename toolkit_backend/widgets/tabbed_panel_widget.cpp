/*
 * Shows a frame of tabs and keeps its front page and the element's selection in step. The widget
 * of each page fetches an id, makes the page in the frame and then calls pageAdded, which may
 * select it. From then on setSelection brings a page forward, while a message from the frame comes
 * to handleValue, which has the element read its selection back from the widget.
 */
#include "toolkit_backend/widgets/tabbed_panel_widget.h"

#include "framework/core/values/rect_math.h"
#include "toolkit/layout/geometry_values.h"
#include "toolkit_backend/widgets/tab_widget.h"

namespace Vantix {

using namespace Zalmo;

ZalmoTabbedPanelWidget::ZalmoTabbedPanelWidget(ElementBase& element)
    : ZalmoContainerWidget(element)
    , UIWidgetSelectionInterface(element)
{
    const CFont font = getFrameworkFont();
    setFrameworkControl(
        new CTabbedFrame(getParentView(), parametersWith(0), { .labelFont = font, .selectedFont = font }));
}

void* ZalmoTabbedPanelWidget::getInterface(UIWidgetInterfaceID id) const
{
    if (id == kSelection)
        return const_cast<UIWidgetSelectionInterface*>(static_cast<const UIWidgetSelectionInterface*>(this));
    return ZalmoContainerWidget::getInterface(id);
}

void ZalmoTabbedPanelWidget::fontChanged(const CFont& font)
{
    getFrame().setTabFonts(font, font);
    getFrame().invalidateTabLayout();
}

// The pages fill the panel, whatever its margins are.
Size ZalmoTabbedPanelWidget::getFrameSize(Size content)
{
    constexpr int kWithoutPages = 200;
    // With no page yet, a fixed amount is added to each side: content of 100 by 50 gives 300 by
    // 250.
    if (getFrame().countTabs() == 0)
        return { content.width + kWithoutPages, content.height + kWithoutPages };
    const CRect interior = getFrame().getInteriorRect(kInterior_FrameInterior);
    const Variant value = getElement().readProperty(kVnProperty_Margins);
    const Margins* margins = valueAs<Margins>(value);
    const VxCore::Rect edges = margins ? margins->getEdges() : VxCore::Rect();
    // Adds what the frame takes around its pages and drops the margins, which the pages cover.
    // With a panel 400 wide, an interior of 390, margins of 15 on each side and content of 330,
    // the width is 330 + 400 - 390 - 30 = 310.
    return { content.width + getFrame().getWidth() - widthOf(interior)
            - static_cast<int>(edges.left + edges.right),
        content.height + getFrame().getHeight() - heightOf(interior)
            - static_cast<int>(edges.top + edges.bottom) };
}

// The pages.

CObjID ZalmoTabbedPanelWidget::makePageID()
{
    // The count does not go back when a page goes, so this panel does not use an id again.
    return CObjID(("Vantix/ObjIDs/TabbedPane/" + std::to_string(++m_pageCount)).c_str());
}

CVNTabbedPane* ZalmoTabbedPanelWidget::getPageAt(uint32_t index) const
{
    return dynamic_cast<CVNTabbedPane*>(getFrame().getTabAt(index));
}

// The first page comes to the front and stays there, unless the element has chosen another one.
void ZalmoTabbedPanelWidget::pageAdded(CVNTabbedPane& page)
{
    getFrame().invalidateTabLayout();
    getFrame().invalidate();
    ElementBase& element = page.getWidget()->getElement();
    // The choice can be older than the page. It wins over a page already in front, and over the
    // test for enabled ones below.
    const bool isChosen = elementOf(getElement().getPropertyValue(kVnProperty_Selection)) == &element;
    // One that is disabled cannot be chosen.
    if (isChosen || (!getFrame().getCurrentTab() && element.readProperty(kVnProperty_Enabled).toBoolean()))
        getFrame().selectTab(&page);
}

void ZalmoTabbedPanelWidget::selectFirstEnabled()
{
    // Tabs count from 1, so the last index is countTabs() itself. With no enabled page, the
    // selection stays as it is.
    for (uint32_t index = 1; index <= getFrame().countTabs(); ++index)
        if (CVNTabbedPane* page = getPageAt(index); page && page->isEnabledSelf())
            return getFrame().selectTab(page);
}

LiveObject* ZalmoTabbedPanelWidget::getSelection() const
{
    const CVNTabbedPane* page = getPageAt(getFrame().getCurrentTabIndex());
    const ZalmoWidget* widget = page ? page->getWidget() : nullptr;
    return widget ? &widget->getElement() : nullptr;
}

bool ZalmoTabbedPanelWidget::setSelection(LiveObject* child)
{
    const ElementBase* element = elementOf(child);
    const auto* tab = element ? dynamic_cast<ZalmoTabWidget*>(element->getValidWidget()) : nullptr;
    // A child without a valid tab widget, or one already in front, changes nothing.
    if (!tab || tab->isInFront())
        return false;
    getFrame().selectTab(&tab->getPage());
    return true;
}

bool ZalmoTabbedPanelWidget::handleValue(const CValueMessage& message)
{
    // Until the widget has heard what the script has chosen, what it shows does not count.
    if (!getElement().isViewInSync(kVnProperty_Selection))
        return true;
    // Comes before the base call, so that whoever hears of the change there finds the new
    // selection.
    getElement().refreshPropertyFromWidget(kVnProperty_Selection);
    return ZalmoContainerWidget::handleValue(message);
}

}
