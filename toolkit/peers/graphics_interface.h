#pragma once

#include "toolkit/engine_types.h"
#include "toolkit/peers/graphics_values.h"

namespace Vantix {

class UIFont;
class UIImage;
class UIPath;

// How an element draws itself: in the widget's own coordinates, between beginDrawing and endDrawing. These
// nest, and only the outermost pair brings what was drawn to the screen.
class UIWidgetGraphicsInterface
{
public:
    using Color = Vantix::Color;
    using Brush = Vantix::Brush;
    using Pen = Vantix::Pen;

    virtual ~UIWidgetGraphicsInterface() = default;

    virtual void beginDrawing() = 0;
    virtual void endDrawing() = 0;
    // Error -33 beyond 20 of them, and for a restore without one.
    virtual void saveState() = 0;
    virtual void restoreState() = 0;
    virtual void strokePath(const UIPath& path, const Pen& pen) = 0;
    virtual void fillPath(const UIPath& path, const Brush& brush) = 0;
    virtual void drawImage(const UIImage& image, int state, const VxCore::Rect& bounds) = 0;
    // From the top left corner.
    virtual void drawString(const String& text, const Pen& pen, VxCore::Point place, const UIFont& font) = 0;
    virtual void drawStringWithMnemonic(
        const String& text, const Pen& pen, VxCore::Point place, const UIFont& font) = 0;
    virtual void drawFocusRing(const VxCore::Rect& bounds) = 0;
    // The native control paints itself.
    virtual void drawOSControl() = 0;
};

}
