/*
 * Builds a bar between two panes from its attributes, draws it and lets the user drag it or close
 * a pane with a double click. The panes are looked up by id each time they are needed, so the code
 * has to cope with either being absent. A drag runs in a tracker, which sets the frames through
 * setPaneFrame, while a double click goes through toggleSnap and moveTo. Both keep m_isSnapped and
 * m_restoreDistance up to date, so that a pane closed in one way can be opened in the other.
 */
#include "framework/panes/docks/size_bar.h"

#include "framework/controls/buttons/icon_button.h"
#include "framework/drawing/cursor.h"
#include "framework/panes/docks/grip.h"
#include "framework/panes/docks/size_bar_tracker.h"
#include "framework/views/builders/attribute_readers.h"
#include "framework/views/builders/view_builder.h"
#include "framework/views/window.h"
#include <cmath>

namespace Zalmo {

namespace {

const CPaneBuilder<CSizeBar> builder("CSizeBar");
const CPaneBuilder<CHorizontalSizeBar> horizontalBuilder("CHorizontalSizeBar");
const CPaneBuilder<CVerticalSizeBar> verticalBuilder("CVerticalSizeBar");

struct Constant
{
    const char* name;
    int32_t value;
};
void declare(CBuildContext& context, std::initializer_list<Constant> constants)
{
    for (const auto& [name, value] : constants)
        context.defineConstant(name, value);
}

// The names of the attributes for the two panes.
struct SideNames
{
    const char* id;
    const char* minimum;

