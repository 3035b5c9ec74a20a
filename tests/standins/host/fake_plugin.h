/*
 * Provides a small plug-in that runs inside the test process and records how the editor calls it.
 * plugin() clears the record and wraps entry(), through which the editor's calls come in. Startup
 * must come first, as it fetches the suite that later jobs need to play events. A job is read from
 * the descriptor in the parameters, and its answer replaces that descriptor. All state is static,
 * so there is one such plug-in at a time.
 */
#pragma once

#include "standins/host/editor.h"
#include "standins/host/model/type_ids.h"
#include "standins/host/suites/handles.h"
#include "standins/host/suites/suite_table.h"
#include "standins/windows/message_box.h"
#include <string_view>

// A plug-in of a few lines. Its job text says what it does: "cancel" and "fail" end so, "again TEXT" plays
// the plug-in's own event with TEXT from inside, "quit" ends the editor, "ask TEXT" answers with what the
// user says to a message box, and any other text comes back as the message.
class FakePlugin
{
public:
    static inline std::vector<std::string> calls;
    // Set this after plugin(), which puts it back to 0, and before the start.
    static inline int32_t startResult = 0;
    // A copy from the beginning of the job, before answer() changes the parameters.
    static inline HostActionParameters lastParameters;

    static int32_t entry(const char* caller, const char* selector, HostMessage* message)
    {
        calls.push_back(std::string(caller) + '/' + selector);
        if (calls.back() == "HY Interface/Startup")
            return startUp(*message);
        // Only this selector comes with the larger action message, so the cast must stay behind
        // the check.
        if (calls.back() == "LX Lumivorex/Do It")
            return doIt(*reinterpret_cast<HostActionMessage*>(message)->parameters);
        return 0;
    }

    static host::Plugin plugin()
    {
        calls.clear();
        startResult = 0;
        return host::Plugin(entry);
    }

private:
    static inline const HostActionControlSuite* actions;

    static int32_t startUp(const HostMessage& message)
    {
        const void* suite = nullptr;
        message.basicSuite->acquire(HostActionControlSuite::kName, 6, &suite);
        actions = static_cast<const HostActionControlSuite*>(suite);
        // Happens before startResult is returned, so the notifier is registered even when the
        // start is made to fail.
        actions->addNotifier(message.pluginRef, 'Idle', onIdle, nullptr);
        return startResult;
    }

    static void onIdle(HostID, CLxHostDescriptorHandle, uint32_t, void*) { calls.push_back("Idle"); }

    static int32_t doIt(HostActionParameters& parameters)
    {
        lastParameters = parameters;
        const auto& job = host::valueOf(parameters.descriptor);
        const auto* text = job.getIf<std::u16string>('jsTx');
        // This has to be a copy, as answer() takes away the descriptor that text points into. A
        // job without text uses its path as the code.
        const std::u16string code = text ? *text : job.get<host::Alias>('jsCt').path;
        if (code == u"cancel")
            return 'STOP';
        if (code == u"silent")
            return 0;
        // Tested on the ending, so a path can fail as well. As this comes before "again ", the job
        // "again fail" fails at once and plays nothing inside.
        if (code.ends_with(u"fail"))
            return answer(parameters, u"Error in line 2\rnosuch();", -80000);
        if (code == u"quit")
            host::Editor::current().play('quit');
        if (code.starts_with(u"again "))
            return answer(parameters, u"outer, " + playAgain(code.substr(6)), 0);
        if (code.starts_with(u"ask ")) {
            // The 4 skips "ask " and leaves the question.
            const INT button = MessageBoxW(nullptr, code.c_str() + 4, u"Question", MB_YESNOCANCEL);
            return answer(parameters, button == IDYES ? u"yes" : button == IDNO ? u"no" : u"cancelled", 0);
        }
        return answer(parameters, code, 0);
    }

    static int32_t answer(HostActionParameters& parameters, std::u16string message, int32_t result)
    {
        auto& descriptors = host::handles().descriptors;
        // The job's descriptor is taken out before its handle is overwritten, or nobody could
        // release it any more. The new handle is left for the editor.
        descriptors.take(parameters.descriptor);
        parameters.descriptor = descriptors.add({ { 'jsMs', std::move(message) } });
        parameters.recordMode = 0;
        return result;
    }

    // Goes through the suite as a real plug-in would, so doIt() is entered a second time before
    // the first call has ended. The inner job must leave a message, since that is read from the
    // result. Both handles are taken back here.
    static std::u16string playAgain(std::u16string code)
    {
        auto& descriptors = host::handles().descriptors;
        const auto job = descriptors.add({ { 'jsTx', std::move(code) } });
        CLxHostDescriptorHandle result = nullptr;
        HostID event = 0;
        actions->stringIDToTypeID("OxbelScriptAutomation Scripts", &event);
        actions->play(&result, event, job, 2);
        descriptors.take(job);
        return descriptors.take(result).get<std::u16string>('jsMs');
    }
};
