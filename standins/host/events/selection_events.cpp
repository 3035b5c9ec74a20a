/*
 * Changes the selection and the masks of channels, both held as regions. Setting, adding,
 * subtracting and intersecting share combine, which looks up in kCombinations where the operands
 * are and what to do with them. The other handlers take the existing selection through
 * documentWithSelection, which refuses the event when there is none. Most of them work on a copy
 * of the region and hand it back through select.
 */
#include "standins/host/events/events.h"
#include "standins/host/model/host_error.h"

namespace host {

namespace {

Document& documentWithSelection(Model& model)
{
    Document& document = model.activeDocument();
    if (document.selection().isEmpty())
        throw Refusal { kNotAvailable, u"Nothing is selected." };
    return document;
}

// A polygon counts as the rectangle around it.
Region polygon(const Document& document, const List& points)
{
    const Rectangle canvas = document.canvas();
    // Stays unset until the first point, so that an empty list gives an empty region and the
    // origin is not drawn in. The points (10, 20), (50, 5) and (30, 40) give left 10, top 5, right
    // 50 and bottom 40.
    std::optional<Rectangle> around;
    for (const Value& item : points.items) {
        const Descriptor& point = item.as<Object>().descriptor;
        const double x = document.toPixels(point.get<UnitDouble>('Hrzn'), canvas.right);
        const double y = document.toPixels(point.get<UnitDouble>('Vrtc'), canvas.bottom);
        const Rectangle corner { x, y, x, y };
        around = around ? around->unite(corner) : corner;
    }
    return around ? Region(*around) : Region();
}

// Turns the three forms of a source into a region: a reference gives the mask it names, an object
// the rectangle around its points, and an enumerated value the whole canvas for 'Al  ' or nothing
// for others.
Region shape(Model& model, const Value& value)
{
    if (const auto* reference = std::get_if<Reference>(&value))
        return model.mask(*reference);
    const Document& document = model.activeDocument();
    if (const auto* object = std::get_if<Object>(&value))
        return polygon(document, object->descriptor.get<List>('Pts '));
    return value.as<Enumerated>().value == 'Al  ' ? Region(document.canvas()) : Region();
}

// What is selected and what channels hold are combined alike. The first group changes its target, the second
// one what the target is combined with.
constexpr struct Combination
{
    HostID event;
    // The argument that holds the second operand, in a form that shape understands.
    HostID source;
    // The argument with the reference that is read as the first operand and receives the result.
    HostID destination;
    // Null means that the source replaces what was there.
    void (Region::*combine)(const Region&);
} kCombinations[] = {
    { 'setd', 'T   ', 'null', nullptr },
    { 'AddT', 'T   ', 'null', &Region::add },
    { 'SbtF', 'T   ', 'null', &Region::subtract },
    { 'IntW', 'T   ', 'null', &Region::intersect },
    { 'Add ', 'null', 'T   ', &Region::add },
    { 'Sbtr', 'null', 'From', &Region::subtract },
    { 'Intr', 'null', 'With', &Region::intersect },
};

void combine(Model& model, Event& event)
{
    // The result is used without a check for the end, so an event registered for combine in
    // selectionEvents needs a row in kCombinations, too.
    const Combination& row = *std::ranges::find(kCombinations, event.id, &Combination::event);
    const auto& destination = event.arguments.get<Reference>(row.destination);
    Document& document = model.documentAround(destination);

    Region source = shape(model, event.arguments.at(row.source));
    // The source is inverted before it is combined, not the result. Subtracting an inverted source
    // therefore keeps what lies inside the source.
    if (const bool* inverts = event.arguments.getIf<bool>('Invr'); inverts && *inverts)
        source.invertIn(document.canvas());
    Region result = source;
    if (row.combine) {
        // The destination is the left operand, which matters for subtracting: 'Sbtr' takes the
        // mask in 'null' away from the one in 'From'.
        result = model.mask(destination);
        (result.*row.combine)(source);
    }
    // A property is the selection of the document; anything else is looked up as a channel.
    if (firstOf(destination).isProperty())
        document.select(std::move(result));
    else
        model.channel(destination).setMask(std::move(result));
}

void invert(Model& model, Event&)
{
    Document& document = documentWithSelection(model);
    Region region = document.selection();
    // With the whole canvas selected nothing remains, and an empty region counts as no selection.
    region.invertIn(document.canvas());
    document.select(std::move(region));
}

// The sign makes one body serve two events: a distance of 10 pixels becomes -10 for 'Cntc' and 10
// for 'Expn'. As template arguments, key and sign give each table row a plain function pointer.
template <HostID key, int sign> void grow(Model& model, Event& event)
{
    Document& document = documentWithSelection(model);
    Region region = document.selection();
    const Rectangle canvas = document.canvas();
    region.growIn(canvas, sign * document.toPixels(event.arguments.get<UnitDouble>(key), canvas.right));
    document.select(std::move(region));
}

void selectBorder(Model& model, Event& event)
{
    Document& document = documentWithSelection(model);
    const Rectangle canvas = document.canvas();
    // Half of the width goes to either side of the edge. A width of 10 around a selection from 100
    // to 200 gives an outer edge at 95 and 205, an inner one at 105 and 195.
    const double half = document.toPixels(event.arguments.get<UnitDouble>('Wdth'), canvas.right) / 2;
    // The edge of the image has a border as well.
    const Rectangle around = canvas.grown(half);
    Region border = document.selection();
    // Copied before border grows; taken later, it would shrink from the outer edge and not from
    // the former one.
    Region inside = border;
    border.growIn(around, half);
    inside.growIn(around, -half);
    border.subtract(inside);
    document.select(std::move(border));
}

// Depends on the pixels, or only softens the edge.
void keepSelection(Model& model, Event& event)
{
    // Called for its refusal alone, so the event fails without a selection as the other handlers
    // do.
    documentWithSelection(model);
    changePixels(model, event);
}

void saveSelection(Model& model, Event& event)
{
    Document& document = documentWithSelection(model);
    Descriptor description;
    // The description gets a name only when the event brings one; otherwise the channel is added
    // without 'Nm  '.
    if (const auto* name = event.arguments.getIf<std::u16string>('Nm  '))
        description.put('Nm  ', *name);
    Channel& channel = document.channels().addAside({ 'Chnl', std::move(description) });
    channel.setMask(document.selection());
}

}

std::span<const EventRow> selectionEvents()
{
    static constexpr EventRow rows[] = {
        { 'setd', 'fsel', combine },
        { 'AddT', 'fsel', combine },
        { 'SbtF', 'fsel', combine },
        { 'IntW', 'fsel', combine },
        { 'Add ', 'Chnl', combine },
        { 'Sbtr', 'Chnl', combine },
        { 'Intr', 'Chnl', combine },
        { 'Dplc', 'fsel', saveSelection },
        { 'Invs', 0, invert },
        { 'Cntc', 0, grow<'By  ', -1> },
        { 'Expn', 0, grow<'By  ', 1> },
        { 'Brdr', 0, selectBorder },
        { 'Fthr', 0, keepSelection },
        { 'Smth', 0, keepSelection },
        { 'Grow', 'fsel', keepSelection },
        { 'Smlr', 'fsel', keepSelection },
    };
    return rows;
}

}
