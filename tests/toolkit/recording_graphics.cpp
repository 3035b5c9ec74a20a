/*
 * Turns drawing calls into lines of text that tests can compare. The helpers write colors,
 * rectangles and paths as comma-separated numbers, and the methods of the widget put them behind a
 * word for the operation. Fonts and images need no real resources: text is measured by a simple
 * rule, and image states are completed at once.
 */
#include "tests/toolkit/recording_graphics.h"

#include "toolkit/graphics/ui_path.h"
#include "toolkit/runtime_error.h"
#include <cmath>

using namespace Vantix;

namespace {

std::string join(const BasicArray& numbers)
{
    return numbers.toString().toUtf8();
}

std::string textOf(const Brush& brush)
{
    const Color& color = brush.color;
    // A brush without a color of its own is written with its theme id, such as theme 8.
    return brush.hasColor ? join({ color.red, color.green, color.blue, color.alpha })
                          : "theme " + std::to_string(brush.themeID);
}

std::string textOf(const VxCore::Rect& rect)
{
    return join({ rect.left, rect.top, rect.right, rect.bottom });
}

std::string textOf(const UIPath& path)
{
    std::string text;
    for (const UIPath::Segment& segment : path.getSegments()) {
        // The kind is used as an index, so the letters must stay in the order of the segment
        // kinds.
        text += std::string(" ") + "MLREZ"[segment.kind];
        if (segment.kind == UIPath::Segment::kMoveTo || segment.kind == UIPath::Segment::kLineTo)
            text += " " + join({ segment.x, segment.y });
        else if (segment.kind != UIPath::Segment::kClose)
            text += " " + join({ segment.x, segment.y, segment.width, segment.height });
    }
    return text;
}

}

VxCore::Point RecordingFont::measureString(const UIWidget&, const String& text, double width) const
{
    // Each character takes half the font size: 10 characters at size 12 are 60 wide. A width of 0
    // or less sets no limit. For a width of 25, 60 / 25 = 2.4 is rounded up to 3 lines, 36 high.
    const double whole = static_cast<double>(text.length()) * getFontSize() / 2;
    if (width <= 0 || whole <= width)
        return { whole, getFontSize() };
    return { width, std::ceil(whole / width) * getFontSize() };
}

RecordingImage::RecordingImage(const BasicArray& states)
    : UIImage(states)
{
    // States without a source are skipped, as they have nothing to complete.
    for (std::size_t i = 0; i < kNumberOfImageStates; ++i)
        if (getImageSource(i) != kImageSourceNone)
            finalize(i);
}

void* DrawingWidget::getInterface(UIWidgetInterfaceID id) const
{
    // Other interfaces are refused as well; the request is not passed on to RecordingWidget.
    if (id != kGraphics || !canDraw)
        return nullptr;
    return static_cast<UIWidgetGraphicsInterface*>(const_cast<DrawingWidget*>(this));
}

void DrawingWidget::beginDrawing()
{
    // Thrown before the note, so a failed start leaves no begin in the log.
    if (failsToBegin)
        throw RuntimeError(VxCore::kInternalError);
    note("begin");
}

void DrawingWidget::strokePath(const UIPath& path, const Pen& pen)
{
    note("stroke " + textOf(pen) + " by " + join({ pen.lineWidth }) + textOf(path));
}

void DrawingWidget::fillPath(const UIPath& path, const Brush& brush)
{
    note("fill " + textOf(brush) + textOf(path));
}

void DrawingWidget::drawImage(const UIImage& image, int state, const VxCore::Rect& bounds)
{
    note(
        "image " + image.getImageFormatName(static_cast<std::size_t>(state)).toUtf8() + " " + textOf(bounds));
}

void DrawingWidget::drawString(const String& text, const Pen& pen, VxCore::Point place, const UIFont& font)
{
    note("string " + text.toUtf8() + " " + textOf(pen) + " " + join({ place.x, place.y }) + " "
        + font.getFullName().toUtf8());
}

void DrawingWidget::drawFocusRing(const VxCore::Rect& bounds)
{
    note("ring " + textOf(bounds));
}
