#pragma once

#include "framework/views/window.h"
#include <vector>

namespace Vantix {

// The toolkit's windows in the order in which they were shown. The one on top becomes active again when a
// dialog has ended.
class WindowStack
{
public:
    static WindowStack& get();

    // Not again when it is on top.
    void push(Zalmo::CWindow& window);
    void remove(const Zalmo::CWindow& window);
    // The last one that can be seen; null without one.
    Zalmo::CWindow* getTop() const;

private:
    std::vector<Zalmo::AliveGuard<Zalmo::CWindow>> m_windows;
};

}
