#pragma once

#include "standins/engine/string.h"
#include <functional>

namespace VxCore {

// The engine's plain dialogs. Alert and confirm are message boxes of the window system.
struct STANDIN_API Dialogs
{
    static void alert(const String& title, const String& text, bool errorIcon);
    static bool confirm(const String& title, const String& text, bool noIsDefault);
    // False, and the answer as it was, when the user cancels. There is no such box in the window system:
    // whoever has a screen installs one, and without it every prompt is cancelled.
    static bool prompt(const String& title, const String& text, String& answer);
    static void setPromptHandler(
        std::function<bool(const String& title, const String& text, String& answer)> handler);

    // Told with true before the first modal dialog opens and with false after the last has closed. Gives back
    // the callback that was set before.
    static std::function<void(bool)> setAppModalityCallback(std::function<void(bool)> callback);
    // Whether a modal dialog is open.
    static bool isModal();
};

// Stands for one open modal dialog, of whatever kind.
class STANDIN_API DialogModality
{
public:
    DialogModality();
    DialogModality(const DialogModality&) = delete;
    DialogModality& operator=(const DialogModality&) = delete;
    ~DialogModality();
};

}
