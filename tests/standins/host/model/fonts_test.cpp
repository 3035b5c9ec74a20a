#include "standins/host/model/fonts.h"
#include <gtest/gtest.h>

using namespace host;

TEST(Fonts, ThereIsAlwaysOne)
{
    const std::vector<Font> fonts = findFonts("/no/such/folder");
    ASSERT_EQ(fonts.size(), 1u);
    const LineExtent line = LineMeter(fonts.front()).measure(u" ab ");
    EXPECT_DOUBLE_EQ(line.advance, 4 * 7 / 11.0);
    EXPECT_DOUBLE_EQ(line.right - line.left, 12 / 11.0);
}
