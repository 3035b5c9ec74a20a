/*
 * Carries out the layer operations that move, link, copy, delete and transform, by playing events
 * in the editor. The object a script names as the target is first sorted into document, art layer
 * or layer set, and unsuitable placements are refused before an event is played. Moves then go to
 * the functions of layer_movers.h, and a copy is made first and moved into place afterwards.
 * Several events act on the current layer, so the guards at the start of a method have to stand
 * before the event.
 */
#include "exposure/script_enums.h"
#include "hostactions/active_document.h"
#include "hostactions/events.h"
#include "hostactions/host_list.h"
#include "hostactions/selection_saver.h"
#include "hostactions/targets.h"
#include "hostactions/transform.h"
#include "objectmodel/documents/document.h"
#include "objectmodel/layers/art_layer.h"
#include "objectmodel/layers/layer_change.h"
#include "objectmodel/layers/layer_movers.h"
#include "objectmodel/layers/layer_set.h"

using Placement = ElementPlacement;

namespace {

// What a layer is put into or beside.
struct Neighbour
{
    // After this at least one of the two pointers is set, which documentID() relies on when it
    // falls back to the layer.
    explicit Neighbour(VxCore::LiveObject* object)
        : document(liveCast<CLxDocument>(object))
        , layer(liveCast<CLxLayer>(object))
    {
        if (!document && !layer)
            Plexa::throwError(Fault::IllegalArgument, "Document or layer expected");
    }

    bool isArtLayer() const { return layer && layer->isArtLayer(); }
    bool isLayerSet() const { return layer && !layer->isArtLayer(); }
    uint32_t documentID() const { return document ? document->getDocumentID() : layer->getDocumentID(); }
    // As something that holds layers.
    CLxLayerCollectionInfo container() const
    {
        // A layerSetID of 0 stands for the document's top level.
        return { documentID(), layer ? layer->getLayerKey().layerId : 0 };
    }

    CLxDocument* document;
    CLxLayer* layer;
};

// Inside is at the beginning, but nothing lies inside an art layer.
Placement placeAt(const Neighbour& neighbour, Placement placement)
{
    if (placement != Placement::INSIDE)
        return placement;
    if (neighbour.isArtLayer())
        Plexa::throwError(Fault::IllegalArgument, "Nothing lies inside an art layer");
    return Placement::PLACEATBEGINNING;
}

bool isInto(Placement placement)
{
    return placement == Placement::PLACEATBEGINNING || placement == Placement::PLACEATEND;
}

}

// Refuses what cannot work in the order of placement, kind of neighbour and document, and then
// picks the mover. A group can't be put into another group directly; a script has to name a layer
// inside that group and place it before or after that one.
void CLxLayer::move(VxCore::LiveObject* relative, Placement placement)
{
    const Neighbour neighbour(relative);
    placement = placeAt(neighbour, placement);
    if (!isInto(placement) && neighbour.document)
        Plexa::throwError(Fault::IllegalArgument, "Nothing lies beside a document");
    if (isInto(placement) && neighbour.isArtLayer())
        Plexa::throwError(Fault::IllegalArgument, "Nothing lies inside an art layer");
    if (isInto(placement) && neighbour.isLayerSet() && !isArtLayer())
        Plexa::throwError(
            Fault::IllegalArgument, "A group gets into another one only beside a layer that is in it");
    if (neighbour.documentID() != getDocumentID())
        throwPluginError(Fault::TryingToMoveLayersBetweenDocuments);

    // placeAt() has already turned INSIDE into PLACEATBEGINNING. The two cases beside a neighbour
    // may use its layer pointer, since documents were refused for them above.
    switch (placement) {
    case Placement::INSIDE:
    case Placement::PLACEATBEGINNING:
        return moveLayerToBeginning(neighbour.container(), *this);
    case Placement::PLACEATEND:
        return moveLayerToEnd(neighbour.container(), *this);
    case Placement::PLACEBEFORE:
        return moveLayerBefore(*neighbour.layer, *this);
    case Placement::PLACEAFTER:
        return moveLayerAfter(*neighbour.layer, *this);
    }
}

// Links.

namespace {

// Links the current layer with another one, or takes the two apart.
void playLinkEvent(HostID event, const CLxLayer& other)
{
    // The layer passed in goes into the list, while the event's target is the current layer. The
    // caller therefore has to select the partner first.
    CLxHostReference layer;
    other.addLayerTarget(layer);
    CLxHostList layers;
    layers.putReference(layer);
    CLxHostDescriptor arguments = argumentsFor(CurrentLayer(other.getDocumentID()));
    arguments.putList('T   ', layers);
    playEvent(event, arguments);
}

}

// The other layer is made current and this one is named in the event. A null partner is ignored,
// but a layer of another document is an error.
void CLxLayer::link(CLxLayer* other)
{
    if (!other)
        return;
    requireFrontmostDocumentOf(*this);
    if (other->getDocumentID() != getDocumentID())
        throwPluginError(Fault::TryingToLinkLayersAcrossDocuments);
    // Has to exist before 'slct' changes the current layer.
    const CurrentLayerSaver saver;
    playEvent('slct', argumentsFor(*other));
    playLinkEvent('Lnk ', *this);
}

