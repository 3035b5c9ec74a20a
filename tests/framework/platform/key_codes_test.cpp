/*
 * Checks the way from the name of a key to its code, and from there to the virtual key of Windows,
 * along with the names of modifiers and whole commands such as "ctrl+a". Unknown names never
 * throw: they give code 0, virtual key 255 or no modifier bits. Names are found whatever their
 * case.
 */
#include "framework/platform/key_codes.h"

#include "framework/core/text/string.h"
#include "framework/platform/key_command.h"
#include <gmock/gmock.h>

namespace Zalmo {
namespace {

TEST(KeyCodes, AreFoundByName)
{
    struct Case
    {
        const char* name;
        int32_t code;
        int32_t virtualKey;
    };
    // Several codes may share a virtual key. The asterisk has a code of its own but gives '8', the
    // key it is typed with on a US keyboard, and padenter gives 13 like Return. Some keys lead to
    // a PC key of another name: f13 to VK_SNAPSHOT, help to VK_INSERT. A key may also have a code
    // and no virtual key, as padequal does.
    for (const auto& [name, code, virtualKey] : {
             Case { "", 0, 255 },
             Case { "none", 0, 255 },
             Case { "no such key", 0, 255 },
             Case { " ", 1, 32 },
             Case { "Return", 4, 13 },
             Case { "ENTER", 4, 13 },
             Case { "a", 10, 'A' },
             Case { "Z", 35, 'Z' },
             Case { "1", 40, '1' },
             Case { "0", 49, '0' },
             Case { "asterisk", 57, '8' },
             Case { ")", 59, '0' },
             Case { "/", 70, 191 },
             Case { "plus", 82, 187 },
             Case { "f12", 111, 123 },
             Case { "f13", 112, 44 },
             Case { "help", 130, 45 },
             Case { "pad0", 159, 96 },
             Case { "padmultiply", 163, 106 },
             Case { "padequal", 165, 255 },
             Case { "padclear", 166, 144 },
             Case { "padenter", 167, 13 },
             Case { "$$$/Test/Key=Escape", 99, 27 },
         }) {
        EXPECT_EQ(keyCodeFromName(name), code) << name;
        EXPECT_EQ(keyNameToVirtualKey(name), virtualKey) << name;
    }
    // Besides numbers outside the table these are gaps within it, such as 36 between Z at 35 and
    // the digit 1 at 40.
    for (const int32_t code : { -1, 5, 9, 36, 168, 2147483647 })
        EXPECT_EQ(keyCodeToVirtualKey(code), 255) << code;
}

TEST(KeyCodes, HaveAsManyNamesAsTheyShould)
{
    const auto countNames = [](CObjIDTable& table) {
        int count = 0;
        // The table takes a plain function, so the lambda captures nothing and reaches the count
        // through the context pointer. Returning true goes on to the next entry.
        auto add = [](const char*, uint32_t, uint32_t&, void* context) {
            ++*static_cast<int*>(context);
            return true;
        };
        table.forEach(add, &count);
        return count;
    };
    EXPECT_EQ(countNames(*CKeyStrTable::instance(true)), 159);
    EXPECT_EQ(countNames(*CModStrTable::instance(true)), 17);
}

TEST(KeyModifiers, AreFoundByName)
{
    // Alt is 2, Control 4 and Shift 8, so ctrl+shift is 0xC. Unknown parts are skipped without
    // spoiling the rest.
    for (const auto& [text, bits] : {
             std::pair { "ctrl+shift", 0xCu },
             std::pair { "control", 0x4u },
             std::pair { "shift+something", 0x8u },
             std::pair { "Alt+SHFT", 0xAu },
             std::pair { "+", 0u },
             std::pair { "", 0u },
         })
        EXPECT_EQ(modifiersFromText(text).bits(), bits) << text;
    EXPECT_EQ(modifierFromName("Alt").bits(), 0x2u);
}

TEST(KeyCommand, IsReadAndShown)
{
    struct Case
    {
        const char* text;
        const char* shown;
    };
    // The modifiers are shown in the order Ctrl, Shift, Alt, however they were written; cmd
    // becomes Ctrl and opt becomes Alt.
    for (const auto& [text, shown] : {
             Case { "a", "A" },
             Case { "shift+cmd+A", "Ctrl+Shift+A" },
             Case { "opt+left", "Alt+Left Arrow" },
             Case { "ctrl+alt+shift+backspace", "Ctrl+Shift+Alt+Delete" },
             Case { "ctrl+plus", "Ctrl++" },
             Case { "ctrl+", "" },
             Case { "", "" },
         }) {
        const CKeyCommand command = CKeyCommand::fromText(text);
        // Without a key, as in "ctrl+", the result is false and this earlier text must be gone as
        // well.
        CStr display = "before";
        EXPECT_EQ(command.getDisplayText(display), *shown != 0) << text;
        EXPECT_EQ(display, shown);
    }
}

}
}
