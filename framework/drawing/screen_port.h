#pragma once

#include "framework/drawing/system_port.h"

namespace Zalmo {

// A port that has its place on the screen.
class CScreenPort : public CSystemPort
{
public:
    CPoint getScreenOrigin() override = 0;
    virtual CRect getScreenBounds();
    CPoint screenOrigin() { return getScreenOrigin(); }
    // From a point that one draws at to the screen.
    CPoint getScreenOffset();

    // Points, rectangles and regions in every number form.
    template <class Shape> Shape drawingToScreen(Shape shape) { return moved(shape, getScreenOffset(), 1); }
    template <class Shape> Shape screenToDrawing(Shape shape) { return moved(shape, getScreenOffset(), -1); }
    template <class Shape> Shape clientToScreen(Shape shape) { return moved(shape, getScreenOrigin(), 1); }
    template <class Shape> Shape screenToClient(Shape shape) { return moved(shape, getScreenOrigin(), -1); }

private:
    template <class Shape> static Shape moved(Shape shape, CPoint offset, int32_t sign)
    {
        const int32_t dx = sign * offset.x;
        const int32_t dy = sign * offset.y;
        if constexpr (requires { shape.offset(dx, dy); }) {
            shape.offset(dx, dy);
            return shape;
        } else if constexpr (requires { shape.left; }) {
            return { shape.left + dx, shape.top + dy, shape.right + dx, shape.bottom + dy };
        } else {
            return { shape.x + dx, shape.y + dy };
        }
    }
};

// Draws in a window's client area, through the context that the window keeps.
class CWindowPort : public CScreenPort
{
public:
    virtual HWND getHWND() = 0;
    CRect getBounds() override;
    CRect getDrawingBounds() override;
    CPoint getScreenOrigin() override;
    // What can be seen of a window that is no rectangle.
    virtual CRegion getWindowRegion();
};

// Draws right on the screen, over all windows; for what is dragged.
class CDesktopPort : public CScreenPort
{
public:
    // The whole desktop, or a part of it.
    CDesktopPort();
    explicit CDesktopPort(const CRect& screenRect);
    ~CDesktopPort() override;

    HDC getDC() override { return m_context; }
    CRect getBounds() override;
    CRect getDrawingBounds() override;
    CPoint getScreenOrigin() override;
    // At first it is at the corner of the port. With the port's place as the origin, drawing coordinates are
    // those of the screen.
    CPoint getOrigin() override;
    void setOrigin(CPoint origin) override;
    CRegion getClip() override;
    void setClip(const CRegion& clip) override;

private:
    HDC m_context;
    CRect m_screenRect;
};

// Draws on a context that the caller owns, for the time of one painting.
class CWrapperPort : public CSystemPort
{
public:
    explicit CWrapperPort(HDC context)
        : m_context(context)
    {
    }

    HDC getDC() override { return m_context; }
    CRect getBounds() override;
    CRect getDrawingBounds() override;

private:
    HDC m_context;
};

}
