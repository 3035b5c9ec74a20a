#pragma once

#include "exposure/component_table.h"
#include "toolkit/events/key_state.h"

namespace Vantix {

class VantixBase;

// What is around the toolkit: the toolkit object's "environment", made anew for each read.
class Environment : public Plexa::TableObject<Environment>
{
public:
    Environment();
};

// The keys that were down when it was made.
class KeyboardStateObject : public Plexa::TableObject<KeyboardStateObject>
{
public:
    KeyboardStateObject();

    const KeyState& getKeyState() const { return m_keyState; }

private:
    const KeyState m_keyState;
};

// Brings "environment" to the toolkit object.
void registerEnvironment(VantixBase& toolkit);

}
