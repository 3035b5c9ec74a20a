#pragma once

#include "standins/engine/engine.h"
#include "standins/engine/live_object.h"
#include "standins/engine/variant.h"
#include <vector>

// What the system calls its objects in an engine that runs one script after the other: "app", "eval". Each
// may write over them, and the next one still finds them.
class SystemNames
{
public:
    // Comes before the first script.
    explicit SystemNames(VxScript::Engine& engine);

    // The first call only learns what start-up scripts have made of them.
    void restore();

private:
    struct Native
    {
        uint32_t id;
        VxCore::Variant value;
    };

    const VxCore::Ref<VxCore::LiveObject> m_global;
    std::vector<Native> m_natives;
    bool m_isLearned = false;
    VxCore::Variant m_restore;
};
