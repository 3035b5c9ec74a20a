/*
 * Checks which parts of a window are painted, in which order, and what ends up in its pixels.
 * Panes record the bounds of each region they are asked to draw, and `drawnBy` narrows that record
 * to the effect of one action. Where the record can't show the result, as with backgrounds and
 * buffers, the tests read single pixels from the window's picture. The later ones cover painting
 * that fails, panes that are deleted while drawing, and the strips a scroll uncovers.
 */
#include "framework/drawing/screen_port.h"
#include "standins/windows/device_context.h"
#include "standins/windows/drawing_driver.h"
#include "tests/framework/views/window_fixture.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace Zalmo {
namespace {

constexpr CColor kRed(0x0000FF);

struct Drawn
{
    std::string name;
    CRect area;

    // Compares name and area, so a test can state the expected drawing as a list in its order.
    friend bool operator==(const Drawn&, const Drawn&) = default;
    friend std::ostream& operator<<(std::ostream& out, const Drawn& drawn)
    {
        return out << drawn.name << ' ' << testing::PrintToString(drawn.area);
    }
};

// A pane that notes what it draws, in its own coordinates.
class Sketch : public CPane
{
public:
    Sketch(CView& parent, std::string name, const CRect& frame, std::vector<Drawn>& drawn,
        uint32_t options = 0, uint32_t binding = 0)
        : CPane(parent, { .frame = frame, .options = options, .binding = binding })
        , m_name(std::move(name))
        , m_drawn(drawn)
    {
    }
    void draw(const CPaintRecord& record) override
    {
        // Noted before anything else, so that a drawing that throws in the hook still counts as a
        // try.
        m_drawn.push_back({ m_name, record.getBounds() });
        eraseBackground(record);
        // Must stay last: the hook may delete this pane.
        run(onDraw);
    }

    Hook onDraw;

private:
    std::string m_name;
    // Refers to the list of the fixture, which is emptied between actions but stays the same
    // object.
    std::vector<Drawn>& m_drawn;
};

class ViewDrawing : public WindowFixture
{
protected:
    std::vector<Drawn> drawnBy(const Hook& action)
    {
        // Painting that is still due from the setup happens first and is thrown away, so the
        // result holds nothing but what the action caused.
        window->update();
        drawn.clear();
        action();
        window->update();
        // Hands the record over and leaves an empty one for the next action.
        return std::exchange(drawn, {});
    }
    uint32_t pixelAt(int32_t x, int32_t y)
    {
        const auto picture = WindowsDriver::pictureOf(window->getHandle());
        // Pixels lie row after row. The mask drops the top byte, so results compare with plain
        // colour values, and `at` throws for a place outside the picture.
        return picture.pixels.at(static_cast<std::size_t>(y * picture.width + x)) & 0xFFFFFF;
    }

