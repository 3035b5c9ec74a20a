#include "standins/engine/dialogs.h"

#include "standins/engine/scripts/script_runtime.h"
#include "standins/windows/message_box.h"
#include "standins/windows/messages.h"
#include "standins/windows/threads.h"
#include "standins/windows/window.h"
#include "standins/windows/window_messages.h"
#include <jsfriendapi.h>
#include <utility>

namespace VxCore {

namespace {

std::function<void(bool)>& modalityCallback()
{
    static auto& callback = *new std::function<void(bool)>;
    return callback;
}

std::function<bool(const String&, const String&, String&)>& promptHandler()
{
    static auto& handler = *new std::function<bool(const String&, const String&, String&)>;
    return handler;
}

Dialogs::MessageHandler& messageHandler()
{
    static auto& handler = *new Dialogs::MessageHandler;
    return handler;
}

int openDialogs = 0;

void tellModality(bool isModal)
{
    // A copy: the callback may be replaced while it runs.
    if (auto callback = modalityCallback())
        callback(isModal);
}

}

DialogModality::DialogModality()
{
    if (VxScript::ScriptRuntime* runtime = VxScript::ScriptRuntime::get())
        m_promises = std::make_shared<VxScript::PromiseJobs::DuringDialog>(runtime->promiseJobs());
    if (openDialogs++ == 0)
        tellModality(true);
}

DialogModality::~DialogModality()
{
    if (--openDialogs == 0)
        tellModality(false);
}

namespace {

INT showBox(const String& title, const String& text, UINT style)
{
    DialogModality modality;
    return MessageBoxW(GetActiveWindow(), text.data(), title.data(), style | MB_TASKMODAL);
}

}

void Dialogs::alert(const String& title, const String& text, bool errorIcon)
{
    showBox(title, text, MB_OK | (errorIcon ? MB_ICONERROR : MB_ICONINFORMATION));
}

bool Dialogs::confirm(const String& title, const String& text, bool noIsDefault)
{
    return showBox(title, text, MB_YESNO | MB_ICONQUESTION | (noIsDefault ? MB_DEFBUTTON2 : 0)) == IDYES;
}

bool Dialogs::prompt(const String& title, const String& text, String& answer)
{
    DialogModality modality;
    auto handler = promptHandler();
    return handler && handler(title, text, answer);
}

void Dialogs::setPromptHandler(std::function<bool(const String&, const String&, String&)> handler)
{
    promptHandler() = std::move(handler);
}

bool Dialogs::isModal()
{
    return openDialogs > 0;
}

namespace {

// Its user may be at work in another program. Then no window here is the active one.
HWND frontDialog()
{
    HWND dialog = GetActiveWindow();
    const auto find = [](HWND window, LPARAM found) -> BOOL {
        if (!IsWindowVisible(window) || !IsWindowEnabled(window))
            return TRUE;
        *reinterpret_cast<HWND*>(found) = window;
        return FALSE;
    };
    if (!dialog)
        EnumThreadWindows(GetCurrentThreadId(), find, reinterpret_cast<LPARAM>(&dialog));
    return dialog;
}

}

void Dialogs::cancel()
{
    const HWND dialog = isModal() ? frontDialog() : nullptr;
    if (!dialog)
        return;
    PostMessageW(dialog, WM_CLOSE, 0, 0);
    // A question with two answers has no close box.
    PostMessageW(dialog, WM_COMMAND, IDNO, 0);
}

Dialogs::MessageHandler Dialogs::setMessageHandler(MessageHandler handler)
{
    return std::exchange(messageHandler(), std::move(handler));
}

void Dialogs::handleMessages(Messages wanted)
{
    // A copy: the handler may be replaced while it runs.
    if (const auto handler = messageHandler())
        return handler(wanted);
    MSG message;
    const auto next = [&] {
        return wanted == Messages::TakeAll ? PeekMessageW(&message, nullptr, 0, 0, PM_REMOVE)
                                           : GetMessageW(&message, nullptr, 0, 0) > 0;
    };
    while (next()) {
        TranslateMessage(&message);
        DispatchMessageW(&message);
        if (wanted == Messages::WaitForNext)
            return;
    }
}

void Dialogs::continuePromises()
{
    if (VxScript::ScriptRuntime* runtime = VxScript::ScriptRuntime::get())
        js::RunJobs(runtime->context());
}

std::function<void(bool)> Dialogs::setAppModalityCallback(std::function<void(bool)> callback)
{
    return std::exchange(modalityCallback(), std::move(callback));
}

}
