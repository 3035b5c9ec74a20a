/*
 * Turns the program's arguments into a CommandLine, or throws WrongUsage with a line for the user.
 * parse looks each argument up in kOptions, whose rows hold a name, a placeholder for the value
 * and a function that stores that value; the functions above the table check it first. Rules that
 * concern several options wait until all arguments are read, so the order of the options does not
 * matter to them. help prints the same table, so a new row is both understood and explained.
 */
#include "standins/host/command_line.h"

#include "standins/host/model/application.h"
#include "standins/host/model/text.h"
#include "standins/host/model/type_ids.h"
#include "standins/host/ui_steps.h"
#include <algorithm>
#include <charconv>
#include <cmath>

namespace host {

namespace {

using WrongUsage = CommandLine::WrongUsage;

// Takes a number off the front of the text; false when there is none.
template <class Number> bool take(std::string_view& text, Number& number)
{
    // Takes the longest number at the front: of "400x300" it reads 400 and "x300" stays. Blanks
    // and a plus sign are not skipped, and a number out of range is an error. After an error both
    // the text and the number are as before.
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc())
        return false;
    text.remove_prefix(end - text.data());
    return true;
}

bool take(std::string_view& text, char character)
{
    if (!text.starts_with(character))
        return false;
    text.remove_prefix(1);
    return true;
}

void addDocument(CommandLine& line, std::string_view value)
{
    std::string_view rest = value;
    int width = 0, height = 0;
    // "inf" and "nan" are read as numbers too, but isSize stops them: nan is not above 0, and inf
    // makes the longest side 0 points, which is not normal. A resolution so small that the
    // division overflows fails there as well.
    double resolution = 72;
    // Each take shortens the rest, from left to right. Without an @ the resolution stays 72; after
    // one, a number must follow.
    const bool isRead = take(rest, width) && take(rest, 'x') && take(rest, height)
        && (!take(rest, '@') || take(rest, resolution));
    // The document gets its size on paper, which has to be a number.
    const bool isSize = std::min(width, height) > 0 && std::max(width, height) <= kLongestSide
        && resolution > 0 && std::isnormal(kLongestSide * 72 / resolution);
    // Comparing isNamed with rest.empty() below catches two mistakes at once: a colon with no name
    // after it, and leftover characters without a colon, as in "400x300abc".
    const bool isNamed = take(rest, ':');
    if (!isRead || !isSize || isNamed == rest.empty())
        throw WrongUsage(
            "--new wants a size up to 30000x30000, such as 400x300, 400x300@300 or 400x300:Name, not \""
            + std::string(value) + "\"");

    // At a resolution of 300, 400 pixels are 400 * 72 / 300 = 96 points; at 72 they are 400.
    const auto points = [&](int pixels) { return UnitDouble { '#Rlt', pixels * 72 / resolution }; };
    Descriptor description {
        { 'Rslt', UnitDouble { '#Rsl', resolution } },
        { 'Wdth', points(width) },
        { 'Hght', points(height) },
    };
    // Without a name the key is left out, and Document makes up a title.
    if (isNamed)
        description.put('Nm  ', toUtf16(rest));
    line.documents.push_back(std::move(description));
}

void setDialogMode(CommandLine& line, std::string_view value)
{
    static constexpr std::pair<std::string_view, DialogMode> modes[] = {
        { "none", DialogMode::None },
        { "errors", DialogMode::ErrorsOnly },
        { "all", DialogMode::All },
    };
    const auto mode = std::ranges::find(modes, value, [](const auto& mode) { return mode.first; });
    if (mode == std::end(modes))
        throw WrongUsage("--dialogs is none, errors or all, not \"" + std::string(value) + "\"");
    line.dialogMode = mode->second;
}

void setHostProperty(CommandLine& line, std::string_view value)
{
    int64_t number = 0;
    // UIBR=3 leaves "=3". For a value shorter than four characters, min keeps substr from
    // throwing; the rest is then empty and is refused for its missing "=".
    std::string_view rest = value.substr(std::min<std::size_t>(4, value.size()));
    if (!take(rest, '=') || !take(rest, number) || !rest.empty())
        throw WrongUsage("--host wants a key of four characters and a number, such as UIBR=3, not \""
            + std::string(value) + "\"");
    line.hostProperties[typeID(value.substr(0, 4))] = number;
}

struct Option
{
    std::string_view name;
    // What the option is followed by; empty when it stands alone.
    std::string_view value;
    std::string_view help;
    // Gets an empty value when the option stands alone. Lambdas without captures convert to this
    // plain pointer, which lets the table be constexpr.
    void (*apply)(CommandLine& line, std::string_view value);
};

void waitForMessages(CommandLine& line, std::string_view)
{
    line.waitsForMessages = true;
}

constexpr Option kOptions[] = {
    { "-e", "TEXT", "script text in place of a file; may be repeated",
        [](CommandLine& line, std::string_view value) {
            line.scripts.push_back({ CommandLine::Script::Text, std::string(value) });
        } },
    { "--new", "400x300[@DPI][:NAME]", "open a new document first; may be repeated, the last one is active",
        addDocument },
    { "--dialogs", "none|errors|all", "which dialogs the scripts may show; none without this option",
        setDialogMode },
    { "--log", "FILE", "append every event played as a line of JSON; - is standard error",
        [](CommandLine& line, std::string_view value) { line.logFile = value; } },
    { "--log-reads", "", "log every property read as well",
        [](CommandLine& line, std::string_view) { line.logsReads = true; } },
    { "--host", "KEY=VALUE", "set a property of the editor, such as UIBR=3", setHostProperty },
    { "--ui", "FILE", "drive the windows with the steps in the file, see below",
        [](CommandLine& line, std::string_view value) { line.stepsFile = value; } },
    { "--display", "", "show the screen in a window, and take mouse and keyboard from there",
        [](CommandLine& line, std::string_view) { line.wantsDisplay = true; } },
    { "--serve", "", "then wait for messages from other programs, until Ctrl+C", waitForMessages },
    // How programs start each other for a message.
    { "-specifier", "NAME", "wait for messages, as --serve does", waitForMessages },
    { "/Automation", "", "the same, for a program that asks for the editor's objects", waitForMessages },
    { "-instance", "NUMBER", "the copy of the editor that is meant", [](CommandLine&, std::string_view) {} },
    { "-nostartupscreen", "",
        "then end after ten minutes without a message, unless there are unsaved changes",
        [](CommandLine&, std::string_view) {} },
    { "--", "", "what follows are script files, also when their names begin with -",
        [](CommandLine&, std::string_view) {} },
    { "--version", "", "show the version",
        [](CommandLine& line, std::string_view) { line.answer = toUtf8(kProgramVersion) + '\n'; } },
    { "--help", "", "show this",
        [](CommandLine& line, std::string_view) { line.answer = CommandLine::help(); } },
};

}

