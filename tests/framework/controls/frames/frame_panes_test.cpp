/*
 * Checks frames in two ways: by the rectangles that the layout works out, and by the pixels of a
 * painted window. The fixture puts a pane of 60 x 50 at (10, 10), so pixel places in the tests add
 * 10 to places in the pane. The last test looks at the sizes and margins filled in before anything
 * is built.
 */
#include "framework/controls/frames/frame_insert.h"
#include "framework/controls/frames/frame_pane.h"
#include "framework/controls/frames/static_image.h"
#include "framework/controls/text/static_text.h"
#include "framework/views/builders/view_builder.h"
#include "standins/windows/drawing_driver.h"
#include "tests/framework/views/window_fixture.h"

namespace Zalmo {
namespace {

class FramePanes : public WindowFixture
{
protected:
    CFramePane& makePane(uint32_t style, const CRect& insets = {})
    {
        return *new CFramePane(*window, { .frame = { 10, 10, 70, 60 } }, style, insets);
    }
    // Paints first, so that the pixel shows the present state. Takes window coordinates; the mask
    // leaves out the highest byte.
    uint32_t pixelAt(int32_t x, int32_t y)
    {
        window->update();
        const auto picture = WindowsDriver::pictureOf(window->getHandle());
        return picture.pixels.at(static_cast<std::size_t>(y * picture.width + x)) & 0xFFFFFF;
    }
};

TEST_F(FramePanes, PutTheFrameInTheMiddleOfItsRoom)
{
    struct Case
    {
        uint32_t style;
        CRect insets;
        FrameLayout layout;
    };
    // With 5 of room and a frame 2 wide, 3 are left: 2 go outside and 1 inside. With 20 at the
    // bottom, 18 are left and split into 9 and 9, so the frame runs from 91 to 89. Insets smaller
    // than the frame grow to its width. Style 99 has no frame, yet its 3 are split the same way.
    for (const Case& each : std::initializer_list<Case> {
             { kFramePrimaryGroup, { 5, 5, 5, 5 }, { { 2, 2, 98, 98 }, { 4, 4, 96, 96 }, { 5, 5, 95, 95 } } },
             { kFramePrimaryGroup, { 1, 0, 1, 20 },
                 { { 0, 0, 100, 91 }, { 2, 2, 98, 89 }, { 2, 2, 98, 80 } } },
             { kDividerTop, {}, { { 0, 0, 100, 100 }, { 0, 1, 100, 100 }, { 0, 1, 100, 100 } } },
             { 99, { 3, 0, 0, 0 }, { { 2, 0, 100, 100 }, { 2, 0, 100, 100 }, { 3, 0, 100, 100 } } },
         }) {
        const FrameLayout layout = frameLayout(each.style, each.insets, { 0, 0, 100, 100 });
        EXPECT_EQ(layout.outer, each.layout.outer) << each.style;
        EXPECT_EQ(layout.inner, each.layout.inner) << each.style;
        EXPECT_EQ(layout.interior, each.layout.interior) << each.style;
    }
}

TEST_F(FramePanes, HaveAnInteriorAndFourBands)
{
    const CFramePane& pane = makePane(kFrameSolidGray, { 2, 3, 4, 5 });
    // Part 0 is the interior, then come top, left, bottom and right. The bands run the full width
    // or height, so they overlap in the corners.
    const std::vector<CRect> parts { { 2, 3, 56, 45 }, { 0, 0, 60, 3 }, { 0, 0, 2, 50 }, { 0, 45, 60, 50 },
        { 56, 0, 60, 50 } };
    for (std::size_t part = 0; part < parts.size(); ++part)
        EXPECT_EQ(pane.getInteriorRect(static_cast<int32_t>(part)), parts[part]) << part;
}

TEST_F(FramePanes, ShowWhatIsBehindThemAroundATitle)
{
    // Gives the background a color that differs from the frame's line.
    window->setBackgroundBrush(CBrush(CColor(0x0000FF)), ForState::Enabled);
    CFramePane& pane = makePane(kFrameSolidDark);
    // The frame's line lies in the middle of the band, 18 high.
    CFrameInsert& insert = *new CFrameInsert(pane, { .frame = { 5, 0, 55, 18 } }, CFrameInsert::kTop);
    // The insert makes room for itself: the top inset becomes its height.
    EXPECT_EQ(pane.getInsets(), CRect(0, 18, 0, 0));
    const int32_t line = frameLayout(kFrameSolidDark, pane.getInsets(), pane.getContentRect()).outer.top;
    const uint32_t behind = pixelAt(12, 10 + line + 3);
    const uint32_t frame = pixelAt(12, 10 + line);
    EXPECT_NE(frame, behind);
    // Lies within the insert, which has no child yet, so the line runs on through it.
    EXPECT_EQ(pixelAt(40, 10 + line), frame);

    new CPane(insert, { .frame = { 10, 2, 30, 16 } });
    insert.invalidate();
    EXPECT_EQ(pixelAt(10 + 5 + 7, 10 + line), frame);
    // The child covers 10 to 30 in the insert. The gap in the line is 2 wider on each side: it is
    // open from 8 to 31, and the line is there at 7 and again at 32.
    for (const int32_t x : { 8, 20, 31 })
        EXPECT_EQ(pixelAt(10 + 5 + x, 10 + line), behind) << x;
    EXPECT_EQ(pixelAt(10 + 5 + 32, 10 + line), frame);
}

TEST_F(FramePanes, AreBuiltAsLargeAsTheirFrame)
{
    CBuildContext context;
    context.define("frame_style", kFramePrimaryGroup).define("frame_size_top", 9);
    context.attributes.marginWidth = 4;
    CFramePane::fillDefaults(context);
    EXPECT_EQ(context.attributes.width, 4);
    // The 9 asked for at the top plus 2 for the frame at the bottom.
    EXPECT_EQ(context.attributes.height, 11);
    EXPECT_EQ(context.attributes.marginLeft, kKelUndefined);
    EXPECT_EQ(context.attributes.marginTop, 9);
    EXPECT_EQ(context.attributes.marginBottom, 2);

    CBuildContext image;
    image.define("frame_style", kFrameIn3D).define("interior_width", 10);
    CStaticImage::fillDefaults(image);
    // The given 10 plus 1 of frame on each side. No height was given; 34 leaves 32 within the same
    // frame.
    EXPECT_EQ(image.attributes.width, 12);
    EXPECT_EQ(image.attributes.height, 34);
}

}
}
