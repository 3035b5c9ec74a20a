#pragma once

#include "toolkit/elements/element_base.h"

namespace Vantix {

class UIWidgetWindowInterface;

// What every window has: it is made from a type specification, finds its default and cancel elements, takes
// its size from its contents and stands in the middle unless it was given a place. Windows are the children
// of their prototype, which does not hold them.
class WindowElementBase : public ElementBase
{
public:
    static constexpr const char* kDefaultElementName = "ok";
    static constexpr const char* kCancelElementName = "cancel";

    int initialize(const BasicArray& arguments, Error* error) override;
    void invalidate() override;
    void visitReferences(VxCore::ReferenceVisitor& visitor) override;
    Ref<ElementBase> newInstance(ElementBase&, const String&, const BasicArray&) override;

    // Waits for the user while it is shown.
    bool isDialog() const { return getElementType().view().ends_with(u"dialog"); }
    // Null without a valid widget.
    UIWidgetWindowInterface* getWindowInterface() const;

    // Before the window is seen for the first time.
    virtual void prepareToShow();
    // Buttons with these names, or else with these texts, unless the script has chosen its own.
    void findDefaultAndCancelElements();
    virtual void layoutWindow();
    void centerIfPending();
    // Once the window has a size.
    void setPendingCenter(const Variant& relativeTo);

    // Only dialogs have them both.
    bool hasDefaultAndCancel();
    ElementBase* getDefaultElement();
    ElementBase* getCancelElement();
    // The control that had the focus last. It gets it back when the window is activated.
    ElementBase* getActiveElement() const override { return m_activeElement.get(); }
    void setActiveElement(ElementBase* element) override { m_activeElement = element; }
    void elementRemoved(ElementBase& element) override;

    // What a dialog's "show" gives.
    int getCloseValue() const { return m_closeValue; }
    void setCloseValue(int value) { m_closeValue = value; }

    // For a back end that keeps descriptions of windows under names. Answers a code.
    virtual int loadNamedResource(const String& name) { return VxCore::kBadArgument; }

    void modalDepthChanged(int delta) override;

protected:
    WindowElementBase(const ElementClass& elementClass, WidgetCreator creator);
    WindowElementBase(const ElementClass& elementClass, const String& type);

    // Takes the arguments of "new": the text that describes it, the title, the bounds and the creation
    // properties.
    void applyArguments(const BasicArray& arguments) override;

private:
    Zalmo::AliveGuard<ElementBase> m_activeElement;
    bool m_isCenterPending = false;
    Variant m_centerRelativeTo;
    int m_closeValue = 0;
};

}
