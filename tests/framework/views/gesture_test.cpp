#include "framework/platform/gesture.h"

#include "tests/framework/views/window_fixture.h"
#include <gmock/gmock.h>

namespace Zalmo {
namespace {

TEST(Gesture, SwipesHaveOneOfEightDirections)
{
    using enum CSwipeGesture::Direction;
    const struct
    {
        float dx, dy;
        CSwipeGesture::Direction direction;
    } cases[] = { { 0, 0, Up }, { 0, NAN, Up }, { -5, 0, Left }, { 5, 0, Right }, { 0, 5, Down },
        { 0, -5, Up }, { -5, 5, DownLeft }, { 5, 5, DownRight }, { 5, -5, UpRight }, { -5, -5, UpLeft } };
    for (const auto& [dx, dy, direction] : cases) {
        const CSwipeGesture swipe(dx, dy, {});
        EXPECT_EQ(swipe.getDirection(), direction) << dx << ", " << dy;
        EXPECT_FALSE(swipe.isEmpty()) << dx << ", " << dy;
        EXPECT_EQ(swipe.isSwipeDown(), direction == Down);
        EXPECT_EQ(swipe.isSwipeRight(), direction == Right);
        EXPECT_EQ(swipe.isSwipeUp(), direction == Up);
    }
}

TEST(Gesture, BelongsToAPointerEvent)
{
    const CPointerEvent event({ 1, 2 }, {}, { 3 });
    const CMagnifyGesture larger(0.5, event);
    EXPECT_EQ(larger.getPointerEvent().position, CDoublePoint(1, 2));
    EXPECT_EQ(larger.getTime(), CTime { 3 });
    EXPECT_TRUE(larger.isGrowing());
    EXPECT_FALSE(larger.isShrinking());
}

class TouchedWindow : public CWindow
{
public:
    using CWindow::CWindow;
    void onMagnify(const CMagnifyGesture& gesture) override { magnification += gesture.getMagnification(); }
    void onRotate(const CRotateGesture& gesture) override { angle += gesture.getAngle(); }
    void onSwipe(const CSwipeGesture& gesture) override { wasSwiped = gesture.isSwipeLeft(); }

    float magnification = 0;
    float angle = 0;
    bool wasSwiped = false;
};

TEST_F(WindowFixture, GesturesGoToTheActiveWindowBelow)
{
    const CRect place { 400, 300, 500, 400 };
    TouchedWindow touched(
        &process, { .kind = kWin_PlainPopup, .placement = CWindowPlacement::in(kWinState_Normal, place) });
    touched.start();
    touched.selectWindow();
    const auto at = [](int32_t x) { return CPointerEvent({ x * 1.0, 350 }, {}, {}); };

    process.routeGestureA(CMagnifyGesture(0.25, at(450)));
    process.routeGestureA(CMagnifyGesture(0.25, at(390)));
    process.routeGestureB(CRotateGesture(30, at(450)));
    process.routeGestureC(CSwipeGesture(-3, 0, at(450)));
    EXPECT_EQ(touched.magnification, 0.25);
    EXPECT_EQ(touched.angle, 30);
    EXPECT_TRUE(touched.wasSwiped);

    touched.setIgnoreMouseEvents(true);
    process.routeGestureB(CRotateGesture(30, at(450)));
    EXPECT_EQ(touched.angle, 30);
}

}
}
