#pragma once

#include "framework/core/values/object_id.h"
#include "standins/windows/types.h"

namespace Zalmo {

class CStr;

enum class AlertButtons : uint8_t {
    Ok = 0,
    OkCancel = 1,
    YesNo = 2,
    YesNoCancel = 3,
    RetryCancel = 4,
    AbortRetryIgnore = 5,
};
enum class AlertIcon : uint8_t { None, Information, Question, Warning, Error };
enum class AlertModality : uint8_t { Application, Task, System };

// Shows a message box of the system and answers the id of the chosen button: Ok for OK, Yes and Retry, Other
// for No and Ignore, Cancel for the rest. The default button is given by its id. Without an owner it stands
// over the process's window.
CObjID showNativeAlert(AlertButtons buttons, AlertIcon icon, AlertModality modality, const CStr& message,
    const CStr& explanation, const CStr& title, CObjID defaultButton, HWND owner = nullptr);

}
