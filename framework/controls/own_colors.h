#pragma once

#include "framework/platform/color.h"
#include <optional>

namespace Zalmo {

// What a script or a layout has chosen for one control, in place of the theme's colors.
struct OwnColors
{
    std::optional<CColor> text = {};
    std::optional<CColor> ground = {};
};

}
