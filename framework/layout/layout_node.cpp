/*
 * Turns the arguments of one view into the numbers that the solver works with. The constructor
 * copies the known flags and lengths into the view's own scope, adds the alignments that its
 * parent asks for, lets the generator add more, and only then reads the members back from the
 * scope. A parent therefore has to be complete before its children are made, for they read its
 * child alignments.
 */
#include "framework/layout/layout_node.h"

namespace Zalmo {

namespace {

constexpr const char* kFlags[] = { "alwaysL2R", "reverse" };
constexpr const char* kLengths[] = {
    "width",
    "height",
    "max_height",
    "inset",
    "top_inset",
    "outset",
    "top_outset",
    "left_outset",
    "bottom_outset",
    "right_outset",
    "horizontal",
    "vertical",
    "spacing",
    "placement",
    "child_horizontal",
    "child_vertical",
    "margin",
    "margin_width",
    "margin_height",
    "margin_top",
    "margin_left",
    "margin_right",
    "margin_bottom",
    "left_offset",
    "top_offset",
};

// A number that could not be worked out counts as none.
const LayoutValue* findNumber(const CExpressionScope& scope, const char* name)
{
    const LayoutValue* value = scope.find(name);
    return value && value->number != kKelUndefined ? value : nullptr;
}

int64_t numberOr(const CExpressionScope& scope, const char* name, int64_t defaultValue)
{
    const LayoutValue* value = findNumber(scope, name);
    return value ? value->number : defaultValue;
}

void inherit(CExpressionScope& scope, const char* name, int64_t alignment)
{
    // An alignment that the view has itself wins, even when it is 0, for it is in the scope by
    // then.
    if (alignment != KelAlign::NotGiven && !scope.find(name))
        scope.defineInt(name, static_cast<int32_t>(alignment));
}

}

CKelViewProxy::CKelViewProxy(std::string typeName, const CExpressionScope& arguments,
    const CKelViewProxy* parent, CGenerator& generator)
    : typeName(std::move(typeName))
{
    for (const char* name : kFlags)
        if (const LayoutValue* flag = arguments.find(name))
            scope.defineInt(name, flag->number != 0);
    for (const char* name : kLengths)
        if (const LayoutValue* length = findNumber(arguments, name))
            scope.defineInt(name, length->number);
    if (parent) {
        inherit(scope, "horizontal", parent->m_childHorizontal);
        inherit(scope, "vertical", parent->m_childVertical);
    }
    // Has to stand between the copying and the reading: what the generator defines in the scope
    // reaches the members only when they are read afterwards.
    generator.openNode(*this, arguments);
    readAttributes(arguments);
}

void CKelViewProxy::readAttributes(const CExpressionScope& arguments)
{
    const auto read = [this](const char* name, int64_t defaultValue = 0) {
        return numberOr(scope, name, defaultValue);
    };
    width = read("width");
    height = read("height");
    m_maxHeight = read("max_height");
    m_inset = read("inset");
    m_topInset = read("top_inset");
    const int64_t outset = read("outset");
    m_outsets = { read("left_outset", outset), read("top_outset", outset), read("right_outset", outset),
        read("bottom_outset", outset) };
    m_leftOffset = read("left_offset");
    m_topOffset = read("top_offset");
    // A description can say once how far views are apart everywhere.
    m_spacing = read("spacing", numberOr(arguments, "gSpace", 0));
    m_isReversed = read("reverse") != 0;
    // The name is not among the lengths copied above, so the generator has to define it. A label
    // width of 0 still makes a label.
    m_hasLabel = findNumber(scope, "label_width");
    m_labelWidth = read("label_width");

    m_horizontal = read("horizontal");
    m_vertical = read("vertical");
    m_placement = read("placement");
    const bool isOffscreen = m_placement == KelPlacement::Offscreen;
    m_childHorizontal = read("child_horizontal", isOffscreen ? KelAlign::Fill : KelAlign::NotGiven);
    m_childVertical = read("child_vertical");

    // The nearest name wins: with margin 10, margin_width 4 and margin_left 2 the left margin is
    // 2, the right one 4, and those above and below are 10.
    const int64_t margin = read("margin");
    const int64_t marginWidth = read("margin_width", margin), marginHeight = read("margin_height", margin);
    m_margins = { read("margin_left", marginWidth), read("margin_top", marginHeight),
        read("margin_right", marginWidth), read("margin_bottom", marginHeight) };
}

}
