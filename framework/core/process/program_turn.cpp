#include "framework/core/process/program_turn.h"

#include "standins/windows/errors.h"
#include "standins/windows/files.h"
#include "standins/windows/mailslots.h"
#include "standins/windows/threads.h"
#include <string>

namespace Zalmo {

ProgramTurn::ProgramTurn(const char* name)
{
    constexpr int kMostAttempts = 5000;

    const std::string mailslot = std::string("\\\\.\\mailslot\\oxbel\\") + name;
    for (int i = 0; i < kMostAttempts; ++i, Sleep(1)) {
        m_mailslot = CreateMailslotA(mailslot.c_str(), 0, 0, nullptr);
        if (m_mailslot != INVALID_HANDLE_VALUE || GetLastError() != ERROR_ALREADY_EXISTS)
            return;
    }
}

ProgramTurn::~ProgramTurn()
{
    CloseHandle(m_mailslot);
}

}
