/*
 * Looks for fonts in a folder that does not exist and measures a line with the single built-in
 * font it gets.
 */
#include "standins/host/model/fonts.h"

#include <gtest/gtest.h>

using namespace host;

TEST(Fonts, ABuiltInOneStandsForThoseThatAreMissing)
{
    const std::vector<Font> fonts = findFonts("/nowhere");
    // Ends the test when the list is empty, since front() needs an element.
    ASSERT_EQ(fonts.size(), 1u);
    const LineExtent line = LineMeter(fonts.front()).measure(u"A B");
    EXPECT_DOUBLE_EQ(line.advance, 21.0 / 11);
    EXPECT_DOUBLE_EQ(line.right, 20.0 / 11);
    EXPECT_DOUBLE_EQ(line.top, -7.0 / 11);
}
