#include "toolkit_backend/widgets/panel_widget.h"

#include "framework/core/values/rect_math.h"
#include "framework/drawing/screen_port.h"
#include "toolkit_backend/conversions.h"
#include "toolkit_backend/widgets/tab_widget.h"
#include "toolkit_backend/widgets/tabbed_panel_widget.h"

namespace Vantix {

using namespace Zalmo;

// The control.

ZalmoPanelCtrl::ZalmoPanelCtrl(ZalmoWidget& widget, CView& parent, const ViewParameters& parameters,
    uint32_t frameStyle, const CFont& font)
    : WidgetControl(widget, parent, parameters, frameStyle)
    , m_font(font)
    , m_frameWidth(getEffectiveInsets().left, getEffectiveInsets().top)
    , m_titleHeight(measureTitleHeight())
    , m_titleInsert(*new CFrameInsert(*this, { .binding = kBind_SizeTop }, CFrameInsert::kTop))
    , m_titleText(*new CStaticText(m_titleInsert, { .binding = kBind_FixedTopLeft },
          { .font = font, .alignX = kAlign_Center, .alignY = kAlign_Center }))
    , m_content(*new ChildrenPane(*this, ViewParameters(), uint32_t { kFrameEmpty }))
{
}

int32_t ZalmoPanelCtrl::measureTitleHeight() const
{
    const int32_t height = CDesktopPort().getFontMetrics(m_font).lineHeight() + 1;
    return height + height % 2;
}

int32_t ZalmoPanelCtrl::getTitleWidth() const
{
    return m_title.isEmpty() ? 0 : CDesktopPort().getTextWidth(m_title, m_font);
}

void ZalmoPanelCtrl::setTitle(const CStr& title)
{
    m_title = title;
    placeTitle();
    m_titleText.setText(title, Paint::Later);
}

void ZalmoPanelCtrl::setFont(const CFont& font)
{
    m_font = font;
    m_titleHeight = measureTitleHeight();
    m_titleText.setFont(font, Paint::Later);
    placeTitle();
}

void ZalmoPanelCtrl::placeTitle()
{
    constexpr int32_t kIndent = 10;
    constexpr int32_t kSpace = 10;
    const int32_t width = m_title.isEmpty() ? 0 : getTitleWidth() + kSpace;
    m_titleInsert.setFrame(rectAt({ m_frameWidth.x + kIndent, 0 }, { width, m_titleHeight }));
    m_titleText.setFrame({ 0, 0, width, m_titleHeight });
    setInsets({ 0, m_title.isEmpty() ? 0 : m_titleHeight, 0, 0 });
}

void ZalmoPanelCtrl::setBounds(CRect bounds)
{
    constexpr int32_t kLine = 2;
    const auto widen = [this](int32_t begin, int32_t& end, int32_t& frameWidth) {
        if (end != begin)
            return;
        if (getFrameStyle() != kFrameEtched)
            frameWidth = kLine;
        end = begin + frameWidth;
    };
    widen(bounds.left, bounds.right, m_frameWidth.x);
    widen(bounds.top, bounds.bottom, m_frameWidth.y);
    setFrame(bounds);
    placeTitle();
}

void ZalmoPanelCtrl::placeContent(bool beginsAtCorner)
{
    CRect content = getInteriorRect(kInterior_FrameInterior);
    if (beginsAtCorner)
        content.left = content.top = 0;
    else if (content.top != m_frameWidth.y)
        content.top -= (m_titleHeight - m_frameWidth.y) / 2;
    m_content.setFrame(content);
}

Size ZalmoPanelCtrl::getFrameAllowance(bool hasTitle) const
{
    const CRect insets = getEffectiveInsets();
    const int32_t top = hasTitle ? (m_frameWidth.y + m_titleHeight) / 2 : insets.top;
    return { insets.left + insets.right, top + insets.bottom };
}

// The widget.

ZalmoPanelWidget::ZalmoPanelWidget(ElementBase& element)
    : ZalmoWidget(element, "Vantix/ObjIDs/Panel")
{
    const auto frameStyle = static_cast<uint32_t>(this->element().getBorderStyle());
    setFrameworkControl(
        new ZalmoPanelCtrl(*this, getParentView(), parametersWith(0), frameStyle, getFrameworkFont()));
}

std::unique_ptr<UIWidget> ZalmoPanelWidget::make(ElementBase& element, int)
{
    if (dynamic_cast<ZalmoTabbedPanelWidget*>(FrameworkWidget::of(element.getParent())))
        return std::make_unique<ZalmoTabWidget>(element);
    if (element.getElementType() == "tabbedpanel")
        return std::make_unique<ZalmoTabbedPanelWidget>(element);
    return std::make_unique<ZalmoPanelWidget>(element);
}

CView* ZalmoPanelWidget::getContentView() const
{
    return isValid() ? &panel().getContentPane() : nullptr;
}

Size ZalmoPanelWidget::getMinimumSize() const
{
    constexpr int kAroundTitle = 40;
    const int32_t title = panel().getTitleWidth();
    return { title ? title + kAroundTitle : 0, 0 };
}

Size ZalmoPanelWidget::getPreferredSize() const
{
    // What the layout before has made of it is no wish.
    if (!getElement().hasPropertyValue(kVnProperty_Size))
        return {};
    const CRect interior = panel().getInteriorRect(kInterior_FrameInterior);
    return isEmptyRect(interior) ? Size() : Size { widthOf(interior), heightOf(interior) };
}

Size ZalmoPanelWidget::getFrameSize(Size content)
{
    // The element may have a title that the control does not know yet.
    const Variant text = getElement().getPropertyValue(kVnProperty_Text);
    const bool hasTitle = !panel().getTitle().isEmpty() || (!text.isMissing() && !text.toString().isEmpty());
    const Size frame = panel().getFrameAllowance(hasTitle);
    return { content.width + frame.width, content.height + frame.height };
}

void ZalmoPanelWidget::setBounds(const VxCore::Rect& bounds)
{
    panel().setBounds(toFrameworkRect(bounds));
    placeContent();
}

void ZalmoPanelWidget::fontChanged(const CFont& font)
{
    panel().setFont(font);
    placeContent();
}

String ZalmoPanelWidget::getText()
{
    return toVxString(panel().getTitle());
}

void ZalmoPanelWidget::setText(const String& text)
{
    panel().setTitle(toFrameworkString(text));
    placeContent();
}

}
