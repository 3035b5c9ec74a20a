/*
 * Loads bitmaps and icons from a module's resources, scaled to the size asked for. The bytes are
 * parsed into a header, colours and pixels, copied into a DIB section and stretched into a new
 * bitmap. An icon first picks the best picture from its group, then builds colours and mask
 * separately and joins them. Failures travel up as empty values, and LoadImageW settles the last
 * error at the end.
 */
#include "standins/windows/bitmap.h"
#include "standins/windows/cursor.h"
#include "standins/windows/drawing/copying.h"
#include "standins/windows/errors.h"
#include "standins/windows/kernel/utf8.h"
#include "standins/windows/modules.h"
#include <algorithm>
#include <cstring>
#include <optional>
#include <span>

namespace {

using Bytes = std::span<const std::byte>;

constexpr WORD kBitmapType = 2;
constexpr WORD kIconType = 3;
constexpr WORD kIconGroupType = 14;

Bytes resourceOf(HMODULE module, const char* name, WORD type)
{
    const HRSRC resource = FindResourceA(module, name, MAKEINTRESOURCEA(type));
    // Empty bytes stand for a missing resource. The parsers find nothing in them, so callers need
    // no check of their own.
    if (!resource)
        return {};
    const void* data = LockResource(LoadResource(module, resource));
    return { static_cast<const std::byte*>(data), SizeofResource(module, resource) };
}

template <class Value> std::optional<Value> read(Bytes bytes, std::size_t offset)
{
    Value value;
    // The offset is compared first, since the subtraction would wrap around if it were larger than
    // the size. Copying with memcpy also allows values at unaligned offsets.
    if (offset > bytes.size() || bytes.size() - offset < sizeof(value))
        return std::nullopt;
    std::memcpy(&value, bytes.data() + offset, sizeof(value));
    return value;
}

// The system's own form of a picture: the header, the colours, and the rows from the bottom.
struct StoredPicture
{
    BITMAPINFOHEADER header;
    Bytes colors;
    Bytes pixels;

