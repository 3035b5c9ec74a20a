#pragma once

#include <cairo.h>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

// 0xAARRGGBB
using Color = uint32_t;

struct Point
{
    double x;
    double y;
};

struct Palette
{
    Color ink;
    Color face;
    Color edge;
};

// A small picture, transparent at first. Its unit is a pixel at standard resolution.
class Canvas
{
public:
    using Shape = void (*)(Canvas& canvas);

    Canvas(int width, int height, int scale, const Palette& palette);

    Palette palette;
    // What the shape being drawn has to fill.
    double width = 0;
    double height = 0;

    // Makes the shape so many units wide.
    void useGrid(double units);

    // A path is made of these, then drawn.
    Canvas& line(const std::vector<Point>& points);
    Canvas& polygon(const std::vector<Point>& points);
    Canvas& box(double x, double y, double width, double height, double corner = 0);
    Canvas& circle(Point centre, double radius);
    // Clockwise from one angle to another, in eighths of a turn; 0 is to the right.
    Canvas& arc(Point centre, double radius, double from, double to);
    void stroke(Color color, double thickness = 1);
    void fill(Color color);
    void fill(Color color, Color edge);

    // Draws a shape into a part of the picture, turned clockwise by so many eighths.
    void place(Shape shape, double x, double y, double width, double height, int turn = 0);
    // The same in black with a white rim, which can be seen on any ground.
    void placeRimmed(Shape shape, double x, double y, double width, double height, int turn = 0);

    void paste(const Canvas& other, double x, double y);

    std::string png() const;
    void save(const std::string& path) const;

private:
    template <auto Release> struct Releaser
    {
        void operator()(auto* object) const { Release(object); }
    };

    std::unique_ptr<cairo_surface_t, Releaser<cairo_surface_destroy>> m_surface;
    std::unique_ptr<cairo_t, Releaser<cairo_destroy>> m_context;
    // What is drawn grows by this on every side.
    double m_rim = 0;
};
