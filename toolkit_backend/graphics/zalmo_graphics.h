#pragma once

#include "framework/core/values/rect.h"
#include "toolkit/peers/graphics_interface.h"
#include <functional>
#include <memory>

namespace Zalmo {

class CSystemPort;

}

namespace Vantix {

class FrameworkWidget;

// Draws for the handler "onDraw" while the control of a widget is being painted: smoothly, over a copy of
// what the control shows, which goes back in one piece.
class ZalmoGraphics : public UIWidgetGraphicsInterface
{
public:
    // Where the control is painting, in its own coordinates, and how it paints itself without a handler.
    struct Canvas
    {
        Zalmo::CSystemPort& port;
        Zalmo::CRect rect;
        std::function<void(Zalmo::CSystemPort&)> paintControl;
    };

    explicit ZalmoGraphics(const FrameworkWidget& widget);
    ~ZalmoGraphics() override;

    // There is none between two paintings; nothing can be drawn then.
    void setCanvas(const Canvas* canvas) { m_canvas = canvas; }
    bool hasCanvas() const { return m_canvas; }

    void beginDrawing() override;
    void endDrawing() override;
    void saveState() override;
    void restoreState() override;
    void strokePath(const UIPath& path, const Pen& pen) override;
    void fillPath(const UIPath& path, const Brush& brush) override;
    void drawImage(const UIImage& image, int state, const VxCore::Rect& bounds) override;
    void drawString(const String& text, const Pen& pen, VxCore::Point place, const UIFont& font) override;
    void drawStringWithMnemonic(
        const String& text, const Pen& pen, VxCore::Point place, const UIFont& font) override;
    void drawFocusRing(const VxCore::Rect& bounds) override;
    void drawOSControl() override;

private:
    class Surface;
    Surface& getSurface() const;

    const FrameworkWidget& m_widget;
    const Canvas* m_canvas = nullptr;
    uint32_t m_depth = 0;
    std::unique_ptr<Surface> m_surface;
};

}
