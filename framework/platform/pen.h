#pragma once

#include "framework/platform/paint_style.h"
#include <memory>

namespace Zalmo {

class CBrush;
struct PaintTools;

// How lines are drawn: with a rectangle of a width and a height in some style. A negative height is the same
// as the width. Copies share what the system needs, as those of brushes do.
class CPen
{
public:
    static constexpr int32_t kSameAsWidth = -1;

    explicit CPen(CColor color = kBlack, int32_t width = 1, int32_t height = kSameAsWidth,
        TransferMode mode = TransferMode::Copy)
        : CPen(PaintStyle { .color = color, .mode = mode }, width, height)
    {
    }
    explicit CPen(const CSystemBitmap& bitmap, int32_t width = 1, int32_t height = kSameAsWidth,
        TransferMode mode = TransferMode::Copy)
        : CPen(PaintStyle { .bitmap = bitmap, .mode = mode }, width, height)
    {
    }
    explicit CPen(Pattern pattern, CColor color = kBlack, CColor backColor = kWhite, int32_t width = 1,
        int32_t height = kSameAsWidth, TransferMode mode = TransferMode::Copy)
        : CPen(PaintStyle { .color = color, .backColor = backColor, .pattern = pattern, .mode = mode }, width,
            height)
    {
    }
    // In the style of another pen or of a brush.
    CPen(const CPen& pen, int32_t width, int32_t height = kSameAsWidth)
        : CPen(pen.style(), width, height)
    {
    }
    CPen(const CBrush& brush, int32_t width, int32_t height = kSameAsWidth);
    CPen(PaintStyle style, int32_t width, int32_t height = kSameAsWidth);

    const PaintStyle& style() const;
    CColor color() const { return style().color; }
    int32_t width() const;
    int32_t height() const;
    // Plain, and narrower than 2: drawn as the system draws lines. Other pens cover an area.
    bool isThin() const;

    // These change one thing; assign a new pen to start afresh.
    void setColor(CColor color) { set(&PaintStyle::color, color); }
    void setBackColor(CColor backColor) { set(&PaintStyle::backColor, backColor); }
    void setColors(CColor color, CColor backColor);
    void setTransferMode(TransferMode mode) { set(&PaintStyle::mode, mode); }
    void setPattern(Pattern pattern) { set(&PaintStyle::pattern, pattern); }
    void setPatternBitmap(const CSystemBitmap& bitmap) { set(&PaintStyle::bitmap, bitmap); }
    void setSize(int32_t width, int32_t height = kSameAsWidth) { *this = CPen(style(), width, height); }

    void selectInto(HDC context) const;

    friend bool operator==(const CPen& left, const CPen& right);

private:
    friend CBrush;
    struct Body;

    const PaintTools& tools() const;
    template <class Value> void set(Value PaintStyle::*field, const Value& value)
    {
        PaintStyle changed = style();
        changed.*field = value;
        *this = CPen(std::move(changed), width(), height());
    }

    std::shared_ptr<const Body> m_body;
};

}
