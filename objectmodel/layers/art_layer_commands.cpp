/*
 * Carries out the art layer methods that need more than a table row: styles, clipboard work,
 * clearing, merging and rasterizing. Each method prepares the document and layer, builds a
 * descriptor and plays a host event. Many of these events act on the current layer or selection
 * rather than on a layer passed to them, so the preparation has to come before the event. The
 * method table at the end binds script names to these functions and to the two members defined
 * after it.
 */
#include "hostactions/active_document.h"
#include "hostactions/events.h"
#include "hostactions/selection_saver.h"
#include "objectmodel/documents/document.h"
#include "objectmodel/layers/art_layer.h"
#include "objectmodel/layers/art_layer_methods.h"
#include "objectmodel/layers/layer_change.h"

using namespace Plexa;
using ArtLayer = CLxArtLayer;

namespace {

void applyStyle(ArtLayer& layer, const VxCore::String& name)
{
    // A named local lives until the function returns, so it spans the event below. An unnamed
    // temporary would be destroyed before the event is played.
    const LayerChange change(layer);
    CLxHostReference style;
    style.putName('Styl', name);
    CLxHostDescriptor arguments = argumentsFor(style);
    arguments.putReference('T   ', referenceTo(CurrentTarget('Lyr ')));
    playEvent('ASty', arguments);
}

// The editor gives it to the current layer, whichever that is.
void applyStyleFile(ArtLayer& layer, const VxCore::FileSpec& file)
{
    // The layer serves only to check that its document is in front. The reference below names the
    // current layer, and nothing here switches to the layer passed in.
    requireFrontmostDocumentOf(layer);
    CLxHostDescriptor arguments;
    arguments.putPath('From', file);
    arguments.putReference('null', referenceTo(CurrentTarget('Lyr ')));
    playEvent("applyStyleFile", arguments);
}

void saveStyleFile(ArtLayer& layer, const VxCore::FileSpec& file,
    const std::optional<VxCore::FileSpec>& thumbnail, std::optional<int32_t> thumbnailSize,
    std::optional<double> background)
{
    const LayerChange change(layer);
    CLxHostDescriptor arguments;
    arguments.putPath('T   ', file);
    arguments.putReference('null', referenceTo(CurrentTarget('Lyr ')));
    // Size and background describe the thumbnail, so without a thumbnail file they are dropped
    // silently. A call with a size of 64 and no thumbnail sends just the style file and the
    // target.
    if (thumbnail) {
        arguments.putPath("thumbnail", *thumbnail);
        if (thumbnailSize)
            arguments.putInteger("thumbnailSize", *thumbnailSize);
        if (background)
            arguments.putDouble("backgroundColor", *background);
    }
    playEvent("saveStyleFile", arguments);
}

// Does it with all of the layer; what was selected is selected again afterwards.
void playOnWholeLayer(ArtLayer& layer, HostID event)
{
    requireFrontmostDocumentOf(layer);
    // Both savers must be created before makeCurrent and the select-all event, while the old state
    // still exists. They are destroyed in reverse order, so the selection saver finishes before
    // the current layer saver, and both do so after the event has been played.
    const CurrentLayerSaver currentLayer;
    const CLxSelectionSaver selection;
    layer.makeCurrent();
    CLxHostReference selected;
    // Sets the selection property 'fsel' to 'Al  ', meaning everything, so the event that follows
    // is not limited to an earlier selection.
    selected.putProperty('Chnl', 'fsel');
    CLxHostDescriptor everything = argumentsFor(selected);
    everything.putEnumerated('T   ', 'Ordn', 'Al  ');
    playEvent('setd', everything);
    playEventNoArgs(event);
}

// Fixes the event at compile time, which leaves a function that takes only the layer and can be
// bound directly in the method table, as for clear and cut.
template <HostID event> void playOnWholeLayer(ArtLayer& layer)
{
    playOnWholeLayer(layer, event);
}

void copy(ArtLayer& layer, std::optional<bool> isMerged)
{
    // The event depends on an argument here, so the overload with a runtime event is used. A
    // missing argument counts as false and plays 'copy'; true plays 'CpyM', still with this layer
    // made current first.
    playOnWholeLayer(layer, isMerged.value_or(false) ? 'CpyM' : 'copy');
}

constexpr ParameterDescription kApplyStyle[] = {
    parameter("StyleName", 'StNm', 'utxt').help("name of the layer style to apply")
};
constexpr ParameterDescription kApplyStyleFile[] = {
    parameter("File", 'From', 'fss ').help("style file to apply")
};
// These ids belong to the script parameters. The event keys are chosen separately in
// saveStyleFile, which writes 'Tmbn' as "thumbnail" and 'BckC' as "backgroundColor", so changing
// an id here does not change the event.
constexpr ParameterDescription kSaveStyleFile[] = {
    parameter("File", 'T   ', 'fss ').help("file to save the style to"),
    parameter("Thumbnail", 'Tmbn', 'fss ').optional().help("file to save the style thumbnail to"),
    parameter("ThumbnailSize", 'TmbS', 'long').optional().help("size of thumbnail to save"),
    parameter("BackgroundValue", 'BckC', 'doub').optional().help("background grayvalue"),
};
constexpr ParameterDescription kCopy[] = {
    parameter("Merge", 'CpyM', 'bool')
        .optional("false")
        .help("if true the copy includes all visible layers. If false the copy only copies from the current "
              "layer ( default: false )")
};
constexpr ParameterDescription kRasterize[] = { parameter("Target", 'Targ', 'enum', 'e510') };

// Free functions take the layer as their first parameter and the script arguments after it, in the
// order of the parameter table. Members are bound by pointer and follow the same order.
constexpr MethodRow<ArtLayer> kMethods[] = {
    { method("applyStyle", 'ApLs', kApplyStyle).names("apply layer style"), bind<applyStyle> },
    { method("applyStyleFile", 'ApSF', kApplyStyleFile).onlyInScripts(), bind<applyStyleFile> },
    { method("saveStyleFile", 'sStF', kSaveStyleFile).onlyInScripts(), bind<saveStyleFile> },
    { method("clear", 'MA01').notInTerminology(), bind<playOnWholeLayer<'Dlt '>> },
    { method("copy", 'copy', kCopy).notInTerminology(), bind<copy> },
    { method("cut", 'cut ').notInTerminology(), bind<playOnWholeLayer<'cut '>> },
    { method("merge", 'MgLZ')
            .unlistedInTerminology()
            .returns('obj ', 'cCLr')
            .help("gives the layer below, which has taken this one in; this one is no longer valid"),
        bind<&ArtLayer::merge> },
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
    // The event returns no layer here, so the result is found by asking for the active layer
    // afterwards. This has to happen after the event and before unregister, while this object can
    // still lead to its document.
    const LiveRef<CLxLayer> current = lookupDocumentOfTarget(*this)->getActiveLayer();
    LiveRef<CLxArtLayer> merged = liveCast<CLxArtLayer>(current.get());
    if (!merged)
        throwError(Fault::IllegalArgument);
    // Comes last so that a failed cast throws with this object still registered. After a
    // successful merge the caller must continue with the returned layer.
    unregister();
    return merged;
}

void CLxArtLayer::rasterize(RasterizeType target)
{
    const LayerChange change(*this);
    // Linked layers have an event of their own without arguments. This case returns before the
    // background check, so that check applies only to the targets that name this layer.
    if (target == RasterizeType::LINKEDLAYERS)
        return playEventNoArgs("rasterizeLinked");
    if (isBackgroundLayer())
        throwError(Fault::Internal, "The background layer is made of pixels already");

    // The reference runs from the inner part to its container: the vector mask, if wanted, is
    // added before the layer that holds it. The layer is named by its id rather than as the
    // current target.
    CLxHostReference what;
    if (target == RasterizeType::LAYERCLIPPINGPATH)
        what.putEnumerated('Path', 'Path', "vectorMask");
    what.putIdentifier('Lyr ', m_key.layerId);
    CLxHostDescriptor arguments = argumentsFor(what);
    if (target == RasterizeType::LAYERCLIPPINGPATH)
        return playEvent('Rstr', arguments);

    // For the entire layer 'What' is left out. The other targets index the list by their value
    // minus one, so a value of 2 picks 'Shp '. The enumeration values and the order of the items
    // must therefore stay in step, and a new target needs an item too.
    if (target != RasterizeType::ENTIRELAYER) {
        static const TypeID items[] = { 'Type', 'Shp ', "content" };
        arguments.putEnumerated('What', "rasterizeItem", items[static_cast<int>(target) - 1]);
    }
    playEvent("rasterizeLayer", arguments);
}
