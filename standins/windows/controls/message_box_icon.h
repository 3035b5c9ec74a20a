#pragma once

#include "standins/windows/types.h"

// Draws the icon of a message box's style; nothing for a box without one.
void drawMessageBoxIcon(HDC context, UINT style, const RECT& place);
