/*
 * Checks region arithmetic against a slow model. Random regions are sampled point by point into
 * Fields, and union, intersection, symmetric difference and difference must agree with the
 * matching rule on booleans at each sampled point. The rectangles of a region must also come in
 * bands, from top to bottom and from left to right. A second test goes through the handle
 * functions and reads the rectangles back as raw region data.
 */
#include "standins/windows/drawing.h"
#include "standins/windows/drawing/gdi_object.h"
#include "standins/windows/errors.h"
#include "standins/windows/region_handles.h"
#include <gmock/gmock.h>
#include <random>

namespace {

// The plain way: a field of points.
class Field
{
public:
    static constexpr INT kSize = 12;

    explicit Field(const Region& region)
    {
        for (INT y = 0; y < kSize; ++y)
            for (INT x = 0; x < kSize; ++x)
                m_points[y * kSize + x] = region.contains({ x, y });
    }

    template <class Rule> bool follows(const Field& first, const Field& second, Rule rule) const
    {
        for (std::size_t i = 0; i < m_points.size(); ++i)
            if (m_points[i] != rule(first.m_points[i], second.m_points[i]))
                return false;
        return true;
    }

private:
    std::array<bool, kSize * kSize> m_points;
};

Region randomRegion(std::mt19937& random)
{
    std::uniform_int_distribution<INT> place(0, Field::kSize);
    Region region;
    for (int i = 0; i < 4; ++i)
        region ^= Region(place(random), place(random), place(random), place(random));
    return region;
}

void expectInBands(const Region& region)
{
    const auto rectangles = region.rectangles();
    for (std::size_t i = 1; i < rectangles.size(); ++i) {
        const RECT& one = rectangles[i - 1];
        const RECT& next = rectangles[i];
        // Neighbours in a band need a real gap: 0 to 5 beside 5 to 9 would have to be one
        // rectangle, so the comparison is strict. Bands may touch, hence the <= below.
        const bool isSameBand = one.top == next.top && one.bottom == next.bottom && one.right < next.left;
        EXPECT_TRUE(isSameBand || one.bottom <= next.top);
    }
}

}

TEST(Region, CombinesLikeSetsOfPoints)
{
    std::mt19937 random(7);
    for (int i = 0; i < 400; ++i) {
        const Region first = randomRegion(random);
        const Region second = randomRegion(random);
        const Field one(first);
        const Field other(second);
        ASSERT_TRUE(Field(first | second).follows(one, other, std::logical_or()));
        ASSERT_TRUE(Field(first & second).follows(one, other, std::logical_and()));
        ASSERT_TRUE(Field(first ^ second).follows(one, other, std::not_equal_to()));
        ASSERT_TRUE(Field(first - second).follows(one, other, [](bool a, bool b) { return a && !b; }));
        expectInBands(first ^ second);
        // Equal areas have equal rectangles, whichever way they came about.
        ASSERT_EQ((first | second) - (first & second), first ^ second);
    }
}

TEST(Region, HandlesGiveTheirRectanglesInBands)
{
    const HRGN region = CreateRectRgn(10, 10, 0, 0);
    const HRGN other = CreateRectRgn(5, 5, 15, 15);
    // The reversed corners still mean 0,0 to 10,10. Joined with 5,5 to 15,15 that gives three
    // bands: 0 to 10 in rows 0 to 5, 0 to 15 in rows 5 to 10, and 5 to 15 in rows 10 to 15.
    EXPECT_EQ(CombineRgn(region, region, other, RGN_OR), COMPLEXREGION);

    const DWORD size = GetRegionData(region, 0, nullptr);
    ASSERT_EQ(size, sizeof(RGNDATAHEADER) + 3 * sizeof(RECT));
    std::vector<char> data(size);
    auto* read = reinterpret_cast<RGNDATA*>(data.data());
    EXPECT_EQ(GetRegionData(region, size, read), size);
    EXPECT_EQ(read->rdh.nCount, 3u);
    EXPECT_EQ(reinterpret_cast<const RECT*>(read->Buffer)[1].right, 15);

    EXPECT_TRUE(DeleteObject(other));
    EXPECT_EQ(CombineRgn(region, region, other, RGN_OR), RGN_ERROR);
    EXPECT_EQ(GetLastError(), ERROR_INVALID_HANDLE);
    EXPECT_FALSE(DeleteObject(other));
    EXPECT_TRUE(DeleteObject(region));
}
