/*
 * Runs a drag from the press of the mouse to the drop, either within the program or through the
 * system's DoDragDrop. The tracker's steps wait until the pointer has passed the threshold, and
 * goOn then takes one of the two ways. Within the program each move finds the target under the
 * pointer, calls its hooks and moves an inverted outline. Through the system a single call lasts
 * for the whole drag, while the system asks back through the drag source and the data object.
 * Positions from the tracker are in screen coordinates, the outline in those of the window.
 */
#include "framework/views/dragdrop/drag.h"

#include "framework/core/process/mouse.h"
#include "framework/drawing/draw_tools.h"
#include "framework/platform/keyboard_message.h"
#include "framework/views/context.h"
#include "framework/views/dragdrop/drag_object.h"
#include "framework/views/dragdrop/system_answer.h"
#include "standins/windows/gdi_objects.h"
#include "standins/windows/memory.h"
#include "standins/windows/window_messages.h"
#include <cmath>
#include <cstring>

namespace Zalmo {

namespace {

constexpr GUID kRecycleBin { 0x645FF040, 0x5081, 0x101B, { 0x9F, 0x08, 0x00, 0xAA, 0x00, 0x2F, 0x95, 0x4E } };

// What we allow, and what the system calls it; a drop that had several effects counts as the first of them.
constexpr struct
{
    CDrag::Option option;
    uint32_t effect;
    DropResult result;
} kEffects[] = {
    { CDrag::kAllowsMove, DROPEFFECT_MOVE, DropResult::Moved },
    { CDrag::kAllowsCopy, DROPEFFECT_COPY, DropResult::Copied },
    { CDrag::kAllowsLink, DROPEFFECT_LINK, DropResult::Linked },
};

// The order of the rows decides: move and copy together count as Moved. An effect that no row
// names gives Other, and 0 gives None.
DropResult resultOf(uint32_t effect)
{
    for (const auto& row : kEffects)
        if (effect & row.effect)
            return row.result;
    return effect ? DropResult::Other : DropResult::None;
}

// By which targets tell the source what they are and what they have done.
struct TargetFormats
{
    // Windows gives every program the same number for the same format name, so these match what a
    // target has registered.
    UINT classID = RegisterClipboardFormatW(u"TargetCLSID");
    UINT performedEffect = RegisterClipboardFormatW(u"Performed DropEffect");
};

const TargetFormats& targetFormats()
{
    static const TargetFormats formats;
    return formats;
}

// The medium comes from another program.
template <class Value> bool readValue(const STGMEDIUM& medium, Value& value)
{
    // A larger block is accepted, since GlobalSize may round up, but a smaller one would be read
    // past its end. When the answer is false, value is left as it was.
    if (medium.tymed != TYMED_HGLOBAL || !medium.hGlobal || GlobalSize(medium.hGlobal) < sizeof(Value))
        return false;
    const void* data = GlobalLock(medium.hGlobal);
    if (!data)
        return false;
    std::memcpy(&value, data, sizeof(Value));
    GlobalUnlock(medium.hGlobal);
    return true;
}

CRegion squareAround(CPoint point)
{
    constexpr int32_t kRadius = 16;
    constexpr int32_t kWidth = 2;
    // The extra 1 makes the square 33 wide, 16 on both sides of the point, so that the point is
    // its exact middle.
    const CRect outside { point.x - kRadius, point.y - kRadius, point.x + kRadius + 1,
        point.y + kRadius + 1 };
    CRegion square;
    square.setRectMinusRect(outside,
        { outside.left + kWidth, outside.top + kWidth, outside.right - kWidth, outside.bottom - kWidth });
    return square;
}

// Says for the system whether the drag goes on. After a failure it does not, for the next move would fail
// again.
class CWinDragSource final : public ComObject<IDropSource, IID_IDropSource>
{
public:
    explicit CWinDragSource(CDrag& drag)
        : m_drag(drag)
    {
    }

