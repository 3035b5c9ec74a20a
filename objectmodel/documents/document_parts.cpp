/*
 * Hands out the layers, channels and history states of a document as script objects and makes
 * others current. Getters ask the editor on each call and build or find the matching proxy from
 * the document ID and what identifies the part. Setters look at the document and at the objects
 * they are given before they play an event, so a refused argument changes nothing.
 */
#include "exposure/arguments.h"
#include "hostactions/active_document.h"
#include "hostactions/events.h"
#include "hostactions/selection_saver.h"
#include "hostactions/target_channels.h"
#include "hostactions/targets.h"
#include "objectmodel/documents/channel.h"
#include "objectmodel/documents/document.h"
#include "objectmodel/documents/history_state.h"
#include "objectmodel/documents/history_states.h"
#include "objectmodel/layers/art_layer.h"

using Plexa::throwError;
using VxCore::Array;

// Layers.

LiveRef<CLxArtLayer> CLxDocument::getBackgroundLayer() const
{
    // The background is identified by the flag, with 0 in the place of a layer ID.
    return CLxArtLayer::getOrCreate({ getDocumentID(), 0, true });
}

LiveRef<CLxLayer> CLxDocument::getActiveLayer() const
{
    const CurrentLayer layer(getDocumentID());
    const uint32_t id = CLxActionUtils().getInteger(layer, 'LyrI');
    return CLxLayer::proxyForLayer(getDocumentID(), CLxActionUtils().getBoolean(layer, 'Bckg'), id);
}

void CLxDocument::setActiveLayer(CLxLayer* layer)
{
    requireFrontmostDocument(getDocumentID());
    if (!layer)
        throwError(Fault::NullPointer);
    const CLxLayerKey& key = layer->getLayerKey();
    // Layer IDs are sent without their document's own check, so a layer of another document has to
    // be refused here.
    if (key.documentId != getDocumentID())
        throwPluginError(Fault::TryingToSetCurrentLayerToNonDocLayer);
    // No event is played for a layer that is active already.
    if (getActiveLayer()->getLayerKey() == key)
        return;

    // The reference is built from the inside out: first the layer, then the document that contains
    // it. The background is named by its property, since its key holds no usable ID.
    CLxHostReference target;
    if (key.isBackground)
        target.putProperty('Lyr ', 'Bckg');
    else
        target.putIdentifier('Lyr ', key.layerId);
    addTarget(target);
    playEvent('slct', argumentsFor(target));
}

LiveRef<CLxDocument> lookupDocumentOfTarget(const CLxDocumentObjectBase& part)
{
    return CLxDocument::getOrCreate(part.getDocumentID());
}

bool documentHasBackgroundLayer(uint32_t documentID)
{
    return CLxActionUtils().getBoolean(DocumentTarget(documentID), "hasBackgroundLayer");
}

// Channels.

Array CLxDocument::getComponentChannels() const
{
    Array channels;
    const int32_t count = CLxActionUtils().getInteger(*this, 'NmbO');
    // Channel indices start at 1, so the count itself is the last one. In an RGB document with one
    // alpha channel the loop looks at 1 to 4 and keeps the three colour channels.
    for (int32_t index = 1; index <= count; ++index) {
        const CLxHostDescriptor channel = getChannelDescriptor(getDocumentID(), index);
        if (isComponentChannelDescriptor(channel))
            channels.append(CLxChannel::fromDescriptor(getDocumentID(), channel));
    }
    return channels;
}

Array CLxDocument::getActiveChannels() const
{
    Array channels;
    // Positions in this list start at 0, unlike the channel indices that its references hold.
    const CLxHostList targets = CLxActionUtils().getList(CurrentLayer(getDocumentID()), "targetChannels");
    for (uint32_t place = 0; place < targets.getCount(); ++place) {
        CLxHostReference channel;
        targets.getReference(place, channel);
        channels.append(CLxChannel::fromDescriptor(
            getDocumentID(), getChannelDescriptor(getDocumentID(), channel.getIndex())));
    }
    return channels;
}

void CLxDocument::setActiveChannels(const Array& channels)
{
    requireFrontmostDocument(getDocumentID());
    // All indices are collected before anything is selected. An item that is no channel throws in
    // the loop and leaves the selection of channels as it was.
    ChannelIndices indices;
    for (const VxCore::Variant& item : channels)
        indices.push_back(requireObject(liveCast<CLxChannel>(item.getLiveObject())).getItemIndex());
    selectChannels(indices);
}

// History.

LiveRef<CLxHistoryState> CLxDocument::getActiveHistoryState()
{
    requireFrontmostDocument(getDocumentID());
    return CLxHistoryStates::create(*this)->getCurrentState();
}

LiveRef<CLxHistoryState> CLxDocument::getActiveHistoryBrushSource()
{
    requireFrontmostDocument(getDocumentID());
    return CLxHistoryStates::create(*this)->getBrushSource();
}

namespace {

// The state, as the argument of an event.
CLxHostReference requireOwnState(const CLxHistoryState* state, uint32_t documentID)
{
    // Must precede the other checks, because the state is dereferenced further down.
    requireObject(state);
    requireFrontmostDocument(documentID);
    if (state->getDocumentID() != documentID)
        throwPluginError(Fault::ActiveHistorystateDocMismatch);
    return referenceTo(*state);
}

}

void CLxDocument::setActiveHistoryState(CLxHistoryState* state)
{
    // The checks run while the arguments are being built, so before the event.
    playEvent('slct', argumentsFor(requireOwnState(state, getDocumentID())));
}

void CLxDocument::setActiveHistoryBrushSource(CLxHistoryState* state)
{
    const CLxHostReference source = requireOwnState(state, getDocumentID());
    // The target is a property, not a state; the chosen state is sent as its new value.
    CLxHostReference brush;
    brush.putProperty('HstS', 'HstB');
    CLxHostDescriptor arguments = argumentsFor(brush);
    arguments.putReference('T   ', source);
    playEvent('setd', arguments);
}

bool CLxDocument::hasSelection() const
{
    // The question below names no document and would otherwise be answered for a different one.
    requireFrontmostDocument(getDocumentID());
    return isAnythingSelected();
}
