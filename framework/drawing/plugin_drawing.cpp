/*
 * Draws pixels through the display procedure that the host supplies, and makes the plugin's two
 * pixmaps with its help. Areas go in tiles of at most 512 by 512: forEachTile cuts them, a 32-bit
 * image holds a tile's pixels, pixelsOf describes that image and drawThroughHost hands the
 * description over. getPixmap32 and getPixmap8 make their pixmaps by the same path at the first
 * call and keep them.
 */
#include "framework/core/host/lumivorex_error.h"
#include "framework/core/host/lumivorex_plugin.h"
#include "framework/core/values/rect_math.h"
#include "framework/drawing/image.h"
#include "framework/pixmaps/display_conversion.h"
#include "framework/pixmaps/pixmap_drivers.h"
#include "framework/pixmaps/virtual_pixmap.h"

namespace Zalmo {

namespace {

constexpr int32_t kTileEdge = 512;

// The tile, and as much room from 0, 0 on.
template <class Draw> void forEachTile(const CRect& rect, int32_t edge, Draw draw)
{
    // The edge must be above 0, or the loops would not move on. With 512, a rect from 0 to 1000
    // gives tiles from 0 to 512 and from 512 to 1000, and the second part is 0 to 488.
    for (int32_t top = rect.top; top < rect.bottom; top += edge)
        for (int32_t left = rect.left; left < rect.right; left += edge) {
            const CRect tile = intersectRects(rectAt({ left, top }, { edge, edge }), rect);
            draw(tile, CRect(0, 0, widthOf(tile), heightOf(tile)));
        }
}

// Only the size of the rect counts, so it has to start at 0, 0 of the image. The image keeps the
// pixels and must outlast the result.
HostPixels pixelsOf(CImage& image, const CRect& rect)
{
    CDisplayPixmap& pixmap = *image.getPixmap();
    return { 2, widthOf(rect), heightOf(rect), pixmap.getRowBytes(), pixmap.getBaseAddress() };
}

}

void CLumivorexPlugin::drawThroughHost(CSystemPort& port, HostPixels pixels, CPoint place)
{
    const HostDisplayPixels display = getDisplayPixelsProc();
    if (!display)
        return;
    HDC context = port.resetDC();
    HostResult result = display(&pixels, place.x, place.y, context);
    // A host that refuses a newer version is asked once more with version 1.
    if (result != 0 && pixels.version > 1) {
        pixels.version = 1;
        result = display(&pixels, place.x, place.y, context);
    }
    if (result != 0)
        throw CLumivorexError(result);
}

void CLumivorexPlugin::drawTiledThroughHost(
    CSystemPort& port, CPixmap& pixmap, const CRect& rect, CPoint place)
{
    // Tiles shrink as the scale grows: 512 / 1.5 gives 341. A scale below 1 counts as 1, because a
    // tile must fit into the image.
    const auto edge = static_cast<int32_t>(kTileEdge / std::max(port.getDeviceScale(), 1.0F));
    CImage image(ImagePalette::None, 32, kTileEdge, kTileEdge);
    forEachTile(intersectRects(rect, pixmap.getBounds()), edge, [&](const CRect& tile, const CRect& part) {
        if (pixmap.getDepth() == 32)
            copyPixmapRect(*image.getPixmap(), pixmap, part, tile);
        else
            convertPixmapRectToBGRA32(*image.getPixmap(), pixmap, part, tile);
        // Places count from the rect as it was given, not from its part inside the pixmap.
        drawThroughHost(
            port, pixelsOf(image, part), movedPoint(place, tile.left - rect.left, tile.top - rect.top));
    });
}

namespace {

std::shared_ptr<CPixmap> makePixmap(CLumivorexPlugin& plugin, int32_t depthLog2, int32_t edge)
{
    const auto tiles = edge > 128 ? CVirtualPixmap::kTiles256 : CVirtualPixmap::kTiles128;
    auto pixmap = std::make_shared<CVirtualPixmap>(
        depthLog2, edge, edge, 1, tiles, CVirtualPixmap::Order::Interleaved, CVirtualPixmap::Tiles::AtOnce);
    pixmap->clear();
    if (!plugin.getDisplayPixelsProc())
        return pixmap;

    CImage nothing(ImagePalette::None, 32, kTileEdge, kTileEdge);
    nothing.getPixmap()->clear();
    const bool isGray = pixmap->getDepth() == 8;
    CImage shown(
        isGray ? ImagePalette::InvertedGray : ImagePalette::None, pixmap->getDepth(), kTileEdge, kTileEdge);
    forEachTile(pixmap->getBounds(), kTileEdge, [&](const CRect& tile, const CRect& part) {
        plugin.drawThroughHost(shown, pixelsOf(nothing, part), {});
        copyPixmapRect(*pixmap, *shown.getPixmap(), tile, part);
    });
    // The grey palette of the image was inverted, so its bytes are inverted once more.
    if (isGray)
        invertPixmap(*pixmap);
    return pixmap;
}

}

CPixmap& CLumivorexPlugin::getPixmap32(int32_t edge)
{
    // The edge counts only for the call that makes the pixmap; later calls get the same one.
    if (!m_pixmap32)
        m_pixmap32 = makePixmap(*this, 5, edge);
    return *m_pixmap32;
}

CPixmap& CLumivorexPlugin::getPixmap8(int32_t edge)
{
    if (!m_pixmap8)
        m_pixmap8 = makePixmap(*this, 3, edge);
    return *m_pixmap8;
}

}
