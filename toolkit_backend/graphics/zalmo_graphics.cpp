/*
 * Draws on an image in memory that starts as a copy of what the control shows and is copied back
 * at the end. A canvas has to be set first; the outermost beginDrawing then makes the Surface, the
 * drawing methods work on it, and the matching endDrawing copies it back. Paths go through GDI+,
 * while texts, images and the control itself go through the framework's port on the same image,
 * for which GDI+ has to lend its device context. GDI+ calls that fail while drawing raise a
 * RuntimeError.
 */
#include "toolkit_backend/graphics/zalmo_graphics.h"

#include "framework/core/values/rect_math.h"
#include "framework/drawing/draw_tools.h"
#include "framework/drawing/image.h"
#include "framework/drawing/smooth_tools.h"
#include "framework/platform/temporary_gdi_matrix.h"
#include "framework/views/window.h"
#include "toolkit/graphics/ui_path.h"
#include "toolkit/runtime_error.h"
#include "toolkit_backend/conversions.h"
#include "toolkit_backend/framework_widget.h"
#include "toolkit_backend/graphics/zalmo_font.h"
#include "toolkit_backend/graphics/zalmo_image.h"

namespace Vantix {

using namespace Zalmo;
using VxCore::toInt32;

namespace {

void check(GpStatus status)
{
    if (status != Ok)
        throw RuntimeError(VxCore::kInternalError, "Graphics");
}

// The top byte of the framework's color is replaced by the opacity, cut off to a whole number: red
// with alpha 0.5 becomes 0x7FFF0000. Alpha has to be from 0 to 1 to fit the byte.
uint32_t argbOf(const Color& color)
{
    const auto opacity = static_cast<uint8_t>(color.alpha * 255);
    return (toFrameworkColor(color).argb() & 0xFFFFFF) | uint32_t { opacity } << 24;
}

Smooth::Path trace(const UIPath& path)
{
    using Segment = UIPath::Segment;
    GpPath* traced = nullptr;
    // With alternate filling, an area where two shapes of one path overlap stays empty.
    check(GdipCreatePath(FillModeAlternate, &traced));
    // Owns the path from here on, so that a failing check below does not leak it.
    Smooth::Path result(traced);
    GpPointF current {};
    for (const Segment& segment : path.getSegments()) {
        const auto x = static_cast<float>(segment.x);
        const auto y = static_cast<float>(segment.y);
        const auto width = static_cast<float>(segment.width);
        const auto height = static_cast<float>(segment.height);
        switch (segment.kind) {
        case Segment::kMoveTo:
            // Without a new figure GDI+ would join the next line to the end of the previous one.
            check(GdipStartPathFigure(traced));
            current = { x, y };
            break;
        case Segment::kLineTo:
            check(GdipAddPathLine(traced, current.X, current.Y, x, y));
            current = { x, y };
            break;
        case Segment::kRect:
            check(GdipAddPathRectangle(traced, x, y, width, height));
            break;
        case Segment::kEllipse:
            check(GdipAddPathEllipse(traced, x, y, width, height));
            break;
        case Segment::kClose:
            check(GdipClosePathFigure(traced));
            break;
        }
    }
    return result;
}

}

// What is drawn on, with 0, 0 at the control's corner.
class ZalmoGraphics::Surface
{
public:
    // The image is in device pixels, the drawing in the control's units: a canvas rect of 100 by
    // 20 at scale 1.5 needs an image of 150 by 30, and the matrix on its context does the scaling.
    explicit Surface(const Canvas& canvas)
        : m_canvas(canvas)
        , m_scale(canvas.port.getDeviceScale())
        , m_rect(rectAt({}, { widthOf(canvas.rect), heightOf(canvas.rect) }))
        , m_image(ImagePalette::None, 32, toInt32(m_rect.right * m_scale), toInt32(m_rect.bottom * m_scale))
        , m_matrix(m_image.getDC(), m_scale)
    {
        resetImage();
        // Starting from what is already there lets half-transparent colors and smooth edges blend
        // with it.
        m_image.copyBits(canvas.port, canvas.rect, m_rect);

        GpGraphics* graphics = nullptr;
        check(GdipCreateFromHDC(m_image.getDC(), &graphics));
        m_graphics.reset(graphics);
        check(GdipSetPageUnit(graphics, UnitPixel));
        check(GdipSetSmoothingMode(graphics, SmoothingModeHighQuality));
    }

