#pragma once

#include "toolkit/engine_types.h"

namespace Vantix {

// A key with the modifiers that are held.
class KeyState
{
public:
    static constexpr int kNoKey = 255;

    KeyState() = default;
    explicit KeyState(int keyCode, const String& name = {})
        : m_keyCode(keyCode)
        , m_name(name)
    {
    }

    int getKeyCode() const { return m_keyCode; }
    const String& getName() const { return m_name; }

private:
    int m_keyCode = kNoKey;
    String m_name;
};

}
