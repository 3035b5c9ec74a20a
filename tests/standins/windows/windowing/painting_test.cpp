/*
 * Checks which parts of windows become due for painting, what ends up on the screen and where
 * texts are found. The tests make windows through the Recorder, pump until nothing is due, then
 * change something and compare update rectangles, logged messages or pixels. Without that first
 * pump a new window would still be due as a whole and hide the effect. Update rectangles count
 * from the client corner but pixels from the screen corner, so 100, the usual place of a window
 * here, is added for pixels.
 */
#include "tests/standins/windows/recorder.h"

#include "standins/windows/drawing/gdi_object.h"
#include "standins/windows/drawing/surface.h"
#include "standins/windows/painting.h"
#include "standins/windows/region_handles.h"

using testing::ElementsAre;
using testing::IsEmpty;
using testing::StartsWith;

namespace {

constexpr uint32_t kRed = 0xFFFF0000;
constexpr uint32_t kGreen = 0xFF00FF00;

class Painting : public Recorder
{
protected:
    static std::vector<RECT> updateOf(HWND window) { return WindowsDriver::stateOf(window).update; }

    static void fill(HWND window, uint32_t color)
    {
        const DrawingTarget target = drawingTarget(window, TargetPart::Client);
        target.surface->fill(target.visible, color);
    }

    static uint32_t screenPixel(INT x, INT y) { return screenSurface().row(y)[x]; }
};

}

TEST_F(Painting, PaintMessagesComeAfterAllOthersAndOnlyWhenDue)
{
    listenTo({ { WM_PAINT, "paint" }, { WM_USER, "user" }, { WM_ERASEBKGND, "erase" } });
    const HWND main = make("main", WS_POPUP | WS_VISIBLE);
    const HWND child = make("child", WS_CHILD | WS_VISIBLE, { 10, 10, 50, 50 }, main);
    PostMessageW(main, WM_USER, 0, 0);
    pump();
    // The posted message comes first although both windows were already due. The parent paints
    // before its child, and erasing follows the paint message it belongs to.
    EXPECT_THAT(takeLog(),
        ElementsAre("main user 0", "main paint 0", StartsWith("main erase"), "child paint 0",
            StartsWith("child erase")));

    EXPECT_TRUE(UpdateWindow(nullptr));
    EXPECT_TRUE(UpdateWindow(main));
    EXPECT_THAT(takeLog(), IsEmpty());
    const RECT part { 0, 0, 20, 20 };
    // The child starts at 10, 10, so the marked 20 by 20 reaches 10 into it. FALSE asks for no
    // erasing, hence no erase in the next log.
    InvalidateRect(main, &part, FALSE);
    EXPECT_THAT(updateOf(child), ElementsAre(RECT { 0, 0, 10, 10 }));
    UpdateWindow(main);
    EXPECT_THAT(takeLog(), ElementsAre("main paint 0", "child paint 0"));
    ShowWindow(main, SW_HIDE);
    InvalidateRect(main, nullptr, TRUE);
    EXPECT_THAT(updateOf(main), IsEmpty());
}

TEST_F(Painting, ChildrenAreMarkedAsStylesAndFlagsSay)
{
    // Without a flag, WS_CLIPCHILDREN on the parent decides whether the children are marked too.
    // The RDW flags overrule it in both directions.
    for (auto [style, flags, isMarked] : { std::tuple { 0u, 0u, true }, { WS_CLIPCHILDREN, 0u, false },
             { WS_CLIPCHILDREN, RDW_ALLCHILDREN, true }, { 0u, RDW_NOCHILDREN, false } }) {
        const HWND main = make("main", WS_POPUP | WS_VISIBLE | style);
        const HWND child = make("child", WS_CHILD | WS_VISIBLE, { 0, 0, 200, 20 }, main);
        pump();
        RedrawWindow(main, nullptr, nullptr, RDW_INVALIDATE | flags);
        EXPECT_EQ(!updateOf(child).empty(), isMarked) << style << " " << flags;
        // A parent that leaves its children alone has nothing to draw below them.
        EXPECT_EQ(updateOf(main).front().top, style ? 20 : 0);
        DestroyWindow(main);
    }
}

