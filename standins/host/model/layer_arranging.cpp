/*
 * Moves, copies, merges and links layers within the list, where position 0 is the bottom. A group
 * is a run of entries with its start on top, so the methods first ask extentOf for the range from
 * bottom to end and then treat it as one block. New entries come from make and insert. Where
 * entries are erased, another layer is made current beforehand.
 */
#include "standins/host/model/document.h"
#include "standins/host/model/layer_list.h"

namespace host {

void LayerList::move(Layer& layer, std::size_t position)
{
    const auto [bottom, end] = extentOf(layer);
    if (layer.isBackground() || position > size() || position < hasBackground())
        throw Refusal { kNotAvailable, u"The layer cannot be moved there." };

    // Going down, the block begins at the position. Going up, a single layer ends up at the
    // position itself: from 1 to 3 the range 1 to 4 rotates, and layers 2 and 3 sink by one. A
    // group ends just below it: entries 1 to 3 sent to position 5 land on 2 to 4.
    if (position <= bottom)
        rotate(position, bottom, end);
    else if (layer.section() == Layer::Section::Content)
        rotate(bottom, end, std::min(position + 1, size()));
    else if (position >= end)
        rotate(bottom, end, position);
    else
        throw Refusal { kNotAvailable, u"A group cannot be moved into itself." };
}

void LayerList::addCopy(const LayerList& source, const Layer& original)
{
    refuseSecondLayer();
    const auto [bottom, end] = source.extentOf(original);
    const std::size_t place = &source == this ? end : positionFor(Place::Above);
    const auto pixelsPerPoint = [](const Document& document) { return document.toPixels({ '#Rlt', 1 }); };
    // With 2 pixels per point in the source and 1 here the growth is 2: a size of 12 points
    // becomes 24, and the text covers as many pixels as before.
    const double growth = pixelsPerPoint(source.document()) / pixelsPerPoint(document());
    // Within one list the copies go in at the end of the original or above it, so the positions
    // read from do not shift. The topmost entry is copied last and stays current, which for a
    // group is its start; only that one is renamed below.
    for (std::size_t i = 0; i < end - bottom; ++i) {
        const Layer& layer = source[bottom + i];
        Layer& copy = insert(place + i, make(layer.section(), layer.name()));
        copy.copyFrom(layer);
        copy.transform(Mapping::scaling(1, 1), growth);
        setCurrent(&copy);
    }
    current()->setName(original.name() + u" copy");
}

void LayerList::merge(Layer& layer)
{
    const auto [bottom, end] = extentOf(layer);
    if (layer.section() == Layer::Section::Start) {
        const std::vector<Layer*> contents = contentsOf(layer);
        // Inserted above the group, so that bottom and end still describe the group when it is
        // erased. Hidden layers are lost with it.
        Layer& merged = insert(end, make(Layer::Section::Content, layer.name()));
        merged.write('Vsbl', layer.isVisible());
        for (const Layer* part : contents) {
            if (part->isVisible())
                merged.takeIn(*part);
        }
        setCurrent(&merged);
        return erase(bottom, end);
    }
    if (bottom == 0 || m_elements[bottom - 1]->section() != Layer::Section::Content)
        throw Refusal { kNotAvailable, u"There is no layer below to merge with." };
    m_elements[bottom - 1]->takeIn(layer);
    setCurrent(m_elements[bottom - 1].get());
    erase(bottom, end);
}

void LayerList::makeBackground(Layer& layer)
{
    if (hasBackground() || layer.section() != Layer::Section::Content)
        throw Refusal { kNotAvailable, u"The layer cannot become the background." };
    // Position 0 is open to it only as long as there is no background.
    move(layer, 0);
    // It has nothing but pixels, and there is nothing below that they could let through.
    layer.rasterize();
    // Both are written before the id changes, since writing them to a background would release it
    // again.
    layer.write('Opct', UnitDouble { '#Prc', 100 });
    layer.write('Md  ', Enumerated { 'BlnM', 'Nrml' });
    changeID(layer, Layer::kBackgroundID);
    layer.setName(u"Background");
}

void LayerList::addText(const Value& text)
{
    // An empty layer is used for the text instead of adding another, but under a new id. Either
    // way the layer is current afterwards.
    if (current()->section() == Layer::Section::Content && current()->isEmpty())
        changeID(*current(), takeID());
    else
        addLayer(Place::Above);
    current()->writeText(text);
}

std::vector<Layer*> LayerList::linkedWith(const Layer& layer) const
{
    std::vector<Layer*> linked;
    for (const auto& other : m_elements) {
        if (other.get() != &layer && layer.linkGroup() && other->linkGroup() == layer.linkGroup())
            linked.push_back(other.get());
    }
    return linked;
}

// Joins two whole groups of links. If the layer has number 2 and the other 5, all with 5 get 2. If
// only the other has a number, the layer takes that; if neither has, a new one is counted up.
void LayerList::link(Layer& layer, Layer& other)
{
    const int joined = other.linkGroup();
    if (!layer.linkGroup())
        layer.setLinkGroup(joined ? joined : ++m_linkGroups);
    other.setLinkGroup(layer.linkGroup());
    for (const auto& member : m_elements) {
        // Without the test for 0, all layers that have no company would be linked too.
        if (joined && member->linkGroup() == joined)
            member->setLinkGroup(layer.linkGroup());
    }
}

}
