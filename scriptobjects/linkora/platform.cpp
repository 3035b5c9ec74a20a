#include "scriptobjects/linkora/platform.h"

#include "standins/engine/file_utils.h"
#include "standins/windows/files.h"
#include "standins/windows/memory.h"
#include "standins/windows/processes.h"
#include "standins/windows/shell.h"
#include "standins/windows/text.h"
#include "standins/windows/threads.h"
#include "standins/windows/window.h"
#include <chrono>
#include <ctime>

namespace VxObjects {

namespace {

VoString lowerLocaleText(DWORD kind)
{
    WCHAR text[16] = {};
    if (GetLocaleInfoW(LOCALE_USER_DEFAULT, kind, text, std::size(text)) == 0)
        return {};
    CharLowerBuffW(text, std::size(text));
    return toUTF8(text);
}

bool openAddress(std::string_view address)
{
    // The shell's highest code for a failure.
    constexpr UINT_PTR kLibraryNotFound = 32;

    const std::u16string whole = toUTF16(VoString(address) + "?sender=" + Linkora::mainEndpointName());
    const HINSTANCE result = ShellExecuteW(nullptr, u"open", whole.c_str(), nullptr, nullptr, SW_SHOWNORMAL);
    return reinterpret_cast<UINT_PTR>(result) > kLibraryNotFound;
}

bool isUsable(HWND window)
{
    return IsWindowEnabled(window) && GetWindow(window, GW_CHILD)
        && GetWindowLongPtrW(window, GWL_STYLE) & WS_SYSMENU;
}

}

VoString localeCode()
{
    const VoString language = lowerLocaleText(LOCALE_SISO639LANGNAME);
    if (language.empty())
        return "en_us";
    const VoString country = lowerLocaleText(LOCALE_SISO3166CTRYNAME);
    return country.empty() ? language : language + "_" + country;
}

double nowMilliseconds()
{
    const std::chrono::duration<double, std::milli> now = std::chrono::steady_clock::now().time_since_epoch();
    return now.count();
}

int64_t nowSeconds()
{
    return std::time(nullptr);
}

VoString timeText(int64_t seconds)
{
    const time_t time = seconds;
    tm local = {};
    char text[30];
    return localtime_r(&time, &local) ? VoString(text, std::strftime(text, sizeof text, "%H:%M:%S", &local))
                                      : VoString();
}

bool isProcessAlive(uint32_t processId)
{
    const HANDLE process =
        processId ? OpenProcess(PROCESS_QUERY_INFORMATION | PROCESS_VM_READ, FALSE, processId) : nullptr;
    if (!process)
        return false;
    DWORD code = 0;
    const bool isAlive = GetExitCodeProcess(process, &code) && code == STILL_ACTIVE;
    CloseHandle(process);
    return isAlive;
}

VoString ownCommandLine()
{
    VoString line;
    INT count = 0;
    WCHAR** arguments = CommandLineToArgvW(GetCommandLineW(), &count);
    for (INT i = 1; arguments && i < count; ++i)
        line += (i == 1 ? "" : " ") + toUTF8(arguments[i]);
    LocalFree(arguments);
    return line;
}

std::optional<uint32_t> launchApplication(
    std::string_view path, std::string_view arguments, Linkora::Activate activate)
{
    if (path.empty())
        return {};
    if (path.starts_with("https://"))
        return openAddress(path) ? std::optional(0u) : std::nullopt;

    const VoString bare(path.starts_with('"') ? path.substr(1, path.find('"', 1) - 1) : path);
    std::u16string commandLine = toUTF16('"' + bare + '"');
    if (!arguments.empty())
        commandLine += u' ' + toUTF16(arguments);
    const std::size_t end = bare.find_last_of("\\/");
    const std::u16string folder = toUTF16(bare.substr(0, end == bare.npos ? 0 : end));

    STARTUPINFOW startup = { sizeof startup, STARTF_USESHOWWINDOW,
        static_cast<WORD>(activate == Linkora::Activate::Yes ? SW_SHOW : SW_SHOWMINNOACTIVE) };
    PROCESS_INFORMATION process = {};
    if (!CreateProcessW(nullptr, commandLine.data(), nullptr, nullptr, FALSE, DETACHED_PROCESS, nullptr,
            folder.c_str(), &startup, &process))
        return {};
    CloseHandle(process.hThread);
    CloseHandle(process.hProcess);
    return process.dwProcessId;
}

VoString resolveShortcut(std::string_view path)
{
    constexpr std::u16string_view kLongPathPrefix = u"\\\\?\\";

    const HANDLE file = CreateFileW(toUTF16(path).c_str(), 0, FILE_SHARE_READ | FILE_SHARE_WRITE, nullptr,
        OPEN_EXISTING, FILE_ATTRIBUTE_NORMAL, nullptr);
    if (file == INVALID_HANDLE_VALUE)
        return VoString(path);
    WCHAR target[8192] = {};
    const DWORD length = GetFinalPathNameByHandleW(file, target, std::size(target), 0);
    CloseHandle(file);
    std::u16string_view found(target, length < std::size(target) ? length : 0);
    if (found.starts_with(kLongPathPrefix))
        found.remove_prefix(kLongPathPrefix.size());
    return found.empty() ? VoString(path) : toUTF8(found);
}

VxCore::FileSpec sharedFile(const VxCore::String& path)
{
    using VxCore::FileUtils;

    VxCore::FileSpec file = FileUtils::getSpecialDir(FileUtils::SharedScripts);
    // A relative path alone would mean the current folder.
    return file.isEmpty() ? file : file.changePath(u"Oxbel/" + path);
}

void bringToFront(std::string_view windowClass, FrontWindow wanted)
{
    HWND window = windowClass.empty() ? nullptr : FindWindowW(toUTF16(windowClass).c_str(), nullptr);
    if (!window)
        return;
    if (wanted == FrontWindow::AnyUsable) {
        HWND usable = nullptr;
        EnumThreadWindows(
            GetWindowThreadProcessId(window, nullptr),
            [](HWND candidate, LPARAM found) {
                if (!isUsable(candidate))
                    return TRUE;
                *reinterpret_cast<HWND*>(found) = candidate;
                return FALSE;
            },
            reinterpret_cast<LPARAM>(&usable));
        if (!usable)
            return;
        const HWND owner = GetWindow(usable, GW_OWNER);
        window = owner ? owner : usable;
    }
    ShowWindow(window, IsIconic(window) ? SW_SHOWNORMAL : SW_SHOW);
    SetForegroundWindow(window);
}

}
