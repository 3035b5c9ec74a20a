/*
 * Keeps a style and the GDI tools made from it in one body that copies of a brush share. A change
 * builds a new body, and selecting a brush picks the tools that fit the context's scale.
 */
#include "framework/platform/brush.h"

#include "framework/platform/paint_tools.h"
#include "framework/platform/pen.h"
#include "framework/platform/win_sdk_wrapper.h"
#include "standins/windows/device_context.h"
#include <map>

namespace Zalmo {

struct CBrush::Body
{
    // The system scales areas, but not the patterns in them.
    const PaintTools& toolsFor(HDC context) const
    {
        const double scale = tools.hasPattern ? ZalmoSDKWrapper::instance().getDCScale(context) : 1;
        if (scale == 1)
            return tools;
        const auto [place, isNew] = scaledTools.try_emplace(scale);
        if (isNew)
            place->second = PaintTools::forBrush(style, scale);
        // Entries of a std::map stay in place, so this reference survives the adding of other
        // scales.
        return place->second;
    }

    // Must stay declared before the tools, whose initializer reads it.
    PaintStyle style;
    PaintTools tools = PaintTools::forBrush(style);
    mutable std::map<double, PaintTools> scaledTools;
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
    // Works on a copy, so brushes that share the old body keep their colours.
    PaintStyle changed = style();
    changed.color = color;
    changed.backColor = backColor;
    *this = CBrush(std::move(changed));
}

void CBrush::selectInto(HDC context) const
{
    const PaintTools& tools = m_body->toolsFor(context);
    SelectObject(context, tools.brush.get());
    SelectObject(context, tools.pen.get());
    selectStyle(context, style(), style());
}

void CBrush::selectWithPenInto(HDC context, const CPen& pen) const
{
    SelectObject(context, m_body->toolsFor(context).brush.get());
    SelectObject(context, pen.tools().pen.get());
    // The pen's style goes along only when it alone has a pattern; if both have one, the brush's
    // wins.
    const bool hasOnlyPenPattern = pen.tools().hasPattern && !m_body->tools.hasPattern;
    selectStyle(context, style(), hasOnlyPenPattern ? pen.style() : style());
}

bool operator==(const CBrush& left, const CBrush& right)
{
    return left.m_body == right.m_body || left.style() == right.style();
}

}
