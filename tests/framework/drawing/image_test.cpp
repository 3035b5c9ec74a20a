/*
 * Draws into images held in memory and reads the pixels back, to check how a port, its pixmap and
 * the coordinates fit together. The tests cover moving the origin, resizing, clipping under a
 * scale, inverted grey, and handing a port from one pixmap to another. The fixture counts the
 * drawing objects around each test, so a leak fails the test even where it has no expectation of
 * its own.
 */
#include "framework/drawing/image.h"

#include "framework/core/errors/exception.h"
#include "framework/core/process/process.h"
#include "framework/pixmaps/display_conversion.h"
#include "framework/pixmaps/memory_pixmap.h"
#include "framework/platform/temporary_gdi_matrix.h"
#include "framework/platform/win_sdk_wrapper.h"
#include "standins/windows/drawing_driver.h"
#include "standins/windows/windows_driver.h"
#include <gmock/gmock.h>
#include <memory>

namespace Zalmo {
namespace {

constexpr uint32_t kRedPixel = 0xFF0000;

// In the end no drawing object is left.
class Image : public testing::Test
{
protected:
    // The body runs before the members die, so process and red still exist here, as they did when
    // the count was taken.
    ~Image() override { EXPECT_EQ(WindowsDriver::liveObjects().drawingObjects, m_objectsBefore); }

    static uint32_t pixel(CImagePort& port, int32_t x, int32_t y)
    {
        // Takes the port's drawing coordinates, not offsets into the pixmap. With the origin at
        // 10, 20 the last pixel of 200 by 100 is 209, 119. The mask drops the fourth byte, which
        // is no part of the colour.
        const CPixBuffer view = port.getPixmap()->lock({ x, y, x + 1, y + 1 });
        return *view.getRow<uint32_t>(0, 0) & 0xFFFFFF;
    }

