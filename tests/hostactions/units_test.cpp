/*
 * Converts lengths between the host's units and script unit values, using a document whose size
 * and resolution make each result easy to work out. Percentages need a side to be measured against
 * and pixels need a resolution, so the axis and the document decide the outcome. Conversions that
 * lack one of these, or that mix kinds of unit, raise an error.
 */
#include "hostactions/units.h"

#include "standins/engine/array.h"
#include "tests/hostactions/host_actions_test.h"

using namespace VxCore;
using testing::ElementsAre;

namespace {

// A document of 200 x 1000 pixels, 144 an inch; 100 x 500 points.
class UnitsTest : public HostActionsTest
{
protected:
    UnitsTest()
    {
        prefer('RrPx');
        // The sides are given at 72 to the inch: 100 / 72 * 144 gives 200 pixels, and 500 gives
        // 1000.
        documentID = editor.model.documents
                         .add({
                             { 'Wdth', host::UnitDouble { '#Rlt', 100 } },
                             { 'Hght', host::UnitDouble { '#Rlt', 500 } },
                             { 'Rslt', host::UnitDouble { '#Rsl', 144 } },
                         })
                         .id();
    }

    // Writes the whole preferences object, so a call that leaves out the type unit or the flag
    // sets them back to the defaults.
    void prefer(HostID rulerUnit, HostID typeUnit = 'RrPt', bool traditional = false)
    {
        editor.model.application.write('UntP',
            host::Object { 'UntP',
                {
                    { 'RlrU', host::Enumerated { 'RlrU', rulerUnit } },
                    { host::typeID("typeUnits"), host::Enumerated { 'RlrU', typeUnit } },
                    { 'ExcP', traditional },
                } });
    }

    UnitValue toScript(HostUnitDouble length, UnitAxis axis, uint32_t unit)
    {
        // The wanted unit travels in through the result, which the conversion then fills.
        UnitValue result(0, unit);
        hostDoubleToUnitValue(length, axis, documentID, result);
        return result;
    }

    uint32_t documentID;
};

constexpr auto kHeight = UnitAxis::Vertical;
constexpr auto kWidth = UnitAxis::Horizontal;
constexpr auto kType = UnitAxis::TypeSize;

}

TEST_F(UnitsTest, ThePreferredUnitIsTheUsers)
{
    const struct
    {
        HostID ruler;
        HostID type;
        // The flag matters for points only: pixels stay pixels with it, while points turn into
        // traditional points for both ruler and type.
        bool traditional;
        uint32_t expectedRuler;
        uint32_t expectedType;
    } cases[] = {
        { 'RrPx', 'RrPx', true, kUnitPixels, kUnitPixels },
        { 'RrPi', 'RrPt', false, kUnitPicas, kUnitPoints },
        { 'RrPt', 'RrPt', true, kUnitTraditionalPoints, kUnitTraditionalPoints },
        { host::typeID("rulerMm"), host::typeID("rulerMm"), false, kUnitMillimetres, kUnitMillimetres },
        { 'RrPr', 'RrIn', false, kUnitPercent, 0 },
    };
    for (const auto& row : cases) {
        prefer(row.ruler, row.type, row.traditional);
        EXPECT_EQ(getPreferredUnit(kHeight), row.expectedRuler);
        EXPECT_EQ(getPreferredUnit(kType), row.expectedType);
    }
}

TEST_F(UnitsTest, HostLengthsBecomeUnitValues)
{
    const UnitValue perPixel(0, 0, 1 / 144.0, kUnitInches);
    const struct
    {
        HostUnitDouble length;
        UnitAxis axis;
        uint32_t wanted;
        UnitValue expected;
    } cases[] = {
        { { '#Pxl', 288 }, kWidth, kUnitInches, { 2, kUnitInches, 1 / 144.0, kUnitInches } },
        { { '#Prc', 50 }, kWidth, kUnitPixels, { 100, kUnitPixels, 1 / 144.0, kUnitInches } },
        { { '#Pxl', 7 }, kWidth, kUnitNone, { 7, kUnitPixels, 1 / 144.0, kUnitInches } },
        { { '#Rlt', 250 }, kHeight, kUnitPercent, { 50, kUnitPercent, 1000, kUnitPixels } },
        { { '#Mlm', 25.4 }, kHeight, kUnitInches, { 1, kUnitInches, 1 / 144.0, kUnitInches } },
        { { host::typeID("pointsUnit"), 12 }, kType, kUnitPoints,
            { 12, kUnitPoints, 1 / 144.0, kUnitInches } },
    };
    for (const auto& [length, axis, wanted, expected] : cases) {
        const UnitValue result = toScript(length, axis, wanted);
        // The value is compared with a tolerance and the rest exactly, which is why both sides are
        // rebuilt with a value of 0.
        EXPECT_NEAR(result.value, expected.value, 1e-9);
        EXPECT_EQ(UnitValue(0, result.unit, result.baseValue, result.baseUnit),
            UnitValue(0, expected.unit, expected.baseValue, expected.baseUnit));
    }
    // Refused are an angle, which is no length, millimetres wanted as pixels, and a percentage of
    // a type size, which has no side to refer to.
    EXPECT_THAT(codesOf([&] { toScript({ '#Ang', 1 }, kWidth, kUnitPixels); }), ElementsAre(1200));
    EXPECT_THAT(codesOf([&] { toScript({ '#Mlm', 1 }, kWidth, kUnitPixels); }), ElementsAre(1200));
    EXPECT_THAT(codesOf([&] { toScript({ '#Prc', 1 }, kType, kUnitPoints); }), ElementsAre(1200));
}

