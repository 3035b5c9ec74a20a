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

    // The empty text for a key without a name.
    static String getKeyName(int keyCode);
    // In any case of letters. Both give kNoKey for what no key stands for.
    static int mapKeyNameToCode(const String& name);
    static int mapUnicodeToKeyCode(char16_t character);

private:
    int m_keyCode = kNoKey;
    String m_name;
};

}
