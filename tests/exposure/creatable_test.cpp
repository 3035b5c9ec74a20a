/*
 * Follows the stored properties of a Paint through reading, writing, copying, cloning and nesting.
 * A property counts as set once it is written or its default has been read. Assigning to ID 0
 * takes over the properties of another object of the class, and a change to a Paint held by a
 * shape is passed on to that shape.
 */
#include "tests/exposure/shapes.h"
#include <gmock/gmock.h>

using namespace Plexa;
using VxCore::Variant;

namespace {

TEST(Creatable, ADefaultIsSetOnceItHasBeenRead)
{
    auto paint = newProxy<Paint>();
    EXPECT_FALSE(paint->isPropertySet('Opct'));
    EXPECT_EQ(paint->read<DoubleArg>('Opct'), 50);
    EXPECT_TRUE(paint->isPropertySet('Opct'));

    Variant value;
    // This property has no default, so reading fails and leaves it unset.
    EXPECT_EQ(paint->get('Pttn', value, nullptr), 1280);
    EXPECT_FALSE(paint->isPropertySet('Pttn'));

    paint->clearPropertyCache();
    EXPECT_FALSE(paint->isPropertySet('Opct'));
}

TEST(Creatable, KeepsToTheRangeOfAMember)
{
    auto paint = newProxy<Paint>();
    // Both ends, 0 and 100, belong to the range. Above it the code is 1239, below it 1240. A text
    // that is no number is stored without complaint and fails only at the typed read below.
    for (auto [written, code] : std::initializer_list<std::pair<Variant, int>> {
             { 100, 0 }, { 100.5, 1239 }, { "101", 1239 }, { 0, 0 }, { -0.1, 1240 }, { "no number", 0 } })
        EXPECT_EQ(paint->put('Opct', written, nullptr), code) << written.toString().toUtf8();
    EXPECT_THROW(paint->read<DoubleArg>('Opct'), VxCore::Error);
}

TEST(Creatable, TakesOverAnObjectOfItsClass)
{
    auto source = newProxy<Paint>();
    auto target = newProxy<Paint>();
    EXPECT_EQ(target->put(0, newProxy<Shape>("square"), nullptr), 1220);
    EXPECT_EQ(target->put(0, 3, nullptr), 1220);

    // A property that the source cannot answer ends the copy; what was copied before stays.
    EXPECT_EQ(target->put(0, source, nullptr), 1280);
    source->put('Pttn', "dots", nullptr);
    EXPECT_EQ(target->put(0, source, nullptr), 0);
    EXPECT_EQ(target->read<StringArg>('Pttn'), "dots");
    // Copying reads the source, and that read has set the source's default as well.
    EXPECT_TRUE(source->isPropertySet('Opct'));

    VxCore::LiveObject* copy = nullptr;
    ASSERT_EQ(source->clone(copy), 0);
    // The clone arrives with one reference that belongs to the caller. Adopting takes it over
    // without adding another, hence the count of 1.
    auto clone = LiveRef<VxCore::LiveObject>::adopt(copy);
    EXPECT_EQ(clone->referenceCount(), 1);
    source->put('Pttn', "lines", nullptr);
    EXPECT_EQ(liveCast<Paint>(copy)->read<StringArg>('Pttn'), "dots");
}

TEST(Creatable, IsNotHeldByWhatItHolds)
{
    const auto innermost = newProxy<Paint>();
    LiveRef<Paint> whole = innermost;
    // Each level holds the one below twice, which makes 2^60 paths to the innermost object. A
    // search for cycles that followed each path would not end in practice.
    for (int level = 0; level < 60; ++level) {
        const auto outer = newProxy<Paint>();
        for (FourCharID twice : { 'Pttn', 'Opct' })
            ASSERT_EQ(outer->put(twice, whole, nullptr), 0);
        whole = outer;
    }
    // The innermost object would come to hold itself through all the levels.
    EXPECT_EQ(innermost->put('Pttn', whole, nullptr), 1220);
}

TEST(Creatable, IsStoredIntoItsParentOnceAfterEachChange)
{
    auto shape = newProxy<Shape>("square");
    Variant paint;
    shape->get('Pant', paint, nullptr);
    // The write goes to the paint alone; the shape's counter shows that it was notified exactly
    // once.
    EXPECT_EQ(paint.getLiveObject()->put('Opct', 10, nullptr), 0);
    EXPECT_EQ(shape->timesPainted, 1);
}

}
