/*
 * Asks the attendant's shell handler to open a file; without a handler the answer is a failure.
 */
#include "standins/windows/shell.h"

#include "standins/windows/attendant.h"

HINSTANCE ShellExecuteA(HWND, const char* verb, const char* file, const char*, const char*, INT)
{
    constexpr UINT_PTR kNoProgramForIt = 31;
    constexpr UINT_PTR kDone = 33;

    Attendant& attendant = Attendant::instance();
    std::unique_lock guard(attendant.lock);
    // Copied, so that the handler runs without the lock.
    const auto handler = attendant.shellHandler;
    guard.unlock();
    const bool isOpened = handler && handler(verb ? verb : "open", file ? file : "");
    return reinterpret_cast<HINSTANCE>(isOpened ? kDone : kNoProgramForIt);
}
