#include "framework/panes/tabs/tab_row.h"

#include "framework/core/layout_constants.h"
#include "framework/core/process/process.h"
#include "framework/core/values/numbers.h"
#include "framework/drawing/screen_port.h"
#include <ranges>

namespace Zalmo {

TabRowMetrics tabRowMetrics(int32_t style, const CFont& font)
{
    if (style == kTabStyle_IconBar) {
        constexpr int32_t kAroundCaption = 30;
        const FontMetrics caption = CDesktopPort().getFontMetrics(font);
        return { .height = caption.ascent + caption.descent + kAroundCaption,
            .tabTop = 1,
            .tabBottom = 25,
            .endInset = 2,
            .gap = 2,
            .leastStep = 10,
            .textMargin = 22,
            .leastWidth = 22 };
    }
    const int32_t height = CProcess::getCurrent()->getLargeTabs() ? 28 : 18;
    return { .height = height,
        .tabTop = 0,
        .tabBottom = height,
        .endInset = 0,
        .gap = 0,
        .leastStep = 8,
        .textMargin = height,
        .leastWidth = height + 6 };
}

std::vector<TabSpan> placeTabs(
    const TabRowMetrics& metrics, int32_t left, int32_t right, const std::vector<int32_t>& textWidths)
{
    // There is room for the sums of what scripts can give.
    struct Tab
    {
        int64_t offset;
        int64_t width;
    };
    const int64_t room = int64_t { right } - left;
    const auto others = static_cast<int64_t>(textWidths.size()) - 1;
    const int64_t widest = std::max<int64_t>(room - others * metrics.leastStep, metrics.leastWidth);
    std::vector<Tab> tabs;
    int64_t end = 0;
    for (const int32_t textWidth : textWidths) {
        const int64_t wanted = int64_t { textWidth } + metrics.textMargin;
        tabs.push_back({ end, wanted < metrics.leastWidth ? metrics.leastWidth : std::min(wanted, widest) });
        end += tabs.back().width + metrics.gap;
    }

    const int64_t last = tabs.empty() ? 0 : tabs.back().offset;
    const int64_t excess = tabs.empty() ? 0 : last + tabs.back().width - room;
    if (last > 0 && excess > 0) {
        int64_t least = 0;
        for (Tab& tab : tabs) {
            tab.offset = std::max((tab.offset * (last - excess) + last / 2) / last, least);
            least += metrics.leastStep;
        }
        // The neighbour on its left may lie over a tab, or the one on its right, so each shows at both ends.
        int64_t limit = room;
        Tab next { room, metrics.leastStep };
        for (Tab& tab : tabs | std::views::reverse) {
            tab.offset = std::min({ tab.offset, limit - tab.width, next.offset - metrics.leastStep });
            tab.width = std::min(tab.width, next.offset + next.width - metrics.leastStep - tab.offset);
            limit -= metrics.leastStep;
            next = tab;
        }
    }

    std::vector<TabSpan> spans;
    for (const Tab& tab : tabs)
        spans.push_back({ saturateToInt32(left + tab.offset), saturateToInt32(tab.width) });
    return spans;
}

std::vector<TabPlace> placeTabsOn(
    const TabRowMetrics& metrics, const CRect& area, const std::vector<int32_t>& textWidths)
{
    // A click on the lowest line of the row is one on the page, and so on the tab in front.
    const CRegion page(
        area.left, std::min(area.top + metrics.height - 1, area.bottom), area.right, area.bottom);
    std::vector<TabPlace> places;
    for (const TabSpan& span :
        placeTabs(metrics, area.left + metrics.endInset, area.right - metrics.endInset, textWidths)) {
        const CRect rect { span.left, area.top + metrics.tabTop, span.left + span.width,
            area.top + metrics.tabBottom };
        CRegion hitRegion(rect.left - metrics.gap, rect.top, rect.right + metrics.gap, rect.bottom);
        CRegion::unite(hitRegion, page, hitRegion);
        places.push_back({ rect, hitRegion });
    }
    return places;
}

}
