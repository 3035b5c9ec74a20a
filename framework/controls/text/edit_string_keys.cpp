/*
 * Decides who gets a key or a menu command that reaches a text field: the field's own commands,
 * the window or the native control. handleKeyMessage() drives the key side: passKeyToWindow()
 * picks out what is reserved for the window, handleEditKey() runs the shortcuts and Enter, and
 * judgeKey() sorts the rest, with a KeyUse telling where the message goes next. Shortcuts and menu
 * commands end in the same methods, such as cut() and paste(), which send messages to the native
 * control. While m_isEditActive is off, both are left to the base classes.
 */
#include "framework/controls/text/edit_string.h"
#include "framework/core/messages/menu_message.h"
#include "framework/core/text/utf8.h"
#include "framework/core/values/framework_ids.h"
#include "framework/platform/keyboard_message.h"
#include "standins/windows/clipboard.h"
#include "standins/windows/controls.h"
#include "standins/windows/input.h"
#include "standins/windows/message_box.h"
#include <algorithm>

namespace Zalmo {

namespace {

constexpr uint32_t kReturn = 13;
constexpr uint32_t kEnter = 3;
constexpr uint32_t kF2 = VK_F1 + 1;
constexpr uint32_t kF3 = VK_F1 + 2;

bool isKeyDown(const CKeyboardMessage& message)
{
    return message.id() == frameworkIDs().keyDown || message.id() == frameworkIDs().sysKeyDown;
}

bool isKeyChar(const CKeyboardMessage& message)
{
    return message.id() == frameworkIDs().keyChar;
}

// Control and Alt together are AltGr, which gives characters that many keyboards have no other key for.
bool isText(const CKeyboardMessage& message)
{
    return isKeyChar(message) && message.keyStroke().isPrintable()
        && message.modifiers().has(CKeyModifiers::kAlt);
}

}

void CEditString::setPassed(uint32_t keys, bool isOn)
{
    m_passedKeys = isOn ? m_passedKeys | keys : m_passedKeys & ~keys;
}

LRESULT CEditString::handleKeyMessage(const CNativeMessage& native)
{
    const CKeyboardMessage message(native.message, native.wParam, native.lParam);
    if (CWindow::isLeftOfReturn(native))
        return 0;
    if (!m_isEditActive || passKeyToWindow(message))
        return CSystemControl::handleKeyMessage(native);
    // A command, or the commit on Enter, can call out to code that deletes this field, so the
    // guard is asked before a member is used again.
    const AliveGuard self(*this);
    KeyUse use = handleEditKey(message);
    if (!self)
        return 0;
    if (use == KeyUse::Unused)
        use = judgeKey(message);
    if (use == KeyUse::ForWindow)
        return CSystemControl::handleKeyMessage(native);
    // As with Alt: what the window has no use for is the field's.
    if (use == KeyUse::ForWindowFirst)
        return handleSysKeyMessage(native);
    // True only while the native control handles the first half of a surrogate pair. U+1F600, for
    // example, comes as two WM_CHAR messages, D83D and DE00, and between them the text holds half
    // a character.
    m_isHalfTyped = native.message == WM_CHAR && isHighSurrogate(native.wParam);
    const LRESULT result = use == KeyUse::Used ? 0 : callNativeProc(native);
    if (self)
        m_isHalfTyped = false;
    CWindow::resetKeyRepeat();
    return result;
}

// Arrows and function keys are judged when they go down, the others by the character they produce.
// The key-down of a reserved Tab therefore still takes the normal way.
bool CEditString::passKeyToWindow(const CKeyboardMessage& message) const
{
    const auto passes = [&](PassedKey key) { return (m_passedKeys & key) != 0; };
    const CKeyStroke& key = message.keyStroke();
    if (message.id() == frameworkIDs().keyDown)
        return (key.isHorizontalArrow() && passes(kPass_HorizontalArrows))
            || (key.isVerticalArrow() && passes(kPass_VerticalArrows))
            || (key.isFunctionKey() && hasOption(kEdit_IgnoreFKeys));
    if (!isKeyChar(message))
        return false;
    return (key.character == '\t' && passes(kPass_Tab))
        || (key.character == kEnter && key.virtualKey != 'C' && passes(kPass_Enter))
        || (key.character == kReturn && passes(kPass_Return)) || (key.isEscape() && passes(kPass_Escape))
        || (!isKeyCharMessage(message) && passes(kPass_RejectedChars));
}

bool CEditString::isKeyCharMessage(const CKeyboardMessage& message) const
{
    return isKeyChar(message);
}

CEditString::KeyUse CEditString::handleEditKey(const CKeyboardMessage& message)
{
    struct Row
    {
        uint32_t letter;
        uint32_t functionKey;
        void (CEditString::*command)();
    };
    // A zero means that the command has no function key.
    constexpr Row kRows[] = {
        { 'X', kF2, &CEditString::cut },
        { 'C', kF3, &CEditString::copy },
        { 'V', VK_F4, &CEditString::paste },
        { 'A', 0, &CEditString::selectAll },
    };
    const CKeyStroke& key = message.keyStroke();
    const bool isCommand = message.modifiers().equals(CKeyModifiers(CKeyModifiers::kCommand));
    if (isKeyDown(message)) {
        // System key-downs do not count here, so Alt+F4, which Windows sends as one, does not
        // paste.
        const bool isFunction = message.id() == frameworkIDs().keyDown && !hasOption(kEdit_IgnoreFKeys)
            && !message.modifiers().has(CKeyModifiers::kCommand);
        for (const auto& [letter, functionKey, command] : kRows) {
            if ((!isCommand || key.virtualKey != letter) && (!isFunction || key.virtualKey != functionKey))
                continue;
            (this->*command)();
            return KeyUse::Used;
        }
        return KeyUse::Unused;
    }
    if (!isKeyChar(message))
        return KeyUse::Unused;
    // The command has run when its key went down.
    if (isCommand && std::ranges::count(kRows, key.virtualKey, &Row::letter))
        return KeyUse::Used;
    // Return acts as Enter except in a multi-line field without kEdit_ReturnIsEnter. There it
    // stays unused, and the native control gets it as a line break.
    const bool isReturn =
        key.character == kReturn && (!hasOption(kEdit_MultiLine) || hasOption(kEdit_ReturnIsEnter));
    // Control+C produces character 3 as well, so the virtual key has to tell it from Enter.
    if (!isReturn && (key.character != kEnter || key.virtualKey == 'C'))
        return KeyUse::Unused;
    // A key held down commits once; its repeats are swallowed.
    return message.isRepeat() ? KeyUse::Used : enter();
}

// When commitText() fails, the key counts as used, so neither a command nor the window's own
// reaction to Enter follows. After a successful commit the window gets the key, unless the field
// has an ID and its command was taken.
CEditString::KeyUse CEditString::enter()
{
    return !commitText() || sendEnterCommand() ? KeyUse::Used : KeyUse::ForWindow;
}

bool CEditString::sendEnterCommand()
{
    return getID() && passCommand(CCommandMessage(this, getID()));
}

bool CEditString::isNewLine(const CKeyboardMessage& message) const
{
    return message.keyStroke().virtualKey == VK_RETURN && hasOption(kEdit_MultiLine)
        && !hasOption(kEdit_ReturnIsEnter);
}

// For keys without a use of their own.
CEditString::KeyUse CEditString::judgeKey(const CKeyboardMessage& message) const
{
    const CKeyStroke& key = message.keyStroke();
    // Command with Left or Right stays with the native control, which moves by words, and AltGr
    // text is typed like other text. Of the rest, printable characters go to the window for good,
    // while key-downs and control characters come back to the field if the window has no use for
    // them.
    if (message.modifiers().has(CKeyModifiers::kCommand) && !key.isHorizontalArrow() && !isText(message))
        return isKeyChar(message) && !key.isControlCharacter() ? KeyUse::ForWindow : KeyUse::ForWindowFirst;
    if (!isKeyChar(message))
        return KeyUse::Unused;
    if (!isKeyCharMessage(message))
        return KeyUse::ForWindow;
    // Control characters go through without asking canInsertCharacter(), so Backspace, character
    // 8, still works when nothing more can be typed.
    if (key.isControlCharacter() || canInsertCharacter())
        return KeyUse::Unused;
    MessageBeep(MB_ICONEXCLAMATION);
    return KeyUse::Used;
}

// Commands.

bool CEditString::canPaste() const
{
    // Windows converts between its text formats on request, so CF_TEXT is also reported when a
    // program has copied Unicode text only.
    return !isReadOnly() && IsClipboardFormatAvailable(CF_TEXT);
}

void CEditString::undo()
{
    if (send(EM_CANUNDO))
        send(EM_UNDO);
}

void CEditString::cut()
{
    // Tested here too, because the shortcuts get here without passing through handleMenu().
    if (!isReadOnly() && hasSelection())
        send(WM_CUT);
}

void CEditString::copy()
{
    if (hasSelection())
        send(WM_COPY);
}

void CEditString::paste()
{
    if (canPaste())
        send(WM_PASTE);
}

void CEditString::clear()
{
    if (!isReadOnly() && hasSelection())
        send(WM_CLEAR);
}

bool CEditString::handleCommand(const CCommandMessage& message)
{
    const FrameworkIDs& ids = frameworkIDs();
    struct Row
    {
        CObjID id;
        void (CEditString::*command)();
    };
    // Without undo of its own the field puts an empty id in the last row. The test of message.id()
    // below keeps a message with an empty id from matching it.
    const Row rows[] = {
        { ids.cutCommand, &CEditString::cut },
        { ids.copyCommand, &CEditString::copy },
        { ids.pasteCommand, &CEditString::paste },
        { ids.clearCommand, &CEditString::clear },
        { ids.selectAllCommand, &CEditString::selectAll },
        { handlesUndo() ? ids.undoCommand : CObjID(), &CEditString::undo },
    };
    if (m_isEditActive && message.id())
        for (const auto& [id, command] : rows)
            if (message.id() == id) {
                (this->*command)();
                return true;
            }
    return CMessenger::handleCommand(message);
}

bool CEditString::handleMenu(const CMenuMessage& message)
{
    const FrameworkIDs& ids = frameworkIDs();
    const bool canChange = !isReadOnly() && hasSelection();
    // What is not possible stays as it is: the menu shows its items disabled unless a handler enables them.
    const struct
    {
        CObjID id;
        bool isPossible;
    } rows[] = {
        { ids.editMenu, true },
        { ids.copyCommand, hasSelection() },
        { ids.cutCommand, canChange },
        { ids.clearCommand, canChange },
        { ids.pasteCommand, canPaste() },
        { ids.selectAllCommand, true },
    };
    if (!m_isEditActive)
        return CMessenger::handleMenu(message);
    if (handlesUndo() && (message.id() == ids.undoCommand || message.id() == ids.redoCommand)) {
        // Undo is enabled even when there is nothing to undo, as undo() asks the control itself.
        // Redo is disabled.
        message.enableItem(message.id() == ids.undoCommand);
        return true;
    }
    for (const auto& [id, isPossible] : rows) {
        if (message.id() != id)
            continue;
        // An item that is not possible still counts as handled, so the base class is not asked and
        // cannot enable it.
        if (isPossible)
            message.enableItem(true);
        return true;
    }
    return CMessenger::handleMenu(message);
}

}
