#pragma once

#include "framework/core/messages/messenger.h"

namespace Zalmo {

class CStr;
class CTip;
class CView;
struct CRect;

// What a tool tip needs of a view, which has operations of these names.
class TippedView : public virtual CMessenger
{
public:
    virtual CView& getView() = 0;
    // Where the pointer calls the tip up, for one that has no rectangle of its own.
    virtual void getTipRect(const CTip& tip, CRect& rect) const = 0;
    virtual void localToWindowRect(CRect& rect) const = 0;
    // For tips without a text of their own: what to show at the pointer, and as help in the window.
    virtual void getTipText(const CTip&, CStr& text) { }
    virtual void getHelpText(const CTip&, CStr& text) { }
};

}
