/*
 * Keeps a list of windows whose painting has failed, at most one entry for each, which decides
 * between another try, a report and silence. A later painting that covers the failed area takes
 * the entry out, and the next failure starts afresh.
 */
#include "framework/views/unpainted_windows.h"

#include "framework/core/lasting.h"
#include "framework/core/values/rect_math.h"
#include "standins/windows/painting.h"
#include <algorithm>
#include <utility>
#include <vector>

namespace Zalmo {

namespace {

struct Unpainted
{
    HWND window;
    CRect area;
    bool isReported;
};

std::vector<Unpainted>& unpaintedWindows()
{
    return lasting<[] { return std::vector<Unpainted>(); }>();
}

}

bool paintOnceMore(HWND window, const CRect& area)
{
    std::vector<Unpainted>& all = unpaintedWindows();
    if (std::ranges::find(all, window, &Unpainted::window) != all.end())
        return false;
    all.push_back({ window, area, false });
    // Null stands for the whole client area, not just the part that failed.
    return InvalidateRect(window, nullptr, FALSE);
}

bool isFailureKnown(HWND window)
{
    std::vector<Unpainted>& all = unpaintedWindows();
    const auto known = std::ranges::find(all, window, &Unpainted::window);
    // The exchange marks the entry and gives the old mark: false, then true. A window without an
    // entry gives false every time.
    return known != all.end() && std::exchange(known->isReported, true);
}

void forgetUnpainted(HWND window, const CRect& painted)
{
    std::erase_if(unpaintedWindows(), [&](const Unpainted& each) {
        // An entry with an empty area goes with any painting of its window.
        return each.window == window && (isEmptyRect(each.area) || containsRect(painted, each.area));
    });
}

}
