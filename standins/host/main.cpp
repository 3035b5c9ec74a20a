#include "standins/host/session.h"

#include "standins/engine/file_utils.h"
#include "standins/windows/drawing_driver.h"
#include "standins/windows/files.h"
#include <ext/stdio_filebuf.h>
#include <fcntl.h>
#include <filesystem>
#include <iostream>
#include <malloc.h>
#include <sys/resource.h>
#include <unistd.h>

#ifdef __SANITIZE_ADDRESS__
// Fontconfig keeps what it has where the search for leaks does not look.
extern "C" __attribute__((visibility("default"))) const char* __lsan_default_suppressions()
{
    return "leak:libfontconfig";
}
#endif

namespace {

// Scripts may open as many files as the system allows, and messages need some, too.
void allowManyFiles()
{
    rlimit files = {};
    if (getrlimit(RLIMIT_NOFILE, &files) == 0) {
        files.rlim_cur = files.rlim_max;
        setrlimit(RLIMIT_NOFILE, &files);
    }
}

// The editor copies long lists and frees them again, event after event. To give their memory back to the
// system each time would take longer than the work.
void keepFreedMemory()
{
    mallopt(M_TRIM_THRESHOLD, 64 << 20);
    mallopt(M_MMAP_THRESHOLD, 32 << 20);
}

// A file that a script opens would take the number of a missing stream, and get what is written there. Opened
// the wrong way round, they still fail as missing ones do.
void openMissingStreams()
{
    for (const auto& [stream, mode] :
        { std::pair { STDIN_FILENO, O_WRONLY }, { STDOUT_FILENO, O_RDONLY }, { STDERR_FILENO, O_RDONLY } })
        if (fcntl(stream, F_GETFD) < 0)
            open("/dev/null", mode);
}

// Jobs that run at once often share their outputs, and would write into each other's lines. With these
// buffers, a text leaves as a whole when it is flushed; a long one leaves at once and has to bring its line
// feed.
void writeWholeTexts()
{
    std::cout.rdbuf(new __gnu_cxx::stdio_filebuf<char>(stdout, std::ios::out));
    std::cerr.rdbuf(new __gnu_cxx::stdio_filebuf<char>(stderr, std::ios::out));
    std::cerr << std::nounitbuf;
    // What native libraries print still comes between the results.
    setlinebuf(stdout);
}

}

int main(int argc, char** argv)
{
    using namespace host;
    openMissingStreams();
    writeWholeTexts();
    allowManyFiles();
    keepFreedMemory();
    try {
        const CommandLine line = CommandLine::parse({ argv + 1, static_cast<std::size_t>(argc - 1) });
        if (!line.answer.empty()) {
            std::cout << line.answer << std::flush;
            return static_cast<int>(std::cout ? ExitStatus::Succeeded : ExitStatus::Failed);
        }
        WindowsDriver::useRealFonts();
        const std::filesystem::path folder = toHostPath(VxCore::FileUtils::getStartupDir().getPath());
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
