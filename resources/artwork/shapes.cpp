/*
 * Simple glyphs and the button tile, drawn from the size of the canvas they are given, so that a
 * caller sets their size by the box it places them in. Line widths stay fixed while the shapes
 * grow.
 */
#include "resources/artwork/shapes.h"

void drawTriangle(Canvas& canvas)
{
    canvas.polygon({ { 0, canvas.height }, { canvas.width / 2, 0 }, { canvas.width, canvas.height } })
        .fill(canvas.palette.ink);
}

void drawChevron(Canvas& canvas)
{
    canvas
        .line({ { 1, canvas.height - 1 }, { canvas.width / 2, 1 }, { canvas.width - 1, canvas.height - 1 } })
        .stroke(canvas.palette.ink, 2);
}

void drawPlus(Canvas& canvas)
{
    drawMinus(canvas);
    canvas.box(canvas.width / 2 - 1, 0, 2, canvas.height).fill(canvas.palette.ink);
}

void drawMinus(Canvas& canvas)
{
    canvas.box(0, canvas.height / 2 - 1, canvas.width, 2).fill(canvas.palette.ink);
}

void drawCross(Canvas& canvas)
{
    canvas.line({ { 1, 1 }, { canvas.width - 1, canvas.height - 1 } })
        .line({ { 1, canvas.height - 1 }, { canvas.width - 1, 1 } })
        .stroke(canvas.palette.ink, 2);
}

void drawBan(Canvas& canvas)
{
    const Point centre = { canvas.width / 2, canvas.height / 2 };
    // One less than half the width leaves room for the outer half of the line. A width of 14 gives
    // a radius of 6.
    const double radius = canvas.width / 2 - 1;
    // About the cosine of 45 degrees, so the bar ends on the ring: 6 * 0.7 = 4.2 each way.
    const double slant = radius * 0.7;
    canvas.circle(centre, radius)
        .line({ { centre.x - slant, centre.y - slant }, { centre.x + slant, centre.y + slant } })
        .stroke(canvas.palette.ink, 2);
}

void drawTile(Canvas& canvas)
{
    canvas.box(0.5, 0.5, canvas.width - 1, canvas.height - 1, 2)
        .fill(canvas.palette.face, canvas.palette.edge);
}
