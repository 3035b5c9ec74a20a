#pragma once

#include "standins/host/types.h"
#include <array>

class CLxHostDescriptor;
enum class ColorModel;

// A colour as numbers. The model says what they are:
//     GRAYSCALE  gray from 0 (white) to 100
//     RGB        red, green and blue from 0 to 255
//     CMYK       cyan, magenta, yellow and black from 0 to 100
//     LAB        lightness from 0 to 100, a and b from -128 to 127
//     HSB        hue from 0 to 360, saturation and brightness from 0 to 100
//     NONE       nothing yet
struct ColorRecord
{
    ColorModel model;
    std::array<double, 4> components = {};

    friend bool operator==(const ColorRecord&, const ColorRecord&) = default;
};

void setColorToWhite(ColorRecord& color, ColorModel model);

// The editor converts, with its own colour management. What has no model yet is white.
ColorRecord convertColor(const ColorRecord& color, ColorModel model);

// Whether the two look the same. Two colours without a model are error 1200.
bool colorsAreEqual(const ColorRecord& first, const ColorRecord& second);

// A component of an RGB colour as a whole number from 0 to 255.
uint8_t toByte(double component);

// A colour of the editor: an object whose class tells the model.
ColorRecord readHostColor(const CLxHostDescriptor& values, HostID colorClass);
HostID putHostColor(const ColorRecord& color, CLxHostDescriptor& values);