TEST_F(Painting, WhatComesToLightIsDue)
{
    const HWND main = make("main", WS_POPUP | WS_VISIBLE);
    const HWND below = make("below", WS_CHILD | WS_VISIBLE | WS_CLIPSIBLINGS, { 0, 0, 100, 50 }, main);
    const HWND above = make("above", WS_CHILD | WS_VISIBLE | WS_CLIPSIBLINGS, { 50, 0, 150, 50 }, main);
    pump();
    fill(above, kRed);

    // Going from 50 to 60 uncovers that strip in both windows behind. The red pixels travel along,
    // up to the last column at 60 + 100 - 1 = 159.
    MoveWindow(above, 60, 0, 100, 50, FALSE);
    EXPECT_THAT(updateOf(below), ElementsAre(RECT { 50, 0, 60, 50 }));
    EXPECT_THAT(updateOf(main), ElementsAre(RECT { 50, 0, 60, 50 }));
    EXPECT_THAT(updateOf(above), IsEmpty());
    EXPECT_EQ(screenPixel(100 + 159, 100), kRed);
    pump();

    BringWindowToTop(below);
    EXPECT_THAT(updateOf(below), ElementsAre(RECT { 60, 0, 100, 50 }));
    ShowWindow(below, SW_HIDE);
    // The two overlapped from 60 to 100 in the parent, which is 0 to 40 for a window that starts
    // at 60.
    EXPECT_THAT(updateOf(above), ElementsAre(RECT { 0, 0, 40, 50 }));
}

TEST_F(Painting, ShapesCutWindowsOut)
{
    const HWND main = make("main", WS_POPUP | WS_VISIBLE);
    const HWND child = make("child", WS_CHILD | WS_VISIBLE, { 10, 10, 60, 60 }, main);
    pump();
    fill(main, kGreen);
    RECT bounds;
    EXPECT_EQ(GetWindowRgnBox(child, &bounds), RGN_ERROR);
    // The window owns the region from here on. The child starts at 10, so a shape 20 wide ends at
    // 30 and leaves 30 to 60 to the parent.
    EXPECT_TRUE(SetWindowRgn(child, CreateRectRgn(0, 0, 20, 50), TRUE));
    EXPECT_EQ(GetWindowRgnBox(child, &bounds), SIMPLEREGION);
    EXPECT_EQ(bounds, (RECT { 0, 0, 20, 50 }));
    EXPECT_THAT(updateOf(main), ElementsAre(RECT { 30, 10, 60, 60 }));
    fill(child, kRed);
    EXPECT_EQ(screenPixel(100 + 29, 120), kRed);
    EXPECT_EQ(screenPixel(100 + 30, 120), kGreen);
    EXPECT_EQ(WindowFromPoint({ 100 + 30, 120 }), main);
    EXPECT_EQ(WindowFromPoint({ 100 + 29, 120 }), child);

    // GetUpdateRgn replaces the content, so the size does not matter, but the handle must exist.
    // Unlike the shape above, this region stays with the test.
    const HRGN region = CreateRectRgn(0, 0, 1, 1);
    EXPECT_EQ(GetUpdateRgn(main, region, FALSE), SIMPLEREGION);
    EXPECT_TRUE(ValidateRgn(main, region));
    EXPECT_THAT(updateOf(main), IsEmpty());
    takeGdiObject(region);
}

TEST_F(Painting, ScrollingCopiesWhatCanBeSeen)
{
    const HWND main = make("main", WS_POPUP | WS_VISIBLE);
    pump();
    const DrawingTarget target = drawingTarget(main, TargetPart::Client);
    target.surface->fill(Region(0, 0, 200, 10), kRed);
    RECT due;
    // The red strip from 0 to 10 lands on 30 to 40, so row 39 is its last. The 30 rows it leaves
    // behind at the top become due.
    EXPECT_EQ(ScrollWindowEx(main, 0, 30, nullptr, nullptr, nullptr, &due, SW_INVALIDATE), SIMPLEREGION);
    EXPECT_EQ(due, (RECT { 0, 0, 200, 30 }));
    EXPECT_THAT(updateOf(main), ElementsAre(due));
    EXPECT_EQ(screenPixel(100, 100 + 39), kRed);
    EXPECT_NE(screenPixel(100, 100 + 40), kRed);
}

