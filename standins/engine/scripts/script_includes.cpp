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
constexpr std::u16string_view kBlanks = u" \t";
constexpr std::u16string_view kLineEnds = u"\n\r\u2028\u2029";
constexpr int kNoSuchFile = 48;

// The quoted file name of an include line with its quotes; empty for any other line.
std::u16string_view quotedName(std::u16string_view line)
{
    line.remove_prefix(std::min(line.find_first_not_of(kBlanks), line.size()));
    if (!line.starts_with(kDirective))
        return {};
    line.remove_prefix(kDirective.size());
    line.remove_prefix(std::min(line.find_first_not_of(kBlanks), line.size()));
    if (line.empty() || (line[0] != u'"' && line[0] != u'\''))
        return {};
    std::size_t end = line.find(line[0], 1);
    return end == line.npos ? std::u16string_view() : line.substr(0, end + 1);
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
        std::u16string_view name = quotedName(line);
        if (name.empty()) {
            result += line;
        } else {
            result += u"__include__(";
            // A name is no text of a script: its backslashes stand for themselves.
            for (char16_t unit : name)
                result += unit == u'\\' ? std::u16string_view(u"\\\\") : std::u16string_view(&unit, 1);
            result += u");";
        }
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
                             : kNoSuchFile;
    if (code != VxCore::kDone) {
        VxCore::Error error;
        error.pushWithArgument(code, name);
        return raise(context, error);
    }
    return engine->execute(text, file.getAbsoluteURI(true), 0, arguments.rval());
}

}

bool define(JSContext* context, JS::HandleObject global)
{
    return JS_DefineFunction(context, global, "__include__", include, 1, 0) != nullptr;
}

}
