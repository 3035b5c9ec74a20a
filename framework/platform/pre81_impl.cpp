#include "framework/platform/pre81_impl.h"

#include "framework/core/process/environment.h"
#include "standins/windows/device_context.h"
#include "standins/windows/input.h"
#include "standins/windows/monitor.h"
#include <cmath>
#include <utility>

namespace {

constexpr double kDotsPerInch = 96;

// There is artwork for these two only.
double artworkScale(double scale)
{
    return scale >= 1.5 ? 2 : 1;
}

}

SHCoreLibrary::SHCoreLibrary()
    : LibraryLoader(Zalmo::isWindowsVersionAtLeast(6, 3, 0) ? u"Shcore.dll" : nullptr)
    , m_getDpiForMonitor(find<GetDpiForMonitorFunction>("GetDpiForMonitor"))
{
}

UINT SHCoreLibrary::getDpi(HMONITOR monitor) const
{
    constexpr INT kEffective = 0;
    UINT x = 0;
    UINT y = 0;
    const bool isKnown = m_getDpiForMonitor && m_getDpiForMonitor(monitor, kEffective, &x, &y) == 0;
    return isKnown ? x : 0;
}

Pre81Impl::Pre81Impl(ScaleMode mode)
{
    if (mode == ScaleMode::Double)
        m_uiScale = m_screenScale = 2;
    if (mode == ScaleMode::System)
        readSystemScale();
}

void Pre81Impl::readSystemScale()
{
    const HDC screen = GetDC(nullptr);
    if (!screen)
        return;
    const INT dpi = GetDeviceCaps(screen, LOGPIXELSX);
    if (dpi == GetDeviceCaps(screen, LOGPIXELSY)) {
        m_screenScale = dpi / kDotsPerInch;
        m_uiScale = artworkScale(m_screenScale);
    }
    ReleaseDC(nullptr, screen);
}

double Pre81Impl::getDCScale(HDC context) const
{
    XFORM transform {};
    GetWorldTransform(context, &transform);
    return std::abs(transform.eM11) <= 5e-5 ? 1 : transform.eM11;
}

double Pre81Impl::setUIScale(double scale)
{
    return std::exchange(m_uiScale, scale);
}

double Pre81Impl::setScreenScale(double scale)
{
    return std::exchange(m_screenScale, scale);
}

double Pre81Impl::getCursorScale() const
{
    POINT cursor {};
    GetCursorPos(&cursor);
    const UINT dpi = m_shcore.getDpi(MonitorFromPoint(cursor, MONITOR_DEFAULTTOPRIMARY));
    return dpi ? artworkScale(dpi / kDotsPerInch) : m_uiScale;
}
