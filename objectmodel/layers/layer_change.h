#pragma once

#include "hostactions/target_state.h"
#include "objectmodel/layers/layer.h"

// Puts the user's own current layer back at the end.
class CurrentLayerSaver
{
public:
    CurrentLayerSaver() = default;
    CurrentLayerSaver(const CurrentLayerSaver&) = delete;
    CurrentLayerSaver& operator=(const CurrentLayerSaver&) = delete;
    ~CurrentLayerSaver();

private:
    CLxTargetState m_state = CLxTargetState::capture();
};

// The editor changes only the current layer of the active document. As long as this exists, the layer is that
// one: error 8100 when its document is not the active one.
class LayerChange
{
public:
    explicit LayerChange(CLxLayer& layer);
    LayerChange(const LayerChange&) = delete;
    LayerChange& operator=(const LayerChange&) = delete;
    ~LayerChange();

private:
    CLxLayer& m_layer;
    CurrentLayerSaver m_saver;
};

// Plays an event after which the layer is gone. The user's own current layer stays the current one, unless it
// is gone, too. The answer is the one that the editor has chosen next.
LiveRef<CLxLayer> playLastEvent(CLxLayer& layer, HostID event, const CLxHostDescriptor& arguments);
