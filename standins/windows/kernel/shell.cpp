#include "standins/windows/shell.h"

#include "standins/windows/kernel/utf8.h"
#include "standins/windows/user/attendant.h"

HINSTANCE ShellExecuteA(HWND, const char* verb, const char* file, const char* parameters, const char*, INT)
{
    constexpr UINT_PTR kNoProgramForIt = 31;
    constexpr UINT_PTR kDone = 33;

    Attendant& attendant = Attendant::instance();
    std::unique_lock guard(attendant.lock);
    const auto handler = attendant.shellHandler;
    guard.unlock();
    std::string command = file ? file : "";
    if (parameters && *parameters)
        command.append(" ").append(parameters);
    const bool isOpened = handler && handler(verb ? verb : "open", command);
    return reinterpret_cast<HINSTANCE>(isOpened ? kDone : kNoProgramForIt);
}

HINSTANCE ShellExecuteW(HWND owner, const WCHAR* verb, const WCHAR* file, const WCHAR* parameters,
    const WCHAR* folder, INT showCommand)
{
    const auto narrowed = [](const WCHAR* text) { return text ? narrow(text) : std::string(); };
    return ShellExecuteA(owner, narrowed(verb ? verb : u"open").c_str(), narrowed(file).c_str(),
        narrowed(parameters).c_str(), narrowed(folder).c_str(), showCommand);
}
