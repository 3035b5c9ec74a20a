/*
 * Records drawing steps as a list of segments in the order of the calls. A flag beside the list
 * tells whether a line can go on: moveTo raises it, lineTo and closePath depend on it, and shapes
 * and clear drop it. Closing leaves it raised, so a further lineTo is accepted.
 */
#include "toolkit/graphics/ui_path.h"

#include "toolkit/runtime_error.h"

namespace Vantix {

namespace {

constexpr const char* kClassname = "VantixPath";
constinit const UIPath::Table kNoMembers { std::span<const Plexa::ComponentRow<UIPath>>() };

}

UIPath::UIPath()
    : GraphicsObject(kClassname, kNoMembers)
{
}

UIPath::UIPath(const UIPath& path)
    : GraphicsObject(kClassname, kNoMembers)
    , m_hasCurrentPoint(path.m_hasCurrentPoint)
    , m_segments(path.m_segments)
{
}

std::optional<VxCore::Point> UIPath::getCurrentPoint() const
{
    if (!m_hasCurrentPoint)
        return std::nullopt;
    // The flag implies at least one segment, because clear resets both together; back() would
    // otherwise be undefined on an empty list.
    return VxCore::Point { m_segments.back().x, m_segments.back().y };
}

void UIPath::moveTo(VxCore::Point point)
{
    m_segments.push_back({ Segment::kMoveTo, point.x, point.y });
    m_hasCurrentPoint = true;
}

void UIPath::lineTo(VxCore::Point point)
{
    if (!m_hasCurrentPoint)
        throw RuntimeError(VxCore::kNotPossibleHere, "lineTo");
    m_segments.push_back({ Segment::kLineTo, point.x, point.y });
}

void UIPath::closePath()
{
    if (m_hasCurrentPoint)
        m_segments.push_back({ Segment::kClose });
}

void UIPath::addRect(VxCore::Point origin, double width, double height)
{
    addShape({ Segment::kRect, origin.x, origin.y, width, height });
}

void UIPath::addEllipse(VxCore::Point origin, double width, double height)
{
    addShape({ Segment::kEllipse, origin.x, origin.y, width, height });
}

void UIPath::addShape(const Segment& shape)
{
    m_segments.push_back(shape);
    // The last segment is now a shape, whose x and y are not the end of a line, so lineTo throws
    // until the next moveTo.
    m_hasCurrentPoint = false;
}

void UIPath::clear()
{
    m_segments.clear();
    m_hasCurrentPoint = false;
}

}
