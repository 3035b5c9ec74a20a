#pragma once

#include "framework/core/alive_guard.h"
#include "toolkit/elements/element_base.h"
#include "toolkit/peers/ui_event.h"
#include "toolkit/peers/widget_values.h"

namespace Vantix {

class KeyState;
class UIImage;
class UIWidgetButtonInterface;
class UIWidgetDocumentInterface;
class UIWidgetGState;
class UIWidgetGraphicsInterface;
class UIWidgetListInterface;
class UIWidgetListItemInterface;
class UIWidgetMoviraPlayerInterface;
class UIWidgetSelectionInterface;
class UIWidgetTabInterface;
class UIWidgetWindowInterface;

// The native side of one element. All that an element shows goes through it, and all that the user does comes
// back through its operations that begin with uiElement. A back end derives a class for each kind of control
// and overrides what that kind can do; what it leaves out is error -36.
//
// A widget may stand in for another one, its boss, which then forwards to it. The boss owns it.
//
// A report to the element may end in a handler that closes the window. A back end that goes on after it holds
// an AliveGuard on itself.
class UIWidget : public Zalmo::Guarded
{
public:
    enum UIWidgetInterfaceID {
        kGraphics,
        kWindow,
        kList,
        kListItem,
        kButton,
        kMoviraPlayer,
        kTab,
        kSelection,
        kDocument,
    };

    // Which of the cached bounds are known.
    static constexpr int kBoundsOrigin = 1;
    static constexpr int kBoundsSize = 2;

    UIWidget(const UIWidget&) = delete;
    UIWidget& operator=(const UIWidget&) = delete;
    virtual ~UIWidget();

    // Delegation.
    virtual void becomeDelegate(UIWidget& boss);
    virtual void handleDelegateHasDetached() { }
    bool isDelegate() const { return m_boss; }
    UIWidget* getDelegate() const { return m_delegate; }
    UIWidget* getMyBossWidget() const { return m_boss; }
    virtual void attachEventHandlerToBoss();
    virtual void detachEventHandlerFromBoss();

    // Once invalid, the control is off the screen and the element takes the widget for gone.
    virtual bool isValid() const { return m_delegate ? m_delegate->isValid() : m_isValid; }
    // A dialog that closes is not valid any more, but has its control until the loop has ended.
    virtual bool hasControl() const { return m_delegate ? m_delegate->hasControl() : isValid(); }
    virtual void invalidate();
    virtual ElementBase& getElement() const { return m_delegate ? m_delegate->getElement() : m_element; }
    virtual UIWidgetGState& getGState() const;
    virtual bool isVantixCreated() const { return !m_delegate || m_delegate->isVantixCreated(); }
    virtual void* getFrameworkControl() const
    {
        return m_delegate ? m_delegate->getFrameworkControl() : nullptr;
    }

    // Abilities that not every widget has; null without one.
    virtual void* getInterface(UIWidgetInterfaceID id) const
    {
        return m_delegate ? m_delegate->getInterface(id) : nullptr;
    }
    // The same for those who need it: error -33 without one.
    UIWidgetGraphicsInterface& getGraphicsInterface() const;
    UIWidgetWindowInterface& getWindowInterface() const;
    UIWidgetListInterface& getListInterface() const;
    UIWidgetListItemInterface& getListItemInterface() const;
    UIWidgetButtonInterface& getButtonInterface() const;
    UIWidgetMoviraPlayerInterface& getMoviraPlayerInterface() const;
    UIWidgetTabInterface& getTabInterface() const;
    UIWidgetSelectionInterface& getSelectionInterface() const;
    UIWidgetDocumentInterface& getDocumentInterface() const;

    // Geometry. Location and size are kept until both are known, and go out as one setBounds.
    virtual Size getMaximumSize() const;
    virtual Size getMinimumSize() const { return m_delegate ? m_delegate->getMinimumSize() : Size(); }
    virtual Size getPreferredSize() const { return backEnd().getPreferredSize(); }
    virtual Size getFrameSize(Size content)
    {
        return m_delegate ? m_delegate->getFrameSize(content) : content;
    }
    virtual VxCore::Rect getOutset() const { return backEnd().getOutset(); }
    virtual VxCore::Rect getWindowBounds() const { return backEnd().getWindowBounds(); }
    virtual VxCore::Rect getBounds() const { return backEnd().getBounds(); }
    virtual void setBounds(const VxCore::Rect& bounds) { backEnd().setBounds(bounds); }
    virtual Place getLocation() const;
    virtual void setLocation(Place location);
    virtual Size getSize() const;
    virtual void setSize(Size size);
    // For a back end that has placed the control itself. They answer whether anything is new.
    virtual bool updateCachedLocation(Place location);
    virtual bool updateCachedSize(Size size);

    // State.
    virtual bool getActive() const { return backEnd().getActive(); }
    virtual void setActive(bool isActive) { backEnd().setActive(isActive); }
    virtual bool getEnabled() const { return backEnd().getEnabled(); }
    virtual void setEnabled(bool isEnabled) { backEnd().setEnabled(isEnabled); }
    virtual bool getVisible() const { return backEnd().getVisible(); }
    virtual void setVisible(bool isVisible) { backEnd().setVisible(isVisible); }
    // A dialog comes back from it when it has been closed.
    virtual void show(bool isVisible) { backEnd().show(isVisible); }
    virtual bool getLayoutDirection() const { return m_isLayoutLTR; }
    virtual void setLayoutDirection(bool isLTR) { m_isLayoutLTR = isLTR; }
    virtual bool getTextDirection() const { return m_isTextLTR; }
    virtual void setTextDirection(bool isLTR) { m_isTextLTR = isLTR; }
    bool isLayoutDirectionLTR() const { return m_isLayoutLTR; }
    bool isTextDirectionLTR() const { return m_isTextLTR; }

