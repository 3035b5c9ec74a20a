#include "standins/engine/debugger.h"
#include "standins/engine/dialogs.h"
#include "standins/host/events/events.h"
#include "standins/host/events/shell_command.h"
#include "standins/host/model/host_error.h"
#include "standins/host/model/text.h"
#include "standins/host/model/type_ids.h"
#include "standins/host/ui_runner.h"
#include "standins/windows/messages.h"

namespace host {

namespace {

// Changes nothing that scripts can read.
void accept(Model&, Event&) { }

// The editor draws its windows, and hears of what the user has done to them meanwhile. At a break that has to
// wait: the handlers of a dialog would run in the middle of the one that stands still.
void refreshScreen(Model&, Event&)
{
    const UiRunner::Glance glance;
    if (!VxScript::DebugAPI::isStandingStill())
        return VxCore::Dialogs::handleMessages(VxCore::Dialogs::Messages::TakeAll);
    for (MSG message; PeekMessageW(&message, nullptr, WM_PAINT, WM_PAINT, PM_REMOVE);)
        DispatchMessageW(&message);
}

void callSystem(Model&, Event& event)
{
    const auto& call = event.arguments.get<Object>('T   ').descriptor;
    const std::optional<int> status = runShellCommand(toUtf8(call.get<std::u16string>(typeID("command"))));
    event.answer.put('Vl  ', status.value_or(kFailed));
}

// There is no dialog in which the user could take another colour, or choose files.
void keepColor(Model&, Event& event)
{
    event.answer.put('Vl  ', true);
}

void chooseNoFiles(Model&, Event&)
{
    throw Refusal { kCancelled };
}

// As many new documents as the pictures need.
void makeContactSheets(Model& model, Event& event)
{
    const Descriptor& arguments = event.arguments;
    const int32_t columns = arguments.get<int32_t>('Cols'), rows = arguments.get<int32_t>('Rows');
    if (columns < 1 || rows < 1)
        throw Refusal { kNotAvailable, u"A contact sheet needs columns and rows." };
    const auto inPixels = [&](HostID key) {
        return UnitDouble { '#Pxl', arguments.get<UnitDouble>(key).value };
    };
    const HostID mode = arguments.get<Enumerated>('Md  ').value;
    const double places = static_cast<double>(columns) * rows;
    const double pictures = static_cast<double>(arguments.get<List>('flst').items.size());
    for (int number = 1; (number - 1) * places < pictures; ++number) {
        Document& sheet = model.documents.add({
            { 'Nm  ', u"ContactSheet-" + toUtf16(std::to_string(number)) },
            { 'Wdth', inPixels('Wdth') },
            { 'Hght', inPixels('Hght') },
            { 'Rslt', arguments.at('Rslt') },
        });
        sheet.setMode(mode == 'Grys' ? 'GryX' : mode);
        sheet.finishWithoutStep();
        sheet.write('IsDr', true);
    }
}

}

std::span<const EventRow> commandEvents()
{
    static const EventRow rows[] = {
        { 'Ply ', 'Actn', accept },
        { 'Prge', 0, accept },
        { 'Wait', 0, refreshScreen },
        { 'quit', 0, accept },
        { 'slct', 'Mn  ', accept },
        { typeID("togglePalettes"), 0, accept },
        { typeID("bringToFront"), 0, accept },
        { typeID("systemCall"), 0, callSystem },
        { typeID("showColorPicker"), 0, keepColor },
        { typeID("LXOpenFileDialog"), 0, chooseNoFiles },
        { 'Btch', 0, accept },
        { typeID("PDFExport"), 0, accept },
        { typeID("OxbelPanojoin0001"), 0, accept },
        { typeID("0B71D221-F8CE-11d2-B21B-0008C75B322C"), 0, makeContactSheets },
        // Picture package and web gallery.
        { typeID("4C1ABF40-DD82-11d2-B20F-0008C75B322C"), 0, accept },
        { typeID("4C1ABF41-DD82-11d2-B20F-0008C75B322C"), 0, accept },
    };
    return rows;
}

}
