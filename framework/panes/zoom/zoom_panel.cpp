#include "framework/panes/zoom/zoom_panel.h"

#include "framework/controls/axis.h"
#include "framework/controls/buttons/icon_button.h"
#include "framework/controls/progress_bar.h"
#include "framework/controls/sliders/slider_control.h"
#include "framework/core/values/rect_math.h"
#include "framework/drawing/draw_tools.h"
#include "framework/drawing/widget_skin.h"
#include "framework/views/builders/attribute_readers.h"
#include "framework/views/builders/view_builder.h"
#include "framework/views/menus/menu_opener.h"

namespace Zalmo {

namespace {

const CPaneBuilder<CZoomPanel> panelBuilder("CZoomPanel");
const CPaneBuilder<CZoomProgressCombo> comboBuilder("CZoomProgressCombo");

constexpr int32_t kHeight = 18;
constexpr int32_t kButtonWidth = 19;
constexpr int32_t kArrowWidth = 17;
constexpr int32_t kMargin = 2;

constexpr const char* kDecButton = "Zalmo/ZoomPanel/DecButton";
constexpr const char* kIncButton = "Zalmo/ZoomPanel/IncButton";

InScrollGap readGap(const CBuildContext& context)
{
    return InScrollGap { context.getBoolOr("in_scroll_gap", false) };
}

Background windowBackground()
{
    return { CDrawTools::instance(true)->getBrush(kBrush_Window), {} };
}

}

// The zoom.

CPoint CZoomPanel::getDefaultSize(InScrollGap gap)
{
    return gap == InScrollGap::Yes ? CPoint(s_defaultWidth, CScrollbarControl::kDefaultThickness)
                                   : CPoint(s_defaultWidth + 1, kHeight);
}

void CZoomPanel::declareConstants(CBuildContext& context)
{
    context.defineConstant("kZoomPanel_DefaultWidth", s_defaultWidth);
}

void CZoomPanel::fillDefaults(CBuildContext& context)
{
    const CPoint size = getDefaultSize(readGap(context));
    context.attributes.setDefaultSize(size.x, size.y);
}

CZoomPanel::CZoomPanel(CView& parent, const ViewParameters& parameters, InScrollGap gap)
    : CPane(parent, parameters)
    , m_gap(gap)
{
    makeButtons();
}

CZoomPanel::CZoomPanel(CView& parent, const CBuildContext& context)
    : CPane(parent, context)
    , m_gap(readGap(context))
{
    makeButtons();
}

void CZoomPanel::makeButtons()
{
    struct Button
    {
        const char* id;
        const char* picture;
        CPoint offset;
        uint32_t binding;
    };
    constexpr Button kButtons[] = {
        { kDecButton, "ZoomMinus.png", { 2, 0 }, kBind_FixedBottomLeft },
        { kIncButton, "ZoomPlus.png", { 0, 0 }, kBind_FixedBottomRight },
    };
    const CRect frame = getContentRect();
    int32_t left = frame.left;
    for (const auto& [id, picture, offset, binding] : kButtons) {
        new CIconButton(*this,
            { .frame = { left, frame.top, left + kButtonWidth, frame.bottom }, .binding = binding, .id = id },
            { CPicture(CStr(picture)), offset }, kButtonStyle_None);
        left += kButtonWidth;
    }
}

CIconButton* CZoomPanel::getDecButton() const
{
    return dynamic_cast<CIconButton*>(findChildById(kDecButton, Search::AllLevels));
}

CIconButton* CZoomPanel::getIncButton() const
{
    return dynamic_cast<CIconButton*>(findChildById(kIncButton, Search::AllLevels));
}

CRect CZoomPanel::getButtonsRect() const
{
    return rectAt(originOf(getContentRect()), { 2 * kButtonWidth, kHeight });
}

CRect CZoomPanel::getTextRect() const
{
    const CRect frame = getContentRect();
    return { frame.left + 2 * kButtonWidth, frame.top, frame.right, frame.bottom };
}

CRect CZoomPanel::getArrowRect() const
{
    const CRect frame = getContentRect();
    return { frame.right - kArrowWidth - kMargin, frame.top, frame.right, frame.bottom };
}

void CZoomPanel::setZoom(double zoom)
{
    if (std::exchange(m_zoom, zoom) != zoom && isVisible())
        invalidateRegionClipped(CRegion(getTextRect()));
}

void CZoomPanel::setMenu(CMenu* menu)
{
    m_menu = menu;
    if (isVisible())
        invalidateRegionClipped(CRegion(getTextRect()));
}

CStr CZoomPanel::getZoomText() const
{
    CStr text("$$$/Zalmo/ZoomPanel/ZoomStr=^0%");
    text.localize();
    text.replaceArgument(0, CStr::fromDoubleLocalized(m_zoom * 100, 1, CStr::Digits::AsNeeded));
    return text;
}

Background CZoomPanel::getBackgroundBrush() const
{
    return windowBackground();
}

void CZoomPanel::draw(const CPaintRecord& record)
{
    paint(record);
    const bool canBeUsed = isEnabled() && isReachable();
    const CRect field = getTextRect();
    CWidgetSkin(record.port, field)
        .paintPopupButton(field, kArrowWidth, { .isPressed = m_isPressed, .isEnabled = canBeUsed });

    CDrawTools& tools = *CDrawTools::instance(true);
    CFont font = getFontByKind(kFont_UISmall);
    font.setTextColor(tools.getColor(canBeUsed ? kColor_Text : kColor_DisabledText));
    record.port.drawAlignedText(getZoomText(),
        { field.left + kMargin, field.top + kMargin, field.right - kArrowWidth - kMargin,
            field.bottom - kMargin },
        font, HorizontalAlignment::Center, VerticalAlignment::Center);
}

void CZoomPanel::setState(bool isPressed, bool isRollover)
{
    const bool wasPressed = std::exchange(m_isPressed, isPressed);
    const bool wasRollover = std::exchange(m_isRollover, isRollover);
    if (wasPressed != isPressed || wasRollover != isRollover)
        redrawSelfRegion(CRegion(getTextRect()), Paint::Now);
}

void CZoomPanel::updateHover(const CPointerEvent& event)
{
    setState(m_isPressed, containsPoint(getArrowRect(), event.position.floorToPoint()));
}

void CZoomPanel::primaryMouseDown(const CMouseEvent& event)
{
    const CRect field = getTextRect();
    if (containsPoint(field, event.position.floorToPoint()))
        openMenuFor(*this, this, m_menu.get(), event, { originOf(field), 0, 1 },
            // The mouse may be anywhere afterwards.
            [this](bool isOpen) { setState(isOpen, isOpen && m_isRollover); });
}

// The zoom with a progress bar.

CPoint CZoomProgressCombo::getDefaultSize(InScrollGap gap)
{
    const CPoint panel = CZoomPanel::getDefaultSize(gap);
    return { panel.x + s_progressWidth, panel.y };
}

void CZoomProgressCombo::declareConstants(CBuildContext& context)
{
    context.defineConstant("kZoomCombo_DefaultWidth", getDefaultSize(InScrollGap::Yes).x);
}

void CZoomProgressCombo::fillDefaults(CBuildContext& context)
{
    const CPoint size = getDefaultSize(readGap(context));
    context.attributes.setDefaultSize(size.x, size.y);
}

CZoomProgressCombo::CZoomProgressCombo(CView& parent, const ViewParameters& parameters, InScrollGap gap)
    : CPane(parent, parameters.with(kView_Target))
    , m_gap(gap)
{
    makeControls();
}

CZoomProgressCombo::CZoomProgressCombo(CView& parent, const CBuildContext& context)
    : CPane(parent, context, readViewParameters(context, &parent).with(kView_Target))
    , m_gap(readGap(context))
{
    makeControls();
}

void CZoomProgressCombo::makeControls()
{
    const CRect frame = getContentRect();
    const int32_t middle = frame.left + CZoomPanel::getDefaultSize(m_gap).x;
    m_zoom = new CZoomPanel(*this,
        { .frame = { frame.left, frame.top, middle, frame.bottom },
            .binding = kBind_YSizeable | kBind_Left,
            .id = "Zalmo/ZoomProgressCombo/Zoom" },
        m_gap);
    const int32_t top = frame.top + 2;
    m_progress = new CSystemProgress(*this,
        { .frame = { middle + 1, top, frame.right - 1, top + CSystemProgress::kDefaultHeight },
            .binding = kBind_XSizeable | kBind_Top,
            .id = "Zalmo/ZoomProgressCombo/Progress" },
        CProgressBar::AutoHide::Yes);
}

Background CZoomProgressCombo::getBackgroundBrush() const
{
    return windowBackground();
}

void CZoomProgressCombo::draw(const CPaintRecord& record)
{
    CRect frame = getContentRect();
    // Over the line beside the scroll bar.
    frame.left -= m_gap == InScrollGap::Yes;
    record.port.fillRect(frame, getBackgroundBrush().brush);
}

}
