/*
 * Checks how names become numeric ids and how ids lead back to names, through CObjID and then on a
 * CObjIDTable used directly. The names behind CObjID outlive a single test: what one test interns,
 * even before main, is still known to the next. New names therefore differ from test to test, and
 * the exact differences between ids hold only while nothing else interns an object name in
 * between.
 */
#include "framework/core/values/object_id.h"

#include "framework/core/errors/exception.h"
#include "framework/core/text/string.h"
#include "framework/core/values/object_id_table.h"
#include <gmock/gmock.h>

namespace Zalmo {
namespace {

// Interned before main, like the framework's own.
const CObjID kEarly("test/early");

TEST(ObjectID, StandsForItsName)
{
    const CObjID first("test/a");
    EXPECT_EQ(CObjID("test/a"), first);
    // A new name takes the next free number, so test/b lands one above test/a; asking for test/a
    // again used up none.
    EXPECT_EQ(CObjID("test/b") - first, 1u);
    EXPECT_EQ(first.getName(), "test/a");
    EXPECT_TRUE(first.equalsName("test/a"));
    EXPECT_FALSE(first.equalsName("test/never"));
    // The comparison above must look the name up without interning it, or it would be known by
    // now.
    EXPECT_FALSE(CObjID::nameIsKnown("test/never"));
    EXPECT_TRUE(kEarly.isObjectID());
    EXPECT_EQ(CObjID::idOfName("test/early"), kEarly);
}

TEST(ObjectID, IsNothingWithoutAName)
{
    EXPECT_EQ(CObjID(""), CObjID());
    EXPECT_EQ(CObjID::commandID(nullptr), CObjID());
    EXPECT_TRUE(CObjID().equalsName(""));
    EXPECT_FALSE(kEarly.equalsName(nullptr));
    EXPECT_TRUE(CObjID().getName().isEmpty());
}

TEST(ObjectID, ReservesRuns)
{
    const CObjID first("test/run", 10, 0);
    EXPECT_EQ(CObjID("test/run", 10, 3) - first, 3u);
    // The run covers offsets 0 to 9, and asking for offset 3 reserved nothing more, so the next
    // new name starts at first + 10.
    EXPECT_EQ(CObjID("test/after") - first, 10u);
    EXPECT_TRUE(CObjID("test/run", 10, 3).getName().isEmpty());
}

TEST(ObjectID, StaysInTheSpaceOfItsFirstUse)
{
    const CObjID command = CObjID::commandID("test/command");
    // The first use as a command decides: asking for a menu id gives back the same number, not a
    // second one.
    EXPECT_EQ(CObjID::menuID("test/command"), command);
    EXPECT_TRUE(CObjID::nameIsCommand("test/command"));
    EXPECT_TRUE(CObjID::menuID("test/menu").isMenuID());
    EXPECT_TRUE(CObjID::nameIsMenu("test/menu"));
    EXPECT_FALSE(CObjID::nameIsObject("test/menu"));
    EXPECT_TRUE(CObjID::nameIsObject("test/early"));

    EXPECT_TRUE(CObjID::fromNumber(65534).isCommandID());
    EXPECT_FALSE(CObjID::fromNumber(65535).isCommandID());
    EXPECT_FALSE(CObjID::fromNumber(32767).isMenuID());
}

TEST(ObjectID, RefusesARunThatDoesNotFit)
{
    EXPECT_THROW(CObjID::menuID("test/too/many", 20000, 0), CError);
    // A refused run leaves no trace: its name stays unknown, and a single menu id still fits
    // afterwards.
    EXPECT_FALSE(CObjID::nameIsKnown("test/too/many"));
    EXPECT_TRUE(CObjID::menuID("test/still/room").isMenuID());
}

TEST(NameTable, KeepsTheNewestNameFirst)
{
    EXPECT_EQ(hashBytes("abc", 3, 1021), 929u);

    CObjIDTable table(1);
    EXPECT_TRUE(table.insert("one", 1, Existing::Keep));
    EXPECT_TRUE(table.insert("two", 2, Existing::Keep));
    EXPECT_FALSE(table.insert("one", 3, Existing::Keep));
    EXPECT_TRUE(table.insert("one", 2, Existing::Replace));

    uint32_t length = 0;
    // Keep refused to change "one", then Replace gave it id 2, which "two" has as well. The later
    // inserted name wins, and replacing an id doesn't move its name to the front.
    EXPECT_STREQ(table.nameOf(2, length), "two");
    EXPECT_EQ(length, 3u);

    const CObjIDTable copy(table);
    std::string names;
    table.forEach(
        [](const char* name, uint32_t, uint32_t& id, void* context) {
            *static_cast<std::string*>(context) += name;
            // The id comes by reference, so this rewrites both entries in place; returning true
            // goes on to the next.
            id = 7;
            return true;
        },
        &names);
    EXPECT_EQ(names, "twoone");
    EXPECT_STREQ(table.nameOf(7, length), "two");
    table.clear();
    EXPECT_EQ(table.nameOf(7, length), nullptr);
    // The copy has entries of its own: neither the new ids nor the clearing reached it.
    EXPECT_STREQ(copy.nameOf(2, length), "two");
}

}
}