    GpGraphics* graphics() const { return m_graphics.get(); }

    void copyBack()
    {
        // GDI+ may still hold back drawing, which has to be in the image before the framework
        // reads its bits.
        check(GdipFlush(graphics(), FlushIntentionSync));
        m_canvas.port.copyBits(m_image, m_rect, m_canvas.rect);
    }

    // States form a stack of at most 20; saving one more throws. A state is put on it only after
    // GDI+ has saved it.
    void saveState()
    {
        constexpr std::size_t kMostStates = 20;
        if (m_states.size() == kMostStates)
            throw RuntimeError(VxCore::kInternalError, "saveState");
        GraphicsState state = 0;
        check(GdipSaveGraphics(graphics(), &state));
        m_states.push_back(state);
    }
    void restoreState()
    {
        if (m_states.empty())
            throw RuntimeError(VxCore::kInternalError, "restoreState");
        const GraphicsState state = m_states.back();
        m_states.pop_back();
        check(GdipRestoreGraphics(graphics(), state));
    }

    // For what is drawn in other ways. Smooth drawing has to wait so long.
    template <class Draw> void drawOnImage(Draw draw)
    {
        // From GdipGetDC to GdipReleaseDC GDI+ refuses other calls on these graphics, so the
        // function passed in must not use them. The destructor gives the context back also when
        // that function throws.
        const struct Loan
        {
            explicit Loan(GpGraphics* graphics)
                : graphics(graphics)
            {
                // If this throws, the destructor does not run, and there is no context to release
                // either.
                check(GdipGetDC(graphics, &context));
            }
            ~Loan() { GdipReleaseDC(graphics, context); }

            GpGraphics* graphics;
            HDC context = nullptr;
        } loan(graphics());
        draw(m_image);
    }

    void drawString(
        const String& text, const Color& color, VxCore::Point place, const UIFont& font, uint32_t flags)
    {
        // Only a ZalmoUIFont has a framework font to draw with; for others the error carries the
        // font's name.
        const auto* own = dynamic_cast<const ZalmoUIFont*>(&font);
        if (!own)
            throw RuntimeError(VxCore::kInternalError, font.getFullName());
        const CFont& frameworkFont = own->getFrameworkFont();
        CPoint corner = toFrameworkPoint(place.x + 0.5, place.y + 0.5);
        drawOnImage([&](CSystemPort& port) {
            port.setPen(CPen(toFrameworkColor(color)));
            const int32_t lineHeight = port.getFontMetrics(frameworkFont).lineHeight();
            for (const CStr& line : ZalmoUIFont::linesOf(text)) {
                port.drawText(line, corner, frameworkFont, HorizontalAlignment::Left, TextAnchor::CellTop,
                    kTextInPenColor | flags);
                corner.y += lineHeight;
            }
        });
    }

    void paintControl()
    {
        drawOnImage([&](CSystemPort& port) {
            // The control paints in its own coordinates, so the origin moves to the corner of its
            // rect: with a rect from 5, 5, what it paints there lands at 0, 0 of the image. Later
            // drawing counts from 0, 0 again, hence the reset after it.
            port.setOriginAndClip(originOf(m_canvas.rect), CRegion(m_canvas.rect));
            m_canvas.paintControl(port);
            resetImage();
        });
    }

private:
    void resetImage() { m_image.setOriginAndClip({}, CRegion(m_rect)); }

