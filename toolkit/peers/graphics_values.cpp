#include "toolkit/peers/graphics_values.h"

#include <algorithm>

namespace Vantix {

namespace {

float scaled(float component, float factor)
{
    return std::min(1.0F, component * factor);
}

// The two components that are equal, and the third.
void lightenPair(float& first, float& second, float& third, float amount)
{
    const float factor = 1 + amount;
    if (first == 0 && amount > 0)
        first = amount;
    else if (first == 0 || (first == 1 && amount > 0))
        third = scaled(third, factor);
    else
        first = scaled(first, factor);
    second = first;
}

}

Color Color::lighten(float amount) const
{
    if (amount == 0)
        return *this;
    Color result { red, green, blue, 1 };
    if (red == green && green == blue) {
        result.red = result.green = result.blue = scaled(red, 1 + amount);
        return result;
    }
    if (red == green) {
        lightenPair(result.red, result.green, result.blue, amount);
        return result;
    }
    if (red == blue) {
        lightenPair(result.red, result.blue, result.green, amount);
        return result;
    }
    if (green == blue) {
        lightenPair(result.green, result.blue, result.red, amount);
        return result;
    }

    // Less of it until red stays a color.
    result = { red * (1 + amount), green * (1 + amount), blue * (1 + amount), 1 };
    for (float factor = 1 + amount; result.red > 1;) {
        factor -= amount * 0.25F;
        if (factor <= 0)
            return *this;
        result = { red * factor, green * factor, blue * factor, alpha };
    }
    return result;
}

}
