#include "toolkit/elements/running_handler.h"

#include "toolkit/peers/ui_widget.h"
#include <algorithm>

namespace Vantix {

const String* RunningHandler::nameOf(const ElementBase& element)
{
    const RunningHandler* each = s_innermost;
    while (each && !(each->m_name && &each->m_element == &element))
        each = each->m_outer;
    return each ? each->m_name : nullptr;
}

void RunningHandler::noteShown(ElementBase& window)
{
    if (s_innermost)
        s_innermost->m_shown.emplace_back(window);
}

bool RunningHandler::hasShown(const ElementBase& window)
{
    const auto isWindow = [&](const Zalmo::AliveGuard<ElementBase>& shown) { return shown.get() == &window; };
    const RunningHandler* each = s_innermost;
    while (each && std::ranges::none_of(each->m_shown, isWindow))
        each = each->m_outer;
    return each;
}

bool RunningHandler::isBusyIn(const ElementBase& element)
{
    const auto isVisible = [](const Zalmo::AliveGuard<ElementBase>& window) {
        const UIWidget* widget = window ? window->getValidWidget() : nullptr;
        return widget && widget->getVisible();
    };
    for (const RunningHandler* each = s_innermost; each; each = each->m_outer)
        if ((&each->m_element == &element || element.containsElement(each->m_element))
            && std::ranges::any_of(each->m_shown, isVisible))
            return true;
    return false;
}

}
