/*
 * Translates strings, rectangles, points and colors between the toolkit and the framework, and
 * answers questions about the screen. Rectangles on their way to the framework pass through
 * toFrameworkPoint corner by corner, so the limit on coordinates sits in one place. The sizes
 * derive from getMainScreenRect and ignore other monitors.
 */
#include "toolkit_backend/conversions.h"

#include "framework/core/values/longest_length.h"
#include "framework/platform/color.h"
#include "framework/platform/desktop.h"
#include "framework/platform/win_sdk_wrapper.h"
#include "standins/engine/variant.h"
#include <algorithm>

namespace Vantix {

VxCore::String toVxString(const Zalmo::CStr& text)
{
    constexpr int kScriptLines = 3;
    return VxCore::String(text.wstring()).convertLF(kScriptLines);
}

Zalmo::CStr toFrameworkString(const VxCore::String& text)
{
    constexpr int kSystemLines = 0;
    // convertLF changes the string in place, so it works on a copy.
    VxCore::String native = text;
    native.convertLF(kSystemLines);
    return Zalmo::CStr(native.data(), static_cast<uint32_t>(native.length()));
}

VxCore::Rect toToolkitRect(const Zalmo::CRect& rect)
{
    return { double(rect.left), double(rect.top), double(rect.right), double(rect.bottom) };
}

Zalmo::CRect toFrameworkRect(const VxCore::Rect& rect)
{
    const Zalmo::CPoint start = toFrameworkPoint(rect.left, rect.top);
    const Zalmo::CPoint end = toFrameworkPoint(rect.right, rect.bottom);
    return { start.x, start.y, end.x, end.y };
}

Zalmo::CPoint toFrameworkPoint(double x, double y)
{
    return { Zalmo::limitedLength(VxCore::toInt32(x)), Zalmo::limitedLength(VxCore::toInt32(y)) };
}

Zalmo::CColor toFrameworkColor(const Color& color)
{
    // Clamped first, because a float outside the byte's range has no defined conversion. The
    // fraction is dropped: 0.5 gives 127.
    const auto byte = [](float part) { return static_cast<uint8_t>(std::clamp(part, 0.0f, 1.0f) * 255); };
    return { byte(color.red), byte(color.green), byte(color.blue) };
}

Zalmo::CRect getMainScreenRect()
{
    return Zalmo::CDesktop::get(true)->getMainMonitor().getBounds();
}

Size getScreenSize()
{
    const Zalmo::CRect screen = getMainScreenRect();
    return { screen.right - screen.left, screen.bottom - screen.top };
}

Size clampToHalfScreen(Size size)
{
    const Size screen = getScreenSize();
    // Each side is limited by itself, so proportions can change: on a screen of 1920 by 1080, 1200
    // by 300 becomes 960 by 300.
    return { std::min(size.width, screen.width / 2), std::min(size.height, screen.height / 2) };
}

double getInterfaceScale()
{
    constexpr INT kFineScreen = 1080;
    // One monitor of that height is enough for the system's scale, even if it is not the main one.
    const ScaleMode mode = Zalmo::hasMonitorAtLeastHigh(kFineScreen) ? ScaleMode::System : ScaleMode::Single;
    return ZalmoSDKWrapper::instance(mode).getUIScale();
}

}
