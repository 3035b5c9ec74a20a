/*
 * Sets scroll bars and a corner box along the right and bottom of a frame and keeps them in step
 * with one content pane. Data goes both ways: a bar's new value comes in through handleValue and
 * moves the content, and the content's scroll message comes in through handleMessage and moves the
 * bars. updateScrollBars takes range, position and steps from the content and, with automatic
 * hiding, trades room between bars and content. The content is kept as an id and looked up at
 * every use, so the methods have to do without it when it is not there.
 */
#include "framework/controls/scrolling/scroller.h"

#include "framework/controls/scrolling/custom_scrollbar.h"
#include "framework/controls/scrolling/scroll_bar.h"
#include "framework/controls/scrolling/size_box.h"
#include "framework/core/values/framework_ids.h"
#include "framework/core/work_mark.h"
#include "framework/platform/key_codes.h"
#include "framework/platform/keyboard_message.h"
#include "framework/views/builders/attribute_readers.h"
#include "framework/views/builders/view_builder.h"

namespace Zalmo {

namespace {

const CPaneBuilder<CScroller> builder("CScroller");

constexpr Axis kHorizontal { .isVertical = false };
constexpr Axis kVertical { .isVertical = true };

constexpr uint32_t attributeOf(Axis axis)
{
    return axis.isVertical ? kScroller_YBar : kScroller_XBar;
}

CObjID barIdOf(Axis axis)
{
    return axis.isVertical ? frameworkIDs().scrollerVerticalBar : frameworkIDs().scrollerHorizontalBar;
}

CScroller::Look readLook(const CBuildContext& context)
{
    return {
        .attributes = readScrollerAttributes(context, kScroller_AllControls),
        .barStyle = readScrollbarStyle(context, kScrollbarStyle_Default),
        .frameStyle = static_cast<uint32_t>(readFrameStyle(context, kFrameEmpty)),
        .insets = readFrameSize(context, {}),
        .gaps = readScrollerGaps(context, {}),
    };
}

uint32_t frameStyleOf(const CScroller::Look& look)
{
    // The well attribute counts only where no frame style was given; a style of its own wins.
    const bool isWell = look.frameStyle == kFrameEmpty && (look.attributes & kScroller_WellFrame);
    return isWell ? kFrameScrollerWell : look.frameStyle;
}

}

CScroller::CScroller(CView& parent, const ViewParameters& parameters, const Look& look)
    : CFramePane(parent, parameters, frameStyleOf(look), look.insets)
    , m_look(look)
{
    makeControls();
}

// Reads the look once and hands it on, so that the frame's style and insets and m_look come from
// the same values.
CScroller::CScroller(CView& parent, const CBuildContext& context)
    : CScroller(parent, context, readLook(context))
{
}

CScroller::CScroller(CView& parent, const CBuildContext& context, const Look& look)
    : CFramePane(parent, context, readViewParameters(context, &parent), frameStyleOf(look), look.insets)
    , m_look(look)
{
    makeControls();
}

void CScroller::fillDefaults(CBuildContext& context)
{
    const Look look = readLook(context);
    const CRect insets = frameInsets(frameStyleOf(look), look.insets);
    const int32_t thickness = CCustomScrollbar::widthForStyle(look.barStyle);
    const bool hasX = look.attributes & kScroller_XBar;
    const bool hasY = look.attributes & kScroller_YBar;
    const int32_t box = look.attributes & kScroller_SizeBox ? CSizeBox::kWidth : 0;
    // The default length in one direction: a bar lying that way needs its own length and gaps,
    // otherwise a bar across it needs its thickness, otherwise the size box its width. With a
    // vertical bar alone the width is the insets plus the thickness, and the height is the insets
    // plus the default length and gaps.
    const auto lengthFor = [&](bool hasBarAlong, bool hasBarAcross, int32_t gaps) {
        return hasBarAlong ? CScrollbarControl::kDefaultLength + gaps : hasBarAcross ? thickness : box;
    };

    CLayoutAttributes& attributes = context.attributes;
    attributes.setDefaultSize(
        insets.left + insets.right + lengthFor(hasX, hasY, look.gaps.left + look.gaps.right),
        insets.top + insets.bottom + lengthFor(hasY, hasX, look.gaps.top + look.gaps.bottom));
    // What is laid out inside ends at the bars.
    const auto isOpen = [&](int32_t all, int32_t side) {
        return attributes.margin == kKelUndefined && all == kKelUndefined && side == kKelUndefined;
    };
    // A margin is filled in only if the general one, the one for both sides and the one for this
    // side are all undefined, so whatever the context gives stays.
    if (hasY && isOpen(attributes.marginWidth, attributes.marginRight))
        attributes.marginRight = insets.right + thickness;
    if (hasX && isOpen(attributes.marginHeight, attributes.marginBottom))
        attributes.marginBottom = insets.bottom + thickness;
    // Comes last, so that the base class finds the size and margins settled above.
    CFramePane::fillDefaults(context);
}

void CScroller::makeControls()
{
    makeBar(kHorizontal);
    makeBar(kVertical);
    // Two bars leave an empty corner where they meet, so a box is made there even without the size
    // box attribute; it then fills the corner and does not resize.
    const bool hasBothBars = has(kScroller_XBar) && has(kScroller_YBar);
    if (!has(kScroller_SizeBox) && !hasBothBars)
        return;
    const CRect interior = getFrameInterior();
    const int32_t thickness = CCustomScrollbar::widthForStyle(m_look.barStyle);
    new CSizeBox(*this,
        { .frame = { interior.right - thickness, interior.bottom - thickness, interior.right,
              interior.bottom },
            .binding = kBind_FixedBottomRight,
            .id = frameworkIDs().scrollerSizeBox },
        has(kScroller_SizeBox) ? CSizeBox::Role::Resizes : CSizeBox::Role::Fills);
}

void CScroller::makeBar(Axis axis)
{
    if (!has(attributeOf(axis)))
        return;
    const ViewParameters parameters {
        .frame = getBarRect(axis),
        .binding = axis.isVertical ? kBind_YSizeable | kBind_Right : kBind_XSizeable | kBind_Bottom,
        .id = barIdOf(axis),
    };
    const int32_t orientation = axis.isVertical ? kControlOrient_Vertical : kControlOrient_Horizontal;
    // The default style gets the system's kind of bar, other styles the custom one. Both are used
    // through CScrollbarControl from here on, so code that works with the bars need not know which
    // it has.
    if (m_look.barStyle == kScrollbarStyle_Default)
        new CScrollBar(*this, parameters, orientation);
    else
        new CCustomScrollbar(*this, parameters, { .style = m_look.barStyle, .orientation = orientation });
}

CRect CScroller::getBarRect(Axis axis) const
{
    const CRect interior = getFrameInterior();
    const int32_t thickness = CCustomScrollbar::widthForStyle(m_look.barStyle);
    const Axis across { !axis.isVertical };
    // Leaves the corner free. In an interior of 200 by 100 with both bars, a size box, a thickness
    // of 16 and no gaps, the vertical bar takes 184 to 200 across and 0 to 84 down. Gaps below
    // zero count as zero.
    const int32_t corner = has(attributeOf(across) | kScroller_SizeBox) ? thickness : 0;
    const CRect strip = across.cut(interior, across.end(interior) - thickness, across.end(interior));
    return axis.cut(strip, axis.start(interior) + std::max(axis.start(m_look.gaps), 0),
        axis.end(interior) - corner - std::max(axis.end(m_look.gaps), 0));
}

CRect CScroller::getInteriorRect(int32_t part) const
{
    const CRect interior = getFrameInterior();
    const CRect& gaps = m_look.gaps;
    const int32_t thickness = CCustomScrollbar::widthForStyle(m_look.barStyle);
    switch (part) {
    case kInterior_FrameInsertTop:
    case kInterior_FrameInsertLeft:
    case kInterior_FrameInsertBottom:
    case kInterior_FrameInsertRight:
        return CFramePane::getInteriorRect(part);
    case kInterior_ScrollerGapLeft: {
        // The gaps take their place across from the bar's own rectangle, so they line up with it
        // whatever the thickness is.
        const CRect bar = getBarRect(kHorizontal);
        return { interior.left, bar.top, interior.left + gaps.left, bar.bottom };
    }
    case kInterior_ScrollerGapTop: {
        const CRect bar = getBarRect(kVertical);
        return { bar.left, interior.top, bar.right, interior.top + gaps.top };
    }
    case kInterior_ScrollerGapRight: {
        const CRect bar = getBarRect(kHorizontal);
        return { bar.right, bar.top, bar.right + gaps.right, bar.bottom };
    }
    case kInterior_ScrollerGapBottom: {
        const CRect bar = getBarRect(kVertical);
        return { bar.left, bar.bottom, bar.right, bar.bottom + gaps.bottom };
    }
    default:
        // Goes by the attributes and not by m_isHidden: room is taken off for a bar even while it
        // is hidden.
        return { interior.left, interior.top, interior.right - (has(kScroller_YBar) ? thickness : 0),
            interior.bottom - (has(kScroller_XBar) ? thickness : 0) };
    }
}

void CScroller::setContentId(CObjID id)
{
    m_contentId = id;
    // A scroll pane calls this from its constructor. The steps read at that moment are those of
    // CScrollPane, even if a subclass overrides getScrollSteps.
    updateScrollBars();
}

CScrollPane* CScroller::getContentPane() const
{
    // A child with this id that is not a scroll pane counts as no content, just as an empty id
    // does.
    return m_contentId ? dynamic_cast<CScrollPane*>(findChildById(m_contentId, Search::OneLevel)) : nullptr;
}

CScrollbarControl* CScroller::getBar(Axis axis) const
{
    return dynamic_cast<CScrollbarControl*>(findChildById(barIdOf(axis), Search::OneLevel));
}

CSizeBox* CScroller::getSizeBox() const
{
    return dynamic_cast<CSizeBox*>(findChildById(frameworkIDs().scrollerSizeBox, Search::OneLevel));
}

void CScroller::updateScrollBars()
{
    // A bar that comes or goes changes what is left for the other one.
    updateBar(kHorizontal);
    // The horizontal bar has been judged by the old width. If the vertical one changes, it is
    // judged again, and if that changes it too, the vertical one gets a last turn. Stopping there
    // keeps two bars that depend on each other from going round without end.
    if (updateBar(kVertical) && updateBar(kHorizontal))
        updateBar(kVertical);
    // The corner box stays while at least one bar is not marked as hidden.
    if (CSizeBox* box = getSizeBox())
        box->setShown(!m_isHidden[0] || !m_isHidden[1]);
}

// Two bars that only make up for each other's room have nothing to scroll.
CPoint CScroller::getScrollRange(const CScrollPane& content) const
{
    const CPoint range = content.getScrollRange();
    const auto roomOf = [this](Axis axis) {
        // Only a bar that is there, is shown and may hide has room to give back.
        const bool canGo = has(kScroller_AutoHideScrollBars) && getBar(axis) && !m_isHidden[axis.isVertical];
        return canGo ? CCustomScrollbar::widthForStyle(m_look.barStyle) : 0;
    };
    // With both bars shown, a thickness of 16 and a range of 10 by 10, hiding both gives back 16
    // each way, so the answer is zero and both can go. A range of 10 by 40 is kept whole, because
    // 40 is more than the room won.
    return range.x <= roomOf(kVertical) && range.y <= roomOf(kHorizontal) ? CPoint() : range;
}

// True when the bar comes or goes.
bool CScroller::updateBar(Axis axis)
{
    CScrollbarControl* bar = getBar(axis);
    const CScrollPane* content = getContentPane();
    // Without content the bar is emptied, so that it does not go on showing the numbers of a pane
    // that is gone.
    if (bar && !content)
        bar->setAll({}, 0);
    if (!bar || !content)
        return false;
    const ScrollSteps steps = content->getScrollSteps();
    // The range starts at 0, so a range of zero makes minimum and maximum equal, which
    // hideOrShowBar takes as the sign to hide. The page is the visible length of the content.
    bar->setAll({ static_cast<double>(axis.of(content->getScrollPosition())), 0,
                    static_cast<double>(axis.of(getScrollRange(*content))) },
        axis.of(content->getSize()));
    bar->setLineStep(axis.of(steps.line));
    bar->setPageStep(axis.of(steps.page));
    // Without automatic hiding the answer is false, and updateScrollBars needs no second round.
    return has(kScroller_AutoHideScrollBars) && hideOrShowBar(axis);
}

// The changes of sizes come back here, so what is hidden is noted before them.
bool CScroller::hideOrShowBar(Axis axis)
{
    CScrollbarControl& bar = *getBar(axis);
    // While another bar is being hidden, the test below ends before the exchange, so m_isHidden
    // still says what is on the screen. Otherwise the new state is noted at once, and an unchanged
    // one ends the method.
    const bool isHidden = bar.getMinimum() == bar.getMaximum();
    // Content that gets longer where it is wider may need the bar that goes, and fit again beside it.
    if ((isHidden && m_isHiding) || std::exchange(m_isHidden[axis.isVertical], isHidden) == isHidden)
        return false;
    bar.getPane().setShown(!isHidden);
    const int32_t thickness = CCustomScrollbar::widthForStyle(m_look.barStyle);
    if (!isHidden) {
        giveRoom(axis, -thickness);
        return true;
    }
    // Growing the content can lead back into updateScrollBars. Under this mark the inner round may
    // show a bar but not hide one; the outer round judges the other bar afterwards.
    const WorkMark hiding(*this, &CScroller::m_isHiding);
    giveRoom(axis, thickness);
    return true;
}

// The place of a bar goes to the content and to the other bar, or comes back from them.
void CScroller::giveRoom(Axis axis, int32_t thickness)
{
    // Only the right or the bottom edge moves. When a vertical bar of 16 goes, the content and the
    // horizontal bar each get 16 wider; when it comes back, the same call with -16 undoes that.
    const CRect delta = axis.isVertical ? CRect(0, 0, thickness, 0) : CRect(0, 0, 0, thickness);
    if (CScrollbarControl* other = getBar({ !axis.isVertical }))
        other->getPane().changeFrameBy(delta);
    if (CScrollPane* content = getContentPane())
        content->changeFrameBy(delta);
}

void CScroller::scrollBy(CPoint ScrollSteps::*steps, int32_t count)
{
    CScrollPane* content = getContentPane();
    if (!content)
        return;
    const CPoint position = content->getScrollPosition();
    // The member pointer picks the line or the page, and the sign of the count the direction: a
    // page with -1 goes one page up. The horizontal position stays.
    content->scrollTo({ position.x, position.y + count * (content->getScrollSteps().*steps).y });
}

void CScroller::scrollHome()
{
    if (CScrollPane* content = getContentPane())
        content->scrollTo(content->getScrollHome());
}

void CScroller::scrollEnd()
{
    if (CScrollPane* content = getContentPane())
        content->scrollTo(content->getScrollEnd());
}

void CScroller::frameChanged(const CRect& delta)
{
    CFramePane::frameChanged(delta);
    // Follows the base class, since the page and the range have to be read from the content after
    // the change.
    updateScrollBars();
}

bool CScroller::mouseWheel(const CPointerEvent& event, uint32_t axes, int32_t count)
{
    CScrollPane* content = getContentPane();
    // The content is asked first. If it has nothing to scroll it leaves the wheel to CPane, and
    // where that answers false the frame gets its turn.
    return (content && content->mouseWheel(event, axes, count)) || CFramePane::mouseWheel(event, axes, count);
}

bool CScroller::scrollByDelta(const CPointerEvent& event, CDoublePoint delta)
{
    CScrollPane* content = getContentPane();
    return (content && content->scrollByDelta(event, delta)) || CFramePane::scrollByDelta(event, delta);
}

bool CScroller::handleKey(const CKeyboardMessage& message)
{
    struct Row
    {
        int32_t keyCode;
        void (CScroller::*scroll)();
    };
    constexpr Row kKeys[] = {
        { kKey_Home, &CScroller::scrollHome },
        { kKey_End, &CScroller::scrollEnd },
        { kKey_PageUp, &CScroller::pageUp },
        { kKey_PageDown, &CScroller::pageDown },
    };
    for (const Row& row : kKeys)
        if (message.isKeyDown(row.keyCode)) {
            (this->*row.scroll)();
            // The key is used up even if there is no content to scroll, so it does not go on to
            // the base class.
            return true;
        }
    return CFramePane::handleKey(message);
}

bool CScroller::handleValue(const CValueMessage& message)
{
    for (const Axis axis : { kHorizontal, kVertical }) {
        const auto* change = dynamic_cast<const CValMsg<CNumber>*>(&message);
        if (!change || message.id() != barIdOf(axis))
            continue;
        if (CScrollPane* content = getContentPane()) {
            CPoint position = content->getScrollPosition();
            // The bar counts in fractions and the content in whole numbers, so 12.6 becomes 13.
            // The position along the other axis is kept.
            const int32_t value = truncateToInt32(roundToNearest(change->values().now));
            (axis.isVertical ? position.y : position.x) = value;
            // Scrolls without notice, as the bar already has this value and need not be set again
            // through handleMessage.
            content->scrollTo(position, Notify::No);
        }
        return true;
    }
    return CFramePane::handleValue(message);
}

bool CScroller::handleMessage(const CMessage& message)
{
    const auto* scrolled = dynamic_cast<const CScrollMessage*>(&message);
    const CScrollPane* content = getContentPane();
    // Messages of other scroll panes, such as one nested in the content, are left to the base
    // class, or they would move the wrong bars.
    if (!scrolled || !content || message.source() != content)
        return CFramePane::handleMessage(message);
    for (const Axis axis : { kHorizontal, kVertical }) {
        CScrollbarControl* bar = getBar(axis);
        // A bar along which nothing moved is left alone, so a purely vertical scroll does not
        // touch the horizontal one.
        if (!bar || axis.of(scrolled->state().delta) == 0)
            continue;
        bar->setValue(axis.of(scrolled->state().position));
        bar->getPane().updateClipped();
    }
    return true;
}

}
