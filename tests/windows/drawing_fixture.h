/*
 * Gives drawing tests a memory device context with a 32-bit bitmap selected into it, and reads the
 * result back as pixels or as text. SetUp() counts the GDI objects before it makes anything and
 * TearDown() compares the count, so an object left over fails the test. A Tool selects another
 * object for the length of a scope, and has to end before TearDown() deletes the context.
 */
#pragma once

#include "standins/windows/bitmap.h"
#include "standins/windows/device_context.h"
#include "standins/windows/drawing_driver.h"
#include "standins/windows/gdi_object.h"

#include <gmock/gmock.h>
#include <string>
#include <vector>

// A white bitmap to draw on, which can be read as rows of characters. Whatever a test makes has to be gone at
// its end.
class Drawing : public testing::Test
{
protected:
    static constexpr uint32_t kWhite = 0xFFFFFFFF;
    static constexpr uint32_t kBlack = 0xFF000000;
    static constexpr uint32_t kRed = 0xFFFF0000;
    static constexpr uint32_t kBlue = 0xFF0000FF;
    // A COLORREF keeps red in its lowest byte, so this is 0x000000FF, while the same red as a
    // pixel is 0xFFFF0000.
    static constexpr COLORREF kRedColour = RGB(255, 0, 0);
    static constexpr COLORREF kBlueColour = RGB(0, 0, 255);

    void SetUp() override
    {
        objects = countGdiObjects();
        context = CreateCompatibleDC(nullptr);
        showWhite(12, 8);
    }

    void TearDown() override
    {
        // The context goes first, because GDI does not delete a bitmap that is still selected into
        // one.
        DeleteDC(context);
        DeleteObject(bitmap);
        EXPECT_EQ(countGdiObjects(), objects);
    }

    void showWhite(INT width, INT height)
    {
        const std::vector<uint32_t> pixels(std::size_t(width) * height, kWhite);
        const HBITMAP previous = std::exchange(bitmap, CreateBitmap(width, height, 1, 32, pixels.data()));
        // For the same reason the new bitmap is selected before the previous one is deleted.
        SelectObject(context, bitmap);
        if (previous)
            DeleteObject(previous);
    }

    void useScale(float scale) const
    {
        // SetWorldTransform() fails unless the graphics mode is GM_ADVANCED.
        SetGraphicsMode(context, GM_ADVANCED);
        const XFORM transform { scale, 0, 0, scale, 0, 0 };
        ASSERT_TRUE(SetWorldTransform(context, &transform));
    }

    uint32_t pixel(INT x, INT y) const
    {
        const auto picture = WindowsDriver::pictureOf(context);
        // The pixels lie row by row: at a width of 12, x 3 and y 2 give index 27. The point has to
        // be inside the bitmap.
        return picture.pixels[std::size_t(y) * picture.width + x];
    }

    // "." is white, "#" black, "r" red, "b" blue, and "?" anything else.
    std::vector<std::string> rows() const
    {
        const auto picture = WindowsDriver::pictureOf(context);
        std::vector<std::string> rows;
        for (INT y = 0; y < picture.height; ++y) {
            std::string& row = rows.emplace_back();
            for (INT x = 0; x < picture.width; ++x) {
                const uint32_t pixel = picture.pixels[std::size_t(y) * picture.width + x];
                // The alpha byte counts too, so 0x00FFFFFF gives "?" and not ".".
                row += pixel == kWhite ? '.'
                    : pixel == kBlack  ? '#'
                    : pixel == kRed    ? 'r'
                    : pixel == kBlue   ? 'b'
                                       : '?';
            }
        }
        return rows;
    }

    HDC context = nullptr;
    HBITMAP bitmap = nullptr;

private:
    std::size_t objects = 0;
};

// An object that is selected for a while, and deleted.
class Tool
{
public:
    Tool(HDC context, HGDIOBJ object)
        : context_(context)
        , object_(object)
        , previous_(SelectObject(context, object))
    {
    }
    ~Tool()
    {
        // The object has to leave the context before it can be deleted. Several Tools on one
        // context must end in reverse order, or one puts back an object that is already gone.
        SelectObject(context_, previous_);
        DeleteObject(object_);
    }
    Tool(const Tool&) = delete;
    Tool& operator=(const Tool&) = delete;

private:
    HDC context_;
    HGDIOBJ object_;
    HGDIOBJ previous_;
};
