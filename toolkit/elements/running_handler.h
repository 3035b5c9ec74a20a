#pragma once

#include "toolkit/elements/element_base.h"
#include <vector>

namespace Vantix {

// A handler or a listener of a script while it runs. One may run inside another.
class RunningHandler
{
public:
    // The element and the name outlive it. Listeners have no name.
    explicit RunningHandler(const ElementBase& element, const String* name = nullptr)
        : m_element(element)
        , m_name(name)
    {
        s_innermost = this;
    }
    ~RunningHandler() { s_innermost = m_outer; }
    RunningHandler(const RunningHandler&) = delete;
    RunningHandler& operator=(const RunningHandler&) = delete;

    // Of the handler of the element that runs; null when none does.
    static const String* nameOf(const ElementBase& element);

    // Such a window tells how far the handler is.
    static void noteShown(ElementBase& window);
    static bool hasShown(const ElementBase& window);
    // Whether a handler of the element, or of what is in it, still works after it has shown a window.
    static bool isBusyIn(const ElementBase& element);

private:
    static inline RunningHandler* s_innermost = nullptr;

    const ElementBase& m_element;
    const String* const m_name;
    RunningHandler* const m_outer = s_innermost;
    std::vector<Zalmo::AliveGuard<ElementBase>> m_shown;
};

}
