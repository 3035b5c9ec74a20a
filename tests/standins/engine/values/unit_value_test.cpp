/*
 * Checks measurements with a unit: reading them from text, converting and comparing them. A value
 * may carry a base, itself an amount with a unit, which gives the size of one pixel or, for
 * percentages, the whole. Conversions that need a base fail without a fitting one, and a failed
 * parse or conversion leaves the value as it was.
 */
#include "standins/engine/unit_value.h"
#include <gmock/gmock.h>

using namespace VxCore;

TEST(UnitValue, ReadsText)
{
    const struct
    {
        const char* text;
        UnitValue value;
    } cases[] = {
        { "10 px", { 10, kUnitPixels } },
        { "-2.54CM", { -2.54, kUnitCentimetres } },
        { " 50% ", { 50, kUnitPercent } },
        { "1e1 inches", { 10, kUnitInches } },
        { "7", { 7, kUnitNone } },
    };
    for (const auto& [text, expected] : cases) {
        UnitValue value;
        EXPECT_TRUE(UnitValue::parse(text, value)) << text;
        EXPECT_EQ(value, expected) << text;
    }
    // The bad texts share this one value, so a single check after the loop shows that none of them
    // changed it.
    UnitValue untouched(3, kUnitPoints);
    for (const char* text : { "", "px", "5 parsecs", "1 2 mm" })
        EXPECT_FALSE(UnitValue::parse(text, untouched)) << text;
    EXPECT_EQ(untouched, UnitValue(3, kUnitPoints));
}

TEST(UnitValue, ConvertsThroughItsBase)
{
    // With a base of 1/300 inch, 600 pixels are 2 inches or 5.08 cm. With a whole of 720 points,
    // 25 percent are 180 points or 2.5 inches; the other way, 5 inches are 360 points and so 50
    // percent.
    const struct
    {
        UnitValue from;
        uint32_t unit;
        double expected;
    } cases[] = {
        { { 1, kUnitInches }, kUnitMillimetres, 25.4 },
        { { 72.27, kUnitTraditionalPoints }, kUnitPicas, 6 },
        // 300 pixels an inch.
        { { 600, kUnitPixels, 1 / 300.0, kUnitInches }, kUnitCentimetres, 5.08 },
        { { 36, kUnitPoints, 1 / 300.0, kUnitInches }, kUnitPixels, 150 },
        // A whole of 200 pixels, of 720 points.
        { { 25, kUnitPercent, 200, kUnitPixels }, kUnitPixels, 50 },
        { { 25, kUnitPercent, 720, kUnitPoints }, kUnitInches, 2.5 },
        { { 5, kUnitInches, 720, kUnitPoints }, kUnitPercent, 50 },
    };
    // The value is taken as a copy because convert() changes it in place.
    for (auto [value, unit, expected] : cases) {
        EXPECT_TRUE(value.convert(unit)) << expected;
        EXPECT_NEAR(value.value, expected, 1e-9);
        EXPECT_EQ(value.unit, unit);
    }
}

// People read these numbers.
TEST(UnitValue, ConvertsWithoutNoise)
{
    // The comparison is exact on purpose: 216 points are 3 inches and must give 76.2, without
    // stray digits at the end that a tolerance would hide.
    for (auto [points, millimetres] : { std::pair { 216.0, 76.2 }, { 288.0, 101.6 }, { 36.0, 12.7 } }) {
        UnitValue value(points, kUnitPoints);
        EXPECT_TRUE(value.convert(kUnitMillimetres));
        EXPECT_EQ(value.value, millimetres);
    }
}

TEST(UnitValue, RefusesWhatItsBaseDoesNotTell)
{
    // A base helps only with its own question. A whole of 200 pixels does not tell how large a
    // pixel is, and the size of a pixel does not tell what 100 percent would be.
    const std::pair<UnitValue, uint32_t> cases[] = {
        { { 10, kUnitPixels }, kUnitPoints },
        { { 10, kUnitPoints }, kUnitPixels },
        { { 10, kUnitPercent }, kUnitPixels },
        { { 10, kUnitPercent, 200, kUnitPixels }, kUnitPoints },
        { { 10, kUnitPixels, 1 / 72.0, kUnitInches }, kUnitPercent },
        { { 10, kUnitNone }, kUnitPixels },
    };
    for (auto [value, unit] : cases) {
        UnitValue before = value;
        EXPECT_FALSE(value.convert(unit)) << before.toString().toUtf8();
        EXPECT_EQ(value, before);
    }
}

// In the last check 600 pixels at 1/300 inch are 2 inches, or 144 points, which is more than 100.
TEST(UnitValue, ComparesAcrossUnits)
{
    EXPECT_EQ(UnitValue(1, kUnitInches).compare({ 72, kUnitPoints }), 0);
    EXPECT_LT(UnitValue(1, kUnitInches).compare({ 3, kUnitCentimetres }), 0);
    // Only one side knows what a pixel is.
    EXPECT_GT(UnitValue(600, kUnitPixels, 1 / 300.0, kUnitInches).compare({ 100, kUnitPoints }), 0);
}
