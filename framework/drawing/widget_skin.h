#pragma once

#include "framework/core/values/rect.h"
#include "framework/drawing/theme_names.h"
#include "framework/platform/color.h"
#include <cstdint>
#include <memory>

namespace Zalmo {

class CBrush;
class CSystemPort;
struct CPoint;

struct WidgetState
{
    bool isPressed = false;
    bool isEnabled = true;
    bool isFocused = false;
};

enum class CheckValue : uint8_t { Checked, Mixed, Unchecked };
enum class ThumbTip : uint8_t { Down, Up, Left };

// Where the parts of a scroll bar are. Without a thumb there is nothing to scroll.
struct ScrollBarParts
{
    CRect bar;
    CRect thumb;
    CRect lessArrow;
    CRect moreArrow;
    bool isVertical = false;
};

// How wide the arrow at the right end of a combo box is.
constexpr int32_t comboArrowWidth(int32_t height)
{
    return height < 22 ? 18 : 22;
}

// Paints the framework's own look of buttons, boxes, fields and sliders, smooth and in the colours of the
// theme: over a copy of what the port shows, which goes back to the port in one piece. One skin is made for
// each painting.
class CWidgetSkin
{
public:
    // Nothing outside the widget changes. The background is that of the view that the widget lies on; without
    // one it is the theme's.
    CWidgetSkin(CSystemPort& port, const CRect& widgetRect, const CBrush* background = nullptr);
    CWidgetSkin(const CWidgetSkin&) = delete;
    CWidgetSkin& operator=(const CWidgetSkin&) = delete;
    ~CWidgetSkin();

    // What is painted between them in the rectangle goes to the port together.
    void begin(const CRect& drawingRect);
    void end();

    void paintPushButton(const CRect& rect, bool isDefault, WidgetState state);
    void paintButtonBody(const CRect& rect, WidgetState state);
    void paintCheckBox(const CRect& rect, CheckValue value, WidgetState state);
    void paintRadioButton(const CRect& rect, bool isOn, WidgetState state);
    // A field with an arrow, or with a button that has one.
    void paintPopupField(const CRect& rect, WidgetState state);
    void paintPopupButton(const CRect& rect, int32_t buttonWidth, WidgetState state);
    void paintSliderTrack(const CRect& rect);
    void paintSliderThumb(const CRect& rect, ThumbTip tip, WidgetState state = {});
    // A disabled one has pale arrows and no thumb.
    void paintScrollBar(const ScrollBarParts& parts, bool isEnabled = true);
    static ColorKind scrollArrowColor(bool isEnabled)
    {
        return isEnabled ? kColor_ScrollArrow : kColor_ScrollThumb;
    }
    // The point is where the dot is, in the coordinates of the rectangle.
    void paintAngleDial(const CRect& rect, CPoint point, WidgetState state = {});

private:
    class Offscreen;
    class Part;
    enum class Background : uint8_t { Filled, Shown };

    CSystemPort& m_port;
    CRect m_widgetRect;
    CColor m_background;
    int32_t m_level = 0;
    std::unique_ptr<Offscreen> m_offscreen;
};

}
