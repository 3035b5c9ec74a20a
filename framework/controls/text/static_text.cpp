/*
 * Measures and draws a text label, and passes a typed mnemonic or a sideways drag on to other
 * panes. Text, font and options sit in m_look; setters that can change the size go through
 * lookChanged(), which drops the size that getMinimumSize() keeps. m_targets holds ids, not
 * pointers, and the panes are searched for at each use, so they may come and go. In a drag,
 * primaryMouseDown() starts a tracker, whose calls to trackBegin(), trackMove() and trackEnd()
 * reach the target through scrub().
 */
#include "framework/controls/text/static_text.h"

#include "framework/controls/frames/frame_insert.h"
#include "framework/core/messages/message.h"
#include "framework/core/work_mark.h"
#include "framework/drawing/cursor.h"
#include "framework/drawing/draw_tools.h"
#include "framework/drawing/screen_port.h"
#include "framework/views/builders/attribute_readers.h"
#include "framework/views/builders/view_builder.h"
#include "framework/views/context.h"
#include "framework/views/tracking/view_tracker.h"
#include "framework/views/window.h"

namespace Zalmo {

namespace {

// Free at both sides together.
constexpr int32_t kSides = 2;
// Of lines whose room is not known yet.
constexpr int32_t kWrapWidth = 256;

const CPaneBuilder<CStaticText> builder("CStaticText");

// Without a pane that it is for an "&" is an "&".
uint32_t mnemonicFlags(CObjID hotkey)
{
    return hotkey == CObjID() ? 0 : uint32_t { kTextHasMnemonic };
}

HorizontalAlignment horizontalOf(int32_t align)
{
    return align == kAlign_Center ? HorizontalAlignment::Center
        : align == kAlign_Right   ? HorizontalAlignment::Right
                                  : HorizontalAlignment::Left;
}

VerticalAlignment verticalOf(int32_t align)
{
    return align == kAlign_Center ? VerticalAlignment::Center
        : align == kAlign_Bottom  ? VerticalAlignment::Bottom
                                  : VerticalAlignment::Top;
}

// The wrap width counts only with kStatic_Wrap. A text 100 wide gives 102, which leaves room for
// the one pixel that draw() keeps free at each side. Wrapped text is at least one line high, even
// when it is empty.
CPoint measure(CSystemPort& port, const CStaticText::Look& look, uint32_t flags, int32_t wrapWidth)
{
    const int32_t lineHeight = port.getFontMetrics(look.font).lineHeight();
    if (!(look.options & kStatic_Wrap))
        return { port.getTextWidth(look.text, look.font, flags) + kSides, lineHeight };
    const CPoint size = port.getTextSize(look.text, look.font, wrapWidth, flags | kTextWraps);
    return { size.x + kSides, std::max(size.y, lineHeight) };
}

}

CStaticText::CStaticText(CView& parent, const ViewParameters& parameters, const Look& look, Targets targets)
    : CPane(parent, parameters.with(kView_InvalidOnActivate))
    , m_look(look)
    , m_targets(targets)
{
    // Comes before the mnemonic is read, since a translated text can have its "&" at another
    // letter.
    m_look.text.localize();
    updateMnemonic();
}

CStaticText::CStaticText(CView& parent, const CBuildContext& context)
    : CPane(parent, context, readViewParameters(context, &parent).with(kView_InvalidOnActivate))
    , m_look(readLook(context))
    , m_targets { context.getObjIDOr("hotkey_id", {}), context.getObjIDOr("scrub_id", {}) }
{
    updateMnemonic();
}

CStaticText::Look CStaticText::readLook(const CBuildContext& context)
{
    return { .text = readText(context).localize(),
        .font = readTextFont(context),
        .alignX = readTextAlignX(context, kAlign_Default),
        .alignY = readTextAlignY(context, kAlign_Default),
        .trim = readTextTrim(context, kTrim_None),
        .options = readStaticOptions(context) };
}

// Works before the pane exists, so it measures with a port of the desktop. A missing width comes
// from the text, wrapped at 256 if it wraps. A given width is used to find the height of the
// lines.
void CStaticText::fillDefaults(CBuildContext& context)
{
    CLayoutAttributes& attributes = context.attributes;
    if (attributes.width != kKelUndefined && attributes.height != kKelUndefined)
        return;
    CDesktopPort port;
    const Look look = readLook(context);
    const uint32_t flags = mnemonicFlags(context.getObjIDOr("hotkey_id", {}));
    const FontMetrics metrics = port.getFontMetrics(look.font);
    int32_t height = metrics.lineHeight();
    if (attributes.width == kKelUndefined) {
        const CPoint size = measure(port, look, flags, kWrapWidth);
        attributes.width = size.x + readPadWidth(context, 0);
        // A column too narrow for about two characters keeps the height of one line. With a
        // maximum character width of 20, a width of 42 is left so, while 43 is measured with 41
        // for the text.
        height = size.y;
    } else if (attributes.width > 2 * metrics.maximumWidth + kSides) {
        height = measure(port, look, flags, attributes.width - kSides).y;
    }
    attributes.setDefaultSize(attributes.width, height + readPadHeight(context, 0));
}

void CStaticText::lookChanged(Paint paint)
{
    // The kept size is compared by wrap width alone, so a new text or font would go unnoticed
    // without this.
    m_measured.isValid = false;
    redrawSelf(paint);
}

void CStaticText::updateMnemonic()
{
    if (m_targets.hotkey != CObjID())
        setMnemonic(m_look.text.getMnemonic());
}

// A text with "&" but no target makes the label its own target, which canTakeFocus() reads as the
// next pane. The constructors do not do this, and a later text without "&" does not undo it.
void CStaticText::setText(const CStr& text, Paint paint)
{
    m_look.text = text;
    m_look.text.localize();
    // Also with "&&" alone, which is read as one "&" then.
    if (m_targets.hotkey == CObjID() && getParent() && m_look.text.contains("&"))
        m_targets.hotkey = getID();
    updateMnemonic();
    lookChanged(paint);
}

void CStaticText::setFont(const CFont& font, Paint paint)
{
    m_look.font = font;
    lookChanged(paint);
}

void CStaticText::changeLook(int32_t& place, int32_t value, Paint paint)
{
    if (std::exchange(place, value) != value)
        lookChanged(paint);
}

void CStaticText::setAlignX(int32_t align, Paint paint)
{
    changeLook(m_look.alignX, align, paint);
}

void CStaticText::setAlignY(int32_t align, Paint paint)
{
    changeLook(m_look.alignY, align, paint);
}

void CStaticText::setTrim(int32_t trim, Paint paint)
{
    changeLook(m_look.trim, trim, paint);
}

void CStaticText::setOption(StaticOption option, bool isOn, Paint paint)
{
    m_look.options = isOn ? m_look.options | option : m_look.options & ~option;
    lookChanged(paint);
}

void CStaticText::setHotkeyId(CObjID id, Paint paint)
{
    m_targets.hotkey = id;
    // Clears the mnemonic when the target is taken away, which updateMnemonic() would leave in
    // place.
    setMnemonic(id == CObjID() ? 0 : m_look.text.getMnemonic());
    // The size can change too: without a target the "&" is an ordinary character that takes up
    // room.
    lookChanged(paint);
}

void CStaticText::setScrubId(CObjID id, Paint paint)
{
    m_targets.scrub = id;
    redrawSelf(paint);
}

// Ancestors win over other panes. After them only the parent's own children and what they contain
// are searched, whereas findScrubTarget() goes on to the parents further up.
CPane* CStaticText::findHotkeyTarget() const
{
    CView* parent = getParent();
    if (m_targets.hotkey == CObjID() || !parent)
        return nullptr;
    if (auto* pane = dynamic_cast<CPane*>(findAncestor(m_targets.hotkey, Search::AllLevels)))
        return pane;
    return parent->findChildById(m_targets.hotkey, Search::AllLevels);
}

CPane* CStaticText::findScrubTarget() const
{
    if (m_targets.scrub == CObjID())
        return nullptr;
    if (auto* pane = dynamic_cast<CPane*>(findAncestor(m_targets.scrub, Search::AllLevels)))
        return pane;
    for (CView* parent = getParent(); parent; parent = parent->getParent())
        if (CPane* found = parent->findChildById(m_targets.scrub, Search::AllLevels))
            return found;
    return nullptr;
}

bool CStaticText::canScrub() const
{
    const CPane* target = findScrubTarget();
    return target && target->isVisible() && target->isActive() && target->isEnabled() && target->isEditing();
}

bool CStaticText::canTakeFocus(const CKeyboardMessage& message)
{
    // Labels may be there for each other.
    if (m_isAsking)
        return false;
    // Keeps two labels that name each other from asking in an endless circle: the second question
    // to the same label gets false.
    const WorkMark mark(*this, &CStaticText::m_isAsking);
    CPane* target = findHotkeyTarget();
    if (target != this)
        return target && target->canTakeFocus(message);
    // The label is its own target, so the next sibling is asked. The parent exists, because
    // findHotkeyTarget() finds nothing without one. After the last child there is none to ask.
    const uint32_t next = getIndexInParent() + 1;
    return next < getParent()->getChildCount() && getParent()->getChildAt(next)->canTakeFocus(message);
}

CPoint CStaticText::getMinimumSize() const
{
    CContext* context = getContext();
    const int32_t available = widthOf(getContentRect()) - kSides;
    // Before layout the content can be too narrow to be of use: 10 wide leaves 8, so 256 is taken,
    // while 120 leaves 118. Unwrapped text uses 0, so a change of width does not measure it again.
    const int32_t wrapWidth = hasOption(kStatic_Wrap) ? (available > 16 ? available : kWrapWidth) : 0;
    // Without a context there is no port to measure with, and the last size has to do.
    if (!context || (m_measured.isValid && m_measured.wrapWidth == wrapWidth))
        return m_measured.size;
    m_measured = { measure(context->port(), m_look, mnemonicFlags(m_targets.hotkey), wrapWidth), wrapWidth,
        true };
    return m_measured.size;
}

void CStaticText::draw(const CPaintRecord& record)
{
    usesDrawBuffer() ? eraseBackground(record) : paint(record);

    uint32_t flags = mnemonicFlags(m_targets.hotkey);
    const CWindow* window = getWindow();
    // Hides only the mark of the mnemonic; the "&" is still not drawn as a character.
    if (!window || !window->areAcceleratorsShown())
        flags |= kTextHidesMnemonic;
    if (hasFramePen(isEnabledSelf() ? ForState::Enabled : ForState::Disabled)) {
        record.port.setPen(getFramePen());
        flags |= kTextInPenColor;
    } else {
        // Titles have a colour of their own, but a disabled or unreachable label looks disabled
        // first.
        const bool isTitle = hasOption(kStatic_GroupTitle) || dynamic_cast<const CFrameInsert*>(getParent());
        const ColorKind color = !isReachable() || !isEnabled() ? kColor_DisabledText
            : isTitle                                          ? kColor_ContentText
                                                               : kColor_Text;
        m_look.font.setTextColor(CDrawTools::instance(true)->getColor(color));
    }

    const CRect content = getContentRect();
    const CRect rect { content.left + 1, content.top, content.right - 1, content.bottom };
    // Wrapped text ignores the vertical alignment and the trimming.
    if (hasOption(kStatic_Wrap))
        return record.port.drawWrappedText(
            m_look.text, rect, m_look.font, horizontalOf(m_look.alignX), flags | kTextWraps);
    // A copy, so that shortening it for this width leaves the label's text whole.
    CStr text = m_look.text;
    // Other values, such as kTrim_None, draw the text uncut and are never turned into a
    // Truncation.
    if (m_look.trim >= kTrim_Start && m_look.trim <= kTrim_End)
        record.port.truncateText(text, m_look.font, widthOf(rect), Truncation { m_look.trim }, flags);
    record.port.drawAlignedText(
        text, rect, m_look.font, horizontalOf(m_look.alignX), verticalOf(m_look.alignY), flags);
}

void CStaticText::adjustCursor(const CPointerEvent&)
{
    (isScrubbing() ? CIconCursor::scrubCursor() : CIconCursor::defaultCursor()).set();
}

void CStaticText::primaryMouseDown(const CMouseEvent& event)
{
    if (isScrubbing())
        CViewTracker(*this, hasTrackingFlag() ? uint32_t { CTracker::kWantsTicks } : 0).track(event);
}

// The target is looked up for each step, so one that disappears during the drag just gets no more.
// The event has the latest position, but the button and message of the press that began the drag.
void CStaticText::scrub(const CTracker& tracker, double delta, uint32_t phase)
{
    const CMouseEvent& down = tracker.getDownEvent();
    if (CPane* target = findScrubTarget())
        target->commitEdit({ tracker.getLatestEvent(), down.button, down.message }, delta, phase);
}

bool CStaticText::trackBegin(CTracker& tracker)
{
    scrub(tracker, 0, CValueMessage::kTrackingBegan);
    return true;
}

bool CStaticText::trackMove(CTracker& tracker, bool, bool haveModifiersChanged)
{
    // Only sideways movement counts: from x 105 to 108 gives 3. A changed modifier is reported
    // even with a delta of 0, so the target can react while the mouse rests.
    const double delta = tracker.getLatestEvent().position.x - tracker.getCurrentEvent().position.x;
    if (haveModifiersChanged || delta != 0)
        scrub(tracker, delta, CValueMessage::kTracked);
    return true;
}

bool CStaticText::trackTick(CTracker&, CTime)
{
    if (CPane* target = findScrubTarget())
        target->passValue(CValueMessage(this, getID(), CValueMessage::kTrackingTick));
    return true;
}

// A cancelled drag is ended in the same way, so the target is told of the end in both cases.
void CStaticText::trackEnd(CTracker& tracker, bool)
{
    scrub(tracker, 0, CValueMessage::kTrackingEnded);
}

}
