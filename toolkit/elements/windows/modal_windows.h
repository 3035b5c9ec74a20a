#pragma once

#include "toolkit/elements/element_base.h"

namespace Vantix {

// Which window runs its modal loop, and which ones are disabled until such a loop ends.
class ModalWindows
{
public:
    static ModalWindows& get();

    ElementBase* getCurrent() const { return m_current.get(); }
    // Null for none. It need not wait for another one's end. Gives the one before.
    Zalmo::AliveGuard<ElementBase> setCurrent(ElementBase* window);
    // A window that is shown while a dialog waits is there to be used.
    void letGoOn(ElementBase& window);

    void disableWindowsForModal(const std::vector<Ref<ElementBase>>& windows);
    void enableWindowsAfterModal();
    // A window that is made while another one's loop runs waits like those before it.
    void addNew(ElementBase& window);

    void clear();

private:
    using Windows = std::vector<Zalmo::AliveGuard<ElementBase>>;

    Zalmo::AliveGuard<ElementBase> m_current;
    // For each loop those that it has disabled.
    std::vector<Windows> m_disabled;
};

}
