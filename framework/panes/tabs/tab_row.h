#pragma once

#include "framework/drawing/region.h"
#include <algorithm>
#include <vector>

namespace Zalmo {

class CFont;

// The measures of a row of tabs. Heights are counted from its top.
struct TabRowMetrics
{
    int32_t height;
    int32_t tabTop;
    int32_t tabBottom;
    // What stays free at both ends.
    int32_t endInset;
    // Between the tabs, as long as there is room for all.
    int32_t gap;
    // How much of each tab can be seen at least when there is not.
    int32_t leastStep;
    // Around the text.
    int32_t textMargin;
    int32_t leastWidth;
};

// The row of a tab style, with its texts in that font.
TabRowMetrics tabRowMetrics(int32_t style, const CFont& font);

struct TabSpan
{
    int32_t left;
    int32_t width;

    friend bool operator==(const TabSpan&, const TabSpan&) = default;
};

// The places of tabs with such wide texts. Where the room is too small for them, they move over one another.
std::vector<TabSpan> placeTabs(
    const TabRowMetrics& metrics, int32_t left, int32_t right, const std::vector<int32_t>& textWidths);

// Where a tab is drawn, and where a click chooses it.
struct TabPlace
{
    CRect rect;
    CRegion hitRegion;
};
// The tabs stand at the top of the area, and the page of the one in front fills the rest.
std::vector<TabPlace> placeTabsOn(
    const TabRowMetrics& metrics, const CRect& area, const std::vector<int32_t>& textWidths);

// The tabs by which covers which: behind the one in front comes the pressed one, then those on its left, the
// nearest first, and then those on its right.
template <class Tab>
std::vector<Tab*> tabsFromFront(std::vector<Tab*> tabs, const Tab* tabInFront, const Tab* pressedTab)
{
    const auto front = std::ranges::find(tabs, tabInFront);
    if (front == tabs.end())
        return tabs;
    std::reverse(tabs.begin(), front + 1);
    const auto pressed = std::find(tabs.begin() + 1, tabs.end(), pressedTab);
    if (pressed != tabs.end())
        std::rotate(tabs.begin() + 1, pressed, pressed + 1);
    return tabs;
}

// The first that a click there chooses; null when there is none.
template <class Tab> Tab* findTabAtPoint(const std::vector<Tab*>& tabs, CPoint point)
{
    const auto found = std::ranges::find_if(
        tabs, [point](const Tab* tab) { return tab->getHitRegion().containsPoint(point); });
    return found == tabs.end() ? nullptr : *found;
}

}
