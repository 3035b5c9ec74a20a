#pragma once

#include "toolkit/graphics/graphics_object.h"
#include <optional>

namespace Vantix {

// Lines and shapes to stroke or fill. Scripts only pass it on.
class UIPath : public GraphicsObject<UIPath>
{
public:
    static constexpr uint32_t kInterfaceID = 'PaID';

    // A rectangle, or the one around an ellipse, has a size beside its place; "close" has neither.
    struct Segment
    {
        enum Kind { kMoveTo, kLineTo, kRect, kEllipse, kClose };
        Kind kind;
        double x = 0;
        double y = 0;
        double width = 0;
        double height = 0;
    };

    UIPath();
    UIPath(const UIPath& path);

    const std::vector<Segment>& getSegments() const { return m_segments; }
    // Where the last segment ends; the origin after "close". Nothing while no line can go on.
    std::optional<VxCore::Point> getCurrentPoint() const;

    void moveTo(VxCore::Point point);
    // Error 32 without a current point.
    void lineTo(VxCore::Point point);
    // Nothing happens without a current point.
    void closePath();
    // They end the line before them.
    void addRect(VxCore::Point origin, double width, double height);
    void addEllipse(VxCore::Point origin, double width, double height);
    void clear();

private:
    void addShape(const Segment& shape);

    bool m_hasCurrentPoint = false;
    std::vector<Segment> m_segments;
};

}
