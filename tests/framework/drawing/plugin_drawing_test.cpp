/*
 * Checks how a plug-in draws through its host's pixel callback, using a host function that notes
 * what it gets and paints gray in its place. One test sends part of a pixmap to an image, the
 * other asks the plug-in for pixmaps of what the host shows for empty pixels. Both read the host's
 * notes from shared globals, so each clears the list of pieces before it draws.
 */
#include "framework/core/host/lumivorex_plugin.h"
#include "framework/core/process/service.h"
#include "framework/drawing/image.h"
#include "standins/windows/device_context.h"
#include "standins/windows/drawing.h"
#include "tests/framework/pixmaps/pixmap_fixture.h"

namespace Zalmo {
namespace {

std::vector<CRect> pieces;
uint32_t lastPixel = 0;

// A host that knows only the first version of pixels, and shows them as gray.
HostResult display(const HostPixels* pixels, int32_t x, int32_t y, HDC context)
{
    // The refusal comes before anything is noted, so a try with newer pixels leaves no piece
    // behind.
    if (pixels->version > 1)
        return -50;
    pieces.push_back(rectAt({ x, y }, { pixels->width, pixels->height }));
    const auto* lastRow = static_cast<const uint8_t*>(pixels->data) + pixels->rowBytes * (pixels->height - 1);
    lastPixel = reinterpret_cast<const uint32_t*>(lastRow)[pixels->width - 1];
    const RECT area { x, y, x + pixels->width, y + pixels->height };
    HBRUSH gray = CreateSolidBrush(0xC0C0C0);
    FillRect(context, &area, gray);
    DeleteObject(gray);
    return 0;
}

class ImagePlugin : public CLumivorexPlugin
{
public:
    ~ImagePlugin() override
    {
        stop();
        CService::destroyAll();
    }
    HostDisplayPixels getDisplayPixelsProc() override { return display; }
};

TEST(PluginDrawing, GivesTheHostPixelsInPieces)
{
    ImagePlugin plugin;
    CImage image(ImagePalette::None, 32, 700, 20);
    image.getPixmap()->clear();
    CMemoryPixmap pixmap = patternPixmap(600, 10);
    pieces.clear();
    plugin.drawTiledThroughHost(image, pixmap, { 50, 2, 590, 10 }, { 100, 5 });
    // The part is 540 pixels wide and is cut after 512: 100 + 512 = 612, and the other 28 end at
    // 640.
    EXPECT_THAT(pieces, testing::ElementsAre(CRect(100, 5, 612, 13), CRect(612, 5, 640, 13)));
    const uint32_t gray = samplesOf(pixmap)[9 * 600 + 589];
    EXPECT_EQ(lastPixel, 0xFF000000 | gray * 0x010101);
    EXPECT_EQ(samplesOf(*image.getPixmap())[12 * 700 + 639] & 0xFFFFFF, 0xC0C0C0u);
}

TEST(PluginDrawing, KeepsWhatTheHostShowsOfNothing)
{
    ImagePlugin plugin;
    pieces.clear();
    CPixmap& pixmap = plugin.getPixmap32(600);
    EXPECT_EQ(pixmap.getSize(), CPoint(600, 600));
    EXPECT_EQ(samplesOf(pixmap).back() & 0xFFFFFF, 0xC0C0C0u);
    EXPECT_EQ(lastPixel, 0u);
    // 600 pixels take two pieces each way. The second request below gets the same pixmap without
    // asking the host again.
    EXPECT_EQ(pieces.size(), 4u);
    EXPECT_EQ(&plugin.getPixmap32(600), &pixmap);
    EXPECT_EQ(pieces.size(), 4u);

    EXPECT_THAT(samplesOf(plugin.getPixmap8(100)), testing::Each(0xC0u));
}

}
}
