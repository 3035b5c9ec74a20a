#include "framework/core/errors/debug_report.h"

#include "framework/core/errors/exception.h"
#include "framework/core/process/environment.h"
#include "framework/core/process/process.h"
#include "framework/core/process/process_event.h"
#include "standins/windows/files.h"
#include <string>

namespace Zalmo {

namespace {

constexpr char16_t kLogFile[] = u"/tmp/DebugLog.txt";

// Carries a report to the main thread.
class CDebugEvent : public CProcessEvent
{
public:
    CDebugEvent(const char* message, const char* file, uint32_t line, Then then)
        : CProcessEvent(50)
        , m_message(message)
        , m_file(file)
        , m_line(line)
        , m_then(then)
    {
    }

    void execute() override { reportDebugError(m_message, m_file, m_line, m_then); }

private:
    const char* m_message;
    const char* m_file;
    uint32_t m_line;
    Then m_then;
};

// Each process begins a log of its own. All users can write to the folder, so only a file that was made here
// is written to, never one that lay there.
HANDLE openLog()
{
    static bool isOurs = false;
    if (!isOurs)
        DeleteFileW(kLogFile);
    const HANDLE file = CreateFileW(kLogFile, GENERIC_WRITE, FILE_SHARE_READ, nullptr,
        isOurs ? OPEN_EXISTING : CREATE_NEW, FILE_ATTRIBUTE_NORMAL, nullptr);
    isOurs = file != INVALID_HANDLE_VALUE;
    return file;
}

void appendToLog(const std::string& line)
{
    const HANDLE file = openLog();
    if (file == INVALID_HANDLE_VALUE)
        return;
    SetFilePointer(file, 0, nullptr, FILE_END);
    DWORD written;
    WriteFile(file, line.data(), static_cast<DWORD>(line.size()), &written, nullptr);
    CloseHandle(file);
}

}

void reportDebugError(const char* message, const char* file, uint32_t line, Then then)
{
    if (!isMainThread()) {
        postDebugEvent(message, file, line, then);
        return;
    }
    appendToLog(
        std::string(message ? message : "") + ',' + (file ? file : "") + ',' + std::to_string(line) + '\n');
    if (then == Then::Throw)
        throw CDebugError(message, file, line);
}

void postDebugEvent(const char* message, const char* file, uint32_t line, Then then)
{
    if (CProcess* process = CProcess::getCurrent())
        process->postEvent(std::make_unique<CDebugEvent>(message, file, line, then));
}

}
