#pragma once

#include "framework/views/view.h"

namespace Zalmo {

// What a view has of its own looks, by its state.
struct CView::Style
{
    std::optional<CBrush> brushes[2];
    std::optional<CPen> pens[2];
};

}
