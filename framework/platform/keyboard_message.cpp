#include "framework/platform/keyboard_message.h"

#include "framework/core/messages/messenger.h"
#include "framework/core/text/string.h"
#include "framework/core/values/framework_ids.h"
#include "framework/platform/key_codes.h"
#include "framework/platform/key_command.h"
#include "standins/windows/messages.h"
#include <algorithm>

namespace Zalmo {

// A bit for each kind, in the order of the system's messages.
enum CKeyboardMessage::Kind : uint32_t {
    kKeyDown = 0x01,
    kKeyUp = 0x02,
    kKeyChar = 0x04,
    kKeyDeadChar = 0x08,
    kSysKeyDown = 0x10,
    kSysKeyUp = 0x20,
    kSysKeyChar = 0x40,
    kSysKeyDeadChar = 0x80,
};

namespace {

constexpr CObjID FrameworkIDs::*kIDs[] = {
    &FrameworkIDs::keyDown,
    &FrameworkIDs::keyUp,
    &FrameworkIDs::keyChar,
    &FrameworkIDs::keyDeadChar,
    &FrameworkIDs::sysKeyDown,
    &FrameworkIDs::sysKeyUp,
    &FrameworkIDs::sysKeyChar,
    &FrameworkIDs::sysKeyDeadChar,
};

CObjID idOf(UINT message)
{
    const UINT place = message - WM_KEYDOWN;
    return place < std::size(kIDs) ? frameworkIDs().*kIDs[place] : CObjID();
}

bool isPress(UINT message)
{
    return message != WM_KEYUP && message != WM_SYSKEYUP && idOf(message);
}

uint32_t countOf(UINT message, LPARAM lParam)
{
    return isPress(message) ? lParam & 0xFFFF : 1;
}

// The system says so also when the key went down in a window that does not tell of its keys.
bool isOfHeldKey(UINT message, LPARAM lParam)
{
    constexpr LPARAM kWasDown = 1 << 30;
    return isPress(message) && lParam & kWasDown;
}

}

CKeyboardMessage::CKeyboardMessage(const MSG& message, bool isRepeat)
    : CKeyboardMessage(message.message, message.wParam, message.lParam, isRepeat, CTime::fromMessage(message))
{
}

CKeyboardMessage::CKeyboardMessage(UINT message, WPARAM wParam, LPARAM lParam, bool isRepeat)
    : CKeyboardMessage(message, wParam, lParam, isRepeat, CTime::now())
{
}

CKeyboardMessage::CKeyboardMessage(UINT message, WPARAM wParam, LPARAM lParam, bool isRepeat, CTime time)
    : MessageKind(CKeyModifiers(KeyState::OfMessage), time, idOf(message))
    , m_keyStroke(CKeyStroke::fromMessage(message, wParam, lParam))
    , m_repeatCount(countOf(message, lParam))
    , m_isRepeat(isRepeat || m_repeatCount >= 2 || isOfHeldKey(message, lParam))
{
}

bool CKeyboardMessage::dispatchTo(CMessenger& messenger) const
{
    return messenger.dispatchKey(*this);
}

bool CKeyboardMessage::is(uint32_t kinds) const
{
    for (std::size_t place = 0; place < std::size(kIDs); ++place)
        if (id() == frameworkIDs().*kIDs[place])
            return kinds >> place & 1;
    return false;
}

bool CKeyboardMessage::isKeyMessage() const
{
    return is(kKeyDown | kKeyUp | kKeyChar | kKeyDeadChar);
}

bool CKeyboardMessage::isSysKeyMessage() const
{
    return is(kSysKeyDown | kSysKeyUp | kSysKeyChar | kSysKeyDeadChar);
}

bool CKeyboardMessage::isKeyDown(int32_t keyCode) const
{
    return isKeyOf(kKeyDown | kSysKeyDown, keyCode, modifiers(), Repeats::Accept);
}

bool CKeyboardMessage::isKeyDownWith(int32_t keyCode, CKeyModifiers modifiers, Repeats repeats) const
{
    return isKeyOf(kKeyDown | kSysKeyDown, keyCode, modifiers, repeats);
}

bool CKeyboardMessage::isCharKeyWith(int32_t keyCode, CKeyModifiers modifiers, Repeats repeats) const
{
    return isKeyOf(kSysKeyDown | kKeyChar, keyCode, modifiers, repeats);
}

bool CKeyboardMessage::isKeyOf(
    uint32_t kinds, int32_t keyCode, CKeyModifiers modifiers, Repeats repeats) const
{
    return is(kinds) && accepts(modifiers, repeats)
        && m_keyStroke.virtualKey == static_cast<uint32_t>(keyCodeToVirtualKey(keyCode));
}

bool CKeyboardMessage::accepts(CKeyModifiers modifiers, Repeats repeats) const
{
    return (repeats == Repeats::Accept || !m_isRepeat) && this->modifiers().equals(modifiers);
}

bool CKeyboardMessage::matchesKeyCommand(const CKeyCommand& command, Repeats repeats) const
{
    return command.keyCode && command.matches(*this, repeats);
}

bool CKeyboardMessage::isChar(char32_t character) const
{
    return is(kKeyChar) && m_keyStroke.character == character;
}

bool CKeyboardMessage::isEscapeChar() const
{
    return is(kKeyChar) && m_keyStroke.isEscape();
}

bool CKeyboardMessage::isEnterChar() const
{
    return is(kKeyChar | kKeyDown) && m_keyStroke.isEnter();
}

bool CKeyboardMessage::matchesChar(char32_t character, CKeyModifiers modifiers, Repeats repeats) const
{
    if (!is(kKeyChar | kKeyDown | kSysKeyChar | kSysKeyDown) || !accepts(modifiers, repeats))
        return false;
    const CStr::Locale locale = m_keyStroke.character >= 32 ? CStr::Locale::System : CStr::Locale::Invariant;
    return CStr(char32_t { m_keyStroke.character })
               .compare(CStr(character), CStr::Case::Ignore, CStr::Marks::Match, locale)
        == 0;
}

bool CKeyboardMessage::isCharWith(char32_t character, CKeyModifiers modifiers, Repeats repeats) const
{
    return is(kKeyChar | kSysKeyChar) && matchesChar(character, modifiers, repeats);
}

bool CKeyboardMessage::isCharOrKeyDownWith(
    char32_t character, CKeyModifiers modifiers, Repeats repeats, bool alsoKeyDown) const
{
    return (alsoKeyDown || is(kKeyChar | kSysKeyChar)) && matchesChar(character, modifiers, repeats);
}

bool CKeyboardMessage::isCharWithoutControl(char32_t character) const
{
    return !modifiers().has(CKeyModifiers::kControl) && !modifiers().has(CKeyModifiers::kCommand)
        && isCharWith(character, modifiers(), Repeats::Reject);
}

bool CKeyboardMessage::isPlainChar(char32_t character) const
{
    return is(kKeyChar) && !modifiers().has(CKeyModifiers::kAlt) && isCharWithoutControl(character);
}

}
