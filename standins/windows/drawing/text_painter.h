#pragma once

#include "standins/windows/drawing/context_object.h"
#include "standins/windows/drawing/text_layout.h"

// Writes a line that begins at a place on the base line, in the font and colours of the context, and leaves
// out what lies outside the limits. Places are logical units.
void writeLine(
    ContextObject& context, const TextLayout::Line& line, POINT place, const RECT* limits = nullptr);
