/*
 * Answers the toolkit's questions about the screen, the default sizes and margins of elements and
 * the modifier keys from what the framework has. Sizes follow from the fonts of the view of the
 * element's window, so the element itself needs no widget yet, but its window does. Where that
 * view is missing or the class name is not known here, the base class answers instead.
 */
#include "toolkit_backend/framework_info.h"

#include "framework/drawing/screen_port.h"
#include "framework/platform/desktop.h"
#include "standins/windows/input.h"
#include "toolkit/elements/element_base.h"
#include "toolkit/events/key_state.h"
#include "toolkit_backend/conversions.h"
#include "toolkit_backend/framework_widget.h"
#include "toolkit_backend/keys.h"
#include "toolkit_backend/windows/window_stack.h"
#include <algorithm>

namespace Vantix {

namespace {

using Zalmo::CFont;
using Zalmo::CView;

// A control is as large as its text, and some more.
struct ControlSize
{
    const char* className;
    CFont (CView::*font)() const;
    Size space;
    // In place of the text's own ones; 0 for these.
    Size fixed = {};
};
constexpr ControlSize kControls[] = {
    { "StaticText", &CView::getTextFont, { 2, 0 } },
    { "EditText", &CView::getLabelFont, { 6, 6 } },
    { "Button", &CView::getLabelFont, { 26, 12 } },
    { "RadioButton", &CView::getTextFont, { 21, 0 }, { 0, 16 } },
    { "Checkbox", &CView::getTextFont, { 21, 0 }, { 0, 16 } },
    { "DropDownList", &CView::getLabelFont, { 0, 8 }, { 118, 0 } },
};

// Null when the element is in no window that is there.
const CView* findWindowView(const ElementBase& element)
{
    const FrameworkWidget* window = FrameworkWidget::of(element.getWindow());
    return window ? window->getFrameworkView() : nullptr;
}

}

// Windows open where the user is: on the monitor of the one that they lie over.
VxCore::Rect ZalmoFrameworkInfo::getMainScreenBounds() const
{
    // With no window open there is nothing to lie over, so the main screen counts.
    const Zalmo::CWindow* top = WindowStack::get().getTop();
    return toToolkitRect(top ? Zalmo::CDesktop::get(true)->getMonitorForRect(top->getWindowRect()).getBounds()
                             : getMainScreenRect());
}

Size ZalmoFrameworkInfo::getElementPreferredSize(ElementBase& element) const
{
    const CView* window = findWindowView(element);
    const String className = element.getClassName();
    // A list without the items property has room for four rows; otherwise its children count, from
    // one row up to four. With items 15 high, two children give 34, ten give 68, and a list with
    // no children keeps 17.
    if (window && className == "ListBox") {
        constexpr int kMostRows = 4;
        const bool hasItems = !element.readProperty(kVnProperty_Items).isUndefined();
        const int rows = hasItems ? static_cast<int>(element.getChildren().size()) : kMostRows;
        const Size item = getListItemSize(element);
        return { item.width, (item.height + 2) * std::clamp(rows, 1, kMostRows) };
    }
    const auto* control =
        std::ranges::find_if(kControls, [&](const ControlSize& each) { return className == each.className; });
    if (!window || control == std::end(kControls))
        return FrameworkInfo::getElementPreferredSize(element);

    const Variant text = element.readProperty(kVnProperty_Text);
    const CFont font = (window->*control->font)();
    Zalmo::CDesktopPort port;
    // An element without a text is measured as 0 wide, so that its extra space is still there: 26
    // for a Button.
    const int width = text.isUndefined() ? 0 : port.getTextWidth(toFrameworkString(text.toString()), font);
    return { control->fixed.width ? control->fixed.width : width + control->space.width,
        control->fixed.height ? control->fixed.height
                              : port.getFontMetrics(font).lineHeight() + control->space.height };
}

// The width is the same for all items, whatever their texts; only the height depends on the font.
Size ZalmoFrameworkInfo::getListItemSize(ElementBase& element) const
{
    constexpr int kWidth = 80;
    const CView* window = findWindowView(element);
    if (!window)
        return FrameworkInfo::getListItemSize(element);
    Zalmo::CDesktopPort port;
    return { kWidth, port.getFontMetrics(window->getLabelFont()).lineHeight() };
}

VxCore::Rect ZalmoFrameworkInfo::getDefaultMargins(ElementBase& element) const
{
    if (element.getClassName() == "Panel")
        return { 15, 10, 15, 10 };
    return FrameworkInfo::getDefaultMargins(element);
}

// No key event stands behind this answer, so the character is 0 and no event is named.
KeyState ZalmoFrameworkInfo::getKeyState() const
{
    using Zalmo::CKeyModifiers;
    using Zalmo::isVirtualKeyDown;
    constexpr auto kWhen = Zalmo::KeyState::OfMessage;
    CKeyModifiers held(kWhen);
    // In events Ctrl is the command key as well; here only the Windows key is.
    held.setControl(isVirtualKeyDown(VK_LWIN, kWhen) || isVirtualKeyDown(VK_RWIN, kWhen));
    return KeyState(probeKeyboard(), 0, toolkitModifiers(held), toolkitLocks(held));
}

}
