#pragma once

#include "standins/export.h"
#include "standins/windows/types.h"

// Smooth drawing: GDI+ as plain functions. It needs no start-up. Coordinates go through the transform of the
// device context, and widths of pens are scaled with them.
//
// Each function answers a status. InvalidParameter is the answer to a handle that is none, or was deleted.

enum GpStatus : INT {
    Ok = 0,
    GenericError = 1,
    InvalidParameter = 2,
    OutOfMemory = 3,
    ObjectBusy = 4,
    Win32Error = 7,
};

using GpGraphics = struct GpGraphicsRecord;
using GpPath = struct GpPathRecord;
using GpBrush = struct GpBrushRecord;
using GpSolidFill = GpBrush;
using GpPen = struct GpPenRecord;
using ARGB = DWORD;
using GraphicsState = UINT;

struct GpPointF
{
    float X;
    float Y;
};

enum GpUnit : INT { UnitWorld = 0, UnitPixel = 2 };

enum SmoothingMode : INT {
    SmoothingModeDefault = 0,
    SmoothingModeHighSpeed = 1,
    SmoothingModeHighQuality = 2,
    SmoothingModeNone = 3,
    SmoothingModeAntiAlias = 4,
};

enum CompositingQuality : INT {
    CompositingQualityDefault = 0,
    CompositingQualityHighSpeed = 1,
    CompositingQualityHighQuality = 2,
    CompositingQualityGammaCorrected = 3,
    CompositingQualityAssumeLinear = 4,
};

enum GpFlushIntention : INT { FlushIntentionFlush = 0, FlushIntentionSync = 1 };
enum GpFillMode : INT { FillModeAlternate = 0, FillModeWinding = 1 };
enum GpLineCap : INT { LineCapFlat = 0, LineCapSquare = 1, LineCapRound = 2 };
enum GpDashCap : INT { DashCapFlat = 0, DashCapRound = 2 };
enum GpLineJoin : INT { LineJoinMiter = 0, LineJoinBevel = 1, LineJoinRound = 2 };
enum GpPenAlignment : INT { PenAlignmentCenter = 0, PenAlignmentInset = 1 };

// Graphics draw on the context until they are deleted.
STANDIN_API GpStatus GdipCreateFromHDC(HDC context, GpGraphics** graphics);
STANDIN_API GpStatus GdipDeleteGraphics(GpGraphics* graphics);
STANDIN_API GpStatus GdipSetPageUnit(GpGraphics* graphics, GpUnit unit);
STANDIN_API GpStatus GdipSetSmoothingMode(GpGraphics* graphics, SmoothingMode mode);
STANDIN_API GpStatus GdipSetCompositingQuality(GpGraphics* graphics, CompositingQuality quality);
STANDIN_API GpStatus GdipFlush(GpGraphics* graphics, GpFlushIntention intention);
STANDIN_API GpStatus GdipSaveGraphics(GpGraphics* graphics, GraphicsState* state);
// States saved after this one are gone too.
STANDIN_API GpStatus GdipRestoreGraphics(GpGraphics* graphics, GraphicsState state);
// Until the context is given back, the graphics answer ObjectBusy.
STANDIN_API GpStatus GdipGetDC(GpGraphics* graphics, HDC* context);
STANDIN_API GpStatus GdipReleaseDC(GpGraphics* graphics, HDC context);

// Paths. What is added is joined to the figure begun last.
STANDIN_API GpStatus GdipCreatePath(GpFillMode mode, GpPath** path);
STANDIN_API GpStatus GdipDeletePath(GpPath* path);
STANDIN_API GpStatus GdipStartPathFigure(GpPath* path);
STANDIN_API GpStatus GdipClosePathFigure(GpPath* path);
STANDIN_API GpStatus GdipAddPathLine(GpPath* path, float x1, float y1, float x2, float y2);
STANDIN_API GpStatus GdipAddPathBezier(
    GpPath* path, float x1, float y1, float x2, float y2, float x3, float y3, float x4, float y4);
STANDIN_API GpStatus GdipAddPathRectangle(GpPath* path, float x, float y, float width, float height);
STANDIN_API GpStatus GdipAddPathEllipse(GpPath* path, float x, float y, float width, float height);

// Brushes and pens. A pen is wide in the units of the graphics, whichever unit it is made with.
STANDIN_API GpStatus GdipCreateSolidFill(ARGB color, GpSolidFill** brush);
STANDIN_API GpStatus GdipDeleteBrush(GpBrush* brush);
STANDIN_API GpStatus GdipCreatePen1(ARGB color, float width, GpUnit unit, GpPen** pen);
STANDIN_API GpStatus GdipDeletePen(GpPen* pen);
STANDIN_API GpStatus GdipSetPenLineCap197819(GpPen* pen, GpLineCap start, GpLineCap end, GpDashCap dash);
STANDIN_API GpStatus GdipSetPenLineJoin(GpPen* pen, GpLineJoin join);

// Lines run through the middle of pixels, so that one of width 1 between whole coordinates is sharp. A filled
// shape lies where its outline would; only rectangles, and what is made of such lines, end at the edges of
// pixels.
STANDIN_API GpStatus GdipFillPath(GpGraphics* graphics, GpBrush* brush, GpPath* path);
STANDIN_API GpStatus GdipDrawPath(GpGraphics* graphics, GpPen* pen, GpPath* path);
STANDIN_API GpStatus GdipFillRectangle(
    GpGraphics* graphics, GpBrush* brush, float x, float y, float width, float height);
STANDIN_API GpStatus GdipFillRectangleI(
    GpGraphics* graphics, GpBrush* brush, INT x, INT y, INT width, INT height);
STANDIN_API GpStatus GdipFillEllipse(
    GpGraphics* graphics, GpBrush* brush, float x, float y, float width, float height);
STANDIN_API GpStatus GdipDrawEllipse(
    GpGraphics* graphics, GpPen* pen, float x, float y, float width, float height);
STANDIN_API GpStatus GdipFillPolygon(
    GpGraphics* graphics, GpBrush* brush, const GpPointF* points, INT count, GpFillMode mode);
