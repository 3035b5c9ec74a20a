/*
 * Makes lines with #include work by turning them into calls that load the file at execution time.
 * replace() rewrites such lines to __include__("NAME"); and keeps the line ends, so line numbers
 * stay the same. define() puts that function on the global object; when called, it searches for
 * the file, reads it and has the current engine execute it.
 */
#include "standins/engine/scripts/script_includes.h"

#include "standins/engine/file.h"
#include "standins/engine/scripts/engine_implementation.h"
#include "standins/engine/scripts/script_errors.h"
#include "standins/engine/scripts/script_sources.h"
#include "standins/engine/scripts/script_values.h"
#include <limits>

namespace VxScript::Includes {

using VxCore::FileSpec;
using VxCore::String;

namespace {

constexpr std::u16string_view kDirective = u"#include";
// A text that came through a pipe may begin with the mark of its encoding.
constexpr std::u16string_view kBlanks = u" \t\uFEFF";
constexpr std::u16string_view kLineEnds = u"\n\r\u2028\u2029";

std::u16string_view withoutBlanksBefore(std::u16string_view text)
{
    // For a text of blanks alone the search gives npos; min turns that into the size, so the
    // result is empty.
    return text.substr(std::min(text.find_first_not_of(kBlanks), text.size()));
}

// The file name of an include line; empty for any other line. One without quotes ends where a statement or a
// comment would.
std::u16string_view includedName(std::u16string_view line)
{
    line = withoutBlanksBefore(line);
    if (!line.starts_with(kDirective))
        return {};
    line.remove_prefix(kDirective.size());
    const std::u16string_view name = withoutBlanksBefore(line);
    if (name.starts_with(u'"') || name.starts_with(u'\'')) {
        const std::size_t end = name.find(name[0], 1);
        return end == name.npos ? std::u16string_view() : name.substr(1, end - 1);
    }
    // Without quotes a blank must follow the directive: "#includea.js" is left alone, and so is
    // "#include" with nothing behind it.
    if (name.size() == line.size() || name.starts_with(u'<'))
        return {};
    const std::size_t end =
        std::min({ name.find(u';'), name.find(u" //"), name.find(u" /*"), name.find(u"*/") });
    // For "a.js ; x" the cut is at 5 and the last character before it that is no blank at 3, so 4
    // characters remain: "a.js". When no end mark is found, the cut is npos and the whole rest
    // counts.
    return name.substr(0, name.substr(0, end).find_last_not_of(kBlanks) + 1);
}

// A name is no text of a script: its backslashes and quotes stand for themselves.
String inQuotes(std::u16string_view name)
{
    String text = u"\"";
    for (char16_t unit : name) {
        if (unit == u'\\' || unit == u'"')
            text += u'\\';
        text += unit;
    }
    return text + u"\"";
}

}

String replace(const String& text)
{
    std::u16string_view rest = text;
    if (rest.find(kDirective) == rest.npos)
        return text;
    String result;
    while (!rest.empty()) {
        std::size_t end = std::min(rest.find_first_of(kLineEnds), rest.size());
        std::u16string_view line = rest.substr(0, end);
        std::u16string_view name = includedName(line);
        if (name.empty()) {
            result += line;
        } else {
            result += u"__include__(" + inQuotes(name) + u");";
            // The line may be the last one of a comment.
            result += line.substr(std::min(line.find(u"*/"), line.size()));
        }
        // Copies the line end itself, or nothing after the last line. A "\r\n" takes two rounds,
        // the second with an empty line.
        result += rest.substr(end, 1);
        rest.remove_prefix(std::min(end + 1, rest.size()));
    }
    return result;
}

namespace {

// Looks beside the script that includes the file, then along the include path.
FileSpec find(JSContext* context, const String& name, const Engine::Implementation& engine)
{
    std::vector<FileSpec> folders;
    JS::AutoFilename caller;
    if (JS::DescribeScriptedCaller(context, &caller) && caller.get())
        folders.push_back(FileSpec(ScriptSources::fileNameOf(caller.get())).getParent());
    std::u16string_view path = engine.parser.getIncludePath();
    while (!path.empty()) {
        std::size_t end = std::min(path.find(u';'), path.size());
        folders.emplace_back(path.substr(0, end));
        path.remove_prefix(std::min(end + 1, path.size()));
    }
    // The first match wins. Empty entries, as in "a;;b", are skipped; when no folder has the file,
    // the name is tried as it stands.
    for (FileSpec& folder : folders)
        if (!folder.isEmpty() && folder.changePath(name).isFile())
            return folder;
    return FileSpec(name);
}

bool include(JSContext* context, unsigned count, JS::Value* values)
{
    JS::CallArgs arguments = JS::CallArgsFromVp(count, values);
    String name;
    Engine::Implementation* engine = Engine::Implementation::current(context);
    if (!engine || !toText(context, arguments.get(0), name))
        return false;
    Engine::Implementation::Use use(*engine);

    String text;
    FileSpec file = find(context, name, *engine);
    int code = file.isFile() ? VxCore::File(file).getContent(text, std::numeric_limits<int32_t>::max())
                             : VxCore::kFileNotFound;
    if (code != VxCore::kDone) {
        VxCore::Error error;
        error.pushWithArgument(code, name);
        return raise(context, error);
    }
    // The file's absolute URI serves as the script's name, from which find() takes the folder when
    // this file includes others.
    return engine->execute(text, file.getAbsoluteURI(true), 0, arguments.rval());
}

}

bool define(JSContext* context, JS::HandleObject global)
{
    return JS_DefineFunction(context, global, "__include__", guarded<include>, 1, 0) != nullptr;
}

}
