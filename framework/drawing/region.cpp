/*
 * Keeps an area as a set of boxes in m_area and does the arithmetic on it: union, difference,
 * grids, frames, moving and scaling. The area is in logical units and Windows regions are in
 * pixels, so toHRGN and setFromHRGN convert by a scale, which the caller gives or the window or
 * context supplies. Reading from a window or context fetches a Windows region first and then goes
 * through setFromHRGN. After scaling or reading, unionOf joins the boxes into one area.
 */
#include "framework/drawing/region.h"

#include "framework/core/values/numbers.h"
#include "framework/core/values/rect_math.h"
#include "framework/platform/win_sdk_wrapper.h"
#include "standins/windows/device_context.h"
#include "standins/windows/painting.h"
#include "standins/windows/region_handles.h"
#include <cstring>
#include <memory>
#include <type_traits>

namespace Zalmo {

namespace {

// Lets unique_ptr hold an HRGN, so that it is deleted on each way out of a function.
struct RegionDeleter
{
    using pointer = HRGN;
    void operator()(HRGN region) const { DeleteObject(region); }
};
using OwnRegion = std::unique_ptr<std::remove_pointer_t<HRGN>, RegionDeleter>;

// The Windows calls below fill a region that exists already. This one can be null, which the
// callers test.
OwnRegion emptyRegion()
{
    return OwnRegion(CreateRectRgn(0, 0, 0, 0));
}

// By halves: box after box each step would go through all that is there already.
CBRVRegion unionOf(std::span<const CRect> boxes)
{
    if (boxes.size() < 2)
        return boxes.empty() ? CBRVRegion() : CBRVRegion(boxes.front());
    const std::size_t half = boxes.size() / 2;
    return unionRegion(unionOf(boxes.first(half)), unionOf(boxes.subspan(half)));
}

}

void CRegion::setRectMinusRect(const CRect& rect, const CRect& hole)
{
    m_area = subtractRegion(CBRVRegion(rect), CBRVRegion(hole));
}

void CRegion::setGrid(CPoint origin, CPoint counts, CPoint cellSize, CPoint gap)
{
    // Cells of 10 by 10 with a gap of 2 step by 12: counts of 3 and 2 give columns at 0, 12 and 24
    // and rows at 0 and 12 from the origin.
    const CPoint step = movedPoint(cellSize, gap.x, gap.y);
    CBRVRegion row;
    for (int32_t i = 0; i < counts.x; ++i) {
        row = unionRegion(row, CBRVRegion(rectAt(origin, cellSize)));
        origin = movedPoint(origin, step.x, 0);
    }
    m_area = {};
    // The row is built once and then only moved down. A count of 0 either way gives an empty area.
    for (int32_t j = 0; j < counts.y; ++j) {
        m_area = unionRegion(m_area, row);
        row.offset(0, step.y);
    }
}

bool CRegion::intersect(const CRegion& a, const CRegion& b, CRegion& result)
{
    // The result may be a or b itself, as it is assigned only when the new area is complete. This
    // holds for the next three functions, too.
    result.m_area = intersectRegion(a.m_area, b.m_area);
    return !result.isEmpty();
}

bool CRegion::unite(const CRegion& a, const CRegion& b, CRegion& result)
{
    result.m_area = unionRegion(a.m_area, b.m_area);
    return !result.isEmpty();
}

bool CRegion::subtract(const CRegion& a, const CRegion& b, CRegion& result)
{
    result.m_area = subtractRegion(a.m_area, b.m_area);
    return !result.isEmpty();
}

bool CRegion::exclusiveOr(const CRegion& a, const CRegion& b, CRegion& result)
{
    result.m_area = xorRegion(a.m_area, b.m_area);
    return !result.isEmpty();
}

// A square of 4 by 4 gives the 12 pixels of its own rim with Frame::Inside, and otherwise the 16
// around it that touch its sides, without the corners.
void CRegion::makeFrame(Frame frame)
{
    // The pixels whose four neighbours all belong to the region, or those that have one which does.
    CBRVRegion neighbours = m_area;
    for (const CPoint step : { CPoint(-1, 0), CPoint(0, -1), CPoint(1, 0), CPoint(0, 1) }) {
        CBRVRegion moved = m_area;
        moved.offset(step.x, step.y);
        neighbours =
            frame == Frame::Inside ? intersectRegion(neighbours, moved) : unionRegion(neighbours, moved);
    }
    // Each shift above starts from m_area, so it must not change before this line.
    m_area = frame == Frame::Inside ? subtractRegion(m_area, neighbours) : subtractRegion(neighbours, m_area);
}

void CRegion::alignTo(CPoint point, double fx, double fy, Rounding rounding)
{
    // The fractions choose a spot in the bounds: from 10 to 30, 0.5 is 20, and a point at 100 then
    // moves the region by 80.
    const CPoint anchor = pointInRect(getBounds(), fx, fy, rounding);
    // Two 32-bit values can lie further apart than 32 bits can hold, so the difference is taken in
    // 64 and then limited.
    offset(saturateToInt32(int64_t { point.x } - anchor.x), saturateToInt32(int64_t { point.y } - anchor.y));
}

// The rect must not be the same object as from or to, whose edges are still read after it has
// begun to change. Each edge is mapped on its own, so boxes that share an edge share it
// afterwards.
void CRegion::mapRect(CRect& rect, const CRect& from, const CRect& to, Rounding rounding)
{
    auto map = [&](int32_t value, int32_t from1, int32_t from2, int32_t to1, int32_t to2) {
        const double extent = static_cast<double>(from2) - from1;
        // When from has no extent, everything lands on the first edge of to. Otherwise 5 in 0 to
        // 10 becomes 5 * 3 + 100 = 115 in 100 to 130.
        const double scale = extent == 0 ? 0 : (static_cast<double>(to2) - to1) / extent;
        return truncateToInt32(rounding((static_cast<double>(value) - from1) * scale + to1));
    };
    rect.left = map(rect.left, from.left, from.right, to.left, to.right);
    rect.right = map(rect.right, from.left, from.right, to.left, to.right);
    rect.top = map(rect.top, from.top, from.bottom, to.top, to.bottom);
    rect.bottom = map(rect.bottom, from.top, from.bottom, to.top, to.bottom);
}

void CRegion::map(const CRect& from, const CRect& to, Rounding rounding)
{
    CRect bounds = getBounds();
    // The caller's rounding counts only for the outer bounds; fitToRect rounds the boxes inside to
    // the nearest.
    mapRect(bounds, from, to, rounding);
    fitToRect(bounds);
}

void CRegion::fitToRect(const CRect& rect)
{
    const CRect bounds = getBounds();
    std::vector<CRect> boxes(m_area.boxes().begin(), m_area.boxes().end());
    for (CRect& box : boxes)
        mapRect(box, bounds, rect, roundToNearest);
    // Rounded edges can fall together, so the area is built again from the boxes.
    m_area = unionOf(boxes);
}

// The caller owns the result and has to see to its deletion.
HRGN CRegion::toHRGN(double scale) const
{
    const DeviceScale toPixels(scale);
    auto make = [&](const CRect& box) {
        return CreateRectRgn(toPixels.toDevice(box.left), toPixels.toDevice(box.top),
            toPixels.toDevice(box.right), toPixels.toDevice(box.bottom));
    };
    if (isRectangular())
        return make(getBounds());
    // By halves, too.
    const auto makeAll = [&](const auto& self, std::span<const CRect> boxes) -> HRGN {
        // There must be at least one box, as an empty span would be halved without end.
        if (boxes.size() == 1)
            return make(boxes.front());
        const std::size_t half = boxes.size() / 2;
        OwnRegion result(self(self, boxes.first(half)));
        // CombineRgn copies the second half into the first, so the second can go at the end of
        // this statement. The first is then released to the caller.
        CombineRgn(result.get(), result.get(), OwnRegion(self(self, boxes.subspan(half))).get(), RGN_OR);
        return result.release();
    };
    return makeAll(makeAll, m_area.boxes());
}

HRGN CRegion::toDeviceHRGN(HWND window) const
{
    return toHRGN(ZalmoSDKWrapper::instance().getWindowScale(window));
}

bool CRegion::setFromHRGN(HRGN region, double scale, Unreadable unreadable)
{
    const DWORD size = GetRegionData(region, 0, nullptr);
    // Units of max_align_t give an address that suits RGNDATA, and the 1 makes up for what the
    // division drops.
    const auto bytes = std::make_unique<std::max_align_t[]>(size / sizeof(std::max_align_t) + 1);
    auto* data = reinterpret_cast<RGNDATA*>(bytes.get());
    // A size of 0 means that the region cannot be read. The answer is false either way, but the
    // old area stays unless the caller asked for Unreadable::Empty.
    if (size == 0 || GetRegionData(region, size, data) != size) {
        if (unreadable == Unreadable::Empty)
            setEmpty();
        return false;
    }

    std::vector<CRect> boxes;
    boxes.reserve(data->rdh.nCount);
    const bool isFine = scale > 1.01;
    for (DWORD i = 0; i < data->rdh.nCount; ++i) {
        RECT pixels;
        std::memcpy(&pixels, data->Buffer + i * sizeof pixels, sizeof pixels);
        if (isFine) {
            // Half a logical unit counts as a whole one.
            const auto roundUp = [](INT edge) { return saturateToInt32(int64_t { edge } + (edge & 1)); };
            // Edges move outwards to even pixels: 3 to 5 becomes 2 to 6, which is 1 to 3 at scale
            // 2. The mask goes down for negative edges as well, from -3 to -4.
            pixels = { pixels.left & ~1, pixels.top & ~1, roundUp(pixels.right), roundUp(pixels.bottom) };
        }
        const RECT box = DeviceScale(scale).toLogical(pixels);
        boxes.push_back({ box.left, box.top, box.right, box.bottom });
    }
    m_area = unionOf(boxes);
    return true;
}

INT CRegion::setFromUpdateRegion(HWND window, bool erase)
{
    const OwnRegion region = emptyRegion();
    const INT kind = region ? GetUpdateRgn(window, region.get(), erase) : RGN_ERROR;
    // After an error the old area stays. When only the conversion fails, the area is empty, while
    // kind still tells what Windows answered.
    if (kind != RGN_ERROR)
        setFromHRGN(region.get(), ZalmoSDKWrapper::instance().getWindowScale(window), Unreadable::Empty);
    return kind;
}

INT CRegion::readWindowRegion(HWND window)
{
    const OwnRegion region = emptyRegion();
    const INT kind = region ? GetWindowRgn(window, region.get()) : RGN_ERROR;
    // A window without a region of its own also answers RGN_ERROR, and the area stays as it was.
    if (kind != RGN_ERROR)
        setFromHRGN(region.get(), ZalmoSDKWrapper::instance().getWindowScale(window), Unreadable::Empty);
    return kind;
}

INT CRegion::setFromClipRegion(HDC context)
{
    const OwnRegion region = emptyRegion();
    const INT answer = region ? GetClipRgn(context, region.get()) : -1;
    if (answer < 0)
        return RGN_ERROR;
    // The context has no clip region. The area keeps its old value, so the caller has to go by the
    // answer.
    if (answer == 0)
        return NULLREGION;
    setFromHRGN(region.get(), ZalmoSDKWrapper::instance().getDCScale(context), Unreadable::Keep);
    // Says only that there is a clip region, which can have any shape.
    return SIMPLEREGION;
}

CRegion intersection(const CRegion& a, const CRegion& b)
{
    CRegion common;
    CRegion::intersect(a, b, common);
    return common;
}

CPoint pointInRect(const CRect& rect, double fx, double fy, CRegion::Rounding rounding)
{
    // The width is taken in double, where right - left cannot overflow. The finished sum is
    // rounded, not the offset: 0.5 of 10 to 21 is 15.5, and the rounding decides between 15 and
    // 16.
    return { truncateToInt32(rounding(rect.left + (static_cast<double>(rect.right) - rect.left) * fx)),
        truncateToInt32(rounding(rect.top + (static_cast<double>(rect.bottom) - rect.top) * fy)) };
}

}
