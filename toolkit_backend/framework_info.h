#pragma once

#include "toolkit/peers/framework_info.h"

namespace Vantix {

// What the framework knows of the screen, and how large elements are in its fonts before they have widgets.
class ZalmoFrameworkInfo : public FrameworkInfo
{
public:
    String getFrameworkName() const override { return "Zalmo"; }
    VxCore::Rect getMainScreenBounds() const override;
    Size getElementPreferredSize(ElementBase& element) const override;
    Size getListItemSize(ElementBase& element) const override;
    VxCore::Rect getDefaultMargins(ElementBase& element) const override;
    KeyState getKeyState() const override;
};

}
