/*
 * Turns the lines of a steps file into actions that can be tried repeatedly. Each reader checks
 * its argument while the file is read and returns a closure, which looks for its window only when
 * called, since earlier steps may have to open it first. A closure that answers false has not
 * found its target yet and can be called again. The table of kinds ties each step name to its
 * reader and also supplies the wording of usage errors and of the help.
 */
#include "standins/host/ui_steps.h"

#include "standins/host/command_line.h"
#include "standins/host/model/text.h"
#include "standins/host/script_elements.h"
#include "standins/host/ui_keys.h"
#include "standins/windows/drawing_driver.h"
#include "standins/windows/input.h"
#include "standins/windows/threads.h"
#include <algorithm>
#include <charconv>

namespace host {

namespace {

using Action = std::function<bool()>;

// Each reader answers no action for an argument that it does not understand.

// A text reaches to the last quotation mark, so that it may contain some.
std::optional<std::u16string> textIn(std::string_view argument)
{
    // The size check keeps a lone quotation mark from serving as both the opening and the closing
    // one, which would make size() - 2 wrap around.
    if (argument.size() < 2 || !argument.starts_with('"') || !argument.ends_with('"'))
        return std::nullopt;
    return toUtf16(argument.substr(1, argument.size() - 2));
}

std::optional<POINT> pointIn(std::string_view argument)
{
    POINT point = {};
    const char* end = argument.data() + argument.size();
    const auto [comma, first] = std::from_chars(argument.data(), end, point.x);
    // The test against end must come before the comma is read. Blanks are not skipped, so "10,20"
    // is a point and "10, 20" is not.
    if (first != std::errc() || comma == end || *comma != ',')
        return std::nullopt;
    const auto [rest, second] = std::from_chars(comma + 1, end, point.y);
    return second == std::errc() && rest == end ? std::optional(point) : std::nullopt;
}

Action readWait(std::string_view argument)
{
    const auto title = textIn(argument);
    if (!title)
        return {};
    return [title = *title] { return WindowsDriver::stateOf(GetActiveWindow()).title == title; };
}

bool click(std::optional<POINT> place, INT times)
{
    if (place)
        WindowsDriver::click(*place, VK_LBUTTON, times);
    return place.has_value();
}

std::optional<POINT> inContent(POINT point)
{
    const RECT content = WindowsDriver::stateOf(GetActiveWindow()).clientArea;
    const POINT place { content.left + point.x, content.top + point.y };
    // The right and bottom edges lie outside. In a content from 100,50 to 300,200 the point 10,20
    // becomes 110,70, while 200,0 is refused because it lands on 300.
    const bool isInside = point.x >= 0 && point.y >= 0 && place.x < content.right && place.y < content.bottom;
    return isInside ? std::optional(place) : std::nullopt;
}

// Tries the text that the driver finds in the window at every call, and a script element of that
// name only after a pause. The closure is mutable because it keeps the time of its last search
// between calls.
template <INT times> Action readClick(std::string_view argument)
{
    // Scripts answer slowly, and a program may look for input thousands of times a second.
    constexpr DWORD kPause = 100;
    if (const auto text = textIn(argument))
        return [text = *text, lastSearch = DWORD { 0 }]() mutable {
            const HWND window = GetActiveWindow();
            if (click(WindowsDriver::findText(window, text), times))
                return true;
            const DWORD now = GetTickCount();
            // The unsigned difference stays right when the tick count wraps around to 0.
            if (now - lastSearch < kPause)
                return false;
            lastSearch = now;
            return click(findElement(window, text), times);
        };
    if (const auto point = pointIn(argument))
        return [point = *point] { return click(inContent(point), times); };
    return {};
}

Action readType(std::string_view argument)
{
    const auto text = textIn(argument);
    if (!text)
        return {};
    return [text = *text] {
        WindowsDriver::type(text);
        return true;
    };
}

Action readKey(std::string_view argument)
{
    const std::vector<INT> keys = keysNamed(argument);
    // Throws here instead of answering no action, so that the message names the key and not just
    // the general usage.
    if (keys.empty())
        throw CommandLine::WrongUsage("there is no key \"" + std::string(argument) + '"');
    return [keys] {
        WindowsDriver::pressKeys(keys);
        return true;
    };
}

Action readClose(std::string_view argument)
{
    if (!argument.empty())
        return {};
    return [] { return click(WindowsDriver::findCloseBox(GetActiveWindow()), 1); };
}

void writePicture(HWND window, const std::string& file)
{
    // Throws rather than answering false, which would have the step tried again until the time is
    // up. UiRunner::begin adds the file and line.
    if (!WindowsDriver::writePng(WindowsDriver::pictureOf(window), file))
        throw std::runtime_error("cannot write " + file);
}

Action readShot(std::string_view argument)
{
    if (argument.empty())
        return {};
    if (!argument.starts_with('"'))
        return [file = std::string(argument)] {
            writePicture(nullptr, file);
            return true;
        };
    // The last quotation mark ends the title, so a title may contain some but the file name after
    // it may not. With a single mark, end is 1 and textIn refuses what is left.
    const std::size_t end = argument.rfind('"') + 1;
    const auto title = textIn(argument.substr(0, end));
    const std::size_t file = argument.find_first_not_of(' ', end);
    if (!title || file == argument.npos)
        return {};
    return [title = *title, file = std::string(argument.substr(file))] {
        const HWND window = WindowsDriver::findWindow(title);
        if (window)
            writePicture(window, file);
        return window != nullptr;
    };
}

// A row of the table: argument and help serve only messages, while read builds the action.
struct Kind
{
    std::string_view name;
    std::string_view argument;
    std::string_view help;
    Action (*read)(std::string_view argument);
};

constexpr Kind kKinds[] = {
    { "wait", "\"TITLE\"", "wait until the window with this title is active", readWait },
    { "click", "\"TEXT\" or X,Y", "click what has this text or name, or a point of the content",
        readClick<1> },
    { "double", "\"TEXT\" or X,Y", "the same with a double click", readClick<2> },
    { "type", "\"TEXT\"", "type the text", readType },
    { "key", "KEY", "press a key, such as Enter, Shift+Tab, Ctrl+A or F5", readKey },
    { "close", "", "click the close box", readClose },
    { "shot", "FILE.png or \"TITLE\" FILE.png", "write a picture of the screen, or of one window", readShot },
};

std::string usageOf(const Kind& kind)
{
    return std::string(kind.name) + (kind.argument.empty() ? "" : " ") + std::string(kind.argument);
}

std::string_view trimmed(std::string_view text)
{
    constexpr std::string_view kBlanks = " \t\r";
    const std::size_t start = std::min(text.find_first_not_of(kBlanks), text.size());
    // For a text of blanks only, find_last_not_of gives npos, and npos + 1 is 0. The start is then
    // the size, so substr answers an empty view whatever the count.
    return text.substr(start, text.find_last_not_of(kBlanks) + 1 - start);
}

Action readStep(std::string_view step)
{
    // Without a blank the whole step is the name and the argument is empty, as for close. A tab
    // does not end the name.
    const std::string_view name = step.substr(0, step.find(' '));
    const auto kind = std::ranges::find(kKinds, name, &Kind::name);
    if (kind == std::end(kKinds))
        throw CommandLine::WrongUsage("there is no step \"" + std::string(name) + '"');
    if (Action action = kind->read(trimmed(step.substr(name.size()))))
        return action;
    throw CommandLine::WrongUsage("a step is written " + usageOf(*kind) + ", not " + std::string(step));
}

}

std::vector<UiStep> readUiSteps(const std::string& file, std::string_view text)
{
    constexpr std::string_view kByteOrderMark = "\xEF\xBB\xBF";
    // The mark would otherwise become part of the first step's name.
    if (text.starts_with(kByteOrderMark))
        text.remove_prefix(kByteOrderMark.size());
    std::vector<UiStep> steps;
    // Empty lines are counted too, so that the numbers match those of the file.
    for (int line = 1; !text.empty(); ++line) {
        const std::size_t end = std::min(text.find('\n'), text.size());
        const std::string_view step = trimmed(text.substr(0, end));
        // The last line may have no newline; end + 1 would then go past the end of the view.
        text.remove_prefix(std::min(end + 1, text.size()));
        if (step.empty())
            continue;
        try {
            // The step is copied, and the closures hold copies as well, because the text may be
            // gone once this function has returned.
            steps.push_back({ line, std::string(step), readStep(step) });
        } catch (const CommandLine::WrongUsage& error) {
            throw CommandLine::WrongUsage(file + ", line " + std::to_string(line) + ": " + error.what());
        }
    }
    return steps;
}

std::string uiStepsHelp()
{
    std::string text;
    for (const Kind& kind : kKinds) {
        std::string usage = usageOf(kind);
        // Pads the usage to 35 characters to align the help, and max keeps a longer one from being
        // cut. The usage of shot has 33 and gets two blanks.
        usage.resize(std::max<std::size_t>(usage.size(), 35), ' ');
        text += "  " + usage + "  " + std::string(kind.help) + '\n';
    }
    return text;
}

}
