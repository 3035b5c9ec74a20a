#include "standins/host/events/events.h"
#include "standins/host/model/type_ids.h"

namespace host {

namespace {

void makeComp(Model& model, Event& event)
{
    Document& document = model.documentAround(event.target());
    document.comps().add(event.arguments.get<Object>('Usng').descriptor, document.layers());
}

void deleteComp(Model& model, Event& event)
{
    CompList& comps = model.documentAround(event.target()).comps();
    comps.remove(comps.find(firstOf(event.target())));
}

void applyComp(Model& model, Event& event)
{
    Document& document = model.documentAround(event.target());
    document.comps().apply(document.comps().find(firstOf(event.target())), document.layers());
}

void recapture(Model& model, Event& event)
{
    Document& document = model.documentAround(event.target());
    Comp& comp = document.comps().find(firstOf(event.target()));
    comp.capture(document.layers());
    document.comps().setCurrent(&comp);
}

// The one that was applied last.
void applyCompAgain(Model& model, Event&)
{
    Document& document = model.activeDocument();
    if (!document.comps().current())
        throw Refusal { kNotAvailable, u"No layer comp has been applied." };
    document.comps().apply(*document.comps().current(), document.layers());
}

}

std::span<const EventRow> compEvents()
{
    static const EventRow rows[] = {
        { 'Mk  ', typeID("compsClass"), makeComp },
        { 'Dlt ', typeID("compsClass"), deleteComp },
        { typeID("applyComp"), 0, applyComp },
        { typeID("recapture"), 0, recapture },
        { typeID("resetFromComp"), 0, applyCompAgain },
    };
    return rows;
}

}
