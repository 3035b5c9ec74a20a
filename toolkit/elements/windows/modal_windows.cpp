#include "toolkit/elements/windows/modal_windows.h"

#include "framework/core/lasting.h"

namespace Vantix {

namespace {

bool setEnabled(ElementBase& window, bool isEnabled)
{
    return window.put(kVnProperty_Enabled, isEnabled, nullptr) == VxCore::kDone;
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
        hasWaited |= std::erase_if(waiting, [&](const auto& each) { return each.get() == &window; }) > 0;
    if (hasWaited)
        setEnabled(window, true);
}

void ModalWindows::disableWindowsForModal(const std::vector<Ref<ElementBase>>& windows)
{
    Windows disabled;
    for (const Ref<ElementBase>& window : windows)
        if (window.get() != getCurrent() && window->isAlive() && window->hasValidWidget()
            && window->readProperty(kVnProperty_Enabled).toBoolean() && setEnabled(*window, false))
            disabled.emplace_back(window.get());
    m_disabled.push_back(std::move(disabled));
}

void ModalWindows::enableWindowsAfterModal()
{
    if (m_disabled.empty())
        return;
    const Windows disabled = std::move(m_disabled.back());
    m_disabled.pop_back();
    for (const auto& window : disabled)
        if (window)
            setEnabled(*window.get(), true);
}

void ModalWindows::addNew(ElementBase& window)
{
    if (!m_disabled.empty() && setEnabled(window, false))
        m_disabled.back().emplace_back(&window);
}

void ModalWindows::clear()
{
    m_current = nullptr;
    m_disabled.clear();
}

}
