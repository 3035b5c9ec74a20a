#include "framework/platform/monitor.h"

#include "framework/core/text/string.h"
#include "framework/platform/system_geometry.h"
#include "framework/platform/win_sdk_wrapper.h"
#include "standins/windows/device_context.h"
#include "standins/windows/monitor.h"

namespace Zalmo {

namespace {

bool readInfo(HMONITOR monitor, MONITORINFOEXW& info)
{
    info.cbSize = sizeof(info);
    return monitor && ZalmoSDKWrapper::instance().GetMonitorInfoW(monitor, &info);
}

}

CMonitor::CMonitor(HMONITOR monitor)
    : m_monitor(monitor)
{
    refresh();
}

void CMonitor::refresh()
{
    if (!readMonitor())
        readScreen();
}

bool CMonitor::readMonitor()
{
    MONITORINFOEXW info {};
    if (!readInfo(m_monitor, info))
        return false;
    m_isPrimary = info.dwFlags & MONITORINFOF_PRIMARY;
    m_bounds = fromSystem(info.rcMonitor);
    m_workBounds = fromSystem(info.rcWork);
    const HDC context = CreateICW(info.szDevice, nullptr, nullptr, nullptr);
    readDevice(context);
    DeleteDC(context);
    return true;
}

void CMonitor::readScreen()
{
    m_isPrimary = true;
    m_bounds = { 0, 0, GetSystemMetrics(SM_CXSCREEN), GetSystemMetrics(SM_CYSCREEN) };
    RECT workArea {};
    const bool hasWorkArea = SystemParametersInfoW(SPI_GETWORKAREA, 0, &workArea, 0);
    m_workBounds = hasWorkArea ? fromSystem(workArea) : m_bounds;
    const HDC context = GetDC(nullptr);
    readDevice(context);
    ReleaseDC(nullptr, context);
}

void CMonitor::readDevice(HDC context)
{
    m_bitsPerPixel = context ? GetDeviceCaps(context, BITSPIXEL) : 1;
    m_horizontalResolution = context ? GetDeviceCaps(context, LOGPIXELSX) : 72;
    m_verticalResolution = context ? GetDeviceCaps(context, LOGPIXELSY) : 72;
}

std::string CMonitor::getDeviceName() const
{
    MONITORINFOEXW info {};
    if (!readInfo(m_monitor, info) || !info.szDevice[0])
        return "DISPLAY";
    return CStr(info.szDevice).toStdString();
}

}
