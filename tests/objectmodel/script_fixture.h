#pragma once

#include "hostactions/events.h"
#include "standins/host/editor.h"
#include "standins/host/model/text.h"
#include "standins/host/model/type_ids.h"
#include "standins/host/suites/handles.h"
#include "standins/windows/windows_driver.h"
#include <gmock/gmock.h>

extern "C" int32_t PluginMain(const char* caller, const char* selector, HostMessage* message);

// Scripts in an editor with the plug-in and two open documents, "Front" and "Back"; "Front" is the active
// one.
class ScriptTest : public testing::Test
{
protected:
    explicit ScriptTest(std::initializer_list<const char16_t*> documents = { u"Back", u"Front" })
    {
        applicationDialogMode = kErrorDialogs; // As in a new process.
        for (const char16_t* name : documents)
            editor.model.documents.add({ { 'Nm  ', name } });
        EXPECT_EQ(editor.start(host::Plugin(PluginMain)), 0);
        editor.idle();
        editor.log.tell([this](const std::string& line) { m_log.push_back(line); });
    }

    ~ScriptTest() override
    {
        editor.stopPlugin();
        EXPECT_THAT(host::liveHandles(), testing::IsEmpty());
        // The next test counts its own.
        WindowsDriver::takeShownMessageBoxes();
    }

    // What the script ends with, as text, or the text of its error.
    std::string run(std::string_view script)
    {
        static const HostID scripts = host::typeID("OxbelScriptAutomation Scripts");
        const host::Outcome outcome = editor.play(scripts, { { 'jsTx', host::toUtf16(script) } });
        m_log.pop_back();
        const auto* message = outcome.answer.getIf<std::u16string>('jsMs');
        return message ? host::toUtf8(*message) : std::string();
    }

    // Number and message of the error that the script raises.
    std::string errorOf(std::string_view script)
    {
        return run(
            "try { " + std::string(script) + "; 'no error' } catch (e) { e.number + ': ' + e.message }");
    }

    // The events that scripts have played since the last call, as the editor logs them.
    std::vector<std::string> log() { return std::exchange(m_log, {}); }

    host::Editor editor;

private:
    std::vector<std::string> m_log;
};
