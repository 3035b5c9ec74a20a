#include "standins/host/events/shell_command.h"

#include <cerrno>
#include <csignal>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

namespace host {

namespace {

volatile std::sig_atomic_t hasInterrupted = 0;

// Ctrl+C reaches the command, too, which may take it as one of its keys and go on.
class InterruptWatch
{
public:
    InterruptWatch()
    {
        hasInterrupted = 0;
        sigaction(SIGINT, nullptr, &m_former);
        if (m_former.sa_handler == SIG_IGN)
            return;
        struct sigaction action = {};
        action.sa_handler = [](int) { hasInterrupted = 1; };
        sigaction(SIGINT, &action, nullptr);
    }
    ~InterruptWatch() { sigaction(SIGINT, &m_former, nullptr); }
    InterruptWatch(const InterruptWatch&) = delete;
    InterruptWatch& operator=(const InterruptWatch&) = delete;

private:
    struct sigaction m_former = {};
};

// What waitpid says of the shell. One that cannot be started counts as killed.
int statusOf(std::string command)
{
    constexpr int kNotStarted = SIGKILL;
    char shell[] = "sh", option[] = "-c";
    char* const arguments[] = { shell, option, command.data(), nullptr };
    const InterruptWatch watch;
    pid_t process = 0;
    if (posix_spawn(&process, "/bin/sh", nullptr, nullptr, arguments, environ) != 0)
        return kNotStarted;
    int status = kNotStarted;
    while (waitpid(process, &status, 0) < 0 && errno == EINTR) { }
    return status;
}

}

std::optional<int> runShellCommand(const std::string& command)
{
    const int status = statusOf(command);
    // Some programs clean up and exit with a status of their own.
    if (hasInterrupted && status != 0)
        std::raise(SIGINT);
    return WIFEXITED(status) ? std::optional(WEXITSTATUS(status)) : std::nullopt;
}

}
