/*
 * Keeps the last batch of pen samples and answers the pointer queries from it. putPenMessage swaps
 * the whole batch before it posts its one message, so whoever handles that message can ask for the
 * samples behind it. The queries share one list and fail while it is empty.
 */
#include "standins/windows/windowing/pen.h"

#include "standins/windows/errors.h"
#include "standins/windows/windowing/desktop.h"
#include "standins/windows/windows_driver.h"
#include <algorithm>

namespace {

constexpr UINT kPen = 1;

// The newest first. Used by the thread of the windows alone.
std::vector<POINTER_PEN_INFO>& samples()
{
    static std::vector<POINTER_PEN_INFO> samples;
    return samples;
}

bool isKnown(UINT pointer)
{
    if (pointer == kPen && !samples().empty())
        return true;
    SetLastError(ERROR_INVALID_PARAMETER);
    return false;
}

}

BOOL getPointerType(UINT pointer, DWORD* type)
{
    *type = PT_PEN;
    return isKnown(pointer);
}

BOOL getPointerPenInfo(UINT pointer, POINTER_PEN_INFO* info)
{
    if (!isKnown(pointer))
        return FALSE;
    *info = samples().front();
    return TRUE;
}

BOOL getPointerPenInfoHistory(UINT pointer, UINT* count, POINTER_PEN_INFO* infos)
{
    if (!isKnown(pointer))
        return FALSE;
    // Copies no more than the caller has room for, yet reports how many there are: with 5 samples
    // and room for 3, the newest 3 are copied and the count becomes 5.
    std::copy_n(samples().begin(), std::min<std::size_t>(*count, samples().size()), infos);
    *count = static_cast<UINT>(samples().size());
    return TRUE;
}

void WindowsDriver::putPenMessage(HWND window, UINT message, const std::vector<PenSample>& newSamples)
{
    samples().clear();
    for (const PenSample& sample : newSamples) {
        const UINT flags = sample.isEraser ? PEN_FLAG_ERASER : 0;
        // Samples come oldest first, so putting each at the front leaves the newest there, where
        // getPointerPenInfo looks.
        samples().insert(samples().begin(),
            { sample.place, sample.place, sample.time, static_cast<UINT>(newSamples.size()), flags,
                PEN_MASK_PRESSURE, sample.pressure });
    }
    const POINT place = newSamples.empty() ? POINT {} : newSamples.back().place;
    Desktop& desktop = Desktop::instance();
    std::lock_guard guard(desktop.lock);
    desktop.post({ window, message, kPen, MAKELPARAM(place.x, place.y), 0, {} });
}
