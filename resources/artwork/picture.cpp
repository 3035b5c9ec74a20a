/*
 * Draws a picture by choosing the palette for the look and placing its shape over the whole
 * canvas, turned as the row says. The shape knows nothing of the look; it sees the palette alone,
 * so fixed colours stay the same in each look.
 */
#include "resources/artwork/picture.h"

#include "resources/artwork/shapes.h"

namespace {

const Palette& paletteOf(Look look)
{
    static constexpr Palette kNormal = { 0xFF4B4B4B, 0xFFF0F0F0, 0xFF6E6E6E };
    static constexpr Palette kRollover = { kAccent, 0xFFFFFFFF, kAccent };
    // Seen through, so that it recedes into a light and into a dark ground.
    static constexpr Palette kInactive = { 0xB08C8C8C, 0x408C8C8C, 0xB08C8C8C };
    static constexpr Palette kPressed = { kAccent, 0xFFDCE9FA, kAccent };
    static constexpr Palette kDark = { 0xFFD6D6D6, 0xFF535353, kLine };

    switch (look) {
    case Look::Rollover:
        return kRollover;
    case Look::Inactive:
        return kInactive;
    case Look::Pressed:
        return kPressed;
    case Look::Dark:
        return kDark;
    case Look::Normal:
        // Leaves the switch for the normal palette, which also serves a value that has no case.
        break;
    }
    return kNormal;
}

}

Canvas Picture::draw(Look look, int scale) const
{
    Canvas canvas(width, height, scale, paletteOf(look));
    if (isCursor)
        canvas.placeRimmed(shape, 0, 0, width, height, turn);
    else
        canvas.place(shape, 0, 0, width, height, turn);
    return canvas;
}