// Selects the first of the linked layers and takes this one away from it. A layer without links
// returns early, so front() is not called on an empty list.
void CLxLayer::unlink()
{
    requireFrontmostDocumentOf(*this);
    const std::vector<CLxLayerKey> linked = getLinkedLayerKeys();
    if (linked.empty())
        return;
    const CurrentLayerSaver saver;
    playEvent('slct', argumentsFor(LayerTarget(linked.front())));
    playLinkEvent('Unlk', *this);
}

// Copies and deletions.

namespace {

// Checks the placement before anything is copied, so that a refused call leaves no stray copy
// behind. INSIDE does not arrive here, as placeAt() has resolved it.
void refuseDuplicate(const CLxLayer& layer, const Neighbour& neighbour, Placement placement)
{
    if (neighbour.document && !isInto(placement))
        throwPluginError(Fault::DuplicateToDocumentPosWrong);
    if (!isInto(placement))
        return;
    if (neighbour.isArtLayer())
        throwPluginError(Fault::DuplicateToInsideArtLayer);
    if (neighbour.isLayerSet() && !layer.isArtLayer())
        throwPluginError(Fault::DuplicateLayerSetInsideLayerSet);
}

}

LiveRef<CLxLayer> CLxLayer::duplicate(VxCore::LiveObject* relative, Placement placement)
{
    // Without a neighbour the copy goes directly above this layer. INSIDE is the one placement
    // accepted then; another would refer to a neighbour that was not given.
    if (!relative) {
        if (placement != Placement::INSIDE)
            Plexa::throwError(Fault::WrongPlaceForDuplicate);
        relative = this;
        placement = Placement::PLACEBEFORE;
    }
    if (!isActiveDocument(getDocumentID()))
        throwPluginError(Fault::DuplicateDocumentNotFrontmost);

    const Neighbour neighbour(relative);
    placement = placeAt(neighbour, placement);
    refuseDuplicate(*this, neighbour, placement);

    // Read before the layer is selected, because selecting can change it. This is the layer's own
    // flag, not getVisible(), which would also answer false for a shown layer in a hidden set.
    const bool wasShown = CLxActionUtils().getBoolean(*this, 'Vsbl');
    LiveRef<CLxLayer> copy;
    {
        // The block ends the guard before the visibility is put back below.
        const LayerChange change(*this);
        CLxHostDescriptor arguments = argumentsFor(CurrentTarget('Lyr '));
        if (neighbour.documentID() != getDocumentID())
            arguments.putReference('T   ', referenceTo(DocumentTarget(neighbour.documentID())));
        playEvent('Dplc', arguments);

        // After the event the copy is the active layer of the target document, and that is how it
        // is found. Moving it there also meets the rule of move() that layer and neighbour share a
        // document.
        stepInto(neighbour.documentID(), getDocumentID(), [&] {
            copy = CLxDocument::getOrCreate(neighbour.documentID())->getActiveLayer();
            copy->move(relative, placement);
        });
    }
    // The editor shows a layer that is selected.
    if (!wasShown)
        setVisible(false);
    return copy;
}

// The proxy is unregistered after the event, so when the event throws it stays registered for the
// layer that still exists.
void CLxLayer::remove()
{
    requireFrontmostDocumentOf(*this);
    playLastEvent(*this, 'Dlt ', argumentsFor(CurrentTarget('Lyr ')));
    unregister();
}

// Transforms.

namespace {

void deselect()
{
    CLxHostDescriptor arguments = argumentsFor(SelectionTarget());
    arguments.putEnumerated('T   ', 'Ordn', 'None');
    playEvent('setd', arguments);
}

}

// Drops a selection for the time of the transform, if there is one. The saver is declared after
// the layer guard and so is destroyed before it, also when the transform throws.
void CLxLayer::transform(const Transform& transform)
{
    const LayerChange change(*this);
    // It is for the whole layer, not for what is selected of it.
    std::optional<CLxSelectionSaver> selection;
    // The saver has to be made before deselect(), while there is still a selection to save.
    if (lookupDocumentOfTarget(*this)->hasSelection()) {
        selection.emplace();
        deselect();
    }
    transformTarget(TransformTarget::CurrentLayer, transform, getDocumentID());
}

// An offset that is not given is passed on as empty, not as zero.
void CLxLayer::translate(const std::optional<UnitValue>& deltaX, const std::optional<UnitValue>& deltaY)
{
    transform({ .horizontalOffset = deltaX, .verticalOffset = deltaY });
}

void CLxLayer::rotate(double angle, std::optional<AnchorPosition> anchor)
{
    transform({ .anchor = anchor, .angle = angle });
}

// Sizes are percentages, and a missing one means 100: resize(50) with no vertical value halves the
// width and leaves the height.
void CLxLayer::resize(
    std::optional<double> horizontal, std::optional<double> vertical, std::optional<AnchorPosition> anchor)
{
    transform({ .anchor = anchor, .width = horizontal.value_or(100), .height = vertical.value_or(100) });
}
