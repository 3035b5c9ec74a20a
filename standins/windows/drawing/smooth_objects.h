/*
 * Holds the state of GDI+ graphics, paths, brushes and pens in objects with public fields. Each
 * class hands its own kKind to GdiObject, so the kind must stay different for each class to tell
 * them apart.
 */
#pragma once

#include "standins/windows/drawing/gdi_object.h"
#include "standins/windows/drawing/path.h"
#include "standins/windows/gdiplus.h"
#include <vector>

// What GDI+ works with.

class SmoothGraphics : public GdiObject
{
public:
    static constexpr GdiKind kKind = GdiKind::SmoothGraphics;

    explicit SmoothGraphics(HDC context)
        : GdiObject(kKind)
        , context(context)
    {
    }

    // Only stored: no destructor in this class releases it.
    HDC context;
    SmoothingMode smoothing = SmoothingModeDefault;
    std::vector<SmoothingMode> savedSmoothing;
    // The caller draws on the context by itself.
    bool isContextLent = false;
};

class SmoothPath : public GdiObject
{
public:
    static constexpr GdiKind kKind = GdiKind::SmoothPath;

    explicit SmoothPath(GpFillMode mode)
        : GdiObject(kKind)
        , mode(mode)
    {
    }

    GpFillMode mode;
    Path path;
};

class SmoothBrush : public GdiObject
{
public:
    static constexpr GdiKind kKind = GdiKind::SmoothBrush;

    explicit SmoothBrush(ARGB color)
        : GdiObject(kKind)
        , color(color)
    {
    }

    // The highest byte is the opacity: 0x80FF0000 is red that is half transparent.
    ARGB color;
};

class SmoothPen : public GdiObject
{
public:
    static constexpr GdiKind kKind = GdiKind::SmoothPen;

    SmoothPen(ARGB color, float width)
        : GdiObject(kKind)
        , color(color)
        , width(width)
    {
    }

    ARGB color;
    float width;
    // A new pen has flat ends and mitred corners until something else is set.
    GpLineCap cap = LineCapFlat;
    GpLineJoin join = LineJoinMiter;
};
