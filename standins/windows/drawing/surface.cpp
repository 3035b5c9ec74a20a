/*
 * Keeps the pixels of a surface together with the texts readable on it and the region that has
 * changed. Filling and copying clip to the surface, write the pixels and then report change and
 * cover, as code that draws by other means must do itself. Scrolling is a copy of a surface onto
 * itself, plus the answer of what to draw again.
 */
#include "standins/windows/drawing/surface.h"
#include <algorithm>

namespace {

constexpr std::size_t kMostChanges = 32;

POINT middleOf(const RECT& area)
{
    return { (area.left + area.right) / 2, (area.top + area.bottom) / 2 };
}

}

Surface::Surface(INT width, INT height, uint32_t ground)
    : m_width(std::max(width, 0))
    , m_height(std::max(height, 0))
    , m_pixels(static_cast<std::size_t>(m_width) * m_height, ground)
{
}

void Surface::resize(INT width, INT height, uint32_t ground)
{
    Surface resized(width, height, ground);
    resized.copy(Region(resized.bounds()), *this, {});
    // Everything counts as changed after a new size, also the corner that was kept.
    resized.m_changes = Region(resized.bounds());
    *this = std::move(resized);
}

void Surface::fill(const Region& area, uint32_t color)
{
    for (const RECT& wanted : area.rectangles()) {
        const RECT part = intersection(wanted, bounds());
        for (INT y = part.top; y < part.bottom; ++y)
            std::fill(row(y) + part.left, row(y) + part.right, color);
        noteChange(part);
        noteCover(part);
    }
}

void Surface::copy(const Region& area, const Surface& from, POINT offset)
{
    if (&from == this) {
        // What is overwritten must have been read before.
        const RECT read = moved(area.bounds(), -offset.x, -offset.y);
        // A second surface holds what is read. Its corner stands for the corner of the read area,
        // so the offset grows by that much.
        Surface before(read.right - read.left, read.bottom - read.top);
        before.copy(Region(before.bounds()), *this, { -read.left, -read.top });
        copy(area, before, { offset.x + read.left, offset.y + read.top });
        return;
    }
    for (const RECT& wanted : area.rectangles()) {
        const RECT part =
            intersection(intersection(wanted, bounds()), moved(from.bounds(), offset.x, offset.y));
        for (INT y = part.top; y < part.bottom; ++y)
            std::copy_n(
                from.row(y - offset.y) + part.left - offset.x, part.right - part.left, row(y) + part.left);
        noteChange(part);
        noteCover(part);
    }
    // This comes after the pixels, because noteCover() would remove the texts just added. A text
    // goes along if its middle lies in the area.
    for (const Text& text : from.m_texts) {
        const RECT place = moved(text.place, offset.x, offset.y);
        if (area.contains(middleOf(place)))
            noteText(text.text, place);
    }
}

void Surface::noteChange(const RECT& area)
{
    m_changes |= Region(area);
    if (m_changes.rectangles().size() > kMostChanges)
        m_changes = Region(m_changes.bounds());
}

void Surface::noteCover(const RECT& area)
{
    // A text counts as covered once its middle is; something over its edge leaves it readable.
    std::erase_if(m_texts, [&](const Text& text) { return contains(area, middleOf(text.place)); });
}

void Surface::noteText(std::u16string_view text, const RECT& place)
{
    if (!text.empty() && !isEmpty(place))
        m_texts.push_back({ std::u16string(text), place });
}

Region scrollPixels(const DrawingTarget& target, const Region& scrolled, const Region& clip, POINT step)
{
    if (!target.surface)
        return {};
    const POINT& origin = target.origin;
    const Region visible = moved(target.visible, -origin.x, -origin.y);
    const Region from = scrolled & clip;
    const Region to = moved(from, step.x, step.y) & clip;
    // Only pixels that were visible before the step can be copied. With 100 visible rows moved up
    // by 10, rows 0 to 90 are copied and 90 to 100 are left to draw.
    const Region copied = to & visible & moved(visible, step.x, step.y);
    target.surface->copy(moved(copied, origin.x, origin.y), *target.surface, step);
    // Both the place left behind and the place reached need a picture, except where the copy
    // supplied it.
    return ((from | to) - copied) & visible;
}
