#pragma once

#include <vector>

namespace host {

// In pixels from the upper left corner of the image.
struct Point
{
    double x = 0;
    double y = 0;
};

struct Rectangle
{
    double left = 0;
    double top = 0;
    double right = 0;
    double bottom = 0;

    bool isEmpty() const { return !(left < right && top < bottom); }
    double area() const { return (right - left) * (bottom - top); }
    Rectangle intersect(const Rectangle& other) const;
    Rectangle unite(const Rectangle& other) const;
    // The same, but an empty one adds nothing.
    Rectangle withContentOf(const Rectangle& other) const;
    Rectangle grown(double by) const { return { left - by, top - by, right + by, bottom + by }; }
    friend bool operator==(const Rectangle&, const Rectangle&) = default;
};

// A part of an image, made of rectangles: what is selected, or what a mask lets through.
class Region
{
public:
    Region() = default;
    explicit Region(const Rectangle& rectangle) { add(rectangle); }

    bool isEmpty() const { return m_parts.empty(); }
    // They do not overlap.
    const std::vector<Rectangle>& parts() const { return m_parts; }
    // Only of a region that is not empty.
    Rectangle bounds() const;
    double area() const;
    bool isRectangle() const { return !isEmpty() && area() == bounds().area(); }

    void add(const Region& other);
    void subtract(const Region& other);
    void intersect(const Region& other);
    void invertIn(const Rectangle& whole);
    // Less than 0 makes it smaller.
    void growIn(const Rectangle& whole, double by);

    // Also by how the region is put together.
    friend bool operator==(const Region&, const Region&) = default;

private:
    void add(const Rectangle& rectangle);
    void subtract(const Rectangle& rectangle);

    std::vector<Rectangle> m_parts;
};

}
