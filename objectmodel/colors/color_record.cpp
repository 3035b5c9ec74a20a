/*
 * Converts colour records between models through the editor and moves them into and out of the
 * editor's descriptors. One table ties each model to its class in the editor, its colour space,
 * its components and its white, and the functions here look their facts up in it. A conversion
 * scales the components to the editor's whole numbers, lets the editor change these in place and
 * scales them back with the ranges of the target model. Comparing builds on converting: colours of
 * different models meet in Lab.
 */
#include "objectmodel/colors/color_record.h"

#include "exposure/script_enums.h"
#include "hostactions/host_descriptor.h"
#include "hostactions/host_suites.h"
#include <algorithm>
#include <cmath>
#include <span>

namespace {

struct Component
{
    HostID key;
    double minimum = 0;
    double maximum = 100;

    double extent() const { return maximum - minimum; }
};

// The order within each table is the order of the numbers in a ColorRecord. Changing it would give
// existing records another meaning.
constexpr Component kCMYK[] = { { 'Cyn ' }, { 'Mgnt' }, { 'Ylw ' }, { 'Blck' } };
constexpr Component kGray[] = { { 'Gry ' } };
constexpr Component kHSB[] = { { 'H   ', 0, 360 }, { 'Strt' }, { 'Brgh' } };
constexpr Component kLab[] = { { 'Lmnc' }, { 'A   ', -128, 127 }, { 'B   ', -128, 127 } };
constexpr Component kRGB[] = { { 'Rd  ', 0, 255 }, { 'Grn ', 0, 255 }, { 'Bl  ', 0, 255 } };

struct Model
{
    ColorModel model;
    HostID hostClass;
    HostColorSpaceSuite::Space space;
    std::span<const Component> components;
    std::array<double, 4> white;
    // The editor converts inks the other way round: nothing is full.
    bool isInk = false;
};

// NONE has no row, so looking it up ends in the internal error. Callers that may meet a colour
// without a model must deal with it first.
constexpr Model kModels[] = {
    { ColorModel::CMYK, 'CMYC', HostColorSpaceSuite::kCMYK, kCMYK, { 0, 0, 0, 0 }, true },
    { ColorModel::GRAYSCALE, 'Grsc', HostColorSpaceSuite::kGray, kGray, { 0 }, true },
    { ColorModel::HSB, 'HSBC', HostColorSpaceSuite::kHSB, kHSB, { 0, 0, 100 } },
    { ColorModel::LAB, 'LbCl', HostColorSpaceSuite::kLab, kLab, { 100, 0, 0 } },
    { ColorModel::RGB, 'RGBC', HostColorSpaceSuite::kRGB, kRGB, { 255, 255, 255 } },
};

// The field is a member pointer, so the same search serves our model and the editor's class code.
template <class T> const Model& findModel(T value, T Model::*field)
{
    const auto* row = std::ranges::find(kModels, value, field);
    if (row == std::end(kModels))
        Plexa::throwError(Fault::Internal);
    return *row;
}

const Model& modelOf(const ColorRecord& color)
{
    return findModel(color.model, &Model::model);
}

// The editor converts four numbers from 0 to 32768; a model with fewer components uses the last ones.
using HostComponents = std::array<uint16_t, 4>;
constexpr double kFull = 32768;

// Scripts may write any number into some components. What is too much counts as full, but hues go round.
double toFraction(double value, const Component& component)
{
    // In Lab, a = 0 gives 128 / 255, about 0.502. A hue of 370 gives 1.028 and keeps 0.028, which
    // is 10 degrees; a hue of -90 gives -0.25 and becomes 0.75, which is 270 degrees.
    const double fraction = (value - component.minimum) / component.extent();
    return component.key == 'H   ' ? fraction - std::floor(fraction) : std::clamp(fraction, 0.0, 1.0);
}

HostComponents toHostComponents(const ColorRecord& color)
{
    const Model& model = modelOf(color);
    HostComponents host = {};
    // Aligned to the end: gray fills the last of the four places, RGB the last three, and unused
    // places in front stay 0.
    auto place = host.end() - model.components.size();
    for (std::size_t index = 0; index < model.components.size(); ++index) {
        // Inks are turned round before scaling: cyan 25 is the fraction 0.25, so 0.75 * 32768 =
        // 24576 is passed on.
        const double fraction = toFraction(color.components[index], model.components[index]);
        *place++ = static_cast<uint16_t>(std::lround((model.isInk ? 1 - fraction : fraction) * kFull));
    }
    return host;
}

ColorRecord fromHostComponents(const HostComponents& host, const Model& model)
{
    ColorRecord color { model.model };
    auto place = host.end() - model.components.size();
    for (std::size_t index = 0; index < model.components.size(); ++index) {
        const Component& component = model.components[index];
        // The way back for the same ink: 24576 / 32768 is 0.75, and 1 - 0.75 of an extent of 100
        // gives 25 again.
        const double fraction = *place++ / kFull;
        color.components[index] =
            component.minimum + (model.isInk ? 1 - fraction : fraction) * component.extent();
    }
    return color;
}

void convertInHost(HostComponents& components, int32_t source, int32_t target)
{
    constexpr int32_t kVersion = 1;
    const void* suite = nullptr;
    if (getBasicSuite()->acquire(HostColorSpaceSuite::kName, kVersion, &suite) != 0)
        Plexa::throwError(Fault::SuiteNotFound);
    const HostResult result =
        static_cast<const HostColorSpaceSuite*>(suite)->convert(source, target, components.data(), 1);
    // Released before the result is judged, because the throw below would skip it.
    getBasicSuite()->release(HostColorSpaceSuite::kName, kVersion);
    if (result != 0)
        throwHostErrorNoText(result);
}

// The same ink can be mixed with more or with less black.
void useMostBlack(ColorRecord& color)
{
    // The names refer to the components of the record itself, so the changes below reach the
    // caller's colour.
    auto& [cyan, magenta, yellow, black] = color.components;
    // The share that black can take over is limited by the smallest ink and by the room left in
    // black. For 30, 40, 50 and black 80 it is 20, which leaves 10, 20, 30 and black 100.
    const double common = std::min({ 100.0, cyan, magenta, yellow, 100 - black });
    cyan -= common;
    magenta -= common;
    yellow -= common;
    black += common;
}

}

