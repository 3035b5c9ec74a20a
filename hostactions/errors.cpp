/*
 * Builds the texts of errors and throws them as VxCore::Error. The functions in Plexa take their
 * text from the engine's localizer, while the plug-in's own codes get theirs from pluginErrorText
 * and have it translated afterwards.
 */
#include "hostactions/errors.h"

#include "hostactions/plugin_error_texts.h"
#include "standins/engine/error.h"
#include "standins/engine/localizer.h"

namespace Plexa {

VxCore::String getErrorMessage(int code)
{
    VxCore::String message;
    VxCore::Localizer::getErrorMessage(code, message);
    return message;
}

VxCore::String getErrorMessage(int code, const VxCore::String& reason)
{
    return getErrorMessage(code) + "\n- " + reason;
}

void throwError(int code)
{
    throw VxCore::Error(code, getErrorMessage(code));
}

void throwError(int code, const VxCore::String& reason)
{
    throw VxCore::Error(code, getErrorMessage(code, reason));
}

void throwPushedError(int code, const VxCore::Error& error)
{
    // The caught error is const, so the code is pushed onto a copy.
    VxCore::Error pushed = error;
    pushed.push(code, getErrorMessage(code));
    throw pushed;
}

}

VxCore::String getPluginErrorMessage(uint32_t code)
{
    VxCore::String message = pluginErrorText(code);
    localizeString(message);
    return message;
}

void throwPluginError(uint32_t code)
{
    throw VxCore::Error(static_cast<int>(code), getPluginErrorMessage(code));
}

void throwHostError(HostResult result, const VxCore::String* text)
{
    // The fallback is itself a "$$$/" text, which is why localizeString has to run before the
    // error is made. A text from the caller goes through the same step.
    VxCore::String message =
        text ? *text : "$$$/Dirivo/Error/NoAdditional=<no additional information available>";
    localizeString(message);
    VxCore::Error error(result, message);
    error.push(Fault::GeneralError, getPluginErrorMessage(Fault::GeneralError));
    throw error;
}

void throwHostErrorNoText(HostResult result)
{
    throwHostError(result);
}

void localizeString(VxCore::String& text)
{
    text.localize();
}
