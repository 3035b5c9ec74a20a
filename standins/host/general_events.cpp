/*
 * Passes reading and writing on to the model: 'getd' leaves the target's value in event.answer,
 * 'setd' takes the new one from 'T   '.
 */
#include "standins/host/events.h"

namespace host {

std::span<const EventRow> generalEvents()
{
    static constexpr EventRow rows[] = {
        { 'getd', 0, [](Model& model, Event& event) { event.answer = model.get(event.target()); } },
        { 'setd', 0,
            [](Model& model, Event& event) { model.set(event.target(), event.arguments.at('T   ')); } },
    };
    return rows;
}

}
