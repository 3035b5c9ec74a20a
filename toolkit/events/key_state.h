#pragma once

#include "toolkit/engine_types.h"

namespace Vantix {

// The modifier keys that are held.
class KeyModifierState
{
public:
    enum Modifier : uint32_t { kShift = 1, kControl = 2, kAlt = 4, kCommand = 8 };

    KeyModifierState(uint32_t state = 0)
        : m_state(state)
    {
    }
    bool operator==(const KeyModifierState& other) const = default;

    uint32_t getState() const { return m_state; }
    void setState(uint32_t state) { m_state = state; }
    bool noModifiersArePressed() const { return m_state == 0; }
    // Any of them, whatever else is held.
    bool modifierKeyIsPressed(uint32_t modifiers) const { return m_state & modifiers; }
    // Exactly these.
    bool modifierComboIsPressed(uint32_t modifiers) const { return m_state == modifiers; }
    // This one alone.
    bool altKeyIsPressed() const { return isAlone(kAlt); }
    bool cmdKeyIsPressed() const { return isAlone(kCommand); }
    bool ctrlKeyIsPressed() const { return isAlone(kControl); }
    bool shiftKeyIsPressed() const { return isAlone(kShift); }
    String getLogInfo() const;

private:
    bool isAlone(Modifier modifier) const { return (m_state & 0xf) == modifier; }

    uint32_t m_state;
};

// The lock keys that are on.
class KeyModeState
{
public:
    enum Mode : uint32_t { kCapsLock = 1, kNumLock = 2 };

    KeyModeState(uint32_t state = 0)
        : m_state(state)
    {
    }
    bool operator==(const KeyModeState& other) const = default;

    uint32_t getState() const { return m_state; }
    bool noModeActive() const { return m_state == 0; }
    bool modeKeyIsActive(uint32_t modes) const { return m_state & modes; }
    bool modeComboIsActive(uint32_t modes) const { return m_state == modes; }
    bool capsLockKeyIsActive() const { return (m_state & 0x3) == kCapsLock; }
    bool numLockKeyIsActive() const { return (m_state & 0x3) == kNumLock; }
    String getLogInfo() const;

private:
    uint32_t m_state;
};

// A key with its modifiers: of one keyboard event, or of a shortcut. The codes are the system's virtual keys.
class KeyState
{
public:
    static constexpr int kNoKey = 255;

    enum class EventID : int32_t { None = -1, KeyDown, KeyUp };
    enum class KeyLocation : int32_t { None = -1, Standard, Left, Right, NumPad };

    KeyState() = default;
    explicit KeyState(int code, char16_t character = 0, KeyModifierState modifiers = {},
        KeyModeState modes = {}, EventID event = EventID::None, KeyLocation location = KeyLocation::None)
        : m_code(code)
        , m_character(character)
        , m_modifiers(modifiers)
        , m_modes(modes)
        , m_event(event)
        , m_location(location)
    {
    }
    // The event and the location do not count.
    bool operator==(const KeyState& other) const;
    bool matchesKeyAndModifiers(const KeyState& other) const;

    // Takes a shortcut such as "ctrl+shift+S". Without a key in the text it answers false and the modifiers
    // stay.
    bool parseKeyName(const String& text);

    bool hasValidCode() const { return m_code != kNoKey; }
    int getCode() const { return m_code; }
    char16_t getUnicodeChar() const { return m_character; }
    void setUnicodeChar(char16_t character) { m_character = character; }
    const KeyModifierState& getModifiers() const { return m_modifiers; }
    const KeyModeState& getModes() const { return m_modes; }
    uint32_t getKeyboardModifiers() const { return m_modifiers.getState(); }
    uint32_t getKeyboardMode() const { return m_modes.getState(); }
    bool modifierKeyIsPressed(uint32_t modifiers) const
    {
        return m_modifiers.modifierKeyIsPressed(modifiers);
    }
    EventID getEventType() const { return m_event; }
    KeyLocation getKeyLocation() const { return m_location; }

    String getName() const { return getKeyName(m_code); }
    // With the modifiers, as menus show it.
    enum class Names { English, Localized };
    String getFullName(Names names) const;
    // "keydown", "keyup" or empty.
    String getW3CEventName() const;
    String getLogInfo() const;

    // The empty text for a key without a name.
    static String getKeyName(int keyCode);
    // In any case of letters. Both give kNoKey for what no key stands for.
    static int mapKeyNameToCode(const String& name);
    static int mapUnicodeToKeyCode(char16_t character);
    // The lowest character on the key; 0 for none.
    static char16_t mapKeyCodeToUnicode(int keyCode);
    // Adds the bits of the words in the text ("Shift Control CapsLock") to those that are there.
    static void parseModeAndMods(const String& text, uint32_t& modes, uint32_t& modifiers);

private:
    int m_code = kNoKey;
    char16_t m_character = 0;
    KeyModifierState m_modifiers;
    KeyModeState m_modes;
    EventID m_event = EventID::None;
    KeyLocation m_location = KeyLocation::None;
};

}
