#pragma once

#include <cstdint>

namespace Zalmo {

// As of the message that was taken last, or at this moment.
enum class KeyState : uint8_t { OfMessage, Now };

bool isVirtualKeyDown(int32_t virtualKey, KeyState state);

// The modifier keys that go with an input. Command is Control here; PageScroll belongs to mouse wheels.
class CKeyModifiers
{
public:
    enum Bit : uint32_t {
        kControl = 0x1,
        kAlt = 0x2,
        kCommand = 0x4,
        kShift = 0x8,
        kCapsLock = 0x10,
        kSpace = 0x20,
        kPageScroll = 0x40,
    };

    constexpr CKeyModifiers() = default;
    constexpr explicit CKeyModifiers(uint32_t bits)
        : m_bits(bits)
    {
    }
    explicit CKeyModifiers(KeyState state) { readCurrent(state); }
    void readCurrent(KeyState state);

    constexpr uint32_t bits() const { return m_bits; }
    constexpr bool has(Bit bit) const { return m_bits & bit; }
    void set(Bit bit, bool isSet) { m_bits = isSet ? m_bits | bit : m_bits & ~bit; }
    void setControl(bool isSet) { set(kControl, isSet); }
    void setAlt(bool isSet) { set(kAlt, isSet); }
    void setCommand(bool isSet) { set(kCommand, isSet); }
    void setShift(bool isSet) { set(kShift, isSet); }
    void setCapsLock(bool isSet) { set(kCapsLock, isSet); }
    void setSpace(bool isSet) { set(kSpace, isSet); }
    void setPageScroll(bool isSet) { set(kPageScroll, isSet); }

    // The same for a key command: only Alt, Command and Shift count.
    constexpr bool equals(CKeyModifiers other) const
    {
        return ((m_bits ^ other.m_bits) & (kAlt | kCommand | kShift)) == 0;
    }
    friend constexpr bool operator==(CKeyModifiers, CKeyModifiers) = default;

private:
    uint32_t m_bits = 0;
};

}