    std::vector<Drawn> drawn;
};

TEST_F(ViewDrawing, DrawsEachPixelOnce)
{
    new Sketch(*window, "front", { 10, 10, 30, 30 }, drawn);
    new Sketch(*window, "back", { 20, 10, 50, 30 }, drawn);
    new Sketch(*window, "covered", { 12, 12, 28, 28 }, drawn);
    // Panes made earlier lie in front and are drawn first. Of "back", 20 to 50 in the window, the
    // part from 30 on is free, which is 10 to 30 in its own coordinates. "covered" lies wholly
    // inside "front" and isn't drawn.
    EXPECT_THAT(drawnBy([&] { window->invalidateAll(); }),
        ElementsAre(Drawn { "front", { 0, 0, 20, 20 } }, Drawn { "back", { 10, 0, 30, 20 } }));
}

TEST_F(ViewDrawing, DrawsWhatIsAskedFor)
{
    auto& outer = *new Sketch(*window, "outer", { 10, 10, 50, 50 }, drawn);
    // Reaches beyond its parent: from 30 to 60 in a pane 40 wide, so just its first 10 pixels
    // show.
    auto& inner = *new Sketch(outer, "inner", { 30, 30, 60, 60 }, drawn);
    struct Case
    {
        Hook action;
        std::vector<Drawn> drawn;
    };
    const Drawn innerPart { "inner", { 0, 0, 10, 10 } };
    // The same square as seen by the outer pane; it draws there once the inner one is hidden or
    // has moved away.
    const Drawn behindInner { "outer", { 30, 30, 40, 40 } };
    // Bounds, not exact shape: the outer pane leaves out the corner under the inner one, but what
    // remains still spans 0 to 40.
    const Drawn all { "outer", { 0, 0, 40, 40 } };
    // The cases share both panes and build on each other, so their order matters. The inner pane
    // is hidden, shown and then shrunk to 5 by 5; setting that size again draws nothing. After the
    // outer pane is hidden, a redraw of the inner one has no effect either.
    const std::vector<Case> cases {
        { [&] { inner.invalidate(); }, { innerPart } },
        { [&] { inner.invalidateRegion(CRegion(15, 15, 20, 20)); }, {} },
        { [&] { outer.invalidateAllClipped(); }, { all } },
        { [&] { outer.redraw(Paint::Now); }, { innerPart, all } },
        { [&] { outer.redrawSelf(Paint::Later); }, { all } },
        { [&] { outer.redrawContent(Paint::Now); }, { all } },
        { [&] {
             outer.invalidate();
             // Takes back the upper half of the request. The inner pane begins at 30, below that
             // part, and is still drawn whole.
             outer.validateRegion(CRegion(0, 0, 40, 20));
         },
            { innerPart, { "outer", { 0, 20, 40, 40 } } } },
        { [&] { inner.hide(); }, { behindInner } },
        { [&] { inner.show(); }, { innerPart } },
        { [&] {
             // The pane is drawn at its new place, and the parent fills in the old one.
             inner.setFrame({ 0, 0, 5, 5 });
         },
            { { "inner", { 0, 0, 5, 5 } }, behindInner } },
        { [&] { inner.setSize(5, 5); }, {} },
        { [&] { outer.hide(); }, {} },
        { [&] { inner.redraw(Paint::Now); }, {} },
    };
    for (std::size_t place = 0; place < cases.size(); ++place)
        EXPECT_EQ(drawnBy(cases[place].action), cases[place].drawn) << place;
}

TEST_F(ViewDrawing, DrawsBordersWithTheirPaneOrAlone)
{
    struct Border : CFrameBorder
    {
        explicit Border(std::vector<Drawn>& drawn)
            : CFrameBorder(kFrameTargetRing)
            , drawn(drawn)
        {
        }
        void draw(const CPaintRecord& record, const CRect&) override
        {
            // Notes the bounds in the pane's coordinates, where the ring begins at -2.
            drawn.push_back({ "border", record.getBounds() });
        }
        std::vector<Drawn>& drawn;
    };
    auto& pane = *new Sketch(*window, "pane", { 10, 10, 30, 30 }, drawn);
    // The painting this asks for is done by the first update in `drawnBy` and doesn't show up in
    // the first case.
    pane.setBorder(std::make_unique<Border>(drawn), Paint::Later);
    const Drawn inside { "pane", { 0, 0, 20, 20 } };
    const Drawn border { "border", { -2, -2, 22, 22 } };
    // Crosses ring and pane. The pane gets the share from 0 to 20 and down to 5, the border the
    // rest, whose bounds are those of the whole strip.
    const CRegion top(-2, -2, 22, 5);
    const Drawn topOfPane { "pane", { 0, 0, 20, 5 } };
    const Drawn topOfBorder { "border", { -2, -2, 22, 5 } };
    struct Case
    {
        Hook action;
        std::vector<Drawn> drawn;
    };
    const std::vector<Case> cases {
        { [&] { pane.invalidateInWindow(); }, { inside, border } },
        { [&] { pane.invalidateRegionInWindow(top); }, { topOfPane, topOfBorder } },
        { [&] { pane.drawOuterRegionNow(top, Paint::Now); }, { topOfPane, topOfBorder } },
        { [&] { pane.drawBorderNow(Paint::Now); }, { border } },
        { [&] { pane.drawBorderRegionNow(top, Paint::Now); }, { topOfBorder } },
        { [&] {
             pane.invalidateBorderInWindow();
             // Paints the border that was just marked. It is recorded once, so the update that
             // follows in `drawnBy` finds nothing left to do.
             pane.paintBorderNowInWindow();
         },
            { border } },
    };
    for (std::size_t place = 0; place < cases.size(); ++place)
        EXPECT_EQ(drawnBy(cases[place].action), cases[place].drawn) << place;
}

TEST_F(ViewDrawing, PutsThePortInOrderForAView)
{
    auto& outer = *new CPane(*window, { .frame = { 10, 10, 50, 50 } });
    new CPane(outer, { .frame = { 30, 0, 40, 40 } });
    // From here on the port counts in the pane's coordinates, which the expected clips rely on.
    outer.focusPort();
    const auto clip = [&] { return outer.getWindowPort()->getClip(); };
    for (const auto clipTo : { &CView::clipPortToUncoveredDrawRegion, &CView::clipPortToVisibleContent }) {
        // Sets the full area again before each function, so that the second can't pass with the
        // clip left by the first.
        outer.clipPortToDrawRegion();
        EXPECT_EQ(clip(), CRegion(0, 0, 40, 40));
        (outer.*clipTo)();
        // The child covers 30 to 40 over the whole height, which leaves the 30 columns on the
        // left.
        EXPECT_EQ(clip(), CRegion(0, 0, 30, 40));
    }
    EXPECT_EQ(outer.getUncoveredBoundsRegion(), CRegion(0, 0, 30, 40));
}

TEST_F(ViewDrawing, HasTheBackgroundOfTheNearestViewWithOne)
{
    auto& outer = *new CPane(*window, { .frame = { 0, 0, 50, 50 } });
    auto& inner = *new CPane(outer, { .frame = { 0, 0, 20, 20 } });
    EXPECT_FALSE(inner.hasBackgroundBrush(ForState::Disabled));
    outer.setBackgroundBrush(CBrush(kRed), ForState::Enabled);
    EXPECT_EQ(inner.getBackgroundBrush().brush, CBrush(kRed));
    outer.disable();
    // The red brush is meant for the enabled state. Disabling the outer pane is enough to change
    // what the inner one finds.
    EXPECT_NE(inner.getBackgroundBrush().brush, CBrush(kRed));
    outer.enable();
    // An empty brush takes the background away, so the inner pane finds none on its way up.
    outer.setBackgroundBrush({}, ForState::Enabled);
    EXPECT_FALSE(inner.hasBackgroundBrush(ForState::Enabled));
}

TEST_F(ViewDrawing, GivesThePortItsBackground)
{
    auto& pane = *new CPane(*window, { .frame = { 10, 10, 50, 50 } });
    pane.setBackgroundBrush(CBrush(kRed), ForState::Enabled);
    // Does the painting that is due before the test draws on the port directly.
    window->update();
    pane.focusPort();
    CSystemPort& port = *pane.getWindowPort();
    port.setBackground(CBrush(kBlack));
    port.eraseRect({ 0, 0, 10, 10 });
    pane.applyBackground();
    port.eraseRect({ 0, 0, 5, 5 });
    // The pane starts at 10. Pixel 14 is its 4, inside the second erasing with the restored red;
    // pixel 16 is its 6, where the black of the first erasing remains.
    EXPECT_EQ(pixelAt(14, 14), 0x0000FFu);
    EXPECT_EQ(pixelAt(16, 16), 0u);
}

TEST_F(ViewDrawing, PaintsWhatTheWholeWindowHasBehindAPane)
{
    auto& outer = *new Sketch(*window, "outer", { 10, 10, 60, 60 }, drawn);
    auto& inner = *new Sketch(outer, "inner", { 5, 5, 20, 20 }, drawn);
    outer.setBackgroundBrush(CBrush(kRed), ForState::Enabled);
    inner.onDraw = [&] { inner.paintThroughRoot({ *inner.getWindowPort(), CRegion(0, 0, 5, 5) }); };
    window->update();
    // The inner pane starts at 15 in the window, and its first 5 pixels are painted from the root.
    // They match a place outside the outer pane, although that pane lies between with a red brush.
    // Pixel 21 is past this square and shows the red.
    EXPECT_EQ(pixelAt(15, 15), pixelAt(90, 70));
    EXPECT_EQ(pixelAt(21, 21), pixelAt(50, 50));
    EXPECT_NE(pixelAt(15, 15), pixelAt(21, 21));
}

// They draw what is behind them into their own image.
TEST_F(ViewDrawing, ShowsWhatIsBehindPanesWithABuffer)
{
    struct Striped : CPane
    {
        using CPane::CPane;
        void draw(const CPaintRecord& record) override
        {
            CPane::draw(record);
            // After the base has drawn, so that the stripe lies on top of the background.
            record.port.fillRect({ 0, 20, 100, 30 }, CBrush(kRed));
        }
    };
    for (const uint32_t behind : { uint32_t { kView_NoOptions }, uint32_t { kView_DrawBuffer } }) {
        auto& striped =
            *new Striped(*window, ViewParameters { .frame = { 0, 0, 100, 80 }, .options = behind });
        new CPane(striped, { .frame = { 10, 10, 40, 40 }, .options = kView_DrawBuffer });
        window->update();
        // Taken at x 60, beside the child that ends at 40, to have a pixel the buffer has no part
        // in.
        const uint32_t stripe = pixelAt(60, 25);
        EXPECT_NE(stripe, pixelAt(60, 15));
        EXPECT_EQ(pixelAt(20, 25), stripe) << behind;
        EXPECT_EQ(pixelAt(20, 15), pixelAt(60, 15)) << behind;
        // Otherwise the pane of the first round would lie in front of the one of the second.
        delete &striped;
    }
}

TEST_F(ViewDrawing, LetsAViewShowThroughItsChildren)
{
    struct Ground : Sketch
    {
        // Drawing itself first turns the usual order round: the parent paints its whole area
        // before the children, and these follow from back to front.
        Ground(CView& parent, std::vector<Drawn>& drawn)
            : Sketch(parent, "ground", { 10, 10, 60, 60 }, drawn, kView_DrawBuffer)
        {
            set(kDrawsSelfFirst, true);
        }
        void draw(const CPaintRecord& record) override
        {
            Sketch::draw(record);
            record.port.fillRect({ 0, 0, 50, 50 }, CBrush(kRed));
        }
    };
    // Draws a corner of itself only.
    struct Glass : CPane
    {
        using CPane::CPane;
        void draw(const CPaintRecord& record) override
        {
            CPane::draw(record);
            record.port.fillRect({ 0, 0, 5, 5 }, CBrush(kBlack));
        }
    };
    auto& ground = *new Ground(*window, drawn);
    new Sketch(ground, "front", { 0, 0, 10, 10 }, drawn);
    new Sketch(ground, "back", { 5, 0, 20, 10 }, drawn);
    new Glass(ground, { .frame = { 20, 20, 40, 40 } });
    new Glass(ground, { .frame = { 40, 40, 50, 50 }, .options = kView_DrawBuffer });
    // The second entry for "ground" is the background for the buffered child at 40. "back" is
    // drawn in full, including the part that "front" then paints over.
    EXPECT_THAT(drawnBy([&] { ground.invalidate(); }),
        ElementsAre(Drawn { "ground", { 0, 0, 50, 50 } }, Drawn { "ground", { 40, 40, 50, 50 } },
            Drawn { "back", { 0, 0, 15, 10 } }, Drawn { "front", { 0, 0, 10, 10 } }));
    // Pixel 31 is 1 in the first glass pane, inside its black corner. Pixel 45 is 15 in it, where
    // it draws nothing and the red shows. Pixel 57 is 7 in the buffered pane, so its red has come
    // through the buffer.
    EXPECT_EQ(pixelAt(31, 31), 0u);
    EXPECT_EQ(pixelAt(45, 45), 0x0000FFu);
    EXPECT_EQ(pixelAt(57, 57), 0x0000FFu) << "the buffer held something else";
}

// With all that is in it.
TEST_F(ViewDrawing, PutsABufferedWindowTogetherInAnImage)
{
    // Both live on the stack and go in reverse order, the child before its parent and both before
    // the window.
    Sketch outer(*window, "outer", { 10, 10, 60, 60 }, drawn);
    Sketch inner(outer, "inner", { 5, 5, 20, 20 }, drawn, kView_DrawBuffer);
    inner.onDraw = [&] { inner.getWindowPort()->fillRect({ 0, 0, 5, 5 }, CBrush(kRed)); };
    const auto picture = [&] {
        window->refresh();
        return WindowsDriver::pictureOf(window->getHandle()).pixels;
    };
    // The picture without a buffer is the measure for the buffered one.
    const auto direct = picture();
    window->setDrawBuffered(true);
    window->invalidate();
    EXPECT_EQ(drawnBy([&] { window->invalidate(); }).size(), 2u);
    EXPECT_EQ(picture(), direct);

    // Windows of the system in it show themselves.
    const HWND native =
        WindowsDriver::openWindow({ .parent = window->getHandle(), .place = { 70, 10, 90, 30 } });
    // Painted by hand once. The window's next painting must leave this area alone for pixel 80,
    // which is 10 in the native window, to stay red.
    CWrapperPort(GetDC(native)).fillRect({ 0, 0, 20, 20 }, CBrush(kRed));
    window->invalidate();
    window->refresh();
    EXPECT_EQ(pixelAt(80, 20), 0x0000FFu);
}

// Without a loop when the failure stays: each message that is closed brings the next painting.
TEST_F(ViewDrawing, IsTriedOnceMoreAfterAFailure)
{
    auto& pane = *new Sketch(*window, "pane", { 10, 10, 30, 30 }, drawn);
    CPane busy(*window, { .frame = { 40, 10, 60, 30 } });
    struct Case
    {
        // How often the hook throws from now on; 9 is more than there are tries, so it stands for
        // a failure that stays.
        int failures;
        std::size_t tries;
        std::size_t messages;
    };
    // One failure is made good by the second try. If that fails too, a message appears, and
    // afterwards a failing painting gets a single try and no further message. A painting that
    // succeeds restores the second try, as the last case shows.
    for (const Case& each : { Case { 1, 2, 0 }, { 9, 2, 1 }, { 9, 1, 0 }, { 0, 1, 0 }, { 1, 2, 0 } }) {
        SCOPED_TRACE(testing::PrintToString(each.failures));
        // A painting that works elsewhere must not count as recovery, or the third case would get
        // two tries again.
        busy.invalidateAll();
        pump();
        drawn.clear();
        int failures = each.failures;
        pane.onDraw = [&] {
            if (failures-- > 0)
                throw std::bad_alloc();
        };
        pane.invalidateAll();
        pump();
        EXPECT_EQ(drawn.size(), each.tries);
        EXPECT_EQ(WindowsDriver::takeShownMessageBoxes().size(), each.messages);
    }
}

TEST_F(ViewDrawing, MayRemoveWhatIsDrawn)
{
    auto& first = *new Sketch(*window, "first", { 0, 0, 10, 10 }, drawn);
    auto& second = *new Sketch(*window, "second", { 10, 0, 20, 10 }, drawn);
    new Sketch(*window, "third", { 20, 0, 30, 10 }, drawn);
    first.onDraw = [&] {
        // The pane goes while its own drawing runs, and takes along the next one, whose turn would
        // have come. The third must still be drawn.
        delete &first;
        delete &second;
    };
    const auto names = drawnBy([&] { window->invalidateAll(); });
    EXPECT_EQ(names.back().name, "third");
    EXPECT_EQ(window->getChildCount(), 1u);
}

TEST_F(ViewDrawing, PaintsOnlyWhatAScrollUncovers)
{
    auto& sheet = *new Sketch(*window, "sheet", { 10, 10, 60, 60 }, drawn, kView_NoOptions, kBind_Scrollable);
    // Brings each case back to the same start, showing 100 to 150 both ways. It runs outside the
    // recorded action, so its own painting isn't counted.
    const auto reset = [&](CView::ScrollMode mode) {
        sheet.setContentRect({ 0, 0, 500, 500 }, true);
        sheet.setScrollPosition({ 100, 100 });
        sheet.setScrollMode(mode);
    };
    using Mode = CView::ScrollMode;
    struct Case
    {
        Mode mode;
        CPoint by;
        std::vector<Drawn> drawn;
    };
    for (const Case& each : std::initializer_list<Case> {
             { Mode::Pixel, { 0, 10 }, { { "sheet", { 100, 150, 150, 160 } } } },
             { Mode::Pixel, { -7, 0 }, { { "sheet", { 93, 100, 100, 150 } } } },
             { Mode::Pixel, { 0, 50 }, { { "sheet", { 100, 150, 150, 200 } } } },
             { Mode::Entire, { 0, 1 }, { { "sheet", { 100, 101, 150, 151 } } } },
             { Mode::Chunky, { 5, 5 },
                 { { "sheet", { 150, 105, 155, 150 } }, { "sheet", { 105, 150, 155, 155 } } } },
         }) {
        reset(each.mode);
        // Areas are in the coordinates of the contents after the scroll: going down by 10 shows
        // 110 to 160, of which 150 to 160 is new. The chunky scroll by 5 both ways gives two
        // strips, and their common corner belongs to the lower one. In the entire mode a single
        // pixel repaints everything.
        EXPECT_EQ(drawnBy([&] { sheet.scrollContents(each.by.x, each.by.y); }), each.drawn)
            << each.by.x << ' ' << each.by.y;
    }
}

}
}
