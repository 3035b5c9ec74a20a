/*
 * Raises the base minimum, width and height apart, to the button's preferred size with one more
 * unit of height.
 */
#include "toolkit_backend/widgets/system_button_widget.h"

#include <algorithm>

namespace Vantix {

Size ZalmoSystemButtonWidget::getMinimumSize() const
{
    const Size minimum = ZalmoWidget::getMinimumSize();
    const Zalmo::CPoint wanted = button().getPreferredSize();
    return { std::max(minimum.width, wanted.x), std::max(minimum.height, wanted.y + 1) };
}

}
