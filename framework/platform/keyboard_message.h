#pragma once

#include "framework/core/messages/message.h"
#include "framework/platform/key_stroke.h"

struct MSG;

namespace Zalmo {

struct CKeyCommand;

// Whether a key that is held down, and so repeats itself, counts.
enum class Repeats : bool { Reject, Accept };

// A key went down or up, or gave a character. The id says which: one of keyDown to sysKeyDeadChar of the
// framework's ids. Those with "sys" come with Alt held.
class CKeyboardMessage : public MessageKind<CKeyboardMessage>
{
public:
    CKeyboardMessage() = default;
    // A message says itself when it stands for several; `isRepeat` says it for one that follows another.
    explicit CKeyboardMessage(const MSG& message, bool isRepeat = false);
    CKeyboardMessage(UINT message, WPARAM wParam, LPARAM lParam, bool isRepeat = false);

    bool dispatchTo(CMessenger& messenger) const override;

    const CKeyStroke& keyStroke() const { return m_keyStroke; }
    uint32_t repeatCount() const { return m_repeatCount; }
    bool isRepeat() const { return m_isRepeat; }

    // Of modifiers only Alt, Command and Shift are compared.
    bool isKeyMessage() const;
    bool isSysKeyMessage() const;
    bool isKeyDown(int32_t keyCode) const;
    bool isKeyDownWith(int32_t keyCode, CKeyModifiers modifiers, Repeats repeats) const;
    bool isCharKeyWith(int32_t keyCode, CKeyModifiers modifiers, Repeats repeats) const;
    bool matchesKeyCommand(const CKeyCommand& command, Repeats repeats) const;

    // Exactly this character.
    bool isChar(char32_t character) const;
    bool isEscapeChar() const;
    bool isEnterChar() const;
    // The same letter in either case and width.
    bool matchesChar(char32_t character, CKeyModifiers modifiers, Repeats repeats) const;
    bool isCharWith(char32_t character, CKeyModifiers modifiers, Repeats repeats) const;
    bool isCharOrKeyDownWith(
        char32_t character, CKeyModifiers modifiers, Repeats repeats, bool alsoKeyDown) const;
    bool isCharWithoutControl(char32_t character) const;
    bool isPlainChar(char32_t character) const;

private:
    enum Kind : uint32_t;

    CKeyboardMessage(UINT message, WPARAM wParam, LPARAM lParam, bool isRepeat, CTime time);

    bool is(uint32_t kinds) const;
    bool accepts(CKeyModifiers modifiers, Repeats repeats) const;
    bool isKeyOf(uint32_t kinds, int32_t keyCode, CKeyModifiers modifiers, Repeats repeats) const;

    CKeyStroke m_keyStroke;
    uint32_t m_repeatCount = 0;
    bool m_isRepeat = false;
};

}
