/*
 * Gives drawing tests a memory context whose pixels can be compared exactly. Before each test the
 * living GDI objects are counted and a white bitmap of 12 by 8 is selected; afterwards context and
 * bitmap are deleted and the count has to be the same again. Tests draw through the context and
 * read back device pixels, which no transform or origin shifts. Tool keeps the count right for
 * objects needed only within a scope.
 */
#pragma once

#include "standins/windows/bitmap.h"
#include "standins/windows/device_context.h"
#include "standins/windows/drawing/gdi_object.h"
#include "standins/windows/drawing_driver.h"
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
    // A COLORREF holds red in its lowest byte, but a pixel holds it above green and blue: RGB(255,
    // 0, 0) is 0x0000FF, while kRed is 0xFFFF0000.
    static constexpr COLORREF kRedColor = RGB(255, 0, 0);
    static constexpr COLORREF kBlueColor = RGB(0, 0, 255);

    void SetUp() override
    {
        objects = countGdiObjects();
        context = CreateCompatibleDC(nullptr);
        showWhite(12, 8);
    }

    void TearDown() override
    {
        DeleteDC(context);
        DeleteObject(bitmap);
        EXPECT_EQ(countGdiObjects(), objects);
    }

    void showWhite(INT width, INT height)
    {
        const std::vector<uint32_t> pixels(static_cast<std::size_t>(width) * height, kWhite);
        // The new bitmap is selected before the old one is deleted, so the old one is free by
        // then. Pen, transform and mode of the context stay as they were.
        const HBITMAP previous = std::exchange(bitmap, CreateBitmap(width, height, 1, 32, pixels.data()));
        SelectObject(context, bitmap);
        if (previous)
            DeleteObject(previous);
    }

    // Leaves the context in advanced mode, which also makes Rectangle include its right and bottom
    // edges.
    void useScale(float scale) const
    {
        SetGraphicsMode(context, GM_ADVANCED);
        const XFORM transform { scale, 0, 0, scale, 0, 0 };
        ASSERT_TRUE(SetWorldTransform(context, &transform));
    }

    uint32_t pixel(INT x, INT y) const
    {
        const auto picture = WindowsDriver::pictureOf(context);
        return picture.pixels[static_cast<std::size_t>(y) * picture.width + x];
    }

    // "." is white, "#" black, "r" red, "b" blue, and "?" anything else.
    std::vector<std::string> rows() const
    {
        const auto picture = WindowsDriver::pictureOf(context);
        std::vector<std::string> rows;
        for (INT y = 0; y < picture.height; ++y) {
            std::string& row = rows.emplace_back();
            for (INT x = 0; x < picture.width; ++x) {
                const uint32_t pixel = picture.pixels[static_cast<std::size_t>(y) * picture.width + x];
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
    // Takes over the object. Tools in one scope end in reverse order, so each puts back what it
    // found.
    Tool(HDC context, HGDIOBJ object)
        : m_context(context)
        , m_object(object)
        , m_previous(SelectObject(context, object))
    {
    }
    ~Tool()
    {
        SelectObject(m_context, m_previous);
        DeleteObject(m_object);
    }
    // A copy would delete the object a second time.
    Tool(const Tool&) = delete;
    Tool& operator=(const Tool&) = delete;

private:
    HDC m_context;
    HGDIOBJ m_object;
    HGDIOBJ m_previous;
};
