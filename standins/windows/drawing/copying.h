#pragma once

#include "standins/windows/bitmap.h"
#include "standins/windows/drawing/context_object.h"

// From one context to another, in pixels of each.
struct CopyWay
{
    ContextObject& target;
    RECT to;
    ContextObject& source;
    RECT from;
};

// SRCCOPY.
void copyPixels(const CopyWay& way);
void blendPixels(const CopyWay& way, const BLENDFUNCTION& blend);