    CSizeBar::Side read(const CBuildContext& context) const
    {
        return { context.getObjIDOr(id, {}), context.getIntOr(minimum, 0) };
    }
};
constexpr SideNames kLeft { "left_id", "left_min" };
constexpr SideNames kRight { "right_id", "right_min" };
constexpr SideNames kTop { "top_id", "top_min" };
constexpr SideNames kBottom { "bottom_id", "bottom_min" };

// The orientation comes from the caller, since the horizontal and vertical classes fix it and only
// the plain bar reads it from an attribute.
CSizeBar::Settings readWith(
    const CBuildContext& context, int32_t orientation, const SideNames& left, const SideNames& right)
{
    return { .orientation = orientation,
        .left = left.read(context),
        .right = right.read(context),
        .limit = context.getIntOr("limit_kind", kSizeBar_LimitNone),
        .snap = context.getIntOr("snap_direction", kSizeBar_SnapNone),
        .isAnimated = context.getBoolOr("animated", false) };
}

// From one place to one behind it, slower towards the end.
int32_t easeSine(int32_t from, int32_t to, double part)
{
    // The sine rises steeply at first and flattens out: halfway from 0 to 100 the result is
    // already 71. The clamp below needs from to be no greater than to, so a caller that moves
    // backwards has to apply the sign itself.
    const double passed = roundToNearest(std::sin(part * pi() / 2) * (to - from));
    return std::max(std::min(from + truncateToInt32(passed), to), from);
}

}

// Making one.

CSizeBar::CSizeBar(CView& parent, const ViewParameters& parameters, const Settings& settings)
    : CPane(parent, parameters.with(kView_InvalidOnActivate))
    , m_settings(settings)
{
}

CSizeBar::CSizeBar(CView& parent, const CBuildContext& context, const Settings& settings)
    : CPane(parent, context, readViewParameters(context, &parent).with(kView_InvalidOnActivate))
    , m_settings(settings)
    , m_icon { context.getPictureOr("icon", {}), context.getPictureOr("icon_dbg", {}),
        readIconOffset(context, {}) }
{
}

CSizeBar::CSizeBar(CView& parent, const CBuildContext& context)
    : CSizeBar(parent, context, readSettings(context))
{
}

// The plain bar reads the left and right names in both orientations. When it is horizontal,
// left_id therefore names the pane above and right_id the one below.
CSizeBar::Settings CSizeBar::readSettings(const CBuildContext& context)
{
    return readWith(context, context.getIntOr("orientation", kSizeBar_Vertical), kLeft, kRight);
}

void CSizeBar::declareConstants(CBuildContext& context)
{
    declare(context,
        { { "kSizeBar_LimitNone", kSizeBar_LimitNone }, { "kSizeBar_LimitHard", kSizeBar_LimitHard },
            { "kSizeBar_LimitSoft", kSizeBar_LimitSoft }, { "kSizeBar_SnapNone", kSizeBar_SnapNone },
            { "kSizeBar_SnapLeft", kSizeBar_SnapLeft }, { "kSizeBar_SnapRight", kSizeBar_SnapRight },
            { "kSizeBar_Vertical", kSizeBar_Vertical }, { "kSizeBar_Horizontal", kSizeBar_Horizontal } });
}

CPoint CSizeBar::getDefaultSize(int32_t orientation)
{
    constexpr int32_t kLength = 11;
    // The axis is the direction of movement, not that of the bar: a vertical bar moves sideways
    // and gets 7 by 11, a horizontal one 11 by 7.
    return Axis { orientation != kSizeBar_Vertical }.size(kGripThickness, kLength);
}

void CSizeBar::fillDefaults(CBuildContext& context)
{
    const CPoint size = getDefaultSize(context.getIntOr("orientation", kSizeBar_Vertical));
    context.attributes.setDefaultSize(size.x, size.y);
}

CHorizontalSizeBar::CHorizontalSizeBar(CView& parent, const CBuildContext& context)
    : CSizeBar(parent, context, readWith(context, kSizeBar_Horizontal, kTop, kBottom))
{
}

// Up and down are other names for the values of left and right, so that the rest of the code needs
// no case for horizontal bars.
void CHorizontalSizeBar::declareConstants(CBuildContext& context)
{
    declare(context,
        { { "kHorizontalSizeBar_SnapNone", kSizeBar_SnapNone },
            { "kHorizontalSizeBar_SnapUp", kSizeBar_SnapLeft },
            { "kHorizontalSizeBar_SnapDown", kSizeBar_SnapRight } });
}

void CHorizontalSizeBar::fillDefaults(CBuildContext& context)
{
    const CPoint size = getDefaultSize(kSizeBar_Horizontal);
    context.attributes.setDefaultSize(size.x, size.y);
}

CVerticalSizeBar::CVerticalSizeBar(CView& parent, const CBuildContext& context)
    : CSizeBar(parent, context, readWith(context, kSizeBar_Vertical, kLeft, kRight))
{
}

void CVerticalSizeBar::declareConstants(CBuildContext& context)
{
    declare(context,
        { { "kVerticalSizeBar_SnapNone", kSizeBar_SnapNone },
            { "kVerticalSizeBar_SnapLeft", kSizeBar_SnapLeft },
            { "kVerticalSizeBar_SnapRight", kSizeBar_SnapRight } });
}

void CVerticalSizeBar::fillDefaults(CBuildContext& context)
{
    const CPoint size = getDefaultSize(kSizeBar_Vertical);
    context.attributes.setDefaultSize(size.x, size.y);
}

// The panes.

CPane* CSizeBar::findPane(CObjID id) const
{
    return id && getContext() ? getContext()->findChildById(id, Search::AllLevels) : nullptr;
}

void CSizeBar::setPaneFrame(CPane* pane, const CRect& frame)
{
    if (!pane)
        return;
    // An empty pane is hidden before its frame is set and any other is shown only afterwards, so
    // that neither is seen with a frame that does not suit it.
    const CViewKeeper keeper;
    if (isEmptyRect(frame))
        pane->hide();
    pane->setFrame(frame);
    if (!isEmptyRect(frame))
        pane->show();
}

// The place is where the bar starts along its axis. The outer edges of the panes stay put: with a
// bar 7 thick, a left pane from 0 and a right one up to 300, moving to 150 gives the panes 0 to
// 150 and 157 to 300. The place is not limited here, so callers must keep it within the room of
// both panes.
void CSizeBar::moveTo(int32_t place)
{
    CPane* left = findLeftPane();
    CPane* right = findRightPane();
    if (!left || !right)
        return;
    const CViewKeeper keeper;
    const Axis axis = getAxis();
    const CRect bar = getFrame();
    const int32_t end = place + axis.length(bar);
    const CRect before = left->getFrame();
    const CRect behind = right->getFrame();
    setFrame(axis.cut(bar, place, end));
    setPaneFrame(left, axis.cut(before, axis.start(before), place));
    setPaneFrame(right, axis.cut(behind, end, axis.end(behind)));
}

// Measured from the edge of the bar to the outer edge of the pane on that side, so 0 means that
// the pane is closed.
int32_t CSizeBar::getRoom(int32_t side) const
{
    const CPane* left = findLeftPane();
    const CPane* right = findRightPane();
    if (side == kSizeBar_SnapNone || !left || !right)
        return 0;
    const Axis axis = getAxis();
    return side == kSizeBar_SnapLeft ? axis.start(getFrame()) - axis.start(left->getFrame())
                                     : axis.end(right->getFrame()) - axis.end(getFrame());
}

void CSizeBar::toggleSnap()
{
    const int32_t snap = m_settings.snap;
    if (snap == kSizeBar_SnapNone || !findLeftPane() || !findRightPane())
        return;
    // The distance is noted only when closing, and before the bar moves, because afterwards the
    // room on that side is gone.
    if (!m_isSnapped)
        m_restoreDistance = getRoom(snap);
    m_isSnapped = !m_isSnapped;
    // Closing goes towards the snap side and opening away from it. With a left snap the bar goes
    // left to close and right to open; with a right snap it is the other way round.
    const bool goesLeft = m_isSnapped == (snap == kSizeBar_SnapLeft);
    // The window may have become smaller since the pane was closed.
    const int32_t room = std::max(getRoom(goesLeft ? kSizeBar_SnapLeft : kSizeBar_SnapRight), 0);
    // If the pane was closed from 200 but the other side now has only 150 to give, the bar goes
    // back by 150.
    const int32_t distance = std::min(m_restoreDistance, room) * (goesLeft ? -1 : 1);
    if (distance == 0)
        return;
    const CViewKeeper keeper;
    // Taken before the animation, which moves the bar itself.
    const int32_t place = getAxis().of(getPosition());
    if (isAnimated() && isVisible())
        animate(place, distance);
    // Needed after an animation too, since its loop stops as soon as the time is up and may not
    // have reached the last place.
    moveTo(place + distance);
}

// Each step is worked out from the time that has passed and from the starting place, not from the
// step before. A slow refresh thus makes the steps larger instead of the animation longer. Moving
// the panes and refreshing the window can run other code, so the guard is asked before the bar is
// used again.
void CSizeBar::animate(int32_t from, int32_t distance)
{
    constexpr double kSeconds = 0.1;
    constexpr CTime kFrame = CTime::fromMilliseconds(10);
    const AliveGuard self(*this);
    const CTime start = CTime::now();
    for (double passed = 0; self && passed < kSeconds; passed = CTime::now().since(start)) {
        const int32_t moved = easeSine(0, std::abs(distance), passed / kSeconds);
        // easeSine works with the bare distance, and the direction is put back here.
        moveTo(from + (distance < 0 ? -moved : moved));
        if (CWindow* window = self ? getWindow() : nullptr)
            window->refresh();
        sleepFor(kFrame);
    }
}

// Looks and the mouse.

CPoint CSizeBar::getMinimumSize() const
{
    return getDefaultSize(m_settings.orientation);
}

void CSizeBar::setRollover(bool isOver)
{
    m_isRollover = isOver;
    redraw(Paint::Later);
}

void CSizeBar::draw(const CPaintRecord& record)
{
    const CRect rect = getContentRect();
    // A picture without width means that no icon was given; the bar is then drawn as a grip, with
    // marks only while it is enabled.
    if (m_icon.picture.getSize().x == 0)
        return drawGrip(record.port, rect, getAxis(), Movable { isEnabled() });
    const CPicture& picture = CIconButton::choosePicture(m_icon.picture, m_icon.darkPicture);
    // The picture can be offset and need not cover the bar, so the background goes under it first.
    record.port.fillRect(rect, getParent()->getBackgroundBrush().brush);
    record.port.drawPictureImage(
        picture.getStateImage(m_isRollover ? PictureState::Rollover : PictureState::Normal),
        PictureAnchor { movedPoint(originOf(rect), m_icon.offset.x, m_icon.offset.y) });
}

void CSizeBar::adjustCursor(const CPointerEvent& event)
{
    if (!isActive() || !isEnabled())
        return CPane::adjustCursor(event);
    (getAxis().isVertical ? CIconCursor::rowResizeCursor() : CIconCursor::columnResizeCursor()).set();
}

std::unique_ptr<CSizeBarTracker> CSizeBar::makeTracker()
{
    return std::make_unique<CSizeBarTracker>(*this, findLeftPane(), findRightPane());
}

// One pane is enough for dragging, while snapping needs both. The press is passed on in screen
// coordinates, because the bar moves during the drag and its own coordinates would move with it.
void CSizeBar::primaryMouseDown(const CMouseEvent& event)
{
    if (!isActive() || !isEnabled() || (!findLeftPane() && !findRightPane()))
        return;
    const int32_t extent = getRoom(m_settings.snap);
    const CRect frame = getFrame();
    CMouseEvent onScreen = event;
    onScreen.position = localToScreen(event.position);
    makeTracker()->track(onScreen);
    // A drag that used up the room on the snap side counts as closing, and the room before the
    // press becomes the distance for opening again. If the pane had 120 and was dragged shut, the
    // next double click gives it 120 back.
    if (extent >= 1 && getRoom(m_settings.snap) == 0) {
        m_isSnapped = true;
        // Any other change of the frame counts as open. A press that moves nothing leaves the
        // state alone, which matters because a double click starts with one.
        m_restoreDistance = extent;
    } else if (getFrame() != frame) {
        m_isSnapped = false;
    }
}

bool CSizeBar::primaryMultiClick(const CMouseEvent&, uint32_t count)
{
    // Only the second click toggles, so a third one in a row does not undo it.
    if (count != 2 || !isActive() || !isEnabled())
        return false;
    toggleSnap();
    return true;
}

}
