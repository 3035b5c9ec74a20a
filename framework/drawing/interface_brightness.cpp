/*
 * Makes brushes from theme colours scaled by the interface's brightness, which is clamped to
 * between 0 and 1 and counts as 1 without a current process.
 */
#include "framework/drawing/interface_brightness.h"

#include "framework/core/process/process.h"
#include "framework/drawing/draw_tools.h"
#include <algorithm>

namespace Zalmo {

namespace {

float getBrightness()
{
    const CProcess* process = CProcess::getCurrent();
    return process ? std::clamp(process->getInterfaceBrightness(), 0.0F, 1.0F) : 1;
}

CBrush scaledBrush(ColorKind kind, float factor)
{
    const CColor color = CDrawTools::instance(true)->getColor(kind);
    const auto scaled = [factor](uint8_t channel) {
        return static_cast<uint8_t>(static_cast<float>(channel) * factor);
    };
    return CBrush(CColor(scaled(color.red()), scaled(color.green()), scaled(color.blue())));
}

}

bool isInterfaceDim()
{
    constexpr float kDark = 0.47F;
    return getBrightness() < kDark;
}

CBrush dimmedBrush(ColorKind kind)
{
    return scaledBrush(kind, getBrightness());
}

CBrush dimmedMarkBrush(ColorKind kind)
{
    // At a brightness of 0.25 a channel of 200 gives 50 for the ground and 150 for the mark; from
    // 0.47 upwards both use the same factor.
    return scaledBrush(kind, isInterfaceDim() ? 1 - getBrightness() : getBrightness());
}

}
