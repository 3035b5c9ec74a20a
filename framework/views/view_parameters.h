#pragma once

#include "framework/core/layout_constants.h"
#include "framework/core/values/object_id.h"
#include "framework/core/values/point.h"
#include "framework/core/values/rect.h"
#include <optional>

namespace Zalmo {

// What every view is made with. Controls that always have some options or bindings add them:
//
//     CSheet::CSheet(CView& parent, const ViewParameters& parameters)
//         : CScrollPane(parent, parameters.with(kView_InvalidOnActivate).without(kView_DrawParts))
struct ViewParameters
{
    // In the parent.
    CRect frame;
    // As the layout constants name them.
    uint32_t options = kView_NoOptions;
    uint32_t binding = kBind_Fixed;
    CObjID id;
    // Of what is scrolled; else as large as the frame.
    std::optional<CPoint> contentSize = {};

    ViewParameters with(uint32_t moreOptions, uint32_t moreBinding = 0) const
    {
        return { frame, options | moreOptions, binding | moreBinding, id, contentSize };
    }
    ViewParameters without(uint32_t lessOptions, uint32_t lessBinding = 0) const
    {
        return { frame, options & ~lessOptions, binding & ~lessBinding, id, contentSize };
    }
};

// Whether something is drawn before the call returns, or with the window's next painting.
enum class Paint : bool { Later, Now };
enum class Search : bool { OneLevel, AllLevels };
// Which rectangles scroll into view: those that cannot be seen at all, or those that are cut off, too.
enum class Reveal : bool { WhenHidden, Wholly };
enum class TabDirection : bool { Backward, Forward };
// Views may have brushes and pens of their own for each.
enum class ForState : bool { Disabled, Enabled };
// Whether the other views of the document are told of a scroll (scrollPositionChanged).
enum class Notify : bool { No, Yes };
// Whose origin and clip a scroll goes by.
enum class PortState : bool { OfView, OfPort };

// Wheels may turn both.
enum WheelAxis : uint32_t { kWheel_Horizontal = 1, kWheel_Vertical = 2 };

}
