/*
 * Offers one stock object, a font whose description can be read, and answers the calls on a device
 * context with ERROR_INVALID_HANDLE and the failure value of each.
 */
#include "standins/windows/drawing.h"

#include "standins/windows/errors.h"
#include "standins/windows/gdi_object.h"

#include <algorithm>
#include <cstring>
#include <string_view>

namespace {

class SystemFont : public GdiObject
{
public:
    INT describe(INT size, void* out) const override
    {
        constexpr INT kSize = sizeof(LOGFONTW);
        if (!out)
            return kSize;
        LOGFONTW font = {};
        font.lfHeight = 16;
        font.lfWidth = 7;
        font.lfWeight = 700;
        font.lfCharSet = ANSI_CHARSET;
        std::ranges::copy(std::u16string_view(u"System"), font.lfFaceName);
        // A short buffer gets only the first bytes and a negative size none: for a size of 10, 10
        // bytes are copied and 10 is the answer.
        const INT copied = std::clamp(size, 0, kSize);
        std::memcpy(out, &font, copied);
        return copied;
    }

    bool isStock() const override { return true; }
};

DWORD failWithoutContext(DWORD answer)
{
    SetLastError(ERROR_INVALID_HANDLE);
    return answer;
}

}

HGDIOBJ GetStockObject(INT kind)
{
    // Made at the first call and kept, so that later calls answer with the same handle.
    static const HGDIOBJ font = addGdiObject(std::make_unique<SystemFont>());
    return kind == SYSTEM_FONT ? font : nullptr;
}

// Nothing makes a device context yet.
COLORREF SetBkColor(HDC, COLORREF)
{
    return failWithoutContext(CLR_INVALID);
}

COLORREF SetTextColor(HDC, COLORREF)
{
    return failWithoutContext(CLR_INVALID);
}

INT SetROP2(HDC, INT)
{
    return static_cast<INT>(failWithoutContext(0));
}
