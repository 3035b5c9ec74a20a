/*
 * Brings a layer to the front for a change and gives the user's current layer back afterwards,
 * even when the change fails.
 */
#include "objectmodel/layers/layer_change.h"

#include "hostactions/active_document.h"
#include "hostactions/events.h"
#include "objectmodel/documents/document.h"
#include "objectmodel/layers/layer_walkers.h"

CurrentLayerSaver::~CurrentLayerSaver()
{
    ignoringErrors([this] { m_state.restore(); });
}

namespace {

// Called while m_layer is initialized, before m_saver captures anything, so a wrong document
// throws with nothing to restore.
CLxLayer& inFrontmostDocument(CLxLayer& layer)
{
    requireFrontmostDocumentOf(layer);
    return layer;
}

}

LayerChange::LayerChange(CLxLayer& layer)
    : m_layer(inFrontmostDocument(layer))
{
    m_layer.makeCurrent();
}

// The body runs before m_saver is destroyed, so the key is renewed before the user's layer
// returns.
LayerChange::~LayerChange()
{
    // Many changes turn the background layer into a normal one.
    ignoringErrors([this] { m_layer.rekeyIfBackgroundGone(); });
}

LiveRef<CLxLayer> playLastEvent(CLxLayer& layer, HostID event, const CLxHostDescriptor& arguments)
{
    const LiveRef<CLxDocument> document = lookupDocumentOfTarget(layer);
    // Looked up before, since the editor chooses another one afterwards.
    const LiveRef<CLxLayer> former = document->getActiveLayer();
    // False also when the former layer lies inside the one about to go.
    const bool formerStays =
        former != &layer && !isHostLayerInside(former->getLayerKey(), layer.getLayerKey());

    layer.makeCurrent();
    CLxHostDescriptor answer;
    const HostResult result = playEventUnchecked(answer, event, arguments);
    if (result != 0) {
        ignoringErrors([&] { document->setActiveLayer(former.get()); });
        checkPlayResult(result, answer);
    }
    // Read before the former layer is put back, which would hide the editor's choice.
    LiveRef<CLxLayer> next = document->getActiveLayer();
    if (formerStays)
        document->setActiveLayer(former.get());
    return next;
}
