#pragma once

#include "standins/host/automation_object.h"
#include "standins/host/descriptor_registry.h"
#include "standins/host/event_log.h"
#include "standins/host/model/model.h"
#include "standins/host/notifiers.h"
#include "standins/host/plugin.h"
#include "standins/host/settings.h"
#include "standins/windows/types.h"

namespace host {

// The editor: its model, what it tells plug-ins, and the plug-in itself. There is one at a time, because the
// functions of the suites carry nothing that names it.
class Editor
{
public:
    Editor();
    // Stops the plug-in.
    ~Editor();
    Editor(const Editor&) = delete;
    Editor& operator=(const Editor&) = delete;

    // Refuses when there is none.
    static Editor& current();
    static Editor* currentOrNull();

    // 0, or the code with which the plug-in refused to start.
    int32_t start(Plugin plugin);
    void stopPlugin();

    Outcome play(HostID event, Descriptor arguments = {}, DialogMode dialogMode = DialogMode::None);
    Outcome get(const Reference& reference);

    // Tells the plug-in that the editor waits, which gives it time of its own.
    void idle();

    // The next play of the event gives this and does nothing else.
    void prepare(HostID event, Outcome outcome);
    void prepareFailure(HostID event, HostResult result, std::u16string message = {});

    // Opened when it is first asked for.
    HWND mainWindow();

    // The start-up scripts have run. Those that fail are reported and stop nothing.
    bool hasStarted = false;
    // A handler of a dialog or a message has failed. No script ends with that, but its user has read of it.
    bool hasHandlerFailed = false;
    // A script or another program has ended the editor, which goes when the running script is done.
    bool isQuitting = false;

    Model model;
    Settings settings;
    EventLog log;
    Notifiers notifiers;
    DescriptorRegistry registry;

private:
    Outcome save(Event& event);
    Outcome carryOut(Event& event);

    std::optional<Plugin> m_plugin;
    std::multimap<HostID, Outcome> m_prepared;
    HWND m_mainWindow = nullptr;
    AutomationOffer m_automation { settings.isWindowVisible };
};

}
