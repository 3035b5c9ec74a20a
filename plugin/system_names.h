#pragma once

#include "standins/engine/engine.h"
#include "standins/engine/variant.h"

// What the system calls its objects in an engine that runs one script after the other: "app", "eval". Each
// may write over them, and the next one still finds them.
class SystemNames
{
public:
    // Comes before the first script.
    explicit SystemNames(VxScript::Engine& engine);

    // The first call only learns what start-up scripts have made of them.
    void restore() const;

private:
    VxCore::Variant m_restore;
};
