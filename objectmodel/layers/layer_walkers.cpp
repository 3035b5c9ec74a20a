/*
 * Answers questions about layers from the cached LayerTree of their document and turns the entries
 * it finds into script objects. Each call goes through LayerTree::of() again and keeps no entry
 * afterwards, since a later event can drop the tree. A layer that is not found raises
 * Fault::NoSuchElement, except in isHostLayerInside(), which gives false.
 */
#include "objectmodel/layers/layer_walkers.h"

#include "hostactions/errors.h"
#include "objectmodel/documents/document.h"
#include "objectmodel/layers/art_layer.h"
#include "objectmodel/layers/layer_set.h"

namespace {

// An end marker would become an art layer here, but the child lists never hold one.
LiveRef<CLxLayer> proxyFor(const LayerTree::Entry& entry)
{
    if (entry.section == LayerTree::Section::SetStart)
        return CLxLayerSet::getOrCreate(entry.key);
    return CLxArtLayer::getOrCreate(entry.key);
}

const LayerTree::Entry& findEntry(const CLxLayerKey& key)
{
    if (const LayerTree::Entry* entry = LayerTree::of(key.documentId).find(key))
        return *entry;
    Plexa::throwError(Fault::NoSuchElement);
}

}

uint32_t countHostLayers(const CLxLayerCollectionInfo& container, LayerFilter filter)
{
    return LayerTree::of(container.documentID).countChildren(container.layerSetID, filter);
}

LiveRef<CLxLayer> getHostLayerAt(
    const CLxLayerCollectionInfo& container, LayerFilter filter, uint32_t position)
{
    LayerTree& tree = LayerTree::of(container.documentID);
    if (const LayerTree::Entry* child = tree.childAt(position, container.layerSetID, filter))
        return proxyFor(*child);
    Plexa::throwError(Fault::NoSuchElement);
}

LiveRef<CLxLayer> getHostLayerByName(
    const CLxLayerCollectionInfo& container, LayerFilter filter, const VxCore::String& name)
{
    LayerTree& tree = LayerTree::of(container.documentID);
    if (const LayerTree::Entry* child = tree.childNamed(name, container.layerSetID, filter))
        return proxyFor(*child);
    Plexa::throwError(Fault::NoSuchElement);
}

uint32_t getHostLayerIndex(const CLxLayerKey& key)
{
    return LayerTree::of(key.documentId).indexOf(findEntry(key));
}

LiveRef<CLxLayerSet> getHostLayerSetAround(const CLxLayerKey& key)
{
    const uint32_t layerSetID = findEntry(key).layerSetID;
    return layerSetID ? CLxLayerSet::getOrCreate({ key.documentId, layerSetID }) : nullptr;
}

LiveRef<VxCore::LiveObject> getHostLayerParent(const CLxLayerKey& key)
{
    if (auto layerSet = getHostLayerSetAround(key))
        return layerSet;
    return CLxDocument::getOrCreate(key.documentId);
}

bool isHostLayerInside(const CLxLayerKey& key, const CLxLayerKey& layerSet)
{
    const LayerTree& tree = LayerTree::of(key.documentId);
    const LayerTree::Entry* inner = tree.find(key);
    const LayerTree::Entry* outer = tree.find(layerSet);
    // A set lies above its children and its end marker below them, so the orders show it at any
    // depth: with a set at 9 and its marker at 5, 6 to 8 are inside. The set is not inside itself.
    return inner && outer && inner->order < outer->order && inner->order > outer->lowest->order;
}