CommandLine CommandLine::parse(std::span<const char* const> arguments)
{
    CommandLine line;
    bool areOptionsOver = false;
    for (auto argument = arguments.begin(); argument != arguments.end(); ++argument) {
        const std::string_view text = *argument;
        // Searched before the first character is looked at, or /Automation would pass for a script
        // file. Names must match in full, so --log=FILE is unknown.
        const auto option = std::ranges::find(kOptions, text, &Option::name);
        if (areOptionsOver || (option == std::end(kOptions) && !text.starts_with('-'))) {
            line.scripts.push_back({ Script::File, std::string(text) });
            continue;
        }
        if (option == std::end(kOptions))
            throw WrongUsage("there is no option " + std::string(text));
        // Moves the loop on to the value, so that it is not read again as an argument. The value
        // may itself begin with -, as in -e -1.
        if (!option->value.empty() && ++argument == arguments.end())
            throw WrongUsage(std::string(text) + " must be followed by " + std::string(option->value));
        option->apply(line, option->value.empty() ? std::string_view() : *argument);
        // Stays true once set: from then on the branch above takes every argument, even one like
        // --help, as a script file.
        areOptionsOver = text == "--";
    }
    // --help and --version pass because they have filled the answer, and a program that waits for
    // messages needs no script.
    if (line.scripts.empty() && line.answer.empty() && !line.waitsForMessages)
        throw WrongUsage("there is nothing to run: name a script file, or give -e TEXT");
    if (line.logsReads && line.logFile.empty())
        throw WrongUsage("--log-reads goes with --log FILE");
    if (line.waitsForMessages && !line.stepsFile.empty())
        throw WrongUsage("--ui ends with its last step, and --serve does not end");
    return line;
}

std::string CommandLine::help()
{
    std::string text =
        "Runs scripts in the editor, one after the other. The first one that fails ends the run.\n\n"
        "  lumivorex [OPTION ...] SCRIPT ...\n\n";
    for (const Option& option : kOptions) {
        std::string usage = std::string(option.name) + ' ' + std::string(option.value);
        // Pads short usages to 30 columns to line up the help texts; max keeps a longer one from
        // being cut.
        usage.resize(std::max<std::size_t>(usage.size(), 30), ' ');
        text += "  " + usage + "  " + std::string(option.help) + '\n';
    }
    text +=
        "\nSteps of --ui, one a line. They are carried out when the editor waits for input, and one at each\n"
        "app.refresh(). Each has to be possible within 10 seconds:\n\n"
        + uiStepsHelp();
    return text
        + "\nThe result of each script goes to standard output. The exit status is 0, 1 after an error, 2 "
          "when a\n"
          "script answers \"cancel\", and 64 when the program is called wrongly.\n\n"
          "What is kept, and drive C: of the scripts, is in the folder that DIRIVO_HOME names, or else in\n"
          "~/.local/share/dirivo.\n";
}

}
