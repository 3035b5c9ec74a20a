#include "scriptobjects/libraries/external_object.h"

#include "scriptobjects/libraries/dynamic_library.h"
#include "standins/engine/debugger.h"
#include "standins/engine/file_utils.h"
#include "standins/engine/init_term.h"

namespace VxObjects {

using VxCore::BasicArray;
using VxCore::Error;
using VxCore::FileSpec;
using VxCore::String;
using VxCore::Variant;

namespace {

bool logging = false;

// Each library that was loaded last, by its path in small letters, until the engine library ends.
using Libraries = std::unordered_map<String, VxCore::Ref<DynamicLibComponent>>;
Libraries& loadedLibraries()
{
    static Libraries* libraries = nullptr;
    if (!libraries) {
        libraries = new Libraries;
        VxCore::InitTerm::atExit([] { delete std::exchange(libraries, nullptr); });
    }
    return *libraries;
}

FileSpec inFolder(std::u16string_view folder, const String& name)
{
    FileSpec file = VxCore::FileUtils::getStartupDir();
    file.changePath(folder).changePath(name);
    const String fileName = file.getName();
    if (fileName.view().find(u'.', 1) == std::u16string_view::npos)
        file = FileSpec(file.getPath() + ".dll");
    return file;
}

int refuse(int code, const String& library, Error* error)
{
    if (error)
        error->pushWithArgument(code, library);
    return code;
}

int findLibrary(const String& spec, std::u16string_view folders, FileSpec& found)
{
    constexpr std::u16string_view kPrefix = u"lib:";
    if (!spec.view().starts_with(kPrefix)) {
        ExternalObjectFactory::log("ExtObj: lib: prefix missing\n");
        return VxCore::kNotEvaluated;
    }
    const String name = spec.view().substr(kPrefix.size());
    found = FileSpec(name);
    if (found.isFile())
        return VxCore::kDone;
    while (!folders.empty()) {
        const std::u16string_view folder = folders.substr(0, folders.find(u';'));
        folders.remove_prefix(std::min(folder.size() + 1, folders.size()));
        if (folder.empty())
            continue;
        found = inFolder(folder, name);
        ExternalObjectFactory::log("ExtObj: trying " + found.getPath());
        if (found.isFile())
            return VxCore::kDone;
    }
    return VxCore::kFileNotFound;
}

}

ExternalObject::ExternalObject(const String& searchFolders)
    : LiveObject("ExternalObject")
    , m_searchFolders(searchFolders)
{
}

int ExternalObject::initialize(const BasicArray& arguments, Error* error)
{
    FileSpec file;
    const String spec = arguments[0].toString();
    if (findLibrary(spec, m_searchFolders, file) != VxCore::kDone)
        return refuse(VxCore::kNotEvaluated, spec, error);

    VxCore::Ref<DynamicLibComponent>& loaded = loadedLibraries()[file.getPath().toLower()];
    if (loaded && loaded->isAtWork())
        return addComponent(loaded.get());
    const auto library = VxCore::Ref<DynamicLibComponent>::adopt(new DynamicLibComponent);
    if (const int code = library->load(file, arguments))
        return refuse(code, file.getPath(), error);
    loaded = library;
    return addComponent(library.get());
}

struct ExternalObjectFactory::Members
{
    static void search(ExternalObjectFactory& factory, const BasicArray& arguments, Variant& result)
    {
        if (arguments[0].isUndefined())
            throw Error(VxCore::kMissingArgument);
        FileSpec file;
        if (findLibrary(arguments[0].toString(), factory.m_searchFolders, file) == VxCore::kDone)
            result = file;
    }

    static constexpr Plexa::ComponentRow<ExternalObjectFactory> kRows[] = {
        { "searchFolders", 1000002, 0x10042, "string/tA semicolon-separated list of search folders.",
            [](ExternalObjectFactory& factory, Variant& value) { value = factory.m_searchFolders; },
            [](ExternalObjectFactory& factory, const Variant& value) {
                factory.m_searchFolders = value.toString();
            } },
        { "log", 1000001, 0x10042, "boolean/tSet to true for logging to the debug output.",
            [](ExternalObjectFactory&, Variant& value) { value = logging; },
            [](ExternalObjectFactory&, const Variant& value) { logging = value.toBoolean(); } },
        { "search", 1000003, 0x10005, "search for an externalobject/tAn externalobject spec.", search },
    };
    static const Table kTable;
};
constinit const ExternalObjectFactory::Table ExternalObjectFactory::Members::kTable(kRows);

ExternalObjectFactory::ExternalObjectFactory()
    : TableObject("ExternalObject", Members::kTable)
{
}

int ExternalObjectFactory::clone(LiveObject*& copy)
{
    copy = new ExternalObject(m_searchFolders);
    return VxCore::kDone;
}

bool ExternalObjectFactory::isLogging()
{
    return logging && VxScript::Engine::getCurrent();
}

void ExternalObjectFactory::log(const String& message)
{
    if (!isLogging())
        return;
    VxScript::Engine& engine = *VxScript::Engine::getCurrent();
    if (VxScript::Debugger* const debugger = engine.getDebugger())
        debugger->print(engine, message);
    else
        VxScript::Debugger::printToConsole(message);
}

}
