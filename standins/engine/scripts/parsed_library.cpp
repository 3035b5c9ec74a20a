/*
 * Stores the engine's self-hosted code in parsed form and maps it back into memory at a later
 * start. writeParsedLibrary() starts an engine without a cache and lets keep() write what it hands
 * out; openParsedLibrary() maps that file read-only. Both first install the same build
 * description, which ties the data to one script library file.
 */
#include "standins/engine/scripts/parsed_library.h"

#include <dlfcn.h>
#include <fcntl.h>
#include <filesystem>
#include <fstream>
#include <js/BuildId.h>
#include <jsapi.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

namespace VxScript {

namespace {

std::filesystem::path fileOf(const void* function)
{
    Dl_info library {};
    return dladdr(function, &library) && library.dli_fname ? library.dli_fname : "";
}

// A security update keeps the version, but not the file.
bool describeScriptLibrary(JS::BuildIdCharVector* description)
try {
    struct stat file
    {
    };
    if (stat(fileOf(reinterpret_cast<const void*>(&JS_GetImplementationVersion)).c_str(), &file) != 0)
        return false;
    // With version text V, size 1200 and time 1700 this gives "V 1200 1700".
    const std::string text = JS_GetImplementationVersion() + (" " + std::to_string(file.st_size)) + " "
        + std::to_string(file.st_mtime);
    return description->append(text.data(), text.size());
} catch (const std::exception&) {
    // Nothing may go through the library, which then parses the scripts.
    return false;
}

// At file scope because keep() is passed as a plain function and has no parameter for it.
std::ofstream output;

bool keep(JSContext*, JS::SelfHostedCache parsed)
{
    output.write(reinterpret_cast<const char*>(parsed.data()), static_cast<std::streamsize>(parsed.size()));
    return static_cast<bool>(output);
}

}

JS::SelfHostedCache openParsedLibrary()
{
    JS::SetProcessBuildIdOp(describeScriptLibrary);
    const auto path =
        fileOf(reinterpret_cast<const void*>(&openParsedLibrary)).replace_filename(DIRIVO_PARSED_LIBRARY);
    const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0)
        return {};
    struct stat state
    {
    };
    // The engine reads it until the process ends.
    void* const bytes = fstat(file, &state) == 0 && state.st_size > 0
        ? mmap(nullptr, static_cast<size_t>(state.st_size), PROT_READ, MAP_PRIVATE, file, 0)
        : MAP_FAILED;
    // A mapping outlives its descriptor, so the file can be closed whether or not mmap succeeded.
    close(file);
    if (bytes == MAP_FAILED)
        return {};
    return { static_cast<const uint8_t*>(bytes), static_cast<size_t>(state.st_size) };
}

bool writeParsedLibrary(const char* path)
{
    JS::SetProcessBuildIdOp(describeScriptLibrary);
    output.open(path, std::ios::binary | std::ios::trunc);
    if (!output || !JS_Init())
        return false;
    JSContext* const context = JS_NewContext(JS::DefaultHeapMaxBytes);
    const bool isWritten = context && JS::InitSelfHostedCode(context, {}, keep);
    // Closing flushes what is still buffered; a failure sets the stream's state, which the return
    // value tests.
    output.close();
    if (context)
        JS_DestroyContext(context);
    JS_ShutDown();
    return isWritten && output;
}

}