TEST_F(UnitsTest, UnitValuesBecomeHostLengths)
{
    const struct
    {
        UnitValue value;
        UnitAxis axis;
        HostID unit;
        double expected;
    } cases[] = {
        { { 25, kUnitPercent }, kHeight, '#Rlt', 125 },
        { { 25, kUnitPercent }, kHeight, '#Pxl', 250 },
        { { 50, kUnitPixels }, kWidth, '#Prc', 25 },
        { { 50, kUnitPoints }, kWidth, '#Prc', 50 },
        { { 1, kUnitInches }, kWidth, '#Pxl', 144 },
        { { 1, kUnitInches }, kType, host::typeID("pointsUnit"), 72 },
        { { 7, kUnitNone }, kWidth, '#Pxl', 7 },
        { { 7, kUnitNone }, kType, '#Rlt', 7 },
    };
    for (const auto& [value, axis, unit, expected] : cases)
        EXPECT_NEAR(unitValueToHost(value, axis, unit, documentID), expected, 1e-9);

    const UnitValue percent(25, kUnitPercent);
    EXPECT_THAT(codesOf([&] { unitValueToHost(percent, kType, '#Rlt', documentID); }), ElementsAre(1200));
    EXPECT_THAT(codesOf([&] { unitValueToHost(percent, kWidth, '#Ang', documentID); }), ElementsAre(1200));
    // Only a resolution is given, no document, so the percentage has nothing to refer to; the code
    // is 1220 here, not 1200.
    EXPECT_THAT(
        codesOf([&] { unitValueToHostAtResolution(percent, kWidth, '#Rlt', 72); }), ElementsAre(1220));
    // 300 pixels at 300 an inch make one inch, which is 72.
    EXPECT_EQ(unitValueToHostAtResolution({ 300, kUnitPixels }, kWidth, '#Rlt', 300), 72);
}

TEST_F(UnitsTest, LengthsWithoutADocumentKeepTheirKind)
{
    // The target unit follows from the value itself: inches become '#Rlt' at 72 each, whereas
    // percentages and pixels keep their number. A value without a unit counts as pixels, and an
    // unknown unit gives unit 0 and value 0.
    const struct
    {
        UnitValue value;
        HostID unit;
        double expected;
    } cases[] = {
        { { 1, kUnitInches }, '#Rlt', 72 },
        { { 50, kUnitPercent }, '#Prc', 50 },
        { { 5, kUnitPixels }, '#Pxl', 5 },
        { { 5, kUnitNone }, '#Pxl', 5 },
        { { 5, kUnitUnknown }, 0, 0 },
    };
    for (const auto& [value, unit, expected] : cases) {
        const HostUnitDouble length = toHostUnitDouble(value);
        EXPECT_EQ(length.unit, unit);
        EXPECT_NEAR(length.value, expected, 1e-9);
    }
}

TEST_F(UnitsTest, PointsAreMeasuredAgainstBothSides)
{
    // The same 50 percent gives 100 across and 500 down, because each coordinate is measured
    // against its own side; the fixture's preferred unit is pixels.
    const Variant point = hostDoublesToUnitPoint({ '#Prc', 50 }, { '#Prc', 50 }, documentID);
    const Array& coordinates = *point.getArray();
    EXPECT_EQ(coordinates[0].getUnitValue()->value, 100);
    EXPECT_EQ(coordinates[1].getUnitValue()->value, 500);
}
