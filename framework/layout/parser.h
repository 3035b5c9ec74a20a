#pragma once

#include "framework/layout/layout_node.h"
#include <stdexcept>

namespace Zalmo {

// Descriptions of layouts are texts such as
//
//     CDialog (window_title: 'Size', margin: 12, spacing: 8)
//     {
//         field = 60;
//         CEditString (view_id: 'size/width', width: field);
//         CButton (button_label: 'OK', horizontal: align_right);
//     }
//
// Names stand for whole numbers and texts. A text is evaluated while it is read.

// Says what was expected, and in which line reading stopped.
class CKelError : public std::logic_error
{
public:
    using logic_error::logic_error;
};

// The one view that the text describes, with everything in it. The generator hears of each view at once.
std::unique_ptr<CKelViewProxy> parseDefinition(
    std::string_view text, CExpressionScope& scope, CGenerator& generator);

// A number without comparisons, such as "2 * (margin + 4)". An empty text is 0.
int32_t evaluateExpression(std::string_view text, const CExpressionScope& scope);
// Definitions, "step" and "align_centers". An empty text does nothing.
void evaluateStatements(std::string_view text, CExpressionScope& scope);
// A text in quotes, that of a name, or the name itself when nothing is called so.
CStr evaluateTextArgument(std::string_view text, const CExpressionScope& scope);
// Anything but zero is true. What follows the condition is not looked at.
bool evaluateCondition(std::string_view text, const CExpressionScope& scope);
// Whether the text is a condition, and nothing else.
bool checkCondition(std::string_view text, const CExpressionScope& scope);

}
