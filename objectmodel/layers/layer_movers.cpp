/*
 * Turns "into", "above" and "below" into a position in the editor's layer order and plays the
 * move. Each public function computes one position from the layer tree, and moveLayerToHostIndex()
 * decides whether a move is needed and adjusts it. Positions grow from the bottom up, and a group
 * spans a range of them.
 */
#include "objectmodel/layers/layer_movers.h"

#include "hostactions/events.h"
#include "hostactions/host_reference.h"
#include "objectmodel/layers/layer.h"

namespace {

// The positions of a layer and of the lowest entry that belongs to it.
struct Extent
{
    // A key the tree does not know is an internal error, so top and bottom are set whenever
    // construction succeeds.
    explicit Extent(const CLxLayerKey& key)
    {
        const LayerTree& tree = LayerTree::of(key.documentId);
        const LayerTree::Entry* entry = tree.find(key);
        if (!entry)
            Plexa::throwError(Fault::Internal);
        top = tree.positionOf(*entry);
        bottom = tree.bottomOf(*entry);
    }
    explicit Extent(const CLxLayerCollectionInfo& container)
        : Extent(CLxLayerKey { container.documentID, container.layerSetID })
    {
    }

    uint32_t top;
    uint32_t bottom;
};

// The editor wants the layer above the entry that has the position now. To that entry an art layer that comes
// from below does not count.
void moveLayerToHostIndex(const CLxLayer& layer, uint32_t position)
{
    if (layer.isBackgroundLayer())
        throwPluginError(Fault::CannotMoveBackgroundLayer);
    const Extent present(layer.getLayerKey());
    const bool goesDown = position < present.top;
    // To be directly above position 3, a layer whose lowest entry is at 4 need not move, as 3 + 1
    // = 4. Coming from below, the layer is in place when its top already has the position.
    if (goesDown ? position + 1 == present.bottom : position == present.top)
        return;
    // An art layer at 1 that is to go above the entry at 3 passes 2, because that entry drops by
    // one once the layer is taken out.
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
    // One below the group's own entry is the highest place inside it.
    moveLayerToHostIndex(
        layer, container.layerSetID ? Extent(container).top - 1 : LayerTree::of(container.documentID).size());
}

void moveLayerToEnd(const CLxLayerCollectionInfo& container, const CLxLayer& layer)
{
    // For a document the bool becomes the position: 1 to stay above a background layer, 0 when
    // there is none.
    moveLayerToHostIndex(layer,
        container.layerSetID ? Extent(container).bottom
                             : LayerTree::of(container.documentID).hasBackground());
}

void moveLayerBefore(const CLxLayer& relative, const CLxLayer& layer)
{
    moveLayerToHostIndex(layer, Extent(relative.getLayerKey()).top);
}

void moveLayerAfter(const CLxLayer& relative, const CLxLayer& layer)
{
    // Keeps the result from going under the background: with one, the position is at least 1.
    const uint32_t lowest = LayerTree::of(relative.getDocumentID()).hasBackground();
    moveLayerToHostIndex(layer, std::max(Extent(relative.getLayerKey()).bottom - 1, lowest));
}
