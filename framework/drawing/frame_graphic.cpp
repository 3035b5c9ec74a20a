#include "framework/drawing/frame_graphic.h"

#include "framework/core/process/process.h"
#include "framework/drawing/draw_tools.h"
#include "framework/drawing/system_port.h"

namespace Zalmo {

namespace {

constexpr CRect kOnePixel { 1, 1, 1, 1 };

// A line of its own, a little away from the brightness of the interface.
CBrush makeLineBrush()
{
    const auto brightness = static_cast<float>(CProcess::getCurrent()->getScale());
    const float level = brightness < 0.47F ? brightness + 0.24F : brightness - 0.24F;
    const auto gray = static_cast<uint8_t>(static_cast<int32_t>(level * 255));
    return CBrush(CColor(gray, gray, gray));
}

// The corners between the two belong to neither.
CSystemPort::BorderBrushes shaded(const CBrush& topLeft, const CBrush& bottomRight, const CBrush& between)
{
    return { .left = &topLeft,
        .topLeft = &topLeft,
        .top = &topLeft,
        .topRight = &between,
        .right = &bottomRight,
        .bottomRight = &bottomRight,
        .bottom = &bottomRight,
        .bottomLeft = &between };
}

CSystemPort::BorderBrushes withCorners(const CBrush& edge, const CBrush& corner)
{
    return { &edge, &corner, &edge, &corner, &edge, &corner, &edge, &corner };
}

CColor darkened(CColor color)
{
    const auto part = [](uint8_t value) { return static_cast<uint8_t>(value * 3 / 4); };
    return { part(color.red()), part(color.green()), part(color.blue()) };
}

}

void CFrameGraphic::draw(CSystemPort& port)
{
    CDrawTools& tools = *CDrawTools::instance(true);
    const CRect inner { m_rect.left + 1, m_rect.top + 1, m_rect.right - 1, m_rect.bottom - 1 };
    const CBrush light = tools.getBrush(10);
    const CBrush shadow = tools.getBrush(12);
    const auto fillFrame = [&](int brush) { port.fillFrame(m_rect, kOnePixel, tools.getBrush(brush)); };
    const auto fillEdges = [&](bool left, bool top, bool right, bool bottom) {
        const CBrush brush = tools.getBrush(34);
        const auto ifWanted = [&](bool isWanted) { return isWanted ? &brush : nullptr; };
        port.fillEdges(m_rect, kOnePixel,
            { ifWanted(left), ifWanted(top), ifWanted(right), ifWanted(bottom) },
            CSystemPort::WinningEdges::BottomRight);
    };

    switch (m_style) {
    case 1:
    case 2:
    case 6:
    case 10:
        return fillFrame(22);
    case 3:
        return fillFrame(8);
    case 4:
        return fillFrame(10);
    case 5:
        return fillFrame(12);
    case 7:
    case 13:
        return fillFrame(23);
    case 8:
        return port.fillBorderParts(m_rect, kOnePixel, shaded(shadow, light, shadow));
    case 9:
        return port.fillBorderParts(m_rect, kOnePixel, shaded(light, shadow, shadow));
    case 11:
        port.fillBorderParts(m_rect, kOnePixel, shaded(light, shadow, shadow));
        return port.fillBorderParts(inner, kOnePixel, shaded(shadow, light, light));
    case 12:
        port.fillBorderParts(m_rect, kOnePixel, withCorners(light, tools.getBrush(5)));
        return port.fillBorderParts(
            inner, kOnePixel, withCorners(CBrush(darkened(tools.getColor(6))), light));
    case 50:
        return fillEdges(true, false, false, false);
    case 51:
        return fillEdges(false, true, false, false);
    case 52:
        return fillEdges(false, false, true, false);
    case 53:
        return fillEdges(false, false, false, true);
    case 54:
        return fillEdges(true, false, true, false);
    case 55:
        return fillEdges(false, true, false, true);
    case 60:
        return port.fillRect({ m_rect.left, m_rect.top, inner.left, m_rect.bottom }, makeLineBrush());
    case 61:
        return port.fillRect({ m_rect.left, m_rect.top, m_rect.right, inner.top }, makeLineBrush());
    case 62:
        return port.fillRect({ inner.right, m_rect.top, m_rect.right, m_rect.bottom }, makeLineBrush());
    case 63:
        return port.fillRect({ m_rect.left, inner.bottom, m_rect.right, m_rect.bottom }, makeLineBrush());
    }
}

bool CFrameGraphic::needsBackdrop() const
{
    return m_style == 1 || m_style == 2 || m_style == 6 || m_style == 7 || m_style == 13;
}

CRect CFrameGraphic::getStyleInsets(uint32_t style)
{
    switch (style) {
    case 1:
    case 2:
    case 6:
    case 7:
    case 11:
    case 12:
    case 13:
        return { 2, 2, 2, 2 };
    case 3:
    case 4:
    case 5:
    case 8:
    case 9:
    case 10:
        return kOnePixel;
    case 50:
    case 60:
        return { 1, 0, 0, 0 };
    case 51:
    case 61:
        return { 0, 1, 0, 0 };
    case 52:
    case 62:
        return { 0, 0, 1, 0 };
    case 53:
    case 63:
        return { 0, 0, 0, 1 };
    case 54:
        return { 1, 0, 1, 0 };
    case 55:
        return { 0, 1, 0, 1 };
    }
    return {};
}

CRect CFrameGraphic::insetRect(const CRect& rect, uint32_t style)
{
    const CRect insets = getStyleInsets(style);
    return { rect.left + insets.left, rect.top + insets.top, rect.right - insets.right,
        rect.bottom - insets.bottom };
}

CRect CFrameGraphic::outsetRect(const CRect& rect, uint32_t style)
{
    const CRect insets = getStyleInsets(style);
    return { rect.left - insets.left, rect.top - insets.top, rect.right + insets.right,
        rect.bottom + insets.bottom };
}

CRegion CFrameBorder::getOuterRegion(const CRect& frame) const
{
    return CRegion(CFrameGraphic::outsetRect(frame, m_style));
}

CRegion CFrameBorder::getBorderRegion(const CRect& frame) const
{
    CRegion border;
    CRegion::subtract(getOuterRegion(frame), CRegion(frame), border);
    return border;
}

void CFrameBorder::draw(const CPaintRecord& record, const CRect& frame)
{
    CFrameGraphic graphic(CFrameGraphic::outsetRect(frame, m_style), m_style);
    if (graphic.needsBackdrop())
        owner()->paint(record);
    owner()->getWindowPort().drawGraphic(graphic);
}

}
