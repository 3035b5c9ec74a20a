/*
 * Carries out fill, stroke, copy, cut and delete on rectangles instead of pixels: a layer's
 * content and the clipboard are each one bounding rectangle. The handlers start from the
 * selection, or the whole canvas without one, and work on the current layer of the active
 * document. Filling and stroking meet in paint; cutting is copy followed by erase.
 */
#include "standins/host/events/events.h"
#include <cmath>

namespace host {

void paint(Document& document, const Rectangle& area)
{
    Layer& layer = *document.layers().current();
    if (layer.section() == Layer::Section::Content)
        layer.setBounds(layer.bounds().withContentOf(area.intersect(document.canvas())));
    document.changePixels();
}

namespace {

// Without a selection everything is meant.
Region selectedArea(const Document& document)
{
    return document.selection().isEmpty() ? Region(document.canvas()) : document.selection();
}

void fill(Model& model, Event&)
{
    Document& document = model.activeDocument();
    paint(document, selectedArea(document).bounds());
}

// Draws along the edge of the selection.
void stroke(Model& model, Event& event)
{
    Document& document = model.activeDocument();
    const auto* width = event.arguments.getIf<int32_t>('Wdth');
    const auto* place = event.arguments.getIf<Enumerated>('Lctn');
    // A width of 5 reaches 5 beyond the selection for 'Otsd', 3 for 'Cntr' (2.5 rounded up) and 0
    // for another place or a missing argument.
    const double outside = !width || !place ? 0
        : place->value == 'Otsd'            ? *width
        : place->value == 'Cntr'            ? std::ceil(*width / 2.0)
                                            : 0;
    paint(document, selectedArea(document).bounds().grown(outside));
}

void copyMerged(Model& model, Event&)
{
    model.clipboard = selectedArea(model.activeDocument()).bounds();
}

void copy(Model& model, Event&)
{
    const Document& document = model.activeDocument();
    Region area = selectedArea(document);
    area.intersect(Region(model.activeDocument().layers().current()->bounds()));
    model.clipboard = area.isEmpty() ? Rectangle {} : area.bounds();
}

void erase(Model& model, Event& event)
{
    if (event.arguments.has('null'))
        throw Refusal { kNoSuchObject, u"The object does not exist." };
    Document& document = model.activeDocument();
    Layer& layer = *document.layers().current();
    // A hole does not shrink the bounds. In a layer from 0 to 100, erasing 40 to 60 at full height
    // leaves 0 to 100, while erasing 50 to 100 leaves 0 to 50.
    Region rest(layer.bounds());
    rest.subtract(selectedArea(document));
    if (!layer.isText())
        layer.setBounds(rest.isEmpty() ? Rectangle {} : rest.bounds());
    document.changePixels();
}

void cut(Model& model, Event& event)
{
    // Has to come first, since erase shrinks the layer bounds that copy reads.
    copy(model, event);
    erase(model, event);
}

}

std::span<const EventRow> paintEvents()
{
    static constexpr EventRow rows[] = {
        { 'Fl  ', 0, fill },
        { 'Strk', 0, stroke },
        { 'copy', 0, copy },
        { 'CpyM', 0, copyMerged },
        { 'cut ', 0, cut },
        { 'Dlt ', 0, erase },
    };
    return rows;
}

}
