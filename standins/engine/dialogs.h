#pragma once

#include "standins/engine/string.h"
#include <functional>
#include <memory>

namespace VxCore {

// The engine's plain dialogs. Alert and confirm are message boxes of the window system.
struct STANDIN_API Dialogs
{
    static void alert(const String& title, const String& text, bool errorIcon);
    static bool confirm(const String& title, const String& text, bool noIsDefault);
    // False, and the answer as it was, when the user cancels. There is no such box in the window system: a
    // host with a screen installs one, and without it every prompt is cancelled.
    static bool prompt(const String& title, const String& text, String& answer);
    static void setPromptHandler(
        std::function<bool(const String& title, const String& text, String& answer)> handler);

    // Told with true before the first modal dialog opens and with false after the last has closed. Gives back
    // the callback that was set before.
    static std::function<void(bool)> setAppModalityCallback(std::function<void(bool)> callback);
    // Whether a modal dialog is open.
    static bool isModal();
    // Asks the front one to close, as its user can.
    static void cancel();

    // Takes what has come for the windows: waits for it, or looks whether there is something. The dialogs'
    // windows may live on more than their messages, so the one who has made them does it, and a host has no
    // loop of its own. Until a handler is set, messages are only handed to their windows. Gives back the one
    // set before.
    enum class Messages : uint8_t { WaitForNext, TakeAll };
    using MessageHandler = std::function<void(Messages)>;
    static MessageHandler setMessageHandler(MessageHandler handler);
    static void handleMessages(Messages wanted);

    // Does what scripts have left to be done later by way of promises. That happens after each run of a
    // script; a dialog that a script has opened does it before it waits for its user.
    static void continuePromises();
};

// Stands for one open modal dialog, of whatever kind. What scripts have left to be done later by way of
// promises goes on meanwhile, after each of their handlers.
class STANDIN_API DialogModality
{
public:
    DialogModality();
    DialogModality(const DialogModality&) = delete;
    DialogModality& operator=(const DialogModality&) = delete;
    ~DialogModality();

private:
    std::shared_ptr<void> m_promises;
};

}
