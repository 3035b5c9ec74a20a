#pragma once

#include "framework/drawing/region.h"

namespace Zalmo {

class CSystemPort;

// What a view is given to draw with: the port, and what has to be drawn, in the view's own coordinates. The
// port's origin and clip are set for it already.
struct CPaintRecord
{
    CSystemPort& port;
    CRegion region;

    CRect getBounds() const { return region.getBounds(); }
};

}
