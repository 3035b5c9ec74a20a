#include "framework/views/window_placement.h"

#include "framework/core/memory/memory_container.h"
#include "framework/core/memory/stream.h"
#include "framework/views/builders/build_context.h"

namespace Zalmo {

CWindowPlacement CWindowPlacement::at(int32_t monitor, CPoint size, CPoint position, CShortPoint slop)
{
    CWindowPlacement placement;
    placement.monitor = monitor;
    placement.size = size;
    placement.position = position;
    placement.slop = slop;
    return placement;
}

CWindowPlacement CWindowPlacement::in(int32_t state, const CRect& lastRect, const CRect& userRect)
{
    CWindowPlacement placement;
    placement.state = state;
    placement.lastRect = lastRect;
    placement.userRect = userRect;
    return placement;
}

CWindowPlacement CWindowPlacement::fromAttributes(const CBuildContext& context)
{
    const auto read = [&](const char* name, int32_t defaultValue) {
        return context.getIntOr(name, defaultValue);
    };
    const auto readRect = [&](const std::string& name) {
        return CRect(read((name + "_left").c_str(), 0), read((name + "_top").c_str(), 0),
            read((name + "_right").c_str(), 0), read((name + "_bottom").c_str(), 0));
    };
    const auto given = [](int32_t length) { return length == kKelUndefined ? 0 : length; };
    CWindowPlacement placement;
    placement.state = read("window_state", kWinState_Default);
    placement.monitor = read("window_monitor", kMonitor_Main);
    placement.size = { read("window_size_x", given(context.attributes.width)),
        read("window_size_y", given(context.attributes.height)) };
    placement.position = { read("window_position_x", 0), read("window_position_y", 0) };
    placement.slop = { static_cast<int16_t>(read("window_slop_x", 2)),
        static_cast<int16_t>(read("window_slop_y", 2)) };
    placement.lastRect = readRect("window_last");
    placement.userRect = readRect("window_user");
    return placement;
}

void CWindowPlacement::setDefaultSize(CPoint defaultSize)
{
    if (size.x == 0)
        size.x = defaultSize.x;
    if (size.y == 0)
        size.y = defaultSize.y;
}

}
