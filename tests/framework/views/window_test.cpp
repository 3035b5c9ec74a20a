#include "tests/framework/views/window_fixture.h"

namespace Zalmo {
namespace {

class Windows : public WindowFixture
{
};

TEST_F(Windows, OpenWhereTheyArePlaced)
{
    EXPECT_EQ(window->getInnerFrame(), CRect(200, 100, 300, 180));
    EXPECT_EQ(window->getSize(), CPoint(100, 80));
    EXPECT_TRUE(window->isVisible());
    EXPECT_TRUE(window->isActive());
    EXPECT_TRUE(window->isEnabled());
    EXPECT_TRUE(WindowsDriver::stateOf(window->getHandle()).isVisible);
}

}
}
