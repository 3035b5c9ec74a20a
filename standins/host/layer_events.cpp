/*
 * Makes, selects and deletes layers and groups. The handlers find the document around the event's
 * target and leave the work to its layer list. Selecting and deleting go through workableLayer
 * first, which turns away the end marker of a group.
 */
#include "standins/host/events.h"

#include "standins/host/type_ids.h"

namespace host {

namespace {

// The end marker of a group is part of the list, yet nobody can work on it.
Layer& workableLayer(Model& model, const Reference& reference)
{
    Layer& layer = model.layer(reference);
    if (layer.section() == Layer::Section::End)
        throw Refusal { kNotAvailable, u"The end of a group is no layer." };
    return layer;
}

void makeLayer(Model& model, Event& event)
{
    const bool* below = event.arguments.getIf<bool>(typeID("below"));
    LayerList& layers = model.documentAround(event.target()).layers();
    // A missing argument counts as false, so the new layer goes above the current one.
    layers.addLayer(below && *below ? LayerList::Place::Below : LayerList::Place::Above);
}

void makeGroup(Model& model, Event& event)
{
    model.documentAround(event.target()).layers().addGroup();
}

void selectLayer(Model& model, Event& event)
{
    Layer& layer = workableLayer(model, event.target());
    // The list keeps a pointer to its own layer, which the reference from workableLayer provides.
    model.documentAround(event.target()).layers().setCurrent(&layer);
}

void deleteLayer(Model& model, Event& event)
{
    Layer& layer = workableLayer(model, event.target());
    model.documentAround(event.target()).layers().remove(layer);
}

}

std::span<const EventRow> layerEvents()
{
    // The background layer has a type of its own, 'BckL', but shares the handlers for selecting
    // and deleting with 'Lyr '.
    static const EventRow rows[] = {
        { 'Mk  ', 'Lyr ', makeLayer },
        { 'Mk  ', typeID("layerSection"), makeGroup },
        { 'slct', 'Lyr ', selectLayer },
        { 'slct', 'BckL', selectLayer },
        { 'Dlt ', 'Lyr ', deleteLayer },
        { 'Dlt ', 'BckL', deleteLayer },
    };
    return rows;
}

}
