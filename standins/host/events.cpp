#include "standins/host/events.h"

#include "standins/host/type_ids.h"
#include <array>
#include <unordered_map>

namespace host {

namespace {

using Subjects = std::vector<EventRow>;

const std::unordered_map<HostID, Subjects>& eventTable()
{
    static const auto table = [] {
        std::unordered_map<HostID, Subjects> rows;
        for (auto subject :
            { generalEvents, applicationEvents, commandEvents, documentEvents, layerEvents }) {
            for (const EventRow& row : subject())
                rows[row.event].push_back(row);
        }
        return rows;
    }();
    return table;
}

// The property, then the class of the thing: a row for the property goes before one for the class. Zeros
// follow.
std::array<HostID, 4> subjectsOf(const Descriptor& arguments)
{
    const auto* reference = arguments.getIf<Reference>('null');
    if (!reference || reference->empty()) {
        const auto* made = arguments.getIf<Object>('Nw  ');
        return { made ? made->classID : 0 };
    }
    const ReferenceItem& first = reference->front();
    if (!first.isProperty())
        return { first.classID };
    if (reference->size() == 1)
        return { first.value, first.classID };
    return { first.value, (*reference)[1].classID, first.classID };
}

}

void carryOut(Model& model, Event& event)
{
    const auto known = eventTable().find(event.id);
    if (known == eventTable().end())
        throw Refusal { kUnknownEvent, u"The editor does not know the event " + quoted(event.id) + u"." };

    const auto subjects = subjectsOf(event.arguments);
    for (HostID subject : subjects) {
        const auto row = std::ranges::find(known->second, subject, &EventRow::subject);
        if (row != known->second.end())
            return row->carryOut(model, event);
    }
    throw Refusal { kUnknownEvent,
        u"The event " + quoted(event.id) + u" does not apply to " + quoted(subjects.front()) + u"." };
}

}
