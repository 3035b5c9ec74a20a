#pragma once

#include "framework/core/alive_guard.h"
#include "toolkit/graphics/draw_state.h"
#include "toolkit/graphics/ui_path.h"

namespace Vantix {

class ElementBase;
class UIWidget;
class UIWidgetGraphicsInterface;

// The "graphics" of an element: its colors and its font, and what scripts draw it with in "onDraw". A script
// may keep it longer than the element lives; it then answers -33.
class UIGraphics : public GraphicsObject<UIGraphics>
{
public:
    static constexpr uint32_t kInterfaceID = 'GfID';

    explicit UIGraphics(ElementBase& element);

    // For the back end, when the element has to paint itself: runs the handler "onDraw", and lets it draw.
    // Gives the error code; 24 without a handler.
    int invokeOnDraw(const DrawState& state);

private:
    struct Members;

    ElementBase& getElement() const;
    UIWidget& getWidget() const;
    UIWidgetGraphicsInterface& getDrawing() const;
    // Null at the top.
    UIGraphics* getParentGraphics() const;

    Zalmo::AliveGuard<ElementBase> m_element;
    int m_drawingDepth = 0;
    Ref<UIPath> m_path;
};

}
