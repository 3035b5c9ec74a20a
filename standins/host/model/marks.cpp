/*
 * Carries the marks of a document along when its image is mapped. Each kind of mark is read, sent
 * through the mapping and written back, by way of its own object or, for samplers and counted
 * things, as a list property of the document. Paths need a second mapping, since their points may
 * be measured on paper instead of in pixels. The document's resolution and canvas are read as they
 * are at the time of the call, so both must already have their new values.
 */
#include "standins/host/model/marks.h"

#include "standins/host/model/document.h"
#include "standins/host/model/type_ids.h"
#include <cmath>

namespace host {

namespace {

void transformGuide(Guide& guide, const Mapping& mapping)
{
    const Descriptor former = guide.readAll();
    const double place = former.get<UnitDouble>('Pstn').value;
    const bool wasVertical = former.get<Enumerated>('Ornt').value == 'Vrtc';
    // A guide is followed by two points on it, one pixel apart, because its direction may change
    // as well as its place.
    const Point first = mapping(wasVertical ? Point { place, 0 } : Point { 0, place });
    const Point next = mapping(wasVertical ? Point { place, 1 } : Point { 1, place });

    // The guide takes the direction in which the mapped points lie further apart; at exactly 45
    // degrees it becomes horizontal. After a quarter turn about the origin, a vertical guide at 10
    // has its points at (0, 10) and (-1, 10) and becomes a horizontal one at 10.
    const bool isVertical = std::abs(next.y - first.y) > std::abs(next.x - first.x);
    const HostID direction = isVertical ? 'Vrtc' : 'Hrzn';
    guide.write('Ornt', Enumerated { 'Ornt', direction });
    guide.write('Pstn', UnitDouble { '#Pxl', isVertical ? first.x : first.y });
}

template <class Change> void changeAll(Document& document, const char* list, Change change)
{
    const std::optional<Value> marks = document.read(typeID(list));
    if (!marks)
        return;
    List changed = marks->as<List>();
    for (Value& mark : changed.items) {
        // The change is made in a copy, which then has to replace the mark.
        Object object = mark.as<Object>();
        change(object.descriptor);
        mark = std::move(object);
    }
    document.write(typeID(list), std::move(changed));
}

void movePoints(Value& value, const Mapping& inPixels, const Mapping& onPaper)
{
    auto* object = std::get_if<Object>(&value);
    const auto* x = object ? object->descriptor.getIf<UnitDouble>('Hrzn') : nullptr;
    const auto* y = object ? object->descriptor.getIf<UnitDouble>('Vrtc') : nullptr;
    // Whatever lacks either coordinate is not a point itself but may hold some, so the search goes
    // on in its parts.
    if (!x || !y)
        return changeParts(value, [&](Value& part) { movePoints(part, inPixels, onPaper); });
    // Copied out first, because x and y point into the descriptor that is about to change.
    const HostID unitOfX = x->unit, unitOfY = y->unit;
    const Point moved = (unitOfX == '#Pxl' ? inPixels : onPaper)(Point { x->value, y->value });
    object->descriptor.put('Hrzn', UnitDouble { unitOfX, moved.x });
    object->descriptor.put('Vrtc', UnitDouble { unitOfY, moved.y });
}

void transformPaths(Document& document, const Mapping& mapping, double growth)
{
    // Paper lengths become pixels at the former resolution, are mapped, and return at the present
    // one. With 2 pixels to a unit now, a mapping that doubles and a growth of 1, there was 1
    // pixel to a unit: a place at 10 goes to 10 pixels, then 20, and is 10 units again.
    const double pixels = document.toPixels({ '#Rlt', 1 }), formerPixels = pixels * growth / mapping.growth();
    const Mapping onPaper = Mapping::scaling(formerPixels, formerPixels)
                                .then(mapping)
                                .then(Mapping::scaling(1 / pixels, 1 / pixels));
    for (std::size_t position = 0; position < document.paths().size(); ++position) {
        Path& path = document.paths()[position];
        Value components = path.components();
        movePoints(components, mapping, onPaper);
        path.setComponents(components.as<List>());
    }
}

void transformMasks(Document& document, const Mapping& mapping)
{
    for (std::size_t position = 0; position < document.channels().size(); ++position) {
        Channel& channel = document.channels()[position];
        if (channel.isComponent())
            continue;
        Region mask = mapping(channel.mask());
        // What the mapping carries beyond the canvas is cut off and does not come back with a
        // later mapping.
        mask.intersect(Region(document.canvas()));
        channel.setMask(std::move(mask));
    }
}

}

void transformMarks(Document& document, const Mapping& mapping, double growth)
{
    transformPaths(document, mapping, growth);
    transformMasks(document, mapping);
    document.comps().changeBounds(mapping);
    for (std::size_t position = 0; position < document.guides().size(); ++position)
        transformGuide(document.guides()[position], mapping);

    changeAll(document, "colorSamplerList", [&](Descriptor& sampler) {
        Object place = sampler.get<Object>('Pstn');
        const Point moved = mapping(Point {
            place.descriptor.get<UnitDouble>('Hrzn').value, place.descriptor.get<UnitDouble>('Vrtc').value });
        place.descriptor.put('Hrzn', UnitDouble { '#Pxl', moved.x });
        place.descriptor.put('Vrtc', UnitDouble { '#Pxl', moved.y });
        sampler.put('Pstn', std::move(place));
    });
    changeAll(document, "countClass", [&](Descriptor& item) {
        const HostID x = typeID("x"), y = typeID("y");
        const Point moved = mapping(Point { item.get<double>(x), item.get<double>(y) });
        item.put(x, moved.x);
        item.put(y, moved.y);
    });
}

}
