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

    KeyState(int keyCode, char16_t character, uint32_t modifiers)
        : m_keyCode(keyCode)
        , m_name(getKeyName(keyCode))
        , m_modifiers(modifiers)
    {
    }

    int getCode() const { return m_keyCode; }
    // Any of them: shift 1, control 2, alt 4, command 8.
    bool modifierKeyIsPressed(uint32_t modifiers) const { return m_modifiers & modifiers; }
    const String& getName() const { return m_name; }

    // The empty text for a key without a name.
    static String getKeyName(int keyCode);
    // In any case of letters. Both give kNoKey for what no key stands for.
    static int mapKeyNameToCode(const String& name);
    static int mapUnicodeToKeyCode(char16_t character);

private:
    int m_keyCode = kNoKey;
    String m_name;
    uint32_t m_modifiers = 0;
};

}
