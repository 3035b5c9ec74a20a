#pragma once

#include "framework/core/layout_constants.h"
#include "framework/core/values/point.h"
#include "framework/core/values/rect.h"

namespace Zalmo {

class CBuildContext;
class CStream;

// Where a window shall be, and where it was when it was last seen. Programs store it to open the window there
// again. Rectangles are those of the content, on the screen.
struct CWindowPlacement
{
    // Beside those of the layout constants.
    static constexpr int32_t kFullScreen = 4;
    // Beyond any screen. Other lengths may be greater, but the system keeps every pixel of a window.
    static constexpr int32_t kFarthest = 32'000;

    int32_t state = kWinState_Default;
    int32_t monitor = kMonitor_Main;
    CRect lastRect;
    // Where the window returns to from a full screen.
    CRect userRect;
    // Of the content; less than 0 are percents of the screen for the whole window.
    CPoint size { -100, -100 };
    // Of the whole window from the corner of the screen; less than 0 are percents of the room that is left.
    CPoint position;
    // Kept free on each side of the screen.
    CShortPoint slop { 2, 2 };

    // A size or position to begin with, or a rectangle for a state.
    static CWindowPlacement at(int32_t monitor, CPoint size, CPoint position, CShortPoint slop = { 2, 2 });
    static CWindowPlacement in(int32_t state, const CRect& rect) { return in(state, rect, rect); }
    static CWindowPlacement in(int32_t state, const CRect& lastRect, const CRect& userRect);
    static CWindowPlacement fromAttributes(const CBuildContext& context);

    void setRects(const CRect& rect) { lastRect = userRect = rect; }
    // Only where the size is 0.
    void setDefaultSize(CPoint defaultSize);

    // As 68 bytes. One that another version wrote reads as a new placement.
    void writeTo(CStream& stream) const;
    static CWindowPlacement readFrom(CStream& stream);

    friend bool operator==(const CWindowPlacement&, const CWindowPlacement&) = default;
};

}
