/*
 * Remembers the current layer of the active document, whether it was visible, and a list of
 * channels, and puts them back later. The saver captures all this when it is made and restores it
 * in its destructor, the layer first and then the channels. If no layer could be captured, the
 * destructor does nothing.
 */
#include "hostactions/target_state.h"

#include "hostactions/active_document.h"
#include "hostactions/events.h"
#include "hostactions/host_list.h"
#include "hostactions/targets.h"

namespace {

// The background layer is not named by an id.
constexpr uint32_t kBackground = 0xFFFFFFFF;

uint32_t idOf(const CurrentLayer& layer)
{
    const bool isBackground = CLxActionUtils().getBoolean(layer, 'Bckg');
    return isBackground ? kBackground : CLxActionUtils().getInteger(layer, 'LyrI');
}

}

CLxTargetState CLxTargetState::capture()
{
    CLxTargetState state;
    state.m_documentID = getActiveDocumentID();
    const CurrentLayer layer(state.m_documentID);
    state.m_layerID = idOf(layer);
    state.m_isVisible = CLxActionUtils().getBoolean(layer, 'Vsbl');
    return state;
}

bool CLxTargetState::isCurrent() const
{
    return idOf(CurrentLayer(m_documentID)) == m_layerID;
}

void CLxTargetState::restore() const
{
    // The copy may get another layer id below, while the captured state stays as it was.
    CLxTargetState state = *this;
    const uint32_t currentLayerID = idOf(CurrentLayer(m_documentID));
    if (m_layerID != currentLayerID) {
        // A background layer that has become a normal one is gone; the current layer stands for it.
        if (m_layerID == kBackground
            && !CLxActionUtils().getBoolean(DocumentTarget(m_documentID), "hasBackgroundLayer"))
            state.m_layerID = currentLayerID;
        // The layer can't be selected, for instance because it was deleted, so there is none to
        // hide either.
        if (!state.select())
            return;
    }
    if (!m_isVisible)
        state.hide();
}

CLxHostReference CLxTargetState::layerReference() const
{
    CLxHostReference layer;
    if (m_layerID == kBackground)
        layer.putProperty('BckL', 'Bckg');
    else
        layer.putIdentifier('Lyr ', m_layerID);
    return layer;
}

bool CLxTargetState::select() const
{
    CLxHostReference layer = layerReference();
    layer.putIdentifier('Dcmn', m_documentID);
    return tryPlayEventSilently('slct', argumentsFor(layer)) == 0;
}

void CLxTargetState::hide() const
{
    CLxHostReference layer = layerReference();
    // Ids repeat from one document to the next.
    if (!isActiveDocument(m_documentID))
        layer.putIdentifier('Dcmn', m_documentID);
    CLxHostList layers;
    layers.putReference(layer);
    CLxHostDescriptor arguments;
    arguments.putList('null', layers);
    playEvent('Hd  ', arguments);
}

CLxTargetStateSaver::CLxTargetStateSaver(ReadChannels readChannels, RestoreChannels restoreChannels)
    : m_restoreChannels(restoreChannels)
{
    // Without a current layer there is nothing to put back.
    ignoringErrors([&] {
        // Stored before the channels are read, so the layer is put back even if that reading
        // fails.
        m_state = CLxTargetState::capture();
        m_channels = readChannels();
    });
}

CLxTargetStateSaver::~CLxTargetStateSaver()
{
    if (!m_state)
        return;
    ignoringErrors([this] { m_state->restore(); });
    // Caught separately, so that a failure with the layer does not stop this step. It comes second
    // because the channels are read from, and belong to, the current layer. In another document
    // the positions would mean other channels.
    ignoringErrors([this] {
        if (isActiveDocument(m_state->documentID()))
            m_restoreChannels(m_channels);
    });
}
