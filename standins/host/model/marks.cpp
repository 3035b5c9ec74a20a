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
    const Point first = mapping(wasVertical ? Point { place, 0 } : Point { 0, place });
    const Point next = mapping(wasVertical ? Point { place, 1 } : Point { 1, place });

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
        Object object = mark.as<Object>();
        change(object.descriptor);
        mark = std::move(object);
    }
    document.write(typeID(list), std::move(changed));
}

}

void transformMarks(Document& document, const Mapping& mapping)
{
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
