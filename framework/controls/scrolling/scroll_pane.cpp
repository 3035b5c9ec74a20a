/*
 * Gives a pane its scrolling by wheel and pen and ties it to the scroller around it. Both kinds of
 * input become whole steps and end in scrollBySteps, which turns them into a distance and moves
 * the position. On construction the pane gives its id to a scroller that is its direct parent;
 * later a change of its content rectangle makes the scroller reckon its bars again.
 */
#include "framework/controls/scrolling/scroll_pane.h"

#include "framework/controls/scrolling/scroller.h"
#include "framework/drawing/draw_tools.h"
#include "framework/views/builders/view_builder.h"

namespace Zalmo {

namespace {

const CPaneBuilder<CScrollPane> builder("CScrollPane");

}

CScrollPane::CScrollPane(CView& parent, const ViewParameters& parameters)
    : CPane(parent, parameters)
{
    // Virtual calls in a constructor do not reach a subclass, so one that overrides
    // attachToScroller has to attach in its own constructor.
    CScrollPane::attachToScroller();
}

CScrollPane::CScrollPane(CView& parent, const CBuildContext& context)
    : CPane(parent, context)
{
    CScrollPane::attachToScroller();
}

CScrollPane::CScrollPane(CView& parent, const CBuildContext& context, const ViewParameters& parameters)
    : CPane(parent, context, parameters)
{
    CScrollPane::attachToScroller();
}

CScroller* CScrollPane::findScroller(Search search) const
{
    for (CView* view = getParent(); view; view = view->getParent()) {
        if (auto* scroller = dynamic_cast<CScroller*>(view))
            return scroller;
        // OneLevel looks at the direct parent and no further.
        if (search == Search::OneLevel)
            break;
    }
    return nullptr;
}

void CScrollPane::attachToScroller()
{
    if (CScroller* scroller = findScroller(Search::OneLevel))
        scroller->setContentId(getID());
}

ScrollSteps CScrollPane::getScrollSteps() const
{
    constexpr int32_t kLine = 16;
    // A page is one line short of the pane, so a strip of the old view stays visible: a height of
    // 200 gives 184. In a pane 20 high the page would be 4, and is held at 16.
    return { .line = { kLine, kLine },
        .page = { std::max(getWidth() - kLine, kLine), std::max(getHeight() - kLine, kLine) } };
}

Background CScrollPane::getBackgroundBrush() const
{
    return { CDrawTools::instance(true)->getBrush(kBrush_Field), {} };
}

void CScrollPane::setContentRectEx(const CRect& rect, const Anchor& anchor, bool invalidates)
{
    CPane::setContentRectEx(rect, anchor, invalidates);
    // Here the search goes through all levels, unlike on attaching, so a pane deeper inside also
    // makes the scroller look at its bars again.
    if (CScroller* scroller = findScroller(Search::AllLevels))
        scroller->updateScrollBars();
}

void CScrollPane::scrollPositionChanged(const ScrollState& state)
{
    passMessage(CScrollMessage(this, getID(), state));
}

bool CScrollPane::mouseWheel(const CPointerEvent& event, uint32_t axes, int32_t count)
{
    const CPoint range = getScrollRange();
    if (!isEnabled() || !isActive() || (range.x <= 0 && range.y <= 0))
        return CPane::mouseWheel(event, axes, count);
    return scrollBySteps({ count, count }, axes, count, event.modifiers);
}

bool CScrollPane::scrollByDelta(const CPointerEvent& event, CDoublePoint delta)
{
    if (!isEnabled() || !isActive())
        return CPane::scrollByDelta(event, delta);
    // The content goes against the movement, hence the minus signs. A movement that comes to no
    // whole step counts as handled.
    const CPoint steps(CDoublePoint(-delta.x, -delta.y));
    if (steps == CPoint())
        return true;
    const uint32_t axes = (steps.x != 0) * kWheel_Horizontal | (steps.y != 0) * kWheel_Vertical;
    const CPoint counts(delta);
    return scrollBySteps(steps, axes, counts.y != 0 ? counts.y : counts.x, event.modifiers);
}

bool CScrollPane::scrollBySteps(CPoint steps, uint32_t axes, int32_t count, CKeyModifiers modifiers)
{
    const ScrollSteps sizes = getScrollSteps();
    const CPoint size = modifiers.has(CKeyModifiers::kPageScroll) ? sizes.page : sizes.line;
    // The product is made in 64 bits and then limited, since a large count times a page could
    // overflow 32.
    CPoint delta { saturateToInt32(int64_t { steps.x } * size.x),
        saturateToInt32(int64_t { steps.y } * size.y) };
    // Comes before the axes are applied, so an override can change them as well as the distance.
    // With both axes set both distances stay; with neither, the vertical one does.
    adjustScroll(delta, axes, count, modifiers);
    if (!(axes & kWheel_Horizontal))
        delta.x = 0;
    else if (axes == kWheel_Horizontal)
        delta.y = 0;
    const CPoint position = getScrollPosition();
    scrollTo(movedPoint(position, delta.x, delta.y));
    return true;
}

}
