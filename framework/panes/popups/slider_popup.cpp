/*
 * Shows a slider in a popup and carries its changes to the owner. The slider exists only between
 * createContents and destroyContents, so the popup keeps the values as well and hands them to each
 * new slider. SliderPopupOpener decides what a press means: it opens the popup, or closes it if it
 * is already running. Telling the view about this can delete view and popup, so the opener looks
 * whether the popup is still alive before it goes on.
 */
#include "framework/panes/popups/slider_popup.h"

#include "framework/controls/sliders/slider_tracker.h"
#include "framework/core/values/framework_ids.h"
#include "framework/core/values/rect_math.h"
#include "framework/drawing/draw_tools.h"
#include "framework/drawing/system_port.h"
#include "framework/platform/keyboard_message.h"
#include "framework/views/builders/attribute_readers.h"
#include "standins/windows/input.h"

namespace Zalmo {

namespace {

// Between the slider and the edges of the window: at its ends, and beside it.
constexpr int32_t kEnds = 3;
constexpr int32_t kAtThumbs = 3;
constexpr int32_t kAtTrack = 6;

// The popup steps it with the arrow keys, and a press that opened the popup can go on in it.
class PopupSlider : public COxbelSlider
{
public:
    using COxbelSlider::COxbelSlider;

    // Goes past the slider's own handling of keys; otherwise it could step by itself besides the
    // steps of the popup.
    bool handleKey(const CKeyboardMessage& message) override { return CPane::handleKey(message); }
    bool trackBegin(CTracker& tracker) override
    {
        // The slider's own tracker runs instead, from the same mouse down as the given one.
        CSliderTracker(*this).track(tracker.getDownEvent());
        return false;
    }
};

}

CSliderPopup::Look CSliderPopup::Look::read(const CBuildContext& context)
{
    return { .positions = readSliderPositions(context, 101),
        .shape = { readControlSize(context, kControlSize_Normal),
            readControlOrient(context, kControlOrient_Default) },
        .ticks = readSliderTicks(context, kTicks_None),
        .tickLocation = readSliderTickLoc(context, 0),
        .steps = ValueSteps::read(context) };
}

CSliderPopup::CSliderPopup(CView& owner, CObjID id, const Look& look)
    : CPopup(owner, { .features = kWin_CanBullseye, .id = id })
    , m_look(look)
{
}

void CSliderPopup::setValues(const SliderValues& values)
{
    m_values = values;
    if (m_slider)
        m_slider->setValues(values);
}

// The slider.

CPoint CSliderPopup::getPopupSize()
{
    // The margins add 6 to the length and 9 to the thickness, the same amounts that getSliderRect
    // takes off.
    const int32_t length =
        COxbelSlider::defaultLength(kSlider_Standard, m_look.shape.size, m_look.positions) + 2 * kEnds;
    const int32_t thickness =
        COxbelSlider::thumbHeight(kSlider_Standard, m_look.shape.size) + kAtThumbs + kAtTrack;
    return Axis { CCustomSlider::isVerticalOrientation(m_look.shape.orientation) }.size(length, thickness);
}

CRect CSliderPopup::getSliderRect() const
{
    const CRect window = getContentRect();
    const int32_t orientation = m_look.shape.orientation;
    const bool pointsToEnd = orientation == kControlOrient_Right || orientation == kControlOrient_Down;
    // With a thumb height of 15 the window is 24 thick: 3 + 15 + 6 for right and down, 6 + 15 + 3
    // for the others.
    const int32_t start = pointsToEnd ? kAtThumbs : kAtTrack;
    const int32_t thickness = COxbelSlider::thumbHeight(kSlider_Standard, m_look.shape.size);
    if (CCustomSlider::isVerticalOrientation(orientation))
        return { window.left + start, window.top + kEnds, window.left + start + thickness,
            window.bottom - kEnds };
    return { window.left + kEnds, window.top + start, window.right - kEnds, window.top + start + thickness };
}

void CSliderPopup::createContents()
{
    CPopup::createContents();
    m_slider = new PopupSlider(*this,
        { .frame = getSliderRect(),
            .options = kView_Bullseye,
            .binding = kBind_XSizeable | kBind_Top,
            .id = "zalmo/sliderPopup/slider" },
        { .shape = m_look.shape, .ticks = m_look.ticks, .tickLocation = m_look.tickLocation }, m_values);
}

void CSliderPopup::destroyContents()
{
    // The pointer is null before the slider is deleted, so anything called meanwhile finds no
    // slider rather than one half gone.
    delete std::exchange(m_slider, nullptr);
    CPopup::destroyContents();
}

void CSliderPopup::draw(const CPaintRecord& record)
{
    eraseBackground(record);
    record.port.fillFrame(
        getContentRect(), { 1, 1, 1, 1 }, CDrawTools::instance(true)->getBrush(kBrush_Frame));
}

// Changes.

bool CSliderPopup::handleValue(const CValueMessage& message)
{
    const auto* number = dynamic_cast<const CValMsg<CNumber>*>(&message);
    if (!number || !m_slider || message.id() != m_slider->getID())
        return CPopup::handleValue(message);
    // Stored first, so that the popup's own copy is right when the owner hears of the change.
    m_values.value = number->values().now;
    relayNumber(*this, *number);
    return true;
}

bool CSliderPopup::handleKey(const CKeyboardMessage& message)
{
    const CKeyStroke& key = message.keyStroke();
    if (!m_slider || !isVisible() || !isActive() || !isEnabled() || !key.isArrow()
        || message.id() != frameworkIDs().keyDown)
        return CPopup::handleKey(message);
    // On an upright slider the values grow downwards.
    const uint32_t up = m_slider->isVertical() ? VK_DOWN : VK_UP;
    const double step = m_look.steps.choose(message.modifiers());
    // Right always steps up and left down. On an upright slider the down key steps up as well; on
    // a lying one the up key does.
    key.virtualKey == VK_RIGHT || key.virtualKey == up ? m_slider->stepUp(step) : m_slider->stepDown(step);
    return true;
}

// Opening.

void SliderPopupOpener::setValues(const SliderValues& values)
{
    // Before the first press the values are dropped; nothing is lost, because press brings its own
    // in the Opening.
    if (m_popup)
        m_popup->setValues(values);
}

void SliderPopupOpener::press(CView& view, const CMouseEvent& event, const Opening& opening,
    const std::function<void(bool isOpen)>& show)
{
    const CViewKeeper keeper;
    // Made once, with the id and look of the first press. Later presses bring only new values and
    // a place.
    if (!m_popup)
        m_popup = std::make_unique<CSliderPopup>(view, opening.id, opening.look);
    // The view may own this opener, and the popup goes with it. Only this local guard may be asked
    // after a call to show, not m_popup.
    const AliveGuard popup(m_popup.get());
    const auto close = [&] {
        CPopup::closePopupsDownTo(popup.get(), CPopup::UpdateWindows::No);
        if (popup)
            show(false);
    };
    if (popup->isRunning())
        return close();

    show(true);
    if (!popup)
        return;
    CView::Anchor anchor = opening.anchor;
    // The popup is another window, so the anchor and the press have to leave the view's
    // coordinates.
    anchor.point = view.localToScreen(anchor.point);
    CMouseEvent press = event;
    press.position = view.localToScreen(event.position);
    popup->setValues(opening.values);
    // A long press was for a place on the slider.
    if (popup->openAt(press, anchor) && popup)
        close();
}

void SliderPopupOpener::closeOthers(const CView& view)
{
    // If the view stands in a popup itself, that one is the limit and stays open.
    CPopup::closePopupsAbove(dynamic_cast<const CPopup*>(view.getWindow()), CPopup::UpdateWindows::No);
}

}
