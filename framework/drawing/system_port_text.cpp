/*
 * Measures, shortens and draws text with GDI. Each measurement or drawing selects its font first,
 * because GDI measures with whatever font the context holds. Text with a mnemonic goes through
 * DrawTextW, which understands the ampersand, and other single lines through the plainer extent
 * and TextOutW calls. drawAlignedText reduces a rectangle to a point and an anchor for drawText,
 * which turns the anchor into a baseline.
 */
#include "framework/core/text/localize.h"
#include "framework/core/values/rect_math.h"
#include "framework/drawing/draw_tools.h"
#include "framework/drawing/system_port.h"
#include "standins/windows/device_context.h"
#include "standins/windows/text_drawing.h"

namespace Zalmo {

namespace {

// Without a mnemonic an ampersand is ordinary text. With one, "&File" appears as File with its F
// underlined, or without the underline when hidden.
UINT mnemonicFormat(uint32_t flags)
{
    if (!(flags & kTextHasMnemonic))
        return DT_NOPREFIX;
    return flags & kTextHidesMnemonic ? DT_HIDEPREFIX : 0;
}

UINT alignmentFormat(HorizontalAlignment alignment)
{
    switch (alignment) {
    case HorizontalAlignment::Center:
        return DT_CENTER;
    case HorizontalAlignment::Right:
        return DT_RIGHT;
    default:
        return DT_LEFT;
    }
}

// DT_CALCRECT draws nothing and resizes the rectangle instead. A single line sets its right edge,
// so a width of 0 will do; wrapped text breaks at the width and grows downwards.
CPoint measure(HDC context, const std::u16string& text, int32_t width, UINT format)
{
    RECT rect { 0, 0, width, 0 };
    DrawTextW(context, text.c_str(), static_cast<INT>(text.size()), &rect, format | DT_CALCRECT);
    return { rect.right - rect.left, rect.bottom - rect.top };
}

}

// The first flag that applies wins: disabled, then brush, then pen. Without one, the color already
// in the context stays.
void CSystemPort::selectTextColor(HDC context, uint32_t flags)
{
    if (flags & kTextDisabled)
        SetTextColor(context, colorToCOLORREF(CDrawTools::instance(true)->getColor(kColor_DisabledText)));
    else if (flags & kTextInBrushColor)
        SetTextColor(context, colorToCOLORREF(m_brush.color()));
    else if (flags & kTextInPenColor)
        SetTextColor(context, colorToCOLORREF(m_pen.color()));
}

FontMetrics CSystemPort::getFontMetrics(const CFont& font)
{
    setFont(font);
    TEXTMETRICW metrics {};
    GetTextMetricsW(getDC(), &metrics);
    return { metrics.tmAscent, metrics.tmDescent, metrics.tmExternalLeading, metrics.tmMaxCharWidth };
}

int32_t CSystemPort::getTextWidth(const CStr& text, const CFont& font, uint32_t flags)
{
    setFont(font);
    const std::u16string units = text.wstring();
    // GetTextExtentPoint32W would count the ampersand too, so the width has to come from
    // DrawTextW.
    if (flags & kTextHasMnemonic)
        return measure(getDC(), units, 0, DT_SINGLELINE | mnemonicFormat(flags)).x;
    SIZE size {};
    GetTextExtentPoint32W(getDC(), units.c_str(), static_cast<INT>(units.size()), &size);
    return size.cx;
}

CPoint CSystemPort::getTextSize(const CStr& text, const CFont& font, int32_t width, uint32_t flags)
{
    setFont(font);
    const bool wraps = flags & kTextWraps;
    const UINT format = (wraps ? DT_WORDBREAK : DT_SINGLELINE) | mnemonicFormat(flags);
    return measure(getDC(), text.wstring(), wraps ? width : 0, format);
}

namespace {

// With "..." as ellipsis and 5 of "abcdefgh" kept, Start gives "...defgh", End "abcde..." and the
// remaining mode "abc...gh", where the odd character stays in front. No more may be kept than the
// text has.
CStr shortened(const CStr& text, uint32_t kept, const CStr& ellipsis, Truncation mode)
{
    const uint32_t length = text.length();
    uint32_t atStart = (kept + 1) / 2;
    if (mode == Truncation::Start)
        atStart = 0;
    else if (mode == Truncation::End)
        atStart = kept;
    const uint32_t atEnd = kept - atStart;
    return CStr(text, 0, atStart) + ellipsis + CStr(text, length - atEnd, atEnd);
}

}

void CSystemPort::truncateText(CStr& text, const CFont& font, int32_t width, Truncation mode, uint32_t flags)
{
    const int32_t limit = std::max(width - 2, 1);
    if (mode == Truncation::None || getTextWidth(text, font, flags) <= limit)
        return;
    CStr ellipsis("$$$/Zalmo/Ellipsis=...");
    ellipsis.localize();

    const uint32_t length = text.length();
    // A binary search that starts at the largest power of two below the length. If 6 of 10
    // characters fit beside the ellipsis, 8 is too wide, 4 and then 6 fit, and 7 is too wide.
    uint32_t step = 1;
    while (2 * step < length)
        step *= 2;
    uint32_t kept = 0;
    CStr best;
    for (; step > 0; step /= 2) {
        // Keeping every character would shorten nothing, so such a step is passed over.
        if (kept + step >= length)
            continue;
        CStr candidate = shortened(text, kept + step, ellipsis, mode);
        if (getTextWidth(candidate, font, flags) > limit)
            continue;
        best = std::move(candidate);
        kept += step;
    }
    // Empty if not even one character fits beside the ellipsis.
    text = best;
}

namespace {

// How far below the anchor the baseline lies.
int32_t baselineBelow(TextAnchor anchor, const TEXTMETRICW& font)
{
    switch (anchor) {
    case TextAnchor::LineTop:
        return font.tmAscent + font.tmExternalLeading;
    case TextAnchor::CellTop:
        return font.tmAscent;
    case TextAnchor::CellMiddle:
        // Centers the cell on the anchor: ascent 12 and descent 4 give 17 / 2 - 4 = 4, so the cell
        // reaches from 8 above to 8 below.
        return (font.tmAscent + 1 + font.tmDescent) / 2 - font.tmDescent;
    case TextAnchor::Baseline:
        return 0;
    case TextAnchor::CellBottom:
        return -font.tmDescent;
    case TextAnchor::LineBottom:
        return -font.tmExternalLeading - font.tmDescent;
    }
    return 0;
}

int32_t middleOf(int32_t low, int32_t high)
{
    // The sum is made in 64 bits, as two large edges could overflow 32.
    return static_cast<int32_t>((int64_t { low } + high) / 2);
}

void drawUnits(HDC context, const std::u16string& text, CPoint baseline, HorizontalAlignment horizontal)
{
    UINT alignment = TA_LEFT;
    if (horizontal == HorizontalAlignment::Center)
        alignment = TA_CENTER;
    else if (horizontal == HorizontalAlignment::Right)
        alignment = TA_RIGHT;
    const UINT former = SetTextAlign(context, TA_BASELINE | alignment);
    TextOutW(context, baseline.x, baseline.y, text.c_str(), static_cast<INT>(text.size()));
    // DrawTextW expects the default alignment, so this change must not outlast the call.
    SetTextAlign(context, former);
}

}

void CSystemPort::drawText(const CStr& text, CPoint point, const CFont& font, HorizontalAlignment horizontal,
    TextAnchor anchor, uint32_t flags)
{
    HDC context = resetDC();
    setFont(font);
    selectTextColor(context, flags);
    TEXTMETRICW metrics {};
    GetTextMetricsW(context, &metrics);
    const CPoint baseline = movedPoint(point, 0, baselineBelow(anchor, metrics));
    const std::u16string units = text.wstring();
    if (!(flags & kTextHasMnemonic)) {
        drawUnits(context, units, baseline, horizontal);
        return;
    }

    const UINT format = DT_SINGLELINE | mnemonicFormat(flags);
    const CPoint size = measure(context, units, 0, format);
    int32_t before = 0;
    if (horizontal == HorizontalAlignment::Center)
        before = size.x / 2;
    else if (horizontal == HorizontalAlignment::Right)
        before = size.x;
    // DrawTextW goes by a rectangle, not a baseline, so it gets one of the measured size whose top
    // lies the ascent above the baseline. Centered text 41 wide starts 20 to the left of the
    // point.
    const CRect place = rectAt(movedPoint(baseline, -before, -metrics.tmAscent), size);
    RECT rect { place.left, place.top, place.right, place.bottom };
    DrawTextW(
        context, units.c_str(), static_cast<INT>(units.size()), &rect, format | alignmentFormat(horizontal));
}

void CSystemPort::drawAlignedText(const CStr& text, const CRect& rect, const CFont& font,
    HorizontalAlignment horizontal, VerticalAlignment vertical, uint32_t flags)
{
    if (isEmptyRect(rect))
        return;
    // The rectangle supplies just a point, and the text is neither wrapped nor cut to it. At the
    // top and bottom the external leading is left free; in the middle it does not count.
    CPoint point { rect.left, rect.top };
    if (horizontal == HorizontalAlignment::Center)
        point.x = middleOf(rect.left, rect.right);
    else if (horizontal == HorizontalAlignment::Right)
        point.x = rect.right;
    TextAnchor anchor = TextAnchor::LineTop;
    if (vertical == VerticalAlignment::Center) {
        point.y = middleOf(rect.top, rect.bottom);
        anchor = TextAnchor::CellMiddle;
    } else if (vertical == VerticalAlignment::Bottom) {
        point.y = rect.bottom;
        anchor = TextAnchor::LineBottom;
    }
    drawText(text, point, font, horizontal, anchor, flags);
}

void CSystemPort::drawWrappedText(const CStr& text, const CRect& rect, const CFont& font,
    const CBrush& background, HorizontalAlignment horizontal, uint32_t flags)
{
    HDC context = resetDC();
    setBackground(background);
    setFont(font);
    selectTextColor(context, flags);
    const std::u16string units = text.wstring();
    RECT area { rect.left, rect.top, rect.right, rect.bottom };
    // Lines start at the top of the area, and without DT_NOCLIP whatever reaches beyond it is cut
    // off.
    DrawTextW(context, units.c_str(), static_cast<INT>(units.size()), &area,
        DT_WORDBREAK | mnemonicFormat(flags) | alignmentFormat(horizontal));
}

}
