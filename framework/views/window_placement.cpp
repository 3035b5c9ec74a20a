/*
 * Builds window placements from given values, build attributes or a stream, and writes them back.
 * Numbers from attributes and the stored 32-bit ones are limited on the way in, so that damaged or
 * absurd input can't put a window out of reach. Reading and writing share one list of members,
 * which keeps their order the same.
 */
#include "framework/views/window_placement.h"

#include "framework/core/memory/stream.h"
#include "framework/views/builders/build_context.h"
#include <array>

namespace Zalmo {

namespace {

int32_t withinReach(int32_t number)
{
    // Works in both directions: 40000 becomes 32000, and -40000 becomes -32000.
    return std::clamp(number, -CWindowPlacement::kFarthest, CWindowPlacement::kFarthest);
}

}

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
        return withinReach(context.getIntOr(name, defaultValue));
    };
    const auto readRect = [&](const std::string& name) {
        return CRect(read((name + "_left").c_str(), 0), read((name + "_top").c_str(), 0),
            read((name + "_right").c_str(), 0), read((name + "_bottom").c_str(), 0));
    };
    // An undefined length becomes 0, the value that setDefaultSize() later replaces. The
    // window_size attributes win over width and height.
    const auto given = [](int32_t length) { return length == kKelUndefined ? 0 : length; };
    CWindowPlacement placement;
    placement.state = read("window_state", kWinState_Default);
    placement.monitor = read("window_monitor", kMonitor_Main);
    placement.size = { read("window_size_x", given(context.attributes.width)),
        read("window_size_y", given(context.attributes.height)) };
    placement.position = { read("window_position_x", 0), read("window_position_y", 0) };
    // The limit of 32000 fits into 16 bits, so these casts lose nothing.
    placement.slop = { static_cast<int16_t>(read("window_slop_x", 2)),
        static_cast<int16_t>(read("window_slop_y", 2)) };
    placement.lastRect = readRect("window_last");
    placement.userRect = readRect("window_user");
    return placement;
}

namespace {

constexpr uint32_t kVersion = 1;
// Fourteen numbers of 4 bytes and two of 2 bytes: 56 + 4 = 60. Version and length before them add
// 8. It must change with the stored members.
constexpr uint32_t kBodySize = 60;

// All numbers of a placement but the two short ones at the end, in the order in which they are stored.
template <class Placement> auto storedNumbers(Placement& placement)
{
    // Binds by position, so the names must follow the order of declaration in the struct. Swapping
    // two members of the same type there would compile and silently exchange their values. Being a
    // template, it gives const pointers for writing and others for reading.
    auto& [state, monitor, last, user, size, position, slop] = placement;
    return std::array { &state, &monitor, &last.left, &last.top, &last.right, &last.bottom, &user.left,
        &user.top, &user.right, &user.bottom, &size.x, &size.y, &position.x, &position.y };
}

}

void CWindowPlacement::writeTo(CStream& stream) const
{
    stream.writeU32Value(kVersion).writeU32Value(kBodySize);
    for (const int32_t* number : storedNumbers(*this))
        stream.writeI32(*number);
    stream.writeI16(slop.x).writeI16(slop.y);
}

CWindowPlacement CWindowPlacement::readFrom(CStream& stream)
{
    CWindowPlacement placement;
    const uint32_t version = stream.readU32Value();
    const uint32_t length = stream.readU32Value();
    if (version != kVersion) {
        // Skipping the stated length leaves the stream at whatever follows, though the content is
        // not understood.
        stream.skipRead(length);
        return placement;
    }
    for (int32_t* number : storedNumbers(placement))
        *number = withinReach(stream.readI32Value());
    // Not limited like the others; 16 bits bound them already.
    stream.readI16(placement.slop.x).readI16(placement.slop.y);
    return placement;
}

void CWindowPlacement::setDefaultSize(CPoint defaultSize)
{
    // Each direction is decided alone. Negative sizes are percents and stay as they are.
    if (size.x == 0)
        size.x = defaultSize.x;
    if (size.y == 0)
        size.y = defaultSize.y;
}

}
