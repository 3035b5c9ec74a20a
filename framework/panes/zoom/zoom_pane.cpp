#include "framework/panes/zoom/zoom_pane.h"

#include "framework/controls/buttons/system_button.h"
#include "framework/core/host/lumivorex_plugin.h"
#include "framework/core/values/numbers.h"
#include "framework/core/values/rect_math.h"
#include "framework/drawing/cursor.h"
#include "framework/drawing/draw_tools.h"
#include "framework/drawing/system_port.h"
#include "framework/panes/zoom/panner.h"
#include "framework/panes/zoom/zoom_tracker.h"
#include "framework/views/builders/attribute_readers.h"
#include "framework/views/builders/view_builder.h"

namespace Zalmo {

namespace {

const CPaneBuilder<CZoomPane> builder("CZoomPane");

constexpr double kSteps[] = { 0.001, 0.005, 0.01, 0.025, 0.0625, 0.125, 0.25, 1.0 / 3, 0.5, 2.0 / 3, 1, 2, 3,
    4, 6, 8, 10, 12, 16 };

// As in the host's own windows.
bool wheelZooms()
{
    CLumivorexPlugin* plugin = CLumivorexPlugin::getCurrent();
    return plugin && plugin->wheelZooms();
}

DocumentScaling atZoom(DocumentScaling scaling, double zoom)
{
    scaling.scale = { zoom, zoom };
    return scaling;
}

}

CZoomPane::CZoomPane(CView& parent, const ViewParameters& parameters, const DocumentScaling& scaling,
    double zoom, const Limits& limits)
    : CScalePane(parent, parameters, atZoom(scaling, zoom))
    , m_zoom(zoom)
    , m_wanted(limits)
{
    updateLimits();
}

CZoomPane::CZoomPane(CView& parent, const CBuildContext& context)
    : CScalePane(parent, context)
    , m_zoom(readZoom(context, 1))
    , m_wanted { readZoomMin(context, Limits().minimum), readZoomMax(context, Limits().maximum) }
{
    updateLimits();
}

CZoomPane::~CZoomPane()
{
    if (m_hasSpaceKey)
        CSystemButton::allowSpaceKey();
}

// Zooming.

// The shorter side keeps a pixel, and the longer one stays within what views can count.
void CZoomPane::updateLimits()
{
    const double longest = hasBigCoordinates() ? 1'073'741'823 : 32'000;
    m_limits = { std::max(m_wanted.minimum, std::max(scaleForWidth(1), scaleForHeight(1))),
        std::min(m_wanted.maximum, std::min(scaleForWidth(longest), scaleForHeight(longest))) };
    setZoom(m_zoom);
}

void CZoomPane::setZoom(double zoom, const Middle& middle)
{
    zoom = clampDouble(zoom, m_limits.minimum, m_limits.maximum);
    if (zoom != m_zoom && zoom > 0)
        applyZoom(zoom, middle);
}

void CZoomPane::applyZoom(double zoom, const Middle& middle)
{
    m_zoom = zoom;
    const CViewKeeper keeper;
    setScaling(atZoom(getScaling(), zoom), middle ? std::optional(Focus { *middle }) : std::nullopt);
    zoomChanged();
}

double CZoomPane::nextZoomIn(double zoom) const
{
    const auto* next = std::ranges::upper_bound(kSteps, zoom);
    return zoom >= m_limits.maximum || next == std::end(kSteps) ? zoom : *next;
}

double CZoomPane::nextZoomOut(double zoom) const
{
    const auto* next = std::ranges::lower_bound(kSteps, zoom);
    return zoom <= m_limits.minimum || next == std::begin(kSteps) ? zoom : *std::prev(next);
}

CPoint CZoomPane::getRoom() const
{
    return { getWidth() - 2 * getFitCushion(), getHeight() - 2 * getFitCushion() };
}

double CZoomPane::getFitZoom() const
{
    return std::min(scaleForWidth(getRoom().x), scaleForHeight(getRoom().y));
}

void CZoomPane::zoomToRect(const CRect& rect, Enlarge enlarge)
{
    if (isEmptyRect(rect))
        return;
    const CRect content = getContentRect();
    const double zoom = std::min(scaleForWidth(getRoom().x) * widthOf(content) / widthOf(rect),
        scaleForHeight(getRoom().y) * heightOf(content) / heightOf(rect));
    if (enlarge == Enlarge::No && zoom > 1)
        return;
    const CPoint middle { rect.left + widthOf(rect) / 2, rect.top + heightOf(rect) / 2 };
    setZoom(zoom, contentToDocument(middle).floorToPoint());
}

void CZoomPane::zoomToFit(Enlarge enlarge)
{
    const CViewKeeper keeper;
    CScalePane::zoomToFit(enlarge);
    m_zoom = getScaling().scale.x;
    zoomChanged();
}

void CZoomPane::setFixedResolution(bool isOn)
{
    if (std::exchange(m_hasFixedResolution, isOn) == isOn)
        return;
    DocumentScaling scaling = atZoom(getScaling(), 1);
    scaling.localResolution = isOn ? DocumentScaling().localResolution : scaling.baseResolution;
    const CViewKeeper keeper;
    setScaling(scaling);
    m_zoom = getScaling().scale.x;
    zoomChanged();
    updateLimits();
}

void CZoomPane::actualSize()
{
    const CViewKeeper keeper;
    setFixedResolution(false);
    setZoom(1);
}

// Looks.

void CZoomPane::drawBackdrop(const CPaintRecord& record)
{
    record.port.fillRegion(record.region, CDrawTools::instance(true)->getBrush(kBrush_Field));
}

void CZoomPane::drawBorder(const CPaintRecord& record)
{
    if (!drawsFrame())
        return;
    record.port.fillRegion(record.region, CDrawTools::instance(true)->getBrush(kBrush_Field));
    const CRect content = getContentRect();
    if (!isEmptyRect(content))
        record.port.fillFrame({ content.left - 1, content.top - 1, content.right + 1, content.bottom + 1 },
            { 1, 1, 1, 1 }, CBrush(kBlack));
}

// The mouse. While it is over the pane the space bar is not for buttons.

void CZoomPane::mouseEnter(const CPointerEvent&)
{
    if (!std::exchange(m_hasSpaceKey, true))
        CSystemButton::suppressSpaceKey();
}

void CZoomPane::mouseLeave()
{
    if (std::exchange(m_hasSpaceKey, false))
        CSystemButton::allowSpaceKey();
}

bool CZoomPane::canPan() const
{
    return m_hasSpaceKey || !dynamic_cast<CSystemButton*>(getCurrentTarget());
}

void CZoomPane::adjustCursor(const CPointerEvent& event)
{
    const CKeyModifiers keys = event.modifiers;
    const bool hasSpace = keys.has(CKeyModifiers::kSpace);
    CIconCursor& cursor = !hasSpace && wheelZooms() ? CIconCursor::zoomCursor()
        : keys.has(CKeyModifiers::kAlt)             ? CIconCursor::zoomOutCursor()
        : keys.has(CKeyModifiers::kCommand)         ? CIconCursor::zoomInCursor()
        : hasSpace && canPan()                      ? CIconCursor::openHandCursor()
                                                    : CIconCursor::crosshairCursor();
    cursor.set();
}

void CZoomPane::adjustTrackingCursor(const CPointerEvent&)
{
    CIconCursor::trackingCursor().set();
}

void CZoomPane::primaryMouseDown(const CMouseEvent& event)
{
    const CKeyModifiers keys = event.modifiers;
    if (keys.has(CKeyModifiers::kAlt) || keys.has(CKeyModifiers::kCommand))
        zoomClick(event);
    else if (keys.has(CKeyModifiers::kSpace) && canPan())
        pan(event);
    else
        plainClick(event);
}

void CZoomPane::zoomClick(const CMouseEvent& event)
{
    constexpr int32_t kClick = 4;
    const CPoint place = contentToDocument(event.position).floorToPoint();
    if (event.modifiers.has(CKeyModifiers::kAlt))
        return zoomOut(place);
    const AliveGuard self(*this);
    CZoomTracker tracker(
        *this, CTracker::kScrollX | CTracker::kScrollY | CTracker::kWantsTicks | CTracker::kPinToView);
    tracker.track(event);
    if (!self)
        return;
    const CRect rect = tracker.getRect();
    if (widthOf(rect) > kClick || heightOf(rect) > kClick)
        zoomToRect(rect, Enlarge::Yes);
    else
        zoomIn(place);
}

void CZoomPane::pan(const CMouseEvent& event)
{
    CIconCursor::closedHandCursor().set();
    CPanner(*this, CPanner::kHorizontal | CPanner::kVertical).track(event);
}

bool CZoomPane::mouseWheel(const CPointerEvent& event, uint32_t axes, int32_t count)
{
    const bool zooms = event.modifiers.has(CKeyModifiers::kAlt) || wheelZooms();
    if (!isEnabled() || !isActive() || !zooms)
        return CScalePane::mouseWheel(event, axes, count);
    if (!event.modifiers.has(CKeyModifiers::kPageScroll))
        setZoom(tenthOfAStep(count));
    else if (count != 0)
        count > 0 ? zoomOut() : zoomIn();
    return true;
}

// Ten notches of the wheel are a step.
double CZoomPane::tenthOfAStep(int32_t count) const
{
    if (count == 0)
        return m_zoom;
    const bool isOut = count > 0;
    const double first = isOut ? nextZoomOut(m_zoom) : nextZoomIn(m_zoom);
    const double second = isOut ? nextZoomIn(first) : nextZoomOut(first);
    // From the step behind to the one ahead.
    if (first == second)
        return m_zoom;
    const double notches = roundToNearest((m_zoom - second) / (first - second) * 10);
    return second + clampDouble((notches + 1) / 10, 0, 1) * (first - second);
}

}
