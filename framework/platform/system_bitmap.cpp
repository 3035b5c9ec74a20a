#include "framework/platform/system_bitmap.h"

#include "framework/core/errors/exception.h"
#include "framework/core/process/environment.h"
#include "standins/windows/bitmap.h"
#include "standins/windows/device_context.h"

namespace Zalmo {

namespace {

struct ContextDeleter
{
    void operator()(HDC context) const { DeleteDC(context); }
};
using MemoryContext = std::unique_ptr<std::remove_pointer_t<HDC>, ContextDeleter>;

// A context that draws on the bitmap.
MemoryContext contextOf(HBITMAP bitmap)
{
    MemoryContext context(CreateCompatibleDC(nullptr));
    OSThrowLastNull(context.get());
    OSThrowLastNull(SelectObject(context.get(), bitmap));
    return context;
}

}

CSystemBitmap::CSystemBitmap(WORD resourceId)
{
    const auto* name = reinterpret_cast<const WCHAR*>(UINT_PTR { resourceId });
    m_bitmap.reset(
        static_cast<HBITMAP>(LoadImageW(getInstanceHandle(), name, IMAGE_BITMAP, 0, 0, LR_DEFAULTCOLOR)));
    OSThrowLastNull(handle());
}

SIZE getBitmapSize(HBITMAP bitmap)
{
    BITMAP description {};
    if (!bitmap || !GetObjectW(bitmap, sizeof(description), &description))
        return {};
    return { description.bmWidth, description.bmHeight };
}

HBITMAP copyBitmap(HBITMAP bitmap)
{
    if (!bitmap)
        return nullptr;
    BITMAP description {};
    // These may fail without a last error, which only OSThrowLastNull takes for a lack of memory.
    OSThrowLastNull(GetObjectW(bitmap, sizeof(description), &description) ? bitmap : nullptr);
    const INT width = description.bmWidth;
    const INT height = description.bmHeight;
    GdiHandle copy(CreateBitmap(width, height, description.bmPlanes, description.bmBitsPixel, nullptr));
    OSThrowLastNull(copy.get());
    const MemoryContext source = contextOf(bitmap);
    const MemoryContext target = contextOf(copy.get());
    const BOOL isCopied = BitBlt(target.get(), 0, 0, width, height, source.get(), 0, 0, SRCCOPY);
    OSThrowLastNull(isCopied ? copy.get() : nullptr);
    return copy.release();
}

}