    // The order of these members matters. Each of the scale, the rect, the image and the matrix is
    // set up from those before it, and on destruction the graphics go before the matrix and the
    // image whose context they use. The canvas is only referred to and has to outlive the surface.
    const Canvas& m_canvas;
    const double m_scale;
    const CRect m_rect;
    CImage m_image;
    const stSetTemporaryGDIMatrix m_matrix;
    Smooth::Graphics m_graphics;
    std::vector<GraphicsState> m_states;
};

ZalmoGraphics::ZalmoGraphics(const FrameworkWidget& widget)
    : m_widget(widget)
{
}

// Defined here, where Surface is complete, as unique_ptr needs that to delete it.
ZalmoGraphics::~ZalmoGraphics() = default;

// Drawing outside of beginDrawing and endDrawing ends here with an error.
ZalmoGraphics::Surface& ZalmoGraphics::getSurface() const
{
    if (!m_surface)
        throw RuntimeError(VxCore::kInternalError, "Graphics");
    return *m_surface;
}

// Calls may be nested, and only the outermost makes a surface. The depth grows last, so a failure
// leaves it at 0.
void ZalmoGraphics::beginDrawing()
{
    if (!m_depth) {
        if (!m_canvas)
            throw RuntimeError(VxCore::kInternalError, "Graphics");
        m_surface = std::make_unique<Surface>(*m_canvas);
    }
    ++m_depth;
}

void ZalmoGraphics::endDrawing()
{
    // A caller whose beginning failed may still call the end.
    if (!m_depth || --m_depth)
        return;
    // Taken out of the member first, so that the surface is gone even if copying back throws.
    const std::unique_ptr<Surface> surface = std::move(m_surface);
    surface->copyBack();
}

void ZalmoGraphics::saveState()
{
    getSurface().saveState();
}

void ZalmoGraphics::restoreState()
{
    getSurface().restoreState();
}

void ZalmoGraphics::strokePath(const UIPath& path, const Pen& pen)
{
    GpPen* tool = nullptr;
    check(GdipCreatePen1(argbOf(pen.color), static_cast<float>(pen.lineWidth), UnitWorld, &tool));
    // The temporary owners of the pen and the path live until the GDI+ call has returned, and free
    // both then.
    check(GdipDrawPath(getSurface().graphics(), Smooth::Pen(tool).get(), trace(path).get()));
}

void ZalmoGraphics::fillPath(const UIPath& path, const Brush& brush)
{
    const Smooth::Brush tool = Smooth::makeBrush(argbOf(brush.color));
    check(GdipFillPath(getSurface().graphics(), tool.get(), trace(path).get()));
}

void ZalmoGraphics::drawImage(const UIImage& image, int, const VxCore::Rect& bounds)
{
    // An image without a picture is passed over without an error, unlike a foreign font in
    // drawString. The state is ignored; the normal image is drawn.
    if (const CPicture* picture = ZalmoUIImage::findPicture(image))
        getSurface().drawOnImage([&](CSystemPort& port) {
            port.drawPictureImage(picture->getNormalImage(), toFrameworkRect(bounds));
        });
}

void ZalmoGraphics::drawString(const String& text, const Pen& pen, VxCore::Point place, const UIFont& font)
{
    getSurface().drawString(text, pen.color, place, font, 0);
}

void ZalmoGraphics::drawStringWithMnemonic(
    const String& text, const Pen& pen, VxCore::Point place, const UIFont& font)
{
    const CView* view = m_widget.getFrameworkView();
    const CWindow* window = view ? view->getWindow() : nullptr;
    const bool isMarked = window && window->areAcceleratorsShown();
    // The mnemonic's mark is always interpreted, but its underline is hidden unless the window
    // currently shows accelerators. Without a window it is hidden too.
    getSurface().drawString(
        text, pen.color, place, font, kTextHasMnemonic | (isMarked ? 0u : kTextHidesMnemonic));
}

void ZalmoGraphics::drawFocusRing(const VxCore::Rect& bounds)
{
    // One unit inside on each side: bounds of 0, 0, 20, 10 give a ring of 1, 1, 19, 9.
    const CRect ring =
        toFrameworkRect({ bounds.left + 1, bounds.top + 1, bounds.right - 1, bounds.bottom - 1 });
    const uint32_t color = CDrawTools::instance(true)->getColor(kColor_PushFocused).argb();
    check(GdipDrawPath(getSurface().graphics(), Smooth::makePen(color).get(),
        Smooth::makeChamferedRect(CFloatRect(ring)).get()));
}

void ZalmoGraphics::drawOSControl()
{
    getSurface().paintControl();
}

}
