#pragma once

#include "framework/drawing/theme_names.h"
#include "framework/platform/brush.h"

namespace Zalmo {

// Beside its theme the interface has a brightness (see CProcess::getInterfaceBrightness).

// So low that there are other pictures and texts for it.
bool isInterfaceDim();

// For a colour of the theme, as much darker as the interface is.
CBrush dimmedBrush(ColorKind kind);
// For small marks on such a ground: they stand out from it when it is dim.
CBrush dimmedMarkBrush(ColorKind kind);

}
