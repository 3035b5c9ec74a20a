#include "standins/host/events/events.h"
#include "standins/host/model/type_ids.h"

namespace host {

namespace {

// All marks are kept in pixels, so that they stay on theirs when the resolution changes.
UnitDouble inPixels(const Document& document, const UnitDouble& place, HostID axis)
{
    const Rectangle canvas = document.canvas();
    return { '#Pxl', document.toPixels(place, axis == 'Vrtc' ? canvas.bottom : canvas.right) };
}

// Guides.

// A vertical guide has its place on the horizontal axis.
UnitDouble placeOfGuide(const Document& document, const UnitDouble& place, const Enumerated& direction)
{
    return inPixels(document, place, direction.value == 'Vrtc' ? 'Hrzn' : 'Vrtc');
}

void makeGuide(Model& model, Event& event)
{
    Document& document = model.documentAround(event.target());
    Descriptor guide = event.arguments.get<Object>('Nw  ').descriptor;
    guide.put('Pstn', placeOfGuide(document, guide.get<UnitDouble>('Pstn'), guide.get<Enumerated>('Ornt')));
    document.guides().add(guide);
}

// The new values stand beside the target here.
void setGuide(Model& model, Event& event)
{
    Descriptor values = event.arguments;
    values.erase('null');
    Element& guide = model.element(event.target());
    if (const auto* place = values.getIf<UnitDouble>('Pstn')) {
        Descriptor changed = guide.readAll();
        changed.merge(values);
        values.put('Pstn',
            placeOfGuide(model.documentAround(event.target()), *place, changed.get<Enumerated>('Ornt')));
    }
    guide.writeAll(values);
}

void deleteGuide(Model& model, Event& event)
{
    GuideList& guides = model.documentAround(event.target()).guides();
    guides.remove(guides.find(firstOf(event.target())));
}

// Colour samplers and counted things are lists that the document keeps, and are known by their positions.

constexpr const char* kSamplers = "colorSamplerList";
constexpr const char* kCounted = "countClass";
using Marks = std::vector<Value>;

template <class Change> void changeMarks(Model& model, const char* list, Change change)
{
    Document& document = model.activeDocument();
    const std::optional<Value> marks = document.read(typeID(list));
    List changed = marks ? marks->as<List>() : List {};
    change(changed.items);
    document.write(typeID(list), std::move(changed));
}

Marks::iterator markAt(Marks& marks, std::size_t position)
{
    if (position >= marks.size())
        throw Refusal { kNoSuchObject, u"The object does not exist." };
    return marks.begin() + position;
}

Value samplerAt(const Document& document, const Value& place)
{
    Object point = place.as<Object>();
    for (const HostID axis : { 'Hrzn', 'Vrtc' })
        point.descriptor.put(axis, inPixels(document, point.descriptor.get<UnitDouble>(axis), axis));
    // The whole image is white.
    const Object white { 'RGBC', { { 'Rd  ', 255.0 }, { 'Grn ', 255.0 }, { 'Bl  ', 255.0 } } };
    return Object { 'ClSm', { { 'Pstn', std::move(point) }, { 'Clr ', white } } };
}

void makeSampler(Model& model, Event& event)
{
    changeMarks(model, kSamplers, [&](Marks& marks) {
        marks.push_back(samplerAt(model.activeDocument(), event.arguments.at('Pstn')));
    });
}

void moveSampler(Model& model, Event& event)
{
    changeMarks(model, kSamplers, [&](Marks& marks) {
        *markAt(marks, firstOf(event.target()).value - 1) =
            samplerAt(model.activeDocument(), event.arguments.at('T   '));
    });
}

void deleteSampler(Model& model, Event& event)
{
    changeMarks(model, kSamplers,
        [&](Marks& marks) { marks.erase(markAt(marks, firstOf(event.target()).value - 1)); });
}

void count(Model& model, Event& event)
{
    const HostID x = typeID("x"), y = typeID("y");
    const Descriptor place { { x, event.arguments.get<double>(x) }, { y, event.arguments.get<double>(y) } };
    changeMarks(model, kCounted, [&](Marks& marks) { marks.push_back(Object { typeID(kCounted), place }); });
}

void deleteCounted(Model& model, Event& event)
{
    const auto position = event.arguments.get<int32_t>(typeID("itemIndex"));
    changeMarks(model, kCounted, [&](Marks& marks) { marks.erase(markAt(marks, position)); });
}

void clearCounted(Model& model, Event&)
{
    changeMarks(model, kCounted, [](Marks& marks) { marks.clear(); });
}

}

std::span<const EventRow> markEvents()
{
    static const EventRow rows[] = {
        { typeID("newGuide"), 'Gd  ', makeGuide },
        { 'setd', 'Gd  ', setGuide },
        { 'Dlt ', 'Gd  ', deleteGuide },
        { 'Mk  ', 'ClSm', makeSampler },
        { 'move', 'ClSm', moveSampler },
        { 'Dlt ', 'ClSm', deleteSampler },
        { typeID("countAdd"), 0, count },
        { typeID("countDelete"), 0, deleteCounted },
        { typeID("countClear"), 0, clearCounted },
    };
    return rows;
}

}
