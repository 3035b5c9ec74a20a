#pragma once

#include "standins/windows/drawing/region.h"
#include <memory>
#include <string>
#include <string_view>
#include <utility>

// A picture of 32-bit pixels 0xAARRGGBB, rows from the top without gaps. Every top-level window has one, with
// its frame and its children; bitmaps can be one too.
//
// It also remembers which texts can be read on it and where, so that a button can be found by its text. Code
// that draws on it reports what has changed.
class Surface
{
public:
    struct Text
    {
        std::u16string text;
        RECT place;
    };

    Surface(INT width, INT height, uint32_t ground = 0);

    INT width() const { return m_width; }
    INT height() const { return m_height; }
    RECT bounds() const { return { 0, 0, m_width, m_height }; }
    uint32_t* row(INT y) { return m_pixels.data() + static_cast<std::size_t>(y) * m_width; }
    const uint32_t* row(INT y) const { return m_pixels.data() + static_cast<std::size_t>(y) * m_width; }

    // Keeps what is in the top left corner.
    void resize(INT width, INT height, uint32_t ground = 0);
    void fill(const Region& area, uint32_t color);
    // Copies the area, given in coordinates of this surface, from where it lies when `from` is moved by the
    // offset, with the texts that it holds. A surface may be copied onto itself.
    void copy(const Region& area, const Surface& from, POINT offset);

    // For code that draws by other means: the area has a new picture; it is filled, so that no text that was
    // there can be read any more; a text was drawn there.
    void noteChange(const RECT& area);
    void noteCover(const RECT& area);
    void noteText(std::u16string_view text, const RECT& place);
    const std::vector<Text>& texts() const { return m_texts; }

    // What has changed since the last call.
    Region takeChanges() { return std::exchange(m_changes, {}); }

private:
    INT m_width;
    INT m_height;
    std::vector<uint32_t> m_pixels;
    std::vector<Text> m_texts;
    Region m_changes;
};

// Programs name a colour as 0x00BBGGRR.
constexpr uint32_t pixelOf(DWORD color)
{
    return 0xFF000000 | (color & 0xFF) << 16 | (color & 0xFF00) | (color >> 16 & 0xFF);
}

// Where a device context draws. It is asked for anew before each drawing step: windows move, and are covered
// by their children and siblings. (`layoutStamp` tells when an answer is still good.)
struct DrawingTarget
{
    // Stays alive while a context draws on a window that is being destroyed. Null: nothing can be drawn.
    std::shared_ptr<Surface> surface;
    // The context's (0, 0), in pixels of the surface.
    POINT origin = {};
    SIZE size = {};
    // What may be drawn on, in pixels of the surface.
    Region visible;
};

// The client area of a window, or the whole window with its frame. No window is the screen: drawing on it
// stays until a window changes below.
enum class TargetPart { Client, Window };
DrawingTarget drawingTarget(HWND window, TargetPart part);

// Moves a part of what is drawn, within the clip, by a step; everything in the context's own pixels. Answers
// what could not be copied and has to be drawn again.
Region scrollPixels(const DrawingTarget& target, const Region& scrolled, const Region& clip, POINT step);

// Changes whenever a window was moved, shown, hidden, covered or shaped.
uint64_t layoutStamp();

// The screen as a user sees it, made up to date with all windows.
Surface& screenSurface();
