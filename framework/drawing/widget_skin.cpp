/*
 * Paints widgets into an off-screen copy of the port and sends the result back in one transfer.
 * Paint methods open a Part, whose constructor calls begin and whose destructor calls end. The
 * outermost begin copies its rectangle from the port, and the matching end copies back what lies
 * inside the widget's rectangle. A begin at a deeper level makes no new copy, so rectangles
 * painted between an outer begin and end must lie within the outer one to appear. Shapes are built
 * in coordinates local to that copy, from colours chosen by the widget's state.
 */
#include "framework/drawing/widget_skin.h"

#include "framework/core/errors/exception.h"
#include "framework/core/values/rect_math.h"
#include "framework/drawing/draw_tools.h"
#include "framework/drawing/smooth_tools.h"
#include "framework/drawing/system_port.h"
#include "framework/platform/gdi_handle.h"
#include "framework/platform/win_sdk_wrapper.h"
#include "standins/windows/bitmap.h"
#include "standins/windows/device_context.h"
#include "standins/windows/gdiplus.h"
#include <algorithm>

namespace Zalmo {

namespace {

using namespace Smooth;

uint32_t themeColor(ColorKind kind)
{
    return CDrawTools::instance(true)->getColor(kind).argb();
}

// Replaces the top byte and keeps the lower three: 0xFF112233 with opacity 128 becomes 0x80112233.
constexpr uint32_t withOpacity(uint32_t argb, uint8_t opacity)
{
    return (argb & 0xFFFFFF) | uint32_t { opacity } << 24;
}

// Both ends are round over the given length.
Path makePill(const CFloatRect& rect, float end, bool isVertical)
{
    const auto [l, t, r, b] = rect;
    Path made = makePath();
    GpPath* const path = made.get();
    // One curve makes a whole end, with its control points in the two corners. It therefore stops
    // a quarter of the length short of the edge: with an end of 12 the tip lies 3 inside. The
    // straight sides come from GDI+, which joins the end of one curve to the start of the next,
    // and from closing the figure.
    if (isVertical) {
        GdipAddPathBezier(path, l, t + end, l, t, r, t, r, t + end);
        GdipAddPathBezier(path, r, b - end, r, b, l, b, l, b - end);
    } else {
        GdipAddPathBezier(path, r - end, t, r, t, r, b, r - end, b);
        GdipAddPathBezier(path, l + end, b, l, b, l, t, l + end, t);
    }
    GdipClosePathFigure(path);
    return made;
}

// The corners are round over the given length.
Path makeRoundRect(const CFloatRect& rect, float corner)
{
    const auto [l, t, r, b] = rect;
    Path made = makePath();
    GpPath* const path = made.get();
    // Both control points lie in the corner itself, which pulls the curve closer to it than a
    // circle's arc. With a length of 2 its middle is 0.25 from either edge.
    GdipAddPathBezier(path, l, t + corner, l, t, l, t, l + corner, t);
    GdipAddPathBezier(path, r - corner, t, r, t, r, t, r, t + corner);
    GdipAddPathBezier(path, r, b - corner, r, b, r, b, r - corner, b);
    GdipAddPathBezier(path, l + corner, b, l, b, l, b, l, b - corner);
    GdipClosePathFigure(path);
    return made;
}

struct PartColors
{
    ColorKind fill;
    ColorKind outline;
};

// The order of the tests is the order of precedence: disabled hides pressed, and pressed hides
// focused. A button that is pressed and focused therefore gets the pressed outline.
constexpr PartColors buttonColors(WidgetState state)
{
    if (!state.isEnabled)
        return { kColor_ButtonDisabled, kColor_ButtonDisabledOutline };
    if (state.isPressed)
        return { kColor_ButtonPressed, kColor_ButtonPressedOutline };
    return { kColor_Button, state.isFocused ? kColor_ButtonFocused : kColor_ButtonOutline };
}

// The precedence is that of buttonColors. A box that is on has its fill colour as outline too,
// until the focus replaces the outline.
constexpr PartColors boxColors(bool isOn, WidgetState state)
{
    if (!state.isEnabled)
        return isOn ? PartColors { kColor_BoxOnDisabled, kColor_BoxOnDisabled }
                    : PartColors { kColor_BoxDisabled, kColor_BoxDisabledOutline };
    if (state.isPressed)
        return isOn ? PartColors { kColor_BoxOnPressed, kColor_BoxOnPressed }
                    : PartColors { kColor_BoxPressed, kColor_BoxPressedOutline };
    PartColors colors =
        isOn ? PartColors { kColor_BoxOn, kColor_BoxOn } : PartColors { kColor_Box, kColor_BoxOutline };
    if (state.isFocused)
        colors.outline = kColor_BoxFocused;
    return colors;
}

// Around a dark box a thin line of the focus could hardly be seen.
Pen boxPen(PartColors colors)
{
    GpPen* pen = nullptr;
    // The width follows from the kind of colour, not from the state. boxColors gives the focus
    // colour just to boxes that are enabled and not pressed, so the others get the thin line.
    GdipCreatePen1(themeColor(colors.outline), colors.outline == kColor_BoxFocused ? 2 : 1, UnitPixel, &pen);
    OSThrowNull(pen);
    return Pen(pen);
}

// Boxes are drawn in a cell of this height, which is centred in a higher rectangle.
constexpr int32_t kCellHeight = 16;

uint32_t markColor(ColorKind kind, WidgetState state)
{
    // At half opacity the fill of the disabled box shows through the mark.
    return withOpacity(themeColor(kind), state.isEnabled ? 255 : 128);
}

// Centres vertically and stays at the left edge. The division is one of integers, so the cell
// starts at a whole offset: a height of 21 leaves 5 spare and moves the cell down by 2. A
// rectangle lower than the cell gets no offset, and the cell then reaches below it.
CFloatRect cellOf(const CFloatRect& rect)
{
    const int32_t spare = static_cast<int32_t>(rect.bottom - rect.top) - kCellHeight;
    const float top = rect.top + static_cast<float>(std::max(spare, 0) / 2);
    return { rect.left, top, rect.left + kCellHeight, top + kCellHeight };
}

float truncated(float value)
{
    return static_cast<float>(static_cast<int32_t>(value));
}

}

// A copy of a part of the port, with the same scale, whose top left corner is at (0, 0).
class CWidgetSkin::Offscreen
{
public:
    // A step that fails ends those before it.
    Offscreen(CSystemPort& port, const CRect& rect)
        : Offscreen(&port, rect)
    {
        // The delegated constructor has finished by now, so the object counts as constructed and
        // an exception from here on runs the destructor. That is why the members have null
        // defaults which the destructor can test.
        HDC source = port.getDC();
        // Without a source or an area the context and the graphics stay null. GDI+ calls on a null
        // graphics draw nothing, and copyBack returns early.
        if (!source || isEmptyRect(rect))
            return;
        const WinSDKWrapper& sdk = ZalmoSDKWrapper::instance();
        m_bitmap.reset(sdk.CreateCompatibleBitmap(source, widthOf(rect), heightOf(rect)));
        OSThrowNull(m_bitmap.get());
        m_context = sdk.CreateCompatibleDC(source);
        OSThrowNull(m_context);
        // Kept for the destructor: a bitmap cannot be deleted while it is selected into a context.
        m_initialBitmap = SelectObject(m_context, m_bitmap.get());
        StretchBlt(m_context, 0, 0, widthOf(rect), heightOf(rect), source, rect.left, rect.top, widthOf(rect),
            heightOf(rect), SRCCOPY);

        GpGraphics* graphics = nullptr;
        GdipCreateFromHDC(m_context, &graphics);
        OSThrowNull(graphics);
        m_graphics.reset(graphics);
        GdipSetPageUnit(graphics, UnitPixel);
        GdipSetSmoothingMode(graphics, SmoothingModeHighQuality);
        GdipSetCompositingQuality(graphics, CompositingQualityGammaCorrected);
    }
    Offscreen(const Offscreen&) = delete;
    Offscreen& operator=(const Offscreen&) = delete;
    ~Offscreen()
    {
        if (!m_context)
            return;
        // The graphics draws on the context and must go first. Then the initial bitmap is put
        // back, which frees m_bitmap from the context before the member's own destructor deletes
        // it.
        m_graphics.reset();
        SelectObject(m_context, m_initialBitmap);
        DeleteDC(m_context);
    }

