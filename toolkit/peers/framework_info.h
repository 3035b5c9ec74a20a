#pragma once

#include "toolkit/engine_types.h"
#include "toolkit/layout/units.h"

namespace Vantix {

class ElementBase;
class KeyState;

// What the toolkit has to know of the platform: the screen, and the usual measures of elements. Everything
// has a default; a back end overrides what it knows better. Measures are in device units.
class FrameworkInfo
{
public:
    struct Spacing
    {
        int row = 0;
        int other = 0;
    };

    virtual ~FrameworkInfo() = default;

    virtual String getFrameworkName() const { return {}; }

    virtual VxCore::Rect getMainScreenBounds() const { return {}; }
    virtual Size getScreenSize() const;
    virtual VxCore::Rect getWorkAreaBounds() const { return getMainScreenBounds(); }
    // In which windows are centered.
    virtual VxCore::Rect getCenterBounds() const { return getWorkAreaBounds(); }

    virtual Size getElementPreferredSize(ElementBase& element) const;
    // By class name. False for a class that it does not know.
    virtual bool getDefaultPreferredSize(const String& className, Size& size) const;
    virtual Size getListItemSize(ElementBase& element) const;
    virtual VxCore::Rect getDefaultMargins(ElementBase& element) const;
    virtual Spacing getDefaultSpacing(ElementBase& element) const;
    virtual Size getWindowTypeInset(ElementBase& element) const;
    virtual String getDefaultAlignment(ElementBase& element) const { return "center"; }
    virtual String getDefaultOrientation(ElementBase& element) const;

    virtual KeyState getKeyState() const;
    virtual int getDefaultTextDirection() const { return 0; }
    virtual int getDefaultLayoutDirection() const { return 0; }
};

}
