/*
 * Converts arrays of 16-bit colours in place from one numbered model to another. convert() scales
 * the four components of a colour from 0..32768 to 0..1, has the source model's function turn them
 * into red, green and blue, clamps those and passes them to the target model's function. kModels
 * pairs the two functions under the model's number, so a new model needs only a pair and not a
 * function for every other model. Nothing is kept between calls.
 */
#include "standins/host/suites/suite_calls.h"
#include "standins/host/suites/suite_table.h"
#include <algorithm>
#include <array>
#include <cmath>

// Colours between the models, by way of red, green and blue from 0 to 1.

namespace host {

namespace {

using Components = std::array<double, 4>;
using Color = std::array<double, 3>;

Color fromRGB(const Components& c)
{
    return { c[1], c[2], c[3] };
}

Components toRGB(const Color& color)
{
    return { 0, color[0], color[1], color[2] };
}

Color fromHSB(const Components& c)
{
    // Hue counts in sixths of the circle; fmod makes a full turn of 1 the same as 0.
    const double hue = std::fmod(c[1] * 6, 6);
    const auto channel = [&](double offset) {
        const double distance = std::fmod(offset + hue, 6);
        // A channel loses brightness by its place on the circle. Pure red has hue 0 and the rest
        // 1: channel(5) takes min(5, -1), clamped to 0, and stays 1, while channel(3) and
        // channel(1) reach 1 and drop to 0.
        return c[3] - c[3] * c[2] * std::clamp(std::min(distance, 4 - distance), 0.0, 1.0);
    };
    return { channel(5), channel(3), channel(1) };
}

Components toHSB(const Color& color)
{
    const auto [red, green, blue] = color;
    const double brightness = std::max({ red, green, blue });
    const double range = brightness - std::min({ red, green, blue });
    // Grey has no hue. Leaving here also keeps black from dividing by a brightness of 0.
    if (range == 0)
        return { 0, 0, 0, brightness };
    // Holds when blue is the largest; the other two cases replace it. With red the largest, 6 is
    // added before fmod so that the hue can't be negative: (1, 0, 0.5) gives 5.5, or 0.917 of the
    // circle.
    double hue = 4 + (red - green) / range;
    if (brightness == red)
        hue = std::fmod(6 + (green - blue) / range, 6);
    else if (brightness == green)
        hue = 2 + (blue - red) / range;
    return { 0, hue / 6, range / brightness, brightness };
}

// The inks come inverted: 1 is none.
Color fromCMYK(const Components& c)
{
    return { c[0] * c[3], c[1] * c[3], c[2] * c[3] };
}

Components toCMYK(const Color& color)
{
    // The largest channel becomes the black component, so at least one ink is left out: (0.5,
    // 0.25, 0) gives 1, 0.5, 0 and 0.5.
    const double light = std::max({ color[0], color[1], color[2] });
    if (light == 0)
        return { 1, 1, 1, 0 };
    return { color[0] / light, color[1] / light, color[2] / light, light };
}

Color fromGray(const Components& c)
{
    return { c[3], c[3], c[3] };
}

Components toGray(const Color& color)
{
    return { 0, 0, 0, 0.299 * color[0] + 0.587 * color[1] + 0.114 * color[2] };
}

// The sRGB curve; fromLinear() is its inverse.
double toLinear(double value)
{
    return value <= 0.04045 ? value / 12.92 : std::pow((value + 0.055) / 1.055, 2.4);
}

double fromLinear(double value)
{
    return value <= 0.0031308 ? value * 12.92 : 1.055 * std::pow(value, 1 / 2.4) - 0.055;
}

constexpr double kLabLimit = 6.0 / 29;
constexpr double kWhite[] = { 0.95047, 1, 1.08883 };

Color fromLab(const Components& c)
{
    const double lightness = (c[1] * 100 + 16) / 116;
    // Both axes are stored shifted by 128, so neutral is 128/255 and not 0.
    const double a = c[2] * 255 - 128, b = c[3] * 255 - 128;
    const auto linear = [](double value) {
        return value > kLabLimit ? value * value * value : 3 * kLabLimit * kLabLimit * (value - 4.0 / 29);
    };
    const double x = kWhite[0] * linear(lightness + a / 500);
    const double y = kWhite[1] * linear(lightness);
    const double z = kWhite[2] * linear(lightness - b / 200);
    // Lab reaches colours outside red, green and blue, so these may leave 0..1 until convert()
    // clamps them. A negative one takes the straight part of fromLinear() and never reaches pow.
    return {
        fromLinear(3.2406 * x - 1.5372 * y - 0.4986 * z),
        fromLinear(-0.9689 * x + 1.8758 * y + 0.0415 * z),
        fromLinear(0.0557 * x - 0.2040 * y + 1.0570 * z),
    };
}

Components toLab(const Color& color)
{
    const double red = toLinear(color[0]), green = toLinear(color[1]), blue = toLinear(color[2]);
    const auto root = [](double value) {
        return value > kLabLimit * kLabLimit * kLabLimit ? std::cbrt(value)
                                                         : value / (3 * kLabLimit * kLabLimit) + 4.0 / 29;
    };
    const double x = root((0.4124 * red + 0.3576 * green + 0.1805 * blue) / kWhite[0]);
    const double y = root((0.2126 * red + 0.7152 * green + 0.0722 * blue) / kWhite[1]);
    const double z = root((0.0193 * red + 0.1192 * green + 0.9505 * blue) / kWhite[2]);
    return { 0, (116 * y - 16) / 100, (500 * (x - y) + 128) / 255, (200 * (y - z) + 128) / 255 };
}

struct ColorModel
{
    Color (*toColor)(const Components&);
    Components (*fromColor)(const Color&);
};

// By the numbers of the suite.
constexpr ColorModel kModels[] = {
    { fromRGB, toRGB },
    { fromHSB, toHSB },
    { fromCMYK, toCMYK },
    { fromLab, toLab },
    { fromGray, toGray },
};

HostResult convert(int32_t source, int32_t target, uint16_t* components, int16_t count)
{
    const auto isKnown = [](int32_t space) { return space >= 0 && space < int32_t { std::size(kModels) }; };
    if (!isKnown(source) || !isKnown(target) || !components)
        return kBadParameter;
    // Equal models leave the components untouched, without rounding or clamping.
    if (source == target)
        return 0;

    constexpr double fullScale = 32768;
    for (uint16_t* color = components; color < components + 4 * count; color += 4) {
        Components values;
        // Components above 32768 come out above 1 here; clamping waits until the colour is red,
        // green and blue.
        std::transform(color, color + 4, values.begin(), [](uint16_t value) { return value / fullScale; });
        Color middle = kModels[source].toColor(values);
        for (double& value : middle)
            value = std::clamp(value, 0.0, 1.0);
        std::ranges::transform(kModels[target].fromColor(middle), color, [](double value) {
            return static_cast<uint16_t>(std::lround(std::clamp(value, 0.0, 1.0) * fullScale));
        });
    }
    return 0;
}

constexpr HostColorSpaceSuite kColorSpaceSuite = { .convert = convert };

}

std::span<const SuiteRow> colorSuites()
{
    static constexpr SuiteRow rows[] = { { HostColorSpaceSuite::kName, 1, &kColorSpaceSuite } };
    return rows;
}

}
