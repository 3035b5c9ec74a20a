/*
 * Checks that the enumeration tables are unambiguous and that their values behave as shared
 * objects. The first test walks the whole table and finds each record again by ID, number and
 * name. The others cover names that a mode does not list, and the value objects that scripts
 * compare.
 */
#include "exposure/arguments.h"
#include "exposure/enum_table.h"
#include "exposure/lookup.h"
#include <gmock/gmock.h>
#include <set>

using namespace Plexa;
using VxCore::Variant;

namespace {

TEST(Enumerations, EachIDNameAndNumberStandsForOneValue)
{
    std::set<FourCharID> typeIDs;
    for (const EnumTypeDescription& type : enumTypeTable()) {
        // The insertion reports false for an ID that is already in the set.
        EXPECT_TRUE(typeIDs.insert(type.id).second) << type.name;
        for (const EnumValueDescription& value : type.values) {
            SCOPED_TRACE(std::string(type.name) + '.' + value.name);
            // Comparing addresses reveals duplicates: an earlier record with the same key would be
            // found instead.
            EXPECT_EQ(findEnumValueByID(type, value.id), &value);
            EXPECT_EQ(findValueRecordByNumber(type, value.number), &value);
            EXPECT_TRUE(!value.name[0] || findEnumValueByName(type, value.name, kJavaScript) == &value);
        }
    }
}

TEST(Enumerations, AnUnlistedValueHidesALaterOneOfItsName)
{
    // The first record is unlisted for JavaScript, and the search stops there rather than going on
    // to the second. COM finds the first, whatever the case of the letters.
    static constexpr EnumValueDescription values[] = {
        { "LOUD", 'Loud', 1, nullptr, nullptr, { kListed, kListed, kUnlisted } },
        { "LOUD", 'Ldst', 2 },
    };
    constexpr EnumTypeDescription type { "Volume", 'Vlum', values };
    EXPECT_EQ(findEnumValueByName(type, "LOUD", kJavaScript), nullptr);
    EXPECT_EQ(findEnumValueByName(type, "loud", kCom), &type.values[0]);
}

TEST(Enumerations, AValueIsOneObjectWhileItLives)
{
    Variant type;
    getEnumTypeObject('PlLc', type);
    uint32_t id = 0;
    uint32_t kind = 0;
    ASSERT_EQ(type.getLiveObject()->getIDForName("INSIDE", id, kind, kJavaScript), 0);
    EXPECT_EQ(id, static_cast<uint32_t>('ePDL'));
    EXPECT_EQ(type.getLiveObject()->getIDForName("NOSUCH", id, kind, kJavaScript), 1320);
    // Values are not methods, so a search for methods does not find them.
    EXPECT_EQ(
        type.getLiveObject()->getIDForName("INSIDE", id, kind, kJavaScript | VxCore::kListMethods), 1320);

    Variant inside;
    ASSERT_EQ(type.getLiveObject()->get("INSIDE", inside), 0);
    Variant again;
    setEnumValue(ElementPlacement::INSIDE, again);
    // The variable inside keeps the object alive, so asking again gives the same address and not
    // an equal copy.
    EXPECT_EQ(inside.getLiveObject(), again.getLiveObject());
    EXPECT_EQ(inside.toString(), "ElementPlacement.INSIDE");
    EXPECT_EQ(asEnumValue(inside)->getNumber(), 0);
    EXPECT_EQ(findClassOf(inside.getLiveObject()), nullptr);

    // Neither a number that the type lacks nor an unknown type yields an object; both throw.
    EXPECT_THROW(setEnumValue('PlLc', 5, again), VxCore::Error);
    EXPECT_THROW(getEnumValueObject('none', 'ePDL'), VxCore::Error);
}

}
