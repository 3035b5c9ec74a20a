/*
 * Draws folders, step numbers, signs and similar icons and lists them in two tables, one for the
 * icon index and one for pictures known by a number. A row pairs a name and a size with a plain
 * drawing function, so variants such as a digit, a ground colour or an arrow's direction are
 * template arguments. Larger pictures set a grid of 16 and share coordinates with the small ones.
 * Shapes placed inside others take their colours from the canvas palette, so a function that wants
 * other colours changes the palette before it places them.
 */
#include "resources/artwork/picture.h"
#include "resources/artwork/shapes.h"

// Pictures of things. They bring their own ground, so that one look does for light and dark.

namespace {

constexpr Color kAmber = 0xFFE8B64C;
constexpr Color kAmberEdge = 0xFF8F6A1E;
constexpr Color kRed = 0xFFD7373F;

void drawFolder(Canvas& canvas)
{
    // The same coordinates serve the 16 wide FolderClose and the 32 wide folders with arrows.
    // Functions that start with this one go on in its grid.
    canvas.useGrid(16);
    canvas.polygon({ { 1.5, 13.5 }, { 1.5, 2.5 }, { 6, 2.5 }, { 7.5, 4.5 }, { 14.5, 4.5 }, { 14.5, 13.5 } })
        .fill(kAmber, kAmberEdge);
}

void drawOpenFolder(Canvas& canvas)
{
    drawFolder(canvas);
    // Painted second, so that the front flap covers the lower part of the folder.
    canvas.polygon({ { 1.5, 13.5 }, { 4, 7.5 }, { 15.5, 7.5 }, { 13.5, 13.5 } }).fill(0xFFF6D68C, kAmberEdge);
}

// The head is half as high as it is wide and the shaft takes the rest. In a box of 6 by 7 the head
// is 3 high, and the shaft is 2 wide and 4 high, starting at x = 2.
void drawArrow(Canvas& canvas)
{
    canvas.place(drawTriangle, 0, 0, canvas.width, canvas.width / 2);
    canvas.box(canvas.width / 2 - 1, canvas.width / 2, 2, canvas.height - canvas.width / 2)
        .fill(canvas.palette.ink);
}

// Turn is in eighths and applies to the arrow alone; the folder stays upright. A turn given in the
// table row would turn both.
template <int Turn> void drawFolderWithArrow(Canvas& canvas)
{
    drawFolder(canvas);
    canvas.place(drawArrow, 5, 5.5, 6, 7, Turn);
}

void drawDisc(Canvas& canvas)
{
    canvas.useGrid(16);
    canvas.circle({ 8, 8 }, 7).fill(kAccent);
}

// Digit has to be from 1 to 4, as it picks the row Digit - 1. The digits are open lines, not text,
// and lie between 4.2 and 11.8 in height, which centres them on the disc at 8.
template <int Digit> void drawStep(Canvas& canvas)
{
    static const std::vector<Point> kDigits[] = {
        { { 6.5, 5.5 }, { 8.5, 4.2 }, { 8.5, 11.8 } },
        { { 5.8, 6 }, { 6.4, 4.7 }, { 8, 4.2 }, { 9.7, 4.8 }, { 10.1, 6.3 }, { 9.4, 7.8 }, { 5.8, 11.8 },
            { 10.4, 11.8 } },
        { { 5.8, 4.7 }, { 8, 4.2 }, { 9.8, 5 }, { 9.8, 6.8 }, { 7.6, 7.8 }, { 10, 8.8 }, { 10, 10.8 },
            { 8, 11.8 }, { 5.7, 11.3 } },
        { { 9.2, 11.8 }, { 9.2, 4.2 }, { 5.4, 9.6 }, { 10.8, 9.6 } },
    };
    drawDisc(canvas);
    canvas.line(kDigits[Digit - 1]).stroke(kWhite, 1.5);
}

void drawInfo(Canvas& canvas)
{
    // Goes first: it sets the grid that the white strokes rely on, and they have to lie on top of
    // it.
    drawDisc(canvas);
    canvas.line({ { 8, 7.5 }, { 8, 11.5 } }).stroke(kWhite, 1.8);
    canvas.circle({ 8, 4.8 }, 1.1).fill(kWhite);
}

void drawWarning(Canvas& canvas)
{
    canvas.useGrid(16);
    canvas.polygon({ { 8, 1.5 }, { 15, 14 }, { 1, 14 } }).fill(kAmber, kAmberEdge);
    canvas.line({ { 8, 6 }, { 8, 9.5 } }).stroke(canvas.palette.ink, 1.8);
    canvas.circle({ 8, 12 }, 1).fill(canvas.palette.ink);
}

void drawAbout(Canvas& canvas)
{
    canvas.useGrid(16);
    canvas.box(0.5, 0.5, 15, 15, 3).fill(kAccent);
    canvas.line({ { 6.5, 4 }, { 5.3, 4.5 }, { 5.3, 7 }, { 4, 8 }, { 5.3, 9 }, { 5.3, 11.5 }, { 6.5, 12 } })
        .line({ { 9.5, 4 }, { 10.7, 4.5 }, { 10.7, 7 }, { 12, 8 }, { 10.7, 9 }, { 10.7, 11.5 }, { 9.5, 12 } })
        .stroke(kWhite);
}

// Circles of 8.5 about (8, 14) and (8, 2) both cross the height 8 near x = 2 and x = 14, so the
// two lids meet in the corners of the eye. Their far points are at 5.5 and 10.5.
void drawEye(Canvas& canvas)
{
    canvas.arc({ 8, 14 }, 8.5, 5, 7).fill(canvas.palette.face, canvas.palette.edge);
    canvas.arc({ 8, 2 }, 8.5, 1, 3).fill(canvas.palette.face, canvas.palette.edge);
    canvas.circle({ 8, 8 }, 2).fill(canvas.palette.ink);
}

void drawPage(Canvas& canvas)
{
    canvas.polygon({ { 3.5, 1.5 }, { 9.5, 1.5 }, { 12.5, 4.5 }, { 12.5, 14.5 }, { 3.5, 14.5 } })
        .fill(canvas.palette.face, canvas.palette.edge);
    canvas.line({ { 9.5, 1.5 }, { 9.5, 4.5 }, { 12.5, 4.5 } }).stroke(canvas.palette.edge);
}

void drawTrash(Canvas& canvas)
{
    const Palette& palette = canvas.palette;
    canvas.line({ { 6.5, 4 }, { 6.5, 2.5 }, { 9.5, 2.5 }, { 9.5, 4 } }).stroke(palette.edge);
    canvas.polygon({ { 3.5, 4.5 }, { 4.5, 14.5 }, { 11.5, 14.5 }, { 12.5, 4.5 } })
        .fill(palette.face, palette.edge);
    canvas.line({ { 2.5, 4.5 }, { 13.5, 4.5 } })
        .line({ { 6.5, 7 }, { 6.5, 12 } })
        .line({ { 9.5, 7 }, { 9.5, 12 } })
        .stroke(palette.edge);
}

// Measured by the canvas instead of a grid, as the two sizes differ in their proportions. At 18 by
// 14 the foot is at 12 and the main peak at (7.2, 3); at 12 by 9 they are at 7 and (4.8, 3).
void drawMountains(Canvas& canvas)
{
    const double foot = canvas.height - 2;
    drawTile(canvas);
    canvas
        .polygon({ { 2, foot }, { canvas.width * 0.4, 3 }, { canvas.width * 0.6, foot * 0.7 },
            { canvas.width * 0.75, foot * 0.5 }, { canvas.width - 2, foot } })
        .fill(canvas.palette.ink);
}

template <Color Ground> void drawPopout(Canvas& canvas)
{
    canvas.box(0, 0, canvas.width, canvas.height, 4).fill(Ground);
    // The triangle is filled with the ink of the palette, so this has to come before it is placed.
    canvas.palette.ink = kWhite;
    canvas.place(drawTriangle, 4, 5, 8, 4);
}

void drawNone(Canvas& canvas)
{
    canvas.circle({ 8, 8 }, 7).fill(kWhite);
    canvas.palette.ink = kRed;
    canvas.place(drawBan, 1, 1, 14, 14);
}

void drawHotButton(Canvas& canvas)
{
    // The face keeps the colour of the look; the glyph and the border change.
    canvas.palette.ink = canvas.palette.edge = kAccent;
    drawButton<drawTriangle, 8, 4>(canvas);
}

// The sizes are those at scale 1. Rows without looks are drawn in the normal look alone, and a
// turn at the end of a row turns the whole picture.
constexpr Picture kPictures[] = {
    { "About", 48, 48, drawAbout },
    { "InfoWarning", 32, 32, drawWarning },
    { "SourceFolderIcon", 32, 32, drawFolderWithArrow<kUp> },
    { "DestinationFolderIcon", 32, 32, drawFolderWithArrow<kDown> },
    { "Step1Icon", 32, 32, drawStep<1> },
    { "Step2Icon", 32, 32, drawStep<2> },
    { "Step3Icon", 32, 32, drawStep<3> },
    { "Step4Icon", 32, 32, drawStep<4> },
    { "FolderClose", 16, 16, drawFolder },
    { "FolderOpen", 16, 16, drawOpenFolder },
    { "Eye", 16, 16, drawEye },
    { "New", 16, 16, drawPage },
    { "Trash", 16, 16, drawTrash },
    { "ZoomInMtn", 18, 14, drawMountains },
    { "ZoomOutMtn", 12, 9, drawMountains },
    { "ZoomBack", 38, 16, drawTile },
    { "PopoutRightAqua", 16, 16, drawPopout<kAccent>, kRight },
    { "PopoutRightGraphite", 16, 16, drawPopout<0xFF6E6E6E>, kRight },
};

// The number comes first because these are found by it. The buttons share one upward triangle and
// differ in the turn, which leaves the square tile looking the same.
constexpr NumberedPicture kNumberedPictures[] = {
    { 16100, { "InfoIcon", 32, 32, drawInfo } },
    { 16107, { "NoneF", 16, 16, drawNone } },
    { 16108, { "dLeft", 16, 16, drawButton<drawTriangle, 8, 4>, kLeft } },
    { 16109, { "dRight", 16, 16, drawButton<drawTriangle, 8, 4>, kRight } },
    { 16110, { "dNormal", 16, 16, drawButton<drawTriangle, 8, 4>, kDown } },
    { 16111, { "dOver", 16, 16, drawHotButton, kDown } },
};

}

std::span<const Picture> iconPictures()
{
    return kPictures;
}

std::span<const NumberedPicture> numberedPictures()
{
    return kNumberedPictures;
}
