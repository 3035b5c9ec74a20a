/*
 * Scales, turns and moves the selection, the selected pixels of a layer, or whole layers with
 * their groups and links. The handlers first settle what is transformed and the rectangle around
 * it. From that rectangle and the event's arguments toMapping builds one mapping, which is then
 * applied to all the regions or layers concerned. What is given back to a layer after a partial
 * transformation is again a bounding rectangle.
 */
#include "standins/host/events/events.h"

namespace host {

namespace {

// The place that stays where it is, in shares of the size of what is transformed.
constexpr struct Anchor
{
    HostID id;
    // Runs from 0 at the left or top to 1 at the right or bottom, so { 1, 0.5 } is the middle of
    // the right edge.
    Point place;
} kAnchors[] = {
    { 'Qcs0', { 0, 0 } },
    { 'Qcs4', { 0.5, 0 } },
    { 'Qcs1', { 1, 0 } },
    { 'Qcs7', { 0, 0.5 } },
    { 'Qcsa', { 0.5, 0.5 } },
    { 'Qcs5', { 1, 0.5 } },
    { 'Qcs3', { 0, 1 } },
    { 'Qcs6', { 0.5, 1 } },
    { 'Qcs2', { 1, 1 } },
};

Mapping toMapping(const Descriptor& arguments, const Document& document, const Rectangle& whole)
{
    const auto* wanted = arguments.getIf<Enumerated>('FTcs');
    // Without 'FTcs' the middle stays in place. An unknown place is refused below, before the
    // iterator is used.
    const auto anchor = std::ranges::find(kAnchors, wanted ? wanted->value : 'Qcsa', &Anchor::id);
    if (anchor == std::end(kAnchors))
        throw Refusal { kBadParameter, u"There is no such place to hold on to." };
    // Arguments left out change nothing: 100 percent for the sizes, 0 for the angle.
    const auto valueOf = [&](HostID key, double usual) {
        const auto* given = arguments.getIf<UnitDouble>(key);
        return given ? given->value : usual;
    };
    // Scaling comes before turning, and both happen about the anchor. For a rectangle from 100 to
    // 300 and 'Qcs5', the fixed x is 100 + 200 * 1 = 300.
    const Mapping mapping = Mapping::scaling(valueOf('Wdth', 100) / 100, valueOf('Hght', 100) / 100)
                                .then(Mapping::turning(valueOf('Angl', 0)))
                                .about({ whole.left + (whole.right - whole.left) * anchor->place.x,
                                    whole.top + (whole.bottom - whole.top) * anchor->place.y });
    const auto* offset = arguments.getIf<Object>('Ofst');
    if (!offset)
        return mapping;
    const Rectangle canvas = document.canvas();
    // The offset follows last, so it is neither scaled nor turned.
    return mapping.then(
        Mapping::moving(document.toPixels(offset->descriptor.get<UnitDouble>('Hrzn'), canvas.right),
            document.toPixels(offset->descriptor.get<UnitDouble>('Vrtc'), canvas.bottom)));
}

void transformSelection(Model& model, Event& event)
{
    Document& document = model.activeDocument();
    const Region& selection = document.selection();
    if (selection.isEmpty())
        throw Refusal { kNotAvailable, u"Nothing is selected." };
    document.select(toMapping(event.arguments, document, selection.bounds())(selection));
}

// Only the selected pixels, and the selection with them.
void transformSelected(Document& document, Layer& layer, const Event& event)
{
    const Region selection = document.selection();
    const Mapping mapping = toMapping(event.arguments, document, selection.bounds());
    // The layer is split into what stays and what moves. With a layer from 0 to 100, a selection
    // from 50 to 100 and a move by 30, 0 to 50 stays, the part lands at 80 to 130, and the new
    // bounds are 0 to 130.
    Region rest(layer.bounds()), part = rest;
    rest.subtract(selection);
    part.intersect(selection);
    rest.add(mapping(part));
    layer.setBounds(rest.isEmpty() ? Rectangle {} : rest.bounds());
    document.select(mapping(selection));
}

// A group moves with all that it holds, and linked layers move together.
void transformLayer(Model& model, Event& event)
{
    Document& document = model.documentAround(event.target());
    LayerList& layers = document.layers();
    Layer& layer = model.layer(event.target());
    document.changePixels();
    // A group's entry is transformed as a whole even when something is selected.
    if (!document.selection().isEmpty() && layer.section() == Layer::Section::Content)
        return transformSelected(document, layer, event);

    std::vector<Layer*> moved = layers.contentsOf(layer);
    for (const Layer* companion : layers.linkedWith(layer)) {
        for (Layer* part : layers.contentsOf(*companion)) {
            // A linked layer may already be there as part of the group. Listed twice, it would be
            // transformed twice: 50 percent would become 25.
            if (std::ranges::find(moved, part) == moved.end())
                moved.push_back(part);
        }
    }
    Rectangle whole;
    for (const Layer* part : moved)
        whole = whole.withContentOf(part->bounds());
    // One mapping about the common rectangle keeps the layers arranged. Halved about the middle,
    // layers at 0 to 100 and 200 to 300 come to 75 to 125 and 175 to 225.
    const Mapping mapping = toMapping(event.arguments, document, whole);
    for (Layer* part : moved)
        part->transform(mapping, mapping.growth());
}

}

std::span<const EventRow> transformEvents()
{
    static constexpr EventRow rows[] = {
        { 'Trnf', 'fsel', transformSelection },
        { 'Trnf', 'Lyr ', transformLayer },
        { 'Trnf', 'TxLr', transformLayer },
    };
    return rows;
}

}
