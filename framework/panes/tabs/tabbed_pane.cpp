/*
 * Keeps what a frame shows on the tab of one page, and makes the case text the tip of that tab
 * unless the page was built with a tip of its own.
 */
#include "framework/panes/tabs/tabbed_pane.h"

#include "framework/views/builders/attribute_readers.h"
#include "framework/views/builders/view_builder.h"
#include "framework/views/menus/menu.h"
#include "framework/views/tracking/tip.h"

namespace Zalmo {

namespace {

const CPaneBuilder<CTabbedPane> builder("CTabbedPane");

}

CTabbedPane::CTabbedPane(
    CView& parent, const ViewParameters& parameters, const CStr& caseText, const CPicture& icon, Tab tab)
    : CCasePane(parent, parameters, caseText)
    , m_icon(icon)
    , m_isTabShown(tab == Tab::Shown)
{
    updateTip();
}

CTabbedPane::CTabbedPane(CView& parent, const CBuildContext& context)
    : CCasePane(parent, context)
    , m_icon(readIcon(context))
{
    if (!findAttachment(kTip_Plain, kTip_Enabled) && !findAttachment(kTip_Disabled, kTip_Any))
        addTip(getCaseText(), kTip_Plain);
}

void CTabbedPane::setTabMenu(CMenu* menu)
{
    m_menu = menu;
}

void CTabbedPane::updateTip()
{
    // The old tip has to go first, or the new one would be added beside it.
    deleteAttachments();
    addTip(getCaseText(), kTip_Plain);
}

void CTabbedPane::setShownFlag(bool isShown)
{
    // Only the change from shown to hidden hides the page; a repeated call does nothing.
    if (std::exchange(m_isTabShown, isShown) && !isShown)
        hide();
}

void CTabbedPane::showTip(const CPointerEvent&)
{
    CTip::hideCurrent();
}

}
