#include "framework/platform/brush.h"

#include "framework/platform/paint_tools.h"
#include "framework/platform/pen.h"
#include "standins/windows/device_context.h"

namespace Zalmo {

struct CBrush::Body
{
    PaintStyle style;
    PaintTools tools = PaintTools::forBrush(style);
};

CBrush::CBrush(PaintStyle style)
    : m_body(new Body { std::move(style) })
{
}

const PaintStyle& CBrush::style() const
{
    return m_body->style;
}

void CBrush::setColors(CColor color, CColor backColor)
{
    PaintStyle changed = style();
    changed.color = color;
    changed.backColor = backColor;
    *this = CBrush(std::move(changed));
}

void CBrush::selectInto(HDC context) const
{
    SelectObject(context, m_body->tools.brush.get());
    SelectObject(context, m_body->tools.pen.get());
    selectStyle(context, style(), style());
}

void CBrush::selectWithPenInto(HDC context, const CPen& pen) const
{
    SelectObject(context, m_body->tools.brush.get());
    SelectObject(context, pen.tools().pen.get());
    const bool hasOnlyPenPattern = pen.tools().hasPattern && !m_body->tools.hasPattern;
    selectStyle(context, style(), hasOnlyPenPattern ? pen.style() : style());
}

bool operator==(const CBrush& left, const CBrush& right)
{
    return left.m_body == right.m_body || left.style() == right.style();
}

}
