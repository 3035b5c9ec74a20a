#pragma once

#include "resources/artwork/canvas.h"

// Shapes that are parts of icons. They fill what they are given, in the ink of the palette.
void drawTriangle(Canvas& canvas);
void drawChevron(Canvas& canvas);
void drawPlus(Canvas& canvas);
void drawMinus(Canvas& canvas);
void drawCross(Canvas& canvas);
void drawBan(Canvas& canvas);
// The face of a button.
void drawTile(Canvas& canvas);

// A button with a shape in its middle.
template <Canvas::Shape Glyph, int Width, int Height = Width> void drawButton(Canvas& canvas)
{
    drawTile(canvas);
    canvas.place(Glyph, (canvas.width - Width) / 2, (canvas.height - Height) / 2, Width, Height);
}

inline constexpr Color kAccent = 0xFF2680EB;
inline constexpr Color kWhite = 0xFFFFFFFF;
// Seen on a light and on a dark ground.
inline constexpr Color kLine = 0xFF8C8C8C;
