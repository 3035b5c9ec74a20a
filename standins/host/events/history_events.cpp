/*
 * Goes to a state of the history, or makes one the brush source. The first looks the state up by
 * the target of the event, the second by the argument 'T   '.
 */
#include "standins/host/events/events.h"

namespace host {

namespace {

void goBack(Model& model, Event& event)
{
    History& history = model.activeDocument().history();
    history.goTo(history.find(firstOf(event.target())));
}

void setBrushSource(Model& model, Event& event)
{
    History& history = model.activeDocument().history();
    history.setBrushSource(history.find(firstOf(event.arguments.get<Reference>('T   '))));
}

}

std::span<const EventRow> historyEvents()
{
    static constexpr EventRow rows[] = {
        { 'slct', 'HstS', goBack },
        { 'setd', 'HstB', setBrushSource },
    };
    return rows;
}

}
