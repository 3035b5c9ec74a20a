/*
 * Lets the widget of a window answer for itself or leave the work to another object. The virtual
 * methods pass their arguments on to backEnd() unchanged and return its answer, so a derived class
 * overrides just those it handles differently. No state is kept here: the delegate and the element
 * belong to the base template, and initWindowInterfaceDelegation() hands the delegate to it.
 */
#pragma once

#include "toolkit/peers/delegating_interface.h"

namespace Vantix {

class WindowElementBase;

// What the widgets of windows can do.
class UIWidgetWindowInterface
    : public DelegatingInterface<UIWidgetWindowInterface, WindowElementBase, UIWidget::kWindow>
{
public:
    using DelegatingInterface::DelegatingInterface;

    // The delegate comes in as a plain widget, while getDelegateWindowInterface() gives it back as
    // a window interface; the base template does the step between the two.
    void initWindowInterfaceDelegation(const UIWidget& delegate) { initDelegation(delegate); }
    UIWidgetWindowInterface* getDelegateWindowInterface() const { return delegate(); }
    WindowElementBase& getWindowElement() const { return element(); }

    // Pressed for the escape and the enter key; null for none.
    virtual UIWidget* getCancelWidget() const { return backEnd().getCancelWidget(); }
    virtual void setCancelWidget(const UIWidget* widget) { backEnd().setCancelWidget(widget); }
    virtual UIWidget* getDefaultWidget() const { return backEnd().getDefaultWidget(); }
    virtual void setDefaultWidget(const UIWidget* widget) { backEnd().setDefaultWidget(widget); }

    // With the frame around the window.
    virtual VxCore::Rect getFrameBounds() const { return backEnd().getFrameBounds(); }
    virtual void setFrameBounds(const VxCore::Rect& bounds) { backEnd().setFrameBounds(bounds); }
    virtual Place getFrameLocation() const { return backEnd().getFrameLocation(); }
    virtual void setFrameLocation(Place location) { backEnd().setFrameLocation(location); }

    virtual bool getMaximized() const { return backEnd().getMaximized(); }
    virtual void setMaximized(bool isMaximized) { backEnd().setMaximized(isMaximized); }
    virtual bool getMinimized() const { return backEnd().getMinimized(); }
    virtual void setMinimized(bool isMinimized) { backEnd().setMinimized(isMinimized); }
    virtual double getOpacity() const { return backEnd().getOpacity(); }
    virtual void setOpacity(double opacity) { backEnd().setOpacity(opacity); }

    virtual void close() { backEnd().close(); }
    // Comes back when the window's own loop has ended.
    virtual int runModal() { return backEnd().runModal(); }
    virtual void exitModal(int result) { backEnd().exitModal(result); }
    // Paints at once.
    virtual void update() { backEnd().update(); }

    // An override has to be const too. Without it, the method would be a new one beside this, and
    // calls through the interface would still go to the back end.
    virtual void setKeyboardFocusVisible(bool isVisible) const
    {
        backEnd().setKeyboardFocusVisible(isVisible);
    }
    virtual bool isKeyboardFocusVisible() const { return backEnd().isKeyboardFocusVisible(); }
    virtual void setKeyboardShortcutsVisible(bool isVisible) const
    {
        backEnd().setKeyboardShortcutsVisible(isVisible);
    }
    virtual bool areShortcutKeysVisible() const { return backEnd().areShortcutKeysVisible(); }
};

}
