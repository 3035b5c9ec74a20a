/*
 * Works out where the parts of a window's frame lie, tells which part a place on the screen falls
 * on, and paints the frame. framePartsOf does the layout by cutting strips off a rectangle that
 * gets smaller with each cut. frameHitTest and drawFrame each call it afresh, so what is painted
 * and what answers the mouse come from the same rules. The parts are measured from the window's
 * own top left corner, so places on the screen have to be converted first.
 */
#include "standins/windows/windowing/window_frame.h"

#include "standins/windows/controls/control_painter.h"
#include "standins/windows/monitor.h"
#include "standins/windows/windowing/screen.h"
#include "standins/windows/windowing/scroll_bar.h"

namespace {

constexpr uint32_t kActiveCaption = 0xFF99B4D1;
constexpr uint32_t kInactiveCaption = 0xFFBFCDDB;
constexpr uint32_t kFrameColor = 0xFFF0F0F0;
constexpr uint32_t kEdgeColor = 0xFF646464;
constexpr uint32_t kSignColor = 0xFF000000;

// There is no lower limit here: taking 4 off each side of a width of 6 gives left 4 and right 2.
// framePartsOf puts such crossed sides right at its end.
RECT shrunk(const RECT& rectangle, INT by)
{
    return { rectangle.left + by, rectangle.top + by, rectangle.right - by, rectangle.bottom - by };
}

// Takes a strip off one side of what is left.
RECT takeTop(RECT& rest, INT height)
{
    RECT strip = rest;
    // The cut stops at the far side. Asked for 30 of a rest that is 20 high, the strip gets 20 and
    // the rest is left with no height.
    rest.top = strip.bottom = std::min(rest.top + height, rest.bottom);
    return strip;
}

RECT takeRight(RECT& rest, INT width)
{
    RECT strip = rest;
    rest.right = strip.left = std::max(rest.right - width, rest.left);
    return strip;
}

RECT takeBottom(RECT& rest, INT height)
{
    RECT strip = rest;
    rest.bottom = strip.top = std::max(rest.bottom - height, rest.top);
    return strip;
}

// The styles are tried from the thickest frame down and the first match wins, so a window with
// several of them gets one edge, not their sum.
INT edgeWidth(const Window& window)
{
    const bool hasCaption = window.has(WS_CAPTION);
    if (window.has(WS_THICKFRAME))
        return GetSystemMetrics(SM_CXSIZEFRAME);
    if (window.has(WS_DLGFRAME) || window.hasExtended(WS_EX_DLGMODALFRAME))
        return GetSystemMetrics(SM_CXDLGFRAME);
    return hasCaption || window.has(WS_BORDER) ? GetSystemMetrics(SM_CXBORDER) : 0;
}

INT clientEdgeWidth(const Window& window)
{
    return window.hasExtended(WS_EX_CLIENTEDGE) ? 2 : 0;
}

// What is too long for its place ends with dots.
std::u16string fitted(const std::u16string& title, INT width)
{
    constexpr std::u16string_view kDots = u"...";
    if (textWidth(nullptr, title) <= width)
        return title;
    const std::vector<INT> places = placesOf(nullptr, title);
    // The last place that still leaves room for the dots decides how much is kept. With places 0,
    // 7, 14, 21 and 14 left for the text, upper_bound stops at index 3, so 2 characters stay. If
    // not even the first place fits, the result would be -1, and the limit of 0 leaves the dots
    // alone.
    const auto end = std::ranges::upper_bound(places, width - textWidth(nullptr, kDots));
    const auto kept = static_cast<std::size_t>(std::max<std::ptrdiff_t>(end - places.begin() - 1, 0));
    return title.substr(0, kept).append(kDots);
}

// A cross, a frame or a line, in the middle of a box of the caption.
Region signOf(const RECT& box, INT part)
{
    const INT size = Screen::instance().scaled(9);
    // Centred by halving what the sign leaves over: a box from 0 to 26 and a size of 9 give 8, so
    // the sign spans 8 to 17.
    const INT left = (box.left + box.right - size) / 2;
    const INT top = (box.top + box.bottom - size) / 2;
    const RECT all { left, top, left + size, top + size };
    if (part == HTMINBUTTON)
        return Region(left, all.bottom - 2, all.right, all.bottom);
    // The hole starts two rows down but one pixel in from the other sides, which makes the top
    // line of the frame thicker.
    if (part == HTMAXBUTTON)
        return Region(all) - Region(left + 1, top + 2, all.right - 1, all.bottom - 1);
    Region cross;
    // Each column adds one pixel of either diagonal. With a size of 9 they meet at i = 4, where
    // top + 4 and bottom - 5 are the same row.
    for (INT i = 0; i < size; ++i)
        cross |= Region(left + i, top + i, left + i + 1, top + i + 1)
            | Region(left + i, all.bottom - i - 1, left + i + 1, all.bottom - i);
    return cross;
}

// Near a corner both edges move.
INT sizingEdge(const RECT& window, POINT place)
{
    constexpr INT kCorner = 16;
    // Left and top are tested first, so they win where a window is too small for two corners. In a
    // window of 400 by 300, the place 2, 150 gives column 0 and row 1, which is HTLEFT; 2, 10
    // gives HTTOPLEFT.
    const INT column = place.x < window.left + kCorner ? 0 : place.x >= window.right - kCorner ? 2 : 1;
    const INT row = place.y < window.top + kCorner ? 0 : place.y >= window.bottom - kCorner ? 2 : 1;
    constexpr INT kEdges[3][3] = {
        { HTTOPLEFT, HTTOP, HTTOPRIGHT },
        { HTLEFT, HTBORDER, HTRIGHT },
        { HTBOTTOMLEFT, HTBOTTOM, HTBOTTOMRIGHT },
    };
    return kEdges[row][column];
}

}