    CProcess process;
    const CBrush red { CColor(0xFF0000) };

private:
    // Has to stay the last member: it is initialised after process and red, so that what they hold
    // belongs to the count.
    std::size_t m_objectsBefore = WindowsDriver::liveObjects().drawingObjects;
};

TEST_F(Image, ShowsInItsPixmapWhatWasDrawn)
{
    CImage image(ImagePalette::None, 32, 20, 10);
    image.getPixmap()->clear();
    image.setOrigin({ 40, 30 });
    EXPECT_EQ(image.getBounds(), CRect(0, 0, 20, 10));
    EXPECT_EQ(image.getDrawingBounds(), CRect(40, 30, 60, 40));
    image.fillRect({ 40, 30, 41, 31 }, red);
    // The first pixel in memory is the one at the origin, 40, 30.
    EXPECT_EQ(*reinterpret_cast<uint32_t*>(image.getPixmap()->getBaseAddress()) & 0xFFFFFF, kRedPixel);
    EXPECT_EQ(pixel(image, 41, 30), 0u);
}

TEST_F(Image, ResizesItsPixmap)
{
    CImage image(ImagePalette::None, 32, 5, 5);
    image.resizePixmap({ 10, 20, 210, 120 });
    EXPECT_EQ(image.getPixmap()->getSize(), CPoint(200, 100));
    EXPECT_EQ(image.getOrigin(), CPoint(10, 20));
    EXPECT_EQ(image.getClip().getBounds(), CRect(10, 20, 210, 120));
    image.fillRect({ 0, 0, 500, 500 }, red);
    EXPECT_EQ(pixel(image, 209, 119), kRedPixel);

    // Also behind the port's back, though it goes on in the old place.
    image.getPixmap()->setSize({ 3, 3 });
    image.getPixmap()->clear();
    image.fillRect({ 0, 0, 500, 500 }, red);
    EXPECT_EQ(pixel(image, 12, 22), kRedPixel);
    // Without a pixmap behind it the drawing must simply come to nothing.
    image.getPixmap()->reset();
    image.fillRect({ 0, 0, 500, 500 }, red);
}

TEST_F(Image, HasAPixelForEachUnitOnEveryScreen)
{
    ZalmoSDKWrapper& wrapper = ZalmoSDKWrapper::instance();
    const ZalmoSDKWrapper::Scales before = wrapper.overrideScales(2);
    CImage image(ImagePalette::None, 32, 20, 20);
    image.getPixmap()->clear();
    image.setClip(CRegion(5, 5, 10, 10));
    EXPECT_EQ(image.getClip().getBounds(), CRect(5, 5, 10, 10));
    image.fillRect({ 0, 0, 20, 20 }, red);
    EXPECT_EQ(pixel(image, 5, 5), kRedPixel);
    EXPECT_EQ(pixel(image, 4, 4), 0u);
    EXPECT_EQ(pixel(image, 10, 10), 0u);

    // Views give it their own scale while they draw.
    const stSetTemporaryGDIMatrix scaled(image.getDC(), 2);
    image.setClip(CRegion(0, 0, 4, 4));
    {
        // The saver puts the clip back while the matrix doubles everything. A clip returned in
        // device pixels would read 0, 0, 8, 8.
        const CPortStateSaver saver(image);
        image.setOrigin({ 1, 1 });
    }
    EXPECT_EQ(image.getClip().getBounds(), CRect(0, 0, 4, 4));
    // The wrapper is shared by the whole program, so later tests would otherwise run at scale 2.
    wrapper.restoreScales(before);
}

TEST_F(Image, TakesGrayInverted)
{
    CImage image(ImagePalette::InvertedGray, 8, 4, 4);
    image.fillRect({ 0, 0, 1, 1 }, CBrush(kWhite));
    image.fillRect({ 1, 0, 2, 1 }, CBrush(kBlack));
    const uint8_t* pixels = image.getPixmap()->getBaseAddress();
    EXPECT_EQ(pixels[0], 0);
    EXPECT_EQ(pixels[1], 255);

    CMemoryPixmap gray(8, 4, 4, 1);
    gray.clear();
    // Sample 0 is black in plain grey and becomes 255 here. Read through the device context it is
    // black again; index 5 is the second pixel of the second row.
    convertGrayToInverted8(gray, *image.getPixmap(), gray.getBounds(), image.getPixmapBounds());
    const WindowsDriver::Picture picture = WindowsDriver::pictureOf(image.getDC());
    EXPECT_EQ(picture.pixels[5] & 0xFFFFFF, 0u);
}

TEST_F(Image, PixmapsComeAndGo)
{
    CImagePort port(ImagePalette::None, 32);
    const auto fill = [&] { port.fillRect({ -100, -100, 100, 100 }, red); };
    fill();
    EXPECT_EQ(port.getBounds(), CRect());

    CDisplayPixmap first(32, 4, 0);
    EXPECT_EQ(first.getBaseAddress(), nullptr);
    first.setPort(nullptr);
    first.setPort(&port);
    EXPECT_NE(first.getBaseAddress(), nullptr) << "a row at least";
    first.setPort(&port);
    {
        CDisplayPixmap second(port, 4, 4);
        second.clear();
        fill();
        EXPECT_EQ(pixel(port, 3, 3), kRedPixel);
        // The port has left it already.
        first.setPort(nullptr);
        EXPECT_EQ(port.getPixmap(), &second);
    }
    // A pixmap that dies takes itself out of its port, so the port is empty again and not left
    // with a dangling pointer.
    EXPECT_EQ(port.getPixmap(), nullptr);
    EXPECT_EQ(port.getBounds(), CRect());
    fill();
}

TEST_F(Image, CopiedPixmapLeavesThePortToTheOriginal)
{
    auto port = std::make_unique<CImagePort>(ImagePalette::None, 32);
    CDisplayPixmap original(*port, 4, 4);
    port->fillRect({ 0, 0, 4, 4 }, red);
    CDisplayPixmap copy = original;
    EXPECT_EQ(port->getPixmap(), &original);
    original.clear();
    EXPECT_EQ(copy.lock().getRow<uint32_t>(0, 3)[3] & 0xFFFFFF, kRedPixel);
    {
        // A copy has no port, so its end must not detach the original.
        const CDisplayPixmap another = copy;
    }
    copy.setPort(nullptr);
    EXPECT_EQ(port->getPixmap(), &original);
    copy = original;
    EXPECT_EQ(copy.lock().getRow<uint32_t>(0, 3)[3] & 0xFFFFFF, 0u);

    // The port goes first. The original keeps its pixels, and the later setPort(nullptr) must not
    // reach for the dead port.
    port.reset();
    EXPECT_FALSE(original.lock().isEmpty());
    original.setPort(nullptr);
}

TEST_F(Image, FailsWhole)
{
    EXPECT_THROW(CImage(ImagePalette::None, 7, 10, 10), CSystemError);
    CImage image(ImagePalette::None, 32, 10, 10);
    // At 4 bytes a pixel this would be 2^62 bytes. The failure must leave the old 10 by 10 pixmap
    // in place and fit to draw on.
    EXPECT_THROW(image.resizePixmap({ 0, 0, 1 << 30, 1 << 30 }), CSystemError);
    EXPECT_EQ(image.getPixmapBounds(), CRect(0, 0, 10, 10));
    image.fillRect({ 0, 0, 10, 10 }, red);
    EXPECT_EQ(pixel(image, 9, 9), kRedPixel);
}

}
}
