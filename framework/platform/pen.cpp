#include "framework/platform/pen.h"

#include "framework/platform/brush.h"
#include "framework/platform/paint_tools.h"
#include "standins/windows/device_context.h"

namespace Zalmo {

struct CPen::Body
{
    PaintStyle style;
    int32_t width;
    int32_t height;
    PaintTools tools = PaintTools::forPen(style, width);
};

CPen::CPen(PaintStyle style, int32_t width, int32_t height)
    : m_body(new Body { std::move(style), width, height < 0 ? width : height })
{
}

CPen::CPen(const CBrush& brush, int32_t width, int32_t height)
    : CPen(brush.style(), width, height)
{
}

const PaintStyle& CPen::style() const
{
    return m_body->style;
}

int32_t CPen::width() const
{
    return m_body->width;
}

int32_t CPen::height() const
{
    return m_body->height;
}

bool CPen::isThin() const
{
    return m_body->tools.isThin;
}

const PaintTools& CPen::tools() const
{
    return m_body->tools;
}

void CPen::setColors(CColor color, CColor backColor)
{
    PaintStyle changed = style();
    changed.color = color;
    changed.backColor = backColor;
    *this = CPen(std::move(changed), width(), height());
}

void CPen::selectInto(HDC context) const
{
    SelectObject(context, tools().isThin ? GetStockObject(NULL_BRUSH) : tools().brush.get());
    SelectObject(context, tools().pen.get());
    selectStyle(context, style(), style());
}

bool operator==(const CPen& left, const CPen& right)
{
    return left.m_body == right.m_body
        || (left.style() == right.style() && left.width() == right.width()
            && left.height() == right.height());
}

}
