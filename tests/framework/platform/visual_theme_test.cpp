#include "framework/platform/visual_theme.h"

#include "standins/windows/bitmap.h"
#include "standins/windows/device_context.h"
#include <algorithm>
#include <gtest/gtest.h>
#include <span>

namespace Zalmo {
namespace {

TEST(VisualTheme, DrawsWhatTheSystemHas)
{
    EXPECT_TRUE(isAppThemed());
    EXPECT_FALSE(CVisualTheme().isOpen());
    EXPECT_FALSE(CVisualTheme(nullptr, u"BUTTON").isOpen());
    EXPECT_EQ(CVisualTheme(nullptr, u"SCROLLBAR").getColor(1, 1, 1), colorFromCOLORREF(0));

    BITMAPINFO description {};
    description.bmiHeader = {
        .biSize = sizeof(BITMAPINFOHEADER), .biWidth = 20, .biHeight = 20, .biPlanes = 1, .biBitCount = 32
    };
    void* bits = nullptr;
    const HDC context = CreateCompatibleDC(nullptr);
    const HBITMAP bitmap = CreateDIBSection(context, &description, DIB_RGB_COLORS, &bits, nullptr, 0);
    const HGDIOBJ before = SelectObject(context, bitmap);
    constexpr int32_t kSizeBox = 10;
    const RECT corner { 0, 0, 20, 20 };
    const auto isDrawn = [&] {
        const std::span pixels(static_cast<const uint32_t*>(bits), 20 * 20);
        return std::ranges::any_of(pixels, [](uint32_t pixel) { return pixel != 0; });
    };
    const CVisualTheme copy = CVisualTheme(nullptr, u"SCROLLBAR");
    copy.drawBackground(context, kSizeBox + 1, 1, corner);
    CVisualTheme().drawBackground(context, kSizeBox, 1, corner);
    EXPECT_FALSE(isDrawn());
    copy.drawBackground(context, kSizeBox, 1, corner);
    EXPECT_TRUE(isDrawn());

    SelectObject(context, before);
    DeleteObject(bitmap);
    DeleteDC(context);
}

}
}
