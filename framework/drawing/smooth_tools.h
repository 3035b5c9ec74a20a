#pragma once

#include "framework/core/values/rect.h"
#include "standins/windows/gdiplus.h"
#include <cstdint>
#include <initializer_list>
#include <memory>

// What smooth drawing works with, as objects that free themselves.
namespace Zalmo::Smooth {

template <auto destroy> struct Deleter
{
    template <class Object> void operator()(Object* object) const { destroy(object); }
};
using Graphics = std::unique_ptr<GpGraphics, Deleter<GdipDeleteGraphics>>;
using Path = std::unique_ptr<GpPath, Deleter<GdipDeletePath>>;
using Brush = std::unique_ptr<GpBrush, Deleter<GdipDeleteBrush>>;
using Pen = std::unique_ptr<GpPen, Deleter<GdipDeletePen>>;

Brush makeBrush(uint32_t argb);
// One unit wide, and round where lines meet and end.
Pen makePen(uint32_t argb);

using Points = std::initializer_list<GpPointF>;
Path makePath();
Path makeLines(Points points);
Path makePolygon(Points points);
// A rectangle without its corner pixels.
Path makeChamferedRect(const CFloatRect& rect);

}
