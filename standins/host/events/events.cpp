#include "standins/host/events/events.h"

#include "standins/host/model/text.h"
#include "standins/host/model/type_ids.h"
#include <array>
#include <unordered_map>

namespace host {

namespace {

using Subjects = std::vector<EventRow>;

const std::unordered_map<HostID, Subjects>& eventTable()
{
    static const auto table = [] {
        std::unordered_map<HostID, Subjects> rows;
        for (auto subject : { generalEvents, applicationEvents, commandEvents, documentEvents, imageEvents,
                 layerEvents, channelEvents, selectionEvents, pathEvents, historyEvents, compEvents,
                 markEvents, filterEvents, paintEvents, transformEvents, fileEvents }) {
            for (const EventRow& row : subject())
                rows[row.event].push_back(row);
        }
        return rows;
    }();
    return table;
}

// The property or the enumerated value, then the class of the thing: a row for the first goes before one for
// the class. Zeros follow.
std::array<HostID, 4> subjectsOf(const Descriptor& arguments)
{
    // What is made at a thing, such as a mask, is known by its place.
    const auto* reference = arguments.getIf<Reference>(arguments.has('At  ') ? 'At  ' : 'null');
    if (const auto* list = arguments.getIf<List>('null'); list && !list->items.empty())
        reference = std::get_if<Reference>(&list->items.front());
    if (!reference || reference->empty()) {
        const auto* made = arguments.getIf<Object>('Nw  ');
        return { made ? made->classID : 0 };
    }
    const ReferenceItem& first = reference->front();
    if (first.form == HostReferenceSuite::kEnumerated)
        return { first.value, first.classID };
    if (!first.isProperty())
        return { first.classID };
    if (reference->size() == 1)
        return { first.value, first.classID };
    return { first.value, (*reference)[1].classID, first.classID };
}

}

std::vector<Reference> Event::targets() const
{
    const auto* list = arguments.getIf<List>('null');
    if (!list)
        return { target() };
    std::vector<Reference> targets;
    for (const Value& item : list->items)
        targets.push_back(item.as<Reference>());
    return targets;
}

void changePixels(Model& model, Event&)
{
    model.activeDocument().changePixels();
}

namespace {

// Steps of the history are what people would want to take back. Whatever else has changed stays when they do.
bool isStep(HostID event)
{
    static constexpr HostID kOthers[] = { 'slct', 'Shw ', 'Hd  ', 'save', 'Expr' };
    return std::ranges::find(kOthers, event) == std::end(kOthers);
}

std::u16string stepName(HostID event)
{
    static constexpr std::pair<HostID, const char16_t*> kNames[] = {
        { 'Mk  ', u"Make" },
        { 'Dplc', u"Duplicate" },
        { 'Dlt ', u"Delete" },
        { 'setd', u"Set" },
        { 'move', u"Move" },
        { 'Trnf', u"Transform" },
        { 'Mrg2', u"Merge" },
        { 'MrgV', u"Merge Visible" },
        { 'FltI', u"Flatten" },
        { 'CnvM', u"Change Mode" },
        { 'ImgS', u"Image Size" },
        { 'CnvS', u"Canvas Size" },
        { 'Rtte', u"Rotate" },
        { 'Fl  ', u"Fill" },
        { 'Strk', u"Stroke" },
        { 'cut ', u"Cut" },
        { 'past', u"Paste" },
        { 'Add ', u"Add" },
        { 'Sbtr', u"Subtract" },
        { 'Intr', u"Intersect" },
        { 'Cntc', u"Contract" },
        { 'Expn', u"Expand" },
        { 'Fthr', u"Feather" },
        { 'Invs', u"Invert Selection" },
    };
    const auto name = std::ranges::find(kNames, event, &std::pair<HostID, const char16_t*>::first);
    return name != std::end(kNames) ? name->second : toUtf16(displayName(event));
}

void carryOut(const EventRow& row, Model& model, Event& event)
{
    DocumentList& documents = model.documents;
    // Events that are no steps leave theirs behind.
    for (std::size_t i = 0; i < documents.size(); ++i)
        documents[i].finishWithoutStep();
    try {
        row.carryOut(model, event);
    } catch (...) {
        for (std::size_t i = 0; i < documents.size(); ++i)
            documents[i].undoUnfinished();
        throw;
    }
    if (!isStep(event.id))
        return;
    const std::u16string name = stepName(event.id);
    for (std::size_t i = 0; i < documents.size(); ++i)
        documents[i].finishStep(name);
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
            return carryOut(*row, model, event);
    }
    throw Refusal { kUnknownEvent,
        u"The event " + quoted(event.id) + u" does not apply to " + quoted(subjects.front()) + u"." };
}

}
