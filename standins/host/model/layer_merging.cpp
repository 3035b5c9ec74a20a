/*
 * Reduces a document to fewer layers and turns the whole list into a value and back. The steps
 * rely on the flat order, in which a group's end marker lies below its children and its start
 * above them. mergeVisible takes its choice of layers from visible, and restore reads the keys
 * that describe writes. Each operation that erases entries names the current layer last, because
 * the former one may be gone by then.
 */
#include "standins/host/model/layer_list.h"

namespace host {

void LayerList::flatten()
{
    // A new one: the former one may be hidden.
    erase(0, size());
    setCurrent(&insert(
        0, std::make_shared<Layer>(*this, Layer::kBackgroundID, Layer::Section::Content, u"Background")));
}

std::vector<Layer*> LayerList::visible() const
{
    // A group comes before what it holds.
    std::vector<Layer*> visible;
    // One entry for each open group, above a bottom entry for layers outside groups. An entry
    // already takes in the groups around it: a visible group in a hidden one gives true, false,
    // false, so its layers are left out.
    std::vector<bool> groups { true };
    for (std::size_t position = size(); position-- > 0;) {
        Layer& layer = (*this)[position];
        if (layer.section() == Layer::Section::Start)
            groups.push_back(groups.back() && layer.isVisible());
        else if (layer.section() == Layer::Section::End)
            groups.pop_back();
        else if (groups.back() && layer.isVisible())
            visible.push_back(&layer);
    }
    return visible;
}

void LayerList::mergeVisible()
{
    std::vector<Layer*> merged = visible();
    if (merged.empty())
        throw Refusal { kNotAvailable, u"No layer is visible." };

    // The list runs from the top, so its last layer is the lowest.
    Layer& lowest = *merged.back();
    merged.pop_back();
    for (const Layer* layer : merged) {
        lowest.takeIn(*layer);
        const std::size_t position = positionOf(*layer);
        erase(position, position + 1);
    }
    const auto isEmptyGroup = [](const auto& below, const auto& above) {
        return below->section() == Layer::Section::End && above->section() == Layer::Section::Start;
    };
    // Removing a pair may empty the group around it, so the search begins anew: end, end, start,
    // start loses the inner pair first, then the outer one. Groups that were empty before go too.
    while (true) {
        const auto group = std::ranges::adjacent_find(m_elements, isEmptyGroup);
        if (group == m_elements.end())
            break;
        const std::size_t position = group - m_elements.begin();
        erase(position, position + 2);
    }
    setCurrent(&lowest);
}

Descriptor LayerList::describe() const
{
    List layers;
    for (const auto& layer : m_elements)
        layers.items.push_back(Object { 'Lyr ', layer->describe() });
    return { { 'Lyr ', std::move(layers) }, { 'Trgt', static_cast<int32_t>(current()->id()) } };
}

void LayerList::restore(const Descriptor& description)
{
    erase(0, size());
    // In a damaged file, the groups may not fit together.
    int open = 0;
    for (const Value& item : description.get<List>('Lyr ').items) {
        const Layer& layer = insert(size(), std::make_shared<Layer>(*this, item.as<Object>().descriptor));
        m_linkGroups = std::max(m_linkGroups, layer.linkGroup());
        // Read from the bottom, an end marker opens a group and a start closes it. A sum below
        // zero is a start without its end.
        open += (layer.section() == Layer::Section::End) - (layer.section() == Layer::Section::Start);
        if (open < 0 || layer.section() > Layer::Section::End || layer.section() < Layer::Section::Content)
            throw Refusal { kBadParameter };
    }
    if (open != 0)
        throw Refusal { kBadParameter };
    setCurrent(&find(ReferenceItem::byID('Lyr ', description.get<int32_t>('Trgt'))));
}

}
