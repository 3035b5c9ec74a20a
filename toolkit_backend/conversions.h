#pragma once

#include "framework/core/text/string.h"
#include "framework/core/values/point.h"
#include "framework/core/values/rect.h"
#include "standins/engine/string.h"
#include "standins/engine/values/geometry.h"
#include "toolkit/layout/units.h"
#include "toolkit/peers/graphics_values.h"

namespace Zalmo {

struct CColor;

}

// Between the values of the toolkit and those of the framework.
namespace Vantix {

// Line ends become those of scripts, and those of the system.
VxCore::String toVxString(const Zalmo::CStr& text);
Zalmo::CStr toFrameworkString(const VxCore::String& text);

VxCore::Rect toToolkitRect(const Zalmo::CRect& rect);
// Scripts write any numbers. These end so far from any screen that the framework can still add to them.
Zalmo::CRect toFrameworkRect(const VxCore::Rect& rect);
Zalmo::CPoint toFrameworkPoint(double x, double y);

// Without the opacity.
Zalmo::CColor toFrameworkColor(const Color& color);

// The main monitor.
Zalmo::CRect getMainScreenRect();
Size getScreenSize();
Size clampToHalfScreen(Size size);
// The first who asks decides on it for all windows.
double getInterfaceScale();

}
