#include "framework/platform/visual_theme.h"

#include "standins/windows/bitmap.h"
#include "standins/windows/device_context.h"
#include <algorithm>
#include <gtest/gtest.h>
#include <span>

namespace Zalmo {
namespace {

constexpr int32_t kSizeBox = 10;

class VisualTheme : public testing::Test
{
protected:
    VisualTheme()
    {
        BITMAPINFO description {};
        description.bmiHeader = { .biSize = sizeof(BITMAPINFOHEADER),
            .biWidth = kSize,
            .biHeight = kSize,
            .biPlanes = 1,
            .biBitCount = 32 };
        void* bits = nullptr;
        bitmap = CreateDIBSection(context, &description, DIB_RGB_COLORS, &bits, nullptr, 0);
        pixels = { static_cast<uint32_t*>(bits), kSize * kSize };
        before = SelectObject(context, bitmap);
    }
    ~VisualTheme() override
    {
        SelectObject(context, before);
        DeleteObject(bitmap);
        DeleteDC(context);
    }

    // How many pixels have been drawn since the last call.
    std::ptrdiff_t takeDrawn()
    {
        const auto drawn = std::ranges::count_if(pixels, [](uint32_t pixel) { return pixel != 0; });
        std::ranges::fill(pixels, 0);
        return drawn;
    }

    static constexpr INT kSize = 300;
    const HDC context = CreateCompatibleDC(nullptr);
    HBITMAP bitmap;
    HGDIOBJ before;
    std::span<uint32_t> pixels;
};

TEST_F(VisualTheme, DrawsWhatTheSystemHas)
{
    EXPECT_TRUE(isAppThemed());
    EXPECT_FALSE(usesClassicLook());
    EXPECT_FALSE(CVisualTheme().isOpen());
    EXPECT_FALSE(CVisualTheme(nullptr, u"BUTTON").isOpen());
    EXPECT_EQ(CVisualTheme(nullptr, u"SCROLLBAR").getColor(1, 1, 1), colorFromCOLORREF(0));

    const RECT corner { 0, 0, 20, 20 };
    const CVisualTheme copy = CVisualTheme(nullptr, u"SCROLLBAR");
    copy.drawBackground(context, kSizeBox + 1, 1, corner);
    CVisualTheme().drawBackground(context, kSizeBox, 1, corner);
    EXPECT_EQ(takeDrawn(), 0);
    copy.drawBackground(context, kSizeBox, 1, corner);
    EXPECT_GT(takeDrawn(), 0);
}

TEST_F(VisualTheme, DrawsPartsOfAnySizeOnFineDisplays)
{
    const CVisualTheme theme(nullptr, u"SCROLLBAR");
    theme.drawBackground(context, kSizeBox, 1, { 0, 0, 20, 20 });
    const std::ptrdiff_t drawn = takeDrawn();
    SetGraphicsMode(context, GM_ADVANCED);
    const XFORM twice { 2, 0, 0, 2, 0, 0 };
    SetWorldTransform(context, &twice);
    for (const INT size : { 20, 100, 150 }) {
        theme.drawBackground(context, kSizeBox, 1, { 0, 0, size, size });
        EXPECT_EQ(takeDrawn(), 4 * drawn) << size;
    }
}

}
}