// The order of the cuts is the layout: edge, caption, menu bar, client edge, scroll bars, and the
// client area is what remains. A minimised window has no parts at all, not even a client area.
FrameParts framePartsOf(const Window& window, SIZE size)
{
    FrameParts parts = {};
    if (window.has(WS_MINIMIZE))
        return parts;
    const INT edge = edgeWidth(window);
    RECT rest = shrunk({ 0, 0, size.cx, size.cy }, edge);
    if (window.has(WS_CAPTION)) {
        const bool isSmall = window.hasExtended(WS_EX_TOOLWINDOW);
        parts.caption = takeTop(rest, GetSystemMetrics(isSmall ? SM_CYSMCAPTION : SM_CYCAPTION));
        // The boxes are cut from a copy, so the caption keeps its full width and contains them.
        // With a caption from 4 to 396 and boxes 26 wide, the close box spans 368 to 394, the
        // maximise box 342 to 368 and the minimise box 316 to 342. A box that is left out makes
        // the next one move right.
        RECT boxes = shrunk(parts.caption, 2);
        const INT boxWidth = Screen::instance().scaled(26);
        if (window.has(WS_SYSMENU)) {
            parts.closeBox = takeRight(boxes, boxWidth);
            if (!isSmall && window.has(WS_MAXIMIZEBOX))
                parts.maximiseBox = takeRight(boxes, boxWidth);
            if (!isSmall && window.has(WS_MINIMIZEBOX))
                parts.minimiseBox = takeRight(boxes, boxWidth);
        }
    }
    if (window.menu && !window.has(WS_CHILD))
        parts.menuBar = takeTop(rest, GetSystemMetrics(SM_CYMENU));
    rest = shrunk(rest, clientEdgeWidth(window));
    if (window.has(WS_VSCROLL))
        parts.verticalBar = takeRight(rest, GetSystemMetrics(SM_CXVSCROLL));
    if (window.has(WS_HSCROLL)) {
        parts.horizontalBar = takeBottom(rest, GetSystemMetrics(SM_CYHSCROLL));
        // The vertical bar was cut at full height before the horizontal one. Ending it at the new
        // bottom leaves the square between the two bars to neither.
        parts.verticalBar.bottom = std::min(parts.verticalBar.bottom, rest.bottom);
    }
    // In a window smaller than its frame the sides may have crossed; the client area then becomes
    // empty instead of getting a negative size.
    rest.right = std::max(rest.left, rest.right);
    rest.bottom = std::max(rest.top, rest.bottom);
    parts.client = rest;
    return parts;
}

