#include "standins/host/session.h"

#include "standins/windows/drawing_driver.h"
#include <filesystem>
#include <iostream>
#include <sys/resource.h>

#ifdef __SANITIZE_ADDRESS__
// Fontconfig keeps what it has where the search for leaks does not look.
extern "C" __attribute__((visibility("default"))) const char* __lsan_default_suppressions()
{
    return "leak:libfontconfig";
}
#endif

// Scripts may open as many files as the system allows, and messages need some, too.
static void allowManyFiles()
{
    rlimit files = {};
    if (getrlimit(RLIMIT_NOFILE, &files) == 0) {
        files.rlim_cur = files.rlim_max;
        setrlimit(RLIMIT_NOFILE, &files);
    }
}

int main(int argc, char** argv)
{
    using namespace host;
    allowManyFiles();
    try {
        const CommandLine line = CommandLine::parse({ argv + 1, static_cast<std::size_t>(argc - 1) });
        if (line.wantsHelp) {
            std::cout << CommandLine::help() << std::flush;
            return static_cast<int>(std::cout ? ExitStatus::Succeeded : ExitStatus::Failed);
        }
        WindowsDriver::useRealFonts();
        const auto folder = std::filesystem::read_symlink("/proc/self/exe").parent_path();
        return static_cast<int>(
            runSession(line, Plugin::load(folder / "libdirivo.so"), std::cout, std::cerr));
    } catch (const CommandLine::WrongUsage& usage) {
        std::cerr << "lumivorex: " << usage.what() << " (--help tells more)\n";
        return static_cast<int>(ExitStatus::WrongUsage);
    } catch (const std::exception& error) {
        std::cerr << "lumivorex: " << error.what() << '\n';
        return static_cast<int>(ExitStatus::Failed);
    }
}
