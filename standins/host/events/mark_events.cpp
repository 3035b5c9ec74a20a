/*
 * Carries out the events for guides, color samplers and counted things. Guides are elements that a
 * reference finds, while the other two are plain lists in which requireMark checks a position
 * before it is used. Places of guides and samplers are turned into pixels before they are stored;
 * counted things keep their numbers as they come. Samplers are numbered from 1 in events and
 * counted things from 0.
 */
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
    // So a vertical guide on a canvas of 800 by 600 is worked out against 800, and a horizontal
    // one against 600.
    return inPixels(document, place, direction.value == 'Vrtc' ? 'Hrzn' : 'Vrtc');
}

void makeGuide(Model& model, Event& event)
{
    Document& document = model.documentAround(event.target());
    Descriptor guide = event.arguments.get<Object>('Nw  ').descriptor;
    // Done on a copy before the guide is added, so that the list never holds a place in another
    // unit.
    guide.put('Pstn', placeOfGuide(document, guide.get<UnitDouble>('Pstn'), guide.get<Enumerated>('Ornt')));
    document.guides().add(guide);
}

// The new values stand beside the target here.
void setGuide(Model& model, Event& event)
{
    Descriptor values = event.arguments;
    // This key holds the target, which must not be written to the guide as a property.
    values.erase('null');
    Element& guide = model.element(event.target());
    if (const auto* place = values.getIf<UnitDouble>('Pstn')) {
        // The event can move a guide without naming its direction, yet the place depends on it.
        // Merging gives the new direction if there is one, else the one the guide has.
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

std::size_t requireMark(const std::vector<Value>& marks, std::size_t position)
{
    // The position has no sign, so a number below the first, such as 0 - 1, wraps round to a huge
    // one and is refused here too.
    if (position >= marks.size())
        throw Refusal { kNoSuchObject, u"The object does not exist." };
    return position;
}

Value samplerAt(const Document& document, const Value& place)
{
    Object point = place.as<Object>();
    // Each axis is replaced by its value in pixels, in a copy of the point that came with the
    // event.
    for (const HostID axis : { 'Hrzn', 'Vrtc' })
        point.descriptor.put(axis, inPixels(document, point.descriptor.get<UnitDouble>(axis), axis));
    // The whole image is white.
    const Object white { 'RGBC', { { 'Rd  ', 255.0 }, { 'Grn ', 255.0 }, { 'Bl  ', 255.0 } } };
    return Object { 'ClSm', { { 'Pstn', std::move(point) }, { 'Clr ', white } } };
}

void makeSampler(Model& model, Event& event)
{
    Document& document = model.activeDocument();
    auto& samplers = document.colorSamplers();
    samplers.insert(samplers.size(), samplerAt(document, event.arguments.at('Pstn')));
}

void moveSampler(Model& model, Event& event)
{
    Document& document = model.activeDocument();
    auto& samplers = document.colorSamplers();
    // The first sampler has number 1 in the event and position 0 in the list.
    const std::size_t position = requireMark(samplers.items(), firstOf(event.target()).value - 1);
    // The sampler is built anew and takes the place of the old one, so the numbers of the others
    // stay.
    samplers.replace(position, position + 1, { samplerAt(document, event.arguments.at('T   ')) });
}

void deleteSampler(Model& model, Event& event)
{
    auto& samplers = model.activeDocument().colorSamplers();
    const std::size_t position = requireMark(samplers.items(), firstOf(event.target()).value - 1);
    // The samplers after it move up: once number 2 is gone, number 3 becomes number 2.
    samplers.erase(position, position + 1);
}

void count(Model& model, Event& event)
{
    const HostID x = typeID("x"), y = typeID("y");
    // These are plain numbers without a unit, so nothing is converted.
    const Descriptor place { { x, event.arguments.get<double>(x) }, { y, event.arguments.get<double>(y) } };
    auto& counted = model.activeDocument().countedThings();
    counted.insert(counted.size(), Object { typeID("countClass"), place });
}

void deleteCounted(Model& model, Event& event)
{
    auto& counted = model.activeDocument().countedThings();
    const auto item = event.arguments.get<int32_t>(typeID("itemIndex"));
    // Taken as it is, without the step from 1 to 0 that samplers need.
    const std::size_t position = requireMark(counted.items(), item);
    counted.erase(position, position + 1);
}

void clearCounted(Model& model, Event&)
{
    auto& counted = model.activeDocument().countedThings();
    counted.erase(0, counted.size());
}

}

std::span<const EventRow> markEvents()
{
    // Counted things have events of their own, so their rows need no subject.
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
