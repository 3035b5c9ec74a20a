#include "objectmodel/layers/layer_change.h"

#include "hostactions/active_document.h"
#include "hostactions/errors.h"
#include "objectmodel/layers/layer.h"

CurrentLayerSaver::~CurrentLayerSaver()
{
    ignoringErrors([this] { m_state.restore(); });
}

namespace {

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

LayerChange::~LayerChange()
{
    // Many changes turn the background layer into a normal one.
    ignoringErrors([this] { m_layer.rekeyIfBackgroundGone(); });
}
