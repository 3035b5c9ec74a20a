#pragma once

struct MSG;

namespace Zalmo {

// What the process tells the tool tips, which are built on it: they put functions of their own here when the
// library is loaded.
struct TipHooks
{
    // Every message passes here; a key or a click hides the tip.
    void (*relay)(const MSG& message) = [](const MSG&) {};
    // The host's user can do without tips.
    void (*setEnabled)(bool areEnabled) = [](bool) {};
};

inline constinit TipHooks tipHooks;

}
