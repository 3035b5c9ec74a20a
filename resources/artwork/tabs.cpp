/*
 * Builds tab strips from left, middle and right pieces that join without a seam. A function gives
 * the path of a piece for its size, and the same path is used twice: stroked for the visible
 * outline and filled for the mask, so the two always agree. Paths run past the picture on the
 * sides where a neighbour or the panel goes on, and what lies outside isn't seen. Bars, dividers
 * and buttons make up the rest of the table.
 */
#include "resources/artwork/picture.h"
#include "resources/artwork/shapes.h"

// The parts from which tabs and the strips behind them are put together.

namespace {

// For the box whose colours come from the palette. Pieces with fixed colours would look the same
// in each look, so they have one.
constexpr std::array kIconBoxLooks = { Look::Normal, Look::Inactive, Look::Pressed };

// An outline goes on outside the picture where the next part takes over.
constexpr double kOutside = 5;
using Outline = std::vector<Point> (*)(double width, double height);

// Shows the left side, the rounded corner and the top. At 17 by 17 the right and bottom sides lie
// at 22, outside the picture, so no line is drawn where the middle piece and the panel join.
std::vector<Point> leftOfTab(double width, double height)
{
    const double right = width + kOutside;
    const double bottom = height + kOutside;
    return { { 0.5, bottom }, { 0.5, 3 }, { 1.2, 1.2 }, { 3, 0.5 }, { right, 0.5 }, { right, bottom } };
}

// Both ends lie outside, so the top line alone is seen. At a width of 4 it runs from -5 to 9,
// which lets the piece be repeated without gaps.
std::vector<Point> middleOfTab(double width, double height)
{
    const double right = width + kOutside;
    const double bottom = height + kOutside;
    return { { -kOutside, bottom }, { -kOutside, 0.5 }, { right, 0.5 }, { right, bottom } };
}

// The top ends 13 before the right edge and then slopes down. At 28 by 17 it goes from (15, 0.5)
// over (17, 1.2) to (27, 17), and the rest is below the picture.
std::vector<Point> rightOfTab(double width, double height)
{
    const double bottom = height + kOutside;
    return { { -kOutside, bottom }, { -kOutside, 0.5 }, { width - 13, 0.5 }, { width - 11, 1.2 },
        { width - 1, height }, { width - 1, bottom } };
}

// The ground of the menu button at the end of the strip.
std::vector<Point> menuTab(double width, double height)
{
    // The slope mirrors that of the right piece: 1, 11 and 13 from the left edge instead of from
    // the right.
    const double right = width + kOutside;
    const double bottom = height + kOutside;
    return { { 1, bottom }, { 1, height }, { 11, 1.2 }, { 13, 0.5 }, { right, 0.5 }, { right, bottom } };
}

// The path is a template argument because a table row holds a plain drawing function, with no
// place for further arguments. The inside stays clear.
template <Outline Path> void drawOutline(Canvas& canvas)
{
    canvas.polygon(Path(canvas.width, canvas.height)).stroke(kLine);
}

// Only its alpha counts: the tab is painted through it.
template <Outline Path> void drawFill(Canvas& canvas)
{
    canvas.polygon(Path(canvas.width, canvas.height)).fill(kWhite);
}

template <Color Fill> void drawPlain(Canvas& canvas)
{
    canvas.box(0, 0, canvas.width, canvas.height).fill(Fill);
}

template <Color Fill> void drawPlainEdge(Canvas& canvas)
{
    drawPlain<Fill>(canvas);
    // Drawn after the fill, which would otherwise cover this last column.
    canvas.box(canvas.width - 1, 0, 1, canvas.height).fill(kLine);
}

void drawTwoChevrons(Canvas& canvas)
{
    // The boxes are 5 high and start 4 apart, so together they take the height of 9 that the
    // buttons below give them.
    canvas.place(drawChevron, 0, 0, canvas.width, 5);
    canvas.place(drawChevron, 0, 4, canvas.width, 5);
}

// The captions on these are dark in every theme.
constexpr Color kBarTop = 0xFFD0D0D0;
constexpr Color kBarBottom = 0xFFE0E0E0;
constexpr Color kBarFront = 0xFFF4F4F4;

// Each outline and its fill need the same size and path, or the mask would not match. Front tabs
// are 18 high and back tabs 17. The Tab and Tb2 rows repeat the same shapes under other names.
// IconTabBox states kUp, which is the default, so that its looks can follow.
constexpr Picture kPictures[] = {
    { "TabBackLeft", 17, 17, drawOutline<leftOfTab> },
    { "TabBackLeftFill", 17, 17, drawFill<leftOfTab> },
    { "TabBackCenter", 4, 17, drawOutline<middleOfTab> },
    { "TabBackCenterFill", 4, 17, drawFill<middleOfTab> },
    { "TabBackRight", 28, 17, drawOutline<rightOfTab> },
    { "TabBackRightFill", 28, 17, drawFill<rightOfTab> },
    { "TabFrontLeftNoGrip", 17, 18, drawOutline<leftOfTab> },
    { "TabFrontLeftFill", 17, 18, drawFill<leftOfTab> },
    { "TabFrontCenter", 4, 18, drawOutline<middleOfTab> },
    { "TabFrontCenterFill", 4, 18, drawFill<middleOfTab> },
    { "TabFrontRight", 28, 18, drawOutline<rightOfTab> },
    { "TabFrontRightFill", 28, 18, drawFill<rightOfTab> },
    { "TabFlyoutShape", 37, 15, drawOutline<menuTab> },
    { "TabFlyoutShapeFill", 37, 15, drawFill<menuTab> },
    { "TabCycle", 14, 14, drawButton<drawTwoChevrons, 8, 9>, kRight },

    { "Tb2BackLeft", 17, 17, drawOutline<leftOfTab> },
    { "Tb2BackLeftFill", 17, 17, drawFill<leftOfTab> },
    { "Tb2BackCenter", 4, 17, drawOutline<middleOfTab> },
    { "Tb2BackCenterFill", 4, 17, drawFill<middleOfTab> },
    { "Tb2BackRight", 28, 17, drawOutline<rightOfTab> },
    { "Tb2BackRightFill", 28, 17, drawFill<rightOfTab> },
    { "Tb2FrontLeftNoGrip", 17, 18, drawOutline<leftOfTab> },
    { "Tb2FrontLeftFill", 17, 18, drawFill<leftOfTab> },
    { "Tb2FrontCenter", 4, 18, drawOutline<middleOfTab> },
    { "Tb2FrontCenterFill", 4, 18, drawFill<middleOfTab> },
    { "Tb2FrontRight", 28, 18, drawOutline<rightOfTab> },
    { "Tb2FrontRightFill", 28, 18, drawFill<rightOfTab> },
    { "Tb2FlyoutShape", 37, 15, drawOutline<menuTab> },
    { "Tb2FlyoutShapeFill", 37, 15, drawFill<menuTab> },
    { "Tb2Cycle", 14, 14, drawButton<drawTwoChevrons, 8, 9>, kRight },

    { "IconTabFillTop", 4, 25, drawPlain<kBarTop> },
    { "IconTabFillBottom", 4, 25, drawPlain<kBarBottom> },
    { "IconTabFillTopFront", 4, 25, drawPlain<kBarFront> },
    { "IconTabBox", 22, 22, drawTile, kUp, kIconBoxLooks },

    { "FenTabBackCont", 4, 18, drawPlain<kBarTop> },
    { "FenTabBackEdge", 4, 18, drawPlainEdge<kBarTop> },
    { "FenTabFrontCont", 4, 18, drawPlain<kBarFront> },
    { "FenTabFrontEdge", 4, 18, drawPlainEdge<kBarFront> },
    { "FenTabDivider", 1, 18, drawPlain<kLine> },
};

}

std::span<const Picture> tabPictures()
{
    return kPictures;
}
