#include "standins/windows/processes.h"

#include "standins/windows/errors.h"
#include "standins/windows/kernel/command_line.h"
#include "standins/windows/kernel/drives.h"
#include "standins/windows/kernel/kernel_object.h"
#include "standins/windows/kernel/utf8.h"
#include <csignal>
#include <fcntl.h>
#include <poll.h>
#include <spawn.h>
#include <string>
#include <sys/syscall.h>
#include <sys/wait.h>
#include <unistd.h>
#include <vector>

namespace {

class Process : public KernelObject
{
public:
    explicit Process(pid_t id)
        : m_id(id)
    {
    }

    DWORD exitCode() const
    {
        // A child that has ended is still there until its status was asked for.
        int status = 0;
        if (waitpid(m_id, &status, WNOHANG) == m_id)
            return WIFEXITED(status) ? WEXITSTATUS(status) : WTERMSIG(status);
        return isRunning() ? STILL_ACTIVE : 0;
    }

    static bool isThere(pid_t id) { return kill(id, 0) == 0 || errno == EPERM; }

private:
    // One that has ended is still there until its parent has asked for it.
    bool isRunning() const
    {
        const int process = static_cast<int>(syscall(SYS_pidfd_open, m_id, 0));
        if (process < 0)
            return isThere(m_id);
        pollfd end { process, POLLIN, 0 };
        const bool hasEnded = poll(&end, 1, 0) > 0;
        close(process);
        return !hasEnded;
    }

    pid_t m_id;
};

// What a new program starts with.
class SpawnSettings
{
public:
    explicit SpawnSettings(const std::string& folder)
    {
        posix_spawn_file_actions_init(&actions);
        posix_spawnattr_init(&attributes);
        if (!folder.empty())
            posix_spawn_file_actions_addchdir_np(&actions, folder.c_str());
        for (const int stream : { STDIN_FILENO, STDOUT_FILENO, STDERR_FILENO })
            posix_spawn_file_actions_addopen(&actions, stream, "/dev/null", O_RDWR, 0);
        // What this program was started with, such as the lock of a job, would live as long as the new one.
        posix_spawn_file_actions_addclosefrom_np(&actions, STDERR_FILENO + 1);
        posix_spawnattr_setflags(&attributes, POSIX_SPAWN_SETSID);
    }
    ~SpawnSettings()
    {
        posix_spawnattr_destroy(&attributes);
        posix_spawn_file_actions_destroy(&actions);
    }
    SpawnSettings(const SpawnSettings&) = delete;
    SpawnSettings& operator=(const SpawnSettings&) = delete;

    posix_spawn_file_actions_t actions;
    posix_spawnattr_t attributes;
};

}

BOOL CreateProcessW(const WCHAR*, WCHAR* commandLine, SECURITY_ATTRIBUTES*, SECURITY_ATTRIBUTES*, BOOL, DWORD,
    void*, const WCHAR* folder, STARTUPINFOW*, PROCESS_INFORMATION* information)
{
    std::vector<std::string> parts;
    for (const std::u16string& part : splitCommandLine(commandLine))
        parts.push_back(parts.empty() ? hostPathOf(part.c_str()) : narrowName(part));
    if (parts.empty() || parts.front().empty()) {
        SetLastError(ERROR_FILE_NOT_FOUND);
        return FALSE;
    }
    std::vector<char*> arguments;
    for (std::string& part : parts)
        arguments.push_back(part.data());
    arguments.push_back(nullptr);

    const SpawnSettings settings(folder && *folder ? hostPathOf(folder) : std::string());
    pid_t id = 0;
    errno = posix_spawn(
        &id, parts.front().c_str(), &settings.actions, &settings.attributes, arguments.data(), environ);
    if (errno != 0)
        return failWithSystemError();
    *information = { openHandle(std::make_shared<Process>(id)), openHandle(std::make_shared<KernelObject>()),
        static_cast<DWORD>(id), 0 };
    return TRUE;
}

HANDLE OpenProcess(DWORD, BOOL, DWORD processId)
{
    const pid_t id = static_cast<pid_t>(processId);
    if (id > 0 && Process::isThere(id))
        return openHandle(std::make_shared<Process>(id));
    SetLastError(ERROR_INVALID_PARAMETER);
    return nullptr;
}

BOOL GetExitCodeProcess(HANDLE process, DWORD* code)
{
    const auto object = objectOf<Process>(process);
    if (!object)
        return FALSE;
    *code = object->exitCode();
    return TRUE;
}
