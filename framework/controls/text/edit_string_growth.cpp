#include "framework/controls/sliders/slider_control.h"
#include "framework/controls/text/edit_string.h"
#include "framework/drawing/screen_port.h"

namespace Zalmo {

namespace {

// No screen is larger, in pixels or lines.
constexpr int32_t kMost = 32767;

// One side of a frame.
struct Span
{
    int32_t first;
    int32_t last;

    int32_t length() const { return last - first; }
    // Inside the limits as far as there is room.
    Span within(Span limits) const
    {
        Span moved = *this;
        moved.moveBy(std::min(limits.last - moved.last, 0));
        moved.moveBy(std::max(limits.first - moved.first, 0));
        return { std::clamp(moved.first, limits.first, std::max(limits.first, limits.last)),
            std::clamp(moved.last, limits.first, std::max(limits.first, limits.last)) };
    }
    void moveBy(int32_t delta)
    {
        first += delta;
        last += delta;
    }
};

// Which part of the side stays: 0 its beginning, 1 the middle, 2 the end.
Span withLength(Span span, int32_t length, int32_t kept)
{
    const int32_t first = kept == 1 ? span.first + span.length() / 2 - length / 2
        : kept == 2                 ? span.last - length
                                    : span.first;
    return { first, first + length };
}

constexpr int32_t keptPart(int32_t anchor, bool isVertical)
{
    if (anchor < kPos_TopLeft || anchor > kPos_BottomRight)
        return 0;
    return isVertical ? anchor / 3 : anchor % 3;
}

}

void CEditString::setAutoGrow(bool isOn)
{
    setOption(kEdit_AutoGrow, isOn);
    updateAutoGrow();
}

void CEditString::setGrowLimits(const GrowLimits& limits)
{
    m_look.grow = limits;
    updateAutoGrow();
}

void CEditString::updateAutoGrow()
{
    CWindowPort* port = getWindowPort();
    if (!getNativeWindow() || !isAutoGrow() || !port)
        return;
    growWidth(*port);
    if (hasOption(kEdit_MultiLine))
        growHeight(*port);
}

void CEditString::resizeWithin(CPoint size)
{
    const CRect frame = getFrame();
    const CRect limits = getParent()->getBounds();
    const int32_t anchor = m_look.grow.anchor;
    const Span x = withLength({ frame.left, frame.right }, size.x, keptPart(anchor, false))
                       .within({ limits.left, limits.right });
    const Span y = withLength({ frame.top, frame.bottom }, size.y, keptPart(anchor, true))
                       .within({ limits.top, limits.bottom });
    setFrame({ x.first, y.first, x.last, y.last });
}

void CEditString::growWidth(CSystemPort& port)
{
    const bool isMultiLine = hasOption(kEdit_MultiLine);
    const GrowLimits& limits = m_look.grow;
    const int32_t minimum = std::clamp(limits.minWidth, 3, kMost) + (isMultiLine ? 4 : 0);
    const int32_t maximum = std::max(std::min(limits.maxWidth, kMost), minimum);
    const CStr text = getShownText();
    int32_t needed = 0;
    if (text.isNotEmpty())
        needed = 4
            + (isMultiLine ? port.getTextSize(text, getFont(), maximum, kTextWraps).x
                           : port.getTextWidth(text, getFont()));
    const int32_t inset = frameInset(!hasOption(kEdit_NoFrame));
    const bool hasBar = isMultiLine && hasOption(kEdit_CanScroll);
    const int32_t width = std::clamp(needed, minimum, maximum)
        + std::max(m_look.margins.left + m_look.margins.right, inset)
        + (hasBar ? CScrollbarControl::kDefaultThickness + 1 : 0);
    const CRect frame = getFrame();
    if (width == widthOf(frame))
        return;
    resizeWithin({ width, heightOf(frame) });
    if (isMultiLine || needed > maximum)
        return;
    // The beginning of the text may have been out of sight.
    const Selection selection = getSelection();
    setSelection({ 0, 0 });
    setSelection(selection);
}

void CEditString::growHeight(CSystemPort& port)
{
    const GrowLimits& limits = m_look.grow;
    const int32_t minimum = std::clamp(limits.minLines, 1, kMost);
    const int32_t lines =
        std::clamp(getLineCount(), minimum, std::max(std::min(limits.maxLines, kMost), minimum));
    const int32_t height = lines * port.getFontMetrics(getFont()).lineHeight()
        + std::max(m_look.margins.top + m_look.margins.bottom, frameInset(!hasOption(kEdit_NoFrame)));
    const CRect frame = getFrame();
    if (height != heightOf(frame))
        resizeWithin({ widthOf(frame), height });
}

}