    CRect toLocal(const CRect& rect) const { return movedRect(rect, -m_rect.left, -m_rect.top); }
    // Null where there is nothing to draw on: the window may have gone meanwhile.
    GpGraphics* graphics() const { return m_graphics.get(); }

    void copyBack(const CRect& widgetRect) const
    {
        if (!m_graphics)
            return;
        // GDI+ may still hold drawing back. It has to reach the bitmap before GDI reads from the
        // same context below.
        GdipFlush(m_graphics.get(), FlushIntentionSync);
        // Clipping happens here, not while drawing. A copy from 10 to 50 in a widget from 20 to 60
        // sends back 20 to 50, read from 10 to 40 in local coordinates.
        const CRect area = intersectRects(m_rect, widgetRect);
        const CRect from = toLocal(area);
        const float scale = m_port.getDeviceScale();
        // The source is given in scaled pixels, the destination in the port's own units. Fractions
        // are cut off: at a scale of 1.5 a length of 5 becomes 7.
        const auto pixels = [scale](int32_t length) {
            return static_cast<INT>(static_cast<float>(length) * scale);
        };
        ZalmoSDKWrapper::instance().StretchBlt(m_port.getDC(), area.left, area.top, widthOf(area),
            heightOf(area), m_context, pixels(from.left), pixels(from.top), pixels(widthOf(from)),
            pixels(heightOf(from)), SRCCOPY);
    }

private:
    Offscreen(CSystemPort* port, const CRect& rect)
        : m_port(*port)
        , m_rect(rect)
    {
    }

