/*
 * Converts script values to typed C++ arguments and checks both the results and the error codes of
 * refusals. Most cases run through two helpers, one that compares converted values and one that
 * collects the codes of a thrown error. An argument made from a value alone leaves one code; one
 * taken from a list by index adds a second code for its position. The last tests turn to unit
 * values, where rectangles and results are brought to a single unit.
 */
#include "tests/exposure/shapes.h"
#include <gmock/gmock.h>

using namespace Plexa;
using VxCore::Array;
using VxCore::BasicArray;
using VxCore::Point;
using VxCore::Rect;
using VxCore::UnitValue;
using VxCore::Variant;

namespace {

// The codes of an error's entries, in the order in which they were pushed.
template <class Operation> std::vector<int> codesOf(Operation operation)
{
    // Stays empty if the operation throws nothing, so an unexpected success fails the comparison
    // with the wanted codes.
    std::vector<int> codes;
    try {
        operation();
    } catch (const VxCore::Error& error) {
        for (std::size_t i = 0; i < error.getCount(); ++i)
            codes.push_back(error.getEntry(i).code);
    }
    return codes;
}

// T has to be named by the caller, since it cannot be deduced from nested braces.
template <class T> void expectEach(std::initializer_list<std::pair<Variant, T>> cases)
{
    for (const auto& [given, wanted] : cases)
        EXPECT_EQ(Argument<T>(given).value(), wanted) << given.toString().toUtf8();
}

template <class T> void expectRefused(int code, std::initializer_list<Variant> values)
{
    // The braces matter: Argument<T>(value); would declare a new variable called value instead of
    // converting the given one.
    for (const Variant& value : values)
        EXPECT_THAT(codesOf([&] { Argument<T> { value }; }), testing::ElementsAre(code))
            << value.toString().toUtf8();
}

TEST(Arguments, AcceptWhatMeansTheSame)
{
    // Conversions to plain types use the number and drop the unit: 2.5 cm counts as true, 2 or
    // 2.5.
    UnitValue centimetres(2.5, VxCore::kUnitCentimetres);
    expectEach<bool>({ { true, true }, { 0, false }, { centimetres, true } });
    // Fractions are cut toward zero, so -2.9 gives -2. 2415919104 is above INT32_MAX but fits 32
    // unsigned bits, so it wraps to 2415919104 - 4294967296 = -1879048192. 1e12 does not fit those
    // either and ends at INT32_MAX.
    expectEach<int32_t>({ { 2.9, 2 }, { "12", 12 }, { -2.9, -2 }, { true, 1 }, { centimetres, 2 },
        { 2415919104.0, -1879048192 }, { 1e12, INT32_MAX } });
    expectEach<int64_t>({ { 1e12, 1'000'000'000'000 } });
    expectEach<double>({ { "2.5", 2.5 }, { centimetres, 2.5 } });
    expectEach<VxCore::String>({ { 12, "12" }, { "a", "a" } });
    expectEach<Point>({ { Array { 1, 2 }, { 1, 2 } }, { Point { 1, 2 }, { 1, 2 } } });
    expectEach<Rect>({ { Array { 1, 2, 3, 4 }, { 1, 2, 3, 4 } } });
    // A bare number is accepted and keeps kUnitNone, so no unit is assumed for it.
    expectEach<UnitValue>({ { 5, { 5, VxCore::kUnitNone } }, { "5 mm", { 5, VxCore::kUnitMillimetres } } });
}

TEST(Arguments, SayWhatWasExpected)
{
    // Undefined and null are refused alike, but the code depends on the wanted type: 1238 for bool
    // and String, 1224 for int32_t.
    Variant none;
    Variant null = nullptr;
    expectRefused<bool>(1228, { "true", Array {} });
    expectRefused<bool>(1238, { none, null });
    // A number that is not finite is refused, unlike a finite one that is merely too large.
    expectRefused<int32_t>(1224, { none, null, "many", std::nan(""), HUGE_VAL, Array { 1 } });
    expectRefused<VxCore::String>(1238, { none, null });
    expectRefused<VxCore::FileSpec>(1230, { "/c/file", none });
    expectRefused<Array>(1229, { "1,2", 1 });
    // A point takes exactly two finite numbers. The text "2" is refused inside the array, although
    // an int32_t argument would accept a text such as "12".
    expectRefused<Point>(1231, { Array { 1, 2, 3 }, Array { 1, "2" }, Array { 1, std::nan("") }, "1,2" });
    expectRefused<Rect>(1232, { Array { 1, 2 }, none, 4 });
    expectRefused<UnitValue>(1235, { "wide", true, std::nan("") });
    expectRefused<UnitPoint>(1236, { Array { 1 }, Array { 1, true }, Array { 1, HUGE_VAL }, 1 });
    expectRefused<UnitRect>(1237, { Array { 1, 2 }, "1 cm" });
    // Neither the name nor the number of an enumeration value stands in for the value object
    // itself.
    expectRefused<Direction>(1226, { 1, "VERTICAL", newProxy<Shape>("square") });
}

TEST(Arguments, NameTheirPosition)
{
    using testing::ElementsAre;
    // Nine elements, so index 9 is past the end. The code of the conversion is pushed first and
    // that of the position second: 1242 + index up to index 7, which gives 1249, and 1220 for the
    // indices 8 and 9.
    BasicArray arguments { Variant(), nullptr, "a", "b", "c", "d", "e", "f", "g" };
    EXPECT_THAT(codesOf([&] { BoolArg(arguments, 0); }), ElementsAre(1238, 1242));
    EXPECT_THAT(codesOf([&] { BoolArg(arguments, 7); }), ElementsAre(1228, 1249));
    EXPECT_THAT(codesOf([&] { BoolArg(arguments, 8); }), ElementsAre(1228, 1220));
    EXPECT_THAT(codesOf([&] { VariantArg(arguments, 9); }), ElementsAre(1238, 1220));

    // With kOptional a null is no error when the argument is made. It only becomes one, 1200, when
    // value() is called without a fallback.
    BoolArg missing(arguments, 1, kOptional);
    EXPECT_EQ(missing.get(), nullptr);
    EXPECT_TRUE(missing.valueOr(true));
    EXPECT_THAT(codesOf([&] { missing.value(); }), ElementsAre(1200));
    // For a VariantArg null is a value like others, so get() returns a pointer to it rather than
    // nullptr.
    EXPECT_TRUE(VariantArg(arguments, 1).get()->isNull());
}

TEST(Arguments, TakeObjectsOfTheirClassOnly)
{
    using testing::ElementsAre;
    auto shape = newProxy<Shape>("square");
    BasicArray arguments { shape, newProxy<Paint>(), nullptr, 1 };
    EXPECT_EQ(ObjectArg<Shape>(arguments, 0).get(), shape.get());
    // An object of another class gives 1200, a value that is no object 1225. Null passes as an
    // empty argument even without kOptional, whereas an index past the end needs kOptional to
    // pass.
    EXPECT_THAT(codesOf([&] { ObjectArg<Shape>(arguments, 1); }), ElementsAre(1200, 1243));
    EXPECT_FALSE(ObjectArg<Shape>(arguments, 2));
    EXPECT_THAT(codesOf([&] { ObjectArg<Shape>(arguments, 3); }), ElementsAre(1225, 1245));
    EXPECT_THAT(codesOf([&] { ObjectArg<Shape>(arguments, 4); }), ElementsAre(1238, 1246));
    EXPECT_FALSE(ObjectArg<Shape>(arguments, 4, kOptional));

    Variant vertical;
    setEnumValue(Direction::VERTICAL, vertical);
    EXPECT_EQ(EnumArg<Direction>(vertical).value(), Direction::VERTICAL);
    // A value of another enumeration has a code of its own, 1227, apart from the 1226 for what is
    // no enumeration value.
    EXPECT_THAT(codesOf([&] { EnumArg<Units> { vertical }; }), ElementsAre(1227));
}

TEST(UnitValues, UniteRectanglesInTheUnitsOfTheFirst)
{
    // At 72 points to the inch, inPoints is 0, 2, 1, 5 in inches. The smaller left and top and the
    // larger right and bottom of the two give 0, 1, 2, 5.
    UnitRect rect = UnitRect::get(Array { "1 in", "1 in", "2 in", "2 in" });
    UnitRect inPoints = UnitRect::get(Array { "0 pt", "144 pt", "72 pt", "360 pt" });
    UnitRect both = UnitRect::get(Array { "0 in", "1 in", "2 in", "5 in" });
    EXPECT_EQ(rect.unite(inPoints).make(), both.make());
    // An empty rectangle adds nothing on either side; otherwise its zeros would pull the left and
    // top edges to 0.
    EXPECT_EQ(rect.unite({}).make(), rect.make());
    EXPECT_EQ(UnitRect().unite(rect).make(), rect.make());
    EXPECT_EQ(UnitRect::fromPoints({ rect.left, rect.top }, { rect.right, rect.bottom }).make(), rect.make());
}

TEST(UnitValues, AResultHasOneUnit)
{
    // The result takes its unit from the value that is already in the variable, so out must hold a
    // unit value beforehand.
    Variant out = UnitValue(0, VxCore::kUnitInches);
    UnitPointResult result(out);
    EXPECT_EQ(result.point.y.unit, VxCore::kUnitInches);
    // The 72 points are converted on commit, which makes both coordinates 1 inch.
    result.point = { UnitValue(1, VxCore::kUnitInches), UnitValue(72, VxCore::kUnitPoints) };
    result.commit();
    EXPECT_EQ(out, UnitPoint::get(Array { "1 in", "1 in" }).make());

    UnitRectResult rect(out);
    // Pixels and inches cannot be brought to one unit here, so commit throws.
    rect.rect = UnitRect::get(Array { "1 px", "1 in", "2 in", "2 in" });
    EXPECT_THROW(rect.commit(), VxCore::Error);
}

}
