#include "exposure/script_enums.h"
#include "hostactions/events.h"
#include "hostactions/host_suites.h"
#include "objectmodel/application/application.h"
#include "objectmodel/application/argument_hand_over.h"
#include "objectmodel/application/last_message.h"
#include "objectmodel/binding/script_callback.h"
#include "standins/engine/array.h"

using VxCore::String;

// Scripts run as jobs of the plug-in's own event.

namespace {

HostID toDebuggerMode(JavaScriptExecutionMode mode)
{
    switch (mode) {
    case JavaScriptExecutionMode::ONRUNTIMEERROR:
        return 'hdoe';
    case JavaScriptExecutionMode::BEFORERUNNING:
        return 'hbr ';
    default:
        return 'hnsd';
    }
}

}

// The editor says only that the job failed; the reason waits in its registry.
[[noreturn]] static void throwJobError(HostResult result)
{
    const String message = takeLastMessage();
    throwHostError(result, message.isEmpty() ? nullptr : &message);
}

namespace {

String playScript(CLxHostDescriptor& job, const std::optional<VxCore::Array>& arguments,
    std::optional<JavaScriptExecutionMode> mode)
{
    std::optional<ArgumentHandOver> handOver;
    if (arguments && !arguments->isEmpty())
        handOver.emplace(*arguments).putInto(job);
    job.putEnumerated('XMde', 'dbex', toDebuggerMode(mode.value_or(JavaScriptExecutionMode::NEVER)));

    CLxHostDescriptor answer;
    if (HostResult result = playEventSilentlyUnchecked(answer, "OxbelScriptAutomation Scripts", job))
        throwJobError(result);
    return answer.getString('jsMs', IfMissing::Ignore);
}

}

String CLxApplication::doJavaScript(const String& code, const std::optional<VxCore::Array>& arguments,
    std::optional<JavaScriptExecutionMode> mode)
{
    CLxHostDescriptor job;
    job.putString('jsTx', code);
    return playScript(job, arguments, mode);
}

String CLxApplication::doJavaScriptFile(const FileSpec& file, const std::optional<VxCore::Array>& arguments,
    std::optional<JavaScriptExecutionMode> mode)
{
    CLxHostDescriptor job;
    job.putPath('jsCt', file);
    return playScript(job, arguments, mode);
}

// Progress.

void CLxApplication::doProgress(const String& title, const String& script)
{
    ScriptCallback work(script);
    work.check(hostSuites().progress->run(makeHostText(title).get(), ScriptCallback::run, &work));
}

void CLxApplication::doForcedProgress(const String& title, const String& script)
{
    ScriptCallback work(script);
    work.check(hostSuites().progress->runForced(makeHostText(title).get(), ScriptCallback::run, &work));
}

void CLxApplication::changeProgressText(const String& text)
{
    checkHostResult(hostSuites().progress->changeText(makeHostText(text).get()));
}

namespace {

bool isProgressWanted()
{
    return !hostSuites().progress->isAborted();
}

}

bool CLxApplication::doProgressTask(double length, const String& script)
{
    ScriptCallback work(script);
    return work.check(hostSuites().progress->runTask(length, ScriptCallback::run, &work))
        && isProgressWanted();
}

bool CLxApplication::doProgressSegmentTask(int32_t length, int32_t done, int32_t total, const String& script)
{
    ScriptCallback work(script);
    return work.check(hostSuites().progress->runSegment(length, &done, total, ScriptCallback::run, &work))
        && isProgressWanted();
}

// One of the remaining steps, which are equally long.
bool CLxApplication::doProgressSubTask(int32_t index, int32_t limit, const String& script)
{
    if (index == limit)
        Plexa::throwError(Fault::IllegalArgument, "The index has to be below the limit");
    return doProgressTask(1.0 / (static_cast<double>(limit) - index), script);
}

bool CLxApplication::updateProgress(int32_t done, int32_t total)
{
    hostSuites().progress->update(done, total);
    return isProgressWanted();
}
