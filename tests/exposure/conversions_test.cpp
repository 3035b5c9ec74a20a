/*
 * Converts between four-character IDs, rounded numbers and Pascal strings, with the edge cases of
 * each.
 */
#include "exposure/conversions.h"

#include "standins/engine/error.h"
#include <gtest/gtest.h>

using namespace Plexa;

namespace {

TEST(Conversions, FourCharactersAreAnID)
{
    EXPECT_EQ(fourCharStringToID("Lyr "), static_cast<uint32_t>('Lyr '));
    // Bytes above 0x7F must not be sign-extended, or they would spoil the bytes beside them.
    EXPECT_EQ(fourCharStringToID("\x81PX\x8C"), 0x8150588Cu);
    EXPECT_EQ(swapFourCharID('Lyr '), "Lyr ");
}

TEST(Conversions, RoundsHalvesAwayFromZero)
{
    EXPECT_EQ(roundToUInt32(2.5), 3u);
    // -0.5 rounds to -1, which wraps to the largest uint32_t.
    EXPECT_EQ(roundToUInt32(-0.5), 0xFFFFFFFFu);
}

TEST(Conversions, APascalStringFitsOrIsRefused)
{
    // One length byte and three characters fill the array.
    char pascal[4] = {};
    toPascalString("abc", pascal);
    EXPECT_EQ(std::string(pascal, 4), "\3abc");
    EXPECT_THROW(toPascalString("abcd", pascal), VxCore::Error);

    char text[4] = {};
    fromPascalString(pascal, text);
    EXPECT_STREQ(text, "abc");
    // Three characters need a fourth byte for the terminator.
    EXPECT_THROW(fromPascalString(pascal, std::span(text).first(3)), VxCore::Error);
}

}
