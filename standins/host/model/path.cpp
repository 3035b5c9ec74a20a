/*
 * Keeps the outline of a path and works out the area that it selects. The name, kind and
 * components live in the element's kept values, and setComponents tidies the components on their
 * way in, so the constructor goes through it too. area goes through the components in order and
 * combines their rectangles, each by its own operation.
 */
#include "standins/host/model/path.h"

#include "standins/host/model/document.h"
#include "standins/host/model/type_ids.h"

namespace host {

Path::Path(const PathList& list, uint32_t id, HostID kind, std::u16string name, const List& components)
    : Element(id)
    , m_list(list)
{
    setName(std::move(name));
    setKind(kind);
    setComponents(components);
}

std::span<const Element::Rule> Path::rules() const
{
    static const Rule rules[] = {
        { 'Idnt', reading<&Path::readID> },
        { 'ItmI', reading<&Path::readPosition> },
    };
    return rules;
}

Value Path::readPosition() const
{
    // Scripts count from 1, the list from 0.
    return static_cast<int32_t>(m_list.positionOf(*this) + 1);
}

const List& Path::components() const
{
    return kept().get<Object>('PthC').descriptor.get<List>(typeID("pathComponents"));
}

namespace {

// A direction that leads nowhere is none: the line has a corner there.
Value withoutIdleDirections(Value value)
{
    if (auto* list = std::get_if<List>(&value)) {
        for (Value& item : list->items)
            item = withoutIdleDirections(item);
    }
    if (auto* object = std::get_if<Object>(&value)) {
        Descriptor kept;
        const Value* anchor = object->descriptor.find('Anch');
        for (const Entry& entry : object->descriptor.entries()) {
            // Within an object that has an anchor, entries equal to it are dropped. A point with
            // its anchor at (5, 5) and directions to (5, 5) and (3, 5) keeps the anchor and the
            // second direction.
            if (!anchor || entry.key == 'Anch' || !(entry.value == *anchor))
                kept.put(entry.key, withoutIdleDirections(entry.value));
        }
        // Replaced only after the loop, as the anchor and the entries still point into the former
        // descriptor.
        object->descriptor = std::move(kept);
    }
    return value;
}

}

void Path::setComponents(const List& components)
{
    keep('PthC',
        Object { typeID("pathClass"),
            { { typeID("pathComponents"), withoutIdleDirections(Value(components)) } } });
}

namespace {

Region areaOf(const Descriptor& component, const Document& document)
{
    // Stays empty until the first anchor, so that the origin is not taken in by mistake. The lines
    // of a component share one rectangle, and directions do not widen it. A component without
    // points selects nothing.
    std::optional<Rectangle> around;
    for (const Value& line : component.get<List>('SbpL').items) {
        for (const Value& point : line.as<Object>().descriptor.get<List>('Pts ').items) {
            const Descriptor& anchor = point.as<Object>().descriptor.get<Object>('Anch').descriptor;
            const double x = document.toPixels(anchor.get<UnitDouble>('Hrzn'));
            const double y = document.toPixels(anchor.get<UnitDouble>('Vrtc'));
            const Rectangle corner { x, y, x, y };
            around = around ? around->unite(corner) : corner;
        }
    }
    return around ? Region(*around) : Region();
}

}

Region Path::area(const Document& document) const
{
    Region whole;
    for (const Value& item : components().items) {
        const Descriptor& component = item.as<Object>().descriptor;
        const Region part = areaOf(component, document);
        const HostID operation = component.get<Enumerated>(typeID("shapeOperation")).value;
        // Taken before the whole changes, because intersecting and excluding both need the former
        // overlap.
        Region common = whole;
        common.intersect(part);
        if (operation == typeID("intersect")) {
            whole = common;
            continue;
        }
        if (operation == 'Sbtr') {
            whole.subtract(part);
            continue;
        }
        // Any other operation adds. For xor the overlap goes afterwards: 0 to 10 with 5 to 15
        // first gives 0 to 15, then loses 5 to 10.
        whole.add(part);
        if (operation == typeID("xor"))
            whole.subtract(common);
    }
    return whole;
}

}
