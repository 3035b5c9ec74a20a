#include "standins/engine/error_texts.h"
#include <unordered_map>

namespace VxCore::ErrorTexts {

namespace {
struct Definition
{
    String text;
    String second;
};
using Definitions = std::unordered_map<int, Definition>;
}

namespace {

// Never destroyed: errors are still made while the process ends.
Definitions& definitions()
{
    static Definitions& all = *new Definitions {
        { 1, { "Failed: %1", {} } },
        { 2, { "%1 is undefined", {} } },
        { 7, { "Refused: %1", {} } },
        { 8, { "Cannot be evaluated: %1", {} } },
        { 19, { "Bad argument: %1", {} } },
        { 20, { "Missing argument: %1", {} } },
        { 21, { "%1 is not an object", {} } },
        { 22, { "%1 cannot be copied", {} } },
        { 24, { "%1 is not a function", {} } },
        { 25, { "Syntax error: %1", {} } },
        { 32, { "Not possible here: %1", {} } },
        { 37, { "Not a character of the encoding: %1", {} } },
        { 38, { "Text ends within a character: %1", {} } },
        { 41, { "%1 is out of range", {} } },
        { 45, { "%1 is no longer valid", {} } },
        { 46, { "%1 is read-only", {} } },
        { 47, { "%1 has the wrong type", {} } },
        { 48, { "File or folder does not exist: %1", {} } },
        { 50, { "Not open: %1", {} } },
        { 52, { "Cannot be opened, read or written: %1", {} } },
        { 53, { "Access denied: %1", {} } },
        { 55, { "Not supported: %1", {} } },
        { 56, { "No connection: %1", {} } },
        { 57, { "No such engine: %1", {} } },
        { 58, { "Timed out: %1", {} } },
        { 59, { "Transfer failed: %1", {} } },
        { 78, { "Saved state does not fit: %1", {} } },
        { -28, { "Out of memory", {} } },
        { -29, { "Unexpected failure: %1", {} } },
        { -33, { "Internal error: %1", {} } },
        { -34, { "Script stopped", {} } },
        { -36, { "Not available: %1", {} } },
        { 551, { "The dialogs cannot be started or ended", {} } },
        { 5001, { "JavaScript execution error. %1", "Script Error" } },
    };
    return all;
}

}

const String* find(int code)
{
    auto found = definitions().find(code);
    return found == definitions().end() ? nullptr : &found->second.text;
}

const String* findSecond(int code)
{
    auto found = definitions().find(code);
    return found == definitions().end() ? nullptr : &found->second.second;
}

void define(int code, const String& text, const String& second)
{
    definitions()[code] = { text, second };
}

void undefine(int code)
{
    definitions().erase(code);
}

String fillIn(String text, const String& value)
{
    std::u16string_view whole = text;
    std::size_t mark = whole.find(u"%1");
    if (mark == whole.npos)
        return text;
    String before = whole.substr(0, mark);
    String after = whole.substr(mark + 2);

    if (value.isEmpty()) {
        if (before.isEmpty())
            return "Value" + after;
        if (after.isEmpty() && before.view().ends_with(u": "))
            return before.view().substr(0, mark - 2);
        return before.trimmed() + after;
    }
    // Some callers give a whole sentence that begins with the colon.
    if (before.view().ends_with(u": ") && value.view().starts_with(u": "))
        return before + value.view().substr(2) + after;
    return before + value + after;
}

}
