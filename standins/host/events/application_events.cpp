#include "standins/host/events/events.h"

namespace host {

namespace {

void selectTool(Model& model, Event& event)
{
    const Reference& target = event.target();
    if (target.size() != 1 || target.front().form != HostReferenceSuite::kClass)
        throw Refusal { kNotAvailable, u"This cannot be selected." };
    model.application.selectTool(target.front().classID);
}

}

std::span<const EventRow> applicationEvents()
{
    static constexpr EventRow rows[] = {
        // A tool is a class of its own, so it is what is left when nothing else can be selected.
        { 'slct', 0, selectTool },
    };
    return rows;
}

}
