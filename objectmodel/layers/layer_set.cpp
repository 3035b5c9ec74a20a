/*
 * Puts layer sets before scripts and implements what they have beyond other layers: nested
 * collections, bounds, merging, enabled channels and style files. The tables at the top bind
 * script names to the methods below. Channels are translated between the editor's codes and
 * indices that depend on the document's mode. Several events name the current layer as their
 * target, so the call that prepares it has to come before the event is played.
 */
#include "objectmodel/layers/layer_set.h"

#include "hostactions/active_document.h"
#include "hostactions/events.h"
#include "hostactions/set_event.h"
#include "objectmodel/documents/channel.h"
#include "objectmodel/documents/document.h"
#include "objectmodel/layers/art_layer.h"
#include "objectmodel/layers/art_layers.h"
#include "objectmodel/layers/layer_binding.h"
#include "objectmodel/layers/layer_change.h"
#include "objectmodel/layers/layer_sets.h"
#include "objectmodel/layers/layer_walkers.h"
#include "objectmodel/layers/layers.h"

using namespace Plexa;
using VxCore::BasicArray;
using VxCore::Variant;
using Set = CLxLayerSet;

namespace {

constexpr PropertyRow<Set> kProperties[] = {
    { property("enabledChannels", 'EnCh', Kind::ReadWrite, 'obj ', 'cCHn').list(),
        reading<&Set::getEnabledChannels>, writingOrTypeError<&Set::setEnabledChannels> },
    { elements("layers", 'cLyr', 'cLCs'), reading<CLxLayers::forLayerSet> },
    { elements("layerSets", 'cLZt', 'cLzC'), reading<CLxLayerSets::forLayerSet> },
    { elements("artLayers", 'cCLr', 'cAlC'), reading<CLxArtLayers::forLayerSet> },
    { kTypenameMember },
    { kAsLayerMember, readAsLayer },
};

constexpr ParameterDescription kStyleFile[] = { parameter("File", 0, 'fss ') };
constexpr ParameterDescription kSavedStyle[] = {
    parameter("File", 0, 'fss '),
    parameter("Thumbnail", 0, 'fss ').optional(),
    parameter("ThumbnailSize", 0, 'long').optional(),
};

constexpr MethodRow<Set> kMethods[] = {
    { method("merge", 'MgLZ').unlistedInTerminology().returns('obj ', 'cCLr'), bind<&Set::merge> },
    { method("applyStyleFile", 'ApSF', kStyleFile).onlyInScripts(), bind<&Set::applyStyleFile> },
    { method("saveStyleFile", 'sStF', kSavedStyle).onlyInScripts(), bind<&Set::saveStyleFile> },
};

// The set's own rows are added to those that layerProperties() and layerMethods() supply.
const TScriptClass<Set> kClass(
    { "LayerSet", "A group of layers" }, layerProperties(), layerMethods(), kProperties, kMethods);

}

CLxLayerSet::CLxLayerSet(const Key& key)
    : TElementProxy(kClass, key)
{
}

// The smallest rectangle around all layers in it.
UnitRect CLxLayerSet::getBounds(TypeID hostKey) const
{
    // A set without layers yields this rectangle, with all four sides at 0 pixels.
    const VxCore::UnitValue nothing(0, VxCore::kUnitPixels);
    UnitRect bounds { nothing, nothing, nothing, nothing };
    const CLxLayerCollectionInfo container { getDocumentID(), m_key.layerId };
    for (uint32_t position = 0; position < countHostLayers(container, LayerFilter::Any); ++position)
        bounds = bounds.unite(getHostLayerAt(container, LayerFilter::Any, position)->getBounds(hostKey));
    return bounds;
}

// Once merged, the set is gone from the editor, so this proxy is unregistered and the resulting
// art layer returned. An editor error is passed on as an internal one, and the set then stays
// registered.
LiveRef<CLxArtLayer> CLxLayerSet::merge()
{
    requireFrontmostDocumentOf(*this);
    LiveRef<CLxLayer> merged;
    try {
        merged = playLastEvent(*this, 'Mrg2', {});
    } catch (const VxCore::Error& error) {
        throwPushedError(Fault::Internal, error);
    }
    unregister();
    return liveCast<CLxArtLayer>(merged.get());
}

// Channels.

