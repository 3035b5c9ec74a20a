#pragma once

namespace Vantix {

class ElementBase;

// For a host that has elements among its own controls and moves the keyboard itself. Both look at all that is
// in a container, depth first.

// Whether one of them can have the keyboard now.
bool hasFocusableDescendant(const ElementBase& container);
// Takes the keyboard from the one that has it; false when none has.
bool clearActiveDescendant(const ElementBase& container);

}
