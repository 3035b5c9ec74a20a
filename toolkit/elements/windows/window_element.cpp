/*
 * Takes a script's window from its arguments through layout and showing to its close.
 * applyArguments makes the widget, prepareToShow lays the window out and makes a new widget if the
 * old one is gone, and show() then waits in a modal loop for a dialog or returns at once for other
 * windows. Handlers may hide or close the window on the way, so the methods hold a reference to it
 * and ask for the widget again after them. A dialog loses its widget when its loop ends, while
 * hiding another window keeps it.
 */
#include "toolkit/elements/windows/window_element.h"

#include "framework/core/errors/all_steps.h"
#include "toolkit/elements/handler_failures.h"
#include "toolkit/elements/windows/modal_windows.h"
#include "toolkit/layout/auto_layout_manager.h"
#include "toolkit/layout/geometry_values.h"
#include "toolkit/peers/factory.h"
#include "toolkit/peers/window_interface.h"
#include "toolkit/properties/childname_properties.h"
#include "toolkit/properties/component_properties.h"
#include "toolkit/properties/container_properties.h"
#include "toolkit/properties/control_properties.h"
#include "toolkit/properties/display_properties.h"
#include "toolkit/properties/geometry_properties.h"
#include "toolkit/properties/text_properties.h"
#include "toolkit/properties/window_geometry_properties.h"
#include "toolkit/properties/window_properties.h"