namespace {

// The order gives the channel index, counted from 1, so it must not be changed: 'Grn ' is channel
// 2 in RGB.
constexpr HostID kRGBChannels[] = { 'Rd  ', 'Grn ', 'Bl  ' };
constexpr HostID kCMYKChannels[] = { 'Cyn ', 'Mgnt', 'Yllw', 'Blck' };
constexpr HostID kLabChannels[] = { 'Lght', 'A   ', 'B   ' };

// In their order.
std::span<const HostID> channelsOf(const CLxLayerSet& layerSet)
{
    // Modes other than these three have no table and raise an error, for reading as well as for
    // writing.
    switch (lookupDocumentOfTarget(layerSet)->getMode()) {
    case DocumentMode::RGB:
        return kRGBChannels;
    case DocumentMode::CMYK:
        return kCMYKChannels;
    case DocumentMode::LAB:
        return kLabChannels;
    default:
        throwPluginError(Fault::EnabledChannelsNotSupportedForMode);
    }
}

}

VxCore::Array CLxLayerSet::getEnabledChannels() const
{
    const std::span<const HostID> codes = channelsOf(*this);
    const CLxHostList enabled = CLxActionUtils().getList(*this, "channelRestrictions");
    VxCore::Array channels;
    for (uint32_t i = 0; i < enabled.getCount(); ++i) {
        // A code that does not belong to the document's mode is an internal error, as it came from
        // the editor and not from the script.
        const auto code = std::ranges::find(codes, enabled.getEnumerated(i).value);
        if (code == codes.end())
            throwError(Fault::Internal);
        // Turns the place in the table into an index from 1: 'Blck' is at offset 3 in CMYK and
        // becomes 4.
        const uint32_t index = code - codes.begin() + 1;
        channels.append(CLxChannel::getOrCreate({ getDocumentID(), 0, index, true }));
    }
    return channels;
}

void CLxLayerSet::setEnabledChannels(const VxCore::Array& channels)
{
    requireFrontmostDocumentOf(*this);
    const std::span<const HostID> codes = channelsOf(*this);
    CLxHostList enabled;
    // The whole array is checked before the LayerChange, so one bad entry means that no channel is
    // changed. An empty array sends an empty list.
    for (const Variant& value : channels) {
        const CLxChannel& channel = requireObject(liveCast<CLxChannel>(value.getLiveObject()));
        if (channel.getKind() != ChannelType::COMPONENT)
            throwPluginError(Fault::EnabledChannelsRequiresComponents);
        const uint32_t index = channel.getItemIndex();
        // Guards the table access below. In an RGB document 1 to 3 pass, and 4 is refused although
        // CMYK has it.
        if (index < 1 || index > codes.size())
            throwError(Fault::IllegalArgument, "The document has no such channel");
        enabled.putEnumerated('Chnl', codes[index - 1]);
    }

    const LayerChange change(*this);
    CLxHostDescriptor values;
    values.putList("channelRestrictions", enabled);
    // The target is the current layer and not this one by its key, so the LayerChange above has to
    // come first.
    playSetEvent(referenceTo(CurrentTarget('Lyr ')), 'Lyr ', values);
}

// Styles.

namespace {

// The key tells the direction: 'From' for a file to read, 'T   ' for one to write. The layer meant
// is the current one.
CLxHostDescriptor styleFileArguments(TypeID fileKey, const VxCore::FileSpec& file)
{
    CLxHostDescriptor arguments;
    arguments.putPath(fileKey, file);
    arguments.putReference('null', referenceTo(CurrentTarget('Lyr ')));
    return arguments;
}

}

void CLxLayerSet::applyStyleFile(const VxCore::FileSpec& file)
{
    requireFrontmostDocumentOf(*this);
    playEvent("applyStyleFile", styleFileArguments('From', file));
}

void CLxLayerSet::saveStyleFile(const VxCore::FileSpec& file,
    const std::optional<VxCore::FileSpec>& thumbnail, std::optional<int32_t> thumbnailSize)
{
    const LayerChange change(*this);
    CLxHostDescriptor arguments = styleFileArguments('T   ', file);
    if (thumbnail) {
        arguments.putPath("thumbnail", *thumbnail);
        // A size is sent along with a thumbnail file; given alone it is ignored.
        if (thumbnailSize)
            arguments.putInteger("thumbnailSize", *thumbnailSize);
    }
    playEvent("saveStyleFile", arguments);
}
