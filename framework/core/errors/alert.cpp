#include "framework/core/errors/alert.h"

#include "framework/core/process/process.h"
#include "framework/core/process/view_hooks.h"
#include "framework/core/values/framework_ids.h"
#include "standins/windows/message_box.h"

namespace Zalmo {

namespace {

// The buttons of a box, and the ids that make its second and its third button the default.
struct Buttons
{
    UINT style;
    CObjID second;
    CObjID third;
};

Buttons buttonsOf(AlertButtons buttons)
{
    const FrameworkIDs& ids = frameworkIDs();
    switch (buttons) {
    case AlertButtons::OkCancel:
        return { MB_OKCANCEL, ids.alertCancel, {} };
    case AlertButtons::YesNo:
        return { MB_YESNO, ids.alertOther, {} };
    case AlertButtons::YesNoCancel:
        return { MB_YESNOCANCEL, ids.alertOther, ids.alertCancel };
    case AlertButtons::RetryCancel:
        return { MB_RETRYCANCEL, ids.alertCancel, {} };
    case AlertButtons::AbortRetryIgnore:
        return { MB_ABORTRETRYIGNORE, ids.alertOk, ids.alertOther };
    case AlertButtons::Ok:
        break;
    }
    return { MB_OK, {}, {} };
}

UINT defaultOf(const Buttons& buttons, CObjID id)
{
    if (!id)
        return 0;
    return id == buttons.second ? MB_DEFBUTTON2 : id == buttons.third ? MB_DEFBUTTON3 : 0;
}

CObjID idOfAnswer(INT answer)
{
    switch (answer) {
    case IDOK:
    case IDYES:
    case IDRETRY:
        return frameworkIDs().alertOk;
    case IDNO:
    case IDIGNORE:
        return frameworkIDs().alertOther;
    default:
        return frameworkIDs().alertCancel;
    }
}

HWND defaultOwner()
{
    CProcess* process = CProcess::getCurrent();
    return process && GetActiveWindow() ? process->getWindowHandle() : nullptr;
}

class Modal
{
public:
    // What has begun counts, also when the process fails to take note of it.
    Modal()
    {
        try {
            ViewHooks::current().beginModal();
        } catch (...) {
            end();
            throw;
        }
    }
    Modal(const Modal&) = delete;
    Modal& operator=(const Modal&) = delete;
    ~Modal() { end(); }

private:
    static void end()
    {
        try {
            ViewHooks::current().endModal();
        } catch (...) {
            // The box is gone, and its answer counts.
        }
    }
};

}

CObjID showNativeAlert(AlertButtons buttons, AlertIcon icon, AlertModality modality, const CStr& message,
    const CStr& explanation, const CStr& title, CObjID defaultButton, HWND owner)
{
    static constexpr UINT kIcons[] = { 0, MB_ICONINFORMATION, MB_ICONQUESTION, MB_ICONWARNING, MB_ICONERROR };
    static constexpr UINT kModalities[] = { MB_APPLMODAL, MB_TASKMODAL, MB_SYSTEMMODAL };

    CStr text = CStr(message).localize();
    const CStr why = CStr(explanation).localize();
    if (why.isNotEmpty())
        text += "\n\n" + why;
    const std::u16string caption = CStr(title).localize().wstring();

    const Buttons shown = buttonsOf(buttons);
    const UINT style = shown.style | defaultOf(shown, defaultButton) | kIcons[static_cast<int>(icon)]
        | kModalities[static_cast<int>(modality)] | MB_SETFOREGROUND;
    const Modal modal;
    return idOfAnswer(
        MessageBoxW(owner ? owner : defaultOwner(), text.wstring().c_str(), caption.c_str(), style));
}

}
