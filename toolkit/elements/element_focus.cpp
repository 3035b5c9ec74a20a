// The keyboard focus among the elements of a window, and shortcut keys.
#include "toolkit/elements/element_focus.h"

#include "toolkit/elements/element_base.h"
#include "toolkit/events/key_state.h"
#include "toolkit/peers/ui_widget.h"

namespace Vantix {

namespace {

bool canFocus(const ElementBase& element)
{
    const UIWidget* widget = element.has(kIsControl) ? element.getValidWidget() : nullptr;
    return widget && widget->canFocus();
}

bool takeFocus(ElementBase& element)
{
    return canFocus(element) && element.put(kVnProperty_Active, true, nullptr) == VxCore::kDone;
}

// Until one of them answers true.
template <class Ask> bool askControls(const ElementBase& container, Ask ask)
{
    return std::ranges::any_of(container.copyOfChildren(), [ask](const Ref<ElementBase>& child) {
        return child->isContainer() ? askControls(*child, ask) : ask(*child);
    });
}

}

bool hasFocusableDescendant(const ElementBase& container)
{
    return askControls(container, canFocus);
}

bool clearActiveDescendant(const ElementBase& container)
{
    return askControls(container, [](ElementBase& control) {
        return control.readProperty(kVnProperty_Active).toBoolean()
            && control.put(kVnProperty_Active, false, nullptr) == VxCore::kDone;
    });
}

bool ElementBase::advanceFocus(ElementBase* from, Direction direction, bool mayLeave)
{
    if (!isContainer() || m_children.empty())
        return false;
    const bool cycles = has(kCyclesFocus);
    const bool isForward = direction == Direction::Forward;

    // In the order in which they are asked, each once: those after the start, then in a cycle those before it
    // and itself.
    std::vector<Ref<ElementBase>> children = copyOfChildren();
    if (!isForward)
        std::reverse(children.begin(), children.end());
    const auto start = std::find(children.begin(), children.end(), from);
    if (start != children.end()) {
        const auto asked = children.end() - start - 1;
        std::rotate(children.begin(), start + 1, children.end());
        if (!cycles)
            children.resize(static_cast<std::size_t>(asked));
    }

    for (const Ref<ElementBase>& child : children)
        if (child->isContainer() ? child->advanceFocus(nullptr, direction, false) : takeFocus(*child))
            return true;

    UIWidget* widget = getValidWidget();
    if (mayLeave && !cycles && getParent() && widget)
        return widget->passFocusToParent(direction, mayLeave);
    return false;
}

namespace {

// Scripts write names of keys in any case of letters. What they enable in a disabled container waits for it.
ElementBase* findShortcut(ElementBase& container, const String& keyName)
{
    if (const UIWidget* widget = container.getValidWidget(); widget && !widget->getEnabled())
        return nullptr;
    for (const Ref<ElementBase>& child : container.copyOfChildren()) {
        const Variant shortcut = child->readProperty(kVnProperty_ShortcutKey);
        const UIWidget* widget = child->getValidWidget();
        if (shortcut.isString() && shortcut.toString().ucmp(keyName) == 0) {
            if (widget && widget->getEnabled() && widget->getVisible())
                return child.get();
        } else if (ElementBase* found = findShortcut(*child, keyName)) {
            return found;
        }
    }
    return nullptr;
}

}

bool ElementBase::handleShortcutKey(const KeyState& key)
{
    const Ref<ElementBase> target = findShortcut(*this, key.getName());
    if (!target)
        return false;
    const int code = target->notify("onShortcutKey");
    if (code != VxCore::kUnknownMethod)
        return code == VxCore::kDone;

    // A label hands the focus on to what it stands before.
    ElementBase* parent = target->getParent();
    const UIWidget* widget = target->getValidWidget();
    const bool takesFocus = target->has(kIsControl) && widget && widget->canFocus();
    if (takesFocus ? !takeFocus(*target)
                   : !parent || !parent->advanceFocus(target.get(), Direction::Forward, true))
        return false;
    Variant result;
    return !target->has(kShortcutNotifies)
        || target->call(kVnProperty_Notify, {}, result, nullptr) == VxCore::kDone;
}

}
