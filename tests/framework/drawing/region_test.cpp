/*
 * Tests region arithmetic on two levels: plain box regions, compared box by box or pixel by pixel,
 * and CRegion with its frames, placement, mapping and exchange with HRGN. The box tests join
 * rectangles with unionRegion and look at the resulting list, so they also pin down how an area is
 * cut into boxes. The HRGN tests delete the handles they create and check that a CRegion read from
 * one lives on without it.
 */
#include "framework/drawing/region.h"

#include "standins/windows/gdi_objects.h"
#include "standins/windows/region_handles.h"
#include <cmath>
#include <gmock/gmock.h>
#include <random>

namespace Zalmo {
namespace {

using testing::ElementsAre;

CBRVRegion boxes(std::initializer_list<CRect> rects)
{
    CBRVRegion region;
    for (const CRect& rect : rects)
        region = unionRegion(region, CBRVRegion(rect));
    return region;
}

TEST(BoxRegion, KeepsBandsThatCannotBeJoined)
{
    EXPECT_THAT(boxes({ { 0, 0, 10, 10 }, { 10, 0, 20, 10 } }).boxes(), ElementsAre(CRect(0, 0, 20, 10)));
    EXPECT_THAT(boxes({ { 0, 0, 10, 10 }, { 0, 10, 10, 20 } }).boxes(), ElementsAre(CRect(0, 0, 10, 20)));
    // The hole splits rows 3 to 6 in two, and the bands above and below stay whole. Boxes are
    // listed from top to bottom, then from left to right.
    EXPECT_THAT(subtractRegion(CBRVRegion({ 0, 0, 10, 10 }), CBRVRegion({ 3, 3, 6, 6 })).boxes(),
        ElementsAre(CRect(0, 0, 10, 3), CRect(0, 3, 3, 6), CRect(6, 3, 10, 6), CRect(0, 6, 10, 10)));
}

// Every operation on random regions against the same one pixel by pixel.
TEST(BoxRegion, AgreesWithPixels)
{
    constexpr int32_t kSize = 16;
    std::mt19937 random(1);
    auto number = [&](int32_t limit) { return static_cast<int32_t>(random() % limit); };
    auto randomRegion = [&] {
        CBRVRegion region;
        for (int i = 0; i < 5; ++i) {
            // The edges are drawn independently, so some rectangles are empty or have right before
            // left.
            const CRect rect(number(kSize), number(kSize), number(kSize), number(kSize));
            region =
                i % 3 == 2 ? subtractRegion(region, CBRVRegion(rect)) : unionRegion(region, CBRVRegion(rect));
        }
        return region;
    };
    for (int round = 0; round < 300; ++round) {
        const CBRVRegion a = randomRegion();
        const CBRVRegion b = randomRegion();
        CBRVRegion smaller = a;
        // One column goes on the left and on the right, so a pixel stays if both its neighbours
        // belong to a. The negative amount below grows by two rows up and down.
        smaller.shrink(1, 0);
        CBRVRegion larger = a;
        larger.shrink(0, -2);
        for (int32_t y = 0; y < kSize; ++y) {
            for (int32_t x = 0; x < kSize; ++x) {
                const bool inA = a.contains({ x, y });
                const bool inB = b.contains({ x, y });
                EXPECT_EQ(intersectRegion(a, b).contains({ x, y }), inA && inB);
                EXPECT_EQ(unionRegion(a, b).contains({ x, y }), inA || inB);
                EXPECT_EQ(subtractRegion(a, b).contains({ x, y }), inA && !inB);
                EXPECT_EQ(xorRegion(a, b).contains({ x, y }), inA != inB);
                EXPECT_EQ(
                    smaller.contains({ x, y }), inA && a.contains({ x - 1, y }) && a.contains({ x + 1, y }));
                bool isNear = false;
                for (int32_t dy = -2; dy <= 2; ++dy)
                    isNear = isNear || a.contains({ x, y + dy });
                EXPECT_EQ(larger.contains({ x, y }), isNear);
            }
        }
        EXPECT_EQ(unionRegion(subtractRegion(a, b), intersectRegion(a, b)), a) << "equal areas, equal boxes";
    }
}

TEST(BoxRegion, TellsHowItLiesToARectangle)
{
    const CBRVRegion region({ 0, 0, 10, 10 });
    EXPECT_EQ(region.overlapWith({ 2, 2, 7, 7 }), CBRVRegion::Overlap::Whole);
    EXPECT_EQ(region.overlapWith({ 5, 5, 15, 15 }), CBRVRegion::Overlap::Part);
    EXPECT_EQ(region.overlapWith({ 20, 20, 25, 25 }), CBRVRegion::Overlap::None);
}

TEST(BoxRegion, FillsPolygons)
{
    using Points = std::vector<CPoint>;
    const Points square { { 0, 0 }, { 10, 0 }, { 10, 10 }, { 0, 10 } };
    EXPECT_THAT(CBRVRegion::fromPolygon(square, CBRVRegion::FillRule::EvenOdd).boxes(),
        ElementsAre(CRect(0, 0, 10, 10)));
    const Points triangle { { 0, 0 }, { 4, 4 }, { 0, 4 } };
    // Pixels on the diagonal, where x equals y, are left out: row 0 is empty and row 3 covers x
    // from 0 to 2.
    EXPECT_THAT(CBRVRegion::fromPolygon(triangle, CBRVRegion::FillRule::Winding).boxes(),
        ElementsAre(CRect(0, 1, 1, 2), CRect(0, 2, 2, 3), CRect(0, 3, 3, 4)));

    // Twice around the same square: a hole for one rule, none for the other.
    Points twice = square;
    twice.insert(twice.end(), square.begin(), square.end());
    EXPECT_TRUE(CBRVRegion::fromPolygon(twice, CBRVRegion::FillRule::EvenOdd).isEmpty());
    EXPECT_EQ(CBRVRegion::fromPolygon(twice, CBRVRegion::FillRule::Winding).bounds(), CRect(0, 0, 10, 10));
}

TEST(Region, HasAFrame)
{
    CRegion ring(0, 0, 4, 4);
    ring.makeFrame(CRegion::Frame::Inside);
    CRegion inner;
    inner.setRectMinusRect({ 0, 0, 4, 4 }, { 1, 1, 3, 3 });
    EXPECT_EQ(ring, inner);

    CRegion around(0, 0, 4, 4);
    around.makeFrame(CRegion::Frame::Outside);
    // The frame runs along the four edges but not round the corners: (-1, -1) touches the square
    // at a corner alone.
    EXPECT_FALSE(around.containsPoint({ -1, -1 }));
    EXPECT_TRUE(around.containsPoint({ -1, 0 }) && around.containsPoint({ 3, 4 }));
}

TEST(Region, IsPlacedAndCombined)
{
    CRegion region(0, 0, 4, 2);
    // The anchor lies at half the width and the full height: 10 - 4 * 0.5 = 8 and 10 - 2 * 1 = 8.
    region.alignTo({ 10, 10 }, 0.5, 1, std::floor);
    EXPECT_EQ(region.getBounds(), CRect(8, 8, 12, 10));
    EXPECT_FALSE(region.isComplex());

    // The target is also a source. Taking out columns 9 to 11 leaves two boxes, 8 to 9 and 11 to
    // 12, and the rectangle tested last fits in the gap.
    EXPECT_TRUE(CRegion::exclusiveOr(region, CRegion(9, 8, 11, 10), region));
    EXPECT_TRUE(region.isComplex());
    EXPECT_TRUE(region.intersectsRect({ 8, 8, 10, 10 }));
    EXPECT_FALSE(region.intersectsRect({ 9, 8, 11, 10 }));

    // The way from INT32_MIN to INT32_MAX does not fit in an int32_t. A shift of INT32_MAX, the
    // largest there is, ends at -1, hence the limit of -2.
    CRegion far(INT32_MIN, 0, INT32_MIN + 4, 4);
    far.alignTo({ INT32_MAX, INT32_MAX }, 0, 0, std::floor);
    EXPECT_GT(far.getBounds().left, -2);
}

TEST(Region, ComesFromPixelsOfAFineDisplay)
{
    HRGN pixels = CreateRectRgn(3, 5, 7, 9);
    CRegion region;
    // Left and top round down, right and bottom round up, so no pixel is lost: 3 / 2 gives 1 and 7
    // / 2 gives 4.
    region.setFromHRGN(pixels, 2, CRegion::Unreadable::Empty);
    EXPECT_EQ(region.getBounds(), CRect(1, 2, 4, 5));
    region.setFromHRGN(pixels, 1, CRegion::Unreadable::Empty);
    EXPECT_EQ(region.getBounds(), CRect(3, 5, 7, 9));
    DeleteObject(pixels);
    // A deleted handle cannot be read, and the region must become empty instead of keeping 3, 5,
    // 7, 9.
    EXPECT_FALSE(region.setFromHRGN(pixels, 1, CRegion::Unreadable::Empty));
    EXPECT_TRUE(region.isEmpty());

    HRGN wide = CreateRectRgn(0, 0, INT32_MAX, 9);
    region.setFromHRGN(wide, 2, CRegion::Unreadable::Empty);
    // Adding 1 before halving would overflow here.
    EXPECT_GT(region.getBounds().right, INT32_MAX / 2 - 2);
    DeleteObject(wide);
}

TEST(Region, ComesFromManyBoxesAndGoesThereAgain)
{
    CRegion grid;
    // Gaps on both axes keep the 100 by 100 cells from joining, so 10,000 boxes make the trip.
    grid.setGrid({ 0, 0 }, { 100, 100 }, { 3, 2 }, { 2, 1 });
    HRGN pixels = grid.toHRGN();
    CRegion region;
    EXPECT_TRUE(region.setFromHRGN(pixels, 1, CRegion::Unreadable::Empty));
    DeleteObject(pixels);
    EXPECT_EQ(region, grid);
    EXPECT_EQ(region.area().boxes().size(), 10'000u);
}

TEST(Region, IsMappedFromOneRectangleToAnother)
{
    CRect rect(10, 10, 20, 20);
    CRegion::mapRect(rect, { 0, 0, 100, 100 }, { 0, 0, 200, 50 }, std::floor);
    EXPECT_EQ(rect, CRect(20, 5, 40, 10));
    // The source has no width, so both x edges land on the target's left, 7; y keeps its scale of
    // 1.
    CRegion::mapRect(rect, { 5, 0, 5, 100 }, { 7, 0, 200, 100 }, std::floor);
    EXPECT_EQ(rect, CRect(7, 5, 7, 10)) << "nothing has no scale";

    CRegion grid;
    // Cells of 10 with gaps of 10 cover 0 to 10 and 20 to 30. Doubled and moved by 100, the first
    // ends at 120 and the last at 160.
    grid.setGrid({ 0, 0 }, { 2, 2 }, { 10, 10 }, { 10, 10 });
    grid.map({ 0, 0, 30, 30 }, { 100, 0, 160, 30 }, std::floor);
    EXPECT_EQ(grid.getBounds(), CRect(100, 0, 160, 30));
    EXPECT_TRUE(grid.containsPoint({ 119, 0 }));
    EXPECT_FALSE(grid.containsPoint({ 120, 0 }));
}

}
}
