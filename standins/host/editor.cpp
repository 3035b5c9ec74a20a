/*
 * Runs the events of scripts and plug-ins and turns failures into an Outcome. play sends an event
 * through carryOut, where a prepared outcome comes first, then the plug-in if it handles the
 * event, then the host's own handlers; after that it logs the event and tells the notifiers. There
 * is one Editor at a time, reached through current, and it also owns the plug-in's life and the
 * main window.
 */
#include "standins/host/editor.h"

#include "standins/host/events/events.h"
#include "standins/host/model/text.h"
#include "standins/host/model/type_ids.h"
#include "standins/windows/monitor.h"
#include "standins/windows/window.h"
#include "standins/windows/window_class.h"
#include "standins/windows/windows_driver.h"
#include <iostream>
#include <stdexcept>

namespace host {

namespace {

Editor* g_editor = nullptr;

Outcome outcomeOf(const Refusal& refusal)
{
    Outcome outcome { refusal.result };
    if (!refusal.message.empty())
        outcome.answer.put('Msge', refusal.message);
    return outcome;
}

// Whatever goes wrong in the editor is an error for the one who asked, and nothing more.
template <class Action> Outcome tryTo(Action action)
{
    try {
        return action();
    } catch (const Refusal& refusal) {
        // Comes before std::exception, as does bad_alloc, which derives from it and would
        // otherwise be reported as a general failure.
        return outcomeOf(refusal);
    } catch (const std::bad_alloc&) {
        return { kMemoryFull };
    } catch (const std::exception& error) {
        return outcomeOf({ kFailed, toUtf16(error.what()) });
    }
}

// Who wants to hear of a file being saved also hears how far that is.
Descriptor atStage(Descriptor arguments, const char* stage)
{
    // Works on a copy, so the stage reaches the notifiers but not the event that is carried out
    // and logged.
    arguments.put(typeID("saveStage"), Enumerated { typeID("saveStageType"), typeID(stage) });
    return arguments;
}

}

Editor::Editor()
{
    if (g_editor)
        throw std::logic_error("There is an editor already.");
    g_editor = this;
}

Editor::~Editor()
{
    // The plug-in goes first, so that what it puts into the registry while unloading is still
    // saved. Nothing may leave a destructor, hence the catch; g_editor is cleared last, so
    // current() works until then.
    try {
        stopPlugin();
        registry.save();
        if (m_mainWindow && IsWindow(m_mainWindow))
            WindowsDriver::closeWindow(m_mainWindow);
    } catch (const std::exception& error) {
        std::cerr << "The editor did not end cleanly: " << error.what() << '\n';
    }
    g_editor = nullptr;
}

Editor& Editor::current()
{
    if (!g_editor)
        throw Refusal { kNotAvailable };
    return *g_editor;
}

Editor* Editor::currentOrNull()
{
    return g_editor;
}

int32_t Editor::start(Plugin plugin)
{
    stopPlugin();
    return m_plugin.emplace(plugin).startUp();
}

void Editor::stopPlugin()
{
    if (!m_plugin)
        return;
    m_plugin->unload();
    m_plugin.reset();
}

Outcome Editor::play(HostID id, Descriptor arguments, DialogMode dialogMode)
{
    return tryTo([&] {
        Event event { id, std::move(arguments), dialogMode };
        // Failures while carrying out come back as an outcome and do not throw past this line, so
        // a failed event is logged too. Apart from a save, only a successful one is announced.
        Outcome outcome = id == 'save' ? save(event) : carryOut(event);
        log.played(event, outcome.result);
        if (id == 'save')
            notifiers.notifyPlayed(
                id, atStage(event.arguments, outcome.result == 0 ? "saveSucceeded" : "saveFailed"));
        else if (outcome.result == 0)
            notifiers.notifyPlayed(id, event.arguments);
        return outcome;
    });
}

// A notifier may select or close documents, but no other one is to end up in the file.
Outcome Editor::save(Event& event)
{
    // The id is remembered and not the pointer, which dangles if a notifier closes the document.
    // With no document open the id is 0 and the event goes on as it is.
    const Document* saved = model.documents.current();
    const uint32_t id = saved ? saved->id() : 0;
    notifiers.notifyPlayed(event.id, atStage(event.arguments, "saveBegin"));
    Document* const left = model.documents.findByID(id);
    if (saved && !left)
        return outcomeOf({ kNoSuchObject, u"The document has been closed." });
    if (left)
        model.documents.setCurrent(left);
    return carryOut(event);
}

Outcome Editor::carryOut(Event& event)
{
    // Extracting uses the prepared outcome up: it answers one event, and neither the plug-in nor
    // the model sees that event.
    if (auto prepared = m_prepared.extract(event.id))
        return std::move(prepared.mapped());
    return tryTo([&]() -> Outcome {
        if (m_plugin && m_plugin->carriesOut(event.id))
            return m_plugin->play(event);
        host::carryOut(model, event);
        isQuitting |= event.id == 'quit';
        return { 0, std::move(event.answer) };
    });
}

Outcome Editor::get(const Reference& reference)
{
    Outcome outcome = tryTo([&] { return Outcome { 0, model.get(reference) }; });
    // Outside tryTo, so that a refused read is logged with its result.
    log.read(reference, outcome.result);
    return outcome;
}

void Editor::idle()
{
    // What the plug-in changes now belongs to its next job, which often changes it back.
    registry.save();
    notifiers.notifyIdle();
}

void Editor::prepare(HostID event, Outcome outcome)
{
    m_prepared.emplace(event, std::move(outcome));
}

void Editor::prepareFailure(HostID event, HostResult result, std::u16string message)
{
    prepare(event, outcomeOf({ result, std::move(message) }));
}

namespace {

// The main window fills it.
RECT workArea()
{
    RECT area {};
    SystemParametersInfoW(SPI_GETWORKAREA, 0, &area, 0);
    return area;
}

// The editor ends when its scripts are done. Its user must not take the window from under them.
LRESULT mainWindowProcedure(HWND window, UINT message, WPARAM wParam, LPARAM lParam)
{
    // Follows the screen when its size changes; the message still goes on to DefWindowProcW.
    if (message == WM_DISPLAYCHANGE) {
        const RECT place = workArea();
        MoveWindow(window, place.left, place.top, place.right - place.left, place.bottom - place.top, TRUE);
    }
    return message == WM_CLOSE ? 0 : DefWindowProcW(window, message, wParam, lParam);
}

}

HWND Editor::mainWindow()
{
    // Opened at the first call, and again if the window has been destroyed since.
    if (m_mainWindow && IsWindow(m_mainWindow))
        return m_mainWindow;
    WindowsDriver::WindowDescription description;
    description.className = description.title = u"Lumivorex";
    description.place = workArea();
    description.procedure = mainWindowProcedure;
    return m_mainWindow = WindowsDriver::openWindow(description);
}

}
