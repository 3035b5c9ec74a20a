/*
 * Builds a script window from its type specification and readies it for display. A window
 * constructed from a type joins the registered "Window" prototype as a child; initialize() then
 * runs the script's arguments through applyArguments() and invalidates the window if they fail.
 * Before the first display, prepareToShow() picks the default and cancel elements, lays out the
 * contents, pushes the properties to the widget and centers last, because centering needs the
 * final size. Values worked out here are marked as such, so that they can be told from the
 * script's own choices.
 */
#include "toolkit/elements/windows/window_element_base.h"

#include "toolkit/elements/windows/modal_windows.h"
#include "toolkit/layout/auto_layout_manager.h"
#include "toolkit/layout/geometry_values.h"
#include "toolkit/peers/window_interface.h"
#include "toolkit/properties/geometry_properties.h"
#include "toolkit/properties/window_global_properties.h"
#include "toolkit/script_values.h"
#include "toolkit/text_utilities.h"

namespace Vantix {

namespace {

ElementBase* findPrototype()
{
    return ElementRegistry::get().find("Window");
}

}

// Life.

WindowElementBase::WindowElementBase(const ElementClass& elementClass, WidgetCreator creator)
    : ElementBase(elementClass, creator)
{
    attach(own<WindowGlobalProperties>);
}

WindowElementBase::WindowElementBase(const ElementClass& elementClass, const String& type)
    : ElementBase(elementClass, type, nullptr)
{
    // With no prototype registered, the window is built all the same but gets no parent here.
    if (ElementBase* prototype = findPrototype())
        prototype->insertChild(*this, -1);
}

int WindowElementBase::initialize(const BasicArray& arguments, Error* error)
{
    const Ref<WindowElementBase> self(this);
    const int code = answerCode(error, [&] { applyArguments(arguments); });
    if (code)
        invalidate();
    return code;
}

void WindowElementBase::invalidate()
{
    // Asked before the base class is invalidated, so that the answer cannot depend on what that
    // step does to the registry.
    const bool isPrototype = findPrototype() == this;
    const Ref<WindowElementBase> self(this);
    ElementBase::invalidate();
    // No element can be made without it.
    if (isPrototype)
        ElementRegistry::get().clear();
}

void WindowElementBase::visitReferences(VxCore::ReferenceVisitor& visitor)
{
    ElementBase::visitReferences(visitor);
    // Between setPendingCenter() and centerIfPending() this can hold a script object, so the
    // visitor has to be told of it.
    visitor.visit(m_centerRelativeTo);
}

Ref<ElementBase> WindowElementBase::newInstance(ElementBase&, const String&, const BasicArray&)
{
    throw RuntimeError(VxCore::kInternalError);
}

void WindowElementBase::applyArguments(const BasicArray& arguments)
{
    const String specification = getRequiredArgument(arguments, 0).toString();
    String type;
    String resource;
    splitTypeSpecification(specification, type, resource);
    const ElementRegistry& registry = ElementRegistry::get();
    if (!registry.findType(type, {}))
        throw RuntimeError(
            VxCore::kBadArgument, ": Invalid Window type specification (" + specification + ")");
    storePropertyValue(kVnProperty_Type, type, From::Widget);
    ElementMessage message(kVnMsgCreateElement, this);
    if (auto* listener = registry.findListener(type, {}, getClassName()))
        listener->notify(nullptr, message);

    // A brace marks the text as a description, which goes straight to applyResourceText(). Text
    // without one is first tried as the name of a stored resource, and is read as a description
    // only if that fails. This class's own loadNamedResource() finds nothing, so there both kinds
    // end in applyResourceText().
    const bool isName = !resource.isEmpty() && resource.view().find(u'{') == std::u16string_view::npos;
    if (isName && loadNamedResource(resource) == VxCore::kDone)
        applyCreationProperties();
    else if (!resource.isEmpty())
        applyResourceText(resource);

    // Title, bounds and creation properties follow the resource, so an explicit argument is
    // written over what the resource gave.
    if (const Variant title = arguments[1]; !title.isUndefined())
        throwIfFailed(put(kVnProperty_Text, title, nullptr), title);
    if (const Variant bounds = arguments[2]; !bounds.isUndefined())
        putBounds(*this, bounds);
    putCreationPropertiesFromArgument(3, arguments);
}

UIWidgetWindowInterface* WindowElementBase::getWindowInterface() const
{
    const UIWidget* widget = getValidWidget();
    return widget ? static_cast<UIWidgetWindowInterface*>(widget->getInterface(UIWidget::kWindow)) : nullptr;
}

// Before the window is seen.

void WindowElementBase::prepareToShow()
{
    findDefaultAndCancelElements();
    layoutWindow();
    pushPropertiesToWidget(Push::All);
    centerIfPending();
}

void WindowElementBase::findDefaultAndCancelElements()
{
    const auto find = [this](uint32_t id, const char* name) {
        // Null is a choice of the script too, unless there was no such element the last time.
        if (hasPropertyValue(id) && !isWorkedOut(id))
            return;
        ElementBase* found = nullptr;
        // The first hit wins: a button named "ok" goes before one that only shows that text.
        // Outside a dialog nothing is searched and the result stays null.
        for (Match match : { Match::Name, Match::Text, Match::Member })
            if (isDialog() && !found)
                found = findElementByClassAndText("Button", name, match);
        // A miss is recorded as worked out, not as a choice, so the next call searches again and
        // finds a button added in the meantime.
        found ? writeProperty(id, found) : workOutProperty(id, nullptr);
    };
    find(kVnProperty_DefaultElement, kDefaultElementName);
    find(kVnProperty_CancelElement, kCancelElementName);
}

void WindowElementBase::layoutWindow()
{
    forgetLayout();
    // Asked before the widget is told a size: then it reports a location as well.
    if (!hasPropertyValue(kVnProperty_Location) && !hasPropertyValue(kVnProperty_FrameLocation))
        m_isCenterPending = true;
    layoutElement(*this);
    // Bounds that are already there stand. Otherwise the window takes the preferred size, which
    // the layout above has just renewed.
    if (hasPropertyValue(kVnProperty_Bounds))
        return;
    workOutProperty(kVnProperty_Size, newObject<Dimension>(readProperty(kVnProperty_PreferredSize)));
}

void WindowElementBase::centerIfPending()
{
    // The flag and the object are both taken out before the call, so a request is served once and
    // the object is not held afterwards.
    if (!std::exchange(m_isCenterPending, false))
        return;
    callMethod(kVnProperty_Center, { std::exchange(m_centerRelativeTo, {}) });
    markWorkedOut(kVnProperty_Location);
}

void WindowElementBase::setPendingCenter(const Variant& relativeTo)
{
    m_isCenterPending = true;
    m_centerRelativeTo = relativeTo;
}

// Elements with a part to play.

bool WindowElementBase::hasDefaultAndCancel()
{
    return isDialog() && getDefaultElement() && getCancelElement();
}

ElementBase* WindowElementBase::getDefaultElement()
{
    return elementOf(getPropertyValue(kVnProperty_DefaultElement));
}

ElementBase* WindowElementBase::getCancelElement()
{
    return elementOf(getPropertyValue(kVnProperty_CancelElement));
}

void WindowElementBase::elementRemoved(ElementBase& element)
{
    // Also true for a container of the known element: removing a group that holds the "ok" button
    // clears the default element too.
    const auto isGoing = [&element](const ElementBase* known) {
        return known && (known == &element || element.containsElement(*known));
    };
    if (isGoing(getActiveElement()))
        setActiveElement(nullptr);
    for (uint32_t id : { kVnProperty_DefaultElement, kVnProperty_CancelElement })
        if (isAlive() && isGoing(elementOf(getPropertyValue(id)))) {
            storeProperty(id, nullptr);
            // Without the mark, the null would count as the script's choice and
            // findDefaultAndCancelElements() would not look for a replacement.
            markWorkedOut(id);
        }
}

// The prototype is told.
void WindowElementBase::modalDepthChanged(int delta)
{
    // The prototype's children are the windows, so its child list is what has to be disabled. A
    // copy is handed over, which later changes to the children leave alone.
    if (delta > 0)
        ModalWindows::get().disableWindowsForModal(copyOfChildren());
    else
        ModalWindows::get().enableWindowsAfterModal();
}

}
