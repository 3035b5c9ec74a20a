#include "objectmodel/layers/layer_movers.h"

#include "hostactions/events.h"
#include "hostactions/host_reference.h"
#include "objectmodel/layers/layer.h"

namespace {

const LayerTree::Entry& findEntry(const CLxLayerKey& key)
{
    if (const LayerTree::Entry* entry = LayerTree::of(key.documentId).find(key))
        return *entry;
    Plexa::throwError(1200);
}

const LayerTree::Entry& findContainer(const CLxLayerCollectionInfo& container)
{
    return findEntry({ container.documentID, container.layerSetID });
}

// The editor wants the layer above the entry that has the position now. To that entry an art layer that comes
// from below does not count.
void moveLayerToHostIndex(const CLxLayer& layer, uint32_t position)
{
    if (layer.isBackgroundLayer())
        throwPluginError(8178);
    const LayerTree::Entry& entry = findEntry(layer.getLayerKey());
    const bool goesDown = position < entry.position;
    if (goesDown ? position + 1 == entry.bottom : position == entry.position)
        return;
    if (!goesDown && layer.isArtLayer())
        --position;

    CLxHostReference target;
    target.putIndex('Lyr ', position);
    target.putIdentifier('Dcmn', layer.getDocumentID());
    CLxHostDescriptor arguments = argumentsFor(layer);
    arguments.putReference('T   ', target);
    playEvent('move', arguments);
}

}

void moveLayerToBeginning(const CLxLayerCollectionInfo& container, const CLxLayer& layer)
{
    moveLayerToHostIndex(layer,
        container.layerSetID ? findContainer(container).position - 1
                             : LayerTree::of(container.documentID).size());
}

void moveLayerToEnd(const CLxLayerCollectionInfo& container, const CLxLayer& layer)
{
    moveLayerToHostIndex(layer,
        container.layerSetID ? findContainer(container).bottom
                             : LayerTree::of(container.documentID).hasBackground());
}

void moveLayerBefore(const CLxLayer& relative, const CLxLayer& layer)
{
    moveLayerToHostIndex(layer, findEntry(relative.getLayerKey()).position);
}

void moveLayerAfter(const CLxLayer& relative, const CLxLayer& layer)
{
    const uint32_t lowest = LayerTree::of(relative.getDocumentID()).hasBackground();
    moveLayerToHostIndex(layer, std::max(findEntry(relative.getLayerKey()).bottom - 1, lowest));
}
