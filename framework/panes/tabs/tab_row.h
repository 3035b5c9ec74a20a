#pragma once

#include <cstdint>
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

}
