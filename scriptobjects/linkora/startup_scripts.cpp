#include "scriptobjects/linkora/startup_scripts.h"

#include "scriptobjects/linkora/platform.h"
#include "standins/engine/folder.h"
#include "standins/engine/script_container.h"
#include <algorithm>
#include <set>

namespace VxObjects {

namespace {

using VxCore::FileSpec;
using VxCore::String;

constexpr std::u16string_view kFolder = u"Startup Scripts QV";

bool isVisible(const FileSpec& entry)
{
    return !(entry.getAttributes() & FileSpec::Hidden) && !entry.getName().view().starts_with(u'.');
}

bool isScript(const FileSpec& entry)
{
    const String extension = entry.getExtension();
    return entry.isFile() && (extension == u"jsx" || extension == u"jsxbin");
}

std::vector<FileSpec>& startupScripts()
{
    static std::vector<FileSpec> scripts;
    return scripts;
}

VxCore::Error runFile(const FileSpec& file, VxScript::Engine& engine)
{
    VxScript::ScriptContainer script;
    if (script.compile(file) == VxCore::kDone)
        script.execute(engine);
    engine.clearError();
    return script.getError();
}

}

bool findStartupScripts()
{
    std::vector<FileSpec>& scripts = startupScripts();
    scripts.clear();
    const FileSpec shared = sharedFile(kFolder);
    if (!shared.isFolder())
        return false;
    std::vector<FileSpec> folders = VxCore::Folder::list(shared, u"*");
    std::erase_if(folders, [](const FileSpec& entry) { return !entry.isFolder() || !isVisible(entry); });
    // Of scripts with the same name only the first one runs, and the library has precedence.
    std::ranges::stable_partition(
        folders, [](const FileSpec& folder) { return folder.getName() == u"Library"; });

    std::set<String> names;
    for (const FileSpec& folder : folders)
        for (const FileSpec& file : VxCore::Folder::list(folder, u"*"))
            if (isScript(file) && isVisible(file) && names.insert(file.getName()).second)
                scripts.push_back(file);
    return !scripts.empty();
}

std::vector<ScriptFailure> runStartupScripts(VxScript::Engine& engine)
{
    std::vector<ScriptFailure> failures;
    for (const FileSpec& file : startupScripts())
        if (const VxCore::Error error = runFile(file, engine); !error.isEmpty())
            failures.push_back({ file, error });
    return failures;
}

int runAppScript(std::string_view target, VxScript::Engine& engine)
{
    for (const char* extension : { ".jsx", ".jsxbin" })
        if (const FileSpec file = sharedFile(String(kFolder) + u"/" + String(target) + extension);
            file.isFile())
            return runFile(file, engine).getCode();
    return VxCore::kDone;
}

}