    std::size_t rowBytes() const
    {
        // Rows are padded to whole groups of 4 bytes. A width of 5 at 24 bits is 120 bits, so (120
        // + 31) / 32 * 4 = 16 bytes.
        return (static_cast<std::size_t>(header.biWidth) * header.biBitCount + 31) / 32 * 4;
    }
};

std::optional<StoredPicture> pictureIn(Bytes bytes)
{
    const auto header = read<BITMAPINFOHEADER>(bytes, 0);
    // Only uncompressed pictures stored from the bottom up pass; a negative height, which means
    // top down, is refused.
    if (!header || header->biSize != sizeof(*header) || header->biWidth <= 0 || header->biHeight <= 0
        || header->biCompression != BI_RGB)
        return std::nullopt;
    // Up to 8 bits, a count of 0 means the full table: 4 bits give 16 colours, so the pixels start
    // at 40 + 16 * 4 = 104. Whether there are enough pixels is left to bitmapOf, because an icon's
    // height must be halved first.
    const std::size_t colors = header->biBitCount > 8 ? 0
        : header->biClrUsed                           ? header->biClrUsed
                                                      : 1u << header->biBitCount;
    const std::size_t start = sizeof(*header) + colors * sizeof(RGBQUAD);
    if (colors > 256 || start > bytes.size())
        return std::nullopt;
    return StoredPicture { *header, bytes.subspan(sizeof(*header), colors * sizeof(RGBQUAD)),
        bytes.subspan(start) };
}

// As a bitmap of the screen, or of two colours.
std::shared_ptr<BitmapObject> bitmapOf(const StoredPicture& picture, SIZE size)
{
    const BITMAPINFOHEADER& header = picture.header;
    // CreateDIBSection reads the colours right behind the header, so both are put together in one
    // block.
    std::vector<std::byte> info(sizeof(header) + picture.colors.size());
    std::memcpy(info.data(), &header, sizeof(header));
    std::ranges::copy(picture.colors, info.begin() + sizeof(header));
    void* bits = nullptr;
    const HBITMAP section = CreateDIBSection(
        nullptr, reinterpret_cast<const BITMAPINFO*>(info.data()), DIB_RGB_COLORS, &bits, nullptr, 0);
    const std::size_t length = picture.rowBytes() * header.biHeight;
    if (!section)
        return nullptr;
    // Taken out of the handle table at once, so that no return below leaves a handle behind. From
    // here on, the bits are used while this pointer holds the bitmap.
    const auto stored = std::static_pointer_cast<BitmapObject>(takeGdiObject(section));
    // The resource may be shorter than its header says, so the length is checked before copying.
    if (picture.pixels.size() < length)
        return nullptr;
    std::memcpy(bits, picture.pixels.data(), length);

    // A size of 0 keeps the stored one, separately for width and height.
    const INT width = size.cx ? size.cx : header.biWidth;
    const INT height = size.cy ? size.cy : header.biHeight;
    ContextObject source(ContextObject::Ground::Bitmap, ContextObject::Owner::Caller);
    source.state.bitmap.object = stored;
    ContextObject target(ContextObject::Ground::Bitmap, ContextObject::Owner::Caller);
    // Two colours stay two colours, which an icon's mask needs; anything else becomes a bitmap in
    // the screen's format.
    target.state.bitmap.object = stored->isMonochrome()
        ? std::make_shared<BitmapObject>(width, height, PixelFormat::monochrome())
        : std::make_shared<BitmapObject>(width, height);
    target.state.stretchMode = HALFTONE;
    copyPixels({ target, { 0, 0, width, height }, source, stored->surface()->bounds() });
    return target.state.bitmap.object;
}

HBITMAP loadBitmap(HMODULE module, const char* name, SIZE size)
{
    const auto picture = pictureIn(resourceOf(module, name, kBitmapType));
    auto bitmap = picture ? bitmapOf(*picture, size) : nullptr;
    return bitmap ? addGdiObject(std::move(bitmap)) : nullptr;
}

// The number of the smallest picture that is large enough, or of the largest.
std::optional<WORD> bestIcon(Bytes group, INT width)
{
    // The group starts with 6 bytes, the last two of them the count. Entries of 14 bytes follow,
    // each with its width first and its picture's number at byte 12.
    constexpr std::size_t kStart = 6;
    constexpr std::size_t kEntry = 14;
    constexpr std::size_t kNumber = 12;
    std::optional<WORD> best;
    INT bestWidth = 0;
    for (std::size_t i = 0; i < read<WORD>(group, 4).value_or(0); ++i) {
        const auto number = read<WORD>(group, kStart + i * kEntry + kNumber);
        if (!number)
            return std::nullopt;
        // 0 stands for 256.
        const INT own = (std::to_integer<INT>(group[kStart + i * kEntry]) + 255) % 256 + 1;
        // While the best is too small, anything larger wins; after that, only a smaller one that
        // still suffices. For a width of 32, the pictures 16, 48 and 32 are each chosen in turn,
        // and 32 stays.
        const bool isBetter = bestWidth < width ? own > bestWidth : own >= width && own < bestWidth;
        if (!best || isBetter) {
            best = number;
            bestWidth = own;
        }
    }
    return best;
}

// The mask follows the colours, and both count in the height.
HICON loadIcon(HMODULE module, const char* name, SIZE size)
{
    const auto number = bestIcon(resourceOf(module, name, kIconGroupType), size.cx);
    auto colors = number ? pictureIn(resourceOf(module, MAKEINTRESOURCEA(*number), kIconType)) : std::nullopt;
    if (!colors)
        return nullptr;
    // A picture of 32 rows is stored with a height of 64. At 32 by 32 with 32 bits, the colours
    // take 128 * 32 = 4096 bytes, and the mask starts right after them.
    colors->header.biHeight /= 2;
    const std::size_t length = colors->rowBytes() * colors->header.biHeight;
    if (length > colors->pixels.size())
        return nullptr;
    constexpr uint32_t kTwoColors[] = { 0x000000, 0xFFFFFF };
    StoredPicture mask { colors->header, std::as_bytes(std::span(kTwoColors)),
        colors->pixels.subspan(length) };
    // The mask borrows the colours' header, so its depth and colour count must be set anew: one
    // bit, and 0 for the full table of two.
    mask.header.biBitCount = 1;
    mask.header.biClrUsed = 0;
    auto mixed = bitmapOf(*colors, size);
    auto hole = bitmapOf(mask, size);
    if (!mixed || !hole)
        return nullptr;
    ICONINFO info { TRUE, 0, 0, addGdiObject(std::move(hole)), addGdiObject(std::move(mixed)) };
    const HICON icon = CreateIconIndirect(&info);
    // CreateIconIndirect makes copies of both bitmaps, so these handles are deleted whether or not
    // it succeeded.
    DeleteObject(info.hbmMask);
    DeleteObject(info.hbmColor);
    return icon;
}

}

HANDLE LoadImageW(HINSTANCE module, const WCHAR* name, UINT kind, INT width, INT height, UINT flags)
{
    if (flags != LR_DEFAULTCOLOR || kind > IMAGE_ICON || width < 0 || height < 0)
        return refuse();
    // A pointer below 0x10000 is a resource number and must not be read as text. It is passed on
    // unchanged.
    const bool isNumber = reinterpret_cast<UINT_PTR>(name) < 0x10000;
    const std::string text = isNumber ? std::string() : narrow(name);
    const char* resourceName = isNumber ? reinterpret_cast<const char*>(name) : text.c_str();
    // Cleared first, so that an error found afterwards comes from loading. A missing resource has
    // set one; if there is none, the data was found but couldn't be used.
    SetLastError(ERROR_SUCCESS);
    const HANDLE image = kind == IMAGE_BITMAP
        ? static_cast<HANDLE>(loadBitmap(module, resourceName, { width, height }))
        : static_cast<HANDLE>(loadIcon(module, resourceName, { width, height }));
    // A resource that was there, but is damaged.
    if (!image && !GetLastError())
        return refuse();
    return image;
}