    // Contents.
    virtual String getHelpTip() { return backEnd().getHelpTip(); }
    virtual void setHelpTip(const String& text) { backEnd().setHelpTip(text); }
    virtual const UIImage* getImage() const { return backEnd().getImage(); }
    virtual void setImage(const UIImage& image) { backEnd().setImage(image); }
    virtual ScrollDeltas getScrollDeltas() const { return backEnd().getScrollDeltas(); }
    virtual void setScrollDeltas(ScrollDeltas deltas) { backEnd().setScrollDeltas(deltas); }
    virtual bool getState() const { return backEnd().getState(); }
    virtual void setState(bool isOn) { backEnd().setState(isOn); }
    virtual String getText() { return backEnd().getText(); }
    virtual void setText(const String& text) { backEnd().setText(text); }
    virtual String getTextJustify() { return backEnd().getTextJustify(); }
    virtual void setTextJustify(const String& justify) { backEnd().setTextJustify(justify); }
    virtual TextRange getTextSelection() const { return backEnd().getTextSelection(); }
    virtual void setTextSelection(TextRange range) { backEnd().setTextSelection(range); }
    virtual String getTitle() { return backEnd().getTitle(); }
    virtual void setTitle(const String& title) { backEnd().setTitle(title); }
    virtual void setTitleLayout(LiveObject& layout);
    virtual ValueAndLimits getValueAndLimits() const { return backEnd().getValueAndLimits(); }
    virtual void setValueAndLimits(const ValueAndLimits& value) { backEnd().setValueAndLimits(value); }

    // As if the user had caused the event.
    virtual void doNotifyWithDetails(const String& event, const BasicArray& details)
    {
        backEnd().doNotifyWithDetails(event, details);
    }
    virtual void doNotify(const String& event);

    // Focus.
    virtual bool canFocus() const;
    // Whether a script can make it active: when it can have the keyboard, or may have it once its window can.
    virtual bool canBecomeActive() const { return !m_delegate || m_delegate->canBecomeActive(); }
    virtual bool passFocusToParent(ElementBase::Direction direction, bool mayLeave);

    // Reports to the element.
    virtual std::vector<ElementBase*> uiElementGetChildren() const;
    virtual ElementBase* uiElementGetParent() const;
    virtual ElementBase* uiElementGetWindow(ElementBase::Ancestors ancestors) const;
    // The empty name stands for the default event.
    virtual int uiElementNotifyEvent(const String& event);
    virtual int uiElementNotifyEvent(
        const String& event, const BasicArray& arguments, Variant& result, Error* error);
    // The stored value is old; the widget is asked when it is next read.
    virtual void uiElementInvalidateProperty(uint32_t id);
    // Both answer whether the stored value changed.
    virtual bool uiElementUpdateProperty(uint32_t id, const Variant& value);
    virtual bool uiElementUpdatePropertyFromWidget(uint32_t id);
    virtual bool uiElementAdvanceKeyboardFocus(
        UIWidget* from, ElementBase::Direction direction, bool mayLeave);
    // While the element runs a handler for it.
    bool isReporting() const { return m_reports > 0 || (m_delegate && m_delegate->isReporting()); }

    // For a back end that hands on the events of its window system. They are not called where the controls
    // take the events. They answer whether the event was handled.
    virtual bool dispatchUIEvent(const UIEvent& event, int& result);
    virtual bool handleUIEvent(const UIEvent& event, int& result)
    {
        return backEnd().handleUIEvent(event, result);
    }
    virtual bool defaultHandleUIEvent(const UIEvent& event, int& result)
    {
        return backEnd().defaultHandleUIEvent(event, result);
    }
    virtual KeyState getEventKeyState(const UIEvent& event);
    // They go up through the widgets of the containers until one handles them.
    virtual bool handleKeyDownEvent(const UIEvent& event, const KeyState& key);
    virtual bool handleKeyUpEvent(const UIEvent& event, const KeyState& key);
    virtual bool handleInputCharEvent(const UIEvent& event, const KeyState& key);

protected:
    explicit UIWidget(ElementBase& element);

    bool haveCompleteBounds() const { return m_knownBounds == (kBoundsOrigin | kBoundsSize); }
    void replaceCompleteBounds(const VxCore::Rect& bounds) const;

private:
    // The delegate; error -36 without one.
    UIWidget& backEnd() const;
    VxCore::Rect readBounds() const;
    UIWidget* getParentWidget() const;
    template <class Interface> Interface& requireInterface(UIWidgetInterfaceID id) const;
    template <class Report> int report(Report report);

    ElementBase& m_element;
    UIWidget* m_boss = nullptr;
    UIWidget* m_delegate = nullptr;
    bool m_isValid = true;
    mutable VxCore::Rect m_bounds;
    mutable int m_knownBounds = 0;
    bool m_isLayoutLTR = true;
    bool m_isTextLTR = true;
    int m_reports = 0;
};

}
