#include "toolkit_backend/keys.h"

#include "framework/core/values/framework_ids.h"
#include "framework/platform/keyboard_message.h"
#include "standins/windows/input.h"
#include <algorithm>
#include <charconv>

namespace Vantix {

using Zalmo::CKeyModifiers;

uint32_t toolkitModifiers(CKeyModifiers modifiers)
{
    constexpr std::pair<CKeyModifiers::Bit, uint32_t> kBits[] = { { CKeyModifiers::kShift, 1 },
        { CKeyModifiers::kCommand, 2 }, { CKeyModifiers::kAlt, 4 }, { CKeyModifiers::kControl, 8 } };
    uint32_t result = 0;
    for (const auto& [bit, toolkitBit] : kBits)
        result |= modifiers.has(bit) ? toolkitBit : 0;
    return result;
}

uint32_t toolkitLocks(CKeyModifiers modifiers)
{
    constexpr uint32_t kFrameworkNumLock = 0x80;
    return (modifiers.has(CKeyModifiers::kCapsLock) ? 1 : 0) | (modifiers.bits() & kFrameworkNumLock ? 2 : 0);
}

int probeKeyboard()
{
    constexpr BYTE kIsDown = 0xf0;
    // Mouse buttons, the modifiers, the system's own keys, and the modifiers of each side.
    constexpr std::pair<int, int> kLeftOut[] = { { 1, 2 }, { 16, 18 }, { 91, 93 }, { 160, 165 } };
    BYTE state[256] = {};
    GetKeyboardState(state);
    int held = KeyState::kNoKey;
    for (int key = 0; key < 256; ++key) {
        const auto hasKey = [key](const auto& range) { return range.first <= key && key <= range.second; };
        if (!(state[key] & kIsDown) || std::ranges::any_of(kLeftOut, hasKey))
            continue;
        if (held != KeyState::kNoKey)
            return KeyState::kNoKey;
        held = key;
    }
    return held;
}

namespace {

struct Prefix
{
    std::string_view name;
    uint32_t bits;
};
// The names are those of another system's keyboards, so "cmd" is this one's Ctrl.
constexpr Prefix kPrefixes[] = {
    { "alt+", CKeyModifiers::kAlt },
    { "oscmnd+", CKeyModifiers::kCommand },
    { "cmd+", CKeyModifiers::kControl | CKeyModifiers::kCommand },
    { "ctrl+", CKeyModifiers::kCommand },
    { "option+", CKeyModifiers::kAlt },
    { "shift+", CKeyModifiers::kShift },
};

int32_t keyCodeOf(std::string_view name)
{
    constexpr int32_t kF1 = 100;
    constexpr int kFunctionKeys = 15;
    if (name.size() == 1) {
        const char key = name.front();
        if (key >= 'a' && key <= 'z')
            return key - 'a' + 10;
        if (key >= '1' && key <= '9')
            return key - '1' + 40;
        return key == '0' ? 49 : 0;
    }
    int number = 0;
    if (!name.starts_with('f') || name.starts_with("f0"))
        return 0;
    const auto [end, error] = std::from_chars(name.data() + 1, name.data() + name.size(), number);
    const bool isName = error == std::errc() && end == name.data() + name.size();
    return isName && number >= 1 && number <= kFunctionKeys ? kF1 + number - 1 : 0;
}

}

ShortcutKey parseShortcutKey(const String& text)
{
    std::string rest = text.toLower().toUtf8();
    uint32_t bits = 0;
    if (const std::size_t plus = rest.find('+', 1); plus != std::string::npos) {
        for (const Prefix& prefix : kPrefixes) {
            const std::size_t place = rest.find(prefix.name);
            if (place == std::string::npos)
                continue;
            rest.erase(place, prefix.name.size());
            bits |= prefix.bits;
        }
    }
    return { keyCodeOf(rest), CKeyModifiers(bits) };
}

KeyState shortcutOf(const Zalmo::CKeyboardMessage& message)
{
    const Zalmo::FrameworkIDs& ids = Zalmo::frameworkIDs();
    const CKeyModifiers modifiers = message.modifiers();
    if (message.isRepeat() || modifiers.has(CKeyModifiers::kControl)
        || modifiers.has(CKeyModifiers::kCommand))
        return {};
    const auto [key, character] = message.keyStroke();
    if (message.id() == ids.keyChar || message.id() == ids.sysKeyChar)
        return KeyState(KeyState::mapUnicodeToKeyCode(static_cast<char16_t>(character)));
    const bool isPress = message.id() == ids.keyDown || message.id() == ids.sysKeyDown;
    return isPress && !character && !modifiers.has(CKeyModifiers::kAlt) ? KeyState(static_cast<int>(key))
                                                                        : KeyState();
}

}
