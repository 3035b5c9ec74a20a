#pragma once

namespace Vantix {

// From 0 to 1 each.
struct Color
{
    float red = 0;
    float green = 0;
    float blue = 0;
    float alpha = 1;
    friend bool operator==(const Color&, const Color&) = default;

    // A color that is lighter by that part; darker for a negative one.
    Color lighten(float amount) const;
};

// A color, or the theme's color of that id.
struct Brush
{
    bool hasColor = true;
    Color color;
    int themeID = -1;
    friend bool operator==(const Brush&, const Brush&) = default;
};

struct Pen : Brush
{
    double lineWidth = 1;
    friend bool operator==(const Pen&, const Pen&) = default;
};

}