INT frameHitTest(const Window& window, POINT place)
{
    const POINT corner = window.origin();
    const POINT inside { place.x - corner.x, place.y - corner.y };
    const SIZE size = window.size();
    const RECT all { 0, 0, size.cx, size.cy };
    if (!contains(all, inside))
        return HTNOWHERE;
    // The client area may have been made larger than the frame leaves it.
    if (contains(window.client, inside))
        return HTCLIENT;

    const FrameParts parts = framePartsOf(window, size);
    // The first match wins, so the boxes have to come before the caption that they lie in.
    const std::pair<const RECT&, INT> kinds[] = {
        { parts.closeBox, HTCLOSE },
        { parts.maximiseBox, HTMAXBUTTON },
        { parts.minimiseBox, HTMINBUTTON },
        { parts.caption, HTCAPTION },
        { parts.menuBar, HTMENU },
        { parts.verticalBar, HTVSCROLL },
        { parts.horizontalBar, HTHSCROLL },
    };
    for (const auto& [part, kind] : kinds)
        if (contains(part, inside))
            return kind;
    // Here the place is on no named part: on an edge, or in the square between the scroll bars.
    return window.has(WS_THICKFRAME) ? sizingEdge(all, inside) : HTBORDER;
}

void drawFrame(const Window& window)
{
    const SIZE size = window.size();
    const RECT all { 0, 0, size.cx, size.cy };
    const FrameParts parts = framePartsOf(window, size);
    // The client area stored in the window counts here, not parts.client, because the window's own
    // answer to WM_NCCALCSIZE may differ. If it fills the whole window, there is no frame to
    // paint.
    const Region frame = Region(all) - Region(window.client);
    if (frame.isEmpty())
        return;

    ControlPainter painter(window.handle, TargetPart::Window);
    const uint32_t captionColor = window.isFrameActive ? kActiveCaption : kInactiveCaption;
    // Later fills go over earlier ones: first the whole frame in one colour, then the menu bar,
    // the outer line of one pixel and the scroll bars.
    painter.fill(frame, isEmpty(parts.caption) ? kFrameColor : captionColor);
    painter.fill(Region(parts.menuBar), kFrameColor);
    painter.fill(Region(all) - Region(shrunk(all, 1)), kEdgeColor);
    if (!isEmpty(parts.verticalBar))
        ScrollBar(parts.verticalBar, true, window.scrollRanges[SB_VERT]).draw(painter);
    if (!isEmpty(parts.horizontalBar))
        ScrollBar(parts.horizontalBar, false, window.scrollRanges[SB_HORZ]).draw(painter);
    if (isEmpty(parts.caption))
        return;
    constexpr INT kTitleMargin = 4;
    const RECT& caption = parts.caption;
    RECT title { caption.left + kTitleMargin, caption.top, caption.right, caption.bottom };
    for (const auto& [box, part] : { std::pair { parts.closeBox, HTCLOSE },
             { parts.maximiseBox, HTMAXBUTTON }, { parts.minimiseBox, HTMINBUTTON } }) {
        // A missing box is an empty rectangle, and cutting the sign to it leaves nothing to paint.
        painter.fill(signOf(box, part) & Region(box), kSignColor);
        if (!isEmpty(box))
            title.right = std::min(title.right, box.left);
    }
    // The title ends before the leftmost box. With a caption from 4 and that box at 316, it runs
    // from 8 to 312.
    title.right -= kTitleMargin;
    painter.write(nullptr, fitted(window.text, title.right - title.left),
        { title.left, (title.top + title.bottom - lineHeight(nullptr)) / 2 }, title);
}
