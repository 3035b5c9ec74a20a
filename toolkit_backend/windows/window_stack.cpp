/*
 * Keeps guards on the shown windows, newest last, and finds the newest that is still open and
 * visible.
 */
#include "toolkit_backend/windows/window_stack.h"

namespace Vantix {

WindowStack& WindowStack::get()
{
    static WindowStack& stack = *new WindowStack;
    return stack;
}

void WindowStack::push(Zalmo::CWindow& window)
{
    // After A, B, A the first window is in it twice; remove() takes out both, and dead entries
    // too.
    if (m_windows.empty() || m_windows.back().get() != &window)
        m_windows.emplace_back(window);
}

void WindowStack::remove(const Zalmo::CWindow& window)
{
    std::erase_if(m_windows, [&](const auto& each) { return !each || each.get() == &window; });
}

Zalmo::CWindow* WindowStack::getTop() const
{
    for (auto window = m_windows.rbegin(); window != m_windows.rend(); ++window)
        if (*window && (*window)->isOpen() && (*window)->isVisible())
            return window->get();
    return nullptr;
}

}