    CSystemPort& m_port;
    CRect m_rect;
    GdiHandle m_bitmap;
    HDC m_context = nullptr;
    HGDIOBJ m_initialBitmap = nullptr;
    Graphics m_graphics;
};

// Paints one part, from its beginning to its end, on a background of its own or on what is there.
class CWidgetSkin::Part
{
public:
    Part(CWidgetSkin& skin, const CRect& rect, Background background = Background::Filled)
        : m_skin(skin)
    {
        // This has to come first, since it makes the offscreen that the next lines use. The local
        // rectangle is relative to the outermost begin, so a nested part need not start at (0, 0).
        skin.begin(rect);
        const CRect local = skin.m_offscreen->toLocal(rect);
        bounds = CFloatRect(local);
        if (background == Background::Shown)
            return;
        GdipFillRectangleI(graphics(), makeBrush(skin.m_background.argb()).get(), local.left, local.top,
            widthOf(local), heightOf(local));
    }
    Part(const Part&) = delete;
    Part& operator=(const Part&) = delete;
    ~Part() { m_skin.end(); }

    // Positive amounts move the edges inwards, negative ones outwards.
    CFloatRect inset(float left, float top, float right, float bottom) const
    {
        return { bounds.left + left, bounds.top + top, bounds.right - right, bounds.bottom - bottom };
    }
    void fill(const Path& path, ColorKind color) const
    {
        GdipFillPath(graphics(), makeBrush(themeColor(color)).get(), path.get());
    }
    void outline(const Path& path, ColorKind color) const
    {
        GdipDrawPath(graphics(), makePen(themeColor(color)).get(), path.get());
    }
    // The point is the middle of the upper edge, not of the arrow. For (20, 8) the line runs from
    // (17, 8) down to (20, 11) and up to (23, 8).
    void drawArrow(float x, float y, WidgetState state) const
    {
        outline(makeLines({ { x - 3, y }, { x, y + 3 }, { x + 3, y } }),
            state.isEnabled ? kColor_ButtonArrow : kColor_DisabledText);
    }
    GpGraphics* graphics() const { return m_skin.m_offscreen->graphics(); }

