#include "resources/artwork/canvas.h"
#include <numbers>
#include <stdexcept>
#include <utility>

namespace {

constexpr double kEighth = std::numbers::pi / 4;
constexpr Color kBlack = 0xFF000000;
constexpr Color kWhite = 0xFFFFFFFF;

void setColor(cairo_t* context, Color color)
{
    const auto part = [color](int shift) { return (color >> shift & 0xFF) / 255.0; };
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
    , m_surface(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width * scale, height * scale))
    , m_context(cairo_create(m_surface.get()))
{
    cairo_scale(m_context.get(), scale, scale);
    cairo_set_line_cap(m_context.get(), CAIRO_LINE_CAP_ROUND);
    cairo_set_line_join(m_context.get(), CAIRO_LINE_JOIN_ROUND);
}

void Canvas::useGrid(double units)
{
    const double unit = width / units;
    cairo_scale(m_context.get(), unit, unit);
    width = units;
    height /= unit;
}

Canvas& Canvas::line(const std::vector<Point>& points)
{
    cairo_new_sub_path(m_context.get());
    for (const Point& point : points)
        cairo_line_to(m_context.get(), point.x, point.y);
    return *this;
}

Canvas& Canvas::polygon(const std::vector<Point>& points)
{
    line(points);
    cairo_close_path(m_context.get());
    return *this;
}

Canvas& Canvas::box(double x, double y, double width, double height, double corner)
{
    const double right = x + width - corner;
    const double bottom = y + height - corner;
    arc({ right, y + corner }, corner, -2, 0);
    cairo_arc(m_context.get(), right, bottom, corner, 0, 2 * kEighth);
    cairo_arc(m_context.get(), x + corner, bottom, corner, 2 * kEighth, 4 * kEighth);
    cairo_arc(m_context.get(), x + corner, y + corner, corner, 4 * kEighth, 6 * kEighth);
    cairo_close_path(m_context.get());
    return *this;
}

Canvas& Canvas::circle(Point centre, double radius)
{
    return arc(centre, radius, 0, 8);
}

Canvas& Canvas::arc(Point centre, double radius, double from, double to)
{
    cairo_new_sub_path(m_context.get());
    cairo_arc(m_context.get(), centre.x, centre.y, radius, from * kEighth, to * kEighth);
    return *this;
}

void Canvas::stroke(Color color, double thickness)
{
    setColor(m_context.get(), color);
    cairo_set_line_width(m_context.get(), thickness + 2 * m_rim);
    cairo_stroke(m_context.get());
}

void Canvas::fill(Color color)
{
    setColor(m_context.get(), color);
    cairo_fill_preserve(m_context.get());
    if (m_rim > 0)
        stroke(color, 0);
    cairo_new_path(m_context.get());
}

void Canvas::fill(Color color, Color edge)
{
    setColor(m_context.get(), color);
    cairo_fill_preserve(m_context.get());
    stroke(edge);
}

void Canvas::place(Shape shape, double x, double y, double width, double height, int turn)
{
    const double outerWidth = this->width;
    const double outerHeight = this->height;
    const bool liesOnItsSide = turn % 4 == 2;
    this->width = liesOnItsSide ? height : width;
    this->height = liesOnItsSide ? width : height;

    cairo_save(m_context.get());
    cairo_translate(m_context.get(), x + width / 2, y + height / 2);
    cairo_rotate(m_context.get(), turn * kEighth);
    cairo_translate(m_context.get(), -this->width / 2, -this->height / 2);
    shape(*this);
    cairo_restore(m_context.get());

    this->width = outerWidth;
    this->height = outerHeight;
}

void Canvas::placeRimmed(Shape shape, double x, double y, double width, double height, int turn)
{
    const Palette outer = std::exchange(palette, { kWhite, kWhite, kWhite });
    m_rim = 1;
    place(shape, x, y, width, height, turn);
    palette = { kBlack, kWhite, kBlack };
    m_rim = 0;
    place(shape, x, y, width, height, turn);
    palette = outer;
}

void Canvas::paste(const Canvas& other, double x, double y)
{
    cairo_save(m_context.get());
    cairo_user_to_device(m_context.get(), &x, &y);
    cairo_identity_matrix(m_context.get());
    cairo_set_source_surface(m_context.get(), other.m_surface.get(), x, y);
    cairo_paint(m_context.get());
    cairo_restore(m_context.get());
}

std::string Canvas::png() const
{
    std::string bytes;
    const auto append = [](void* target, const unsigned char* data, unsigned length) {
        static_cast<std::string*>(target)->append(reinterpret_cast<const char*>(data), length);
        return CAIRO_STATUS_SUCCESS;
    };
    require(cairo_surface_write_to_png_stream(m_surface.get(), append, &bytes));
    return bytes;
}

void Canvas::save(const std::string& path) const
{
    require(cairo_surface_write_to_png(m_surface.get(), path.c_str()));
}
