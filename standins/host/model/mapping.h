#pragma once

#include "standins/host/model/region.h"

namespace host {

// Where the places of an image go when something is moved, turned or changed in size.
class Mapping
{
public:
    static Mapping moving(double right, double down) { return { 1, 0, 0, 1, right, down }; }
    static Mapping scaling(double right, double down) { return { right, 0, 0, down, 0, 0 }; }
    // Clockwise, in degrees.
    static Mapping turning(double angle);

    // The same, while one place stays where it is.
    Mapping about(Point place) const;
    Mapping then(const Mapping& next) const;

    Point operator()(Point place) const;
    // Around all that the rectangle becomes, in whole pixels. Whatever there was does not vanish.
    Rectangle operator()(const Rectangle& rectangle) const;
    Region operator()(const Region& region) const;

    // How much higher things get.
    double growth() const;

private:
    Mapping(double xx, double xy, double yx, double yy, double right, double down);

    // The new x is m_xx * x + m_xy * y + m_right.
    double m_xx, m_xy, m_yx, m_yy;
    double m_right, m_down;
};

}
