#include "hostactions/events.h"
#include "objectmodel/documents/document.h"
#include "objectmodel/layers/art_layer.h"
#include "objectmodel/layers/art_layer_methods.h"
#include "objectmodel/layers/layer_change.h"

using namespace Plexa;
using ArtLayer = CLxArtLayer;

namespace {

constexpr ParameterDescription kRasterize[] = { parameter("Target", 'Targ', 'enum', 'e510') };

constexpr MethodRow<ArtLayer> kMethods[] = {
    { method("merge", 'MgLZ').available(4, 1, 1).returns('obj ', 'cCLr'), bind<&ArtLayer::merge> },
    { method("rasterize", 'Rstr', kRasterize), bind<&ArtLayer::rasterize> },
};

}

ArtLayerMethods artLayerCommands()
{
    return kMethods;
}

LiveRef<CLxArtLayer> CLxArtLayer::merge()
{
    const LayerChange change(*this);
    playEventNoArgs('Mrg2');
    const LiveRef<CLxLayer> current = lookupDocumentOfTarget(*this)->getActiveLayer();
    LiveRef<CLxArtLayer> merged = liveCast<CLxArtLayer>(current.get());
    if (!merged)
        throwError(1220);
    detach();
    return merged;
}

void CLxArtLayer::rasterize(RasterizeType target)
{
    const LayerChange change(*this);
    if (target == RasterizeType::LINKEDLAYERS)
        return playEventNoArgs("rasterizeLinked");
    if (isBackgroundLayer())
        throwError(1200);

    CLxHostReference what;
    if (target == RasterizeType::LAYERCLIPPINGPATH)
        what.putEnumerated('Path', 'Path', "vectorMask");
    what.putIdentifier('Lyr ', m_key.layerId);
    CLxHostDescriptor arguments = argumentsFor(what);
    if (target == RasterizeType::LAYERCLIPPINGPATH)
        return playEvent('Rstr', arguments);

    if (target != RasterizeType::ENTIRELAYER) {
        static const TypeID items[] = { 'Type', 'Shp ', "content" };
        arguments.putEnumerated('What', "rasterizeItem", items[static_cast<int>(target) - 1]);
    }
    playEvent("rasterizeLayer", arguments);
}
