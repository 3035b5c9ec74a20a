/*
 * Carries out the events that make, choose, change, merge and remove layers and their masks. The
 * work is done by the layer list of a document, either the one around the reference or the active
 * one. Where a function here looks up a layer by reference, it goes through workableLayer, which
 * refuses the end marker of a group before anything is changed. A reference to a mask starts with
 * the mask, and layerAround finds the layer from what follows.
 */
#include "standins/host/events/events.h"

#include "standins/host/model/type_ids.h"

namespace host {

namespace {

// The end marker of a group is part of the list, yet it cannot be worked on.
Layer& workableLayer(Model& model, const Reference& reference)
{
    Layer& layer = model.layer(reference);
    if (layer.section() == Layer::Section::End)
        throw Refusal { kNotAvailable, u"The end of a group is no layer." };
    return layer;
}

// The name and whatever else the new layer is to have can come with the event.
void describe(Layer& layer, const Event& event)
{
    // Without a description the new layer stays as the list made it.
    if (const auto* description = event.arguments.getIf<Object>('Usng'))
        layer.writeAll(description->descriptor);
}

void makeLayer(Model& model, Event& event)
{
    const bool* below = event.arguments.getIf<bool>(typeID("below"));
    LayerList& layers = model.documentAround(event.target()).layers();
    // A new layer goes above unless the event asks for below with a true flag.
    describe(layers.addLayer(below && *below ? LayerList::Place::Below : LayerList::Place::Above), event);
}

void makeGroup(Model& model, Event& event)
{
    describe(model.documentAround(event.target()).layers().addGroup(), event);
}

void selectLayer(Model& model, Event& event)
{
    Layer& layer = workableLayer(model, event.target());
    model.documentAround(event.target()).layers().setCurrent(&layer);
}

void deleteLayer(Model& model, Event& event)
{
    Layer& layer = workableLayer(model, event.target());
    model.documentAround(event.target()).layers().remove(layer);
}

void copyLayer(Model& model, Event& event)
{
    const Layer& layer = workableLayer(model, event.target());
    Document& source = model.documentAround(event.target());
    // The copy goes to another document if the event names one, else it stays in its own. The list
    // that the layer comes from is passed along, as it need not be the one that the copy goes
    // into.
    const auto* target = event.arguments.getIf<Reference>('T   ');
    (target ? model.document(*target) : source).layers().addCopy(source.layers(), layer);
}

// Here an index counts the background layer, unlike anywhere else.
void moveLayer(Model& model, Event& event)
{
    Layer& layer = workableLayer(model, event.target());
    const ReferenceItem& place = firstOf(event.arguments.get<Reference>('T   '));
    // A reference item can name a thing in several forms, and only in this one is its value a
    // position in the list.
    if (place.form != HostReferenceSuite::kIndex)
        throw Refusal { kBadParameter, u"A layer is moved to an index." };
    model.documentAround(event.target()).layers().move(layer, place.value);
}

void mergeLayer(Model& model, Event&)
{
    LayerList& layers = model.activeDocument().layers();
    // The event's own target plays no part; the current layer is the one merged.
    layers.merge(*layers.current());
}

void makeBackground(Model& model, Event& event)
{
    // The target names the background that is to be made, so the layer that becomes it stands in
    // 'Usng', and its document is found from there.
    const auto& layer = event.arguments.get<Reference>('Usng');
    model.documentAround(layer).layers().makeBackground(workableLayer(model, layer));
}

// A text is sent like the properties of a layer, and known by its class.
void setLayer(Model& model, Event& event)
{
    const auto* text = event.arguments.getIf<Object>('T   ');
    // Only a description of class 'TxLr' is written as a text. Anything else, even for a text
    // layer, goes the general way through the model.
    if (text && text->classID == 'TxLr')
        workableLayer(model, event.target()).writeText(*text);
    else
        model.set(event.target(), event.arguments.at('T   '));
}

void makeText(Model& model, Event& event)
{
    model.activeDocument().layers().addText(event.arguments.at('Usng'));
}

// For events that make sense only on a text: it refuses any other layer, besides what
// workableLayer refuses.
Layer& textLayer(Model& model, const Reference& reference)
{
    Layer& layer = workableLayer(model, reference);
    if (!layer.isText())
        throw Refusal { kNotAvailable, u"The layer has no text." };
    return layer;
}

// Whether the text flows in a box.
void setTextShape(Model& model, Event& event)
{
    const HostID shape = typeID("textShape");
    // The shape is wrapped up as a text description with a list of one shape, so that writeText
    // takes it like any other text.
    const Object wanted { shape, { { 'TEXT', event.arguments.at('T   ') } } };
    Reference layer = event.target();
    // The target names the property first and the layer after it. Without its first item the
    // reference names the layer itself.
    layer.erase(layer.begin());
    textLayer(model, layer).writeText(Object { 'TxLr', { { shape, List { { wanted } } } } });
}

// A layer full of color that shows only where the letters were.
void makeShape(Layer& text)
{
    // The color is read before setContent runs, while the layer still has its text.
    text.setContent({ typeID("solidColorLayer"), { { 'Clr ', text.textColor() } } });
    text.addMask(Layer::Mask::Vector);
}

// A fill or an adjustment. One without settings is sent as a class.
void makeContentLayer(Model& model, Event& event)
{
    // A reference in 'Usng' stands for a text whose letters become a shape; an object there
    // describes a new layer.
    if (const auto* text = event.arguments.getIf<Reference>('Usng'))
        return makeShape(textLayer(model, *text));
    // A copy, because the type is taken out of it below and the rest is written to the layer as
    // properties.
    Descriptor description = event.arguments.get<Object>('Usng').descriptor;
    // Copied before the erase, which would take it away; the settings below point into this copy.
    const Value content = description.at('Type');
    description.erase('Type');
    Document& document = model.documentAround(event.target());
    Layer& layer = document.layers().addLayer(LayerList::Place::Above);
    const auto* settings = std::get_if<Object>(&content);
    // A bare class becomes an object of that class with no settings.
    layer.setContent(settings ? *settings : Object { content.as<ClassID>().id, {} });
    if (const auto* shape = description.getIf<Object>('Shp ')) {
        layer.addMask(Layer::Mask::Vector);
        // Only a shape given by its sides tells the bounds. Another outline still gets its mask,
        // but leaves the bounds alone.
        if (shape->descriptor.has('Left'))
            layer.setBounds(toRectangle(document, shape->descriptor));
    }
    layer.writeAll(description);
}

void makeSmartObject(Model& model, Event&)
{
    LayerList& layers = model.activeDocument().layers();
    // A group has to be merged into a single layer first. The current layer is then asked for
    // again and not kept from before the merge.
    if (layers.current()->section() != Layer::Section::Content)
        layers.merge(*layers.current());
    // The background is released before the change, as it is before a mask is added.
    layers.releaseBackground(*layers.current());
    layers.current()->becomeSmartObject();
}

void rasterizeLayer(Model& model, Event& event)
{
    Layer& layer = workableLayer(model, event.target());
    if (layer.isAdjustment())
        throw Refusal { kNotAvailable, u"An adjustment has no pixels." };
    layer.rasterize();
    model.activeDocument().changePixels();
}

// Named by its place: the layer, or the current one when nothing follows.
Layer& layerAround(Model& model, const Reference& mask)
{
    // A mask followed by a layer and a document leaves the layer and the document as the
    // reference. A mask alone, or one followed straight by a document, means the current layer.
    if (mask.size() > 1 && mask[1].classID != 'Dcmn')
        return workableLayer(model, { mask.begin() + 1, mask.end() });
    return *model.documentAround(mask).layers().current();
}

template <Layer::Mask mask> void makeMask(Model& model, Event& event)
{
    const auto& place = event.arguments.get<Reference>('At  ');
    Layer& layer = layerAround(model, place);
    // Checked before the background is released, so a refusal leaves the layer as it was. A layer
    // has at most one mask of each kind, but can have masks of several kinds.
    if (layer.hasMask(mask))
        throw Refusal { kNotAvailable, u"The layer has such a mask already." };
    model.documentAround(place).layers().releaseBackground(layer);
    layer.addMask(mask);
}

template <Layer::Mask mask> void deleteMask(Model& model, Event& event)
{
    Layer& layer = layerAround(model, event.target());
    if (!layer.hasMask(mask))
        throw Refusal { kNoSuchObject, u"The layer has no such mask." };
    layer.removeMask(mask);
}

// A path as well, once it has an outline.
void deleteVectorMask(Model& model, Event& event)
{
    Layer& layer = layerAround(model, event.target());
    PathList& paths = model.documentAround(event.target()).paths();
    if (layer.hasMask(Layer::Mask::Vector)) {
        layer.removeMask(Layer::Mask::Vector);
        // The outline that goes with the mask is emptied, and the path itself is taken off the
        // list below. Without a mask only the path is removed.
        paths.setShape(firstOf(event.target()), {});
    }
    paths.remove(model.path(event.target()));
}

void rasterizeVectorMask(Model& model, Event& event)
{
    Layer& layer = layerAround(model, event.target());
    // The vector mask is replaced by a user mask. Without one, the event still counts as a change
    // of pixels.
    if (layer.hasMask(Layer::Mask::Vector)) {
        layer.removeMask(Layer::Mask::Vector);
        layer.addMask(Layer::Mask::User);
    }
    model.activeDocument().changePixels();
}

template <bool isClipped> void clipToLayerBelow(Model& model, Event&)
{
    // Clipping is a property of the current layer; the rows for grouping and ungrouping differ
    // only in the flag.
    model.activeDocument().layers().current()->write('Grup', isClipped);
}

template <bool isLinked> void linkLayers(Model& model, Event& event)
{
    Layer& layer = workableLayer(model, event.target());
    for (const Value& item : event.arguments.get<List>('T   ').items) {
        Layer& other = workableLayer(model, item.as<Reference>());
        if (isLinked)
            model.activeDocument().layers().link(layer, other);
        else
            other.setLinkGroup(0);
    }
}

}

std::span<const EventRow> layerEvents()
{
    // Each kind of mask has its own row, with the kind fixed by the template. Fills and
    // adjustments share makeContentLayer, and setLayer serves three classes, so that a text is
    // recognised whichever of them the event names.
    static const EventRow rows[] = {
        { 'Mk  ', 'Lyr ', makeLayer },
        { 'Mk  ', typeID("layerSection"), makeGroup },
        { 'Mk  ', 'BckL', makeBackground },
        { 'Mk  ', 'TxLr', makeText },
        { 'Mk  ', typeID("contentLayer"), makeContentLayer },
        { 'Mk  ', 'AdjL', makeContentLayer },
        { typeID("newPlacedLayer"), 0, makeSmartObject },
        { 'Mk  ', 'Msk ', makeMask<Layer::Mask::User> },
        { 'Mk  ', typeID("vectorMask"), makeMask<Layer::Mask::Vector> },
        { 'Dlt ', 'Msk ', deleteMask<Layer::Mask::User> },
        { 'Dlt ', typeID("vectorMask"), deleteVectorMask },
        { 'Dlt ', typeID("filterMask"), deleteMask<Layer::Mask::Filter> },
        { 'setd', 'Lyr ', setLayer },
        { 'setd', 'BckL', setLayer },
        { 'setd', 'TxLr', setLayer },
        { 'setd', 'TEXT', setTextShape },
        { 'slct', 'Lyr ', selectLayer },
        { 'slct', 'BckL', selectLayer },
        { 'Dlt ', 'Lyr ', deleteLayer },
        { 'Dlt ', 'BckL', deleteLayer },
        { 'Dplc', 'Lyr ', copyLayer },
        { 'Dplc', 'BckL', copyLayer },
        { 'move', 'Lyr ', moveLayer },
        { 'Mrg2', 0, mergeLayer },
        { 'Lnk ', 'Lyr ', linkLayers<true> },
        { 'Unlk', 'Lyr ', linkLayers<false> },
        { 'GrpL', 0, clipToLayerBelow<true> },
        { 'Ungr', 0, clipToLayerBelow<false> },
        { typeID("rasterizeLayer"), 'Lyr ', rasterizeLayer },
        { typeID("rasterizeLinked"), 0, changePixels },
        { 'Rstr', typeID("vectorMask"), rasterizeVectorMask },
    };
    return rows;
}

}
