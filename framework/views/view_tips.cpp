/*
 * Keeps the tips that a view owns and picks the one to show for the pointer. A view without a
 * fitting tip hands the event to its parent, with the position converted at each step; a root
 * without one sets null.
 */
#include "framework/views/tracking/tip.h"
#include "framework/views/view.h"
#include <ranges>

namespace Zalmo {

namespace {

// For the parent, whose tip is shown where a view has none.
CPointerEvent movedIntoParent(const CPointerEvent& event, const CView& view)
{
    CPointerEvent moved = event;
    moved.position = view.localToParent(event.position);
    return moved;
}

}

void CView::addTipAt(const CStr& text, const CRect& rect, uint32_t tool, uint32_t kind)
{
    addAttachment(std::make_unique<CTip>(this, text, rect, tool, kind));
}

void CView::addAttachment(std::unique_ptr<CTip> tip)
{
    if (tip)
        m_tips.insert(m_tips.begin(), std::move(tip));
}

void CView::deleteAttachments()
{
    m_tips.clear();
}

// Tips are stored newest first, so of two with the wanted kind the later one wins. The fallback
// search runs backwards: there the one added first wins.
CTip* CView::findAttachment(uint32_t kind, uint32_t fallbackKind) const
{
    for (const auto& tip : m_tips)
        if (tip->getKind() == kind)
            return tip.get();
    for (const auto& tip : m_tips | std::views::reverse)
        if (tip->getKind() == fallbackKind)
            return tip.get();
    return nullptr;
}

void CView::showTip(const CPointerEvent& event)
{
    CTip* tip = isEnabled() ? findAttachment(kTip_Enabled, kTip_Enabled) : nullptr;
    // An enabled view gets here only without a kTip_Enabled tip, and then tries kTip_Plain before
    // kTip_Any.
    if (!tip)
        tip = findAttachment(isEnabled() ? kTip_Plain : kTip_Disabled, kTip_Any);
    CView* parent = getParent();
    if (tip || !parent)
        CTip::setCurrent(tip);
    else
        parent->showTip(movedIntoParent(event, *this));
}

void CView::updateHelpText(const CPointerEvent& event)
{
    CTip* tip = findAttachment(isEnabled() ? kHelp_Enabled : kHelp_Disabled, kHelp_Any);
    CView* parent = getParent();
    if (tip || !parent)
        CTip::setHelpTip(tip);
    else
        parent->updateHelpText(movedIntoParent(event, *this));
}

}
