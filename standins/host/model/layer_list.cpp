/*
 * Holds the layers of a document from the bottom up and keeps one of them current. A group lies in
 * the list as an end entry, its contents and a start entry above them; extentOf finds that range,
 * and contentsOf, positionFor and remove build on it. New layers get their id and name from make
 * and nextName and are placed relative to the current one, so the place is worked out before the
 * current layer changes. The list starts with one layer, and remove refuses to empty it.
 */
#include "standins/host/model/layer_list.h"

#include "standins/host/model/document.h"
#include "standins/host/model/text.h"
#include "standins/host/model/type_ids.h"

namespace host {

// Ids are handed out from 2 on, because 1 marks the background.
LayerList::LayerList(const Document& document, Bottom bottom)
    : ElementList(Layer::kBackgroundID + 1)
    , m_document(document)
{
    auto lowest = bottom == Bottom::Background
        ? std::make_unique<Layer>(*this, Layer::kBackgroundID, Layer::Section::Content, u"Background")
        : make(Layer::Section::Content, nextName(u"Layer", m_layersMade));
    setCurrent(&insert(0, std::move(lowest)));
}

// The counter goes up first, so the first name ends in 1. Numbers are not given back when a layer
// is deleted.
std::u16string LayerList::nextName(std::u16string_view kind, int& counter) const
{
    return std::u16string(kind) + u' ' + toUtf16(std::to_string(++counter));
}

std::unique_ptr<Layer> LayerList::make(Layer::Section section, std::u16string name)
{
    return std::make_unique<Layer>(*this, takeID(), section, std::move(name));
}

Layer& LayerList::find(const ReferenceItem& item) const
{
    if (item.form == HostReferenceSuite::kNamed) {
        // Names need not be unique; the topmost layer of that name is taken.
        const auto top = m_elements.rbegin();
        const auto layer = std::find_if(
            top, m_elements.rend(), [&](const auto& layer) { return layer->name() == item.name; });
        if (layer != m_elements.rend())
            return **layer;
    }
    // Indexes do not count the background: if there is one, index 1 is passed on as 2.
    if (item.form == HostReferenceSuite::kIndex && item.value > 0)
        return ElementList::find(
            ReferenceItem::byIndex(item.classID, item.value + static_cast<uint32_t>(hasBackground())));
    return ElementList::find(item);
}

Layer& LayerList::background() const
{
    if (!hasBackground())
        throw Refusal { kNoSuchObject, u"The document has no background layer." };
    return *m_elements.front();
}

// Goes down from the start of a group and counts the groups that are open, until its own end is
// found. With end, layer, end, layer, start, start from the bottom, the top entry counts 1, 2, 1,
// 0 and gives 0 to 6. Any other entry is a range of its own.
std::pair<std::size_t, std::size_t> LayerList::extentOf(const Layer& layer) const
{
    const std::size_t top = positionOf(layer);
    std::size_t bottom = top;
    int open = layer.section() == Layer::Section::Start;
    while (open) {
        const Layer::Section section = (*this)[--bottom].section();
        open += section == Layer::Section::Start;
        open -= section == Layer::Section::End;
    }
    return { bottom, top + 1 };
}

std::vector<Layer*> LayerList::contentsOf(const Layer& layer) const
{
    const auto [bottom, end] = extentOf(layer);
    std::vector<Layer*> contents;
    for (std::size_t position = bottom; position < end; ++position) {
        if ((*this)[position].section() == Layer::Section::Content)
            contents.push_back(&(*this)[position]);
    }
    return contents;
}

// Above a group means above all of it, and below means under its end entry. Nothing goes under the
// background, so there even a place below turns into one above.
std::size_t LayerList::positionFor(Place place) const
{
    const auto [bottom, end] = extentOf(*current());
    return place == Place::Above || current()->isBackground() ? end : bottom;
}

void LayerList::refuseSecondLayer() const
{
    if (!m_document.mode().hasLayers)
        throw Refusal { kNotAvailable, u"A document of this mode has one layer only." };
}

Layer& LayerList::addLayer(Place place)
{
    // Asked first, so that a refusal uses up neither an id nor a number.
    refuseSecondLayer();
    Layer& layer =
        insert(positionFor(place), make(Layer::Section::Content, nextName(u"Layer", m_layersMade)));
    setCurrent(&layer);
    return layer;
}

Layer& LayerList::addGroup()
{
    refuseSecondLayer();
    const std::size_t position = positionFor(Place::Above);
    // The end goes in first and the start right above it, which makes an empty group that extentOf
    // can already measure.
    insert(position, make(Layer::Section::End, u"Group end"));
    Layer& group = insert(position + 1, make(Layer::Section::Start, nextName(u"Group", m_groupsMade)));
    setCurrent(&group);
    return group;
}

void LayerList::remove(Layer& layer)
{
    const auto [bottom, end] = extentOf(layer);
    // A group that makes up the whole list cannot go either.
    if (end - bottom == size())
        throw Refusal { kNotAvailable, u"The last layer of a document cannot be deleted." };

    // Has to be found out before erasing, while the current layer still has a position.
    const bool holdsCurrent = positionOf(*current()) >= bottom && positionOf(*current()) < end;
    erase(bottom, end);
    if (!holdsCurrent)
        return;
    // The layer below, or the lowest one; the end of a group stands for the group that it closes.
    std::size_t next = bottom ? bottom - 1 : 0;
    // Ends at the latest at the group's start: if the only layer of a group is removed, the group
    // itself becomes current.
    while ((*this)[next].section() == Layer::Section::End)
        ++next;
    setCurrent(&(*this)[next]);
}

void LayerList::releaseBackground(Layer& layer)
{
    if (!layer.isBackground())
        return;
    // Read while the layer is still the background and covers the canvas. They can be set only
    // after the id has changed, because setBounds ignores a background.
    const Rectangle bounds = layer.bounds();
    changeID(layer, takeID());
    layer.setBounds(bounds);
    layer.setName(nextName(u"Layer", m_layersMade));
}

}
