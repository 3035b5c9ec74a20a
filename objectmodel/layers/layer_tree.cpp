#include "objectmodel/layers/layer_tree.h"

#include "hostactions/layer_changes.h"
#include "objectmodel/documents/document.h"
#include "objectmodel/layers/layer_target.h"
#include <map>

using Entry = LayerTree::Entry;
using Section = LayerTree::Section;

LayerTree& LayerTree::of(uint32_t documentID)
{
    static auto& trees = *new std::map<uint32_t, LayerTree>;
    static uint32_t order = 0;
    static std::size_t renamed = 0;

    const LayerChanges& changes = layerChanges();
    if (order != changes.order) {
        trees.clear();
        order = changes.order;
        renamed = 0;
    }
    for (; renamed < changes.renamed.size(); ++renamed) {
        for (auto& [id, tree] : trees)
            tree.forgetName(changes.renamed[renamed]);
    }
    if (const auto known = trees.find(documentID); known != trees.end())
        return known->second;
    return trees.try_emplace(documentID, documentID).first->second;
}

namespace {

Section sectionOf(HostID hostValue)
{
    if (hostValue == TypeID("layerSectionContent"))
        return Section::ArtLayer;
    if (hostValue == TypeID("layerSectionStart"))
        return Section::SetStart;
    if (hostValue == TypeID("layerSectionEnd"))
        return Section::SetEnd;
    Plexa::throwError(1200);
}

}

LayerTree::LayerTree(uint32_t documentID)
    : m_hasBackground(documentHasBackgroundLayer(documentID))
{
    const CLxActionUtils host;
    const uint32_t count = host.getInteger(DocumentTarget(documentID), 'NmbL');
    m_entries.reserve(count + m_hasBackground);
    if (m_hasBackground)
        m_entries.push_back({ { documentID, 0, true }, Section::ArtLayer, 1 });
    for (uint32_t index = 1; index <= count; ++index) {
        const LayerAtIndex layer(index, documentID);
        const HostID section = host.getEnumerated(layer, "layerSection", "layerSectionType");
        m_entries.push_back({ { documentID, layer.readID() }, sectionOf(section), size() + 1 });
    }
    arrange();
}

void LayerTree::arrange()
{
    std::vector<Entry*> openSets;
    for (auto entry = m_entries.rbegin(); entry != m_entries.rend(); ++entry) {
        m_byID[entry->key.layerId] = &*entry;
        entry->bottom = entry->position;
        if (entry->section == Section::SetEnd) {
            if (openSets.empty())
                Plexa::throwError(1200);
            openSets.back()->bottom = entry->position;
            openSets.pop_back();
            continue;
        }
        entry->layerSetID = openSets.empty() ? 0 : openSets.back()->key.layerId;
        const bool isSet = entry->section == Section::SetStart;
        auto& sameClass =
            children(entry->layerSetID, isSet ? LayerFilter::LayerSets : LayerFilter::ArtLayers).entries;
        entry->index = static_cast<uint32_t>(sameClass.size());
        sameClass.push_back(&*entry);
        children(entry->layerSetID, LayerFilter::Any).entries.push_back(&*entry);
        if (isSet)
            openSets.push_back(&*entry);
    }
}

const Entry* LayerTree::find(const CLxLayerKey& key) const
{
    const auto entry = m_byID.find(key.isBackground ? 0 : key.layerId);
    return entry != m_byID.end() && entry->second->key == key ? entry->second : nullptr;
}

const Entry* LayerTree::childNamed(const VxCore::String& name, uint32_t layerSetID, LayerFilter filter)
{
    auto& [entries, byName] = children(layerSetID, filter);
    if (byName.empty()) {
        for (Entry* entry : entries) {
            if (!entry->name)
                entry->name = CLxActionUtils().getString(LayerTarget(entry->key), 'Nm  ');
        }
        for (const Entry* entry : entries)
            byName.emplace(*entry->name, entry);
    }
    const auto found = byName.find(name);
    return found != byName.end() ? found->second : nullptr;
}

void LayerTree::forgetName(uint32_t layerID)
{
    const auto entry = m_byID.find(layerID);
    if (entry == m_byID.end())
        return;
    entry->second->name.reset();
    for (Children& beside : m_children[entry->second->layerSetID])
        beside.byName.clear();
}
