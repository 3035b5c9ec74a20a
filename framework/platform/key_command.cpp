#include "framework/platform/key_command.h"

#include "framework/core/text/string.h"
#include "framework/platform/key_codes.h"
#include "framework/platform/keyboard_message.h"

namespace Zalmo {

CKeyCommand CKeyCommand::fromText(const CStr& text)
{
    const std::u16string command = CStr(text).localize().wstring();
    const std::size_t plus = command.rfind(u'+');
    if (plus == std::u16string::npos)
        return { keyCodeFromName(command), {} };
    return { keyCodeFromName(command.substr(plus + 1)), modifiersFromText(command.substr(0, plus)) };
}

bool CKeyCommand::getDisplayText(CStr& text) const
{
    static constexpr const char* kTemplates[] = {
        "$$$/Zalmo/KeyCommand/ModXXX=^0",
        "$$$/Zalmo/KeyCommand/ModXXC=Ctrl+^0",
        "$$$/Zalmo/KeyCommand/ModXAX=Alt+^0",
        "$$$/Zalmo/KeyCommand/ModXAC=Ctrl+Alt+^0",
        "$$$/Zalmo/KeyCommand/ModSXX=Shift+^0",
        "$$$/Zalmo/KeyCommand/ModSXC=Ctrl+Shift+^0",
        "$$$/Zalmo/KeyCommand/ModSAX=Shift+Alt+^0",
        "$$$/Zalmo/KeyCommand/ModSAC=Ctrl+Shift+Alt+^0",
    };
    text = keyCodeText(keyCode);
    if (text.isEmpty())
        return false;
    const int index = modifiers.has(CKeyModifiers::kCommand) + 2 * modifiers.has(CKeyModifiers::kAlt)
        + 4 * modifiers.has(CKeyModifiers::kShift);
    CStr shown = CStr(kTemplates[index]).localize();
    shown.replaceArgument(0, text);
    text = shown;
    return true;
}

bool CKeyCommand::matches(const CKeyboardMessage& message, Repeats repeats) const
{
    return message.isKeyDownWith(keyCode, modifiers, repeats);
}

}
