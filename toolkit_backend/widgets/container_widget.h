#pragma once

#include "toolkit_backend/widgets/zalmo_widget.h"

namespace Vantix {

// Tabbed panels and their pages.
class ZalmoContainerWidget : public ZalmoWidget
{
protected:
    explicit ZalmoContainerWidget(ElementBase& element)
        : ZalmoWidget(element, "Vantix/ObjIDs/Container")
    {
    }
};

}
