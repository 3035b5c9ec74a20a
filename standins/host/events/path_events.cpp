/*
 * Handles the events that make, change, select, paint and delete paths. The event's target usually
 * names both the document, found through pathsOf, and the path in it; making a work path and
 * deselecting go to the active document instead. A shape travels as a list of component
 * descriptors, which outline builds from a rectangle and setPath takes ready-made from the event.
 * Filling and stroking a path end in the same paint function that serves the selection.
 */
#include "standins/host/events/events.h"
#include "standins/host/model/type_ids.h"

namespace host {

namespace {

PathList& pathsOf(Model& model, const Event& event)
{
    return model.documentAround(event.target()).paths();
}

// Along the edge of a rectangle.
List outline(const Document& document, const Rectangle& area)
{
    // The size of one unit in pixels turns pixel places back into that unit: if one is 2 pixels, x
    // = 100 is written as 50.
    const double pixelsPerPoint = document.toPixels({ '#Rlt', 1 });
    const auto corner = [&](double x, double y) -> Value {
        const Descriptor place { { 'Hrzn', UnitDouble { '#Rlt', x / pixelsPerPoint } },
            { 'Vrtc', UnitDouble { '#Rlt', y / pixelsPerPoint } } };
        return Object { 'Pthp', { { 'Anch', Object { 'Pnt ', place } } } };
    };
    // The corners run around the rectangle from the top left. The first is not repeated at the
    // end, because 'Clsp' closes the line.
    const List points { { corner(area.left, area.top), corner(area.right, area.top),
        corner(area.right, area.bottom), corner(area.left, area.bottom) } };
    const Object line { 'Sbpl', { { 'Clsp', true }, { 'Pts ', points } } };
    // The same ID serves twice below, as the key and as the type of the enumerated value.
    const HostID operation = typeID("shapeOperation");
    return { { Object {
        'PaCm', { { operation, Enumerated { operation, 'Add ' } }, { 'SbpL', List { { line } } } } } } };
}

void setPath(Model& model, Event& event)
{
    pathsOf(model, event).setShape(firstOf(event.target()), event.arguments.get<List>('T   '));
}

// From the selection, or from a text, whose letters have no outlines here.
void makeWorkPath(Model& model, Event& event)
{
    Document& document = model.activeDocument();
    List components;
    const auto& source = event.arguments.get<Reference>('From');
    // A property as the source stands for the selection. Any other source has to be a text layer,
    // and then the list of components stays empty.
    if (firstOf(source).isProperty()) {
        if (document.selection().isEmpty())
            throw Refusal { kNotAvailable, u"Nothing is selected." };
        components = outline(document, document.selection().bounds());
    } else if (!model.layer(source).isText()) {
        throw Refusal { kNotAvailable, u"The layer has no text." };
    }
    document.paths().setShape(ReferenceItem::property('WrPt', 'Path'), components);
}

void renamePath(Model& model, Event& event)
{
    pathsOf(model, event).rename(model.path(event.target()), event.arguments.get<std::u16string>('T   '));
}

void duplicatePath(Model& model, Event& event)
{
    const Path& source = model.path(event.target());
    const auto* name = event.arguments.getIf<std::u16string>('Nm  ');
    // Without a name in the event, a path called "Edge" gives "Edge copy".
    pathsOf(model, event).addCopy(source, name ? *name : source.name() + u" copy");
}

void deletePath(Model& model, Event& event)
{
    pathsOf(model, event).remove(model.path(event.target()));
}

void selectPath(Model& model, Event& event)
{
    pathsOf(model, event).setCurrent(&model.path(event.target()));
}

void deselectPaths(Model& model, Event&)
{
    model.activeDocument().paths().setCurrent(nullptr);
}

void setClippingPath(Model& model, Event& event)
{
    // The path is named inside the new value. The event's target only tells whose list of paths is
    // meant.
    const Descriptor& clipping = event.arguments.get<Object>('T   ').descriptor;
    pathsOf(model, event).setClippingPath(model.path(clipping.get<Reference>('Path')));
}

void clearClippingPath(Model& model, Event& event)
{
    // A path of another kind is left as it is, and no error is raised.
    Path& path = model.path(event.target());
    if (path.kind() == 'ClpP')
        path.setKind('NrmP');
}

// Fills the path or draws along it.
void paintPath(Model& model, Event& event)
{
    Document& document = model.documentAround(event.target());
    // Only the bounds of the path's area count, for a stroke as for a fill, and no width is added.
    // An empty area still reaches paint, which marks the pixels as changed.
    const Region area = model.path(event.target()).area(document);
    paint(document, area.isEmpty() ? Rectangle {} : area.bounds());
}

}

std::span<const EventRow> pathEvents()
{
    static constexpr EventRow rows[] = {
        { 'setd', 'Path', setPath },
        { 'setd', 'ClPt', setClippingPath },
        { 'Cler', 'Path', clearClippingPath },
        { 'Mk  ', 'Path', makeWorkPath },
        { 'Rnm ', 'Path', renamePath },
        { 'Dplc', 'Path', duplicatePath },
        { 'Dlt ', 'Path', deletePath },
        { 'slct', 'Path', selectPath },
        { 'Dslc', 'Path', deselectPaths },
        { 'Fl  ', 'Path', paintPath },
        { 'Strk', 'Path', paintPath },
    };
    return rows;
}

}
