#pragma once

#include "framework/views/view.h"

namespace Zalmo {

class CBuildContext;

// Which part of a popup comes to which part of the view that opens it: 0 is the left or top, 1 the right or
// bottom. It hangs below the view unless told otherwise.
struct PopupPosition
{
    CDoublePoint onView { 0, 1 };
    CDoublePoint inPopup {};

    static PopupPosition read(const CBuildContext& context);
    CView::Anchor anchorIn(const CRect& view) const;
};

}