namespace Vantix {

constinit const ElementClass WindowElement::kClass {
    .name = "Window",
    .types = { { "window", "" }, { "dialog", "" }, { "palette", "" } },
    .interfaceID = 'M  "',
    .attributes = kIsWindow | kIsContainer | kHasGraphics | kHasBackgroundColors | kCyclesFocus,
    .defaultEvent = "onShow",
    .components = { own<ChildnameProperties>, shared<ComponentProperties>, shared<ContainerProperties>,
        shared<WindowProperties>, shared<ControlProperties>, shared<TextProperties>,
        shared<GeometryProperties>, shared<WindowGeometryProperties>, shared<WindowDisplayProperties> },
    .help = { .text =
                  "A window of the script: `new Window(\"dialog\", title, bounds, properties)`, or "
                  "`\"palette\"`, which leaves the editor to the user, or `\"window\"`. "
                  "`Window.find(\"palette\", title)` gives one that is there, and `Window.find(name)` the "
                  "one with that `name` among its creation properties. The `show()` of a dialog waits until "
                  "it is closed, and answers 1 after OK, 2 after Cancel, or what `close` was given. An error "
                  "in a handler is shown to the user, and the dialog goes on: a `try` around `show()` does "
                  "not get it. With `return false` in `onClose` the window stays open. One that is taller "
                  "than the "
                  "screen does not scroll, and hides what is at its end, such as OK.",
        .creationProperties = "closeButton:boolean,closeOnKey:string,independent:boolean,"
                              "maximizeButton:boolean,minimizeButton:boolean,resizeable:boolean",
        .handlers = "onClose,onMove,onMoving,onResize,onResizing,onActivate,onDeactivate" },
};

// Life.

WindowElement::WindowElement()
    : WindowElement(String())
{
}

WindowElement::WindowElement(const String& type)
    : WindowElementBase(kClass, type)
{
}

WindowElement::WindowElement(WidgetCreator creator)
    : WindowElementBase(kClass, creator)
{
}

int WindowElement::clone(LiveObject*& copy)
{
    // Both kinds of exception become codes here. copy is assigned only after the constructor has
    // succeeded, so on failure it keeps what it held.
    try {
        copy = new WindowElement;
        return VxCore::kDone;
    } catch (const std::bad_alloc&) {
        return VxCore::kOutOfMemory;
    } catch (const Error&) {
        return VxCore::kNotPossibleHere;
    }
}

namespace {

// The element itself counts as well: a window with one group of two buttons gives 1 + (1 + 1 + 1)
// = 4.
std::size_t countElements(const ElementBase& element)
{
    std::size_t count = 1;
    for (const ElementBase* child : element.getChildren())
        count += countElements(*child);
    return count;
}

}

std::size_t WindowElement::getHeldMemory() const
{
    // With its widget and its view.
    constexpr std::size_t kElementSize = 8000;
    // Hidden ones have no pixels, but the system goes through all windows whenever one opens or closes. So
    // the collector has to come before there are thousands.
    constexpr std::size_t kWindowSize = 100000;
    // An empty window counts as 100000 + 1 * 8000 = 108000, one with three elements in it as
    // 132000. The number of windows thus weighs far more than what is in them.
    return kWindowSize + countElements(*this) * kElementSize;
}

bool WindowElement::isInUse() const
{
    // Without a widget the answer is false, whatever the stored "visible" says.
    const UIWidget* widget = getValidWidget();
    return widget && widget->getVisible();
}

void WindowElement::applyArguments(const BasicArray& arguments)
{
    // This comes before there is a widget, so that a window made during another one's loop is
    // disabled from the start. The two directions are written ahead of the base's work, so that a
    // value set there replaces these defaults.
    ModalWindows::get().addNew(*this);
    writeProperty('ldir', frameworkInfo().getDefaultLayoutDirection());
    writeProperty('tdir', frameworkInfo().getDefaultTextDirection());
    WindowElementBase::applyArguments(arguments);
    makeWidgets();
}

void WindowElement::makeWidgets()
{
    // What is left of the last time belongs to a window that is gone.
    releaseWidgets();
    Error error;
    if (createWidgets(&error) == VxCore::kDone)
        return;
    // A failure may come after some of the widgets were made. They go before the throw, so that no
    // half-built window stays behind.
    releaseWidgets();
    RuntimeError failure(error);
    failure.pushWithArgument(VxCore::kFailed, "Unable to create Window");
    throw failure;
}

void WindowElement::destroyWidget()
{
    // The next prepareToShow then takes the long way, with new widgets and a full layout.
    m_isPrepared = false;
    releaseWidgets();
}

Variant WindowElement::getInheritedValue(uint32_t id, const Variant& defaultValue)
{
    // Only an undefined answer is replaced, and only for the two directions. Other ids pass
    // through as the base gives them.
    const Variant value = WindowElementBase::getInheritedValue(id, defaultValue);
    if (value.isUndefined() && id == 'ldir')
        return frameworkInfo().getDefaultLayoutDirection();
    if (value.isUndefined() && id == 'tdir')
        return frameworkInfo().getDefaultTextDirection();
    return value;
}

void WindowElement::applyCreationProperties()
{
    // WhenTrue needs a value that converts to true, so resizeable:false leaves its bit out.
    // WhenGiven asks only whether the property is defined, which suits closeOnKey, whose value is
    // a string.
    enum class Set { WhenTrue, WhenGiven };
    struct Row
    {
        const char* name;
        WindowStyle bit;
        Set isSet;
    };
    constexpr Row kRows[] = {
        { "borderless", kIsBorderless, Set::WhenTrue },
        { "closeButton", kHasCloseButton, Set::WhenGiven },
        { "closeOnKey", kHasCloseOnKey, Set::WhenGiven },
        { "independent", kIsIndependent, Set::WhenTrue },
        { "maximizeButton", kHasMaximizeButton, Set::WhenGiven },
        { "minimizeButton", kHasMinimizeButton, Set::WhenGiven },
        { "resizeable", kIsResizeable, Set::WhenTrue },
    };
    WindowElementBase::applyCreationProperties();
    for (const Row& row : kRows) {
        const Variant value = getCreationProperty(row.name);
        if (row.isSet == Set::WhenTrue ? value.toBoolean() : !value.isUndefined())
            addStyle(row.bit);
    }
}

// On the screen and off it.

namespace {

// They have no place yet.
bool hasNewChildren(const ElementBase& container)
{
    // The search goes down into containers that have their place already, so a new button in an
    // old group is found too.
    return std::ranges::any_of(container.getChildren(), [](const ElementBase* child) {
        return !child->hasPropertyValue(kVnProperty_Bounds)
            || (child->isContainer() && hasNewChildren(*child));
    });
}

}

void WindowElement::prepareToShow()
{
    // A window that was laid out before keeps its arrangement unless elements were added since. A
    // lost widget leads to the long way below even if m_isPrepared is still set.
    if (m_isPrepared && hasValidWidget())
        return hasNewChildren(*this) ? layoutWindow() : void();
    // The widget is told all that is known, and this would be taken for a wish to hide it again.
    if (!getPropertyValue(kVnProperty_Visible).toBoolean())
        forgetProperty(kVnProperty_Visible);
    if (!hasValidWidget())
        makeWidgets();
    WindowElementBase::prepareToShow();
    // This has to follow the base's work, which settles the size that is limited here.
    keepOnScreen();
    // Set last: if the layout throws, the next show() starts over instead of taking the window for
    // finished.
    m_isPrepared = true;
}

// The user may have made it larger than it has to be.
void WindowElement::layoutWindow()
{
    // Read before the base's layout replaces it. Only a resizeable window gets it back as a lower
    // limit, and without an earlier size the result of the layout stands.
    const Variant before = getPropertyValue(kVnProperty_Size);
    WindowElementBase::layoutWindow();
    const Dimension* chosen = getStyle() & kIsResizeable ? valueAs<Dimension>(before) : nullptr;
    if (!chosen)
        return;
    const auto size = newObject<Dimension>(readProperty(kVnProperty_Size));
    if (!size->raiseTo(*chosen))
        return;
    workOutProperty(kVnProperty_Size, size);
    // The elements were placed for the smaller size, so they have to follow the larger one.
    resizeElement(*this);
}

void WindowElement::keepOnScreen()
{
    const Variant value = readProperty(kVnProperty_Size);
    const auto* size = valueAs<Dimension>(value);
    const auto screen = newObject<Dimension>(toScriptUnits(frameworkInfo().getScreenSize()));
    if (!size)
        return;
    // A copy is limited, so that the stored value changes only through workOutProperty, and only
    // if the window was too large. The elements are not laid out again, so what lies beyond the
    // edge stays there.
    const auto fitting = newObject<Dimension>(size->getSize());
    if (fitting->limitTo(*screen))
        workOutProperty(kVnProperty_Size, fitting);
}

// Whatever ends the loop, the window before it is the modal one again.
class WindowElement::ModalRun
{
public:
    // setCurrent also takes this window off the lists of disabled ones, so a dialog that an outer
    // loop had disabled can be used in its own.
    explicit ModalRun(WindowElement& window)
        : m_window(&window)
        , m_previous(ModalWindows::get().setCurrent(&window))
    {
        window.m_isModal = true;
    }
    ModalRun(const ModalRun&) = delete;
    ModalRun& operator=(const ModalRun&) = delete;
    ~ModalRun()
    {
        ModalWindows::get().setCurrent(m_previous.get());
        m_window->m_isModal = false;
        // Each step is taken even when one before it has failed. Otherwise an error in
        // destroyWidget would leave the dialog on the screen or "visible" at true.
        Zalmo::AllSteps steps;
        steps.take([&] { m_window->destroyWidget(); });
        // The dialog goes in any case, also without the memory for a list of what is in it.
        steps.take([&] { m_window->releaseWidget(); });
        // There is no widget any more that would report it.
        steps.take([&] { m_window->storePropertyValue(kVnProperty_Visible, false, From::Widget); });
        steps.report();
    }

private:
    const Ref<WindowElement> m_window;
    // This does not keep the window alive. If it has ended during the loop, get() gives null and
    // no window is current afterwards.
    const Zalmo::AliveGuard<ElementBase> m_previous;
};

int WindowElement::show()
{
    // "visible" is among the values that a new widget is told.
    if (m_isOpening)
        return 0;
    // m_isModal stays set for the whole loop, so a handler that calls show() on its own dialog
    // gets this error and not a second loop inside the first.
    if (m_isModal)
        throw RuntimeError(VxCore::kFailed, "It is illegal to hide a dialog window then show it again");

    // A handler may drop the last other reference while this method is still running.
    const Ref<WindowElement> self(this);
    {
        // The flag is cleared however the block is left. If it stayed set after an exception, each
        // later show() would return 0 without doing anything.
        struct Opening
        {
            explicit Opening(bool& isOpening)
                : isOpening(isOpening)
            {
                isOpening = true;
            }
            ~Opening() { isOpening = false; }
            bool& isOpening;
        } const opening(m_isOpening);
        constexpr int kClosedWithoutValue = 2;
        // Set anew each time and before any handler runs: a dialog that ends without a value
        // answers 2 and not what it was given last time, while a close(5) in "onShow" is kept.
        setCloseValue(kClosedWithoutValue);
        m_isHidden = false;
        prepareToShow();
        // Handlers hear of its place and size, and may close it again.
        if (hasValidWidget() && !m_isHidden)
            notify("onShow");
    }

    if (isDialog()) {
        // The widget's show() comes back only when the loop has ended. The close value is read
        // before run is destroyed, and with it the widget. If "onShow" has closed the dialog and
        // no widget is left, the value is returned without a loop.
        const ModalRun run(*this);
        if (UIWidget* widget = getValidWidget())
            widget->show(true);
        return getCloseValue();
    }
    // Done before the window appears, so that it can be used as soon as it is seen. One that was
    // hidden in "onShow" goes on waiting.
    if (!m_isHidden)
        ModalWindows::get().letGoOn(*this);
    if (UIWidget* widget = m_isHidden ? nullptr : getValidWidget())
        widget->show(true);
    refreshPropertyFromWidget(kVnProperty_Visible);
    return 0;
}

void WindowElement::hide()
{
    // Also before it is seen, in "onShow". A dialog comes up all the same.
    m_isHidden = !isDialog();
    // The widget knows: "visible" may hold what the script has just written.
    const Ref<WindowElement> self(this);
    UIWidget* widget = getValidWidget();
    UIWidgetWindowInterface* window = getWindowInterface();
    if (!window || !widget->getVisible())
        return;
    // Ending the loop lets show() return, and ModalRun then takes the widget away. Another window
    // is just made invisible and can come back as it was.
    if (isDialog())
        window->exitModal(0);
    else
        widget->show(false);
    refreshPropertyFromWidget(kVnProperty_Visible);
}

void WindowElement::close(const Variant& value)
{
    const Ref<WindowElement> self(this);
    const int closeValue = value.toInteger();
    if (UIWidget* widget = getValidWidget()) {
        // Only a dialog's show() hands the value back. It is stored before the widget closes,
        // since that can end the loop which show() waits in.
        if (isDialog())
            setCloseValue(closeValue);
        return widget->getWindowInterface().close();
    }
    Variant result;
    Error error;
    // With no widget there is nothing to close, so the handler is called directly. Its result is
    // not looked at, as there is no window that could stay open.
    const int code = notifyWithArgs("onClose", {}, result, &error);
    // The handler's own error is passed on if it left one, and otherwise the bare code.
    if (hasFailed(code))
        throw error.isEmpty() ? RuntimeError(code) : RuntimeError(error);
}

void WindowElement::activationChanged(bool isActive)
{
    const Ref<WindowElement> self(this);
    // The widget of a dialog that closes answers no more.
    storePropertyValue(kVnProperty_Active, isActive, From::Widget);
    notify(isActive ? "onActivate" : "onDeactivate");
    // Asked for after the handler, which may have made another element the active one or removed
    // its widget. On deactivation no element is touched.
    const ElementBase* element = isActive ? getActiveElement() : nullptr;
    if (UIWidget* widget = element ? element->getValidWidget() : nullptr)
        widget->setActive(true);
}

}
