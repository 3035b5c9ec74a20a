#pragma once

#include "framework/drawing/box_region.h"
#include "standins/windows/types.h"

namespace Zalmo {

// An area of pixels in logical units: what a port may draw on, what has to be drawn again, where a control is
// hit. Regions of the system are in pixels of the device; those handed out belong to the caller.
class CRegion
{
public:
    using Rounding = double (*)(double);

    CRegion() = default;
    explicit CRegion(const CRect& rect)
        : m_area(rect)
    {
    }
    CRegion(int32_t left, int32_t top, int32_t right, int32_t bottom)
        : CRegion(CRect(left, top, right, bottom))
    {
    }
    explicit CRegion(CBRVRegion area)
        : m_area(std::move(area))
    {
    }

    const CBRVRegion& area() const { return m_area; }

    void setEmpty() { *this = {}; }
    void setRect(const CRect& rect) { *this = CRegion(rect); }
    void setRect(int32_t left, int32_t top, int32_t right, int32_t bottom)
    {
        setRect({ left, top, right, bottom });
    }
    void setRectMinusRect(const CRect& rect, const CRect& hole);
    // Cells in columns and rows.
    void setGrid(CPoint origin, CPoint counts, CPoint cellSize, CPoint gap);

    // The result may be one of the two; true when something is left.
    static bool intersect(const CRegion& a, const CRegion& b, CRegion& result);
    static bool unite(const CRegion& a, const CRegion& b, CRegion& result);
    static bool subtract(const CRegion& a, const CRegion& b, CRegion& result);
    static bool exclusiveOr(const CRegion& a, const CRegion& b, CRegion& result);

    void offset(int32_t dx, int32_t dy) { m_area.offset(dx, dy); }
    void inset(int32_t dx, int32_t dy) { m_area.shrink(dx, dy); }
    enum class Frame { Inside, Outside };
    // The outline, one pixel wide.
    void makeFrame(Frame frame);
    // Moves that part of the bounds, from 0 to 1, onto the point.
    void alignTo(CPoint point, double fx, double fy, Rounding rounding);
    // As one rectangle lies in another coordinate system.
    void map(const CRect& from, const CRect& to, Rounding rounding);
    // Stretches the region until its bounds are the rectangle.
    void fitToRect(const CRect& rect);

    bool isEmpty() const { return m_area.isEmpty(); }
    bool isRectangular() const { return m_area.boxes().size() <= 1; }
    bool isComplex() const { return !isRectangular(); }
    bool equals(const CRegion& other) const { return *this == other; }
    friend bool operator==(const CRegion& left, const CRegion& right) { return left.m_area == right.m_area; }
    bool containsPoint(CPoint point) const { return m_area.contains(point); }
    bool intersectsRect(const CRect& rect) const
    {
        return m_area.overlapWith(rect) != CBRVRegion::Overlap::None;
    }
    CRect getBounds() const { return m_area.bounds(); }

    HRGN toHRGN(double scale = 1) const;
    HRGN toDeviceHRGN(HWND window = nullptr) const;
    enum class Unreadable { Keep, Empty };
    // False when the system's region cannot be read.
    bool setFromHRGN(HRGN region, double scale, Unreadable unreadable);
    // These answer the kind of the system's region, 0 for none.
    INT setFromUpdateRegion(HWND window, bool erase);
    INT readWindowRegion(HWND window);
    // Without a clip region this one stays.
    INT setFromClipRegion(HDC context);

    static void mapRect(CRect& rect, const CRect& from, const CRect& to, Rounding rounding);

private:
    CBRVRegion m_area;
};

CRegion intersection(const CRegion& a, const CRegion& b);

// That part of the rectangle, from 0 to 1.
CPoint pointInRect(const CRect& rect, double fx, double fy, CRegion::Rounding rounding);

}
