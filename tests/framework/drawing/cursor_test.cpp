/*
 * Checks what the framework's cursor objects make current, by reading the cursor back from
 * Windows: its hot spot, its width and its first pixel. Tests build cursors from small pixmaps or
 * numbered pictures, call set() and compare. The current cursor is shared state, so tests put a
 * known one in place, or none, where an unchanged cursor could pass for a new one. The fixture
 * compares the count of live system objects before and after each test.
 */
#include "framework/drawing/cursor.h"

#include "framework/core/process/process.h"
#include "framework/core/process/service.h"
#include "framework/drawing/picture.h"
#include "framework/pixmaps/memory_pixmap.h"
#include "framework/pixmaps/sample_kernels.h"
#include "framework/platform/gdi_handle.h"
#include "framework/platform/win_sdk_wrapper.h"
#include "standins/windows/bitmap.h"
#include "standins/windows/cursor.h"
#include "standins/windows/device_context.h"
#include "tests/framework/drawing/plugin_pictures.h"
#include <gmock/gmock.h>

namespace Zalmo {
namespace {

// One value for each plane.
std::unique_ptr<CMemoryPixmap> makePixmap(int32_t size, const std::vector<uint32_t>& planes)
{
    auto pixmap = std::make_unique<CMemoryPixmap>(8, size, size, static_cast<int32_t>(planes.size()));
    fillBuffer<uint8_t>(pixmap->lock(), planes.data());
    return pixmap;
}

// In the end none is left.
class Cursors : public testing::Test
{
protected:
    // The services and the current cursor have to go before counting, since they may still hold
    // system objects. The members outlive this body, so the process and pictures stand on both
    // sides of the comparison.
    ~Cursors() override
    {
        CService::destroyAll();
        SetCursor(nullptr);
        EXPECT_EQ(WindowsDriver::liveObjects(), m_objectsBefore);
    }

    struct Shown
    {
        CPoint hotSpot;
        int32_t size;
        uint32_t pixel;

        friend bool operator==(const Shown&, const Shown&) = default;
    };
    static Shown shown()
    {
        ICONINFO info {};
        // With no current cursor this fails, and the result is all zeros.
        if (!GetIconInfo(GetCursor(), &info))
            return {};
        // GetIconInfo hands out new bitmaps that the caller must delete, the mask included, though
        // it is never read.
        const GdiHandle mask(info.hbmMask);
        const GdiHandle colors(info.hbmColor);
        const HDC context = CreateCompatibleDC(nullptr);
        const HGDIOBJ before = SelectObject(context, colors.get());
        const WindowsDriver::Picture picture = WindowsDriver::pictureOf(context);
        // A bitmap can't be deleted while it is selected into a context, so the former one goes
        // back first.
        SelectObject(context, before);
        DeleteDC(context);
        return { CPoint(static_cast<int32_t>(info.xHotspot), static_cast<int32_t>(info.yHotspot)),
            picture.width, picture.pixels.at(0) };
    }

    CProcess process;

private:
    const PluginPictures m_pictures;
    // Must stay the last member: it then counts after the process and pictures are made, and they
    // don't look like leaks.
    const WindowsDriver::LiveObjects m_objectsBefore = WindowsDriver::liveObjects();
};

TEST_F(Cursors, KeepTheirAlpha)
{
    // Four planes are red, green, blue and alpha, giving 0x80102030; the colors aren't multiplied
    // by alpha. Two planes are gray and alpha, so 0x40 and 0xC0 give 0xC0404040.
    const auto standard = makePixmap(16, { 0x10, 0x20, 0x30, 0x80 });
    const auto high = makePixmap(32, { 0x40, 0xC0 });
    CCustomCursor cursor(*standard, high.get(), { 5, 7 });
    cursor.set();
    EXPECT_EQ(shown(), (Shown { { 5, 7 }, 16, 0x80102030 }));

    ZalmoSDKWrapper& wrapper = ZalmoSDKWrapper::instance();
    // The scale is read when set() is called. 1.01 still takes the standard pixmap; 2 takes the
    // high one and doubles the hot spot from (5, 7) to (10, 14).
    const ZalmoSDKWrapper::Scales before = wrapper.overrideScales(1.01);
    cursor.set();
    EXPECT_EQ(shown().size, 16);
    wrapper.setUIScale(2);
    cursor.set();
    EXPECT_EQ(shown(), (Shown { { 10, 14 }, 32, 0xC0404040 }));

    // Made of an image, it is the same on every screen.
    CIconCursor icon(CPictureImage(makePixmap(16, { 1 }), makePixmap(32, { 2 })), { 1, 2 });
    icon.set();
    EXPECT_EQ(shown(), (Shown { { 1, 2 }, 16, 0xFF010101 }));
    wrapper.restoreScales(before);
}

TEST_F(Cursors, LeaveTheOldOneWhenTheyAreEmpty)
{
    CIconCursor& arrow = CIconCursor::defaultCursor();
    arrow.set();
    const HCURSOR before = GetCursor();
    // Without a cursor to begin with, the last comparison would pass with null on both sides.
    ASSERT_TRUE(before);
    // An empty standard pixmap makes the whole cursor empty, even with a usable high one beside
    // it.
    const auto nothing = makePixmap(0, { 0 });
    const auto high = makePixmap(2, { 0 });
    CCustomCursor(*nothing, high.get(), {}).set();
    CCustomCursor().set();
    CIconCursor(9).set();
    CIconCursor(CPictureImage(), {}).set();
    EXPECT_EQ(GetCursor(), before);
}

TEST_F(Cursors, PointWhereTheArtworkSays)
{
    for (uint16_t id = 26000; id <= 26072; ++id) {
        if (id == 26047)
            continue; // There is none.
        const CPictureImage image(id);
        // Cleared each time, so a set() that did nothing can't pass with the cursor of the round
        // before.
        SetCursor(nullptr);
        CIconCursor::standardCursor(id).set();
        EXPECT_EQ(shown().hotSpot, image.getHotSpot()) << id;
        EXPECT_EQ(shown().size, image.getSize().x) << id;
        EXPECT_TRUE(GetCursor()) << id;
    }
    EXPECT_EQ(&CIconCursor::trackingCursor(), &CIconCursor::standardCursor(26046));
    CIconCursor byName(CStr("Eye"));
    byName.set();
    EXPECT_EQ(shown().hotSpot, CPoint(8, 8));
}

TEST_F(Cursors, TurnWhileOneWaits)
{
    // Finds the frame by setting the eight standard cursors in turn until the handle matches,
    // which needs equal numbers to give equal handles. It changes the current cursor, so set() has
    // to come before the next look.
    const auto frame = [] {
        const HCURSOR current = GetCursor();
        for (uint16_t number = 0; number < 8; ++number) {
            CIconCursor::standardCursor(static_cast<uint16_t>(26038 + number)).set();
            if (GetCursor() == current)
                return int { number };
        }
        return -1;
    };
    CWaitCursor cursor;
    for (const int expected : { 0, 1, 2, 3, 4, 5, 6, 7, 0, 1 }) {
        cursor.set();
        EXPECT_EQ(frame(), expected);
    }
    // Goes back to the first frame and shows it at once, with no set() in between.
    cursor.reset();
    EXPECT_EQ(frame(), 0);
}

}
}
