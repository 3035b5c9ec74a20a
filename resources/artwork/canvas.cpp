#include "resources/artwork/canvas.h"

#include <numbers>
#include <stdexcept>
#include <utility>

namespace {

constexpr double kEighth = std::numbers::pi / 4;
constexpr Colour kBlack = 0xFF000000;
constexpr Colour kWhite = 0xFFFFFFFF;

void setColour(cairo_t* context, Colour colour)
{
    const auto part = [colour](int shift) { return (colour >> shift & 0xFF) / 255.0; };
    cairo_set_source_rgba(context, part(16), part(8), part(0), part(24));
}

void require(cairo_status_t status)
{
    if (status != CAIRO_STATUS_SUCCESS)
        throw std::runtime_error(cairo_status_to_string(status));
}

}

Canvas::Canvas(int width, int height, int scale, const Palette& palette)
    : palette(palette)
    , width(width)
    , height(height)
    , surface_(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width * scale, height * scale))
    , context_(cairo_create(surface_.get()))
{
    cairo_scale(context_.get(), scale, scale);
    cairo_set_line_cap(context_.get(), CAIRO_LINE_CAP_ROUND);
    cairo_set_line_join(context_.get(), CAIRO_LINE_JOIN_ROUND);
}

void Canvas::useGrid(double units)
{
    const double unit = width / units;
    cairo_scale(context_.get(), unit, unit);
    width = units;
    height /= unit;
}

Canvas& Canvas::line(const std::vector<Point>& points)
{
    cairo_new_sub_path(context_.get());
    for (const Point& point : points)
        cairo_line_to(context_.get(), point.x, point.y);
    return *this;
}

Canvas& Canvas::polygon(const std::vector<Point>& points)
{
    line(points);
    cairo_close_path(context_.get());
    return *this;
}

Canvas& Canvas::box(double x, double y, double width, double height, double corner)
{
    const double right = x + width - corner;
    const double bottom = y + height - corner;
    arc({ right, y + corner }, corner, -2, 0);
    cairo_arc(context_.get(), right, bottom, corner, 0, 2 * kEighth);
    cairo_arc(context_.get(), x + corner, bottom, corner, 2 * kEighth, 4 * kEighth);
    cairo_arc(context_.get(), x + corner, y + corner, corner, 4 * kEighth, 6 * kEighth);
    cairo_close_path(context_.get());
    return *this;
}

Canvas& Canvas::circle(Point centre, double radius)
{
    return arc(centre, radius, 0, 8);
}

Canvas& Canvas::arc(Point centre, double radius, double from, double to)
{
    cairo_new_sub_path(context_.get());
    cairo_arc(context_.get(), centre.x, centre.y, radius, from * kEighth, to * kEighth);
    return *this;
}

void Canvas::stroke(Colour colour, double thickness)
{
    setColour(context_.get(), colour);
    cairo_set_line_width(context_.get(), thickness + 2 * rim_);
    cairo_stroke(context_.get());
}

void Canvas::fill(Colour colour)
{
    setColour(context_.get(), colour);
    cairo_fill_preserve(context_.get());
    if (rim_ > 0)
        stroke(colour, 0);
    cairo_new_path(context_.get());
}

void Canvas::fill(Colour colour, Colour edge)
{
    setColour(context_.get(), colour);
    cairo_fill_preserve(context_.get());
    stroke(edge);
}

void Canvas::place(Shape shape, double x, double y, double width, double height, int turn)
{
    const double outerWidth = this->width;
    const double outerHeight = this->height;
    const bool liesOnItsSide = turn % 4 == 2;
    this->width = liesOnItsSide ? height : width;
    this->height = liesOnItsSide ? width : height;

    cairo_save(context_.get());
    cairo_translate(context_.get(), x + width / 2, y + height / 2);
    cairo_rotate(context_.get(), turn * kEighth);
    cairo_translate(context_.get(), -this->width / 2, -this->height / 2);
    shape(*this);
    cairo_restore(context_.get());

    this->width = outerWidth;
    this->height = outerHeight;
}

void Canvas::placeRimmed(Shape shape, double x, double y, double width, double height, int turn)
{
    const Palette outer = std::exchange(palette, { kWhite, kWhite, kWhite });
    rim_ = 1;
    place(shape, x, y, width, height, turn);
    palette = { kBlack, kWhite, kBlack };
    rim_ = 0;
    place(shape, x, y, width, height, turn);
    palette = outer;
}

void Canvas::paste(const Canvas& other, double x, double y)
{
    cairo_save(context_.get());
    cairo_user_to_device(context_.get(), &x, &y);
    cairo_identity_matrix(context_.get());
    cairo_set_source_surface(context_.get(), other.surface_.get(), x, y);
    cairo_paint(context_.get());
    cairo_restore(context_.get());
}

std::string Canvas::png() const
{
    std::string bytes;
    const auto append = [](void* target, const unsigned char* data, unsigned length) {
        static_cast<std::string*>(target)->append(reinterpret_cast<const char*>(data), length);
        return CAIRO_STATUS_SUCCESS;
    };
    require(cairo_surface_write_to_png_stream(surface_.get(), append, &bytes));
    return bytes;
}

void Canvas::save(const std::string& path) const
{
    require(cairo_surface_write_to_png(surface_.get(), path.c_str()));
}