    CFloatRect bounds;

private:
    CWidgetSkin& m_skin;
};

CWidgetSkin::CWidgetSkin(CSystemPort& port, const CRect& widgetRect, const CBrush* background)
    : m_port(port)
    , m_widgetRect(widgetRect)
    , m_background(background ? background->color() : CDrawTools::instance(true)->getColor(kColor_Face))
{
}

CWidgetSkin::~CWidgetSkin() = default;

void CWidgetSkin::begin(const CRect& drawingRect)
{
    // The level is raised after the copy has been made, so a failure here leaves it at 0 and the
    // next begin starts afresh.
    if (m_level == 0)
        m_offscreen = std::make_unique<Offscreen>(m_port, drawingRect);
    ++m_level;
}

void CWidgetSkin::end()
{
    // Inner ends just count down. The last one copies back before it drops the offscreen, and the
    // next begin then takes a new copy of the port.
    if (--m_level > 0)
        return;
    m_offscreen->copyBack(m_widgetRect);
    m_offscreen.reset();
}

void CWidgetSkin::paintPushButton(const CRect& rect, bool isDefault, WidgetState state)
{
    const ColorKind pressedColor = isDefault ? kColor_PushDefaultPressed : kColor_PushPressed;
    const Part part(*this, rect);
    // One pixel is left free on all sides so that the outline fits. A rectangle of 80 by 22 gives
    // a body of 78 by 20 and ends of 15. One of 22 by 20 would get ends of 13, but half its body's
    // width limits them to 10.
    const CFloatRect body = part.inset(1, 1, 1, 1);
    // The ends of one that is nearly as high as wide meet in the middle.
    const float end = std::min(truncated((body.bottom - body.top) * 0.75F), (body.right - body.left) / 2);
    const Path path = makePill(body, end, false);
    // A button that is not pressed gets no fill, so the view's background shows inside the
    // outline.
    if (state.isPressed)
        part.fill(path, pressedColor);
    if (!state.isEnabled)
        part.outline(path, kColor_PushDisabled);
    else if (state.isPressed)
        part.outline(path, pressedColor);
    else if (state.isFocused)
        part.outline(path, kColor_PushFocused);
    else
        part.outline(path, isDefault ? kColor_PushDefault : kColor_Push);
}

void CWidgetSkin::paintButtonBody(const CRect& rect, WidgetState state)
{
    const PartColors colors = buttonColors(state);
    const Part part(*this, rect);
    const Path path = makeChamferedRect(part.inset(1, 1, 1, 1));
    part.fill(path, colors.fill);
    part.outline(path, colors.outline);
}

void CWidgetSkin::paintCheckBox(const CRect& rect, CheckValue value, WidgetState state)
{
    // Mixed counts as marked and takes the colours of a checked box; the two differ in the mark
    // alone.
    const bool isMarked = value != CheckValue::Unchecked;
    const PartColors colors = boxColors(isMarked, state);
    const Part part(*this, rect);
    const CFloatRect cell = cellOf(part.bounds);
    // The box of 12 leaves a margin of 2 on each side of the cell of 16.
    const float x = cell.left + 2;
    const float y = cell.top + 2;
    const Path box = makeChamferedRect({ x, y, x + 12, y + 12 });
    part.fill(box, colors.fill);
    GdipDrawPath(part.graphics(), boxPen(colors).get(), box.get());
    if (!isMarked)
        return;
    // The bar of a mixed box lies at a half coordinate. Whole numbers are the middles of pixels,
    // so a pen of width 2 around y + 5.5 fills the rows 5 and 6 exactly.
    GpPen* pen = nullptr;
    GdipCreatePen1(markColor(kColor_BoxMark, state), 2, UnitPixel, &pen);
    const Path mark = value == CheckValue::Mixed
        ? makeLines({ { x + 3, y + 5.5F }, { x + 9, y + 5.5F } })
        : makeLines({ { x + 2, y + 5 }, { x + 5, y + 8 }, { x + 10, y + 3 } });
    GdipDrawPath(part.graphics(), Pen(pen).get(), mark.get());
}

void CWidgetSkin::paintRadioButton(const CRect& rect, bool isOn, WidgetState state)
{
    const PartColors colors = boxColors(isOn, state);
    const Part part(*this, rect);
    const CFloatRect cell = cellOf(part.bounds);
    // Circle and dot share their centre, 8 from the cell's left and top: 2 plus half of 12, and 6
    // plus half of 4.
    GdipFillEllipse(
        part.graphics(), makeBrush(themeColor(colors.fill)).get(), cell.left + 2, cell.top + 2, 12, 12);
    GdipDrawEllipse(part.graphics(), boxPen(colors).get(), cell.left + 2, cell.top + 2, 12, 12);
    if (isOn)
        GdipFillEllipse(part.graphics(), makeBrush(markColor(kColor_BoxMark, state)).get(), cell.left + 6,
            cell.top + 6, 4, 4);
}

void CWidgetSkin::paintPopupField(const CRect& rect, WidgetState state)
{
    // While pressed, the field keeps the pressed fill but shows the focus outline. A disabled
    // field is left as buttonColors made it.
    PartColors colors = buttonColors(state);
    if (state.isEnabled && state.isPressed)
        colors.outline = kColor_ButtonFocused;
    const Part part(*this, rect);
    const Path path = makeChamferedRect(part.inset(1, 1, 1, 1));
    part.fill(path, colors.fill);
    part.outline(path, colors.outline);
    // The height is halved as an integer to keep the arrow on whole pixels: a height of 21 puts
    // its upper edge at 9 and its tip at 12.
    part.drawArrow(
        part.bounds.right - 9, part.bounds.top + static_cast<float>((heightOf(rect) - 2) / 2), state);
}

void CWidgetSkin::paintPopupButton(const CRect& rect, int32_t buttonWidth, WidgetState state)
{
    const PartColors colors = buttonColors(state);
    const Part part(*this, rect);
    const auto [l, t, r, b] = part.inset(1, 1, 2, 1);
    // The button takes the right end of the field. With a width of 100, starting at 0, the right
    // edge is at 98, and a button 18 wide starts at 80 with its arrow at 89.
    const float button = r - static_cast<float>(buttonWidth);
    // Its left corners are those of a text field.
    const auto fieldFrom = [&](float left) {
        return makePolygon(
            { { left, t }, { r - 1, t }, { r, t + 1 }, { r, b - 1 }, { r - 1, b }, { left, b } });
    };
    // The fill covers the button alone, while the outline starts at the left of the whole field.
    // The line between them is drawn last, over the edge of the fill.
    part.fill(fieldFrom(button), colors.fill);
    part.outline(fieldFrom(l), colors.outline);
    part.outline(makeLines({ { button, t }, { button, b } }), colors.outline);
    part.drawArrow(r - static_cast<float>(buttonWidth / 2),
        part.bounds.top + static_cast<float>((heightOf(rect) - 2) / 2), state);
}

void CWidgetSkin::paintSliderTrack(const CRect& rect)
{
    const Part part(*this, rect);
    // The shorter side is the thickness, and the groove runs along the longer one. A square track
    // counts as vertical.
    const int32_t thickness = std::min(widthOf(rect), heightOf(rect));
    // No outline covers its edges: they lie between pixels, not in the middle of them.
    const CFloatRect groove = part.inset(-0.5F, -0.5F, 0.5F, 0.5F);
    part.fill(makePill(groove, static_cast<float>(thickness / 2), widthOf(rect) <= heightOf(rect)),
        kColor_SliderGroove);
}

void CWidgetSkin::paintSliderThumb(const CRect& rect, ThumbTip tip, WidgetState state)
{
    // What is already there stays visible around the thumb, so a track has to be painted before
    // it.
    const Part part(*this, rect, Background::Shown);
    const auto [l, t, r, b] = part.bounds;
    const auto pentagon = [&] {
        if (tip == ThumbTip::Left) {
            // Half the height is cut to a whole number and then doubled, which keeps the tip
            // exactly between the two sides. A height of 11 gives 5, and the far side lies at 10.
            const float half = truncated((b - t) / 2);
            const float shoulder = l + truncated(0.6F * (r - l));
            const float end = t + 2 * half;
            const float base = r - 1;
            return makePolygon(
                { { l, t + half }, { shoulder, end }, { base, end }, { base, t }, { shoulder, t } });
        }
        const float half = truncated((r - l) / 2);
        const float end = l + 2 * half;
        const bool isDown = tip == ThumbTip::Down;
        // The tapering part takes about 0.6 of the length whichever way it points; the factor is
        // measured from the top, hence the two values. With a height of 21, the shoulder is at 8
        // and the point at 20 for Down, and the shoulder at 12 and the point at 0 for Up.
        const float shoulder = t + truncated((isDown ? 0.4F : 0.6F) * (b - 1 - t));
        const float point = isDown ? b - 1 : t;
        const float base = isDown ? t : b - 1;
        return makePolygon(
            { { l + half, point }, { l, shoulder }, { l, base }, { end, base }, { end, shoulder } });
    };
    const Path path = pentagon();
    part.fill(path, state.isEnabled ? kColor_SliderThumb : kColor_SliderGroove);
    part.outline(path, state.isFocused ? kColor_ButtonFocused : kColor_SliderThumbOutline);
}

void CWidgetSkin::paintScrollBar(const ScrollBarParts& parts, bool isEnabled)
{
    constexpr float kMargin = 2;
    const Part part(*this, parts.bar, Background::Shown);
    // Whole numbers are the middles of pixels. Without outlines the shapes end between them.
    const auto place = [&](const CRect& rect) {
        const auto [l, t, r, b] = CFloatRect(m_offscreen->toLocal(rect));
        return CFloatRect(l - 0.5F, t - 0.5F, r - 0.5F, b - 0.5F);
    };
    const bool isEmpty = isEmptyRect(parts.thumb);
    // The fill starts one unit early because a whole number is the middle of a pixel: from 0 it
    // would cover just half of the first row and column. The right and bottom edges stay where
    // they were.
    const CRect bar = m_offscreen->toLocal(parts.bar);
    GdipFillRectangleI(part.graphics(),
        makeBrush(themeColor(isEmpty ? kColor_EmptyScrollTrack : kColor_ScrollTrack)).get(), bar.left - 1,
        bar.top - 1, widthOf(bar) + 1, heightOf(bar) + 1);
    if (isEmpty)
        return;
    if (isEnabled)
        part.fill(makeRoundRect(place(parts.thumb), kMargin), kColor_ScrollThumb);

    // From its tip to the other end of its place.
    const auto fillArrow = [&](const CRect& rect, bool isLess) {
        const auto [l, t, r, b] = place(rect);
        const CFloatRect box { l + kMargin, t + kMargin, r - kMargin, b - kMargin };
        // For a vertical bar, the less arrow in a place from 0 to 15 has its tip at (7, 1.5) and
        // its base at 12.5, from 1.5 to 12.5 across.
        const float x = (l + r) / 2;
        const float y = (t + b) / 2;
        const float tip =
            parts.isVertical ? (isLess ? box.top : box.bottom) : (isLess ? box.left : box.right);
        const float base =
            parts.isVertical ? (isLess ? box.bottom : box.top) : (isLess ? box.right : box.left);
        part.fill(parts.isVertical ? makePolygon({ { x, tip }, { box.left, base }, { box.right, base } })
                                   : makePolygon({ { tip, y }, { base, box.top }, { base, box.bottom } }),
            scrollArrowColor(isEnabled));
    };
    fillArrow(parts.lessArrow, true);
    fillArrow(parts.moreArrow, false);
}

void CWidgetSkin::paintAngleDial(const CRect& rect, CPoint point, WidgetState state)
{
    const uint32_t color = markColor(kColor_Dial, state);
    const Part part(*this, rect);
    const CFloatRect& bounds = part.bounds;
    // The size is 2 less than the rectangle's, so the line at the right and bottom stays inside
    // it.
    GdipDrawEllipse(part.graphics(), makePen(color).get(), bounds.left, bounds.top,
        bounds.right - bounds.left - 2, bounds.bottom - bounds.top - 2);
    // The point is in the same coordinates as the rectangle passed in and is moved to the local
    // ones here. With a left edge of 100, a point at 120 lies 19 from the local left, and the dot
    // covers 17 to 21.
    const float x = bounds.left + static_cast<float>(static_cast<double>(point.x) - rect.left - 1);
    const float y = bounds.top + static_cast<float>(static_cast<double>(point.y) - rect.top - 1);
    GdipFillEllipse(part.graphics(), makeBrush(color).get(), x - 2, y - 2, 4, 4);
}

}
