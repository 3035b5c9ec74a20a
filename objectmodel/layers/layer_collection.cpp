/*
 * Answers scripts for the layers, art layers or layer sets that lie directly in one document or
 * layer set. A collection keeps only its filter and its container and passes both to the layer
 * walkers at each question, so it cannot go stale when layers come and go. Adding goes through the
 * editor's current layer and then moves the result into the container; removing is left to the
 * layer itself.
 */
#include "objectmodel/layers/layer_collection.h"

#include "exposure/method_binding.h"
#include "hostactions/active_document.h"
#include "hostactions/events.h"
#include "objectmodel/documents/document.h"
#include "objectmodel/layers/layer_movers.h"
#include "objectmodel/layers/layer_set.h"
#include "objectmodel/layers/layer_walkers.h"

using namespace Plexa;
using VxCore::LiveObject;

namespace {

using Collection = CLxLayerCollection;

template <int element> constexpr ParameterDescription kRemoved[] = { parameter("Item", 0, 'obj ', element) };
template <int element>
constexpr MethodRow<Collection> kMethods[] = {
    { method("removeAll", 'RAEl').onlyInScripts(), bind<&Collection::removeAll> },
    { method("", 'delo', kRemoved<element>).names(nullptr, "Remove").onlyInCom(), bind<&Collection::remove> },
};
// Not for layers of any class.
template <int element, int id>
constexpr MethodRow<Collection> kAdd[] = {
    { method("add", id).notInTerminology().returns('obj ', element), bind<&Collection::add> },
};

// By filter.
const ScriptClass kClasses[] = {
    { { "Layers", "The layers and layer sets of a document or a layer set" }, 'cLCs', 25025,
        kCollectionMembers<'cLyr', 0>, kMethods<'cLyr'> },
    { { "ArtLayers", "The art layers of a document or a layer set" }, 'cAlC', 25027,
        kCollectionMembers<'cCLr', 0>, kMethods<'cCLr'>, kAdd<'cCLr', 'cCLj'> },
    { { "LayerSets", "The layer sets of a document or a layer set" }, 'cLzC', 25026,
        kCollectionMembers<'cLZt', 0>, kMethods<'cLZt'>, kAdd<'cLZt', 'cLZj'> },
};

}

// The filter's number is the index into kClasses, so the rows there must keep the order of
// LayerFilter, and a new filter needs a row.
CLxLayerCollection::CLxLayerCollection(
    LayerFilter filter, const CLxLayerCollectionInfo& container, LiveObject& parent)
    : LiveCollectionBase(kClasses[static_cast<int>(filter)], ElementNames::Yes)
    , m_filter(filter)
    , m_container(container)
{
    setParent(&parent);
}

// The container has no layer set ID here, by which removeAll recognizes the top level.
CLxLayerCollection::CLxLayerCollection(LayerFilter filter, CLxDocument& document)
    : CLxLayerCollection(filter, { document.getDocumentID() }, document)
{
}

CLxLayerCollection::CLxLayerCollection(LayerFilter filter, CLxLayerSet& layerSet)
    : CLxLayerCollection(filter, { layerSet.getDocumentID(), layerSet.getLayerKey().layerId }, layerSet)
{
}

uint32_t CLxLayerCollection::getCount()
{
    return countHostLayers(m_container, m_filter);
}

LiveRef<LiveObject> CLxLayerCollection::getElement(uint32_t position)
{
    return getHostLayerAt(m_container, m_filter, position);
}

LiveRef<LiveObject> CLxLayerCollection::getByName(const VxCore::String& name)
{
    try {
        return getHostLayerByName(m_container, m_filter, name);
    } catch (const VxCore::Error&) {
        // To scripts, a method that this class does not have is a layer of that name.
        if (m_filter != LayerFilter::Any || name != u"add")
            throw;
        throwError(Fault::NoSuchElement, "artLayers.add() makes a layer, and layerSets.add() a group");
    }
}

bool CLxLayerCollection::isElement(const CLxLayer& layer) const
{
    // For LayerSets the right side is false, so a layer belongs when isArtLayer is false as well.
    return m_filter == LayerFilter::Any || layer.isArtLayer() == (m_filter == LayerFilter::ArtLayers);
}

LiveRef<CLxLayer> CLxLayerCollection::add()
{
    requireFrontmostDocument(m_container.documentID);
    // Only the two collections with kAdd offer add to scripts, so what is not ArtLayers here is
    // LayerSets.
    const bool makesArtLayer = m_filter == LayerFilter::ArtLayers;
    CLxHostDescriptor arguments =
        argumentsFor(ClassTarget(makesArtLayer ? TypeID('Lyr ') : TypeID("layerSection")));
    if (makesArtLayer)
        arguments.putBoolean("below", false);
    playEvent('Mk  ', arguments);

    // The editor puts it above the current layer and makes it the current one.
    LiveRef<CLxLayer> layer = CLxDocument::getOrCreate(m_container.documentID)->getActiveLayer();
    // What the editor made instead stays in the document where it is.
    if (!isElement(*layer))
        return nullptr;
    // The current layer may lie in another container, and the new one starts out above it, so it
    // has to be moved to this one.
    moveLayerToBeginning(m_container, *layer);
    return layer;
}

void CLxLayerCollection::remove(CLxLayer* layer)
{
    requireObject(layer);
    // Only the class is checked, before anything is removed.
    if (!isElement(*layer))
        throwArgumentError(0, Fault::Internal);
    layer->remove();
}

void CLxLayerCollection::removeAll()
{
    if (m_filter == LayerFilter::Any && !m_container.layerSetID)
        throwPluginError(Fault::CannotDeleteAllTopLevelLayers);
    // The count is taken once and the topmost layer removed that many times. With three layers,
    // removing positions 0, 1 and 2 would miss some, as the rest move up after each removal. If
    // one removal throws, the layers below it remain.
    for (uint32_t count = getCount(); count > 0; --count)
        getHostLayerAt(m_container, m_filter, 0)->remove();
}
