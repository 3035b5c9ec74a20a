#include "framework/core/errors/reporter.h"

#include "framework/core/errors/alert.h"
#include "framework/core/errors/exception.h"
#include "framework/core/process/service.h"
#include "framework/core/values/framework_ids.h"
#include "standins/windows/message_box.h"

namespace Zalmo {

void CReporter::report(const CException& exception)
{
    if (exception.isSilent())
        return;
    if (!exception.shouldAlert()) {
        MessageBeep(MB_ICONWARNING);
        return;
    }

    CStr message = exception.messageKey();
    CStr explanation = exception.explanationKey();
    if (message.isEmpty())
        std::swap(message, explanation);
    if (message.isEmpty())
        message = "$$$/Zalmo/Reporter/Default=The operation could not be completed.";
    showNativeAlert(AlertButtons::Ok, AlertIcon::Error, AlertModality::Task, message, explanation,
        "$$$/Zalmo/Reporter/Title=Error", frameworkIDs().alertOk);
}

void CReporter::reportUnknown()
{
    report(CException());
}

void reportCurrentException()
{
    try {
        CReporter& reporter = *CServiceT<CReporter>::get(true);
        try {
            throw;
        } catch (const CException& exception) {
            reporter.report(exception);
        } catch (const std::exception& exception) {
            reporter.report(CError(exception));
        } catch (...) {
            reporter.reportUnknown();
        }
    } catch (...) {
        // Destructors call this, too: what cannot even be shown, for want of memory, ends here.
        MessageBeep(MB_ICONERROR);
    }
}

}