TEST_F(Painting, TheScreenShowsWindowsFromTheBackToTheFront)
{
    const HWND back = make("back", WS_POPUP | WS_VISIBLE);
    const HWND front = make("front", WS_POPUP | WS_VISIBLE, { 150, 150, 400, 400 }, nullptr, WS_EX_LAYERED);
    pump();
    fill(back, kGreen);
    fill(front, kRed);
    EXPECT_EQ(screenPixel(160, 160), kRed);
    // 51 of 255 is a fifth. Red gives 255 / 5 = 51 = 0x33, and the green behind it gives the other
    // 204 = 0xCC.
    SetLayeredWindowAttributes(front, 0, 51, LWA_ALPHA);
    EXPECT_EQ(screenPixel(160, 160), 0xFF33CC00);
    EXPECT_EQ(WindowsDriver::stateOf(front).opacity, 51);

    // What is drawn straight on the screen stays until a window changes there.
    const DrawingTarget screen = drawingTarget(nullptr, TargetPart::Window);
    screen.surface->fill(Region(100, 100, 110, 110), kRed);
    EXPECT_EQ(screenPixel(105, 105), kRed);
    // Uncovers 160, 160, where the pixels of the window behind show again without a repaint. The
    // red square at 105 lies outside the old place, which began at 150, and so it stays.
    MoveWindow(front, 600, 600, 10, 10, TRUE);
    EXPECT_EQ(screenPixel(160, 160), kGreen);
    EXPECT_EQ(screenPixel(105, 105), kRed);
    fill(back, kGreen);
    EXPECT_EQ(screenPixel(105, 105), kGreen);
    EXPECT_EQ(WindowsDriver::pictureOf(back).pixels[0], kGreen);
}

TEST_F(Painting, TitlesEndBeforeTheBoxes)
{
    // One box leaves room for the title at 200 but not at 140. More boxes cut it at 200 too, and
    // without boxes even 140 is enough.
    const struct
    {
        DWORD boxes;
        INT width;
        const char16_t* shown;
    } cases[] = {
        { WS_SYSMENU, 200, u"Save for devices" },
        { WS_SYSMENU, 140, u"Save for de..." },
        { WS_SYSMENU | WS_MINIMIZEBOX | WS_MAXIMIZEBOX, 200, u"Save for dev..." },
        { 0, 140, u"Save for devices" },
    };
    for (const auto& [boxes, width, shown] : cases) {
        const HWND window = make("main", WS_CAPTION | WS_VISIBLE | boxes, { 10, 10, 10 + width, 100 });
        SetWindowTextW(window, u"Save for devices");
        pump();
        std::vector<std::u16string> texts;
        for (const auto& [text, place] : drawingTarget(window, TargetPart::Window).surface->texts())
            texts.push_back(text);
        EXPECT_THAT(texts, ElementsAre(shown)) << width;
        DestroyWindow(window);
    }
}

TEST_F(Painting, TextsAreFoundWhereTheyCanBeRead)
{
    const HWND main = make("main", WS_POPUP | WS_VISIBLE);
    const HWND child = make("child", WS_CHILD | WS_VISIBLE, { 100, 0, 150, 20 }, main);
    pump();
    SetWindowTextW(child, u"&Close");
    const DrawingTarget target = drawingTarget(main, TargetPart::Client);
    target.surface->noteText(u"Name", { 10, 10, 50, 20 });
    // The answer is the middle of the text's place on the screen. The child covers 200 to 250 and
    // 100 to 120, which gives 225, 110. The & in its title does not count.
    EXPECT_EQ(WindowsDriver::findText(main, u"Close"), (POINT { 225, 110 }));
    EXPECT_EQ(WindowsDriver::findText(main, u"Name"), (POINT { 130, 115 }));
    EXPECT_FALSE(WindowsDriver::findText(child, u"Name"));
    // Filling over the place of a noted text makes it unreadable, so the search no longer finds
    // it.
    target.surface->fill(Region(0, 0, 100, 100), kGreen);
    EXPECT_FALSE(WindowsDriver::findText(main, u"Name"));
}
