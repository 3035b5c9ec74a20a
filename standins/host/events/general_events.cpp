/*
 * Shows, hides, reads and sets whatever an event is aimed at. All rows have subject 0, so a
 * subject with a row of its own, such as a layer being set, does not come here.
 */
#include "standins/host/events/events.h"

namespace host {

namespace {

void setVisible(Model& model, const Event& event, bool isVisible)
{
    // One event can name several things, and each gets the same flag.
    for (const Reference& thing : event.targets())
        model.element(thing).write('Vsbl', isVisible);
}

}

std::span<const EventRow> generalEvents()
{
    static constexpr EventRow rows[] = {
        { 'Shw ', 0, [](Model& model, Event& event) { setVisible(model, event, true); } },
        { 'Hd  ', 0, [](Model& model, Event& event) { setVisible(model, event, false); } },
        { 'getd', 0, [](Model& model, Event& event) { event.answer = model.get(event.target()); } },
        { 'setd', 0,
            [](Model& model, Event& event) { model.set(event.target(), event.arguments.at('T   ')); } },
    };
    return rows;
}

}
