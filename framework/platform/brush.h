#pragma once

#include "framework/platform/paint_style.h"
#include <memory>

namespace Zalmo {

class CPen;

// How areas are filled. A brush is passed by value: copies share what the system needs to draw with it, which
// is made once for each style. Main thread only.
class CBrush
{
public:
    explicit CBrush(CColor color = kBlack, TransferMode mode = TransferMode::Copy)
        : CBrush(PaintStyle { .color = color, .mode = mode })
    {
    }
    explicit CBrush(TransferMode mode)
        : CBrush(kBlack, mode)
    {
    }
    explicit CBrush(const CSystemBitmap& bitmap, TransferMode mode = TransferMode::Copy)
        : CBrush(PaintStyle { .bitmap = bitmap, .mode = mode })
    {
    }
    explicit CBrush(Pattern pattern, CColor color = kBlack, CColor backColor = kWhite,
        TransferMode mode = TransferMode::Copy)
        : CBrush(PaintStyle { .color = color, .backColor = backColor, .pattern = pattern, .mode = mode })
    {
    }
    explicit CBrush(PaintStyle style);

    const PaintStyle& style() const;
    CColor color() const { return style().color; }
    CSystemBitmap getBitmap() const { return style().bitmap; }

    // These change one thing; assign a new brush to start afresh.
    void setColor(CColor color) { set(&PaintStyle::color, color); }
    void setBackColor(CColor backColor) { set(&PaintStyle::backColor, backColor); }
    void setColors(CColor color, CColor backColor);
    void setTransferMode(TransferMode mode) { set(&PaintStyle::mode, mode); }
    // A bitmap stays, and hides the pattern.
    void setPattern(Pattern pattern) { set(&PaintStyle::pattern, pattern); }
    void setPatternBitmap(const CSystemBitmap& bitmap) { set(&PaintStyle::bitmap, bitmap); }

    // With a line of one pixel in the same style, or with the pen.
    void selectInto(HDC context) const;
    void selectWithPenInto(HDC context, const CPen& pen) const;

    friend bool operator==(const CBrush& left, const CBrush& right);

private:
    struct Body;

    template <class Value> void set(Value PaintStyle::*field, const Value& value)
    {
        PaintStyle changed = style();
        changed.*field = value;
        *this = CBrush(std::move(changed));
    }

    std::shared_ptr<const Body> m_body;
};

}
