#include "framework/views/popup_position.h"

#include "framework/core/values/numbers.h"
#include "framework/views/builders/attribute_readers.h"

namespace Zalmo {

PopupPosition PopupPosition::read(const CBuildContext& context)
{
    return { { readPopupPosX(context, 0), readPopupPosY(context, 1) },
        { readMenuPosX(context, 0), readMenuPosY(context, 0) } };
}

CView::Anchor PopupPosition::anchorIn(const CRect& view) const
{
    return { { truncateToInt32(view.left + widthOf(view) * onView.x),
                 truncateToInt32(view.top + heightOf(view) * onView.y) },
        inPopup.x, inPopup.y };
}

}