void setColorToWhite(ColorRecord& color, ColorModel model)
{
    // Also sets the components to zero, and with NONE they stay so.
    color = { model };
    if (model != ColorModel::NONE)
        color.components = modelOf(color).white;
}

ColorRecord convertColor(const ColorRecord& color, ColorModel model)
{
    // The same model returns the numbers untouched, without the rounding of a trip through the
    // editor and without clamping.
    if (color.model == model)
        return color;
    ColorRecord converted;
    setColorToWhite(converted, model);
    if (color.model == ColorModel::NONE)
        return converted;
    HostComponents components = toHostComponents(color);
    convertInHost(components, modelOf(color).space, modelOf(converted).space);
    return fromHostComponents(components, modelOf(converted));
}

bool colorsAreEqual(const ColorRecord& first, const ColorRecord& second)
{
    // Ends after one step, as both are Lab then. If just one of them has no model, it counts as
    // white.
    if (first.model != second.model)
        return colorsAreEqual(convertColor(first, ColorModel::LAB), convertColor(second, ColorModel::LAB));

    // A limit for the mean of the squared differences, each relative to its component's range. One
    // RGB component that differs by 1 gives (1 / 255)² / 3, about 5.1e-6, and is unequal; a
    // difference of 0.5 gives about 1.3e-6 and is equal.
    constexpr double kVisible = 3.5e-6;
    ColorRecord a = first, b = second;
    if (first.model == ColorModel::CMYK) {
        useMostBlack(a);
        useMostBlack(b);
    }
    const auto components = modelOf(a).components;
    double squares = 0;
    for (std::size_t index = 0; index < components.size(); ++index)
        squares += std::pow((a.components[index] - b.components[index]) / components[index].extent(), 2);
    return squares / components.size() < kVisible;
}

uint8_t toByte(double component)
{
    // Clamped before the cast, which would otherwise wrap large numbers round. Halves go up: 127.5
    // becomes 128.
    return static_cast<uint8_t>(std::lround(std::clamp(component, 0.0, 255.0)));
}

ColorRecord readHostColor(const CLxHostDescriptor& values, HostID colorClass)
{
    // Checked before the search, which would answer this class with the internal error as it does
    // other classes without a row.
    if (colorClass == 'BkCl')
        throwPluginError(Fault::ColorBookColorNotSupported);
    const Model& model = findModel(colorClass, &Model::hostClass);
    ColorRecord color { model.model };
    std::ranges::transform(model.components, color.components.begin(),
        [&](const Component& component) { return values.getDouble(component.key); });
    return color;
}

HostID putHostColor(const ColorRecord& color, CLxHostDescriptor& values)
{
    // Refused before anything is written, so the descriptor stays unchanged. Otherwise the numbers
    // go out as stored, unclamped, and the caller needs the returned class to put the object into
    // its arguments.
    if (color.model == ColorModel::NONE)
        throwPluginError(Fault::ColorUninitialized);
    const Model& model = modelOf(color);
    for (std::size_t index = 0; index < model.components.size(); ++index)
        values.putDouble(model.components[index].key, color.components[index]);
    return model.hostClass;
}
