#pragma once

#include "standins/windows/drawing/context_object.h"

// The pixels whose middle lies in the path, or on the lines that WidenPath has made of it, as rectangles that
// do not overlap.
std::vector<RECT> pixelsOf(const GdiPath& path, const RECT& limits, double scale);
