#include "resources/artwork/picture.h"
#include "resources/artwork/shapes.h"

// The mouse cursors: 25 pixels wide and high, so that a line of one pixel can run through the middle.

namespace {

constexpr int kSize = 25;
constexpr Point kCentre = { 12.5, 12.5 };

// Tips lie at (1, 1), inside the rim.
void drawPointer(Canvas& canvas)
{
    canvas.polygon({ { 1, 1 }, { 1, 16 }, { 4.5, 12.8 }, { 7, 18.5 }, { 9.5, 17.4 }, { 7, 12 }, { 12, 12 } })
        .fill(canvas.palette.ink);
}

void drawBeam(Canvas& canvas)
{
    canvas.line({ { 9.5, 4.5 }, { 11.5, 4.5 }, { 12.5, 5.5 }, { 12.5, 19.5 }, { 11.5, 20.5 }, { 9.5, 20.5 } })
        .line({ { 15.5, 4.5 }, { 13.5, 4.5 }, { 12.5, 5.5 } })
        .line({ { 15.5, 20.5 }, { 13.5, 20.5 }, { 12.5, 19.5 } })
        .stroke(canvas.palette.ink);
}

void drawCrosshair(Canvas& canvas)
{
    canvas.line({ { 12.5, 3.5 }, { 12.5, 10 } })
        .line({ { 12.5, 15 }, { 12.5, 21.5 } })
        .line({ { 3.5, 12.5 }, { 10, 12.5 } })
        .line({ { 15, 12.5 }, { 21.5, 12.5 } })
        .line({ kCentre, kCentre })
        .stroke(canvas.palette.ink);
}

// From the middle to the edge.
void drawRay(Canvas& canvas)
{
    canvas.place(drawTriangle, 8, 2, 9, 5);
    canvas.line({ { 12.5, 6 }, { 12.5, 10 } }).stroke(canvas.palette.ink, 2);
}

void drawTwoRays(Canvas& canvas)
{
    canvas.place(drawRay, 0, 0, kSize, kSize);
    canvas.place(drawRay, 0, 0, kSize, kSize, kDown);
}

void drawStretch(Canvas& canvas)
{
    drawTwoRays(canvas);
    canvas.line({ { 12.5, 9 }, { 12.5, 16 } }).stroke(canvas.palette.ink, 2);
}

void drawMove(Canvas& canvas)
{
    canvas.place(drawStretch, 0, 0, kSize, kSize);
    canvas.place(drawStretch, 0, 0, kSize, kSize, kRight);
}

void drawPan(Canvas& canvas)
{
    drawTwoRays(canvas);
    canvas.circle(kCentre, 2).fill(canvas.palette.ink);
}

void drawPanBothWays(Canvas& canvas)
{
    drawPan(canvas);
    canvas.place(drawTwoRays, 0, 0, kSize, kSize, kRight);
}

void drawSplitter(Canvas& canvas)
{
    drawTwoRays(canvas);
    canvas.box(3, 12, 19, 1).fill(canvas.palette.ink);
}

void drawDoubleSplitter(Canvas& canvas)
{
    drawTwoRays(canvas);
    canvas.box(3, 11, 19, 1).fill(canvas.palette.ink);
    canvas.box(3, 13, 19, 1).fill(canvas.palette.ink);
}

void drawScroll(Canvas& canvas)
{
    drawRay(canvas);
    canvas.circle(kCentre, 2).fill(canvas.palette.ink);
}

void drawPushToEdge(Canvas& canvas)
{
    canvas.place(drawRay, 0, 3, kSize, kSize);
    canvas.line({ { 12.5, 12 }, { 12.5, 20 } }).stroke(canvas.palette.ink, 2);
    canvas.box(6, 2, 13, 1).fill(canvas.palette.ink);
}

void drawRotate(Canvas& canvas)
{
    canvas.arc({ 12.5, 17 }, 9, 5, 7).stroke(canvas.palette.ink, 2);
    canvas.place(drawTriangle, 15.9, 9.2, 8, 4, 3);
    canvas.place(drawTriangle, 1.1, 9.2, 8, 4, 5);
}

// The hand makes a round in eight frames.
void drawClock(Canvas& canvas)
{
    canvas.circle(kCentre, 8).fill(canvas.palette.face);
    canvas.circle(kCentre, 8).line({ kCentre, { 12.5, 7.5 } }).stroke(canvas.palette.ink, 2);
}

void drawRing(Canvas& canvas)
{
    canvas.circle(kCentre, 9).line({ kCentre, kCentre }).stroke(canvas.palette.ink);
}

void drawStop(Canvas& canvas)
{
    canvas.place(drawBan, 4, 4, 17, 17);
}

void drawLens(Canvas& canvas)
{
    canvas.circle({ 10, 10 }, 7).stroke(canvas.palette.ink, 2);
    canvas.line({ { 16, 16 }, { 21.5, 21.5 } }).stroke(canvas.palette.ink, 3);
}

template <Canvas::Shape Glyph> void drawLensWith(Canvas& canvas)
{
    drawLens(canvas);
    canvas.place(Glyph, 6, 6, 8, 8);
}

void drawFingers(Canvas& canvas, std::initializer_list<Point> tips)
{
    double x = 9;
    for (const Point& tip : tips) {
        canvas.line({ { x, 13 }, tip }).stroke(canvas.palette.ink, 2);
        x += 3;
    }
    canvas.box(8, 12, 11, 9, 3).fill(canvas.palette.ink);
}

void drawOpenHand(Canvas& canvas)
{
    drawFingers(canvas, { { 7.5, 6 }, { 11.3, 4 }, { 15.5, 4.5 }, { 19.5, 7.5 } });
    canvas.line({ { 9, 17 }, { 4.5, 12.5 } }).stroke(canvas.palette.ink, 2);
}

void drawClosedHand(Canvas& canvas)
{
    drawFingers(canvas, { { 9, 10 }, { 12, 9 }, { 15, 9 }, { 18, 10 } });
    canvas.line({ { 9, 17 }, { 7, 14.5 } }).stroke(canvas.palette.ink, 2);
}

void drawPointingHand(Canvas& canvas)
{
    drawFingers(canvas, { { 9, 4 }, { 12, 9.5 }, { 15, 9.5 }, { 18, 10.5 } });
    canvas.line({ { 9, 17 }, { 5, 13.5 } }).stroke(canvas.palette.ink, 2);
}

// A value is changed by pulling to the left or right.
void drawScrub(Canvas& canvas)
{
    canvas.place(drawPointingHand, 0, 3, kSize, kSize);
    canvas.place(drawTriangle, 1, 3, 3, 6, kLeft);
    canvas.place(drawTriangle, 14, 3, 3, 6, kRight);
}

// Tools with the tip at the bottom left.
void drawPencil(Canvas& canvas)
{
    canvas.polygon({ { 2, 23 }, { 4, 17 }, { 17, 4 }, { 21, 8 }, { 8, 21 } })
        .fill(canvas.palette.face, canvas.palette.ink);
    canvas.polygon({ { 2, 23 }, { 4, 17 }, { 8, 21 } }).fill(canvas.palette.ink);
}

void drawDropper(Canvas& canvas)
{
    canvas.line({ { 2.5, 22.5 }, { 13, 12 } }).stroke(canvas.palette.ink, 2);
    canvas.line({ { 11, 9 }, { 16, 14 } }).stroke(canvas.palette.ink, 3);
    canvas.line({ { 15, 10 }, { 19, 6 } }).stroke(canvas.palette.ink, 5);
}

void drawSmallClock(Canvas& canvas)
{
    canvas.circle({ 5.5, 5.5 }, 4).fill(canvas.palette.face);
    canvas.circle({ 5.5, 5.5 }, 4)
        .line({ { 5.5, 3.5 }, { 5.5, 5.5 }, { 7, 5.5 } })
        .stroke(canvas.palette.ink);
}

void drawSmallMenu(Canvas& canvas)
{
    canvas.box(1.5, 1.5, 8, 8).fill(canvas.palette.face, canvas.palette.ink);
    for (const double y : { 3.5, 5.5, 7.5 })
        canvas.line({ { 3.5, y }, { 7.5, y } }).stroke(canvas.palette.ink);
}

// With a mark at the bottom right that tells more.
template <Canvas::Shape Cursor, Canvas::Shape Mark> void drawMarked(Canvas& canvas)
{
    Cursor(canvas);
    canvas.place(Mark, 14, 14, 10, 10);
}

constexpr Picture cursor(
    std::string_view name, Canvas::Shape shape, int turn = kUp, int hotX = kSize / 2, int hotY = kSize / 2)
{
    return { name, kSize, kSize, shape, turn, kOneLook, true, hotX, hotY };
}

constexpr Picture pointer(std::string_view name, Canvas::Shape shape)
{
    return cursor(name, shape, kUp, 0, 0);
}

constexpr Picture lens(std::string_view name, Canvas::Shape shape)
{
    return cursor(name, shape, kUp, 10, 10);
}

constexpr Picture tool(std::string_view name, Canvas::Shape shape)
{
    return cursor(name, shape, kUp, 2, 22);
}

constexpr Picture kPictures[] = {
    pointer("Alpha_26000", drawPointer),
    pointer("Alpha_26001", drawMarked<drawPointer, drawSmallClock>),
    cursor("Alpha_26002", drawBeam),
    cursor("Alpha_26003", drawBeam, kRight),
    cursor("Alpha_26004", drawCrosshair),
    cursor("Alpha_26005", drawOpenHand),
    cursor("Alpha_26006", drawClosedHand),
    cursor("Alpha_26007", drawPointingHand, kUp, 8, 3),
    lens("Alpha_26008", drawLensWith<drawPlus>),
    lens("Alpha_26009", drawLensWith<drawMinus>),
    lens("Alpha_26010", drawLens),
    lens("Alpha_26011", drawLensWith<drawCross>),
    cursor("Alpha_26012", drawMove),
    cursor("Alpha_26013", drawStop),
    pointer("Alpha_26014", drawMarked<drawPointer, drawPlus>),
    pointer("Alpha_26015", drawMarked<drawPointer, drawMinus>),
    pointer("Alpha_26016", drawMarked<drawPointer, drawBan>),
    cursor("Alpha_26017", drawStretch),
    cursor("Alpha_26018", drawStretch, kRight),
    cursor("Alpha_26019", drawStretch, 3),
    cursor("Alpha_26020", drawStretch, 1),
    cursor("Alpha_26021", drawSplitter, kRight),
    cursor("Alpha_26022", drawSplitter),
    cursor("Alpha_26023", drawDoubleSplitter, kRight),
    cursor("Alpha_26024", drawDoubleSplitter),
    cursor("Alpha_26025", drawScroll, 0),
    cursor("Alpha_26026", drawScroll, 1),
    cursor("Alpha_26027", drawScroll, 2),
    cursor("Alpha_26028", drawScroll, 3),
    cursor("Alpha_26029", drawScroll, 4),
    cursor("Alpha_26030", drawScroll, 5),
    cursor("Alpha_26031", drawScroll, 6),
    cursor("Alpha_26032", drawScroll, 7),
    cursor("Alpha_26033", drawPanBothWays),
    cursor("Alpha_26034", drawPan),
    cursor("Alpha_26035", drawPan, kRight),
    tool("Alpha_26036", drawDropper),
    tool("Alpha_26037", drawPencil),
    cursor("Alpha_26038", drawClock, 0),
    cursor("Alpha_26039", drawClock, 1),
    cursor("Alpha_26040", drawClock, 2),
    cursor("Alpha_26041", drawClock, 3),
    cursor("Alpha_26042", drawClock, 4),
    cursor("Alpha_26043", drawClock, 5),
    cursor("Alpha_26044", drawClock, 6),
    cursor("Alpha_26045", drawClock, 7),
    cursor("Alpha_26048", drawRotate, 0),
    cursor("Alpha_26049", drawRotate, 1),
    cursor("Alpha_26050", drawRotate, 2),
    cursor("Alpha_26051", drawRotate, 3),
    cursor("Alpha_26052", drawRotate, 4),
    cursor("Alpha_26053", drawRotate, 5),
    cursor("Alpha_26054", drawRotate, 6),
    cursor("Alpha_26055", drawRotate, 7),
    cursor("Alpha_26056", drawPushToEdge, 0),
    cursor("Alpha_26057", drawPushToEdge, 1),
    cursor("Alpha_26058", drawPushToEdge, 2),
    cursor("Alpha_26059", drawPushToEdge, 3),
    cursor("Alpha_26060", drawPushToEdge, 4),
    cursor("Alpha_26061", drawPushToEdge, 5),
    cursor("Alpha_26062", drawPushToEdge, 6),
    cursor("Alpha_26063", drawPushToEdge, 7),
    cursor("Alpha_26064", drawRing),
    cursor("Alpha_26065", drawMarked<drawBeam, drawPlus>),
    cursor("Alpha_26066", drawScrub, kUp, 9, 7),
    cursor("Alpha_26067", drawMarked<drawCrosshair, drawPlus>),
    cursor("Alpha_26068", drawMarked<drawCrosshair, drawMinus>),
    cursor("Alpha_26069", drawMarked<drawCrosshair, drawCross>),
    tool("Alpha_26070", drawMarked<drawPencil, drawPlus>),
    tool("Alpha_26071", drawMarked<drawPencil, drawMinus>),
    tool("Alpha_26072", drawMarked<drawPencil, drawCross>),
};

// Shown where a press opens a menu. No hot spot can be told outside the index: it points with its corner.
constexpr NumberedPicture kNumberedCursors[] = {
    { 26046, pointer("", drawMarked<drawPointer, drawSmallMenu>) },
};

}

std::span<const Picture> cursorPictures()
{
    return kPictures;
}

std::span<const NumberedPicture> numberedCursors()
{
    return kNumberedCursors;
}
