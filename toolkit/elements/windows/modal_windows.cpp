/*
 * Keeps a stack with one list of disabled windows for each running modal loop, and beside it the
 * current window. A loop's start pushes a list, and its end pops that list and enables what is
 * left in it. Handlers run in between and may change the stack.
 */
#include "toolkit/elements/windows/modal_windows.h"

#include "framework/core/lasting.h"
#include "toolkit/runtime_error.h"

namespace Vantix {

namespace {

// A failure becomes false and goes no further, so that one window can't keep the rest of a list
// from its turn.
bool tell(ElementBase& window, void (ElementBase::*change)())
{
    return answerCode(nullptr, [&] { (window.*change)(); }) == VxCore::kDone;
}

}

ModalWindows& ModalWindows::get()
{
    return Zalmo::lasting<[] { return ModalWindows(); }>();
}

Zalmo::AliveGuard<ElementBase> ModalWindows::setCurrent(ElementBase* window)
{
    const Zalmo::AliveGuard<ElementBase> previous = m_current;
    m_current = window;
    if (window)
        letGoOn(*window);
    return previous;
}

void ModalWindows::letGoOn(ElementBase& window)
{
    bool hasWaited = false;
    for (Windows& waiting : m_disabled)
        for (auto& each : waiting)
            if (each.get() == &window) {
                // Emptied and not erased, because disableWindowsForModal may be walking this list
                // by index further up the call stack.
                each = nullptr;
                hasWaited = true;
            }
    if (hasWaited)
        tell(window, &ElementBase::enableAgain);
}

void ModalWindows::disableWindowsForModal(const std::vector<Ref<ElementBase>>& windows)
{
    const std::size_t loop = m_disabled.size();
    Windows& waiting = m_disabled.emplace_back();
    for (const Ref<ElementBase>& window : windows)
        if (window.get() != getCurrent() && window->isAlive() && window->hasValidWidget()
            && window->readProperty(kVnProperty_Enabled).toBoolean())
            waiting.emplace_back(window.get());
    // A field that loses the keyboard has its handlers called. They may show one of the windows, which need
    // not wait then, and make further ones.
    const std::size_t count = waiting.size();
    // The list is looked up afresh by index, as a nested loop can move the lists and clear() can
    // remove them. Entries behind count came from addNew, which has disabled them already.
    for (std::size_t i = 0; i < count && loop < m_disabled.size(); ++i)
        if (const Ref<ElementBase> window = m_disabled[loop][i].get())
            tell(*window, &ElementBase::disableForNow);
}

void ModalWindows::enableWindowsAfterModal()
{
    if (m_disabled.empty())
        return;
    // Moved out first, so that the walk does not depend on m_disabled, whatever enableAgain sets
    // off.
    const Windows disabled = std::move(m_disabled.back());
    m_disabled.pop_back();
    for (const auto& window : disabled)
        if (window)
            tell(*window.get(), &ElementBase::enableAgain);
}

void ModalWindows::addNew(ElementBase& window)
{
    if (!m_disabled.empty() && tell(window, &ElementBase::disableForNow))
        m_disabled.back().emplace_back(&window);
}

void ModalWindows::clear()
{
    m_current = nullptr;
    m_disabled.clear();
}

}
