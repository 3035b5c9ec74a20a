/*
 * Numbers clipboard formats by name and releases storage media according to what they hold.
 */
#include "standins/windows/data_object.h"

#include "standins/windows/gdi_objects.h"
#include "standins/windows/memory.h"
#include <algorithm>
#include <mutex>
#include <string>
#include <utility>
#include <vector>

UINT RegisterClipboardFormatW(const WCHAR* name)
{
    constexpr UINT kFirst = 0xC000;
    static std::mutex lock;
    static auto& names = *new std::vector<std::u16string>;
    if (!name || !*name)
        return 0;
    const std::lock_guard guard(lock);
    const auto found = std::ranges::find(names, name);
    // Taken before the name is added, which may move the list. The first name gets 0xC000, the
    // next 0xC001.
    const auto index = found - names.begin();
    if (found == names.end())
        names.emplace_back(name);
    return kFirst + static_cast<UINT>(index);
}

void ReleaseStgMedium(STGMEDIUM* medium)
{
    // Emptied first, so releasing the same medium again does nothing.
    const STGMEDIUM released = std::exchange(*medium, {});
    if ((released.tymed == TYMED_ISTREAM || released.tymed == TYMED_ISTORAGE) && released.pstm)
        released.pstm->Release();
    // Where such an object is given, it answers for the memory or bitmap, which is then not freed
    // here.
    if (released.pUnkForRelease)
        released.pUnkForRelease->Release();
    else if (released.tymed == TYMED_HGLOBAL)
        GlobalFree(released.hGlobal);
    else if (released.tymed == TYMED_GDI)
        DeleteObject(released.hBitmap);
}
