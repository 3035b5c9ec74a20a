/*
 * Builds pens from a color, a theme number or script arguments, and shows them to scripts through
 * a table of four members, of which lineWidth alone can be written. The colour part is left to the
 * base class ColorSource; the constructors add the line width to the value they share with it.
 */
#include "toolkit/graphics/ui_pen.h"

#include "toolkit/script_values.h"

namespace Vantix {

namespace {

constexpr const char* kClassname = "VantixPen";

constexpr Plexa::ComponentRow<UIPen> kMembers[] = {
    { "color", 2, kSharedReadOnly, nullptr, Plexa::reading<&UIPen::getColorValue> },
    { "lineWidth", 1, kSharedReadWrite, nullptr, Plexa::reading<&UIPen::getLineWidth>,
        Plexa::setting<&UIPen::setLineWidth> },
    { "theme", 3, kSharedReadOnly, nullptr, Plexa::reading<&UIPen::getTheme> },
    { "type", 0, kSharedReadOnly, nullptr, Plexa::reading<&UIPen::getPenType> },
};
constinit const UIPen::Table kTable(kMembers);

}

UIPen::UIPen(const Color& color, double lineWidth)
    : ColorSource(kClassname, kTable, color)
{
    m_value.lineWidth = lineWidth;
}

UIPen::UIPen(int themeID, double lineWidth)
    : ColorSource(kClassname, kTable, themeID)
{
    m_value.lineWidth = lineWidth;
}

UIPen::UIPen(const BasicArray& arguments)
    : ColorSource(kClassname, kTable, "pen", arguments)
{
    // Uses the setter, so that a width given at creation is held to the same rule as one assigned
    // later: a number that is not negative.
    setLineWidth(getRequiredArgument(arguments, 2));
}

UIPen::UIPen(const UIPen& pen)
    : ColorSource(kClassname, kTable, pen)
{
}

void UIPen::setLineWidth(const Variant& value)
{
    m_value.lineWidth = getNumberArgument(value, Sign::NotNegative);
}

}
