/*
 * Makes one page in the tabbed panel of the parent element and passes calls on to it. The parent's
 * widget must exist first: the constructor takes the frame and the id from it, then hands the page
 * back through pageAdded. The panel can go before its pages do, so later calls ask m_panel before
 * they use the frame.
 */
#include "toolkit_backend/widgets/tab_widget.h"

#include "toolkit/runtime_error.h"
#include "toolkit_backend/conversions.h"
#include "toolkit_backend/widgets/tabbed_panel_widget.h"

namespace Vantix {

using namespace Zalmo;

ZalmoTabWidget::ZalmoTabWidget(ElementBase& element)
    : ZalmoContainerWidget(element)
    , UIWidgetTabInterface(element)
    , m_panel(dynamic_cast<ZalmoTabbedPanelWidget*>(FrameworkWidget::of(element.getParent())))
{
    if (!m_panel)
        throw RuntimeError(VxCore::kInternalError);
    auto* page = new CVNTabbedPane(*this, getParentView(),
        ViewParameters {
            .frame = m_panel->getFrame().getInteriorRect(kInterior_FrameInterior),
            .options = kView_Invisible,
            .binding = kBind_Sizeable,
            .id = m_panel->makePageID(),
        },
        CStr());
    setFrameworkControl(page);
    m_panel->pageAdded(*page);
}

void* ZalmoTabWidget::getInterface(UIWidgetInterfaceID id) const
{
    // Cast to the interface before the type is lost: with two bases, that part may lie at another
    // address than this.
    if (id == kTab)
        return const_cast<UIWidgetTabInterface*>(static_cast<const UIWidgetTabInterface*>(this));
    return ZalmoContainerWidget::getInterface(id);
}

bool ZalmoTabWidget::isInFront() const
{
    return isValid() && m_panel && m_panel->isValid() && m_panel->getFrame().getCurrentTab() == &getPage();
}

void ZalmoTabWidget::invalidate()
{
    // Asked before the base call, since isInFront() needs a valid widget.
    const bool wasInFront = isInFront();
    // When the window closes, the elements stay, and so does what they have selected.
    const bool isRemoved = !getElement().isAlive();
    ZalmoContainerWidget::invalidate();
    if (wasInFront && isRemoved && m_panel && m_panel->isValid() && m_panel->getElement().isAlive())
        m_panel->selectFirstEnabled();
}

Size ZalmoTabWidget::getMinimumSize() const
{
    const bool hasPanel = m_panel && m_panel->isValid();
    return hasPanel ? clampToHalfScreen({ m_panel->getFrame().getComfortablePageWidth(), 0 }) : Size();
}

void ZalmoTabWidget::setActive(bool isActive)
{
    // getActive() answers from this flag, not from the keyboard. It is set first, so that whatever
    // the base call sets off reads the new value.
    m_isActive = isActive;
    ZalmoContainerWidget::setActive(isActive);
}

void ZalmoTabWidget::setEnabled(bool isEnabled)
{
    const AliveGuard self(*this);
    ZalmoContainerWidget::setEnabled(isEnabled);
    if (!self || !isValid() || !m_panel)
        return;
    m_panel->getFrame().invalidate();
    // A page disabled in front gives way to the first enabled one, but stays when the whole panel
    // is disabled.
    if (!isEnabled && isInFront() && m_panel->getEnabled())
        m_panel->selectFirstEnabled();
}

void ZalmoTabWidget::setVisible(bool isVisible)
{
    // For a page behind, the call is dropped and not remembered; getVisible() goes on saying true.
    if (isInFront())
        getPage().setShown(isVisible);
}

String ZalmoTabWidget::getText()
{
    return toVxString(getPage().getCaseText());
}

void ZalmoTabWidget::setText(const String& text)
{
    getPage().setCaseText(toFrameworkString(text));
    if (!m_panel || !m_panel->isValid())
        return;
    m_panel->getFrame().invalidateTabLayout();
    m_panel->getFrame().invalidate();
}

}