    HRESULT QueryContinueDrag(BOOL isEscapePressed, DWORD keys) override
    {
        return ask(DRAGDROP_S_CANCEL, [&] { return m_drag->queryContinueDrag(isEscapePressed, keys); });
    }
    HRESULT GiveFeedback(DWORD effect) override
    {
        return ask(DRAGDROP_S_USEDEFAULTCURSORS, [&] { return m_drag->giveFeedback(effect); });
    }

private:
    template <class Question> HRESULT ask(HRESULT afterFailure, Question question)
    {
        if (m_hasFailed || !m_drag)
            return afterFailure;
        // Set before the question and cleared only after an answer, so an exception leaves it set.
        // A question that comes in while another is being answered gets afterFailure too.
        m_hasFailed = true;
        return answerSystem(afterFailure, [&] {
            const HRESULT answer = question();
            m_hasFailed = false;
            return answer;
        });
    }

    // The system counts references to the source and may hold it longer than the drag lives.
    AliveGuard<CDrag> m_drag;
    bool m_hasFailed = false;
};

}

CDrag::CDrag(CView& source, uint32_t options)
    : CTracker(kWantsKeys, source.getContext())
    , m_source(source)
    , m_options(options & (kThroughSystem | kAllowsMove | kAllowsCopy | kAllowsLink))
{
}

CDrag::~CDrag()
{
    setDragImage({});
}

void CDrag::setAllowed(Option option, bool isAllowed)
{
    m_options = isAllowed ? m_options | option : m_options & ~option;
}

bool CDrag::track(const CMouseEvent& down, CDoublePoint threshold)
{
    m_hasStarted = m_wasDropped = false;
    m_dropResult = DropResult::None;
    m_performedEffect = 0;
    m_threshold = threshold;
    m_feedbackCount = 0;
    // The results are reset above, so a drag that cannot start does not show those of the one
    // before.
    if (!m_source || !getContext())
        return false;
    // Read once for the whole drag: drawing and erasing the outline must use the same origin.
    m_windowOrigin = getContext()->port().getScreenOrigin();
    CMouseEvent onScreen = down;
    onScreen.position = m_source->localToScreen(down.position);
    CTracker::track(onScreen);
    return m_hasStarted;
}

// The steps of the tracker.

void CDrag::prepare()
{
    if (isThroughSystem())
        return;
    m_feedbackPort = std::make_unique<CDesktopPort>();
    m_feedbackPort->setOrigin(m_feedbackPort->getScreenOrigin());
}

bool CDrag::begin()
{
    // With a threshold of 0 in either direction the drag starts at the press, without waiting for
    // a move.
    return (m_threshold.x > 0 && m_threshold.y > 0) || goOn();
}

bool CDrag::move(bool, bool)
{
    // One direction is enough. With a threshold of 4 by 4, a move of 3 and 3 still waits, and one
    // of 4 and 0 starts the drag. Once started, it goes on even when the pointer returns to the
    // press.
    const bool isFar = std::abs(m_latest.position.x - m_down.position.x) >= m_threshold.x
        || std::abs(m_latest.position.y - m_down.position.y) >= m_threshold.y;
    return (!m_hasStarted && !isFar) || goOn();
}

bool CDrag::goOn()
{
    m_hasStarted = true;
    // doSystemDrag comes back when the drag is over, so the answer is then false: there is nothing
    // left to track.
    isThroughSystem() ? doSystemDrag() : moveInProcess();
    return !isThroughSystem();
}

// Waits for the character: what is left of the key would close a dialog.
bool CDrag::key(const CKeyboardMessage& message)
{
    if (message.isEscapeChar())
        abort();
    return true;
}

void CDrag::end(bool isCancelled)
{
    removeFeedback();
    // A drag of the system has ended by itself.
    if (isThroughSystem() || !m_hasStarted)
        return;
    const CDrop drop(*this, m_latest);
    // The target is taken out of m_target before its hook runs, so that code called from there
    // finds no current target. A cancelled drag without a target calls no hook at all.
    const AliveGuard target(m_target);
    m_target = nullptr;
    if (!target && !isCancelled)
        droppedOutside();
    else if (target)
        isCancelled ? target->dragLeave(drop) : target->drop(drop);
    removeFeedback();
}

void CDrag::finish()
{
    removeFeedback();
    m_feedbackPort = nullptr;
}

// Within the program.

void CDrag::moveInProcess()
{
    const CDrop drop(*this, m_latest);
    // The old outline has to be erased where it was drawn last, at m_current, and the new one goes
    // to m_latest.
    m_feedbackCount < 1 ? drawFeedback(m_latest) : moveFeedback(m_current, m_latest);
    m_feedbackCount = 1;
    CView* pointed = CView::findViewAtScreenPoint(m_latest.position);
    const AliveGuard target(pointed ? pointed->acceptsDrop(drop) : nullptr);
    if (!target && !m_target)
        return;

    // The outline is off the screen while hooks run. If a target redrew beneath it, inverting a
    // second time would leave traces instead of restoring the pixels.
    hideFeedback();
    // A change of target goes in a fixed order: the old one gets dragLeave, the new one dragEnter
    // and then dragWithin. A target that stays gets dragWithin alone.
    const bool isNew = target.get() != m_target.get();
    const AliveGuard left(isNew ? m_target.get() : nullptr);
    if (isNew)
        m_target = nullptr;
    if (left)
        left->dragLeave(drop);
    // Any hook may have ended the drag.
    if (isNew && target && m_feedbackPort) {
        m_target = target;
        m_target->dragEnter(drop);
    }
    if (m_target)
        m_target->dragWithin(drop);
    if (m_feedbackPort)
        showFeedback();
}

void CDrag::updateFeedback(const CRegion& outline)
{
    hideFeedback();
    m_feedback = outline;
    showFeedback();
}

void CDrag::showFeedback()
{
    // The outline is on the screen while the count is 1 or more, so calls to hide and show can be
    // nested: from 1, two hides lead to -1, and only the second show draws it again.
    if (!isThroughSystem() && ++m_feedbackCount == 1)
        drawFeedback(m_latest);
}

void CDrag::hideFeedback()
{
    if (!isThroughSystem() && m_feedbackCount-- == 1)
        eraseFeedback(m_latest);
}

void CDrag::removeFeedback()
{
    // Ends all nesting at once. A count of 0 or less means that the outline is already gone, and
    // erasing it then would draw it.
    if (std::exchange(m_feedbackCount, 0) > 0)
        eraseFeedback(m_latest);
}

// It inverts the screen, so that the second time takes it away.
void CDrag::drawFeedback(const CPointerEvent& pointer)
{
    if (!m_feedbackPort)
        return;
    const CPoint press(m_down.position);
    CRegion outline = m_feedback.isEmpty()
        ? squareAround({ press.x - m_windowOrigin.x, press.y - m_windowOrigin.y })
        : m_feedback;
    const CPoint way(
        CDoublePoint(pointer.position.x - m_down.position.x, pointer.position.y - m_down.position.y));
    // The outline is moved by the window's origin and by the way since the press. With the window
    // at (100, 50) and the press at (130, 90), the square lies around (30, 40); a pointer at (140,
    // 95) has come (10, 5), so the offset is (110, 55) and the square ends up around the pointer.
    outline.offset(m_windowOrigin.x + way.x, m_windowOrigin.y + way.y);
    m_feedbackPort->fillRegion(outline, CDrawTools::instance(true)->getBrush(kBrush_InvertingDots));
}

void CDrag::moveFeedback(const CPointerEvent& from, const CPointerEvent& to)
{
    eraseFeedback(from);
    drawFeedback(to);
}

// Through the system.

CWinDragObject& CDrag::getDataObject()
{
    // Made when first needed, and dropped after each drag through the system, so formats have to
    // be offered again for the next one.
    if (!m_data)
        m_data = ComPointer<CWinDragObject>::adopt(new CWinDragObject(*this));
    return *m_data;
}

void CDrag::offerFormats(const std::vector<FORMATETC>& formats)
{
    for (const FORMATETC& format : formats)
        getDataObject().addFormat(format);
}

void CDrag::setDragImage(const SHDRAGIMAGE& image)
{
    // The drag owns the bitmap that it is given, and deletes it when another takes its place or
    // the drag is destroyed.
    if (const HBITMAP old = std::exchange(m_image, image).hbmpDragImage)
        DeleteObject(old);
}

void CDrag::passImageOn()
{
    void* found = nullptr;
    if (!m_image.hbmpDragImage
        || !SUCCEEDED(CoCreateInstance(
            CLSID_DragDropHelper, nullptr, CLSCTX_INPROC_SERVER, IID_IDragSourceHelper, &found)))
        return setDragImage({});
    const auto helper = ComPointer<IDragSourceHelper>::adopt(static_cast<IDragSourceHelper*>(found));
    // After a success the bitmap belongs to the helper, so it is forgotten here without being
    // deleted. After a failure the call below deletes it. Either way no image is left for a second
    // drag.
    if (SUCCEEDED(helper->InitializeFromBitmap(&m_image, &getDataObject())))
        m_image = {};
    setDragImage({});
}

void CDrag::doSystemDrag()
{
    // DoDragDrop follows the mouse itself, so the tracker has to let go of it first.
    releaseMouse();
    const auto source = ComPointer<CWinDragSource>::adopt(new CWinDragSource(*this));
    DWORD allowed = DROPEFFECT_NONE;
    for (const auto& row : kEffects)
        allowed |= m_options & row.option ? row.effect : DROPEFFECT_NONE;
    passImageOn();

    DWORD effect = DROPEFFECT_NONE;
    const HRESULT result = DoDragDrop(&getDataObject(), source.get(), allowed, &effect);
    m_data = {};
    // The tracker has seen none of the moves that the system handled, so its last position is from
    // before the call.
    m_latest = m_current = CPointerEvent(getCursorPosition(), CKeyModifiers(KeyState::Now), CTime::now());
    if (result != DRAGDROP_S_DROP)
        return;
    // Some targets return no effect and report it through setData instead: 0 together with a
    // performed move gives Moved. If both are 0, nobody took the data, and the drop counts as one
    // outside.
    m_dropResult = resultOf(effect | m_performedEffect);
    m_wasDropped = m_dropResult != DropResult::None;
    if (!m_wasDropped)
        droppedOutside();
}

HRESULT CDrag::queryContinueDrag(bool isEscapePressed, uint32_t keyState)
{
    if (isEscapePressed)
        return DRAGDROP_S_CANCEL;
    // Only the left button holds the drag; letting go of it drops, whatever other buttons are
    // down.
    return keyState & MK_LBUTTON ? S_OK : DRAGDROP_S_DROP;
}

HRESULT CDrag::giveFeedback(uint32_t)
{
    return DRAGDROP_S_USEDEFAULTCURSORS;
}

HRESULT CDrag::getData(const FORMATETC&, STGMEDIUM&)
{
    return DV_E_FORMATETC;
}

HRESULT CDrag::getDataHere(const FORMATETC&, STGMEDIUM&)
{
    return E_NOTIMPL;
}

HRESULT CDrag::queryGetData(const FORMATETC&)
{
    return DV_E_FORMATETC;
}

HRESULT CDrag::getCanonicalFormat(const FORMATETC&, FORMATETC&)
{
    return DATA_S_SAMEFORMATETC;
}

HRESULT CDrag::setData(const FORMATETC& format, STGMEDIUM& medium, bool takesOver)
{
    if (format.cfFormat == targetFormats().classID) {
        GUID target;
        if (!readValue(medium, target) || target != kRecycleBin)
            return DV_E_FORMATETC;
        // The recycle bin makes itself known by its class ID. Class IDs of other targets are
        // refused.
        droppedOnRecycleBin();
    } else if (format.cfFormat != targetFormats().performedEffect || !readValue(medium, m_performedEffect)) {
        return DV_E_FORMATETC;
    }
    // By the rules of COM the medium is released here only when the call succeeds and the caller
    // has handed it over. The refusals above leave it to the caller.
    if (takesOver)
        ReleaseStgMedium(&medium);
    return S_OK;
}

HRESULT CDrag::enumFormats(IEnumFORMATETC*& formats)
{
    // A caller in COM may look at the result even after a failure, so it must not stay unset.
    formats = nullptr;
    return E_NOTIMPL;
}

}
